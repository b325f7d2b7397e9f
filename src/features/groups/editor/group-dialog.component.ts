import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogActions, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { GroupEditorComponent } from './group-editor.component';
import { GroupEditorViewModel } from './group-editor.view-model';

@Component({
  selector: 'kiv-create-group-lib-desktop-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CloseDialogButtonComponent, GroupEditorComponent, MatButton, MatDialogActions, MatDialogTitle],
  providers: [GroupEditorViewModel],
  template: `
    @if (view(); as view) {
      <h2 mat-dialog-title>{{ view.title }}</h2>
      <kiv-create-group-lib-editor [view]="view" [step]="view.step" (action)="viewModel.handle($event)" />
      <mat-dialog-actions>
        @if (view.step === 'NAME') {
          <button matButton type="button" (click)="viewModel.handle({ type: 'OPEN_MEMBERS' })" i18n="@@signin_lib.back">Back</button>
          <button
            matButton="filled"
            type="button"
            [disabled]="!view.canCreate"
            [attr.aria-busy]="view.inProgress"
            (click)="viewModel.handle({ type: 'SAVE' })"
          >
            <ng-container i18n="@@create">Create</ng-container>
          </button>
        } @else {
          <button
            matButton="filled"
            type="button"
            [disabled]="!view.next.isEnabled"
            [attr.aria-busy]="view.inProgress"
            (click)="viewModel.handle(view.next.event)"
          >
            {{ view.next.label }}
          </button>
        }
      </mat-dialog-actions>
    }
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
  styles: `
    :host {
      --contact-picker-side: 28px;
    }

    mat-dialog-actions {
      padding-top: 20px;
      border-top: 1px solid var(--mv-line);
    }
  `,
})
export class GroupDialogComponent {
  protected readonly dialog = inject(MatDialogRef);
  protected readonly viewModel = inject(GroupEditorViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    this.viewModel.params.set({ groupId: inject<string | undefined>(MAT_DIALOG_DATA), isResumed: false });
    this.viewModel.saved.pipe(takeUntilDestroyed()).subscribe(() => this.dialog.close());
  }
}
