/*
 * Shows the events of one agency in a table, from which they can be added, edited and opened. The
 * list comes first and its entries are replaced by the full records as these arrive, while the
 * table waits for the agency's timezone. Adding and editing share one form dialog. Opening leads
 * to the event itself, or offers the form to users who are not among its organisers.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { AgencyOrgId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { ClockService } from '@core/time/clock.service';
import { InitialOrgMenuRouteService } from '@navigation/menu/initial-org-menu-route.service';
import { type AgencyEventModel, type AgencyEventProjection, AgencyEventService } from '@repositories/agency-event/agency-event.service';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { longFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { map, type Observable, switchMap } from 'rxjs';
import { adminAgency, adminAgencyId } from '../../frame/admin-agency';
import { MovedEventService } from '../../lectures/moved-event/moved-event.service';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { RowEdits } from '../../table/row-edits';
import { RowNameComponent } from '../../table/row-name.component';
import { inMemory } from '../../table/table-rows';
import { type Event, eventsTable } from './events.table';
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
  private readonly questions = inject(GenericDialogService);
  private readonly filofax = inject(FilofaxService);
  private readonly login = inject(LoginService);
  private readonly routes = inject(InitialOrgMenuRouteService);
  private readonly clocks = inject(ClockService);
  private readonly language = inject(LocaleService).acceptLanguage();
  /**
   * Fixed for the lifetime of the page. The fields below use it and the services while they are
   * initialised, so they have to stay after them.
   */
  private readonly agencyId = adminAgencyId();
  private readonly agency = adminAgency();

  private readonly timezone = computed(() => this.agency()?.timezone);
  /**
   * Undefined until the agency has been loaded, because the columns need a clock in its timezone.
   * The rows are undefined for just as long.
   */
  protected readonly table = computed(() => {
    const timezone = this.timezone();
    return timezone === undefined ? undefined : eventsTable(this.clocks.of({ timezone }), this.language);
  });
  /** Each as the list has it, until the whole record has come. */
  private readonly listed: Observable<StatusArray<Event>> = this.events.list(this.agencyId, true).pipe(
    switchMap(({ array, status }) => {
      // A new list drops the pending records of the previous one. The full records are matched by
      // position, so they have to come in the order of these ids.
      const ids = array.map(({ agencyOrgId }) => agencyOrgId);
      // A full record is used only if it is there and normal. If the first of two is still
      // missing, the result is the listed first event and the full second one.
      const rowsOf = (whole: readonly (AgencyEventModel | undefined)[]) =>
        array.map((it, i): Event => (whole[i]?.isNormal() ? whole[i] : it));
      // Keeps the status of the list, so full records that are still loading do not make the table
      // look unfinished.
      return this.events.agencyEventModelArray(ids, true).pipe(map((whole) => new StatusArray(rowsOf(whole), status)));
    }),
  );
  /**
   * Built anew when the table description changes. The last argument lets the table load the list
   * again.
   */
  protected readonly rows = computed(() => {
    const table = this.table();
    return table && inMemory(this.listed, table, () => this.events.retryList(this.agencyId));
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
    // Ignores the click while this event is still being saved, so that the form does not open on a
    // record that is about to change.
    if (!this.edits.isSaving(agencyOrgId)) this.openForm(agencyOrgId);
  }

  /** An event is open only to those who belong to it, also if the agency runs it and everybody can read its public page. */
  protected async open({ agencyOrgId, name }: AgencyEventProjection): Promise<void> {
    const { orgId } = agencyOrgId;
    // Administrators skip the lookup, and undefined then stands for no restriction. The event is
    // also opened if the lookup yields nothing. If it yields only 'expo', a click on another event
    // leads to the question below.
    const own = this.login.isAdmin() ? undefined : await this.filofax.known();
    if (!own || own.organizations.includes(orgId)) return this.routes.goto(orgId);
    this.questions
      .open({
        title: $localize`:@@agency_lib.events.not_organiser:You do not organise ${name}:name:`,
        text: $localize`:@@agency_lib.events.not_organiser.text:To open it, first add yourself to its organisers.`,
        cancelButton: { label: $localize`:@@cancel:Cancel` },
        submitButton: { label: $localize`:@@agency_lib.events.edit:Edit event`, action: 'EDIT' },
      })
      .subscribe((action) => action === 'EDIT' && this.openForm(agencyOrgId));
  }

  /**
   * Without an id the form is for a new event. The page's own settings come after the shared ones
   * and so take precedence.
   */
  private openForm(agencyOrgId?: AgencyOrgId): void {
    const data: EventFormParams = { agencyId: this.agencyId, agencyOrgId };
    this.dialogs.open(EventFormDialogComponent, { ...longFormDialog, isModal: true, data });
  }
}
