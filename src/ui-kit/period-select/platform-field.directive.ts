/*
 * Connects a native date or time input to Angular forms. User input passes through `fieldFrom` to
 * `onChange`, and `writeValue` brings the form's value back as text. `toText` serves the written
 * value, the min and max attributes and the validation alike, so all of them compare in the format
 * of the field's type. An effect asks the form to validate again when a bound has changed since
 * the last check.
 */
import { computed, Directive, effect, ElementRef, forwardRef, inject, input, untracked } from '@angular/core';
import { type AbstractControl, NG_VALIDATORS, NG_VALUE_ACCESSOR, type ValidationErrors, type Validator } from '@angular/forms';
import { ValueAccessor } from '../controls/value-accessor';
import { type FieldDate, fieldFrom, textIn } from './field-date';

/**
 * Lets the platform's own field of type "date" or "time" edit a `FieldDate`, as Material's fields do on desktops. Its errors have the
 * same names as theirs.
 */
@Directive({
  selector: 'input[mvPlatformField]',
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => PlatformFieldDirective), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => PlatformFieldDirective), multi: true },
  ],
  host: {
    '[attr.min]': 'firstDay() && toText(firstDay())',
    '[attr.max]': 'lastDay() && toText(lastDay())',
    '(input)': 'onChange?.(fieldFrom(field.valueAsNumber))',
    '(blur)': 'onTouched?.()',
  },
})
export class PlatformFieldDirective extends ValueAccessor<FieldDate | null> implements Validator {
  readonly firstDay = input<FieldDate | null>();
  readonly lastDay = input<FieldDate | null>();

  /**
   * Both bounds as one text, so that a new `FieldDate` object with the same day or time does not
   * count as a change.
   */
  private readonly bounds = computed(() => `${this.toText(this.firstDay())} ${this.toText(this.lastDay())}`);
  /** With which the value was validated last. */
  private checkedBounds?: string;

  /**
   * Host expressions reach only members of the class, hence this field for the imported function.
   */
  protected readonly fieldFrom = fieldFrom;
  protected readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  constructor() {
    super();
    effect(() => {
      // A form validates by itself when its value changes, not when an input of this directive
      // does. Before the first validation `checkedBounds` is undefined and the comparison falls
      // back to the current bounds, so nothing is reported.
      const isStale = this.bounds() !== (this.checkedBounds ?? this.bounds());
      if (isStale) untracked(() => this.onValidatorChange?.());
    });
  }

  writeValue(date: FieldDate | null): void {
    this.field.value = this.toText(date);
  }

  override setDisabledState(isDisabled: boolean): void {
    this.field.disabled = isDisabled;
  }

  validate({ value }: AbstractControl<FieldDate | null>): ValidationErrors | null {
    const [min, max] = [this.firstDay(), this.lastDay()];
    this.checkedBounds = this.bounds();
    // The texts of these field types sort in order of time: "2024-03-09" comes before
    // "2024-03-10", and "09:05" before "10:00". A value equal to a bound is valid, and so is an
    // empty one.
    if (value && min && this.toText(value) < this.toText(min)) return { matDatepickerMin: { min } };
    if (value && max && this.toText(value) > this.toText(max)) return { matDatepickerMax: { max } };
    return null;
  }

  protected toText(date?: FieldDate | null): string {
    return date ? textIn(date, this.field.type as 'date' | 'time') : '';
  }
}
