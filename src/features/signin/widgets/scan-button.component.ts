import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { CameraService } from '@core/config/camera.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';

/** Leads to the scanner for invitations, tickets and join codes. Devices without a camera do not have the button. */
@Component({
  selector: 'kiv-scan-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon],
  template: `
    @if (hasCamera()) {
      <button matButton type="button" (click)="routes.gotoCodeScanner()">
        <mat-icon svgIcon="kiv-qr-scan" />
        <ng-container i18n="@@login_signin_lib.scan">Scan QR code</ng-container>
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
    }

    :host(:empty) {
      display: none;
    }
  `,
})
export class ScanButtonComponent {
  protected readonly routes = inject(LoginSigninLibRouteService);
  protected readonly hasCamera = toSignal(inject(CameraService).hasCamera);
}
