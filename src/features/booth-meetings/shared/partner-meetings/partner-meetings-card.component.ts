import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';

/** The meetings that were booked with an exhibitor, on its page, for its admins. */
@Component({
  selector: 'kiv-vendor-visitor-lib-partner-meetings',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class PartnerMeetingsCardComponent {
  readonly orgVendorId = input.required<OrgVendorId>();
}
