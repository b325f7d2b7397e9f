import type { AbstractControl } from '@angular/forms';
import { defer, distinctUntilChanged, filter, NEVER, type Observable, skip } from 'rxjs';

/** For the `doneLater` of a `UserAction` that saves a form: the record has what was typed, so that nothing in the form is unsaved any more. */
export function whenSaved(form: AbstractControl): Observable<unknown> {
  return defer(() => (form.dirty ? form.events.pipe(filter(() => form.pristine)) : NEVER));
}

/** The same for what has no form: the value is another one. */
export function whenChanged(value: Observable<unknown>): Observable<unknown> {
  return value.pipe(distinctUntilChanged(), skip(1));
}
