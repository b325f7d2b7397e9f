import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';

/** One kind of filters in a `mv-filter-panel`, below a heading that opens and closes it. */
@Component({
  selector: 'mv-filter-section',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    <details [open]="isOpen()">
      <summary>
        {{ heading() }}
        <mat-icon svgIcon="kiv-keyboard-arrow-down" />
      </summary>
      <ng-content />
    </details>
  `,
  styles: `
    :host {
      display: block;
    }

    details {
      padding-bottom: var(--mv-2);
      border-top: 1px solid var(--mv-line);
    }

    summary {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: 44px;
      border-radius: var(--mv-r-s);
      color: var(--mv-ink);
      font: var(--mv-label);
      overflow-wrap: anywhere;
      list-style: none;
      cursor: pointer;

      &::-webkit-details-marker {
        display: none;
      }
    }

    mat-icon {
      flex: none;
      width: 20px;
      height: 20px;
      color: var(--mv-muted);

      details[open] & {
        rotate: 180deg;
      }
    }
  `,
})
export class FilterSectionComponent {
  readonly heading = input.required<string>();
  /** At first. */
  readonly isOpen = input(false, { transform: booleanAttribute });
}
