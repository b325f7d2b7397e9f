import { afterRenderEffect, ChangeDetectionStrategy, Component, ElementRef, inject, input, linkedSignal, viewChild } from '@angular/core';
import { AbsoluteUrlService } from '@core/config/absolute-url.service';
import { LoginService } from '@core/session/login.service';
import { type EmailPreviewForm, type EmailPreviewParams, emailPreviewPath } from '@repositories/custom-email/custom-email.api';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';

/**
 * An e-mail as the backend renders it, at its full height. The page comes as the answer to a form, since a page that was made here would
 * come under the app's own policy, which forbids the styles of e-mails. No script runs in it, and its links lead nowhere.
 */
@Component({
  selector: 'kiv-form-submit-iframe',
  imports: [LoadErrorComponent],
  template: `
    @if (shown().hasFailed) {
      <mv-load-error (retry)="shown.set({ params: params() })">
        <ng-container i18n="@@org_admin.emails.preview_failed">The preview could not be loaded.</ng-container>
      </mv-load-error>
    } @else {
      <!-- A new frame for each page: another page in the same frame would add to the browser's history. -->
      @for (page of [shown().params]; track page) {
        <iframe
          #frame
          name="email-preview"
          sandbox="allow-same-origin"
          title="Email preview"
          i18n-title="@@org_admin.emails.preview_label"
          [class.mv-bone]="!shown().height"
          [style.height.px]="shown().height"
          (load)="show(frame)"
        ></iframe>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }

    iframe {
      display: block;
      width: 100%;
      height: 480px;
      border: 0;
      border-radius: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailFrameComponent {
  readonly params = input.required<EmailPreviewParams>();

  private readonly address = inject(AbsoluteUrlService).uriFor(emailPreviewPath);
  private readonly login = inject(LoginService);
  private readonly frame = viewChild<ElementRef<HTMLIFrameElement>>('frame');
  protected readonly shown = linkedSignal((): { params: EmailPreviewParams; height?: number; hasFailed?: boolean } => ({
    params: this.params(),
  }));

  constructor() {
    afterRenderEffect(() => {
      const frame = this.frame()?.nativeElement;
      if (frame) this.post(frame.name);
    });
  }

  private post(target: string): void {
    const params = this.params();
    const fields: EmailPreviewForm = { orgId: params.orgId, jwt: this.login.jwt?.encoded ?? '', data: JSON.stringify(params) };
    const form = Object.assign(document.createElement('form'), { method: 'post', action: this.address, target, hidden: true });
    for (const [name, value] of Object.entries(fields))
      form.append(Object.assign(document.createElement('input'), { type: 'hidden', name, value }));
    document.body.append(form);
    form.submit();
    form.remove();
  }

  protected show(frame: HTMLIFrameElement): void {
    const page = frame.contentDocument;
    if (page?.URL === 'about:blank') return; // before the answer
    const isOurs = new URL(this.address).origin === location.origin;
    // A refusal is JSON. The browser's own page about a lost connection cannot be read, like those of other servers.
    const hasFailed = page ? page.contentType !== 'text/html' : isOurs;
    for (const link of page?.links ?? []) link.removeAttribute('href');
    this.shown.update((it) => ({ ...it, hasFailed, height: page?.documentElement.offsetHeight }));
  }
}
