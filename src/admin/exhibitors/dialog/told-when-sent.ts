/*
 * Passes every state of a mutation on unchanged, and at SUCCESS shows a toast whose recipient text
 * the caller derives from the returned model.
 */
import type { Mutation } from '@core/store/mutation';
import type { ToastService } from '@ui-kit/toasts/toast.service';
import { type MonoTypeOperatorFunction, tap } from 'rxjs';

/** Says to whom an e-mail has gone. */
export function toldWhenSent<M>(toasts: ToastService, to: (sent: M) => string): MonoTypeOperatorFunction<Mutation<M>> {
  return tap((sending) => {
    if (sending.status === 'SUCCESS') void toasts.simple($localize`:@@org_admin.vendor_form.sent:Sent to ${to(sending.model)}:recipients:`);
  });
}
