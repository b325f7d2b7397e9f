/*
 * Checks the order and the number of the two questions that InboxPromptsService asks, with mocks
 * in place of both services behind them and the first question held open until the test answers
 * it.
 */
import { TestBed } from '@angular/core/testing';
import { AppStoreReviewNagDialogService } from '@features/nag/shared/app-store-review-nag-dialog.service';
import { FirebasePushPermissionService } from '@navigation/notifications/firebase-push-permission.service';
import { InboxPromptsService } from './inbox-prompts.service';

it('asks for a review only when the user has answered about notifications, and both only once', async () => {
  const maybeOpen = vi.fn();
  let answer!: () => void;
  // The resolver reaches the outer variable only when this mock is called, so answer() has to come
  // after ask().
  const maybeRequestPushPermission = vi.fn(() => new Promise<void>((resolve) => (answer = resolve)));
  TestBed.configureTestingModule({
    providers: [
      { provide: FirebasePushPermissionService, useValue: { maybeRequestPushPermission } },
      { provide: AppStoreReviewNagDialogService, useValue: { maybeOpen } },
    ],
  });
  const prompts = TestBed.inject(InboxPromptsService);
  // Awaiting this call here would hang, as its answer comes further down.
  const asked = prompts.ask();
  // Returns at once, because the first call set its flag before it began to wait.
  await prompts.ask();
  expect(maybeOpen).not.toHaveBeenCalled();
  answer();
  await asked;
  expect([maybeRequestPushPermission.mock.calls.length, maybeOpen.mock.calls.length]).toEqual([1, 1]);
});
