import { inject, Injectable } from '@angular/core';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import { AccountService } from '@repositories/account/account.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { map, type Observable } from 'rxjs';

export interface InboxPopupView {
  /** The user prefers chats that fill the screen to windows over it. Undefined until it is known. */
  readonly isFullScreen?: boolean;
  /** The user prefers the inbox's own page to this panel. */
  readonly isPage: boolean;
}

export type InboxPopupEvent = { readonly type: 'OPEN_INBOX' } | { readonly type: 'SET_FULL_SCREEN'; readonly isFullScreen: boolean };

/** The user's chats in a panel of the header. */
@Injectable()
export class InboxPopupViewModel {
  private readonly accounts = inject(AccountService);
  private readonly routes = inject(InboxLibRouteService);
  private readonly errors = inject(ErrorNotificationService);

  readonly view: Observable<InboxPopupView> = this.accounts.account.pipe(
    map((account) => ({
      isFullScreen: account && !account.chatConfig.preferWindowChat,
      isPage: account?.chatConfig.preferPopupInbox === false,
    })),
  );

  async handle(event: InboxPopupEvent): Promise<void> {
    switch (event.type) {
      case 'OPEN_INBOX':
        return this.routes.gotoRedirect();
      case 'SET_FULL_SCREEN':
        await this.errors.follow(this.accounts.update({ chatConfig: { preferWindowChat: !event.isFullScreen } }));
    }
  }
}
