/*
 * Joins the two ids of the route into one ChatBlurbId and gives it to the view of the found
 * message, or shows the notice of an unavailable chat when there is none. The id is a signal that
 * follows the route, so when another message is named while this screen stays, the inner view gets
 * a new input and is not built anew.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ChatBlurbId } from '@core/ids/chat-id';
import { chatIdOf } from '@core/ids/chat-id-of';
import { InboxLibRouteService, inboxScreens } from '@navigation/screens/inbox-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { map } from 'rxjs';
import { UnavailableChatComponent } from '../chat/unavailable-chat.component';
import { FoundMessageComponent } from '../search/found-message.component';

/** The screen of a found message on a phone. */
@Component({
  selector: 'kiv-inbox-lib-mobile-found-message',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FoundMessageComponent, UnavailableChatComponent],
  template: `
    @if (found(); as found) {
      <kiv-inbox-lib-inbox-search-view isPhone [chatBlurbId]="found" />
    } @else {
      <kiv-inbox-lib-unavailable-chat (back)="routes.gotoList()" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
      background: var(--mv-sheet);
    }

    kiv-inbox-lib-inbox-search-view {
      flex: 1;
    }
  `,
})
export class MobileFoundMessageComponent {
  /**
   * Not private, because the template calls gotoList() when the user goes back from the notice.
   */
  protected readonly routes = inject(InboxLibRouteService);
  /** Undefined if the URL names no chat. */
  protected readonly found = toSignal(
    injectScreen(inboxScreens.search).changes.pipe(
      map(({ chatId, blurbId }) => {
        const chat = chatIdOf(chatId);
        // The check keeps make() from being called without a chat. The missing chat is then the
        // result itself, which leads the template to its other branch.
        return chat && ChatBlurbId.make(chat, blurbId);
      }),
    ),
  );
}
