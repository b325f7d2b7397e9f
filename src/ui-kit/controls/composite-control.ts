import { type AfterViewInit, Directive, forwardRef, inject, Injector, type Provider, signal, type Type, viewChildren } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import {
  type ControlValueAccessor,
  NG_VALIDATORS,
  NG_VALUE_ACCESSOR,
  NgControl,
  NgModel,
  type ValidationErrors,
  type Validator,
} from '@angular/forms';
import { ValueAccessor, whenTouched } from './value-accessor';
import { showErrors } from '../segmented-form/form-errors';
import { distinctUntilChanged, map, merge, startWith, switchMap } from 'rxjs';

/**
 * The base class of form controls that edit an object by several fields, each with `ngModel`. Such a control is invalid while one of its
 * fields is, and shows their errors when it is marked as touched.
 */
@Directive({ host: { '[inert]': 'isDisabled()' } })
export abstract class CompositeControl<T extends object> extends ValueAccessor<T> implements Validator, AfterViewInit {
  /** Undefined until the form sets it. */
  protected readonly value = signal<T | undefined>(undefined);
  private readonly fields = viewChildren(NgModel);
  private readonly injector = inject(Injector);

  constructor() {
    super();
    toObservable(this.fields)
      .pipe(
        switchMap((fields) => merge(...fields.map(({ control }) => control.statusChanges)).pipe(startWith(undefined))),
        map(() => this.isInvalid()),
        distinctUntilChanged(),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        // What was typed may be no value yet, but would be lost.
        if (this.fields().some(({ invalid, dirty }) => invalid && dirty)) this.injector.get(NgControl).control?.markAsDirty();
        this.onValidatorChange?.();
      });
  }

  ngAfterViewInit(): void {
    whenTouched(this.injector).subscribe(() => {
      for (const { control } of this.fields()) showErrors(control);
      // So that the next attempt to save also marks fields that were added meanwhile.
      this.injector.get(NgControl).control?.markAsUntouched({ onlySelf: true });
    });
  }

  writeValue(value: T | null): void {
    this.value.set(value ?? undefined);
  }

  validate(): ValidationErrors | null {
    return this.isInvalid() ? { invalidFields: true } : null;
  }

  protected change(changes: Partial<T>): void {
    this.replace({ ...this.value()!, ...changes });
  }

  protected replace(value: T): void {
    this.value.set(value);
    this.onChange?.(value);
  }

  private isInvalid(): boolean {
    return this.fields().some(({ invalid }) => invalid);
  }
}

export function provideComposite(component: () => Type<ControlValueAccessor & Validator>): Provider[] {
  const useExisting = forwardRef(component);
  return [
    { provide: NG_VALUE_ACCESSOR, useExisting, multi: true },
    { provide: NG_VALIDATORS, useExisting, multi: true },
  ];
}
