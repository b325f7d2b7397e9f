import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';

/** The user's calendar in a panel that the header's calendar button opens, over any screen. `HEADER_POPUPS` loads it. */
@Component({
  selector: 'kiv-agenda-lib-calendar-popup-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class CalendarListPopupViewComponent {
  readonly overlay = input.required<Pick<ConnectOverlayDirective, 'close'>>();
}
