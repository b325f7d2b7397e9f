import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { inject, Injectable } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { combinedStatus, StatusArray } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { ReferenceDate } from '@core/time/reference-date';
import { searchText } from '@core/values/search-text';
import { type AgencyModel, AgencyService } from '@repositories/agency/agency.service';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { eventDates } from '@repositories/organization/event-dates';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { BehaviorSubject, combineLatest, firstValueFrom, map, type Observable, of } from 'rxjs';
import { MenuService } from '../menu/menu.service';
import { NetworkSwitchService } from '../menu/network-switch.service';
import { LoginSigninLibRouteService } from '../signin/login-signin-lib-route.service';

/** A network is an event (or a community, which is an event without dates) or an agency. */
export type NetworkKind = 'ORG' | 'AGENCY';

export interface NetworkSwitcherData {
  readonly kinds: readonly NetworkKind[];
  readonly isPanel: boolean;
}

export interface NetworkSwitcherView {
  readonly groups: readonly { readonly title: string; readonly networks: readonly Network[] }[];
  readonly isLoading: boolean;
  /** Some networks cannot be read. */
  readonly isIncomplete: boolean;
}

export interface Network {
  readonly kind: NetworkKind;
  readonly id: string;
  readonly name: string;
  readonly logo?: string;
  readonly dates?: string;
  /** The user is there. */
  readonly isSelected: boolean;
  readonly isPinned: boolean;
}

export type NetworkSwitcherEvent =
  | { readonly type: 'SEARCH'; readonly query: string }
  | { readonly type: 'SWITCH' | 'TOGGLE_PIN'; readonly network: Network }
  | { readonly type: 'JOIN' | 'CLOSE' };

@Injectable()
export class NetworkSwitcherViewModel {
  private readonly dialog = inject(DialogRef);
  private readonly kinds = inject<NetworkSwitcherData>(DIALOG_DATA).kinds;
  private readonly organizations = inject(OrganizationService);
  private readonly agencies = inject(AgencyService);
  private readonly filofax = inject(FilofaxService);
  private readonly edition = inject(WhitelabelConfigService);
  private readonly menu = inject(MenuService);
  private readonly switcher = inject(NetworkSwitchService);
  private readonly signin = inject(LoginSigninLibRouteService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly locale = inject(LocaleService).acceptLanguage();
  /** The session may be for one event only. */
  private readonly restriction = inject(LoginService).jwt?.decoded.org;
  private readonly query = new BehaviorSubject('');

  readonly view: Observable<NetworkSwitcherView> = combineLatest({
    agencies: this.kinds.includes('AGENCY') ? this.agencies.allNormal(true) : of(new StatusArray<AgencyModel>([], 'COMPLETE')),
    events: this.kinds.includes('ORG') ? this.organizations.allNormal(true) : of(new StatusArray<OrganizationModel>([], 'COMPLETE')),
    agencyId: this.menu.agencyId,
    orgId: this.menu.orgId,
    pinnedAgencies: this.filofax.pinnedAgencyIdSet,
    pinnedEvents: this.filofax.pinnedOrgIdSet,
    now: inject(CurrentTimeFacade).referenceDate,
    query: this.query,
  }).pipe(
    map(({ agencies, events, agencyId, orgId, pinnedAgencies, pinnedEvents, now, query }) => {
      const isFound = ({ name }: { readonly name: string }) => searchText(name).includes(searchText(query));
      const showAgency = ({ agencyId: id, name, photo }: AgencyModel): Network => ({
        kind: 'AGENCY',
        id,
        name,
        logo: photo,
        isSelected: id === agencyId,
        isPinned: pinnedAgencies.contains(id),
      });
      const showEvent = (event: OrganizationModel): Network => ({
        kind: 'ORG',
        id: event.orgId,
        name: event.name,
        logo: event.logo ?? event.photo,
        dates: eventDates(event, this.locale),
        isSelected: event.orgId === orgId,
        isPinned: pinnedEvents.contains(event.orgId),
      });

      const agencyGroup = {
        title: $localize`:@@orgselect_lib.popup.agencies:Agencies`,
        networks: agencies.array.filter(isFound).map(showAgency),
      };
      const eventGroups = groupEvents(
        events.array.filter((event) => isFound(event) && this.isAllowed(event)),
        now,
      ).map(({ title, events }) => ({ title, networks: events.map(showEvent) }));
      const status = combinedStatus(agencies.status, events.status);
      return {
        groups: [agencyGroup, ...eventGroups].filter(({ networks }) => networks.length),
        isLoading: status === 'INITIAL' || status === 'PARTIAL',
        isIncomplete: status === 'ERROR',
      };
    }),
  );

  handle(event: NetworkSwitcherEvent): void {
    switch (event.type) {
      case 'SEARCH':
        this.query.next(event.query);
        return;
      case 'SWITCH':
        this.dialog.close();
        void this.switchTo(event.network);
        return;
      case 'TOGGLE_PIN':
        this.togglePin(event.network);
        return;
      case 'JOIN':
        this.dialog.close();
        void this.signin.gotoSearchTicketCode();
        return;
      case 'CLOSE':
        this.dialog.close();
        return;
    }
  }

  private isAllowed(event: OrganizationModel): boolean {
    return this.edition.isAllowedOrg(event) && (!this.restriction?.kind || this.restriction.orgId === event.orgId);
  }

  private async switchTo({ kind, id }: Network): Promise<void> {
    if (kind === 'ORG') return this.switcher.switchToOrg(id);
    return this.switcher.switchToAgency(id, await firstValueFrom(this.menu.orgId));
  }

  private togglePin({ kind, id, isPinned }: Network): void {
    const change = { [isPinned ? 'remove' : 'add']: [id] };
    this.filofax.update(kind === 'ORG' ? { organizations: change } : { agencies: change }).subscribe(({ status }) => {
      if (status !== 'ERROR') return;
      void this.errors.showErrorPopup(
        $localize`:@@orgselect_lib.pin_failed:The pin could not be changed. Please try again in a few moments.`,
      );
    });
  }
}

/** In the order of the list. Events are sorted by their start: 1 the earliest first, -1 the latest first. */
const groups = [
  { time: 'ONGOING', title: $localize`:@@orgselect_lib.popup.ongoing_events:Ongoing events`, order: 1 },
  { time: 'NONE', title: $localize`:@@orgselect_lib.popup.communites:Communities`, order: 0 },
  { time: 'UPCOMING', title: $localize`:@@orgselect_lib.popup.upcoming_events:Upcoming events`, order: 1 },
  { time: 'PAST', title: $localize`:@@orgselect_lib.popup.past_events:Past events`, order: -1 },
  { time: 'CLOSED', title: $localize`:@@orgselect_lib.popup.closed_events:Closed events`, order: -1 },
] as const;

function groupEvents(events: readonly OrganizationModel[], now: ReferenceDate) {
  const start = ({ occurs }: OrganizationModel) => (occurs.isEmpty() ? 0 : occurs.start.getTime());
  return groups.map(({ time, title, order }) => ({
    title,
    events: events.filter((event) => timeOf(event, now) === time).sort((a, b) => order * (start(a) - start(b))),
  }));
}

function timeOf({ isDisabled, occurs }: OrganizationModel, now: ReferenceDate): (typeof groups)[number]['time'] {
  if (isDisabled) return 'CLOSED';
  if (occurs.isEmpty()) return 'NONE';
  if (now.isFuture(occurs.start)) return 'UPCOMING';
  return now.isPast(occurs.end) ? 'PAST' : 'ONGOING';
}
