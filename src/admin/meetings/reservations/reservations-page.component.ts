/*
 * Shows the reservations at the ordinary meeting spots, with the shared table and rows. There is
 * no cell template here, so the status appears as its plain label.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { adminOrgId } from '../../frame/admin-org-id';
import { AdminTableComponent } from '../../table/admin-table.component';
import { reservationRows } from './reservations';
import { reservationsTable } from './reservations.table';

/** The meetings that participants have booked at the meeting spots. */
@Component({
  selector: 'kiv-org-admin-participant-meetings-lib-participant-reservations-view',
  imports: [AdminTableComponent],
  template: `<mv-admin-table [table]="table" [rows]="rows" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReservationsPageComponent {
  /**
   * Built once, without `isAway`, so it has the narrow columns of times and shows the end. The
   * flag must match that of the rows below.
   */
  protected readonly table = reservationsTable(false);
  protected readonly rows = reservationRows(adminOrgId(), false);
}
