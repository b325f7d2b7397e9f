/*
 * Shows the user's own code and keeps the phone's header in step with it. The view model is
 * provided here and lives as long as the screen; its view arrives as a signal, and events go back
 * to its handle method. The same header object serves the phone's frame and the template.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { CodeModeSwitchComponent } from './code-mode-switch.component';
import { ownCodeHeader, type OwnCodeView, OwnCodeViewModel } from './own-code.view-model';
import { QrCodeComponent } from './qr-code.component';

/** Shows the code by which others add the user to their contacts. */
@Component({
  selector: 'kiv-profile-connect-lib-qr-code-present-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CodeModeSwitchComponent, EmptyStateComponent, LoadErrorComponent, PortraitComponent, QrCodeComponent],
  providers: [OwnCodeViewModel],
  templateUrl: './own-code.component.html',
  styleUrl: './own-code.component.scss',
})
export class OwnCodeComponent {
  protected readonly viewModel = inject(OwnCodeViewModel);
  /**
   * Until the view model emits, the template gets LOADING, so it need not deal with an undefined
   * view.
   */
  protected readonly view = toSignal(this.viewModel.view, { initialValue: { status: 'LOADING' } as OwnCodeView });
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  protected readonly header = ownCodeHeader;

  constructor() {
    // The second function receives the events of the header, so that its BACK ends in the same
    // handler as the others.
    showMobileHeader(
      () => ownCodeHeader,
      (event) => this.viewModel.handle(event),
    );
  }
}
