import { DestroyRef, inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { ChatId } from '@core/ids/chat-id';
import { withoutLoss } from '@core/leaving/typed-text';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Period } from '@core/time/period.api';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import { AddContactService, addRefusal } from '@features/contacts/shared/create/add-contact.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { AgendaLibRouteService } from '@navigation/screens/agenda-lib-route.service';
import { CreateEventLibRouteService, createEventScreens } from '@navigation/screens/create-event-lib-route.service';
import { DirectoryLibRouteService } from '@navigation/screens/directory-lib-route.service';
import { SettingsLibRouteService } from '@navigation/screens/settings-lib-route.service';
import { type AddressBookEntry, typedEntry } from '@repositories/contact/address-book-entry';
import { ContactService } from '@repositories/contact/contact.service';
import { earliestMoment, isMissed, latestDueDate } from '@repositories/event/meeting-rules';
import { EventType, isVideocall } from '@repositories/organization/event-type';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, startWith, Subject, switchMap, take, tap } from 'rxjs';
import { convertPeriodInputToPeriodModel, isFullDayInput } from '../shared/period-input/period-input';
import { timesError } from '../times/meeting-times';
import type { InviteesEvent, InviteesView } from './invitees.component';
import { EventDraftService } from './event-draft.service';

export interface CreateEventParams {
  readonly chatId: ChatId;
  readonly eventType?: EventType;
}

export interface CreateEventView extends ActionState {
  readonly title: string;
  readonly isVideoCall: boolean;
  readonly isFullDay: boolean;
  readonly invitees: InviteesView;
  readonly messageLabel: string;
  /** Undefined while several times are voted on. */
  readonly period?: Period;
  /** The times to vote on. */
  readonly options: readonly string[];
  /** Why these times cannot be proposed any more, in words. */
  readonly optionsError?: string;
  /** When it can begin, and a vote end. */
  readonly earliest: Date;
  readonly latestDueDate?: Date;
  readonly canSend: boolean;
  /** On desktops, the options for the vote take the place of the form. */
  readonly showsOptions: boolean;
}

export type CreateEventEvent =
  | InviteesEvent
  | { readonly type: 'SHOW_MEETING' | 'SHOW_VIDEO_CALL' | 'OPEN_OPTIONS' | 'CLOSE_OPTIONS' | 'OPEN_CALENDAR_SETTINGS' | 'SEND' }
  | { readonly type: 'SET_FULL_DAY'; readonly isFullDay: boolean };

/** Arranges a meeting or a video call with the members of a chat: in a dialog, or on a page of a phone. */
@Injectable()
export class CreateEventViewModel {
  private readonly draft = inject(EventDraftService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly clock = inject(ClockService).here;
  private readonly isPhone = inject(DeviceDetectService).isPhone;
  private readonly agenda = inject(AgendaLibRouteService);
  private readonly routes = inject(CreateEventLibRouteService);
  private readonly settings = inject(SettingsLibRouteService);
  private readonly history = inject(HistoryRouteService);
  private readonly directory = inject(DirectoryLibRouteService);
  private readonly contacts = inject(ContactService);
  private readonly newContacts = inject(AddContactService);
  private readonly chatNames = inject(ChatNameService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly toasts = inject(ToastService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly sending = new UserAction();
  private readonly adding = new UserAction();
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
      case 'INVITE':
        return this.invite(event.accountId);
      case 'LEAVE_OUT':
        return this.draft.leaveOut(event.accountIds);
      case 'INVITE_ALL':
        return this.draft.inviteAll();
      case 'ADD_CONTACT':
        return this.addContact();
      case 'INVITE_NEW':
        return this.inviteNew(event.entry);
      case 'SEARCH':
        return this.draft.form.controls.searched.setValue(event.text);
      case 'SEND':
        return this.draft.form.controls.leftOut.value.size ? this.askToSend() : this.send();
    }
  }

  private send(): void {
    this.draft.members.pipe(take(1)).subscribe((members) => {
      const hasGuests = this.draft.invited(members ?? []).length > 0;
      this.sending.run(() => this.draft.save(), { done: ({ model }) => this.finish(model, hasGuests), refused: this.refused });
    });
  }

  private askToSend(): void {
    this.chatNames
      .name(this.params.value.chatId)
      .pipe(
        take(1),
        switchMap((name) =>
          this.dialogs.open({
            text: standaloneQuestion(name || $localize`:@@screens.group:Group`, isVideocall(this.draft.state.value.eventType)),
            cancelButton: { label: $localize`:@@cancel:Cancel` },
            submitButton: { label: $localize`:@@button.send:Send`, action: 'SEND' },
          }),
        ),
      )
      .subscribe((answer) => answer === 'SEND' && this.send());
  }

  private addContact(): void {
    const { firstName, lastName, email } = typedEntry(this.draft.form.controls.searched.value) ?? {};
    const open = () => this.directory.gotoCreateContact({ firstName, lastName, email });
    if (this.isPhone) this.visit(open);
    else void open(); // a dialog over this one
  }

  private invite(accountId: string): void {
    this.draft.invite(accountId);
    this.newContacts.isBlocked({ accountId }).subscribe((isBlocked) => isBlocked && this.draft.leaveOut([accountId]));
  }

  /** Whoever is known by e-mail address only becomes a contact first, and thereby a participant. */
  private inviteNew(entry: AddressBookEntry): void {
    this.adding.run(() => this.newContacts.add(entry), { refused: addRefusal });
  }

  /** Another page, from which the user comes back to the meeting. */
  private visit(open: () => Promise<void>): void {
    this.draft.keep();
    void withoutLoss(open);
  }

  private show(): Observable<CreateEventView> {
    const typed = this.draft.form.events.pipe(startWith(undefined));
    const minutes = this.time.referenceDate.pipe(tap(() => this.draft.refreshTimes()));
    return combineLatest([
      this.draft.state,
      this.draft.members,
      this.partner(typed),
      minutes,
      typed,
      this.state,
      this.sending.state,
      this.adding.state,
    ]).pipe(
      map(([{ eventType, isFull }, members, partner, { now }, _, state, sending, adding]) => {
        const { controls } = this.draft.form;
        const options = controls.options.value;
        const isVideoCall = isVideocall(eventType);
        const optionsError = timesError(options, now, isVideoCall);
        const isTimeValid = controls.isTimePoll.value
          ? options.length > 0 && !optionsError && (options.length === 1 || controls.dueDate.valid)
          : controls.period.valid && !isMissed(convertPeriodInputToPeriodModel(controls.period.value), now);
        const invited = this.draft.invited(members ?? []);
        const isTooMany = this.draft.isTooMany(invited, members ?? []);
        const searched = controls.searched.value;
        const isSearching = !!searched.trim() || adding.inProgress;
        const isOnlyForSeveral = isVideoCall || controls.isTimePoll.value;
        return {
          ...state,
          ...sending,
          title: titleOf(state.showsOptions, isVideoCall),
          isVideoCall,
          isFullDay: isFullDayInput(controls.period.value),
          invitees: {
            members: members ?? [],
            invited,
            hasLeftOut: controls.leftOut.value.size > 0,
            isFull: !!isFull || isTooMany,
            searched,
            error: adding.error,
            hint: isSearching ? notChosen : members && !invited.length ? aloneText(isOnlyForSeveral) : '',
          },
          messageLabel: messageLabel(invited.length, partner),
          error:
            members === null ? $localize`:@@create_event_lib.no_member:Only members of this chat can invite the others.` : sending.error,
          period: controls.isTimePoll.value ? undefined : convertPeriodInputToPeriodModel(controls.period.value),
          options: options.map((it) => this.clock.period(it)),
          optionsError,
          earliest: earliestMoment(now),
          latestDueDate: latestDueDate(options, now),
          canSend:
            !!members &&
            (invited.length > 0 || !isOnlyForSeveral) &&
            !isSearching &&
            !isTooMany &&
            isTimeValid &&
            controls.name.valid &&
            controls.photo.valid,
        };
      }),
    );
  }

  /** The name of the only one who is invited; empty until it is known. */
  private partner(typed: Observable<unknown>): Observable<string> {
    return combineLatest([this.draft.members, typed]).pipe(
      map(([members]) => this.draft.invited(members ?? [])),
      map((invited) => (invited.length === 1 ? invited[0] : undefined)),
      distinctUntilChanged(),
      switchMap((accountId) => (accountId ? this.contacts.contactModel(accountId, true) : of(undefined))),
      map((contact) => contact?.nameOrEmail ?? ''),
    );
  }

  private async finish(eventId: string, hasGuests: boolean): Promise<void> {
    this.draft.end();
    this.ends.next();
    if (!this.isPhone || this.destroyRef.destroyed)
      return void this.toasts.simple(hasGuests ? invited : $localize`:@@create_event_lib.added:Added to your calendar`);
    await this.history.finish(() => this.agenda.gotoDetail(eventId), createEventScreens.generic);
  }
}

const invited = $localize`:@@create_event_lib.invited:Invitation sent`;
const notChosen = $localize`:@@create_event_lib.participants.not_chosen:Choose somebody from the list, or clear what you have typed. Then you can send.`;

function aloneText(isOnlyForSeveral: boolean): string {
  return isOnlyForSeveral
    ? $localize`:@@create_event_lib.participants.too_few:You must select at least two participants`
    : $localize`:@@create_event_lib.participants.alone:You have not added any participants but yourself.`;
}

function messageLabel(count: number, partner: string): string {
  if (count > 1) return $localize`:@@create_event_lib.message.all:Message to all participants`;
  return partner ? $localize`:@@create_event_lib.message.one:Message to ${partner}:name:` : $localize`:@@create_event_lib.message:Message`;
}

function standaloneQuestion(group: string, isVideoCall: boolean): string {
  return isVideoCall
    ? $localize`:@@create_event_lib.standalone.video_call:You have removed members of ${group}:name: from the video call. Would you like to continue sending it as a standalone event?`
    : $localize`:@@create_event_lib.standalone.event:You have removed members of ${group}:name: from the event. Would you like to continue sending it as a standalone event?`;
}

function titleOf(showsOptions: boolean, isVideoCall: boolean): string {
  if (showsOptions) return $localize`:@@create_event_lib.make_suggestions:Make suggestions`;
  return isVideoCall
    ? $localize`:@@create_event_lib.set_up.video_call:Set up video call`
    : $localize`:@@create_event_lib.set_up.meeting:Set up meeting`;
}
