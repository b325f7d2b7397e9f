import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { LazyLoadService } from '@core/lazy-load/lazy-load.service';
import { log } from '@core/log/logger';
import { NativeCallState, NativeJitsiService } from '@core/phone-shell/native-jitsi.service';
import { SECOND } from '@core/time/time-units';
import { isOver, type PhoneModel, PhoneService } from '@repositories/phone/phone.service';
import type { PhoneType } from '@repositories/phone/phone-type';
import {
  BehaviorSubject,
  combineLatest,
  filter,
  firstValueFrom,
  lastValueFrom,
  map,
  merge,
  type Observable,
  of,
  ReplaySubject,
  take,
  takeUntil,
  timer,
} from 'rxjs';
import { silentAddress } from '../shared/silent-frame';
import { JitsiCallTimerService } from './jitsi-call-timer.service';

/** A call with a meeting that runs inside the app. */
export type JitsiPhone = Extract<PhoneModel, { readonly phoneType: typeof PhoneType.JITSI }>;

/** A meeting that has opened. */
export interface JitsiCall {
  readonly phoneId: string;
  /** The phone shell shows it over the page. Otherwise it is a frame in the registered element. */
  readonly isNative: boolean;
  /** The clock, as in "12:05". */
  readonly note: Observable<string>;
  /** Nobody else is in the meeting. */
  readonly isAlone: Observable<boolean>;
  /** Where the meeting may open instead, while its frame does not answer. */
  readonly elsewhere: Observable<string | undefined>;
}

interface Meeting extends JitsiCall {
  /** The user has left by the meeting's own button. */
  readonly hasEnded: Promise<unknown>;
  /** Resolves when the meeting has released the camera. */
  close(): Promise<void>;
}

const loggedEvents = [
  'incomingMessage',
  'outgoingMessage',
  'videoConferenceJoined',
  'videoConferenceLeft',
  'participantJoined',
  'participantKickedOut',
  'participantLeft',
] as const;

/** How long a meeting may take to leave its room before its frame is removed. */
const FAREWELL = 2 * SECOND;

/** Runs the meeting of the user's current call, one at a time. */
@Injectable({ providedIn: 'root' })
export class JitsiCallService {
  private readonly isInPhoneShell = inject(ConfigService).isNativeShell;
  private readonly libraries = inject(LazyLoadService);
  private readonly native = inject(NativeJitsiService);
  private readonly phones = inject(PhoneService);
  private readonly clock = inject(JitsiCallTimerService);

  private readonly container = new BehaviorSubject<HTMLElement | undefined>(undefined);
  private readonly running = new BehaviorSubject<JitsiCall | undefined>(undefined);
  /** The meeting that runs or is about to open. */
  private latest?: { readonly phoneId: string; readonly meeting: Promise<JitsiCall | undefined>; readonly stop: () => void };
  /** The meeting before is gone. */
  private closed: Promise<void> = Promise.resolve();

  /** The meeting that runs now. */
  readonly currentObs: Observable<JitsiCall | undefined> = this.running.asObservable();

  /** The element that gets the meeting's frame; a start waits for it. */
  register(element: HTMLElement | undefined): void {
    this.container.next(element);
  }

  /**
   * Opens the meeting of the current call, and first ends another one. Resolves with undefined if the call has ended meanwhile. If the
   * meeting cannot open, the call is hung up, and the promise rejects.
   */
  start(phone: JitsiPhone, jwt?: string): Promise<JitsiCall | undefined> {
    const { phoneId } = phone;
    if (this.latest?.phoneId === phoneId) return this.latest.meeting;

    const stopped = new ReplaySubject<void>(1);
    const end = merge(stopped, this.phones.current.pipe(filter((call) => call?.phone.phoneId !== phoneId || isOver(call.state))));
    const meeting = this.stop().then(async () => {
      if (await firstValueFrom(merge(end.pipe(map(() => true)), of(false)))) return undefined;
      return this.isInPhoneShell ? this.openInShell(phone, jwt, end) : this.openFrame(phone, jwt, end);
    });
    const latest = { phoneId, meeting, stop: () => stopped.next() };
    this.latest = latest;
    this.closed = this.follow(phoneId, meeting, end);
    // The user may come back while the meeting is still closing.
    end.pipe(take(1)).subscribe(() => {
      if (this.latest === latest) this.latest = undefined;
    });
    return meeting;
  }

  /** Ends the meeting and hangs up. Resolves when the frame is gone. */
  stop(): Promise<void> {
    this.latest?.stop();
    this.latest = undefined;
    return this.closed;
  }

  /** Never rejects: who has started the meeting gets its error. */
  private async follow(phoneId: string, opening: Promise<Meeting | undefined>, end: Observable<unknown>): Promise<void> {
    const meeting = await opening.catch(() => undefined);
    if (meeting) {
      this.running.next(meeting);
      const heartbeat = this.clock.heartbeat(phoneId).subscribe();
      await firstValueFrom(merge(end, meeting.hasEnded));
      heartbeat.unsubscribe();
      this.running.next(undefined);
    }
    await this.hangUp(phoneId);
    await meeting?.close().catch((error: unknown) => log.error('closing a meeting failed:', error));
  }

  /** Leaves the call, unless it is over already. */
  private async hangUp(phoneId: string): Promise<void> {
    const call = await firstValueFrom(this.phones.current);
    if (call && !(call.phone.phoneId === phoneId && isOver(call.state))) this.phones.hangup(phoneId);
  }

  private openFrame(phone: JitsiPhone, jwt: string | undefined, end: Observable<unknown>): Promise<Meeting | undefined> {
    const { phoneId, server, room, subject } = phone;
    const isReady = combineLatest([this.libraries.jitsi(), this.container.pipe(filter((it) => !!it))]);
    const meeting = isReady.pipe(
      map(([JitsiMeetExternalAPI, parentNode]): Meeting => {
        const api = new JitsiMeetExternalAPI(server, {
          roomName: room,
          parentNode,
          width: '100%',
          configOverwrite: { startWithAudioMuted: false, startWithVideoMuted: false },
          ...(jwt && { jwt }),
        });
        api.getIFrame().title = subject || $localize`:@@mobile_lib.button.video_call:Video call`;
        if (subject) api.executeCommand('subject', subject);
        for (const event of loggedEvents) api.addListener(event, () => log.debug('meeting:', event));
        const isAlone = new BehaviorSubject(false);
        for (const event of ['videoConferenceJoined', 'participantJoined', 'participantLeft'] as const)
          api.addListener(event, () => isAlone.next(api.getNumberOfParticipants() < 2));
        const elsewhere = new BehaviorSubject<string | undefined>(undefined);
        const silence = silentAddress(api.getIFrame()).subscribe((address) => elsewhere.next(address));
        const hasEnded = new Promise((resolve) => api.addListener('readyToClose', resolve));
        const close = async () => {
          silence.unsubscribe();
          api.executeCommand('hangup');
          await Promise.race([hasEnded, firstValueFrom(timer(FAREWELL))]);
          api.dispose();
        };
        return { phoneId, isNative: false, note: this.clock.note(phoneId), isAlone, elsewhere, hasEnded, close };
      }),
      takeUntil(end),
    );
    return firstValueFrom(meeting, { defaultValue: undefined });
  }

  private async openInShell(phone: JitsiPhone, jwt: string | undefined, end: Observable<unknown>): Promise<Meeting | undefined> {
    const { phoneId, server, room } = phone;
    const state = this.native.create(server, room, jwt);
    const hasEnded = lastValueFrom(state);
    const close = async () => {
      await this.native.destroy();
      await hasEnded;
    };
    const hasOpened = state.pipe(
      filter((it) => it !== NativeCallState.INITIALIZING),
      takeUntil(end),
    );
    const result = await firstValueFrom(hasOpened, { defaultValue: undefined });
    if (result === NativeCallState.DESTROYED) throw new Error('The meeting has ended before it could open');
    if (!result) {
      await close();
      return undefined;
    }
    const note = this.clock.note(phoneId);
    note.pipe(takeUntil(hasEnded)).subscribe((text) => this.native.note(text));
    return { phoneId, isNative: true, note, isAlone: of(false), elsewhere: of(undefined), hasEnded, close };
  }
}
