/*
 * Decides whether the checkout page appears at once or only after a question. The checkout service
 * is consulted during construction; if it has doubts for this organisation, nothing is rendered
 * while the question service is loaded and asked. The answer goes into isOpen, which alone
 * controls the template.
 */
import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, Injector, signal } from '@angular/core';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { injectScreen } from '@navigation/screens/inject-screen';
import { CheckoutService } from '../checkout/checkout.service';
import { CheckoutPageComponent } from './checkout-page.component';

/** Opens the shop, but asks first whose the order is if somebody else may have begun it. */
@Component({
  selector: 'kiv-ticket-shop-checkout-lib-shop',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CheckoutPageComponent],
  template: `
    @if (isOpen()) {
      <kiv-ticket-shop-checkout-lib-checkout-page />
    }
  `,
})
export class ShopComponent {
  private readonly injector = inject(Injector);
  private readonly location = inject(Location);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly isOpen = signal(!inject(CheckoutService).isDoubted(injectScreen().params.orgId!));

  constructor() {
    if (!this.isOpen()) void this.ask();
  }

  private async ask(): Promise<void> {
    const { EarlierVisitQuestionService } = await importWhenConnected(() => import('@navigation/signin/earlier-visit-question.service'));
    const questions = this.injector.get(EarlierVisitQuestionService);
    // The callback lets the service find out that this component was destroyed while the question
    // was pending.
    this.isOpen.set(await questions.mayShow('order', this.location.path(), () => this.destroyRef.destroyed));
  }
}
