import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { InboxListComponent } from '../list/inbox-list.component';
import { InboxPromptsService } from './inbox-prompts.service';

/** The user's chats on a phone. */
@Component({
  selector: 'kiv-inbox-lib-mobile-inbox-list-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [InboxListComponent],
  template: '<kiv-inbox-lib-inbox-list />',
  styles: `
    kiv-inbox-lib-inbox-list {
      height: 100%;
      background: var(--mv-sheet);
    }
  `,
})
export class MobileInboxListViewComponent {
  constructor() {
    void inject(InboxPromptsService).ask();
  }
}
