import { DestroyRef, Directive, type Injector, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type ControlEvent, type ControlValueAccessor, NgControl, PristineChangeEvent, TouchedChangeEvent } from '@angular/forms';
import { EMPTY, filter, type Observable } from 'rxjs';

/** The base class of form controls. A component extends it, implements `writeValue`, and provides itself as `NG_VALUE_ACCESSOR`. */
@Directive()
export abstract class ValueAccessor<T> implements ControlValueAccessor {
  protected readonly isDisabled = signal(false);
  /** Tells the form what the user has changed. */
  protected onChange?: (value: T) => void;
  /** Marks the control as touched. */
  protected onTouched?: () => void;
  /** Of a control that is its own validator: asks the form to validate it again. */
  protected onValidatorChange?: () => void;

  /** Shows the value that the form sets. */
  abstract writeValue(value: T | null): void;

  registerOnChange(onChange: (value: T) => void): void {
    this.onChange = onChange;
  }

  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  registerOnValidatorChange(onValidatorChange: () => void): void {
    this.onValidatorChange = onValidatorChange;
  }

  setDisabledState(isDisabled: boolean): void {
    this.isDisabled.set(isDisabled);
  }
}

/**
 * Emits when the component's form control is marked as touched, as happens when an invalid form is submitted to show all errors. Works
 * from `ngAfterViewInit` on, until the component is destroyed.
 */
export function whenTouched(component: Injector): Observable<unknown> {
  return eventsOf(component).pipe(filter((event) => event instanceof TouchedChangeEvent && event.touched));
}

/** Emits when the component's form control has nothing unsaved any more, in the same way. */
export function whenPristine(component: Injector): Observable<unknown> {
  return eventsOf(component).pipe(filter((event) => event instanceof PristineChangeEvent && event.pristine));
}

function eventsOf(component: Injector): Observable<ControlEvent> {
  const events: Observable<ControlEvent> = component.get(NgControl, null)?.control?.events ?? EMPTY;
  return events.pipe(takeUntilDestroyed(component.get(DestroyRef)));
}
