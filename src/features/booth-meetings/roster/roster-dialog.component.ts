import { ChangeDetectionStrategy, Component, computed, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialog, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { OrgVendorId } from '@core/ids/org-ids';
import type { ScreenDialog } from '@navigation/screens/screen';
import type { RouteParams } from '@navigation/states/route-state';
import { EventType } from '@repositories/organization/event-type';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { DayArchComponent } from '@ui-kit/day-arch/day-arch.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { RosterSettingsComponent } from './roster-settings.component';
import { RosterTableComponent } from './roster-table.component';
import { type RosterParams, RosterViewModel } from './roster.view-model';

/** Where an exhibitor's admins plan when visitors can meet it. */
@Component({
  selector: 'kiv-edit-event-booth-lib-roster-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ButtonToggleModule,
    CloseDialogButtonComponent,
    DayArchComponent,
    EmptyStateComponent,
    LoadErrorComponent,
    MatDialogContent,
    MatDialogTitle,
    MatIcon,
    RosterSettingsComponent,
    RosterTableComponent,
  ],
  providers: [RosterViewModel],
  templateUrl: './roster-dialog.component.html',
  styleUrl: './roster-dialog.component.scss',
})
export class RosterDialogComponent {
  protected readonly dialog = inject(MatDialogRef);
  protected readonly viewModel = inject(RosterViewModel);
  protected readonly view = toSignal(this.viewModel.view, { initialValue: 'LOADING' });
  protected readonly title = computed(() => {
    const view = this.view();
    return typeof view === 'object' && view.eventType === EventType.PHONE_BOOTH
      ? $localize`:@@edit_event_booth_lib.roster.title_phone:Plan video calls`
      : $localize`:@@edit_event_booth_lib.roster.title:Plan meetings`;
  });
  protected readonly EventType = EventType;

  constructor() {
    this.viewModel.params.set(inject<RosterParams>(MAT_DIALOG_DATA));
  }
}

@Injectable({ providedIn: 'root' })
export class VendorBoothRosterEditDialogOpenerService implements ScreenDialog {
  private readonly dialogs = inject(MatDialog);
  private opened?: MatDialogRef<RosterDialogComponent>;

  open({ orgId = '', vendorId = '', eventType = '' }: RouteParams): void {
    this.opened?.close();
    const data: RosterParams = {
      orgVendorId: OrgVendorId.make(orgId, vendorId),
      eventType: EventType.fromJsonOr(eventType, EventType.BOOTH),
    };
    this.opened = this.dialogs.open(RosterDialogComponent, {
      data,
      width: '1320px',
      maxWidth: '90vw',
      height: '90vh',
      autoFocus: 'dialog',
    });
  }
}
