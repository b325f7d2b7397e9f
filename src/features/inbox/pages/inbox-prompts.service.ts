import { inject, Injectable } from '@angular/core';
import { AppStoreReviewNagDialogService } from '@features/nag/shared/app-store-review-nag-dialog.service';
import { FirebasePushPermissionService } from '@navigation/notifications/firebase-push-permission.service';

const REVIEW_DELAY = 2000;

/** Asks users of the phone app for the push permission, and then for a review: who reads chats has a use for both questions. */
@Injectable({ providedIn: 'root' })
export class InboxPromptsService {
  private readonly permission = inject(FirebasePushPermissionService);
  private readonly review = inject(AppStoreReviewNagDialogService);
  private hasAsked = false;

  /** Does so at the first visit of the inbox, and not again before the next start of the app. */
  async ask(): Promise<void> {
    if (this.hasAsked) return;
    this.hasAsked = true;
    await this.permission.maybeRequestPushPermission();
    await this.review.maybeOpen(REVIEW_DELAY);
  }
}
