import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { MenuModule } from '@ui-kit/material/menu';
import { SafeAreaComponent } from '@ui-kit/phone/safe-area.component';
import type { QrCodeScannerEvent, QrCodeScannerView } from './qr-code-scanner.view-model';
import { ScanVideoComponent } from './scan-video.component';

/**
 * The scanner of `QrCodeScannerViewModel`. It fills its box, and has a button to leave it. Its content is shown beside that button; what has
 * the attribute `qr-code-scanner-bottom`, below the picture.
 */
@Component({
  selector: 'kiv-qr-scan-lib-qr-code-scanner',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, MatIconButton, MenuModule, MatProgressSpinner, SafeAreaComponent, ScanVideoComponent],
  templateUrl: './qr-code-scanner.component.html',
  styleUrl: './qr-code-scanner.component.scss',
})
export class QrCodeScannerComponent {
  /** Undefined while the user is asked for access to the camera. */
  readonly view = input.required<QrCodeScannerView | undefined>();
  readonly action = output<QrCodeScannerEvent>();
}
