/*
 * Loads the meeting named by the params, decides whether this user may change the chosen part, and
 * sends the change. The params drive `view`, which joins the meeting or the obstacle, the current
 * time and the state of saving. `handle` turns each change of the form into a call of the event
 * service, after a question where the poll or its deadline changes. All calls go through one
 * `UserAction`, so its progress and refusals show up in the view. The first success emits on
 * `saved` and ends the view.
 */
import { inject, Injectable } from '@angular/core';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { type Absence, absenceOf } from '@core/store/absence';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { type Period, PeriodCollection } from '@core/time/period.api';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import type { EditMode } from '@navigation/screens/agenda-lib-route.service';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { DueDateSuggestionService } from '@repositories/event/due-date-suggestion.service';
import { EventState } from '@repositories/event/event-readers';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { canProposeTimes, isCancelledFor, isPollEnded, isPollRunning } from '@repositories/event/meeting-status';
import { isVideocall } from '@repositories/organization/event-type';
import { type ConfirmationDialogData, ConfirmationDialogService } from '@ui-kit/dialogs/confirmation-dialog.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, debounce, filter, firstValueFrom, map, type Observable, of, Subject, switchMap, takeUntil } from 'rxjs';
import { meetingRefusal } from '../shared/meeting-people';
import type { EventChange } from './event-change';

export interface EventEditParams {
  readonly eventId: string;
  readonly mode: EditMode;
}

export interface EventEditView extends ActionState {
  readonly mode: EditMode;
  readonly title: string;
  readonly submitLabel: string;
  /** FORBIDDEN: only an organiser can change the meeting. CLOSED: the vote has ended. */
  readonly event: EventModel | Absence | 'CANCELED' | 'CLOSED';
  /** The photo of its creator. */
  readonly photo?: ContactModel['photo'];
  readonly createdBy?: string;
  readonly now: Date;
}

/**
 * What the form can change, plus the wish to load the meeting again.
 */
export type EventEditEvent = EventChange | { readonly type: 'RETRY' };

/**
 * Shown in two cases: when the meeting arrives with its vote already ended, and when the backend
 * refuses a save for that reason.
 */
const closed = $localize`:@@agenda_lib.event_edit.closed:The ballot is closed, you cannot vote on it any more.`;
const updateQuestion = {
  text: $localize`:@@agenda_lib.event_edit.options.update.text:Do you want to update the poll? Participants are notified automatically.`,
  ok: $localize`:@@agenda_lib.event_edit.options.update:Update poll`,
};
const schedule = $localize`:@@agenda_lib.event_edit.options.schedule:Schedule`;
const scheduleQuestion = {
  text: $localize`:@@agenda_lib.event_edit.options.schedule.text:Do you want to schedule the event on this date? Participants are notified automatically.`,
  ok: schedule,
};
const scheduleCallQuestion = {
  text: $localize`:@@agenda_lib.event_edit.options.schedule_call.text:Do you want to schedule the video call on this date? Participants are notified automatically.`,
  ok: schedule,
};

/** As the buttons that lead there. */
const titles: Readonly<Record<EditMode, string>> = {
  PERIOD: $localize`:@@agenda_lib.detail.edit_time:Change time`,
  PLACE: $localize`:@@agenda_lib.detail.edit_place:Change place`,
  OTHER: $localize`:@@agenda_lib.detail.edit:Edit meeting`,
  DUE_DATE: $localize`:@@agenda_lib.event_edit.due_date.title:Poll deadline`,
  OPTIONS: $localize`:@@agenda_lib.event_edit.options.title:Edit Poll`,
  COUNTER: $localize`:@@agenda_lib.detail.action.reschedule:Propose another time`,
};

/** Changes one part of a meeting, or answers it with other times: in a dialog, or on a page of a phone. */
@Injectable()
export class EventEditViewModel {
  private readonly events = inject(EventService);
  private readonly contacts = inject(ContactService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly clock = inject(ClockService).here;
  private readonly locales = inject(LocaleService);
  private readonly dueDates = inject(DueDateSuggestionService);
  private readonly questions = inject(ConfirmationDialogService);
  /**
   * Read once, when the view model is created; a later change of the account is not followed.
   */
  private readonly accountId = inject(LoginService).accountId();
  private readonly saving = new UserAction();
  /**
   * A refusal without a reason also goes to `meetingRefusal`, as the optional call then gives
   * undefined.
   */
  private readonly refused = formRefusal((refusal) => (refusal.reason?.endsWith('.CLOSED') ? closed : meetingRefusal(refusal)));
  private readonly successes = new Subject<void>();
  /**
   * Tells `event` when it may pass on a meeting that arrived during a save.
   */
  private readonly saveEnd = this.saving.state.pipe(filter(({ inProgress }) => !inProgress));

  readonly params = new WidgetParams<EventEditParams>();
  /**
   * New params drop the meeting before. `error` comes after the spread of `saving` on purpose:
   * without a meeting to edit, the error of a save is hidden, and only CLOSED brings a text of its
   * own.
   */
  readonly view: Observable<EventEditView> = this.params.changes.pipe(
    switchMap(({ eventId, mode }) =>
      combineLatest([this.event(eventId, mode), this.time.referenceDate, this.saving.state]).pipe(
        map(([event, { now }, saving]) => ({
          ...saving,
          ...event,
          ...labelsOf(mode),
          error: typeof event.event === 'string' ? (event.event === 'CLOSED' ? closed : undefined) : saving.error,
          mode,
          now,
        })),
      ),
    ),
    takeUntil(this.successes),
  );
  /** Emits when the backend has agreed. */
  readonly saved: Observable<void> = this.successes;

  handle(event: EventEditEvent): void {
    const { eventId } = this.params.value;
    switch (event.type) {
      case 'MOVE':
        return this.save(() => this.events.movePeriod(eventId, event.period));
      case 'RELOCATE':
        return this.save(() => this.events.location(eventId, event.place, '')); // the place includes the address
      case 'DESCRIBE':
        // A field that is undefined stays undefined here, while an emptied one is sent as an empty
        // text.
        return this.save(() => this.events.update(eventId, { name: this.text(event.name), description: this.text(event.description) }));
      case 'SET_DUE_DATE':
        return this.ask(this.deadlineQuestion(event.dueDate), () => this.events.dueDate(eventId, event.dueDate));
      case 'SET_OPTIONS':
        // Not awaited: the meeting has to be read before the question can be asked, and `handle`
        // returns before that.
        return void this.askToUpdate(eventId, event.periods);
      case 'PROPOSE':
        // The deadline for answering is suggested from the newly proposed periods, not from those
        // of the stored meeting.
        return this.save(() =>
          this.events.proposeTimes(eventId, event.periods, this.dueDates.suggest(new PeriodCollection(event.periods))),
        );
      case 'RETRY':
        return this.events.reload([eventId]);
    }
  }

  /**
   * Takes a function rather than a call that has begun, so `ask` can hold it back until the user
   * agrees.
   */
  private save(change: Parameters<UserAction['run']>[0]): void {
    this.saving.run(change, { done: () => this.successes.next(), refused: this.refused });
  }

  /** The others hear of it at once, so the user confirms it first. */
  private ask(question: ConfirmationDialogData, change: Parameters<UserAction['run']>[0]): void {
    // The dialog's promise resolves on consent. The second handler takes the rejection, so that
    // declining changes nothing and leaves no unhandled rejection.
    this.questions.open(question).then(
      () => this.save(change),
      () => undefined,
    );
  }

  private async askToUpdate(eventId: string, periods: readonly Period[]): Promise<void> {
    // Skips empty values until the meeting is there, as its type decides on the wording below.
    const { eventType } = await firstValueFrom(this.events.eventModel(eventId, true).pipe(filter((it) => !!it)));
    // Several periods keep the poll going, a single one settles the date. Three periods ask
    // `updateQuestion`; one period of a video call asks `scheduleCallQuestion`.
    const question = periods.length > 1 ? updateQuestion : isVideocall(eventType) ? scheduleCallQuestion : scheduleQuestion;
    this.ask(question, () => this.events.updatePoll(eventId, periods));
  }

  private deadlineQuestion(dueDate: Date): ConfirmationDialogData {
    const date = this.clock.dateAndTime(dueDate);
    return {
      text: $localize`:@@agenda_lib.event_edit.due_date.text:Change the poll deadline to ${date}:date:? Participants will be notified automatically.`,
      ok: $localize`:@@agenda_lib.detail.edit_due_date:Change the deadline`,
    };
  }

  /** While it is being saved, it stays as it is. */
  private event(eventId: string, mode: EditMode): Observable<Pick<EventEditView, 'event' | 'photo' | 'createdBy'>> {
    // Of several versions that arrive during a save, only the newest is passed on once the save
    // has ended.
    return this.events.eventModel(eventId, true).pipe(
      debounce(() => this.saveEnd),
      switchMap((event) => {
        // Covers both a meeting that is not there and one whose state is not normal; `absenceOf`
        // tells them apart.
        if (!event?.isNormal()) return of({ event: absenceOf(event) });
        const obstacle = obstacleTo(mode, event, this.accountId);
        if (obstacle) return of({ event: obstacle });
        // Only loaded if the meeting can be edited. A creator who is not found leaves out the
        // photo and the line below the title, but the meeting is shown all the same.
        return this.contacts.contactModel(event.creator, true).pipe(
          map((creator) => ({
            event,
            photo: creator?.photo,
            createdBy: creator && $localize`:@@agenda_lib.detail.mobile.header.subtitle.text:Created by ${creator.nameOrEmail}:name:`,
          })),
        );
      }),
    );
  }

  /** Also an empty text is sent, as it replaces the old one. */
  private text(text: string | undefined) {
    // Sends the text under the user's current language only. Undefined means that the field was
    // not changed.
    return text === undefined ? undefined : { [Locale.getName(this.locales.locale)]: text };
  }
}

function labelsOf(mode: EditMode): Pick<EventEditView, 'title' | 'submitLabel'> {
  return { title: titles[mode], submitLabel: mode === 'COUNTER' ? $localize`:@@send:Send` : $localize`:@@save:Save` };
}

/**
 * The order decides which obstacle is named if several apply: a cancelled meeting comes first,
 * whoever looks at it.
 */
function obstacleTo(mode: EditMode, event: EventModel, accountId: string | undefined): 'CANCELED' | 'FORBIDDEN' | 'CLOSED' | undefined {
  if (event.eventState === EventState.CANCELED || (mode === 'COUNTER' && isCancelledFor(event, accountId))) return 'CANCELED';
  if (mode === 'COUNTER') {
    // Comes before the check of rights, so after the end of the vote everybody reads CLOSED, also
    // those who could not propose times anyway.
    if (isPollEnded(event)) return 'CLOSED';
    return canProposeTimes(event, accountId) ? undefined : 'FORBIDDEN';
  }
  // Proposing another time was dealt with above, as guests may do that; all other modes are for
  // organisers.
  if (!event.iAmAdmin) return 'FORBIDDEN';
  // Only the deadline and the options depend on a running poll. For an organiser whose poll is
  // over, OPTIONS gives CLOSED, but PLACE gives undefined and can be edited.
  return (mode === 'DUE_DATE' || mode === 'OPTIONS') && !isPollRunning(event) ? 'CLOSED' : undefined;
}
