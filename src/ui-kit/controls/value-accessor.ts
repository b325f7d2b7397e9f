import { DestroyRef, Directive, Injector, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ControlValueAccessor, NgControl, TouchedChangeEvent } from '@angular/forms';
import { EMPTY, filter, Observable } from 'rxjs';

/** What every control of a form has to do. A component extends it, writes its value, and provides itself as `NG_VALUE_ACCESSOR`. */
@Directive()
export abstract class ValueAccessor<T> implements ControlValueAccessor {
  protected readonly isDisabled = signal(false);
  /** Tells the form what the user has changed. */
  protected onChange?: (value: T) => void;
  /** Tells the form that the user was here. */
  protected onTouched?: () => void;

  /** Shows what the form sets. */
  abstract writeValue(value: T | null): void;

  registerOnChange(onChange: (value: T) => void): void {
    this.onChange = onChange;
  }

  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  setDisabledState(isDisabled: boolean): void {
    this.isDisabled.set(isDisabled);
  }
}

/**
 * Emits when the form marks the control of a component as touched, as a form does that cannot be sent: then all errors show.
 * Works from `ngAfterViewInit` on, until the component is destroyed.
 */
export function whenTouched(component: Injector): Observable<unknown> {
  const events = component.get(NgControl).control?.events ?? EMPTY;
  return events.pipe(
    filter((event) => event instanceof TouchedChangeEvent && event.touched),
    takeUntilDestroyed(component.get(DestroyRef)),
  );
}
