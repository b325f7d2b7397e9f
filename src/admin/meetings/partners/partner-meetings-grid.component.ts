/*
 * Shows one kind of exhibitor meetings in an admin table, with status tags and an export button.
 * The event and the kind determine the table's columns and day filters, while the kind alone
 * determines the source of the rows. Both are computed, so a change of the input replaces them
 * together.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { BoothEventType } from '@repositories/event/event-booth.api';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { fromServer } from '../../table/table-rows';
import { BookingStatusComponent } from '../booking-status.component';
import { MeetingExportButtonComponent } from '../meeting-export-button.component';
import { partnerMeetings } from './partner-meetings';
import { dayChoices, partnerMeetingsTable } from './partner-meetings.table';

/** The meetings that participants have booked with exhibitors, of one kind. */
@Component({
  selector: 'kiv-org-admin-participant-meetings-lib-partner-meetings-grid',
  imports: [AdminTableComponent, BookingStatusComponent, MeetingExportButtonComponent, TableCellDirective],
  template: `
    @if (table(); as table) {
      <mv-admin-table [table]="table" [rows]="rows()">
        <mv-meeting-export-button [eventTypes]="[eventType()]" />
        <ng-template mvCell="status" [mvCellOf]="table" let-meeting>
          <mv-booking-status [status]="meeting.status" />
        </ng-template>
      </mv-admin-table>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PartnerMeetingsGridComponent {
  readonly eventType = input.required<BoothEventType>();

  private readonly time = inject(CurrentTimeFacade);
  private readonly clocks = inject(ClockService);
  /**
   * Called in a field initialiser because `partnerMeetings` injects its services. The function it
   * returns can then be called at any time.
   */
  private readonly meetings = partnerMeetings(adminOrgId());
  private readonly event = adminEvent();

  protected readonly table = computed(() => {
    const [event, eventType] = [this.event(), this.eventType()];
    // Until the event is there, neither its clock nor its days are known. The template draws
    // nothing for an undefined table.
    if (!event) return undefined;
    const clock = this.clocks.of(event);
    // Each kind has its own configured times, and the day filter offers only days from these.
    const { times } = eventType === 'EventType.BOOTH' ? event.eventBoothConfig : event.eventPhoneBoothConfig;
    return partnerMeetingsTable(
      eventType,
      clock,
      dayChoices(times, clock, () => this.time.now),
    );
  });
  protected readonly rows = computed(() => {
    const eventType = this.eventType();
    // The kind is read outside the callback, which ties the source to it: another kind gives a new
    // source, not further pages of the old one.
    return fromServer((state) => this.meetings(state, eventType));
  });
}
