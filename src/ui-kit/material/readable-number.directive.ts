import { Directive, ElementRef, forwardRef, inject } from '@angular/core';
import { NG_VALIDATORS, type ValidationErrors, type Validator } from '@angular/forms';

/** Among the errors of a field, a text says what is wrong. */
export const notWhole = { whole: $localize`:@@org_admin.card.not_whole:Please enter a whole number` };

/** Refuses what the browser cannot read as a number, such as “1,000”. It says then that the field is empty. */
@Directive({
  selector: 'input[type=number][formControl], input[type=number][formControlName]', // eslint-disable-line @angular-eslint/directive-selector
  providers: [{ provide: NG_VALIDATORS, useExisting: forwardRef(() => ReadableNumberDirective), multi: true }],
})
export class ReadableNumberDirective implements Validator {
  private readonly input = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  validate(): ValidationErrors | null {
    return this.input.validity.badInput ? notWhole : null;
  }
}
