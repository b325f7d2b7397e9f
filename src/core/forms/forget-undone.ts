import type { AbstractControl, FormControl } from '@angular/forms';

/**
 * For fields without a record behind them: each is dirty only while it differs from what it began with, so that nobody is asked about text
 * that they have taken back.
 */
export function forgetUndone(...fields: readonly FormControl<string>[]): void {
  for (const field of fields) field.valueChanges.subscribe((text) => text === field.defaultValue && field.markAsPristine());
}

/** Password managers fill in an address unasked, by events of their own. To be called after the control has taken it. */
export function forgetFilledIn(control: AbstractControl, { isTrusted }: Event): void {
  if (!isTrusted) control.markAsPristine();
}
