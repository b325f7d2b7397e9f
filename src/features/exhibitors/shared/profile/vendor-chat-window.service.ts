import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { exhibitorChat } from '@core/session/exhibitor-chat';
import { AccountJwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { SECOND } from '@core/time/time-units';
import { ChatWindowService } from '@features/chat/shared/windows/chat-window.service';
import type { VendorModel } from '@repositories/vendor/vendor.service';
import { distinctUntilChanged, finalize, map, type Observable, of, switchMap, tap, timer } from 'rxjs';

const DELAY = 2 * SECOND;

/** The chat between the user and an exhibitor. */
@Injectable({ providedIn: 'root' })
export class VendorChatWindowService {
  private readonly login = inject(LoginService);
  private readonly windows = inject(ChatWindowService);

  /** Undefined while nobody of the exhibitor can be reached, and for those who answer for it. */
  chatId(vendor: Pick<VendorModel, 'orgVendorId' | 'staff' | 'iAmAdmin' | 'quota'>, reachable: ReadonlySet<string>): ChatId | undefined {
    const { jwt } = this.login;
    const { orgVendorId, staff, iAmAdmin, quota } = vendor;
    const isOwn = iAmAdmin || (jwt instanceof AccountJwt && staff.includes(jwt.profileId));
    return !isOwn && quota.isVendorChatEnabled && staff.some((it) => reachable.has(it)) ? exhibitorChat(orgVendorId, jwt) : undefined;
  }

  open(chatId: ChatId): Promise<void> {
    return this.windows.open(chatId, true);
  }

  /**
   * While subscribed, shows the minimised window of the chat soon after there is one. A window in which nobody has written closes when the chat or the
   * subscription ends.
   */
  invite(chatIds: Observable<ChatId | undefined>): Observable<unknown> {
    let open: ChatId | undefined;
    const closeUnused = () => void (open && this.windows.closeIfEmpty(open));
    return chatIds.pipe(
      distinctUntilChanged(),
      switchMap((chatId) => (chatId ? timer(DELAY).pipe(map(() => chatId)) : of(undefined))),
      tap((chatId) => {
        closeUnused();
        open = chatId;
        if (chatId) void this.windows.invite(chatId);
      }),
      finalize(closeUnused),
    );
  }
}
