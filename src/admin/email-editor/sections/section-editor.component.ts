import { CdkTextareaAutosize } from '@angular/cdk/text-field';
import { ChangeDetectionStrategy, Component, forwardRef, input, output, signal } from '@angular/core';
import { FormsModule, NG_VALUE_ACCESSOR } from '@angular/forms';
import type { EmailSection } from '@repositories/email-template/email-section';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { PlainTextSectionComponent } from './plain-text-section.component';
import { PreviewErrorsComponent } from './preview-errors.component';
import type { EmailSectionView } from './section-view';

/**
 * Edits a section. As a form control, its value is the whole section, and always valid: the preview finds the faults, and a section may
 * be saved with them.
 */
@Component({
  selector: 'mv-email-section-editor',
  imports: [CdkTextareaAutosize, FormFieldModule, FormsModule, PlainTextSectionComponent, PreviewErrorsComponent],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => SectionEditorComponent), multi: true }],
  templateUrl: './section-editor.component.html',
  styleUrl: './section-editor.component.scss',
  host: {
    '(focusin)': 'inputFocus.emit(view().sectionId)',
    '(focusout)': 'onTouched?.()',
    '[inert]': 'isDisabled()',
    '[class.is-selected]': 'view().isSelected',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SectionEditorComponent extends ValueAccessor<EmailSection> {
  readonly view = input.required<EmailSectionView>();
  /** The user works in the section with this id. */
  readonly inputFocus = output<string>();

  protected readonly value = signal<EmailSection | undefined>(undefined);

  writeValue(value: EmailSection | null): void {
    this.value.set(value ?? undefined);
  }

  protected change(section: EmailSection): void {
    this.value.set(section);
    this.onChange?.(section);
  }
}
