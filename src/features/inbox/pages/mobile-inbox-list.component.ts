import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AppStoreReviewNagDialogService } from '@features/nag/shared/app-store-review-nag-dialog.service';
import { FirebasePushPermissionService } from '@navigation/notifications/firebase-push-permission.service';
import { InboxListComponent } from '../list/inbox-list.component';

const REVIEW_DELAY = 2000;

/** The user's chats on a phone. Who reads chats has a use for notifications, and an opinion about the app, so both are asked for here. */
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
    const review = inject(AppStoreReviewNagDialogService);
    void inject(FirebasePushPermissionService)
      .maybeRequestPushPermission()
      .then(() => review.maybeOpen(REVIEW_DELAY));
  }
}
