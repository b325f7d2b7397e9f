import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { CardTitleComponent } from '@ui-kit/layout/card-title.component';

/** The frame of a section on the page of an exhibitor. The page draws the sheet behind it. */
@Component({
  selector: 'mv-vendor-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardTitleComponent],
  template: `
    <header>
      <layout-lib-card-title [title]="heading()" />
      @if (count()) {
        <span>{{ count() }}</span>
      }
      <ng-content select="[beside]" />
    </header>
    <ng-content />
  `,
  styles: `
    :host {
      display: block;
    }

    header {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0 var(--mv-2);
      margin-bottom: var(--mv-2);
    }

    layout-lib-card-title {
      margin-bottom: calc(-1 * var(--mv-2)); // takes away the title's own margin
    }

    span {
      color: var(--mv-muted);
      font: var(--mv-caption);
    }
  `,
})
export class CardComponent {
  readonly heading = input.required<string>();
  /** How much of the package is used. */
  readonly count = input('');
}
