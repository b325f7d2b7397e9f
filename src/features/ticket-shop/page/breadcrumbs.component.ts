/*
 * Shows a button for each step it is given, in that order, and reports a click through an output.
 * It changes nothing itself: the parent decides what a choice does and passes the active step back
 * in.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { type CheckoutStep, stepTitles } from './checkout-step';

/** The steps of the order as links to the parts of the page. */
@Component({
  selector: 'kiv-ticket-shop-checkout-lib-ticket-breadcrumbs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <nav i18n-aria-label="@@ticket_shop.steps" aria-label="Order steps">
      <ol>
        @for (step of steps(); track step) {
          <li>
            <button type="button" [attr.aria-current]="step === active() ? 'step' : null" (click)="choose.emit(step)">
              {{ titles[step] }}
            </button>
          </li>
        }
      </ol>
    </nav>
  `,
  styleUrl: './breadcrumbs.component.scss',
})
export class BreadcrumbsComponent {
  readonly steps = input.required<readonly CheckoutStep[]>();
  /**
   * May be undefined, and then no button gets aria-current.
   */
  readonly active = input<CheckoutStep>();
  readonly choose = output<CheckoutStep>();

  protected readonly titles = stepTitles;
}
