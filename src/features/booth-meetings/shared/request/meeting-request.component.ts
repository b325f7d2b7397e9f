import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';

/** Lets the user book a meeting with an exhibitor, at its booth or as a video call. */
@Component({
  selector: 'kiv-vendor-visitor-lib-meeting-request',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class MeetingRequestComponent {
  readonly orgVendorId = input.required<OrgVendorId>();
  /** An admin sees the page as a participant does. */
  readonly isSimulated = input(false);
}
