/*
 * Shows the reservations at networking tables in an admin table, with an export button and the
 * status as a coloured tag. Table and rows come from the shared reservations code, where the flag
 * `true` selects this kind. The table is a signal, and nothing is drawn while it is undefined.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { EventType } from '@repositories/organization/event-type';
import { adminOrgId } from '../../frame/admin-org-id';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { BookingStatusComponent } from '../booking-status.component';
import { MeetingExportButtonComponent } from '../meeting-export-button.component';
import { reservationRows, reservationsView } from './reservations';

/** The meetings that participants have booked at the networking tables of exhibitors. */
@Component({
  selector: 'kiv-org-admin-participant-meetings-lib-networking-table-reservations-view',
  imports: [AdminTableComponent, BookingStatusComponent, MeetingExportButtonComponent, TableCellDirective],
  template: `
    @if (table(); as table) {
      <mv-admin-table [table]="table" [rows]="rows">
        <mv-meeting-export-button [eventTypes]="eventTypes" />
        <ng-template mvCell="status" [mvCellOf]="table" let-meeting><mv-booking-status [status]="meeting.status" /></ng-template>
      </mv-admin-table>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NetworkingTableReservationsComponent {
  /**
   * Covers both kinds of VIP spot, as one export serves the whole table.
   */
  protected readonly eventTypes = [EventType.VIP_SPOT, EventType.PHONE_VIP_SPOT];
  protected readonly table = reservationsView(true);
  /**
   * Has to get the same flag as the table above, or columns and rows would belong to different
   * kinds of reservation.
   */
  protected readonly rows = reservationRows(adminOrgId(), true);
}
