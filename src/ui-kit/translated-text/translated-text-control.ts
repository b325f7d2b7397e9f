import {
  type AfterViewInit,
  booleanAttribute,
  computed,
  DestroyRef,
  Directive,
  effect,
  forwardRef,
  inject,
  Injector,
  input,
  output,
  type Provider,
  signal,
  type Signal,
  type Type,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type AbstractControl, NG_VALIDATORS, NG_VALUE_ACCESSOR, NgControl, type ValidationErrors, type Validator } from '@angular/forms';
import { ErrorStateMatcher } from '@angular/material/core';
import { LocaleFlagService } from '@core/locale/locale-flag.service';
import { LocaleNameService } from '@core/locale/locale-name.service';
import { languageTag, type Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { startWith } from 'rxjs';
import { ClipboardService } from '../clipboard/clipboard.service';
import { ValueAccessor } from '../controls/value-accessor';
import type { MarkdownVariable } from '../markdown/markdown-toolbar.component';

/** The additional settings of a multi-line control. */
export interface Multiline {
  readonly minRows: Signal<number>;
  readonly maxRows: Signal<number>;
  readonly toolbar: Signal<boolean>;
}

let count = 0;

/**
 * A text with a field for each language of the event. Its texts in other languages stay as they are, until all of the event's are emptied: each
 * form with one has a row in `browser-tests/forms/languages.test.ts`.
 */
@Directive({ host: { '(focusout)': 'onTouched?.()' } })
export abstract class TranslatedTextControl extends ValueAccessor<TranslatedText> implements Validator, ErrorStateMatcher, AfterViewInit {
  /** All that the event has, the primary one first. */
  readonly locales = input.required<readonly Locale[]>();
  /** The one that has a field at present, in a form that shows one language at a time. What is typed in the others stays. */
  readonly shown = input<Locale>();
  readonly label = input('');
  readonly placeholder = input<TranslatedText>();
  /**
   * Requires a text in the primary locale; if that is missing, the control has the error `missingTextInPrimaryLanguage`. What was written
   * before the event had this primary locale only has to keep some text.
   */
  readonly required = input(false, { transform: booleanAttribute });
  /** Applies to each locale's text. */
  readonly maxlength = input<number>();
  readonly hint = input('');
  /** The message shown while the control is invalid. Not needed for a missing text. */
  readonly error = input('');
  /** What a button above each field offers to insert. Nothing yet while the list is empty. */
  readonly variables = input<readonly MarkdownVariable[]>();
  readonly showCopyButton = input(false, { transform: booleanAttribute });
  /** The user has changed the text. */
  readonly edited = output<TranslatedText>();

  protected readonly names = inject(LocaleNameService);
  protected readonly flags = inject(LocaleFlagService);
  protected readonly languageTag = languageTag;
  protected readonly clipboard = inject(ClipboardService);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly multiline?: Multiline;
  /** A page can show several of these. */
  protected readonly id = `translated-text-${count++}-`;
  protected readonly value = signal(TranslatedText.makeEmpty());
  private readonly written = signal(TranslatedText.makeEmpty());
  /** The errors of the form control, once it has been touched. */
  private readonly errors = signal<ValidationErrors | null>(null);
  private readonly isPrimaryMissing = computed(() => !!this.errors()?.['missingTextInPrimaryLanguage']);
  protected readonly isPrimaryRequired = computed(() => {
    const [written, [primary]] = [this.written(), this.locales()];
    const isOlder = !!primary && !written.trim().isEmpty() && !written.getText(primary).trim();
    return this.required() && (!isOlder || this.value().trim().isEmpty());
  });
  /** The languages that have a field. */
  protected readonly fields = computed(() => {
    const [shown, locales] = [this.shown(), this.locales()];
    return this.written()
      .editedIn(locales)
      .filter((it) => !shown || it === shown || !locales.includes(it));
  });
  /** The texts that an error names. Without any, it is about all of them. */
  private readonly wrongTexts = computed(() => {
    const named: readonly unknown[] = Object.values(this.errors() ?? {}).flatMap((it) => (Array.isArray(it) ? it : []));
    return this.fields()
      .map((locale) => this.value().getText(locale))
      .filter((text) => named.includes(text));
  });
  protected readonly errorText = computed(
    () => this.error() || (this.isPrimaryMissing() ? $localize`:@@custom_field_lib.error.required:Please fill in this field` : ''),
  );

  constructor() {
    super();
    effect(() => {
      this.required();
      this.locales();
      this.onValidatorChange?.();
    });
  }

  ngAfterViewInit(): void {
    const control = this.injector.get(NgControl).control;
    control?.events
      .pipe(startWith(undefined), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.errors.set(control.touched ? control.errors : null));
  }

  writeValue(text: TranslatedText | null): void {
    this.value.set(text ?? TranslatedText.makeEmpty());
    this.written.set(this.value());
  }

  /** A longer text that comes from elsewhere can be corrected. */
  protected longest(locale: Locale): number | null {
    const maxlength = this.maxlength();
    return maxlength ? Math.max(maxlength, this.written().getText(locale).length) : null;
  }

  validate(): ValidationErrors | null {
    const [primary] = this.locales();
    return primary && this.isPrimaryRequired() && !this.value().getText(primary).trim() ? { missingTextInPrimaryLanguage: true } : null;
  }

  /** A missing or wrong text marks only its own field as invalid. */
  isErrorState(field: AbstractControl | null): boolean {
    if (!this.errors()) return false;
    if (this.isPrimaryMissing()) return (!!field?.value && !field.value.trim()) || !!field?.hasError('required');
    return !this.wrongTexts().length || this.wrongTexts().includes(field?.value);
  }

  protected saysError(locale: Locale): boolean {
    if (!this.errors() || !this.errorText()) return false;
    if (this.isPrimaryMissing()) return locale === this.locales()[0];
    return this.wrongTexts().length ? this.wrongTexts().includes(this.value().getText(locale)) : locale === this.fields().at(-1);
  }

  protected edit(locale: Locale, text: string): void {
    const value = this.written().withTyped(this.value().withText(locale, text), this.locales());
    this.value.set(value);
    this.onChange?.(value);
    this.edited.emit(value);
  }
}

/** Provides a component as a form control, and as the `ErrorStateMatcher` of its fields. */
export function provideControl(component: () => Type<TranslatedTextControl>): Provider[] {
  const useExisting = forwardRef(component);
  return [
    { provide: NG_VALUE_ACCESSOR, useExisting, multi: true },
    { provide: NG_VALIDATORS, useExisting, multi: true },
    { provide: ErrorStateMatcher, useExisting },
  ];
}
