import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { AgencyOrgId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import { ClockService } from '@core/time/clock.service';
import { InitialOrgMenuRouteService } from '@navigation/menu/initial-org-menu-route.service';
import { type AgencyEventProjection, AgencyEventService } from '@repositories/agency-event/agency-event.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { longFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { adminAgency, adminAgencyId } from '../../frame/admin-agency';
import { MovedEventService } from '../../lectures/moved-event/moved-event.service';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { RowEdits } from '../../table/row-edits';
import { RowNameComponent } from '../../table/row-name.component';
import { inMemory } from '../../table/table-rows';
import { eventsTable } from './events.table';
import { EventFormDialogComponent } from './form/event-form-dialog.component';
import type { EventFormParams } from './form/event-form.view-model';

/** The events of an agency. */
@Component({
  selector: 'kiv-agency-lib-org-form-grid-view',
  imports: [AdminTableComponent, MatButton, MatIcon, MatIconButton, RowNameComponent, TableCellDirective, TagComponent],
  templateUrl: './events-page.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventsPageComponent {
  private readonly events = inject(AgencyEventService);
  protected readonly movedEvent = inject(MovedEventService);
  private readonly dialogs = inject(DialogService);
  private readonly routes = inject(InitialOrgMenuRouteService);
  private readonly clocks = inject(ClockService);
  private readonly language = inject(LocaleService).acceptLanguage();
  private readonly agencyId = adminAgencyId();
  private readonly agency = adminAgency();

  private readonly timezone = computed(() => this.agency()?.timezone);
  protected readonly table = computed(() => {
    const timezone = this.timezone();
    return timezone === undefined ? undefined : eventsTable(this.clocks.of({ timezone }), this.language);
  });
  protected readonly rows = computed(() => {
    const table = this.table();
    return table && inMemory(this.events.list(this.agencyId, true), table, () => this.events.retryList(this.agencyId));
  });
  protected readonly edits = new RowEdits(this.events.inProgress(this.agencyId));

  protected openLabel({ name }: AgencyEventProjection): string {
    return $localize`:@@agency_lib.events.open:Open ${name}:name:`;
  }

  protected add(): void {
    this.edits.forget();
    this.openForm();
  }

  protected edit({ agencyOrgId }: AgencyEventProjection): void {
    if (!this.edits.isSaving(agencyOrgId)) this.openForm(agencyOrgId);
  }

  protected open({ agencyOrgId }: AgencyEventProjection): void {
    void this.routes.goto(agencyOrgId.orgId);
  }

  private openForm(agencyOrgId?: AgencyOrgId): void {
    const data: EventFormParams = { agencyId: this.agencyId, agencyOrgId };
    this.dialogs.open(EventFormDialogComponent, { ...longFormDialog, isModal: true, data });
  }
}
