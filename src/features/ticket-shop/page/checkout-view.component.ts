import { ChangeDetectionStrategy, Component } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { injectScreen } from '@navigation/screens/inject-screen';
import { map } from 'rxjs';
import { CheckoutPageComponent } from './checkout-page.component';
import { shopScreen } from './checkout.view-model';

/** The ticket shop of an event. Another event in the address gets a page of its own. */
@Component({
  selector: 'kiv-ticket-shop-checkout-lib-checkout-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CheckoutPageComponent],
  template: `
    @for (id of [orgId()]; track id) {
      <kiv-ticket-shop-checkout-lib-checkout-page />
    }
  `,
})
export class CheckoutViewComponent {
  protected readonly orgId = toSignal(injectScreen(shopScreen).changes.pipe(map((it) => it.orgId)));
}
