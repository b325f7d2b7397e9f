/*
 * Fills the screen with the QR code scanner and passes its actions to `ScanViewModel`, which
 * decides where a code leads. Both view models are provided on the component, so the scanner state
 * that they share is created and destroyed with this screen.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { QrCodeScannerComponent } from '@features/qr-scan/shared/qr-code-scanner.component';
import { QrCodeScannerViewModel } from '@features/qr-scan/shared/qr-code-scanner.view-model';
import { followHeading } from '@navigation/layouts/follow-heading';
import { ScanViewModel } from './scan.view-model';

/** Without the frame of the other screens, so that the camera's picture fills a phone. */
@Component({
  selector: 'kiv-login-signin-lib-scan-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [QrCodeScannerComponent],
  providers: [QrCodeScannerViewModel, ScanViewModel],
  template: `
    <main>
      <h1 class="cdk-visually-hidden" i18n="@@login_signin_lib.scan">Scan QR code</h1>
      <kiv-qr-scan-lib-qr-code-scanner [view]="view()" (action)="viewModel.handle($event)" />
    </main>
  `,
  styles: `
    :host {
      position: fixed;
      inset: 0;
      background: var(--mv-field);
    }

    main {
      max-width: 640px;
      height: 100%;
      margin: 0 auto;
    }
  `,
})
export class ScanViewComponent {
  protected readonly viewModel = inject(ScanViewModel);
  /**
   * Without `requireSync` the signal is undefined until the first state arrives, and the scanner
   * component gets that undefined as its `view` input.
   */
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    followHeading();
  }
}
