import { inject, Injectable } from '@angular/core';
import { type Observable, ReplaySubject } from 'rxjs';
import { log } from '../log/logger';
import { type EnumValue, stringEnum } from '../values/string-enum';
import { NativePauseResumeService } from './native-pause-resume.service';
import { NativeReadyService } from './native-ready.service';

export const NativeCallState = stringEnum('NativeCallState', ['INITIALIZING', 'CREATED', 'DESTROYED']);
export type NativeCallState = EnumValue<typeof NativeCallState>;

/** The video call that the phone shell shows over the page, one at a time. */
@Injectable({ providedIn: 'root' })
export class NativeJitsiService {
  private readonly native = inject(NativeReadyService);
  private readonly pauseResume = inject(NativePauseResumeService);

  get isInProgress(): boolean {
    return this.pauseResume.isCallInProgress;
  }

  /** Emits the current state and every change. The last state is DESTROYED; if CREATED did not precede it, the call could not start. */
  create(domain: string, roomName: string, jwt = ''): Observable<NativeCallState> {
    log.debug('creating the jitsi call');
    const state = new ReplaySubject<NativeCallState>(1);
    state.next(NativeCallState.INITIALIZING);
    this.pauseResume.isCallInProgress = true;

    let hasEnded = false;
    const end = () => {
      if (hasEnded) return; // the plugin reports the end twice, and the next call may have begun by then
      hasEnded = true;
      this.pauseResume.isCallInProgress = false;
      state.next(NativeCallState.DESTROYED);
      state.complete();
    };
    const onEvent = ([name]: readonly unknown[]) => {
      log.debug('jitsi event:', name);
      if (name === 'created') state.next(NativeCallState.CREATED);
      else if (name === 'destroyed' || name === 'conferenceTerminated') end();
      else if (name !== 'conferenceWillJoin' && name !== 'conferenceJoined') throw new Error(`case not handled: ${name}`);
    };
    const onError = (error: unknown) => {
      log.error('jitsi call failed:', error);
      end();
    };

    this.native
      .shell()
      .then(({ jitsi }) => jitsi.create(`https://${domain}`, roomName, jwt, onEvent, onError))
      .catch(onError);
    return state.asObservable();
  }

  /** The call is in progress until its state says DESTROYED. */
  async destroy(): Promise<void> {
    if (!this.isInProgress) return log.debug('no current jitsi call, cannot destroy');
    log.debug('destroying the jitsi call');
    const { jitsi } = await this.native.shell();
    return jitsi.destroy();
  }

  /** Shows a short text in the call. */
  async note(text: string): Promise<void> {
    if (!this.isInProgress) return log.debug('no current jitsi call, ignoring note');
    log.debug('displaying note');
    const { jitsi } = await this.native.shell();
    return jitsi.note(text);
  }
}
