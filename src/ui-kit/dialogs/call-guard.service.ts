import { inject, Injectable, Injector } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { firstValueFrom } from 'rxjs';

/** A call that the user is in. */
export interface OngoingCall {
  readonly chatId?: ChatId;
  /** It is a part of the screen, and ends with it. */
  readonly isOnScreen?: boolean;
}

/**
 * No press ends a running call without a question, but for the call's own button to leave it. Whatever ends one asks `mayEnd` first: another
 * call, and by `LeaveGuardService` also a page load, or another screen if the call is part of the screen.
 */
@Injectable({ providedIn: 'root' })
export class CallGuardService {
  private readonly injector = inject(Injector);
  private readonly calls = new Set<OngoingCall>();
  private answer?: Promise<boolean>;

  /** Returns a function for the end of the call. */
  begin(call: OngoingCall): () => void {
    this.calls.add(call);
    return () => void this.calls.delete(call);
  }

  get isInCall(): boolean {
    return this.calls.size > 0;
  }

  get isOnScreen(): boolean {
    return [...this.calls].some((it) => it.isOnScreen);
  }

  /**
   * Returns whether the user agrees, or has no call to lose. Whoever goes to the call of the same chat stays in it. `agreed` runs during the
   * click, for what browsers allow only then.
   */
  mayEnd({ goesTo, agreed }: { readonly goesTo?: ChatId; readonly agreed?: () => void } = {}): Promise<boolean> {
    const isLost = [...this.calls].some(({ chatId }) => !goesTo || chatId !== goesTo);
    if (!isLost) {
      agreed?.();
      return Promise.resolve(true);
    }
    return (this.answer ??= this.ask(agreed).finally(() => (this.answer = undefined)));
  }

  /** What ends the call on the screen from now on is meant to. */
  release(): void {
    for (const call of this.calls) if (call.isOnScreen) this.calls.delete(call);
  }

  private async ask(agreed?: () => void): Promise<boolean> {
    const { GenericDialogService } = await import('./generic-dialog.service');
    const question = this.injector.get(GenericDialogService).open({
      title: $localize`:@@phone_lib.leave.title:Leave the call?`,
      text: $localize`:@@phone_lib.leave.text:You are in a video call. If you continue, you leave it.`,
      cancelButton: { label: $localize`:@@phone_lib.leave.stay:Stay in the call` },
      submitButton: {
        label: $localize`:@@phone_lib.leave:Leave the call`,
        action: true,
        kind: 'danger',
        run: async () => agreed?.(),
      },
      clickOutsideToClose: true,
    });
    const isAgreed = (await firstValueFrom(question)) === true;
    if (isAgreed) this.release();
    return isAgreed;
  }
}
