/*
 * Opens the planning of an exhibitor's meetings from the route parameters that the dialog was
 * given. The constructor turns them into params for a view model of the dialog's own, and the view
 * that comes back as a signal decides both the content and the title. The kind of meeting in the
 * route is a wish: what counts for display is the kind that the view reports.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { OrgVendorId } from '@core/ids/org-ids';
import type { RouteParams } from '@navigation/states/route-state';
import { EventType } from '@repositories/organization/event-type';
import { DayArchComponent } from '@ui-kit/day-arch/day-arch.component';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { EventZoneComponent } from '../shared/event-zone.component';
import { NoPlanningComponent } from '../shared/no-planning.component';
import { RosterSettingsComponent } from './roster-settings.component';
import { RosterTableComponent } from './roster-table.component';
import { RosterViewModel } from './roster.view-model';

/** Where an exhibitor's admins plan when visitors can meet it. */
@Component({
  selector: 'kiv-edit-event-booth-lib-roster-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ButtonToggleModule,
    DayArchComponent,
    DialogComponent,
    EmptyStateComponent,
    EventZoneComponent,
    LoadErrorComponent,
    MatIcon,
    NoPlanningComponent,
    RosterSettingsComponent,
    RosterTableComponent,
  ],
  providers: [RosterViewModel],
  templateUrl: './roster-dialog.component.html',
  styleUrl: './roster-dialog.component.scss',
})
export class RosterDialogComponent {
  protected readonly viewModel = inject(RosterViewModel);
  protected readonly view = toSignal(this.viewModel.view, { initialValue: 'LOADING' });
  /**
   * Follows the kind in the loaded view, not the one in the route. A dialog opened for PHONE_BOOTH
   * is therefore titled "Plan meetings" while the view is still LOADING, and "Plan video calls"
   * once an object with that kind arrives.
   */
  protected readonly title = computed(() => {
    const view = this.view();
    return typeof view === 'object' && view.eventType === EventType.PHONE_BOOTH
      ? $localize`:@@edit_event_booth_lib.roster.title_phone:Plan video calls`
      : $localize`:@@edit_event_booth_lib.roster.title:Plan meetings`;
  });
  /**
   * The template cannot see this module's imports, only what the class offers.
   */
  protected readonly EventType = EventType;

  constructor() {
    // Route parameters may be missing, hence the defaults; BOOTH is the fallback for the kind.
    const { orgId = '', vendorId = '', eventType } = inject<RouteParams>(MAT_DIALOG_DATA);
    this.viewModel.params.set({
      orgVendorId: OrgVendorId.make(orgId, vendorId),
      eventType: EventType.fromJsonOr(eventType, EventType.BOOTH),
    });
  }
}
