import { DestroyRef, inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { ChatId } from '@core/ids/chat-id';
import { withoutLoss } from '@core/leaving/typed-text';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { AgendaLibRouteService } from '@navigation/screens/agenda-lib-route.service';
import { CreateEventLibRouteService, createEventScreens } from '@navigation/screens/create-event-lib-route.service';
import { SettingsLibRouteService } from '@navigation/screens/settings-lib-route.service';
import type { EventModel } from '@repositories/event/event.service';
import { EventType, isVideocall } from '@repositories/organization/event-type';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, map, type Observable, startWith, Subject, switchMap, tap } from 'rxjs';
import { convertPeriodInputToPeriodModel, isFullDayInput } from '../shared/period-input/period-input';
import { UpcomingCalendarEventsService } from '../shared/upcoming-calendar-events.service';
import { EventDraftService } from './event-draft.service';
import { isMissed, latestDueDate } from '@repositories/event/meeting-rules';
import { neighbours } from './neighbours';

export interface CreateEventParams {
  readonly chatId: ChatId;
  readonly eventType?: EventType;
}

/** Something that the user has planned around the new meeting, or that meeting itself. */
export interface NeighbourView {
  /** Undefined for the new meeting. */
  readonly eventId?: string;
  readonly name: string;
  /** Empty for whole days. */
  readonly times: string;
  /** It is at the same time as the new meeting. */
  readonly isClash: boolean;
}

export interface CreateEventView extends ActionState {
  readonly title: string;
  readonly isVideoCall: boolean;
  readonly isFullDay: boolean;
  /** Account ids. */
  readonly members: readonly string[];
  readonly neighbours: readonly NeighbourView[];
  /** The times to vote on. */
  readonly options: readonly string[];
  readonly hasMissedOption: boolean;
  readonly now: Date;
  readonly latestDueDate?: Date;
  readonly canSend: boolean;
  /** On desktops, the options for the vote take the place of the form. */
  readonly showsOptions: boolean;
}

export type CreateEventEvent =
  | { readonly type: 'SHOW_MEETING' | 'SHOW_VIDEO_CALL' | 'OPEN_OPTIONS' | 'CLOSE_OPTIONS' | 'OPEN_CALENDAR_SETTINGS' | 'SEND' }
  | { readonly type: 'SET_FULL_DAY'; readonly isFullDay: boolean };

/** Arranges a meeting or a video call with the members of a chat: in a dialog, or on a page of a phone. */
@Injectable()
export class CreateEventViewModel {
  private readonly draft = inject(EventDraftService);
  private readonly upcoming = inject(UpcomingCalendarEventsService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly clock = inject(ClockService).here;
  private readonly isPhone = inject(DeviceDetectService).isPhone;
  private readonly agenda = inject(AgendaLibRouteService);
  private readonly routes = inject(CreateEventLibRouteService);
  private readonly settings = inject(SettingsLibRouteService);
  private readonly history = inject(HistoryRouteService);
  private readonly toasts = inject(ToastService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly sending = new UserAction();
  private readonly refused = formRefusal();
  private readonly state = new ViewState({ showsOptions: false });
  private readonly ends = new Subject<void>();

  readonly params = new WidgetParams<CreateEventParams>();
  readonly view: Observable<CreateEventView> = this.params.changes.pipe(
    tap(({ chatId, eventType }) => this.draft.open(chatId, eventType)),
    switchMap(() => this.show()),
  );
  /** Emits when the backend has made the meeting. */
  readonly ended: Observable<void> = this.ends;

  handle(event: CreateEventEvent): void {
    switch (event.type) {
      case 'SHOW_MEETING':
        return this.draft.setEventType(EventType.GENERIC);
      case 'SHOW_VIDEO_CALL':
        return this.draft.setEventType(EventType.VIDEOCALL);
      case 'SET_FULL_DAY':
        return this.draft.setFullDay(event.isFullDay);
      case 'OPEN_OPTIONS':
        if (this.isPhone) return this.visit(() => this.routes.gotoSuggestions(this.params.value.chatId));
        return this.state.update({ showsOptions: true });
      case 'CLOSE_OPTIONS':
        return this.state.update({ showsOptions: false });
      case 'OPEN_CALENDAR_SETTINGS':
        return this.visit(() => this.settings.gotoPermissions());
      case 'SEND':
        return this.sending.run(() => this.draft.save(), { done: ({ model }) => this.finish(model), refused: this.refused });
    }
  }

  /** Another page, from which the user comes back to the meeting. */
  private visit(open: () => Promise<void>): void {
    this.draft.keep();
    void withoutLoss(open);
  }

  private show(): Observable<CreateEventView> {
    const typed = this.draft.form.events.pipe(startWith(undefined));
    const minutes = this.time.referenceDate.pipe(tap(() => this.draft.refreshPeriod()));
    return combineLatest([this.draft.state, this.draft.members, this.planned(), minutes, typed, this.state, this.sending.state]).pipe(
      map(([{ eventType }, members, planned, { now }, _, state, sending]) => {
        const { controls } = this.draft.form;
        const options = controls.options.value;
        const hasMissedOption = options.some((it) => isMissed(it, now));
        const isTimeValid = controls.isTimePoll.value
          ? options.length > 0 && !hasMissedOption && (options.length === 1 || controls.dueDate.valid)
          : controls.period.valid && !isMissed(convertPeriodInputToPeriodModel(controls.period.value), now);
        const isVideoCall = isVideocall(eventType);
        return {
          ...state,
          ...sending,
          title: titleOf(state.showsOptions, isVideoCall),
          isVideoCall,
          isFullDay: isFullDayInput(controls.period.value),
          members: members ?? [],
          error:
            members === null ? $localize`:@@create_event_lib.no_member:Only members of this chat can invite the others.` : sending.error,
          neighbours: controls.isTimePoll.value ? [] : this.neighboursOf(planned),
          options: options.map((it) => this.clock.period(it)),
          hasMissedOption,
          now,
          latestDueDate: latestDueDate(options, now),
          canSend: !!members && isTimeValid && controls.name.valid && controls.photo.valid,
        };
      }),
    );
  }

  private planned(): Observable<readonly EventModel[]> {
    return this.upcoming.eventsAndEnrollments.pipe(
      map(({ events }) => events.array),
      startWith([]),
    );
  }

  private neighboursOf(planned: readonly EventModel[]): readonly NeighbourView[] {
    const { name, period } = this.draft.form.getRawValue();
    const meeting = convertPeriodInputToPeriodModel(period);
    return neighbours(planned, meeting).map((event) => {
      const { start, end, isTimed } = event?.period ?? meeting;
      return {
        eventId: event?.eventId,
        name: event ? event.name : name.trim() || $localize`:@@create_event_lib.new_meeting:New meeting`,
        times: isTimed ? this.clock.times(event?.period ?? meeting) : '',
        isClash: !!event && isTimed && start < meeting.end && meeting.start < end,
      };
    });
  }

  private async finish(eventId: string): Promise<void> {
    this.ends.next();
    if (!this.isPhone || this.destroyRef.destroyed)
      return void this.toasts.simple($localize`:@@create_event_lib.added:Added to your calendar`);
    await this.history.finish(() => this.agenda.gotoDetail(eventId), createEventScreens.generic);
  }
}

function titleOf(showsOptions: boolean, isVideoCall: boolean): string {
  if (showsOptions) return $localize`:@@create_event_lib.make_suggestions:Make suggestions`;
  return isVideoCall
    ? $localize`:@@create_event_lib.set_up.video_call:Set up video call`
    : $localize`:@@create_event_lib.set_up.meeting:Set up meeting`;
}
