import { inject, Injectable } from '@angular/core';
import { ChatWindowService } from '@features/chat/shared/windows/chat-window.service';
import { type PhoneModel, PhoneService } from '@repositories/phone/phone.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { filter, first, firstValueFrom, map } from 'rxjs';
import type { CallEnd } from '../overlay-state';
import { CallerService } from './caller.service';

/** Says how a call has ended without the user's doing. */
@Injectable({ providedIn: 'root' })
export class CallNoticeService {
  private readonly toasts = inject(ToastService);
  private readonly callers = inject(CallerService);
  private readonly chats = inject(ChatWindowService);
  private readonly phones = inject(PhoneService);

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

  /** Stays until the user has seen it, or talks to them. */
  private async showMissed(phone: PhoneModel): Promise<void> {
    const caller = this.callers.caller(phone).pipe(
      map(({ name }) => name),
      first((name) => !!name),
    );
    const text = $localize`:@@phone_lib.end.missed:Missed call from ${await firstValueFrom(caller)}:NAME:`;
    const isTalking = this.phones.entered.pipe(filter((it) => it?.chatId === phone.chatId));
    const toast = this.toasts.confirm(text, $localize`:@@phone_lib.end.open_chat:Open chat`, isTalking);
    // The same notice may be on screen already.
    const result = await toast.catch(() => undefined);
    if (result?.dismissedByAction) await this.chats.open(phone.chatId, false);
  }
}
