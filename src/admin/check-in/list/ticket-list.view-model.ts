/*
 * Finds tickets by the typed text, joins them with the profiles of their holders and builds the
 * rows and the selected ticket from both. handle() changes the text, the selection or the day, or
 * asks the search for more, and the effect comes back through `view`. A check-in goes to
 * EntranceCheckInService without a day, and afterwards the list returns to today. The state holds
 * only the id of the selected ticket, which is looked up anew among the found tickets for each
 * view.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgTicketId } from '@core/ids/org-ids';
import type { Day } from '@core/time/day.api';
import { searchWords } from '@core/values/search-text';
import { UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { OrgAdminMenuLibRouteService } from '@navigation/screens/org-admin-menu-lib-route.service';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { jobLine } from '@repositories/org-profile/person';
import { eventToday } from '@repositories/organization/event-days';
import { type TicketModel, TicketService } from '@repositories/ticket/ticket.service';
import type { PersonView } from '@ui-kit/people/person.component';
import { auditTime, combineLatest, distinctUntilChanged, map, type Observable, startWith, switchMap } from 'rxjs';
import { adminOrgId } from '../../frame/admin-org-id';
import { type DayButton, type EventDayView, EventDayViewModel } from '../day/event-day.view-model';
import { EntranceCheckInService } from '../entrance-check-in.service';
import { ticketLabel } from '../entrance-result';

export interface TicketRow {
  readonly orgTicketId: OrgTicketId;
  readonly person: PersonView;
  /** Was let in on the chosen day. */
  readonly isCheckedIn: boolean;
  readonly isSelected: boolean;
}

/** Whom the selected ticket lets in, and what tells it from others. */
export interface SelectedTicket {
  readonly orgTicketId: OrgTicketId;
  /**
   * The name as in the row, which is the ticket's id if the ticket has no name.
   */
  readonly name: string;
  readonly email?: string;
  readonly ticketLabel: string;
}

export interface TicketListView {
  readonly days: readonly DayButton[];
  readonly rows: readonly TicketRow[];
  /**
   * Taken from the text that the rows were found by, not from what is being typed.
   */
  readonly words: readonly string[];
  /** More rows are loading, or will load when the user scrolls to the end. */
  readonly isLoading: boolean;
  /**
   * Stays false during a new search, so that the error of the last text is not shown for the next.
   */
  readonly hasFailed: boolean;
  readonly selected?: SelectedTicket;
  readonly inProgress: boolean;
  /** People are always let in today, also on the list of another day. */
  readonly isToday: boolean;
}

export type TicketListEvent =
  | { readonly type: 'SEARCH'; readonly text: string }
  | { readonly type: 'DAY'; readonly day: Day }
  /** Selects the ticket, or no longer if it was selected. */
  | { readonly type: 'SELECT'; readonly orgTicketId: OrgTicketId }
  | { readonly type: 'CHECK_IN'; readonly ticket: SelectedTicket }
  | { readonly type: 'LOAD_MORE' | 'BACK' };

/**
 * The text is read at most once in this time, with its latest value, so a search also starts while
 * somebody types without a pause.
 */
const TYPING_MS = 300;

/** The tickets of those who attend on site, to let somebody in without a code. */
@Injectable()
export class TicketListViewModel {
  private readonly orgId = adminOrgId();
  private readonly days = inject(EventDayViewModel);
  private readonly entrance = inject(EntranceCheckInService);
  private readonly profiles = inject(OrgProfileService);
  private readonly history = inject(HistoryRouteService);
  private readonly console = inject(OrgAdminMenuLibRouteService);
  private readonly search = inject(TicketService).searchBuilder(this.orgId, 'ticket-list');

  private readonly state = new ViewState<{ readonly text: string; readonly selected?: OrgTicketId }>({ text: '' });
  private readonly checkingIn = new UserAction();

  /**
   * The empty text at the start brings the first list without the wait for typing. A new text
   * drops the search and the profiles of the one before. The text travels with its results, so
   * that `view` can tell whether they still fit.
   */
  private readonly found = this.state.select('text').pipe(
    auditTime(TYPING_MS),
    startWith(''),
    distinctUntilChanged(),
    switchMap((text) =>
      this.search.start({ text, isLocal: true, limit: 20 }).pipe(
        switchMap((results) => {
          // Tickets without a profile are left out: three tickets, one of them without, give two
          // ids. The profiles therefore do not line up with the tickets and have to be matched by
          // id.
          const holders = results.array.flatMap(({ orgProfileId }) => orgProfileId ?? []);
          return this.profiles.orgProfileProjectionArray(holders, true).pipe(map((profiles) => ({ results, profiles })));
        }),
        map((found) => ({ ...found, text })),
      ),
    ),
  );

  readonly view: Observable<TicketListView> = combineLatest([this.found, this.days.view, this.state, this.checkingIn.state]).pipe(
    map(([{ results, profiles, text }, chosen, state, { inProgress }]) => {
      // Whoever was found by the last text can no longer be let in: the organiser means somebody else.
      const isSearching = results.isStatusInitial || text !== state.text;
      // With 'An' found and 'Ann' typed, the rows go at once, not after the wait. Typed back to
      // 'An' within that wait, they return without a new search.
      const tickets = isSearching ? [] : results.array;
      // Profiles that are not normal are left out, and their tickets are shown with their own
      // data.
      const holders = new Map(profiles.flatMap((it) => (it?.isNormal() ? [[it.orgProfileId, it] as const] : [])));
      const personOf = (ticket: TicketModel) => holderView(ticket, ticket.orgProfileId && holders.get(ticket.orgProfileId));
      // A selected ticket that is not among the found ones counts as not selected, though its id
      // stays in the state.
      const selected = tickets.find(({ orgTicketId }) => orgTicketId === state.selected);
      return {
        days: chosen.buttons,
        rows: tickets.map((ticket) => ({
          orgTicketId: ticket.orgTicketId,
          person: personOf(ticket),
          isCheckedIn: wasLetIn(ticket, chosen),
          isSelected: ticket === selected,
        })),
        words: searchWords(text),
        isLoading: isSearching || results.isLoading,
        hasFailed: !isSearching && results.status === 'ERROR',
        selected: selected && {
          orgTicketId: selected.orgTicketId,
          name: personOf(selected).fullName,
          email: selected.email,
          ticketLabel: ticketLabel(selected, chosen.event),
        },
        inProgress,
        isToday: chosen.isToday,
      };
    }),
  );

  handle(event: TicketListEvent): void {
    switch (event.type) {
      case 'SEARCH':
        return this.state.update({ text: event.text.trim() });
      case 'DAY':
        return this.days.choose(event.day);
      case 'SELECT':
        // Only one ticket is selected at a time: another one replaces it.
        return this.state.update({ selected: this.state.value.selected === event.orgTicketId ? undefined : event.orgTicketId });
      case 'CHECK_IN': {
        const { orgTicketId, name } = event.ticket;
        // The name goes along because a failed check-in brings no ticket from which the popup
        // could take it.
        return this.checkingIn.run(() => this.entrance.checkIn({ orgTicketId }, name), { done: () => this.showEntry() });
      }
      case 'LOAD_MORE':
        return this.search.more();
      case 'BACK':
        return void this.history.back(() => this.console.gotoAdmin(this.orgId, 'MOBILE_ORG_ADMIN_MENU'));
    }
  }

  /** The row has its tick on today's list. */
  private showEntry(): void {
    // Without this, the next tap on the same row would take the selection away instead of setting
    // it.
    this.state.update({ selected: undefined });
    this.days.choose();
  }
}

function wasLetIn({ checkIns }: TicketModel, { event, day }: EventDayView): boolean {
  // Entry times become days in the same way as today does, so both follow the event. A ticket let
  // in on Friday is ticked on Friday's list alone, however often it came.
  return checkIns.some((time) => eventToday(event, time).equals(day));
}

/** A ticket without a name is for whoever has it. */
function holderView(ticket: TicketModel, profile?: OrgProfileProjection): PersonView {
  if (profile) return profile;
  const { fullName, jobTitle, companyName, email, ticketId } = ticket;
  // Empty texts count as missing too, hence `||`: with an empty name, ticket 'T1' is listed as
  // 'T1'. The email stands in when there is neither job nor company.
  return { photo: 'people/anybody.svg', fullName: fullName || ticketId, secondLine: jobLine(jobTitle, companyName) || email };
}
