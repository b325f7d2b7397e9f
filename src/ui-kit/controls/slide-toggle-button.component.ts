import { ChangeDetectionStrategy, Component, forwardRef, input, signal } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';

/**
 * A switch between two things that are both named on it, as a control of a form.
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
export class SlideToggleButtonComponent implements ControlValueAccessor {
  readonly ariaLabel = input('');

  protected readonly isOn = signal(false);
  protected readonly isDisabled = signal(false);
  protected onTouched?: () => void;
  private onChange?: (isOn: boolean) => void;

  writeValue(isOn: boolean | null): void {
    this.isOn.set(!!isOn);
  }

  registerOnChange(onChange: (isOn: boolean) => void): void {
    this.onChange = onChange;
  }

  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  setDisabledState(isDisabled: boolean): void {
    this.isDisabled.set(isDisabled);
  }

  protected toggle(): void {
    this.isOn.update((isOn) => !isOn);
    this.onChange?.(this.isOn());
  }
}
