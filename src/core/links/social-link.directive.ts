/*
 * Connects a text field to a form control, but passes the text on at the field's `change` event
 * instead of at each key. At that moment `socialAddress` completes it for the given network, and
 * the field and the control receive the same result.
 */
import { booleanAttribute, Directive, ElementRef, forwardRef, inject, input } from '@angular/core';
import { type ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { socialAddress, type SocialNetwork } from './social-link';

/** A form's field for a link on a profile. When the user has finished typing, the text becomes a whole address. */
@Directive({
  selector: 'input[kivProfileLibCanonicalSocialUrl]',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => SocialLinkDirective), multi: true }],
  host: { '(change)': 'complete()', '(blur)': 'onTouched?.()' },
})
export class SocialLinkDirective implements ControlValueAccessor {
  readonly network = input.required<SocialNetwork>({ alias: 'kivProfileLibCanonicalSocialUrl' });
  /**
   * The bare attribute `isCompany` counts as true.
   */
  readonly isCompany = input(false, { transform: booleanAttribute });

  private readonly element = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private onChange?: (value: string) => void;
  protected onTouched?: () => void;

  writeValue(value: string | null): void {
    this.element.value = value ?? '';
  }

  registerOnChange(onChange: (value: string) => void): void {
    this.onChange = onChange;
  }

  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  setDisabledState(isDisabled: boolean): void {
    this.element.disabled = isDisabled;
  }

  protected complete(): void {
    const { value } = this.element;
    // Text that yields no address stays as the user typed it. The field is written first, since
    // the next line reads the control's value from it.
    this.element.value = socialAddress(this.network(), value, this.isCompany()) ?? value;
    this.onChange?.(this.element.value);
  }
}
