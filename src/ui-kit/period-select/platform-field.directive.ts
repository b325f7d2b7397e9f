import { Directive, ElementRef, forwardRef, inject, input } from '@angular/core';
import { type AbstractControl, NG_VALIDATORS, NG_VALUE_ACCESSOR, type ValidationErrors, type Validator } from '@angular/forms';
import { format, isValid, parse, startOfToday } from 'date-fns';
import { ValueAccessor } from '../controls/value-accessor';
import type { FieldDate } from './field-date';

const formats: Readonly<Record<string, string>> = { date: 'yyyy-MM-dd', time: 'HH:mm' };

/**
 * Lets the platform's own field of type "date" or "time" edit a `Date`, as Material's fields do on desktops. Its errors have the same names
 * as theirs.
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
    '(input)': 'onChange?.(read())',
    '(blur)': 'onTouched?.()',
  },
})
export class PlatformFieldDirective extends ValueAccessor<Date | null> implements Validator {
  readonly firstDay = input<FieldDate | null>();
  readonly lastDay = input<FieldDate | null>();

  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  writeValue(date: Date | null): void {
    this.field.value = this.toText(date);
  }

  override setDisabledState(isDisabled: boolean): void {
    this.field.disabled = isDisabled;
  }

  validate({ value }: AbstractControl<Date | null>): ValidationErrors | null {
    const [min, max] = [this.firstDay(), this.lastDay()];
    if (value && min && this.toText(value) < this.toText(min)) return { matDatepickerMin: { min } };
    if (value && max && this.toText(value) > this.toText(max)) return { matDatepickerMax: { max } };
    return null;
  }

  protected toText(date?: Date | FieldDate | null): string {
    return date && isValid(date) ? format(date as Date, this.format) : '';
  }

  /** Nothing while a year is being typed, which the field reports digit by digit. */
  protected read(): Date | null {
    const date = parse(this.field.value, this.format, startOfToday());
    return isValid(date) && date.getFullYear() > 999 ? date : null;
  }

  private get format(): string {
    return formats[this.field.type]!;
  }
}
