/*
 * Shows a label followed by up to two links, all read from one view model that the parent passes
 * in. A link is left out when its address is missing. An empty model sets `hidden` on the host,
 * and the styles exclude that state because their `display: flex` would otherwise override the
 * attribute and keep the line visible.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ExternalLinkDirective } from '@core/links/external-link.directive';
import type { TermsAndConditionsViewModel } from '@repositories/org-text/terms-and-conditions.view-model';

/** The line that leads to the terms and the privacy policy of an event, if it has any. */
@Component({
  selector: 'kiv-terms-and-conditions',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ExternalLinkDirective],
  template: `
    {{ view().label }}
    @if (view().termsAndConditions; as address) {
      <a [kivDeviceLibExternalLink]="address" i18n="@@imprint_lib.terms_and_conditions">Terms and conditions</a>
    }
    @if (view().privacyPolicy; as address) {
      <a [kivDeviceLibExternalLink]="address" i18n="@@imprint_lib.privacy_policy">Privacy policy</a>
    }
  `,
  styles: `
    :host(:not([hidden])) {
      display: flex;
      flex-wrap: wrap;
      gap: 4px 12px;
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }

    a {
      padding-block: var(--link-room, 0);
    }
  `,
  host: { '[hidden]': 'view().isEmpty' },
})
export class TermsAndConditionsComponent {
  readonly view = input.required<TermsAndConditionsViewModel>();
}
