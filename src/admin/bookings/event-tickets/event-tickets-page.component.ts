/*
 * Shows the tickets of an event in a table held in memory, with a button to load them again. Once
 * the event is there, the table definition and its rows are made together from it. Reloading only
 * tells the ticket service to fetch the list; the rows follow from the list they already observe.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ClockService } from '@core/time/clock.service';
import { TicketService } from '@repositories/ticket/ticket.service';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { AdminTableComponent } from '../../table/admin-table.component';
import { inMemory } from '../../table/table-rows';
import { eventTicketsTable } from './event-tickets.table';

/** All tickets of the event in one list. */
@Component({
  selector: 'kiv-org-admin-config-lib-ticketing',
  imports: [AdminTableComponent, MatButton, MatIcon],
  template: `
    @if (table(); as table) {
      <mv-admin-table [table]="table.table" [rows]="table.rows">
        <button matButton="outlined" type="button" (click)="refresh()">
          <mat-icon svgIcon="kiv-reload" />
          <ng-container i18n="@@org_admin.config_lib.booking.ticketing.refresh">Refresh</ng-container>
        </button>
      </mv-admin-table>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventTicketsPageComponent {
  private readonly tickets = inject(TicketService);
  private readonly orgId = adminOrgId();
  private readonly clocks = inject(ClockService);
  private readonly event = adminEvent();

  /**
   * Undefined until the event is loaded, and the template shows nothing until then. A changed
   * event makes a new table and new rows, as labels and clock depend on it.
   */
  protected readonly table = computed(() => {
    const event = this.event();
    if (!event) return undefined;
    const table = eventTicketsTable(event, this.clocks.of(event));
    // The rows get the same table object that is shown, so both work with the same columns. The
    // last argument is the way to try again for this list.
    return { table, rows: inMemory(this.tickets.list(this.orgId, true), table, () => this.tickets.retryList(this.orgId)) };
  });

  /** Meanwhile the rows stay as they are. */
  protected refresh(): void {
    this.tickets.reloadList(this.orgId);
  }
}
