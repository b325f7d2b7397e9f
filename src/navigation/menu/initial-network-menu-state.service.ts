import { inject, Injectable } from '@angular/core';
import { soon } from '@core/requests/soon';
import { LoginService } from '@core/session/login.service';
import { DAY } from '@core/time/time-units';
import { AccountService } from '@repositories/account/account.service';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { differenceInMilliseconds } from 'date-fns';
import { filter, firstValueFrom, type Observable, of } from 'rxjs';
import { AvailableOrgMenuService } from './available-org-menu.service';
import {
  AgencyNetworkMenuState,
  EmptyNetworkMenuState,
  type NetworkMenuState,
  type OrgBaseNetworkMenuState,
} from '../states/network-menu-state';
import { AgencyMenuItem } from '../states/route-enums';
import { CurrentOrgStorageService } from './current-org-storage.service';

/** Chooses the network that the user starts in. */
@Injectable({ providedIn: 'root' })
export class InitialNetworkMenuStateService {
  private readonly menus = inject(AvailableOrgMenuService);
  private readonly storage = inject(CurrentOrgStorageService);
  private readonly login = inject(LoginService);
  private readonly accounts = inject(AccountService);
  private readonly filofax = inject(FilofaxService);
  private readonly organizations = inject(OrganizationService);

  /**
   * Tries the given event, the last used one, then the user's others, and takes the first that is neither refused nor deleted. Falls back
   * to an agency, or to no network. During an outage it waits while the repositories retry, because the choice is stored.
   */
  async networkMenu(orgId?: string): Promise<NetworkMenuState> {
    const sources = [() => [orgId, this.savedOrgId()], () => this.lastOrgIds(), () => this.own(this.filofax.organizations)];
    const tried = new Set<string>();
    for (const source of sources)
      for (const candidate of await source()) {
        if (!candidate || tried.has(candidate)) continue;
        tried.add(candidate);
        await this.untilKnown(candidate);
        const menu = await this.orgNetworkMenu(candidate);
        if (menu) return menu;
      }
    const [agencyId] = await this.own(this.filofax.agencies());
    return agencyId ? new AgencyNetworkMenuState(agencyId, undefined, AgencyMenuItem.AGENCY_GENERAL) : new EmptyNetworkMenuState(false);
  }

  /** The tab that the event opens with, for this user and device; undefined when the event cannot be read. */
  async orgNetworkMenu(orgId: string): Promise<OrgBaseNetworkMenuState | undefined> {
    const menu = await soon(this.menus.enabledOrgMenuFor(of(orgId)), ({ isLoading }) => !isLoading);
    return menu?.initial?.networkMenu;
  }

  private untilKnown(orgId: string): Promise<unknown> {
    return firstValueFrom(this.organizations.organizationModel(orgId, true).pipe(filter((it) => !!it && !it.isSpecialOutage())));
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

  private async own(ids: Observable<{ readonly array: readonly string[]; readonly isLoading: boolean }>): Promise<readonly string[]> {
    if (!this.login.isLoggedIn() || !(await this.filofax.known())) return [];
    return (await soon(ids, ({ isLoading }) => !isLoading))?.array ?? [];
  }
}

function isWithin(span: number, date: Date): boolean {
  return Math.abs(differenceInMilliseconds(Date.now(), date)) <= span;
}
