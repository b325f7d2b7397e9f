/*
 * Puts the scanner over the whole screen, with the session's name if there is one, or else the
 * button to the manual list. The scanner's actions and the button both go to
 * CheckInScanViewModel.handle(), and all that is shown comes from its `view`.
 * QrCodeScannerViewModel is provided here as well because that view model injects it, so both live
 * as long as the component.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { QrCodeScannerComponent } from '@features/qr-scan/shared/qr-code-scanner.component';
import { QrCodeScannerViewModel } from '@features/qr-scan/shared/qr-code-scanner.view-model';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { leaveWithoutRights } from '../../frame/console-rights';
import { CheckInScanViewModel } from './check-in-scan.view-model';

/** Lets people in by their tickets. The camera's picture fills the screen. */
@Component({
  selector: 'kiv-ticket-scan-lib-ticket-scan-view',
  imports: [MatButton, MatIcon, QrCodeScannerComponent, TagComponent],
  providers: [CheckInScanViewModel, QrCodeScannerViewModel],
  template: `
    <kiv-qr-scan-lib-qr-code-scanner [view]="view()?.scanner" (action)="viewModel.handle({ type: 'SCANNER', action: $event })">
      @if (view()?.session; as session) {
        <p>
          {{ session.name }}
          @if (session.isCancelled) {
            <mv-tag tone="error" i18n="@@lecture_list_lib.card.cancelled">Cancelled</mv-tag>
          }
        </p>
      }
      @if (view()?.hasList) {
        <button matButton="filled" qr-code-scanner-bottom type="button" (click)="viewModel.handle({ type: 'OPEN_LIST' })">
          <mat-icon svgIcon="kiv-checkin-circle" />
          <ng-container i18n="@@ticket_scan_lib.scan.manual_check_in">Manual check-in</ng-container>
        </button>
      }
    </kiv-qr-scan-lib-qr-code-scanner>
  `,
  styles: `
    :host {
      position: fixed; // above the empty header of the frame, which keeps the status bar free, as the scanner does
      inset: 0;
    }

    p {
      min-width: 0;
      padding: var(--mv-2) var(--mv-3);
      border-radius: var(--mv-r-m);
      background: var(--mv-field);
      font: var(--mv-title-s);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckInScanComponent {
  protected readonly viewModel = inject(CheckInScanViewModel);
  /**
   * Undefined until the first view, which at the door of a session waits for the session. The
   * template therefore reads it with `?.`.
   */
  protected readonly view = toSignal(this.viewModel.view);

  /**
   * The header is described although it is not shown, since the same call sets the background and
   * hides the tab bar. It needs no handler for events: going back is an action of the scanner
   * here.
   */
  constructor() {
    leaveWithoutRights();
    // The colour is for the texts of the phone's status bar.
    showMobileHeader(() => ({ title: this.viewModel.title, isShown: false, backgroundStyle: 'FIELD', hidesTabBar: true }));
  }
}
