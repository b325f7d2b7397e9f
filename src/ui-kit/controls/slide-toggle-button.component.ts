/*
 * Draws a switch whose state is a single signal, written from two sides. The form sets it through
 * writeValue, and a press flips it and reports the new value back. Leaving the disabled state to
 * the native button means that a disabled switch gets no clicks.
 */
import { ChangeDetectionStrategy, Component, forwardRef, input, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { ValueAccessor } from './value-accessor';

/**
 * A form control that switches between two labelled states.
 *
 *     <kiv-slide-toggle-button formControlName="isMonthly" ariaLabel="Monthly">
 *       <span kiv-toggle-off-state>Week</span>
 *       <span kiv-toggle-on-state>Month</span>
 *     </kiv-slide-toggle-button>
 */
@Component({
  selector: 'kiv-slide-toggle-button',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => SlideToggleButtonComponent), multi: true }],
  template: `
    <button
      type="button"
      role="switch"
      [attr.aria-label]="ariaLabel() || null"
      [attr.aria-checked]="isOn()"
      [disabled]="isDisabled()"
      (focus)="onTouched?.()"
      (click)="toggle()"
    >
      <span class="state"><ng-content select="[kiv-toggle-off-state]" /></span>
      <span class="state"><ng-content select="[kiv-toggle-on-state]" /></span>
    </button>
  `,
  styleUrl: './slide-toggle-button.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SlideToggleButtonComponent extends ValueAccessor<boolean> {
  /**
   * When empty, the attribute is left out altogether instead of being rendered as an empty label.
   */
  readonly ariaLabel = input('');

  protected readonly isOn = signal(false);

  /**
   * A null, as after a reset of the form, counts as off. Nothing is reported, because the value
   * came from the form.
   */
  writeValue(isOn: boolean | null): void {
    this.isOn.set(!!isOn);
  }

  protected toggle(): void {
    // Flip first, then report: the next line reads the signal again, so from false the form
    // receives true.
    this.isOn.update((isOn) => !isOn);
    this.onChange?.(this.isOn());
  }
}
