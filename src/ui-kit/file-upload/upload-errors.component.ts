import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { Uploads } from './uploads';

/** The files that were not uploaded, each with the reason. Those that can be tried again wait here until the user decides. */
@Component({
  selector: 'mv-upload-errors',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  template: `
    @for (error of uploads().errors(); track error) {
      <div class="mv-error-note" [class.mv-unsaved]="error.retry">
        <p role="alert">{{ error.text }}</p>
        @if (error.retry; as retry) {
          <button matButton type="button" (click)="retry()" i18n="@@button_label.try_again">Try again</button>
          <button matButton type="button" (click)="uploads().forget(error)" i18n="@@org_admin.invite.remove">Remove</button>
        }
      </div>
    }
    @if (surplusText(); as text) {
      <div class="mv-error-note">
        <p role="alert">{{ text }}</p>
      </div>
    }
  `,
  styles: `
    div {
      --mat-button-text-label-text-color: var(--mv-ink);
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      margin-top: var(--mv-2);
    }

    p {
      flex: 1 1 11rem;
      min-width: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class UploadErrorsComponent {
  readonly uploads = input.required<Uploads>();
  /** Says which files had no room. */
  readonly surplusText = input<string>();
}
