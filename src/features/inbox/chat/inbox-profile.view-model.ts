import { inject, Injectable } from '@angular/core';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { WidgetParams } from '@core/view-model/widget-params';
import { type CardId, CardIdService } from '@features/participants/shared/card-id.service';
import { type Observable, of, switchMap } from 'rxjs';

/** The other person of a chat. */
@Injectable()
export class InboxProfileViewModel {
  private readonly login = inject(LoginService);
  private readonly cardIds = inject(CardIdService);

  readonly params = new WidgetParams<{ readonly chatId?: ChatId }>();
  /** Undefined until it is known; false if there is none, or they have no profile. */
  readonly view: Observable<CardId | false | undefined> = this.params.select('chatId').pipe(
    switchMap((chatId) => {
      if (chatId?.chatType === ChatType.PAIR) return this.cardIds.ofAccount(chatId.remoteId(this.login.accountId() ?? ''));
      if (chatId?.chatType === ChatType.PROFILE) return this.cardIds.ofProfile(chatId.remoteProfileId(this.login.profileId() ?? ''));
      return of(false as const);
    }),
  );
}
