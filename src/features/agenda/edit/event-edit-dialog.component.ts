import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { EventEditComponent } from './event-edit.component';
import { EventEditViewModel } from './event-edit.view-model';

@Component({
  selector: 'kiv-agenda-lib-event-detail-edit-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, EventEditComponent, PortraitComponent],
  providers: [EventEditViewModel],
  template: `
    <mv-dialog
      [heading]="view()?.title ?? ''"
      [submitLabel]="view()?.submitLabel ?? ''"
      [canSubmit]="!!form()?.canSave()"
      [action]="view()"
      (submitted)="form()?.save()"
    >
      @if (view(); as view) {
        @if (view.createdBy) {
          <p class="creator"><mv-portrait size="24" [photo]="view.photo" />{{ view.createdBy }}</p>
        }
        <kiv-agenda-lib-event-detail-edit [view]="view" (action)="viewModel.handle($event)" />
      }
    </mv-dialog>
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
  protected readonly viewModel = inject(EventEditViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly form = viewChild(EventEditComponent);

  constructor() {
    const dialog = inject(MatDialogRef);
    this.viewModel.params.set(inject(MAT_DIALOG_DATA));
    this.viewModel.saved.pipe(takeUntilDestroyed()).subscribe(() => dialog.close());
  }
}
