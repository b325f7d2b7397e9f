/*
 * Lets the user write, change or remove one keyword in a dialog. The parent owns the word: it
 * comes in as an input, is copied into the form when the dialog opens, and leaves through
 * wordChange only after saving. The button shows a suggestion first, then the word, then a general
 * label.
 */
import { ChangeDetectionStrategy, Component, inject, input, output, type TemplateRef, viewChild } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { TextLengthComponent } from '@ui-kit/material/text-length.component';

/** The keyword that participants write themselves: a button that opens a field for it. */
@Component({
  selector: 'kiv-onboard-lib-own-keyword',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatButton, MatIcon, MatIconButton, ReactiveFormsModule, TextLengthComponent],
  template: `
    <button type="button" aria-haspopup="dialog" [matButton]="word() ? 'tonal' : 'outlined'" [disabled]="isDisabled()" (click)="edit()">
      @if (suggestion(); as suggestion) {
        <ng-container i18n="@@onboard_lib.step_multiselect.add_tag">+ Add {{ suggestion }}</ng-container>
      } @else if (word()) {
        {{ word() }}
      } @else {
        <ng-container i18n="@@onboard_lib.step_keywords.add_default">+ Add tag</ng-container>
      }
    </button>

    <ng-template #dialog>
      <mat-form-field class="field">
        <mat-label i18n="@@onboard_lib.step.step_multiselect.custom_tag_label">Custom tag</mat-label>
        <input matInput cdkFocusInitial [formControl]="form.controls.writein" [maxlength]="maxLength" />
        @if (form.value.writein) {
          <button matIconButton matSuffix type="button" aria-label="Clear" i18n-aria-label="@@clear" (click)="form.reset()">
            <mat-icon svgIcon="kiv-close" />
          </button>
        }
        <mat-hint align="end"><mv-text-length [length]="form.controls.writein.value.length" [of]="maxLength" /></mat-hint>
      </mat-form-field>
    </ng-template>
  `,
  styles: `
    .field {
      width: 100%;
    }

    @media (forced-colors: active) {
      .mat-tonal-button {
        outline: 2px solid Highlight; /* as other chosen tags */
        outline-offset: -2px;
      }
    }
  `,
})
export class OwnKeywordComponent {
  private readonly dialogs = inject(GenericDialogService);

  /**
   * Must be '' when there is no own word. It is not changed here, so the button shows a new word
   * only once the parent passes it back in.
   */
  readonly word = input.required<string>();
  /** What the user has searched for in vain. */
  readonly suggestion = input('');
  readonly isDisabled = input(false);
  /** The new keyword; '' when there is none any more. */
  readonly wordChange = output<string>();

  /**
   * Not rendered in place: the dialog service gets the template and shows the field.
   */
  private readonly dialog = viewChild.required<TemplateRef<unknown>>('dialog');

  /**
   * Limits the field and the text that edit fills in, and is the total in the length hint.
   */
  protected readonly maxLength = 30;
  /**
   * With nonNullable, the reset of the clear button gives '' and not null, so value.length in the
   * template and trim in edit keep working.
   */
  protected readonly form = new FormGroup({ writein: new FormControl('', { nonNullable: true }) });

  protected edit(): void {
    const { form, maxLength } = this;
    // Each opening starts afresh, so text left from a cancelled dialog is gone. The suggestion is
    // used only when the word is ''. A search text of 40 characters is cut to its first 30, as a
    // longer value would make the control invalid.
    form.setValue({ writein: (this.word() || this.suggestion()).slice(0, maxLength) });
    this.dialogs
      .openTemplate({
        title: $localize`:@@onboard_lib.step_multiselect.edit_tag:Edit tag`,
        template: this.dialog(),
        form,
        cancelButton: { label: $localize`:@@cancel:Cancel` },
        submitButton: { label: $localize`:@@save:Save`, action: 'save' },
      })
      .subscribe((action) => {
        // Any other way out of the dialog leaves the word as it was. Mere spaces are trimmed to
        // '', which tells the parent that the keyword is gone.
        if (action === 'save') this.wordChange.emit(form.getRawValue().writein.trim());
      });
  }
}
