/*
 * Polls a fake backend under fake timers, and checks what progress emits, that it ends and that it
 * then asks no more.
 */
import { TestBed } from '@angular/core/testing';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { defer, of } from 'rxjs';
import { announcementApi } from './announcement.api';
import { OrgAnnouncementService } from './org-announcement.service';

it('follows an announcement until everybody has it, also after a failure', () => {
  vi.useFakeTimers();
  const progress = (numSent: number, isComplete = false) => ({ success: true, progress: { numSent, isComplete } });
  const answers = [progress(0), { success: false }, progress(40), progress(70, true), progress(99, true)];
  // The method calls post once and repeat subscribes again to its result, so defer is needed to
  // take a new answer each time.
  const post = vi.fn(() => defer(() => of(answers.shift())));
  TestBed.configureTestingModule({ providers: [{ provide: HttpApiCallService, useValue: { post } }] });
  const [seen, end] = [[] as number[], vi.fn()];
  TestBed.inject(OrgAnnouncementService)
    .progress('expo', 'a1')
    .subscribe({ next: ({ numSent }) => seen.push(numSent), complete: end });
  expect(seen).toEqual([0]);
  vi.advanceTimersByTime(60_000);
  // The failure after 2 s emits nothing, 40 comes after 4 s and the final 70 after 6 s. The answer
  // with 99 stays unused.
  expect([seen, end.mock.calls.length, answers.length]).toEqual([[0, 40, 70], 1, 1]);
  expect(post).toHaveBeenCalledWith(announcementApi.progress, { orgId: 'expo', blurbId: 'a1' });
  vi.useRealTimers();
});
