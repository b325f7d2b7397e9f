import { DestroyRef, inject } from '@angular/core';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import type { ReplyExtras } from '@core/requests/call';
import { ErrorNotificationService } from './error-notification.service';

export interface Refusal {
  readonly reason?: string;
  readonly message?: string;
  readonly extra?: ReplyExtras['extra'];
  readonly isUncertain?: true;
}

/**
 * The `refused` of a `UserAction` in a form that the user can close before the backend has answered. A popup then says what the form would
 * have said. `unsure` is the text when nobody knows whether it was done. Needs an injection context.
 */
export function formRefusal(textOf: (refusal: Refusal) => string = linkErrorText, unsure?: string): (refusal: Refusal) => string {
  const [errors, destroyRef] = [inject(ErrorNotificationService), inject(DestroyRef)];
  return (refusal) => {
    const text = (refusal.isUncertain && unsure) || textOf(refusal);
    if (destroyRef.destroyed) void errors.showErrorPopup(text);
    return text;
  };
}
