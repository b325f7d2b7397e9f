/*
 * Shows a tag with the exhibitor's name and the time of purchase for a session that an exhibitor
 * has booked. Both inputs become observables, and each change of either looks up the session's
 * form and the vendor anew. The result is a single text, and an empty one hides the tag.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import { ClockService } from '@core/time/clock.service';
import { LectureFormService } from '@repositories/lecture-form/lecture-form.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { combineLatest, map, of, switchMap } from 'rxjs';
import type { EventSource } from '../../frame/console-page';

/** Says by which exhibitor a session was booked. Nothing for other sessions. */
@Component({
  selector: 'kiv-lecture-booking-status-label',
  imports: [TagComponent],
  template: `
    @if (text(); as text) {
      <mv-tag tone="tint">{{ text }}</mv-tag>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LectureBookingStatusLabelComponent {
  readonly session = input.required<{ readonly orgEventId: OrgEventId; readonly orgVendorId?: OrgVendorId }>();
  readonly event = input.required<Pick<EventSource, 'isVendorSpeakerEnabled' | 'timezone'>>();

  private readonly forms = inject(LectureFormService);
  private readonly vendors = inject(VendorService);
  private readonly clocks = inject(ClockService);

  /**
   * Undefined until the first result arrives, which the template treats like an empty text, so
   * nothing flashes up while the data is read.
   */
  protected readonly text = toSignal(
    combineLatest([toObservable(this.session), toObservable(this.event)]).pipe(
      switchMap(([{ orgEventId, orgVendorId }, event]) => {
        // Neither service is asked when the event has no such bookings or the session has no
        // vendor. The empty text also clears a tag left from an earlier session.
        if (!event.isVendorSpeakerEnabled || !orgVendorId) return of('');
        return combineLatest([this.forms.lectureFormModel(orgEventId, true), this.vendors.vendorProjection(orgVendorId, true)]).pipe(
          map(([form, vendor]) => {
            // Both have to be there: a form without a purchase, or a vendor that is missing or not
            // normal, yields no tag.
            if (!form?.purchase || !vendor?.isNormal()) return '';
            const date = this.clocks.of(event).dateTimeAndZone(form.purchaseTime);
            return $localize`:@@org_admin.bookings.booked_by:Booked by ${vendor.name}:name: on ${date}:date:`;
          }),
        );
      }),
    ),
  );
}
