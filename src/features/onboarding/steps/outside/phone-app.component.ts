/*
 * Shows up to two store buttons and ends with a SKIP event whichever way the user goes on, so the
 * step sends no answers of its own. The two addresses of the offer service decide which buttons
 * appear; a falsy one leaves its button out. Events that the frame raises itself are passed on as
 * they come.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ExternalLinkService } from '@core/links/external-link.service';
import { PhoneAppOfferService } from '@navigation/onboarding/phone-app-offer.service';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';

/** Offers the phone app to those who use a phone's browser. */
@Component({
  selector: 'kiv-onboard-lib-step-phone-app',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame [view]="view()" [hasSkip]="false" (action)="action.emit($event)" (next)="action.emit({ type: 'SKIP' })">
      <h1 i18n="@@onboard_lib.step_phone_app.title">Get the app for your phone</h1>
      <p i18n="@@onboard_lib.step_phone_app.text">It can notify you of new messages, also while it is closed.</p>
      @if (offer.googleStoreUrl; as address) {
        <button matButton="outlined" class="mv-large" type="button" (click)="open(address)">
          <ng-container i18n="@@onboard_lib.step_phone_app.google_play">Get it on Google Play</ng-container>
        </button>
      }
      @if (offer.appleStoreUrl; as address) {
        <button matButton="outlined" class="mv-large" type="button" (click)="open(address)">
          <ng-container i18n="@@onboard_lib.step_phone_app.app_store">Download on the App Store</ng-container>
        </button>
      }
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepPhoneAppComponent {
  private readonly links = inject(ExternalLinkService);
  protected readonly offer = inject(PhoneAppOfferService);

  readonly view = input.required<StepView<'PHONE_APP'>>();
  readonly action = output<StepEvent>();

  constructor() {
    // Runs as soon as the step is created, so the offer is marked even if the user leaves without
    // pressing anything.
    this.offer.markAsShown();
  }

  /** Also goes on here: whoever is in the store may not come back. */
  protected open(address: string): void {
    // Not awaited: the SKIP below goes out at once, whether or not the store has opened by then.
    void this.links.open(address);
    this.action.emit({ type: 'SKIP' });
  }
}
