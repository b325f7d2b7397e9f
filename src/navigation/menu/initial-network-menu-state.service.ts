import { inject, Injectable } from '@angular/core';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { LoginService } from '@core/session/login.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { DAY } from '@core/time/time-units';
import { AccountService } from '@repositories/account/account.service';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { type OrgAccessPermissions, OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { differenceInMilliseconds } from 'date-fns';
import { filter, firstValueFrom, type Observable, of } from 'rxjs';
import { type EventTime, eventTimeOf } from '../network-switcher/event-time';
import {
  AgencyNetworkMenuState,
  EmptyNetworkMenuState,
  type NetworkMenuState,
  type OrgBaseNetworkMenuState,
} from '../states/network-menu-state';
import { AgencyMenuItem } from '../states/route-enums';
import { AvailableOrgMenuService } from './available-org-menu.service';
import { CurrentOrgStorageService } from './current-org-storage.service';

/** Where somebody starts who has been in no event on this device. */
const startOrder: readonly EventTime[] = ['ONGOING', 'UPCOMING', 'PAST', 'NONE', 'CLOSED'];

/** Chooses the network that the user starts in. */
@Injectable({ providedIn: 'root' })
export class InitialNetworkMenuStateService {
  private readonly menus = inject(AvailableOrgMenuService);
  private readonly storage = inject(CurrentOrgStorageService);
  private readonly login = inject(LoginService);
  private readonly accounts = inject(AccountService);
  private readonly filofax = inject(FilofaxService);
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly edition = inject(WhitelabelConfigService);
  private readonly time = inject(CurrentTimeFacade);

  /**
   * The given event, else the first that is open to the user: the last used one, then the user's others. Falls back to one that is shut, to
   * an agency, or to no network. All events are those that the user takes part in and that belong to this edition of the app. During an
   * outage it waits while the repositories retry, because the choice is stored.
   */
  async networkMenu(orgId?: string): Promise<NetworkMenuState> {
    const sources = [() => [orgId, this.savedOrgId()], () => this.lastOrgIds(), () => this.ownEvents()];
    const tried = new Set<string>();
    const shut: OrgBaseNetworkMenuState[] = [];
    for (const source of sources)
      for (const candidate of await source()) {
        if (!candidate || tried.has(candidate)) continue;
        tried.add(candidate);
        const access = await this.accessTo(candidate);
        const menu = access && (await this.orgNetworkMenu(candidate));
        if (!menu) continue;
        if (access.isVisible || candidate === orgId) return menu;
        shut.push(menu);
      }
    if (shut[0]) return shut[0];
    const [agencyId] = await this.own(this.filofax.agencies());
    return agencyId ? new AgencyNetworkMenuState(agencyId, undefined, AgencyMenuItem.AGENCY_GENERAL) : new EmptyNetworkMenuState(false);
  }

  /** The tab that the event opens with, for this user and device; undefined when the event cannot be read. */
  async orgNetworkMenu(orgId: string): Promise<OrgBaseNetworkMenuState | undefined> {
    const menu = await completeOrLatest(this.menus.enabledOrgMenuFor(of(orgId)), ({ isLoading }) => !isLoading);
    return menu?.initial?.networkMenu;
  }

  /** Undefined if the user does not take part. That is what the user's profile tells, which is read at the same time as the event. */
  private async accessTo(orgId: string): Promise<OrgAccessPermissions | undefined> {
    const profile = this.profiles.ownProfileSoon(orgId);
    const [event] = await Promise.all([this.known(orgId), profile]);
    if (!event.isNormal() || !this.edition.isAllowedOrg(event)) return undefined;
    const access = await firstValueFrom(
      of(orgId).pipe(
        this.access.permissions(),
        filter((it) => !!it),
      ),
    );
    // The device remembers events, and the backend's answer may only now say that this one is gone.
    return access.reason === 'MEMBERSHIP_REQUIRED' || access.reason === 'MISSING' ? undefined : access;
  }

  private known(orgId: string): Promise<OrganizationModel> {
    const event = this.organizations.organizationModel(orgId, true).pipe(filter((it) => !!it));
    return firstValueFrom(event.pipe(filter((it) => !it.isSpecialOutage())));
  }

  private savedOrgId(): string | undefined {
    const { orgId, mtime } = this.storage;
    return isWithin(7 * DAY, mtime) ? orgId : undefined;
  }

  /** The last used events as stored in the account, for a new device. */
  private async lastOrgIds(): Promise<readonly (string | undefined)[]> {
    const account = this.login.isLoggedIn() ? await this.accounts.known() : undefined;
    return account && isWithin(180 * DAY, account.orgTime) ? [account.lastSwitchedOrgId, account.lastJoinedOrgId] : [];
  }

  /** Of events at the same stage, the one nearest to now comes first. */
  private async ownEvents(): Promise<readonly string[]> {
    const ids = await this.own(this.filofax.organizations);
    const events = await Promise.all(ids.map((orgId) => this.known(orgId)));
    const now = await firstValueFrom(this.time.referenceDate);
    const rank = (event: OrganizationModel) => startOrder.indexOf(eventTimeOf(event, now));
    const distance = ({ occurs }: OrganizationModel) => (occurs.isEmpty() ? 0 : Math.abs(differenceInMilliseconds(occurs.start, now.now)));
    return events
      .filter((event) => event.isNormal() && this.edition.isAllowedOrg(event))
      .sort((a, b) => rank(a) - rank(b) || distance(a) - distance(b))
      .map(({ orgId }) => orgId);
  }

  private async own(ids: Observable<{ readonly array: readonly string[]; readonly isLoading: boolean }>): Promise<readonly string[]> {
    if (!this.login.isLoggedIn() || !(await this.filofax.known())) return [];
    return (await completeOrLatest(ids, ({ isLoading }) => !isLoading))?.array ?? [];
  }
}

function isWithin(span: number, date: Date): boolean {
  return Math.abs(differenceInMilliseconds(Date.now(), date)) <= span;
}
