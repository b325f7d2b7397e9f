import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The faults that the preview has found in a field, below it. */
@Component({
  selector: 'mv-preview-errors',
  template: `
    @for (error of errors(); track $index) {
      <p>{{ error }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
      color: var(--mv-error);
      font: var(--mv-caption);
      overflow-wrap: anywhere;
    }

    p {
      margin: var(--mv-1) 0 0;
    }
  `,
  host: { 'aria-live': 'polite' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PreviewErrorsComponent {
  readonly errors = input.required<readonly string[]>();
}
