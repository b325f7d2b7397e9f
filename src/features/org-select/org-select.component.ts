/*
 * Connects a view model with the page and with the mobile header. State flows from the view model
 * through one signal to both, and events from the header go back to its handle method. The
 * component itself decides nothing.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { NetworkLogoComponent } from '@navigation/header/network-logo.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { NetworkSwitcherComponent } from '@navigation/network-switcher/network-switcher.component';
import { OrgSelectViewModel } from './org-select.view-model';

/** The user's events as a page of a phone, above a card that leads back into the current one. */
@Component({
  selector: 'kiv-org-select-lib-mobile-org-select-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton, NetworkLogoComponent, NetworkSwitcherComponent],
  providers: [OrgSelectViewModel],
  templateUrl: './org-select.component.html',
  styleUrl: './org-select.component.scss',
})
export class OrgSelectComponent {
  /**
   * Provided by this component, so the view model is created and destroyed with the page.
   */
  protected readonly viewModel = inject(OrgSelectViewModel);
  /**
   * Undefined until the view model emits for the first time, hence the optional access below.
   */
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}
