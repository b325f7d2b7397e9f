/*
 * Turns the shared form control for translated texts into two elements, one with single-line
 * fields and one with fields of several lines. Both take their values, validation and error
 * display from the base class and use the same template and style. Each provides itself through a
 * function, since its class does not exist yet when its decorator is evaluated.
 */
import { CdkTextareaAutosize } from '@angular/cdk/text-field';
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MarkdownToolbarComponent } from '../markdown/markdown-toolbar.component';
import { FormFieldModule } from '../material/form-field';
import { TextLengthComponent } from '../material/text-length.component';
import { type Multiline, provideControl, TranslatedTextControl } from './translated-text-control';

/**
 * One list for both components, because they share a template: what it uses for either of them
 * must be here.
 */
const imports = [
  CdkTextareaAutosize,
  FormFieldModule,
  FormsModule,
  MarkdownToolbarComponent,
  MatIcon,
  MatIconButton,
  NgTemplateOutlet,
  TextLengthComponent,
];

/** `<kiv-i18n-lib-translated-text-input formControlName="title" label="Title" required [locales]="locales" [maxlength]="200" />` */
@Component({
  selector: 'kiv-i18n-lib-translated-text-input',
  imports,
  providers: provideControl(() => TranslatedTextInputComponent),
  templateUrl: './translated-text-inputs.html',
  styleUrl: './translated-text-inputs.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TranslatedTextInputComponent extends TranslatedTextControl {}

/** `<kiv-i18n-lib-translated-textarea formControlName="description" label="Description" toolbar [locales]="locales" />` */
@Component({
  selector: 'kiv-i18n-lib-translated-textarea',
  imports,
  providers: provideControl(() => TranslatedTextareaComponent),
  templateUrl: './translated-text-inputs.html',
  styleUrl: './translated-text-inputs.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TranslatedTextareaComponent extends TranslatedTextControl implements Multiline {
  /** The field grows with its text. */
  readonly minRows = input(3);
  readonly maxRows = input(15);
  /** The text is markdown: a toolbar is shown above each field. */
  readonly toolbar = input(false, { transform: booleanAttribute });

  /**
   * The base class leaves this undefined, which tells the two kinds apart. As the component itself
   * is the value, its inputs are read as signals and later changes count. It is set after the base
   * constructor has run, so nothing there can rely on it.
   */
  protected override readonly multiline: Multiline = this;
}
