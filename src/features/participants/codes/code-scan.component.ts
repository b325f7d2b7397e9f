/*
 * Puts the shared QR scanner on a screen of its own and connects it to the view model that decides
 * what a scanned code means. The scanner's actions go to that view model, and its view comes back
 * through a signal. Both view models are provided here, so they live and end with the screen, and
 * the state of a scan does not outlast it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { QrCodeScannerComponent } from '@features/qr-scan/shared/qr-code-scanner.component';
import { QrCodeScannerViewModel } from '@features/qr-scan/shared/qr-code-scanner.view-model';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { CodeModeSwitchComponent } from './code-mode-switch.component';
import { CodeScanViewModel } from './code-scan.view-model';

/** Scans the code of somebody whom the user has met. On a phone the camera's picture fills the screen. */
@Component({
  selector: 'kiv-profile-connect-lib-qr-code-scan-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CodeModeSwitchComponent, QrCodeScannerComponent],
  providers: [CodeScanViewModel, QrCodeScannerViewModel],
  template: `
    @if (!isPhone) {
      <h1 class="cdk-visually-hidden" i18n="@@profile_connect_lib.qr_view_select.scan">Scan Mode</h1>
    }
    <kiv-qr-scan-lib-qr-code-scanner [view]="view()" (action)="viewModel.handle($event)">
      <kiv-profile-connect-lib-qr-code-view-select mode="scan" />
    </kiv-qr-scan-lib-qr-code-scanner>
  `,
  styles: `
    :host {
      position: fixed; // above the empty header of the frame, which keeps the status bar free, as the scanner does
      inset: 0;
    }

    :host-context(body:not(.is-phone)) {
      position: static;
      display: block;
      box-sizing: border-box;
      max-width: 640px;
      height: 100%;
      margin: 0 auto;
      padding: var(--mv-4);
      border-radius: var(--mv-r-l);
    }

    kiv-qr-scan-lib-qr-code-scanner {
      overflow: hidden;
      border-radius: inherit;
    }

    kiv-profile-connect-lib-qr-code-view-select {
      margin-inline: auto;
    }
  `,
})
export class CodeScanComponent {
  protected readonly viewModel = inject(CodeScanViewModel);
  /**
   * There is no initial value, so the signal is undefined unless the view emits at once on
   * subscription, and the scanner has to accept that.
   */
  protected readonly view = toSignal(this.viewModel.view);
  /**
   * Decides on the hidden heading: the phone goes without it, while other devices get one for
   * screen readers.
   */
  protected readonly isPhone = inject(DeviceDetectService).isPhone;

  /**
   * Header and tab bar both give way, since the camera's picture takes the whole screen on a
   * phone.
   */
  constructor() {
    // The colour is for the texts of the phone's status bar.
    showMobileHeader(() => ({ isShown: false, backgroundStyle: 'FIELD', hidesTabBar: true }));
  }
}
