/*
 * Shows the group editor in a dialog that stays open through both steps. One view model serves the
 * frame and the editor inside it: the view supplies heading, label and enabled state, and
 * submitting sends back the event that the view carries in next. The template therefore need not
 * know whether the button leads on or saves.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { GroupEditorComponent } from './group-editor.component';
import { GroupEditorViewModel } from './group-editor.view-model';

/** On a desktop: a new group, or the members of the group that the URL names. */
@Component({
  selector: 'kiv-create-group-lib-desktop-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, GroupEditorComponent, MatButton],
  providers: [GroupEditorViewModel],
  template: `
    @if (view(); as view) {
      <mv-dialog
        [heading]="view.title"
        [submitLabel]="view.next.label"
        [canSubmit]="view.next.isEnabled"
        [action]="view"
        (submitted)="viewModel.handle(view.next.event)"
      >
        <kiv-create-group-lib-editor class="picker" [view]="view" (action)="viewModel.handle($event)" />
        @if (view.step === 'NAME') {
          <button dialogAction matButton type="button" (click)="viewModel.handle({ type: 'OPEN_MEMBERS' })">
            <ng-container i18n="@@signin_lib.back">Back</ng-container>
          </button>
        }
      </mv-dialog>
    }
  `,
  styleUrl: '../../contacts/shared/picker/picker-dialog.scss',
})
export class GroupDialogComponent {
  /**
   * Provided by this component, so the step and the state of saving end with the dialog, while the
   * draft lives on in its root service.
   */
  protected readonly viewModel = inject(GroupEditorViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    const { groupId } = inject<{ readonly groupId?: string }>(MAT_DIALOG_DATA);
    this.viewModel.params.set({ groupId, step: 'MEMBERS', isResumed: false });
  }
}
