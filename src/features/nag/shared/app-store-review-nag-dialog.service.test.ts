/*
 * Tests when the review dialog opens and what each answer leads to, with the real dialog in the
 * document and a fake phone shell. Time is faked, so the opening delay and the two seconds of
 * thanks pass without waiting.
 */
import { TestBed } from '@angular/core/testing';
import { MATERIAL_ANIMATIONS } from '@angular/material/core';
import { AppStartupCountAnalyticsService } from '@core/analytics/app-startup-count-analytics.service';
import { APP_CONFIG } from '@core/config/config.service';
import { fakePhoneShell } from '@core/phone-shell/phone-shell.testing';
import { AppStoreReviewNagDialogService } from './app-store-review-nag-dialog.service';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  // Answers are remembered between app starts, so one test's answer would otherwise decide the
  // next test.
  localStorage.clear();
});

const dialogs = () => document.querySelectorAll('[role=dialog]');

function setUp(isInShell = true) {
  const shell = fakePhoneShell();
  const place = isInShell ? shell.providers : [{ provide: APP_CONFIG, useValue: {} }];
  TestBed.configureTestingModule({ providers: [place, { provide: MATERIAL_ANIMATIONS, useValue: { animationsDisabled: true } }] });
  const service = TestBed.inject(AppStoreReviewNagDialogService);
  shell.ready();

  /** Adds `cold` app starts, then requests the dialog twice, as two screens would. */
  async function start(cold: number) {
    TestBed.inject(AppStartupCountAnalyticsService).increment({ cold });
    void service.maybeOpen(10);
    void service.maybeOpen(10);
    // Long enough for the delay of 10 ms that both calls wait for. The second call then finds the
    // count already marked as shown.
    await vi.advanceTimersByTimeAsync(100);
  }
  return { start, review: shell.appStore.requestReview };
}

/**
 * Clicks the first match in the document, so a plain 'button' is the No button.
 */
async function press(selector: string) {
  document.querySelector<HTMLElement>(selector)!.click();
  await vi.advanceTimersByTimeAsync(100);
}

it('thanks for a yes, and from then on leads to the store without asking', async () => {
  const { start, review } = setUp();
  // The dialog is due when the count plus one is a multiple of 20: 18 gives 19 and is too early,
  // one more start gives 20.
  await start(18);
  expect(dialogs()).toHaveLength(0);
  await start(1);
  expect(dialogs()).toHaveLength(1);

  await press('button:last-child');
  // A click beside the dialog during the thanks must neither close it nor change the answer.
  await press('.cdk-overlay-backdrop');
  expect(dialogs()[0]?.textContent).toContain('We are glad');
  await vi.advanceTimersByTimeAsync(2000);
  expect(review).toHaveBeenCalledTimes(1);

  // The count is now 39 and due again, but the stored yes skips the dialog and goes straight to
  // the review.
  await start(20);
  expect(dialogs()).toHaveLength(0);
  expect(review).toHaveBeenCalledTimes(2);
});

it.each([
  ['never again after a no', 'button', 0],
  ['again after no answer', '.cdk-overlay-backdrop', 1],
])('asks %s', async (_, answer, asked) => {
  const { start, review } = setUp();
  await start(19);
  await press(answer);
  expect(dialogs()).toHaveLength(0);
  await start(20);
  expect(dialogs()).toHaveLength(asked);
  expect(review).not.toHaveBeenCalled();
});

it('does not ask in a browser', async () => {
  await setUp(false).start(19);
  expect(dialogs()).toHaveLength(0);
});
