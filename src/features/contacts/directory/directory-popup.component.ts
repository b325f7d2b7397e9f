import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';

/** The user's contacts and groups in a panel over any screen. */
@Component({
  selector: 'kiv-directory-lib-directory-popup-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class DirectoryPopupViewComponent {
  readonly overlay = input.required<Pick<ConnectOverlayDirective, 'close' | 'updatePosition'>>();
}
