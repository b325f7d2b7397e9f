import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import type { OrgVendorId } from '@core/ids/org-ids';
import type { StaffAction } from '@features/participants/shared/contact/staff-item';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { PersonComponent } from '@ui-kit/people/person.component';
import { VisitorListComponent } from './visitor-list.component';
import { VisitorsViewModel } from './visitors.view-model';

@Component({
  selector: 'kiv-vendor-analytics-lib-vendor-visitor-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CloseDialogButtonComponent, LoadErrorComponent, MatDialogContent, MatDialogTitle, PersonComponent, VisitorListComponent],
  providers: [VisitorsViewModel],
  template: `
    @let visitors = view();
    <h2 mat-dialog-title i18n="@@vendor_analytics_lib.visitor_dialog.title">Profile visitors</h2>
    <mat-dialog-content>
      @if (visitors === 'FAILED') {
        <mv-load-error (retry)="viewModel.handle({ type: 'RETRY' })">
          <ng-container i18n="@@vendor_analytics_lib.visitor_dialog.failed">The visitors could not be loaded.</ng-container>
        </mv-load-error>
      } @else if (!visitors || visitors === 'LOADING') {
        <mv-person />
      } @else {
        <kiv-vendor-analytics-lib-vendor-visitor [view]="visitors" (action)="open($event)" />
      }
    </mat-dialog-content>
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
})
export class VisitorsDialogComponent {
  protected readonly dialog = inject(MatDialogRef);
  protected readonly viewModel = inject(VisitorsViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    this.viewModel.params.set({ orgVendorId: inject<OrgVendorId>(MAT_DIALOG_DATA), isAll: true });
  }

  protected open(action: StaffAction): void {
    this.dialog.close();
    this.viewModel.handle({ type: 'PERSON', action });
  }
}
