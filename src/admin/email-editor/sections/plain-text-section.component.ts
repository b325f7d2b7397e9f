/*
 * Edits a plain-text section without keeping a copy of it: the section comes in as an input, and
 * each change goes out as a whole new section. The parent has to pass that back in, as the next
 * change builds on the input.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatSelectModule } from '@angular/material/select';
import type { PlainTextEmailSection } from '@repositories/email-template/email-section';
import type { MarkdownVariable } from '@ui-kit/markdown/markdown-toolbar.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { withLayout } from './new-email-section';
import { PreviewErrorsComponent } from './preview-errors.component';
import { sectionFields } from './section-fields';
import { SectionMiniatureComponent } from './section-miniature.component';
import type { EmailSectionView } from './section-view';

/** The texts, pictures and buttons of a section, arranged as in the e-mail. */
@Component({
  selector: 'mv-plain-text-section',
  imports: [
    FormFieldModule,
    FormsModule,
    MatSelectModule,
    PreviewErrorsComponent,
    SectionMiniatureComponent,
    TranslatedTextareaComponent,
    TranslatedTextInputComponent,
  ],
  templateUrl: './plain-text-section.component.html',
  styleUrl: './plain-text-section.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PlainTextSectionComponent {
  readonly view = input.required<EmailSectionView>();
  readonly section = input.required<PlainTextEmailSection>();
  readonly edited = output<PlainTextEmailSection>();

  /**
   * Follows from the template of the section and not from its texts, so typing doesn't alter which
   * fields there are.
   */
  protected readonly rows = computed(() => sectionFields(this.section().template));

  /**
   * Makes the MJML anew for any field, as pictures and buttons are part of it; `view` also
   * supplies the look that this needs. Of two changes made before the parent has passed the first
   * one back, the second would undo the first.
   */
  protected change<K extends keyof PlainTextEmailSection>(name: K, value: PlainTextEmailSection[K]): void {
    this.edited.emit(withLayout({ ...this.section(), [name]: value }, this.view()));
  }

  /** Also offers a chosen variable that the e-mail no longer has, so that the user sees what is wrong. */
  protected withChosen(options: readonly MarkdownVariable[], key: string): readonly MarkdownVariable[] {
    // With only `photo` on offer, the key `old_photo` is appended with itself as label. An empty
    // key, or one on offer, returns the same array.
    return !key || options.some((it) => it.key === key) ? options : [...options, { key, label: key }];
  }
}
