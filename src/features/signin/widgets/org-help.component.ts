import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import { RenderedMarkdownComponent } from '@ui-kit/markdown/rendered-markdown.component';
import { of, switchMap } from 'rxjs';
import { SigninStore } from '../signin-store';

/** How the organisers help with the registration for the event that the user's link leads into, if they do. */
@Component({
  selector: 'kiv-onboard-lib-org-help',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [RenderedMarkdownComponent],
  template: `
    @if (help(); as help) {
      @if (!help.isEmpty()) {
        <kiv-rendered-markdown [markdown]="help" />
      }
    }
  `,
  styles: `
    :host(:empty) {
      display: none;
    }
  `,
})
export class OnboardOrgHelpComponent {
  private readonly orgTexts = inject(OrgTextService);
  protected readonly help = toSignal(
    inject(SigninStore).orgId.pipe(switchMap((orgId) => (orgId ? this.orgTexts.registerHelp(orgId) : of(undefined)))),
  );
}
