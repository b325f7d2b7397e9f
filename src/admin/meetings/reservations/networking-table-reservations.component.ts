import { ChangeDetectionStrategy, Component } from '@angular/core';
import { adminOrgId } from '../../frame/admin-org-id';
import { AdminTableComponent } from '../../table/admin-table.component';
import { reservationRows } from './reservations';
import { reservationsTable } from './reservations.table';

/** The meetings that participants have booked at the networking tables of exhibitors. For other pages to show; it has none of its own. */
@Component({
  selector: 'kiv-org-admin-participant-meetings-lib-networking-table-reservations-view',
  imports: [AdminTableComponent],
  template: `<mv-admin-table [table]="table" [rows]="rows" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NetworkingTableReservationsComponent {
  protected readonly table = reservationsTable(true);
  protected readonly rows = reservationRows(adminOrgId(), true);
}
