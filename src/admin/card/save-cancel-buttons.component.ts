import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';

/** The buttons at the foot of a form: `<form-grid-save-cancel-buttons [isSubmitDisabled]="…" (submitClick)="save()" … />`. */
@Component({
  selector: 'form-grid-save-cancel-buttons', // eslint-disable-line @angular-eslint/component-selector
  imports: [MatButton],
  // The buttons stay focusable while they are disabled, so that the focus is not lost after a save.
  template: `
    <button matButton type="button" disabledInteractive [disabled]="isCancelDisabled()" (click)="isCancelDisabled() || cancelClick.emit()">
      <ng-container i18n="@@button.cancel">Cancel</ng-container>
    </button>
    <button
      matButton="filled"
      type="button"
      disabledInteractive
      [attr.aria-description]="of()"
      [disabled]="isSubmitDisabled() && !inProgress()"
      [attr.aria-busy]="inProgress()"
      (click)="isSubmitDisabled() || inProgress() || submitClick.emit()"
    >
      <ng-container i18n="@@button.save">Save</ng-container>
    </button>
  `,
  styles: `
    :host {
      display: flex;
      justify-content: flex-end;
      gap: var(--mv-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SaveCancelButtonsComponent {
  /** What is saved, where a page has several forms. */
  readonly of = input<string>();
  readonly isCancelDisabled = input(true);
  readonly isSubmitDisabled = input(true);
  /** The form is being saved. */
  readonly inProgress = input(false);
  readonly cancelClick = output();
  readonly submitClick = output();
}
