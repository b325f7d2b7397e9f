import { DestroyRef, inject } from '@angular/core';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { ErrorNotificationService } from './error-notification.service';

export interface Refusal {
  readonly reason?: string;
  readonly message?: string;
}

/**
 * The `refused` of a `UserAction` in a form that the user can close before the backend has answered. A popup then says what the form would
 * have said. Needs an injection context.
 */
export function formRefusal(textOf: (refusal: Refusal) => string = linkErrorText): (refusal: Refusal) => string {
  const [errors, destroyRef] = [inject(ErrorNotificationService), inject(DestroyRef)];
  return (refusal) => {
    const text = textOf(refusal);
    if (destroyRef.destroyed) void errors.showErrorPopup(text);
    return text;
  };
}
