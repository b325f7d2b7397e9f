/*
 * Loads the HTML of an e-mail for the given parameters and shows it in a preview frame. Each new
 * value of the params input becomes a request, and each request an answer that starts as
 * undefined. The template reads three states from it: no answer draws the placeholder, an answer
 * with HTML the frame, and an answer without HTML the error with a retry.
 */
import { ChangeDetectionStrategy, Component, inject, input, linkedSignal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { EmailPreviewParams } from '@repositories/custom-email/custom-email.api';
import { CustomEmailService } from '@repositories/custom-email/custom-email.service';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { map, startWith, switchMap } from 'rxjs';
import { PreviewFrameComponent } from '../../../email-editor/preview/preview-frame.component';

/** One of the system's e-mails as the backend renders it. */
@Component({
  selector: 'mv-email-frame',
  imports: [LoadErrorComponent, PreviewFrameComponent],
  template: `
    @if (answer(); as answer) {
      @if (answer.html; as html) {
        <kiv-email-editor-lib-preview-iframe [html]="html" [sectionIds]="[]" />
      } @else {
        <mv-load-error (retry)="request.set({ params: params() })">
          <ng-container i18n="@@org_admin.emails.preview_failed">The preview could not be loaded.</ng-container>
        </mv-load-error>
      }
    } @else {
      <div class="mv-bone"></div>
    }
  `,
  styles: `
    :host {
      display: block;
      min-height: 480px;
    }

    .mv-bone {
      height: 480px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailFrameComponent {
  readonly params = input.required<EmailPreviewParams>();

  private readonly emails = inject(CustomEmailService);
  /**
   * The params are wrapped in a new object so that a retry with the same params still counts as a
   * change; setting an identical reference would start nothing.
   */
  protected readonly request = linkedSignal(() => ({ params: this.params() }));
  /**
   * A newer request cancels the one before it, and the undefined at its start removes the old
   * preview meanwhile. The HTML is wrapped in an object so that an empty result differs from
   * loading.
   */
  protected readonly answer = toSignal(
    toObservable(this.request).pipe(
      switchMap(({ params }) =>
        this.emails.preview(params).pipe(
          map((html) => ({ html })),
          startWith(undefined),
        ),
      ),
    ),
  );
}
