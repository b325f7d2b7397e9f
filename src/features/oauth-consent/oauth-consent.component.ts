/*
 * Shows the consent question and hands its state to the template. The view model is provided here,
 * so each instance of the component has its own, with its own reading of the request. Its
 * observable becomes a signal, which lets an OnPush component follow the reply.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ExternalLinkDirective } from '@core/links/external-link.directive';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { PageCenterCardComponent } from '@ui-kit/layout/page-center-card.component';
import { OAuthConsentViewModel } from './oauth-consent.view-model';

/** Asks whether another site may access the user's account, and sends the user back there. */
@Component({
  selector: 'kiv-oauth-consent',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ExternalLinkDirective, MatButton, MatIcon, PageCenterCardComponent],
  providers: [OAuthConsentViewModel],
  templateUrl: './oauth-consent.component.html',
  styleUrl: './oauth-consent.component.scss',
})
export class OAuthConsentComponent {
  protected readonly viewModel = inject(OAuthConsentViewModel);
  /**
   * The view has to emit on subscription: with requireSync, toSignal throws otherwise, and in
   * return the type has no undefined.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  constructor() {
    showMobileHeader(() => ({ hasOwnHeading: true }));
  }
}
