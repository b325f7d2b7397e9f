import { ChangeDetectionStrategy, Component } from '@angular/core';
import { InboxListComponent } from '../list/inbox-list.component';

/** The user's chats on a phone. */
@Component({
  selector: 'kiv-inbox-lib-mobile-inbox-list-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [InboxListComponent],
  template: `<kiv-inbox-lib-inbox-list />`,
  styles: `
    :host {
      display: flex;
      height: 100%;
    }

    kiv-inbox-lib-inbox-list {
      flex: 1;
    }
  `,
})
export class MobileInboxListViewComponent {}
