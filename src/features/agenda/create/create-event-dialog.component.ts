import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogActions, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { CreateEventComponent } from './create-event.component';
import { CreateEventViewModel } from './create-event.view-model';
import { PollOptionsComponent } from './poll-options.component';

@Component({
  selector: 'kiv-create-event-lib-desktop-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CloseDialogButtonComponent,
    CreateEventComponent,
    MatButton,
    MatDialogActions,
    MatDialogContent,
    MatDialogTitle,
    PollOptionsComponent,
  ],
  providers: [CreateEventViewModel],
  template: `
    @if (view(); as view) {
      <h2 mat-dialog-title>{{ view.title }}</h2>
      @if (view.showsOptions) {
        <mat-dialog-content>
          <kiv-create-event-lib-make-suggestions (saved)="viewModel.handle({ type: 'CLOSE_OPTIONS' })" />
        </mat-dialog-content>
        <mat-dialog-actions>
          <button matButton type="button" (click)="viewModel.handle({ type: 'CLOSE_OPTIONS' })" i18n="@@signin_lib.back">Back</button>
          <button matButton="filled" type="button" [disabled]="!options()?.canSave()" (click)="options()?.save()">
            <ng-container i18n="@@save">Save</ng-container>
          </button>
        </mat-dialog-actions>
      }
      <mat-dialog-content [hidden]="view.showsOptions">
        <kiv-create-event-lib-tab [view]="view" (action)="viewModel.handle($event)" />
      </mat-dialog-content>
      <mat-dialog-actions [hidden]="view.showsOptions">
        <button matButton type="button" [disabled]="view.inProgress" (click)="viewModel.handle({ type: 'LEAVE' })">
          <ng-container i18n="@@button.cancel">Cancel</ng-container>
        </button>
        <button
          matButton="filled"
          type="button"
          [disabled]="!view.canSend"
          [attr.aria-busy]="view.inProgress"
          (click)="viewModel.handle({ type: 'SEND' })"
        >
          <ng-container i18n="@@button.send">Send</ng-container>
        </button>
      </mat-dialog-actions>
    }
    <mv-close-dialog-button (buttonClick)="viewModel.handle({ type: 'LEAVE' })" />
  `,
  styles: `
    mat-dialog-actions {
      padding-top: 20px;
      border-top: 1px solid var(--mv-line);
    }

    [hidden] {
      display: none;
    }
  `,
})
export class CreateEventDialogComponent {
  protected readonly viewModel = inject(CreateEventViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly options = viewChild(PollOptionsComponent);

  constructor() {
    const dialog = inject(MatDialogRef);
    this.viewModel.params.set(inject(MAT_DIALOG_DATA));
    this.viewModel.ended.pipe(takeUntilDestroyed()).subscribe(() => dialog.close());
  }
}
