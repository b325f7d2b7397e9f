import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ChatId, ChatType } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import { LoginService } from '@core/session/login.service';
import { known } from '@core/store/absence';
import { SECOND } from '@core/time/time-units';
import { ViewState } from '@core/view-model/view-state';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import { isClosed } from '@repositories/chat/chat-model';
import { ChatService } from '@repositories/chat/chat.service';
import { SupersededChatResolverService } from '@repositories/chat/superseded-chat-resolver.service';
import type { Video } from '@repositories/media/video';
import { EventService } from '@repositories/event/event.service';
import { type CinemaItem, CinemaService } from '@repositories/phone/cinema.service';
import { type CurrentCall, PhoneService, PhoneState, PhoneType } from '@repositories/phone/phone.service';
import { screenChanges } from '@ui-kit/dialogs/screen-changes';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, of, startWith, switchMap, tap, timer } from 'rxjs';
import { JitsiCallService } from '../meeting/jitsi-call.service';
import { overlayState } from '../overlay-state';
import { type JoinedCall, PhoneCallService } from '../shared/phone-call.service';
import { type JitsiEmbedMode, modeAfterVideo, toggleCinema, togglePip } from './embed-mode';

/** How long it can take until those who are in a meeting show there. */
const ARRIVAL = 2 * SECOND;
/** How long it can take until somebody who has accepted a call is in its meeting. */
const ENTRANCE = 20 * SECOND;

export interface CallWindowView {
  readonly phoneId: string;
  readonly mode: JitsiEmbedMode;
  readonly chatId: ChatId;
  /** Empty until it is known. */
  readonly title: string;
  /** What the user waits for. Empty once they talk. */
  readonly waiting: string;
  readonly clock: string;
  /** Where the meeting may open instead, while its frame does not answer. */
  readonly elsewhere?: string;
  /** False where the user cannot write, as in a session without a chat. */
  readonly hasChat: boolean;
  /** What can be watched together. */
  readonly films: readonly CinemaItem[];
  /** What is watched together now. */
  readonly video?: Video;
}

type ChatBeside = Pick<CallWindowView, 'chatId' | 'title' | 'hasChat'>;

export type CallWindowEvent =
  | { readonly type: 'TOGGLE_PIP' | 'OPEN_CHAT' | 'TOGGLE_CINEMA' | 'STOP_VIDEO' | 'LEAVE' }
  | { readonly type: 'START_VIDEO'; readonly film: CinemaItem };

interface WindowState {
  readonly phoneId: string;
  readonly mode: JitsiEmbedMode;
  /** Whether a video is watched together. */
  readonly isPlaying: boolean;
}

/** Opens the meetings of the calls that the user joins, and describes the window around them. */
@Injectable()
export class CallWindowViewModel {
  private readonly phones = inject(PhoneService);
  private readonly meetings = inject(JitsiCallService);
  private readonly cinemas = inject(CinemaService);
  private readonly chats = inject(ChatService);
  private readonly events = inject(EventService);
  private readonly names = inject(ChatNameService);
  private readonly successors = inject(SupersededChatResolverService);
  private readonly login = inject(LoginService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly state = new ViewState<WindowState>({ phoneId: '', mode: 'PIP', isPlaying: false });

  /** Undefined while there is no call, or while the phone shell shows it. */
  readonly view: Observable<CallWindowView | undefined> = this.phones.current.pipe(
    map((call) => (overlayState(call) === 'JITSI_CALL' ? call?.phone.phoneId : undefined)),
    distinctUntilChanged(),
    switchMap((phoneId) => (phoneId ? this.viewOf(phoneId) : of(undefined))),
  );

  constructor() {
    inject(PhoneCallService)
      .joined.pipe(takeUntilDestroyed())
      .subscribe((call) => void this.openMeeting(call));
    // A large window would hide the screen that a link in its chat, or Back, has opened.
    screenChanges()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.state.update({ mode: 'PIP' }));
  }

  /** The element for the meeting's frame. */
  register(element: HTMLElement): void {
    this.meetings.register(element);
  }

  handle(event: CallWindowEvent): void {
    const { phoneId, mode, isPlaying } = this.state.value;
    switch (event.type) {
      case 'TOGGLE_PIP':
        return this.state.update({ mode: togglePip(mode, isPlaying) });
      case 'OPEN_CHAT':
        return this.state.update({ mode: 'FULL' });
      case 'TOGGLE_CINEMA':
        return this.state.update({ mode: toggleCinema(mode, isPlaying) });
      case 'START_VIDEO':
        return void this.errors.follow(this.cinemas.start(phoneId, event.film.video));
      case 'STOP_VIDEO':
        return void this.errors.follow(this.cinemas.stop(phoneId));
      case 'LEAVE':
        return void this.phones.hangup(phoneId);
    }
  }

  private async openMeeting({ phone, token }: JoinedCall): Promise<void> {
    if (phone.phoneType !== PhoneType.JITSI) return;
    try {
      await this.meetings.start(phone, token);
    } catch (error) {
      log.error('cannot open the meeting:', error);
      const text = $localize`:@@jitsi_lib.embed.failed:The video call could not be opened. Please try again later.`;
      await this.errors.showErrorPopup(text);
    }
  }

  private viewOf(phoneId: string): Observable<CallWindowView | undefined> {
    this.state.update({ phoneId, mode: 'PIP', isPlaying: false });
    const call = this.phones.current.pipe(filter((it): it is CurrentCall => it?.phone.phoneId === phoneId));
    const meeting = this.meetings.currentObs.pipe(
      map((it) => (it?.phoneId === phoneId ? it : undefined)),
      distinctUntilChanged(),
    );
    const clock = meeting.pipe(switchMap((it) => it?.note.pipe(startWith('')) ?? of('')));
    const elsewhere = meeting.pipe(switchMap((it) => it?.elsewhere ?? of(undefined)));
    // Those who are there already are told of one by one.
    const isAlone = combineLatest([meeting.pipe(switchMap((it) => it?.isAlone ?? of(false))), call]).pipe(
      map(([is, it]) => (is ? patienceWith(it) : undefined)),
      distinctUntilChanged(),
      switchMap((patience) => (patience ? timer(patience).pipe(map(() => true)) : of(false))),
      startWith(false),
    );
    const cinema = this.cinemas.cinema(phoneId, true).pipe(tap((it) => this.followVideo(!!it?.video)));
    return combineLatest([call, meeting, clock, elsewhere, isAlone, this.chat(call), cinema, this.state.select('mode')]).pipe(
      map(([{ phone, state }, opened, time, elsewhere, isAlone, chat, films, mode]) => {
        if (opened?.isNative) return undefined;
        const isCalling = state === PhoneState.RINGING && phone.creatorId === this.login.accountId();
        return {
          ...{ phoneId, mode, ...chat },
          waiting: isCalling ? calling : !opened ? connecting : isAlone && !this.isOwnNotes(phone.chatId) ? alone : '',
          clock: time,
          elsewhere,
          films: films?.items ?? [],
          video: films?.video,
        };
      }),
    );
  }

  private followVideo(isPlaying: boolean): void {
    if (isPlaying === this.state.value.isPlaying) return;
    this.state.update({ isPlaying, mode: modeAfterVideo(this.state.value.mode, isPlaying) });
  }

  private chat(call: Observable<CurrentCall>): Observable<ChatBeside> {
    return call.pipe(
      map(({ phone }) => phone.chatId),
      distinctUntilChanged(),
      switchMap((chatId) => this.successors.resolve(chatId)),
      switchMap((chatId) => {
        if (this.isOwnNotes(chatId)) return of({ chatId, title: testCall, hasChat: false });
        return chatId.chatType === ChatType.EVENT ? this.chatOfMeeting(chatId) : this.chatBeside(chatId);
      }),
    );
  }

  /** People may write elsewhere than where the call runs. Until that is known, nobody writes what the others do not read. */
  private chatOfMeeting(own: ChatId): Observable<ChatBeside> {
    return this.events.eventModel(own.eventId(), true).pipe(
      map(known),
      map((event) => event && (event.isNormal() ? event.chatId : own)),
      distinctUntilChanged(),
      switchMap((chatId) => (chatId ? this.chatBeside(chatId) : of({ chatId: own, title: '', hasChat: false }))),
    );
  }

  private chatBeside(chatId: ChatId): Observable<ChatBeside> {
    const hasChat = this.chats.chatModel(chatId, true).pipe(
      map((chat) => !chat || !isClosed(chat)),
      startWith(true),
      distinctUntilChanged(),
    );
    return combineLatest([this.names.name(chatId).pipe(startWith('')), hasChat]).pipe(
      map(([title, hasChat]) => ({ chatId, title, hasChat })),
    );
  }

  private isOwnNotes(chatId: ChatId): boolean {
    const accountId = this.login.accountId() ?? '';
    return chatId.chatType === ChatType.PAIR && chatId === ChatId.fromPairId(accountId, accountId);
  }
}

/** Only the room of an event is open to people who come one by one. To a call, somebody comes once it is accepted. */
function patienceWith({ phone, state }: CurrentCall): number | undefined {
  return phone.eventId ? ARRIVAL : state === PhoneState.IN_CALL ? ENTRANCE : undefined;
}

const calling = $localize`:@@jitsi_lib.embed.calling:Calling…`;
const connecting = $localize`:@@jitsi_lib.embed.connecting:Connecting…`;
const alone = $localize`:@@jitsi_lib.embed.alone:Nobody else here`;
const testCall = $localize`:@@jitsi_lib.embed.test_call:Test call`;
