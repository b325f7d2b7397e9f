import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The heading of a section on the page of a person, an exhibitor or a product. */
@Component({
  selector: 'layout-lib-card-title', // eslint-disable-line @angular-eslint/component-selector
  template: `<h2>{{ title() }}</h2>`,
  styles: `
    h2 {
      margin-bottom: var(--mv-2);
      color: var(--mv-ink);
      font: var(--mv-title-s);
      overflow-wrap: anywhere;
    }
  `,
  host: { '[attr.title]': 'null' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardTitleComponent {
  readonly title = input.required<string>();
}
