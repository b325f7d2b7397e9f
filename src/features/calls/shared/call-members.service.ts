import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import { SECOND } from '@core/time/time-units';
import { type PhoneTrack, PhoneTrackService } from '@repositories/phone/phone-track.service';
import { PhoneService } from '@repositories/phone/phone.service';
import { combineLatest, defer, delay, ignoreElements, map, merge, type Observable, pairwise, tap, timer, withLatestFrom } from 'rxjs';

/** A call, and the chat in which it takes place. */
export interface RunningCall {
  readonly phoneId: string;
  readonly chatId: ChatId;
}

const interval = 10 * SECOND;

/** Keeps up to date who is in calls. */
@Injectable({ providedIn: 'root' })
export class CallMembersService {
  private readonly tracks = inject(PhoneTrackService);
  private readonly phones = inject(PhoneService);
  private readonly failedReads = inject(FailedReadsService);

  /**
   * While subscribed, reads the members of new calls at once, of one that the user joins or leaves soon after, and every 10 seconds those
   * of the call that was asked for longest ago, and of all that could not be read.
   */
  keepUpToDate(calls: Observable<readonly RunningCall[]>): Observable<never> {
    return defer(() => {
      let running: readonly RunningCall[] = [];
      // Also counts reads that fail, or a call that cannot be read would be the only one to be asked for.
      const readAt = new Map<string, number>();
      const timeOf = ({ phoneId }: RunningCall) => readAt.get(phoneId) ?? 0;
      const read = ({ phoneId, chatId }: RunningCall) => {
        readAt.set(phoneId, Date.now());
        this.tracks.loadMembers(phoneId, chatId);
      };

      const readNew = calls.pipe(
        withLatestFrom(this.tracks.all),
        tap(([latest, tracks]) => {
          running = latest;
          for (const call of latest.filter(({ phoneId }) => !readAt.has(phoneId))) {
            readAt.set(call.phoneId, tracks.get(call.phoneId)?.deviceTime.getTime() ?? 0);
            if (timeOf(call) + interval < Date.now()) read(call);
          }
        }),
      );
      const readOldest = timer(interval, interval).pipe(
        withLatestFrom(this.tracks.all),
        tap(([, tracks]) => {
          const [oldest] = [...running].sort((a, b) => timeOf(a) - timeOf(b));
          running.filter((call) => call === oldest || hasFailed(call, tracks)).forEach(read);
        }),
      );
      const readOwn = this.phones.entered.pipe(
        pairwise(),
        delay(SECOND), // until the backend has heard of it
        tap((own) => running.filter(({ phoneId }) => own.some((phone) => phone?.phoneId === phoneId)).forEach(read)),
      );
      const isFailed = combineLatest([calls, this.tracks.all]).pipe(
        map(([latest, tracks]) => latest.some((call) => hasFailed(call, tracks))),
      );
      return merge(readNew, readOldest, readOwn, this.failedReads.watch(isFailed)).pipe(ignoreElements());
    });
  }
}

function hasFailed({ phoneId }: RunningCall, tracks: ReadonlyMap<string, PhoneTrack>): boolean {
  const track = tracks.get(phoneId);
  return !!track && !track.members;
}
