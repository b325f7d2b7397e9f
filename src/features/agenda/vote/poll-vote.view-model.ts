/*
 * Combines the event, its ballot, the other members, the user's agenda and the unsent choices into
 * one view of the poll, and carries out what the user does with it. Choices are held apart from
 * the ballot and laid over it on each update, so a newer ballot does not wipe them. They reach the
 * backend only on SEND. Leaving for the choice of calendars stores them in a root service, from
 * which the next view model for the same meeting takes them back.
 */
import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { withoutLoss } from '@core/leaving/typed-text';
import { LoginService } from '@core/session/login.service';
import { type Absence, absenceOf } from '@core/store/absence';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Period } from '@core/time/period.api';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { AgendaLibRouteService } from '@navigation/screens/agenda-lib-route.service';
import { SettingsLibRouteService } from '@navigation/screens/settings-lib-route.service';
import { PeriodBallotService, Vote } from '@repositories/ballot/period-ballot.service';
import { ChatService } from '@repositories/chat/chat.service';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { EventService } from '@repositories/event/event.service';
import { isPollRunning } from '@repositories/event/meeting-status';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, startWith, Subject, switchMap, tap } from 'rxjs';
import { timeStatusOf } from '../shared/busy-times';
import { UpcomingCalendarEventsService } from '../shared/upcoming-calendar-events.service';
import { type Choices, type HeadingView, headings, type OptionView, optionViews, suggestedChoices } from './poll-table';

export interface PollView {
  readonly eventId: string;
  readonly eventName: string;
  /**
   * The spans of the months, like those of the days, add up to the number of options, since each
   * option is counted in exactly one run.
   */
  readonly months: readonly HeadingView[];
  readonly days: readonly HeadingView[];
  readonly options: readonly OptionView[];
  /** The votes of the others. */
  readonly rows: readonly { readonly accountId: string; readonly name: string; readonly votes: readonly Vote[] }[];
  readonly isOpen: boolean;
  /** The time that was found. */
  readonly period?: Period;
  /** The user has chosen something that is not sent yet, and still can be. */
  readonly isChanged: boolean;
}

export interface PollVoteView extends ActionState {
  /**
   * Either the whole poll or the reason why there is none; that of the event comes before that of
   * the ballot.
   */
  readonly poll: PollView | Absence;
  /** One for each option; undefined while there is nothing to send. */
  readonly votes?: readonly Vote[];
}

/**
 * CHOOSE and AUTOFILL change only what is held locally. The votes of SEND must be in the order of
 * the options, as the view gives them.
 */
export type PollVoteEvent =
  | { readonly type: 'CHOOSE'; readonly period: Period; readonly vote: Vote }
  | { readonly type: 'AUTOFILL'; readonly options: readonly OptionView[] }
  | { readonly type: 'SEND'; readonly votes: readonly Vote[] }
  | { readonly type: 'CALENDAR' | 'OPEN_MEETING' | 'RETRY' };

/** What was chosen and not sent, by meeting, for when the user is back from the choice of calendars. */
@Injectable({ providedIn: 'root' })
class KeptChoicesService {
  /**
   * This lives in the root injector because the view model goes away with its dialog or page.
   */
  private readonly kept = new Map<string, Choices>();

  keep(eventId: string, choices: Choices): void {
    this.kept.set(eventId, choices);
  }

  take(eventId: string): Choices {
    const choices = this.kept.get(eventId) ?? new Map<string, Vote>();
    // Choices are handed out once, so that an old set does not come back at a later visit.
    this.kept.delete(eventId);
    return choices;
  }
}

/** The user's votes on the time of a meeting: in a dialog, or on a page of a phone. */
@Injectable()
export class PollVoteViewModel {
  private readonly accountId = inject(LoginService).accountId() ?? '';
  private readonly events = inject(EventService);
  private readonly ballots = inject(PeriodBallotService);
  private readonly chats = inject(ChatService);
  private readonly contacts = inject(ContactService);
  private readonly upcoming = inject(UpcomingCalendarEventsService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly settings = inject(SettingsLibRouteService);
  private readonly agenda = inject(AgendaLibRouteService);
  private readonly kept = inject(KeptChoicesService);
  private readonly sending = new UserAction();
  private readonly refused = formRefusal();
  private readonly ends = new Subject<(() => Promise<void>) | undefined>();
  /** These stay when others vote meanwhile. */
  private readonly state = new ViewState<{ readonly choices: Choices }>({ choices: new Map() });

  readonly params = new WidgetParams<{ readonly eventId: string }>();
  /**
   * Kept choices must be in the state before the poll is built from it, hence the tap ahead of the
   * switchMap. Taking them empties the store, so a second subscription would replace the choices
   * with none; each frame subscribes just once. While votes are being sent the view offers none,
   * which prevents sending them twice.
   */
  readonly view: Observable<PollVoteView> = combineLatest([
    this.params.select('eventId').pipe(
      tap((eventId) => this.state.update({ choices: this.kept.take(eventId) })),
      switchMap((eventId) => this.poll(eventId)),
    ),
    this.sending.state,
  ]).pipe(map(([poll, sending]) => ({ ...sending, poll, votes: sending.inProgress ? undefined : votesOf(poll) })));
  /** Emits when the backend has taken the votes, or the user goes on to another screen, which this opens. */
  readonly ended: Observable<(() => Promise<void>) | undefined> = this.ends;

  handle(event: PollVoteEvent): void {
    const { eventId } = this.params.value;
    switch (event.type) {
      case 'CHOOSE':
        return this.choose([[event.period.key, event.vote]]);
      case 'AUTOFILL':
        return this.choose(suggestedChoices(event.options));
      case 'SEND':
        return this.send(event.votes);
      case 'CALENDAR':
        // The choices are stored before the navigation starts, as leaving may destroy this view
        // model.
        this.kept.keep(eventId, this.state.value.choices);
        return void withoutLoss(() => this.settings.gotoPermissions());
      case 'OPEN_MEETING':
        // Only the way to the meeting is emitted; the frame decides when to follow it, after
        // closing itself.
        return this.ends.next(() => this.agenda.gotoDetail(eventId));
      case 'RETRY':
        // Either of the two may be what is absent, so both are loaded again.
        this.events.reload([eventId]);
        return this.ballots.reload([eventId]);
    }
  }

  private poll(eventId: string): Observable<PollView | Absence> {
    // Nothing is emitted until every source has a value. The others and the agenda start with an
    // empty one, so the poll appears without waiting for them.
    return combineLatest({
      event: this.events.eventModel(eventId, true),
      ballot: this.ballots.ballotModel(eventId, true),
      others: this.others(eventId),
      // Before all is there, some of the times would be filled in and some not.
      upcoming: this.upcoming.eventsAndEnrollments.pipe(
        filter(({ busy }) => !busy.isLoading),
        startWith(undefined),
      ),
      choices: this.state.select('choices'),
      time: this.time.referenceDate,
    }).pipe(
      map(({ event, ballot, others, upcoming, choices, time: { now } }) => {
        if (!event?.isNormal()) return absenceOf(event);
        if (!ballot?.isNormal()) return absenceOf(ballot);
        const { roaster } = ballot;
        const isOpen = ballot.isOpen && isPollRunning(event);
        // What was not sent does not count in a closed poll.
        const chosen = isOpen ? choices : new Map<string, Vote>();
        // While the agenda is still undefined, so is the status of each option, and nothing can be
        // filled in.
        const options = optionViews(ballot, this.accountId, chosen, now, (option) => upcoming && timeStatusOf(option, upcoming, eventId));
        return {
          eventId,
          eventName: event.name,
          months: headings(roaster, ({ startDay }) => 12 * startDay.year + startDay.month),
          days: headings(roaster, ({ startDay }) => startDay.key),
          options,
          rows: others.map(({ accountId, nameOrEmail: name }) => ({ accountId, name, votes: ballot.getVoteList(accountId) })),
          isOpen,
          period: event.period,
          isChanged: isOpen && options.some(({ period, vote }) => vote !== ballot.getVote(this.accountId, period)),
        };
      }),
    );
  }

  /**
   * Everyone in the meeting's chat but the user. Chat updates that leave the member ids as they
   * were do not restart the loading of contacts. Contacts that are not normal are left out, so
   * there can be fewer rows than other members.
   */
  private others(eventId: string): Observable<readonly ContactModel[]> {
    return this.chats.chatModel(ChatId.fromEventId(eventId), true).pipe(
      map((chat) => (chat?.isNormal() ? chat.members.filter((id) => id !== this.accountId) : [])),
      distinctUntilChanged((a, b) => a.join() === b.join()),
      switchMap((ids) => this.contacts.contactMap(ids, true)),
      map((contacts) => [...contacts.values()].filter((contact) => contact.isNormal())),
      startWith([]),
    );
  }

  /** After a refusal the options may be others than before. */
  private send(votes: readonly Vote[]): void {
    const { eventId } = this.params.value;
    // Success ends the form with no further navigation. A refusal keeps it open and reloads the
    // ballot; the choices stay, and still apply to the options whose keys remain.
    this.sending.run(() => this.ballots.vote(eventId, votes), {
      done: () => this.ends.next(undefined),
      refused: (refusal) => {
        this.ballots.reload([eventId]);
        return this.refused(refusal);
      },
    });
  }

  private choose(choices: Iterable<readonly [string, Vote]>): void {
    // Later entries win and the rest stay: YES on A, followed by NO on A and MAYBE on B, leaves NO
    // on A and MAYBE on B. The map is a new one because the old one is read-only and may still be
    // in use.
    this.state.update({ choices: new Map([...this.state.value.choices, ...choices]) });
  }
}

/**
 * One answer is enough to send the whole list: NONE and YES are sent together, while NONE and NONE
 * give undefined. Votes that equal those already sent still count, so they can be sent again.
 */
function votesOf(poll: PollView | Absence): readonly Vote[] | undefined {
  if (typeof poll === 'string' || !poll.isOpen) return undefined;
  const votes = poll.options.map(({ vote }) => vote);
  return votes.some((vote) => vote !== Vote.NONE) ? votes : undefined;
}
