/*
 * Turns the user's events and agencies into titled groups for the network list, and carries out
 * what the user does there. Each kind has its own stream, which joins the networks with the
 * current one and the pins; `view` puts these lists together and filters them by the typed text.
 * Actions come in through `handle` and go to other services. A changed pin returns through the pin
 * streams, so no copy of it is kept here.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { inject, Injectable } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { searchText } from '@core/values/search-text';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { AgencyService } from '@repositories/agency/agency.service';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { eventDates } from '@repositories/organization/event-dates';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { combineLatest, firstValueFrom, map, type Observable, startWith, switchMap } from 'rxjs';
import { MenuService } from '../menu/menu.service';
import { NetworkSwitchService } from '../menu/network-switch.service';
import { LoginCodeLibRouteService } from '../screens/login-code-lib-route.service';
import { eventsByTime } from './events-by-time';

/** A network is an event (or a community, which is an event without dates) or an agency. */
export type NetworkKind = 'ORG' | 'AGENCY';

export interface NetworkSwitcherData {
  readonly kinds: readonly NetworkKind[];
  readonly isPanel: boolean;
  /** The edge of the window at which a panel stands. */
  readonly placement?: 'LEFT' | 'RIGHT';
}

/**
 * One row of the list. The id has to travel with `kind`, which decides the service that receives
 * it.
 */
export interface Network {
  readonly kind: NetworkKind;
  readonly id: string;
  readonly name: string;
  readonly logo?: string;
  /**
   * Set for events; agencies leave it out.
   */
  readonly dates?: string;
  /** This is the current network. */
  readonly isSelected: boolean;
  readonly isPinned: boolean;
}

export interface NetworkSwitcherView {
  readonly groups: readonly { readonly title: string; readonly networks: readonly Network[] }[];
  readonly isLoading: boolean;
  /** Some networks cannot be read. */
  readonly isIncomplete: boolean;
  /** By what the user has typed. */
  readonly isSearched: boolean;
}

/**
 * What one kind contributes. The lists know nothing of the search, which is applied after they are
 * joined.
 */
type NetworkList = Omit<NetworkSwitcherView, 'isSearched'>;

export type NetworkSwitcherEvent =
  | { readonly type: 'SEARCH'; readonly query: string }
  | { readonly type: 'SWITCH' | 'TOGGLE_PIN'; readonly network: Network }
  | { readonly type: 'JOIN' | 'CLOSE' };

@Injectable()
export class NetworkSwitcherViewModel {
  /** Null when shown as a page on a phone, which lists the events. */
  private readonly dialog = inject(DialogRef, { optional: true });
  private readonly agencies = inject(AgencyService);
  private readonly organizations = inject(OrganizationService);
  private readonly filofax = inject(FilofaxService);
  private readonly edition = inject(WhitelabelConfigService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly menu = inject(MenuService);
  private readonly switcher = inject(NetworkSwitchService);
  private readonly codes = inject(LoginCodeLibRouteService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly locale = inject(LocaleService).acceptLanguage();
  /** The session may be restricted to one event. */
  private readonly restriction = inject(LoginService).jwt?.decoded.org;
  private readonly state = new ViewState({ query: '' });

  /**
   * `kinds` must not be empty: `combineLatest` of no streams completes without a value, and the
   * view would stay at loading.
   */
  readonly params = new WidgetParams<{ readonly kinds: readonly NetworkKind[] }>();
  /**
   * The order of `kinds` is the order of the groups. An empty query matches each name, and groups
   * without networks are dropped, so no title stands alone. One list that is loading or incomplete
   * marks the whole view so. `startWith` is needed by the component, which reads the view with
   * `requireSync` before it sets the params.
   */
  readonly view: Observable<NetworkSwitcherView> = combineLatest([
    this.state.select('query').pipe(map(searchText)),
    this.params.changes.pipe(
      switchMap(({ kinds }) => combineLatest(kinds.map((kind) => (kind === 'ORG' ? this.listEvents() : this.listAgencies())))),
    ),
  ]).pipe(
    map(([query, lists]) => ({
      groups: lists
        .flatMap(({ groups }) => groups)
        .map(({ title, networks }) => ({ title, networks: networks.filter(({ name }) => searchText(name).includes(query)) }))
        .filter(({ networks }) => networks.length),
      isLoading: lists.some(({ isLoading }) => isLoading),
      isIncomplete: lists.some(({ isIncomplete }) => isIncomplete),
      isSearched: !!query,
    })),
    startWith({ groups: [], isLoading: true, isIncomplete: false, isSearched: false }),
  );

  /**
   * Switching and joining close the dialog before they start, while pinning leaves it open for
   * further changes. On a page there is no dialog, and closing does nothing.
   */
  handle(event: NetworkSwitcherEvent): void {
    switch (event.type) {
      case 'SEARCH':
        this.state.update({ query: event.query });
        return;
      case 'SWITCH':
        this.dialog?.close();
        void this.switchTo(event.network);
        return;
      case 'TOGGLE_PIN':
        this.togglePin(event.network);
        return;
      case 'JOIN':
        this.dialog?.close();
        void this.codes.gotoAddCode();
        return;
      case 'CLOSE':
        this.dialog?.close();
        return;
    }
  }

  /**
   * Returns its group even when there are no agencies; `view` removes it then.
   */
  private listAgencies(): Observable<NetworkList> {
    return combineLatest([this.agencies.allNormal(true), this.menu.agencyId, this.filofax.pinnedAgencyIdSet]).pipe(
      map(([{ array, isLoading, status }, currentId, pins]) => {
        const networks = array.map(({ agencyId: id, name, photo: logo }): Network => {
          return { kind: 'AGENCY', id, name, logo, isSelected: id === currentId, isPinned: pins.contains(id) };
        });
        const group = { title: $localize`:@@orgselect_lib.popup.agencies:Agencies`, networks: pinnedFirst(networks) };
        return { groups: [group], isLoading, isIncomplete: status === 'ERROR' };
      }),
    );
  }

  private listEvents(): Observable<NetworkList> {
    // The reference date is one of the sources, so its changes regroup the events: one that begins
    // while the list is open can move from upcoming to ongoing.
    return combineLatest([this.organizations.allNormal(true), this.menu.orgId, this.filofax.pinnedOrgIdSet, this.time.referenceDate]).pipe(
      map(([{ array, isLoading, status }, currentId, pins, now]) => {
        const show = (event: OrganizationModel): Network => {
          const { orgId: id, name, logo } = event;
          const dates = eventDates(event, this.locale);
          return { kind: 'ORG', id, name, logo, dates, isSelected: id === currentId, isPinned: pins.contains(id) };
        };
        const allowed = array.filter((event) => this.isAllowed(event));
        // Grouping needs the models with their dates, so it comes before the conversion to rows.
        // Pins are applied within each group: a pinned past event leads the past events, not the
        // whole list.
        const groups = eventsByTime(allowed, now).map(({ title, events }) => ({ title, networks: pinnedFirst(events.map(show)) }));
        return { groups, isLoading, isIncomplete: status === 'ERROR' };
      }),
    );
  }

  /**
   * The edition must allow the event in any case. A restriction with a `kind` then leaves just the
   * event with its `orgId`; without a token or a `kind`, the edition alone decides.
   */
  private isAllowed(event: OrganizationModel): boolean {
    return this.edition.isAllowedOrg(event) && (!this.restriction?.kind || this.restriction.orgId === event.orgId);
  }

  private async switchTo({ kind, id }: Network): Promise<void> {
    if (kind === 'ORG') return this.switcher.switchToOrg(id);
    // Takes the current event once, at the time of the switch, so that a later change of event
    // does not switch again.
    return this.switcher.switchToAgency(id, await firstValueFrom(this.menu.orgId));
  }

  /**
   * The direction comes from the row as it was shown: an unpinned event 'expo' sends `{
   * organizations: { add: ['expo'] } }`, a pinned one `remove` instead.
   */
  private togglePin({ kind, id, isPinned }: Network): void {
    const change = { [isPinned ? 'remove' : 'add']: [id] };
    // `follow` tells the user when the update fails; nothing here waits for the result.
    void this.errors.follow(this.filofax.update(kind === 'ORG' ? { organizations: change } : { agencies: change }));
  }
}

/** Otherwise they stay in their order. */
function pinnedFirst(networks: readonly Network[]): readonly Network[] {
  // Sorts a copy, since `sort` works in place and the input is readonly. The sort is stable: of a,
  // b, c with b and c pinned, it makes b, c, a.
  return [...networks].sort((a, b) => Number(b.isPinned) - Number(a.isPinned));
}
