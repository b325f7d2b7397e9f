/*
 * Finds the card of the person on the other side of a chat, and opens the menu about that person.
 * The chat id comes in through `params`, and its type decides whether the lookup goes by account
 * or by profile. The resulting card id goes out through `view` and returns in the event that
 * `handle` takes.
 */
import { inject, Injectable } from '@angular/core';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { WidgetParams } from '@core/view-model/widget-params';
import { type CardId, CardIdService } from '@features/participants/shared/card-id.service';
import { ParticipantMenuService } from '@features/participants/shared/detail/participant-menu.service';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import { type Observable, of, switchMap } from 'rxjs';

/** The menu in the header of a phone. */
export interface InboxProfileEvent {
  readonly type: 'OPEN_PERSON_MENU';
  readonly cardId: CardId;
  readonly fullName: string;
}

/** The other person of a chat. */
@Injectable()
export class InboxProfileViewModel {
  private readonly login = inject(LoginService);
  private readonly cardIds = inject(CardIdService);
  private readonly menus = inject(ParticipantMenuService);
  private readonly inbox = inject(InboxLibRouteService);

  readonly params = new WidgetParams<{ readonly chatId?: ChatId }>();
  /** Undefined until it is known; false if there is none, or they have no profile. */
  readonly view: Observable<CardId | false | undefined> = this.params.select('chatId').pipe(
    switchMap((chatId) => {
      // The chat id is given the user's own id and answers with the other one. `switchMap` drops
      // the lookup for an earlier chat, so a late answer cannot replace that of the current one.
      if (chatId?.chatType === ChatType.PAIR) return this.cardIds.ofAccount(chatId.remoteId(this.login.accountId() ?? ''));
      if (chatId?.chatType === ChatType.PROFILE) return this.cardIds.ofProfile(chatId.remoteProfileId(this.login.profileId() ?? ''));
      // A group, or no chat at all, has no single other person. False says that this is settled,
      // where undefined would mean that the answer is still to come.
      return of(false as const);
    }),
  );

  handle({ cardId, fullName }: InboxProfileEvent): void {
    // A plain string is the profile id itself, so 'p1' becomes { profileId: 'p1' }. An object
    // contains the profile id, and is also passed on whole as `orgProfileId`.
    const ids = typeof cardId === 'string' ? { profileId: cardId } : { profileId: cardId.profileId, orgProfileId: cardId };
    this.menus.open(document.body, { ...ids, fullName }, () => this.inbox.gotoList());
  }
}
