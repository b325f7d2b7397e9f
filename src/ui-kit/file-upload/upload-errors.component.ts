import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Why files were not uploaded. */
@Component({
  selector: 'mv-upload-errors',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (error of errors(); track $index) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
  `,
  styles: `
    p {
      margin-top: var(--mv-2);
      overflow-wrap: anywhere;
    }
  `,
})
export class UploadErrorsComponent {
  readonly errors = input.required<readonly string[]>();
}
