/*
 * Runs the check-in of single people from the request to the popup on the page. Only the HTTP
 * service is replaced; `come` queues its answer, starts a check-in and lets a little time pass.
 * The tests then read the titles of the open popups from the document and press their buttons.
 * Time is faked, so delays and the closing of popups happen only when a test advances the clock.
 */
import { TestBed } from '@angular/core/testing';
import { OrgEventId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { delay, of } from 'rxjs';
import { AttendeeCheckInService } from './attendee-check-in.service';

const orgEventId = OrgEventId.make('expo', 'talk');
const post = vi.fn();
const popups = () => [...document.querySelectorAll('kiv-check-in-lib-popup')].map((it) => it.querySelector('h2')?.textContent);
/**
 * Looks for the exact label, and fails if no button has it.
 */
const press = (name: string) => [...document.querySelectorAll('button')].find((it) => it.textContent?.trim() === name)!.click();

/** Comes to the door; the backend answers after `wait` milliseconds. */
async function come(profileId: string, resolution: string, wait = 0, chosenName?: string): Promise<void> {
  const answer = of({ success: true, resolution, profile: { profileId, mtime: 1, firstName: profileId } });
  post.mockReturnValueOnce(wait ? answer.pipe(delay(wait)) : answer);
  // Not awaited, because after a refusal the promise resolves only when the organiser has decided,
  // which happens later in the test.
  void TestBed.inject(AttendeeCheckInService).checkIn({ orgEventId, profileId }, chosenName);
  await vi.advanceTimersByTimeAsync(50);
}

beforeEach(() => {
  vi.useFakeTimers();
  // Also drops answers that an earlier test queued but did not use.
  post.mockReset();
  TestBed.configureTestingModule({ providers: [provideIcons(), { provide: HttpApiCallService, useValue: { post } }] });
});
afterEach(() => void vi.useRealTimers());

it('lets somebody in whom the organiser wants to have in', async () => {
  await come('ann', 'OVER_CAPACITY');
  // Has to be queued before the button is pressed, as that sends the second request.
  post.mockReturnValueOnce(of({ success: true, resolution: 'CHECKED_IN', profile: { profileId: 'ann', mtime: 1 } }));
  press('Check in anyway');
  await vi.advanceTimersByTimeAsync(50);
  expect(popups()).toEqual(['Success']);
  expect(post.mock.calls.map(([, request]) => request)).toEqual([
    { orgId: 'expo', eventId: 'talk', profileId: 'ann', force: false },
    { orgId: 'expo', eventId: 'talk', profileId: 'ann', force: true },
  ]);
});

it('shows one result at a time, and overrules none that was replaced or dismissed', async () => {
  await come('ann', 'WAITLISTED');
  await come('bo', 'NOT_ENROLLED');
  expect(popups()).toEqual(['Not registered']);
  press('Stand by');
  await vi.advanceTimersByTimeAsync(50);
  expect(popups()).toEqual([]);
  // One request for each person: neither the replaced popup nor the dismissed one led to a forced
  // check-in.
  expect(post).toHaveBeenCalledTimes(2);
});

it.each([
  ['sooner', 2_000, []],
  ['later', 5_000, ['Checking in']],
])('never shows the answer for somebody after the next one has come, though that one is answered %s', async (_, wait, meanwhile) => {
  // Counted from Bo's request, his answer is due at 3,000 ms. Cy comes at 50, so his is due at
  // 2,050 or 5,050. The first check is at 2,000 or 5,000, just before it; in the later case Bo's
  // answer has passed by then without being shown. The second check comes after both.
  await come('ann', 'CHECKED_IN');
  await come('bo', 'CHECKED_IN', 3_000);
  expect(popups()).toEqual([]);
  await come('cy', 'NOT_ENROLLED', wait);
  for (const [time, shown] of [
    [wait - 100, meanwhile],
    [5_000, ['Not registered']],
  ] as const) {
    await vi.advanceTimersByTimeAsync(time);
    expect(popups()).toEqual(shown);
  }
});

it('names who was chosen from a list also while the backend is slow', async () => {
  await come('ann', 'CHECKED_IN', 5_000, 'Ann Bell');
  await vi.advanceTimersByTimeAsync(3_000);
  expect(popups()).toEqual(['Checking in']);
  expect(document.querySelector('#check-in-details')?.textContent).toContain('Ann Bell');
});

it('closes only good news by itself, and not after a tap', async () => {
  await come('ann', 'CHECKED_IN');
  await vi.advanceTimersByTimeAsync(10_000);
  expect(popups()).toEqual([]);
  await come('ann', 'CHECKED_IN');
  // The tap keeps even a success open, until the next person's result replaces it.
  document.querySelector('h2')!.click();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(popups()).toEqual(['Success']);
  await come('bo', 'WAITLISTED');
  await vi.advanceTimersByTimeAsync(10_000);
  expect(popups()).toEqual(['On waitlist']);
});
