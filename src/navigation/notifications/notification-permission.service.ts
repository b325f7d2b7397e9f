import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { WebPushService } from '@core/push/web-push.service';
import { LoginService } from '@core/session/login.service';
import { StorageService } from '@core/storage/storage.service';
import { DAY } from '@core/time/time-units';
import { BehaviorSubject, combineLatest, map, type Observable } from 'rxjs';

const POSTPONED_UNTIL = 'Mivora-notification-bar-postponed';

/** Whether to offer browser notifications: only to desktop users who can receive them and have not decided yet. */
@Injectable({ providedIn: 'root' })
export class NotificationPermissionService {
  private readonly storage = inject(StorageService);
  private readonly isWanted = new BehaviorSubject(
    inject(LoginService).isLoggedIn() &&
      inject(WebPushService).permission === 'default' &&
      Number(this.storage.get(POSTPONED_UNTIL) ?? 0) < Date.now(),
  );

  readonly isBannerVisible: Observable<boolean> = combineLatest([this.isWanted, inject(DeviceDetectService).sizeCategory]).pipe(
    map(([isWanted, { isPhone }]) => isWanted && !isPhone),
  );

  /** Hides the offer until the next page load. */
  hide(): void {
    this.isWanted.next(false);
  }

  /** Hides the offer for a month on this device. */
  postpone(): void {
    this.storage.set(POSTPONED_UNTIL, String(Date.now() + 30 * DAY));
    this.hide();
  }
}
