import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { InboxChatComponent } from '../chat/inbox-chat.component';
import { InboxListComponent } from '../list/inbox-list.component';
import { InboxLayoutViewModel } from './inbox-layout.view-model';

/** The inbox on a desktop: the list of chats, and beside it the open chat. It is kept when the user switches chats. */
@Component({
  selector: 'kiv-inbox-lib-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [InboxChatComponent, InboxListComponent],
  providers: [InboxLayoutViewModel],
  template: `
    <kiv-inbox-lib-inbox-list [selected]="view().chatId" />
    <section>
      @if (view().chatId; as chatId) {
        <kiv-inbox-lib-chat [chatId]="chatId" />
      } @else {
        <h1 i18n="@@screens.inbox">Inbox</h1>
      }
    </section>
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--mv-4);
      height: 100%;
      padding: var(--mv-4);
      box-sizing: border-box;
    }

    kiv-inbox-lib-inbox-list {
      width: 348px;
    }

    section {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-width: 0;
      border-radius: var(--mv-r-l);
      background: var(--mv-sheet);
      overflow: clip;
    }

    kiv-inbox-lib-chat {
      flex: 1;
      min-height: 0;
    }
  `,
})
export class InboxLayoutComponent {
  protected readonly view = toSignal(inject(InboxLayoutViewModel).view, { requireSync: true });
}
