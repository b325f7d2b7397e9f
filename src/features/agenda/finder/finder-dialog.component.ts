import { ChangeDetectionStrategy, Component, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialog, MatDialogActions, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import type { ScreenDialog } from '@navigation/screens/screen';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { FinderMessageComponent } from './finder-message.component';
import { FinderStepComponent } from './finder-step.component';
import { type FinderParams, FinderViewModel } from './finder.view-model';

@Component({
  selector: 'kiv-pair-finder-lib-overlay-content',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CloseDialogButtonComponent,
    FinderMessageComponent,
    FinderStepComponent,
    MatButton,
    MatDialogActions,
    MatDialogContent,
    MatDialogTitle,
    MatIcon,
  ],
  providers: [FinderViewModel],
  templateUrl: './finder-dialog.component.html',
  styleUrl: './finder-dialog.component.scss',
})
export class FinderDialogComponent {
  protected readonly dialog = inject(MatDialogRef);
  protected readonly viewModel = inject(FinderViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    this.viewModel.params.set(inject<FinderParams>(MAT_DIALOG_DATA));
    this.viewModel.booked.pipe(takeUntilDestroyed()).subscribe(() => this.dialog.close());
  }
}

/** Opens each of the finder's screens on desktops. */
@Injectable({ providedIn: 'root' })
export class PairFinderDialogOpenerService implements ScreenDialog {
  private readonly dialogs = inject(MatDialog);

  open(params: FinderParams): void {
    this.dialogs.open(FinderDialogComponent, {
      data: params,
      width: '640px',
      maxWidth: 'calc(100vw - 48px)',
      height: '760px',
      maxHeight: '90vh',
      autoFocus: 'dialog',
      // A click beside a new meeting would lose what was chosen and typed.
      disableClose: !params.eventId,
    });
  }
}
