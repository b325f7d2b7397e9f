import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';

/** Who has the page of an exhibitor open, or had it lately. For its admins. */
@Component({
  selector: 'kiv-vendor-visitor-lib-current-visitor-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class CurrentVisitorsCardComponent {
  readonly orgVendorId = input.required<OrgVendorId>();
}
