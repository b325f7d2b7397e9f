import {
  afterRenderEffect,
  type AfterViewInit,
  ChangeDetectorRef,
  Directive,
  inject,
  Injector,
  linkedSignal,
  type Signal,
  signal,
  untracked,
} from '@angular/core';
import type { ValidationErrors, Validator } from '@angular/forms';
import { ValueAccessor, whenTouched } from '../controls/value-accessor';

/**
 * The base class of form controls that upload files. They have the error `uploadInProgress` until all files are stored or removed. Provide them
 * also as `NG_VALIDATORS`.
 */
@Directive()
export abstract class UploadControl<T> extends ValueAccessor<T> implements Validator, AfterViewInit {
  /** Whether the form lacks a file that the user wants in it. */
  protected abstract readonly isIncomplete: Signal<boolean>;

  private readonly injector = inject(Injector);
  /** The user has tried to save the form. */
  private readonly isAwaited = signal(false);
  /** Tells those who have tried to save too early when the files are there. The form may have other errors. */
  protected readonly saveHint = linkedSignal<boolean, string | undefined>({
    source: () => this.isAwaited() && this.isIncomplete(),
    computation: (mustWait, before) => {
      if (mustWait) return $localize`:@@edit_product_lib.uploading:You can save as soon as the files are uploaded.`;
      return before?.value && $localize`:@@file_lib.all_uploaded:All files are uploaded.`;
    },
  });

  constructor() {
    super();
    const form = inject(ChangeDetectorRef);
    let wasIncomplete = false;
    // After rendering, because the form's own buttons depend on it, and were drawn before this control.
    afterRenderEffect(() => {
      const isIncomplete = this.isIncomplete();
      if (isIncomplete === wasIncomplete) return;
      wasIncomplete = isIncomplete;
      this.onValidatorChange?.();
      form.markForCheck();
    });
  }

  ngAfterViewInit(): void {
    whenTouched(this.injector).subscribe(() => this.isAwaited.set(true));
  }

  /** Also after a save. */
  writeValue(value: T | null): void {
    this.show(value);
    if (!untracked(this.isIncomplete)) this.saveHint.set(undefined);
  }

  validate(): ValidationErrors | null {
    // Hosts also write values in effects, which must not run again with each upload.
    return untracked(this.isIncomplete) ? { uploadInProgress: true } : null;
  }

  /** Takes the value that the form sets. */
  protected abstract show(value: T | null): void;
}
