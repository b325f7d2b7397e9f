import { inject, Injectable } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { NewRecord } from '@core/forms/new-record';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { sendAgain } from '@core/requests/once';
import { LoginService } from '@core/session/login.service';
import type { Mutation } from '@core/store/mutation';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { type Period, PeriodCollection } from '@core/time/period.api';
import { isSameArray } from '@core/values/same-array';
import { ViewState } from '@core/view-model/view-state';
import { ChatService } from '@repositories/chat/chat.service';
import type { AddressBookEntryJson } from '@repositories/contact/contact.api';
import { ContactService } from '@repositories/contact/contact.service';
import { DueDateSuggestionService } from '@repositories/event/due-date-suggestion.service';
import type { EventCreation } from '@repositories/event/event.api';
import { EventService } from '@repositories/event/event.service';
import { earliestMoment, isMissed, latestDueDate, MOST_IN_CALL } from '@repositories/event/meeting-rules';
import { EventType, isVideocall } from '@repositories/organization/event-type';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { concatMap, distinctUntilChanged, first, map, type Observable, of, shareReplay, switchMap, take } from 'rxjs';
import {
  convertPeriodInputToPeriodModel,
  convertPeriodToPeriodInputModel,
  type PeriodInputModel,
  withFullDay,
} from '../shared/period-input/period-input';
import { firstTime, inOrder, timeOn } from '../times/meeting-times';

interface DraftState {
  /** The chat in which the meeting is arranged; undefined while there is no draft. */
  readonly chatId?: ChatId;
  /** A meeting or a video call. */
  readonly eventType: EventType;
  /** Somebody could not be added to a video call. */
  readonly isFull?: boolean;
}

/** The meeting or video call that the user is arranging. It is kept here because on phones that takes two pages. */
@Injectable({ providedIn: 'root' })
export class EventDraftService {
  private readonly accountId = inject(LoginService).accountId() ?? '';
  private readonly chats = inject(ChatService);
  private readonly events = inject(EventService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly dueDates = inject(DueDateSuggestionService);
  private readonly locales = inject(LocaleService);
  private meeting = this.newMeeting();
  private isKept = false;

  readonly state = new ViewState<DraftState>({ eventType: EventType.GENERIC });
  readonly form = new FormGroup({
    name: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.pattern(/\S/)] }),
    place: new FormControl('', { nonNullable: true }),
    /** Account ids of people who are not in the chat. */
    guests: new FormControl<ReadonlySet<string>>(new Set(), { nonNullable: true }),
    /** Account ids of people who are in the chat, but not invited. */
    leftOut: new FormControl<ReadonlySet<string>>(new Set(), { nonNullable: true }),
    /** What is typed to find somebody. */
    searched: new FormControl('', { nonNullable: true }),
    /** The participants may invite others. */
    isOpen: new FormControl(false, { nonNullable: true }),
    period: new FormControl(this.usualPeriod(), { nonNullable: true }),
    isTimePoll: new FormControl(false, { nonNullable: true }),
    /** The times to vote on, the earliest first. */
    options: new FormControl<readonly Period[]>([], { nonNullable: true }),
    dueDate: new FormControl(this.time.now, { nonNullable: true }),
    photo: new FormControl<UploadedFile>({}, { nonNullable: true }),
    message: new FormControl('', { nonNullable: true }),
  });

  /** The account ids of the chat's other members; undefined while they are not known, and null if the user may not read them. */
  readonly members: Observable<readonly string[] | null | undefined> = this.state.select('chatId').pipe(
    switchMap((chatId) => (chatId ? this.membersOf(chatId) : of(undefined))),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  constructor() {
    // On phones, contacts are added on another page.
    inject(ContactService).added.subscribe((accountIds) => {
      accountIds.forEach((it) => this.invite(it));
      this.form.controls.searched.reset();
    });
  }

  /** Begins a meeting, or goes on with the one that was kept. */
  open(chatId: ChatId, eventType?: EventType): void {
    if (!this.isKeptFor(chatId)) {
      this.meeting = this.newMeeting();
      this.form.reset({ period: this.usualPeriod(), dueDate: this.time.now });
      this.state.next({ chatId, eventType: eventType ?? EventType.GENERIC });
    } else if (eventType) this.setEventType(eventType);
    this.isKept = false;
  }

  /** The user visits another page, and expects everything as it was when they are back. */
  keep(): void {
    this.isKept = true;
  }

  isKeptFor(chatId: ChatId): boolean {
    return this.isKept && this.state.value.chatId === chatId;
  }

  /** Account ids of those who are invited, without the user. */
  invited(members: readonly string[]): readonly string[] {
    const { guests, leftOut } = this.form.getRawValue();
    return [...new Set([...members, ...guests])].filter((it) => !leftOut.has(it));
  }

  /** Only so many people can be added to a video call, but a group of any size can be invited as it is. */
  isTooMany(invited: readonly string[], members: readonly string[]): boolean {
    return isVideocall(this.state.value.eventType) && invited.length >= MOST_IN_CALL && !invited.every((it) => members.includes(it));
  }

  invite(accountId: string): void {
    this.members.pipe(take(1)).subscribe((members) => {
      const invited = this.invited(members ?? []);
      if (accountId === this.accountId || invited.includes(accountId)) return;
      const isFull = this.isTooMany([...invited, accountId], members ?? []);
      if (isFull) return this.state.update({ isFull });
      const { guests, leftOut } = this.form.getRawValue();
      if (leftOut.has(accountId)) this.choose(guests, without(leftOut, [accountId]));
      else this.choose([...guests, accountId], leftOut);
    });
  }

  leaveOut(accountIds: readonly string[]): void {
    const { guests, leftOut } = this.form.getRawValue();
    this.choose(without(guests, accountIds), [...leftOut, ...without(accountIds, [...guests])]);
  }

  /** Nobody of the chat is left out any more. */
  inviteAll(): void {
    this.choose(this.form.getRawValue().guests, []);
  }

  /** Video calls do not last whole days. For a day that was proposed, they get a time on it. */
  setEventType(eventType: EventType): void {
    this.state.update({ eventType, isFull: false });
    if (!isVideocall(eventType)) return;
    this.setFullDay(false);
    const options = this.form.controls.options.value;
    if (options.some(({ isTimed }) => !isTimed))
      this.setOptions(options.map((it) => (it.isTimed ? it : timeOn(it.startDay, undefined, this.time.now))));
  }

  setFullDay(isFullDay: boolean): void {
    const { period } = this.form.controls;
    period.setValue(withFullDay(period.value, isFullDay));
    if (isFullDay) period.markAsDirty();
  }

  /** Proposes a later time or deadline when the usual one comes too near, unless the user has chosen it. */
  refreshTimes(): void {
    const { now } = this.time;
    const { period, options, dueDate } = this.form.controls;
    if (period.pristine && isMissed(convertPeriodInputToPeriodModel(period.value), now)) period.setValue(this.usualPeriod());
    if (dueDate.pristine && options.value.length && dueDate.value < earliestMoment(now)) this.setOptions(options.value);
  }

  /** Those that were saved, or the time that was chosen before the user decided on a vote. */
  optionsToChange(): readonly Period[] {
    const { options, period } = this.form.controls;
    const time = convertPeriodInputToPeriodModel(period.value);
    return options.value.length || period.pristine || isMissed(time, this.time.now) ? options.value : [time];
  }

  /** A deadline that the user has chosen stays if it still suits them. */
  setOptions(periods: readonly Period[]): void {
    const { options, dueDate } = this.form.controls;
    options.setValue(inOrder(periods));
    const latest = latestDueDate(periods, this.time.now);
    const isKept = dueDate.dirty && dueDate.valid && !!latest && dueDate.value <= latest;
    if (!isKept) dueDate.setValue(this.dueDates.suggest(new PeriodCollection(options.value)));
  }

  /** Can be repeated after a refusal or without an answer: the same draft makes one meeting only. */
  save(): Observable<Mutation<string>> {
    const { chatId, eventType } = this.state.value;
    const { name, place, leftOut, isOpen, period, isTimePoll, options, dueDate, photo, message } = this.form.getRawValue();
    const isCall = isVideocall(eventType);
    const periods = isTimePoll ? options : [convertPeriodInputToPeriodModel(period)];
    return this.members.pipe(
      first((members) => !!members),
      switchMap((members) => {
        const invited = this.invited(members);
        const creation: Omit<EventCreation, 'progressId'> = {
          eventType: isCall ? EventType.VIDEOCALL : EventType.GENERIC,
          // Those who are left out would read the invitation there.
          originChatId: members.length && !leftOut.size ? `${chatId}` : null,
          name: name.trim(),
          note: message.trim(),
          place: isCall ? '' : place.trim(),
          address: '',
          periodCollection: new PeriodCollection(periods).toPeriodJson(),
          dueDate: (periods.length > 1 ? dueDate : periods[0]!.start).getTime(),
          photo: photo.id ?? null,
          permission: isOpen && invited.length > 1 ? 'OPEN' : 'CLOSED',
          newGroupName: null,
          participant: [this.accountId, ...invited].map(participant),
          admins: [this.accountId],
        };
        return this.meeting.save(creation);
      }),
    );
  }

  /** Once it is sent: the next one is another meeting. */
  end(): void {
    this.meeting = this.newMeeting();
    this.isKept = false;
  }

  private choose(guests: Iterable<string>, leftOut: Iterable<string>): void {
    this.state.update({ isFull: false });
    this.form.patchValue({ guests: new Set(guests), leftOut: new Set(leftOut) });
    this.form.controls.guests.markAsDirty();
  }

  private newMeeting() {
    return new NewRecord({
      create: (creation: Omit<EventCreation, 'progressId'>, progressId) =>
        sendAgain(() => this.events.createGeneric({ ...creation, progressId })),
      change: (eventId, changes) => this.correct(eventId, changes),
      remove: (eventId) => this.events.remove(eventId),
    });
  }

  /** Renames or moves a meeting. Whoever was invited to anything else gets another invitation. */
  private correct(eventId: string, { name, place, ...others }: Partial<EventCreation>): Observable<Mutation<string>> | undefined {
    if (Object.keys(others).length) return undefined;
    const done = { status: 'SUCCESS', model: undefined } as const;
    const rename: Observable<Mutation> =
      name === undefined ? of(done) : this.events.update(eventId, { name: { [Locale.getName(this.locales.locale)]: name } });
    return rename.pipe(
      concatMap((end) => (end.status === 'SUCCESS' && place !== undefined ? this.events.location(eventId, place, '') : of(end))),
      map((end) => (end.status === 'SUCCESS' ? { ...end, model: eventId } : end)),
    );
  }

  private usualPeriod(): PeriodInputModel {
    return convertPeriodToPeriodInputModel(firstTime(this.time.now));
  }

  /** A chat between two people can be new, and then cannot be read yet. */
  private membersOf(chatId: ChatId): Observable<readonly string[] | null | undefined> {
    const others = (ids: readonly string[]) => ids.filter((it) => it !== this.accountId);
    if (chatId.chatType === ChatType.PAIR) return of(others([chatId.remoteId(this.accountId)]));
    return this.chats.chatModel(chatId, true).pipe(
      map((chat) => {
        if (!chat || chat.isSpecialNetwork()) return undefined;
        return chat.isNormal() ? others(chat.members) : null;
      }),
      distinctUntilChanged((a, b) => a === b || (!!a && !!b && isSameArray(a, b))),
    );
  }
}

function without(ids: Iterable<string>, removed: readonly string[]): readonly string[] {
  return [...ids].filter((it) => !removed.includes(it));
}

function participant(accountId: string): AddressBookEntryJson {
  return { accountId, firstName: '', lastName: '', email: null, source: 'NONE' };
}
