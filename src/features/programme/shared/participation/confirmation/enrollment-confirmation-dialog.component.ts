import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { StatusArray } from '@core/store/status-array';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import type { Observable } from 'rxjs';
import type { UpcomingProgramItemView } from '../../card/lecture-card-view';
import { ProgramCardSkeletonComponent } from '../../card/program-card-skeleton.component';
import { ProgramCardComponent } from '../../card/program-card.component';

export type OverlappingLectures = Observable<StatusArray<UpcomingProgramItemView>>;

/** Shows the sessions that the user would leave for another one. Closes with true if the user confirms. */
@Component({
  selector: 'kiv-program-lib-enrollment-confirmation-dialog',
  imports: [DialogComponent, ProgramCardComponent, ProgramCardSkeletonComponent],
  templateUrl: './enrollment-confirmation-dialog.component.html',
  styles: `
    .lectures {
      display: grid;
      gap: var(--mv-2);
      margin-top: var(--mv-4);
    }

    .lecture {
      background: var(--mv-well);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EnrollmentConfirmationDialogComponent {
  protected readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  protected readonly lectures = toSignal(inject<OverlappingLectures>(MAT_DIALOG_DATA), {
    initialValue: StatusArray.makeInitial<UpcomingProgramItemView>(),
  });
}
