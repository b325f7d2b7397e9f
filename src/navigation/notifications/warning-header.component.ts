/*
 * Renders the next-lecture bar and, above it while the permission service asks for it, a
 * notification bar whose code is loaded only then.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NextLectureBarComponent } from '../next-lecture/next-lecture-bar.component';
import { NotificationPermissionBarComponent } from './notification-permission-bar.component';
import { NotificationPermissionService } from './notification-permission.service';

/** The bars between a desktop's header and its screen. */
@Component({
  selector: 'kiv-warning-header-lib-warning-header-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NextLectureBarComponent, NotificationPermissionBarComponent],
  template: `
    @if (isNotificationBannerVisible()) {
      @defer (on immediate) {
        <kiv-notification-lib-notification-permission-bar />
      }
    }
    <kiv-warning-header-lib-next-lecture-header />
  `,
})
export class WarningHeaderComponent {
  /**
   * `toSignal` needs the injection context of a field initialiser. Until the source has emitted,
   * the signal is undefined, which hides the bar like false.
   */
  protected readonly isNotificationBannerVisible = toSignal(inject(NotificationPermissionService).isBannerVisible);
}
