import { ChangeDetectionStrategy, Component, forwardRef, input, output, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import type { EmailSection } from '@repositories/email-template/email-section';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import type { EmailSectionView } from './section-view';

/** Edits a section. As a form control, its value is the whole section. */
@Component({
  selector: 'mv-email-section-editor',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => SectionEditorComponent), multi: true }],
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SectionEditorComponent extends ValueAccessor<EmailSection> {
  readonly view = input.required<EmailSectionView>();
  /** The user has started to work in the section with this id. */
  readonly inputFocus = output<string>();

  protected readonly value = signal<EmailSection | undefined>(undefined);

  writeValue(value: EmailSection | null): void {
    this.value.set(value ?? undefined);
  }
}
