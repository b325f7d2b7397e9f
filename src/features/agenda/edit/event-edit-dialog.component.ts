import { ChangeDetectionStrategy, Component, inject, Injectable, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialog, MatDialogActions, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import type { ScreenDialog } from '@navigation/screens/screen';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { EventEditComponent } from './event-edit.component';
import { type EventEditParams, EventEditViewModel } from './event-edit.view-model';

@Component({
  selector: 'kiv-agenda-lib-event-detail-edit-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CloseDialogButtonComponent,
    EventEditComponent,
    MatButton,
    MatDialogActions,
    MatDialogContent,
    MatDialogTitle,
    PortraitComponent,
  ],
  providers: [EventEditViewModel],
  template: `
    @if (view(); as view) {
      <h2 mat-dialog-title i18n="@@agenda_lib.detail.mobile.header.title.text">Meeting invitation</h2>
      <mat-dialog-content>
        @if (view.createdBy) {
          <p class="creator"><mv-portrait size="24" [photo]="view.photo" />{{ view.createdBy }}</p>
        }
        <kiv-agenda-lib-event-detail-edit [view]="view" (action)="viewModel.handle($event)" />
      </mat-dialog-content>
      <mat-dialog-actions>
        <button matButton type="button" (click)="dialog.close()" i18n="@@button.cancel">Cancel</button>
        <button
          matButton="filled"
          type="button"
          [disabled]="!form()?.canSave() && !view.inProgress"
          [attr.aria-busy]="view.inProgress"
          (click)="form()?.save()"
        >
          <ng-container i18n="@@save">Save</ng-container>
        </button>
      </mat-dialog-actions>
    }
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
  styles: `
    .creator {
      display: flex;
      gap: var(--mv-2);
      align-items: center;
      margin: 0 0 var(--mv-3);
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }
  `,
})
export class EventEditDialogComponent {
  protected readonly dialog = inject(MatDialogRef);
  protected readonly viewModel = inject(EventEditViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly form = viewChild(EventEditComponent);

  constructor() {
    this.viewModel.params.set(inject(MAT_DIALOG_DATA));
    this.viewModel.saved.pipe(takeUntilDestroyed()).subscribe(() => this.dialog.close());
  }
}

@Injectable({ providedIn: 'root' })
export class EventEditDialogService implements ScreenDialog {
  private readonly dialogs = inject(MatDialog);

  open(params: Partial<EventEditParams>): void {
    // A click beside the dialog must not lose what was typed.
    this.dialogs.open(EventEditDialogComponent, {
      width: '640px',
      maxWidth: '90vw',
      maxHeight: '90vh',
      disableClose: true,
      autoFocus: 'dialog',
      data: params,
    });
  }
}
