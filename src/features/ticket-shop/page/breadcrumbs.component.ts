import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { type CheckoutStep, stepTitles } from './checkout-step';

/** The steps of the order as links to the parts of the page. */
@Component({
  selector: 'kiv-ticket-shop-checkout-lib-ticket-breadcrumbs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <nav i18n-aria-label="@@ticket_shop.steps" aria-label="Steps of your order">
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
  styles: `
    :host {
      display: block;
    }

    ol {
      display: flex;
      gap: var(--mv-2);
      margin: 0;
      padding: 0;
      overflow-x: auto;
      scrollbar-width: none;
    }

    li {
      display: block;
      flex: none;
    }

    button {
      padding: 14px var(--mv-2) 11px;
      border: 0;
      border-bottom: 3px solid transparent;
      background: none;
      color: var(--mv-muted);
      font: var(--mv-label);
      cursor: pointer;
      transition: border-color var(--mv-fast);

      &:hover {
        color: var(--mv-ink);
      }

      &:focus-visible {
        outline-offset: -3px;
      }

      &[aria-current] {
        border-color: var(--mv-accent);
        color: var(--mv-ink);
      }
    }
  `,
})
export class BreadcrumbsComponent {
  readonly steps = input.required<readonly CheckoutStep[]>();
  readonly active = input<CheckoutStep>();
  readonly choose = output<CheckoutStep>();

  protected readonly titles = stepTitles;
}
