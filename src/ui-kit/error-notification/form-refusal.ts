import { DestroyRef, inject } from '@angular/core';
import { namesScreen } from '@core/leaving/left-screen';
import { type Refusal, refusalWords } from '@core/requests/refusal';
import { ErrorNotificationService } from './error-notification.service';

/**
 * The `refused` of a `UserAction` in a form that the user can close before the backend has answered. A popup then says what the form would
 * have said, and on which screen, if the user has left that. `unsure` is the text when nobody knows whether it was done. Needs an injection context.
 */
export function formRefusal(textOf: (refusal: Refusal) => string = refusalWords, unsure?: string): (refusal: Refusal) => string {
  const [errors, destroyRef] = [inject(ErrorNotificationService), inject(DestroyRef)];
  let named = (text: string) => text;
  let told: string | undefined;
  destroyRef.onDestroy(() => (named = namesScreen(true)));
  return (refusal) => {
    const text = (refusal.isUncertain && unsure) || textOf(refusal);
    if (destroyRef.destroyed && text !== told) void errors.showErrorPopup(named((told = text)));
    return text;
  };
}
