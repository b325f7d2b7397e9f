import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A widget in one of its states, under a caption that says which. */
@Component({
  selector: 'mv-sample',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <p class="caption">{{ caption() }}</p>
    <ng-content />
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }

    .caption {
      margin-bottom: var(--mv-2);
      color: var(--mv-muted);
      font: var(--mv-caption);
    }
  `,
})
export class SampleComponent {
  readonly caption = input.required<string>();
}
