import { DestroyRef, inject } from '@angular/core';
import { type Refusal, refusalWords } from '@core/requests/refusal';
import { ErrorNotificationService } from './error-notification.service';

/**
 * The `refused` of a `UserAction` in a form that the user can close before the backend has answered. A popup then says what the form would
 * have said. `unsure` is the text when nobody knows whether it was done. Needs an injection context.
 */
export function formRefusal(textOf: (refusal: Refusal) => string = refusalWords, unsure?: string): (refusal: Refusal) => string {
  const [errors, destroyRef] = [inject(ErrorNotificationService), inject(DestroyRef)];
  return (refusal) => {
    const text = (refusal.isUncertain && unsure) || textOf(refusal);
    if (destroyRef.destroyed) void errors.showErrorPopup(text);
    return text;
  };
}
