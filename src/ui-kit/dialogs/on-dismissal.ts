import type { MatDialogRef } from '@angular/material/dialog';
import { exhaustMap, filter, merge, takeUntil } from 'rxjs';
import { screenChanges } from './screen-changes';

/**
 * Calls `leave` when the user wants to close a dialog, by Escape, a click outside or a change of the screen below it, so that a form can
 * ask before changes are lost. The dialog has to be opened with `closeOnNavigation: false`. Called in an injection context.
 */
export function onDismissal(
  dialog: MatDialogRef<unknown>,
  leave: () => Promise<void>,
  { byClickOutside = (): boolean => true, byEscape = (): boolean => true } = {},
): void {
  dialog.disableClose = true;
  const escape = dialog.keydownEvents().pipe(filter(({ key, defaultPrevented }) => byEscape() && key === 'Escape' && !defaultPrevented));
  // A double click on the opening button must not close the form.
  const outside = dialog.backdropClick().pipe(filter(({ detail }) => byClickOutside() && detail < 2));
  merge(outside, escape).subscribe(() => void leave());
  screenChanges().pipe(exhaustMap(leave), takeUntil(dialog.beforeClosed())).subscribe();
}
