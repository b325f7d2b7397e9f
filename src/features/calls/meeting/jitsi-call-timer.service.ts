import { inject, Injectable } from '@angular/core';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { SECOND } from '@core/time/time-units';
import { EventService } from '@repositories/event/event.service';
import { PhoneTrackService } from '@repositories/phone/phone-track.service';
import { type PhoneModel, PhoneService } from '@repositories/phone/phone.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, of, scan, switchMap, tap, timer } from 'rxjs';

const HEARTBEAT = 20 * SECOND;
/** A single heartbeat can also get lost by chance. */
const MOST_STOPPED = 2;

@Injectable({ providedIn: 'root' })
export class JitsiCallTimerService {
  private readonly phones = inject(PhoneService);
  private readonly tracks = inject(PhoneTrackService);
  private readonly events = inject(EventService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly errors = inject(ErrorNotificationService);

  /** The clock of a call: the time left in its meeting or session, else the time since somebody answered. Emits every second. */
  note(phoneId: string): Observable<string> {
    return this.phones.phone(phoneId, true).pipe(
      filter((phone) => !!phone?.isNormal()),
      switchMap((phone) => this.clock(phone!)),
      distinctUntilChanged(),
    );
  }

  /** Tells the backend that the user is in the call, for as long as there is a subscriber. Without that, the backend ends it. */
  heartbeat(phoneId: string): Observable<unknown> {
    return timer(SECOND, HEARTBEAT).pipe(
      switchMap(() => this.tracks.heartbeat(phoneId)),
      scan((count, isStopped) => (isStopped ? count + 1 : 0), 0),
      tap((count) => count === MOST_STOPPED && void this.errors.showErrorPopup(unheard, mayEnd)),
    );
  }

  private clock(phone: PhoneModel): Observable<string> {
    const end = phone.eventId
      ? this.events.eventModel(phone.eventId, true).pipe(
          filter((event) => !!event),
          map((event) => event.period?.end),
        )
      : of(undefined);
    return combineLatest([end, this.time.date]).pipe(
      map(([end, now]) => (end && end > now ? timeLeft(clockText(now, end)) : clockText(this.phones.beginOf(phone), now))),
    );
  }
}

const mayEnd = $localize`:@@jitsi_lib.unheard:This call may end soon`;
const unheard = $localize`:@@jitsi_lib.unheard.text:Our server does not hear that you are still in the call. An ad blocker or your network may be stopping that. If you have an ad blocker, please turn it off for this page.`;

const timeLeft = (time: string) => $localize`:@@jitsi_lib.embed.time_left:${time}:TIME: left`;

/** The time between two moments, as in "75:03". */
export function clockText(from: Date, to: Date): string {
  const seconds = Math.max(0, Math.round((to.getTime() - from.getTime()) / SECOND));
  return `${Math.floor(seconds / 60)}:${`${seconds % 60}`.padStart(2, '0')}`;
}
