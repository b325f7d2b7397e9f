import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogActions, MatDialogClose, MatDialogContent, MatDialogTitle } from '@angular/material/dialog';
import { StatusArray } from '@core/store/status-array';
import type { Observable } from 'rxjs';
import type { UpcomingProgramItemViewModel } from '../../card/lecture-card-view';
import { ProgramCardSkeletonComponent } from '../../card/program-card-skeleton.component';
import { ProgramCardComponent } from '../../card/program-card.component';

export type OverlappingLectures = Observable<StatusArray<UpcomingProgramItemViewModel>>;

/** Shows the sessions that the user would leave for another one. Closes with whether the user confirmed. */
@Component({
  selector: 'kiv-program-lib-enrollment-confirmation-dialog',
  imports: [
    MatButton,
    MatDialogActions,
    MatDialogClose,
    MatDialogContent,
    MatDialogTitle,
    ProgramCardComponent,
    ProgramCardSkeletonComponent,
  ],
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
  protected readonly lectures = toSignal(inject<OverlappingLectures>(MAT_DIALOG_DATA), {
    initialValue: StatusArray.makeInitial<UpcomingProgramItemViewModel>(),
  });
}
