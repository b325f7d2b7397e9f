import { inject, Injectable } from '@angular/core';
import { SECOND } from '@core/time/time-units';
import { chatCallLabel } from '@features/chat/shared/actions/chat-call-status';
import { ChatWindowService } from '@features/chat/shared/windows/chat-window.service';
import { type PhoneModel, PhoneService, PhoneState } from '@repositories/phone/phone.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { delay, filter, first, firstValueFrom, fromEvent, map, merge, take } from 'rxjs';
import type { CallEnd } from '../overlay-state';
import { LazyPhoneCallService } from '../shared/lazy-phone-call.service';
import { CallerService } from './caller.service';

/** How long a notice stays once the user is there. */
const READING = 10 * SECOND;

/** Says how a call has ended without the user's doing. */
@Injectable({ providedIn: 'root' })
export class CallNoticeService {
  private readonly toasts = inject(ToastService);
  private readonly callers = inject(CallerService);
  private readonly chats = inject(ChatWindowService);
  private readonly phones = inject(PhoneService);
  private readonly calls = inject(LazyPhoneCallService);

  show(end: CallEnd, phone: PhoneModel): void {
    switch (end) {
      case 'MISSED':
        return void this.showMissed(phone);
      case 'DECLINED':
        return void this.toasts.simple($localize`:@@phone_lib.end.declined:Your call was declined.`);
      case 'UNANSWERED':
        return void this.toasts.simple($localize`:@@phone_lib.end.unanswered:Nobody answered your call.`);
      case 'ENDED':
        return void this.toasts.simple($localize`:@@phone_lib.end.ended:The call has ended.`);
      case 'CLOSED':
        return void this.toasts.simple($localize`:@@phone_lib.end.closed:You can no longer take part in this call.`);
    }
  }

  /** For a call that the user was in. Stays until they are in a call again, or it is over. */
  async offerReturn(phoneId: string): Promise<void> {
    const isOver = this.phones.phone(phoneId, true).pipe(filter((it) => it?.phoneState !== PhoneState.IN_CALL));
    const text = $localize`:@@phone_lib.left:Your video call is still running.`;
    const toast = this.toasts.confirm(text, chatCallLabel('RUNNING'), merge(isOver, this.phones.entered.pipe(filter((it) => !!it))));
    const result = await toast.catch(() => undefined);
    if (result?.dismissedByAction) await this.calls.joinId(phoneId);
  }

  /** Stays until the user has seen it, or talks to them. */
  private async showMissed(phone: PhoneModel): Promise<void> {
    const caller = this.callers.caller(phone).pipe(
      map(({ name }) => name),
      first((name) => !!name),
    );
    const text = $localize`:@@phone_lib.end.missed:Missed call from ${await firstValueFrom(caller)}:NAME:`;
    const isTalking = this.phones.entered.pipe(filter((it) => it?.chatId === phone.chatId));
    const input = merge(...['pointerdown', 'keydown'].map((type) => fromEvent(document, type, { capture: true, passive: true })));
    const isSeen = input.pipe(take(1), delay(READING));
    const toast = this.toasts.confirm(text, $localize`:@@phone_lib.end.open_chat:Open chat`, merge(isTalking, isSeen));
    // The same notice may be on screen already.
    const result = await toast.catch(() => undefined);
    if (result?.dismissedByAction) await this.chats.open(phone.chatId, false);
  }
}
