import type { FormControl } from '@angular/forms';

/**
 * For fields without a record behind them: each is dirty only while it differs from what it began with, so that nobody is asked about text
 * that they have taken back.
 */
export function forgetUndone(...fields: readonly FormControl<string>[]): void {
  for (const field of fields) field.valueChanges.subscribe((text) => text === field.defaultValue && field.markAsPristine());
}
