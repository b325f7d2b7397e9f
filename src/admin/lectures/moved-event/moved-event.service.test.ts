import { TestBed } from '@angular/core/testing';
import { OrgEventId } from '@core/ids/org-ids';
import type { Mutation } from '@core/store/mutation';
import { StatusArray } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { ConfirmationDialogService } from '@ui-kit/dialogs/confirmation-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { type Observable, of, Subject } from 'rxjs';
import { DatedPartsService } from './dated-parts.service';
import { MovedEventService } from './moved-event.service';

/**
 * From 9 to 10 o'clock UTC on a day of May 2026, as months count from 0. In Berlin this is the
 * same day, so day numbers can be compared directly.
 */
const hour = (day: number) => TimedPeriod.fromDates(new Date(Date.UTC(2026, 4, day, 9)), new Date(Date.UTC(2026, 4, day, 10)));

const success: Mutation = { status: 'SUCCESS', model: undefined };
const networkingTimes = { page: 'PARTICIPANT_MEETINGS_SETTINGS', label: 'Networking times (2)' };
const event = { orgId: 'expo', timezone: 'Europe/Berlin' };

/** With a session on each of these days. The user agrees to each question. */
function setUp(...days: readonly number[]) {
  // Days remembered by one test must not turn up as left days in the next.
  localStorage.clear();
  const periods = new Map(days.map((day, i) => [OrgEventId.make('expo', `session${i}`), hour(day) as Period]));
  const update = vi.fn((id: OrgEventId, { period }: { period: ReturnType<TimedPeriod['toJson']> }): Observable<Mutation> => {
    periods.set(id, TimedPeriod.fromJson(period));
    return of(success);
  });
  // Reads the map at each call, not once, so that moved periods show up.
  const list = () =>
    of(
      new StatusArray(
        [...periods].map(([orgEventId, period]) => ({ orgEventId, period })),
        'COMPLETE',
      ),
    );
  const open = vi.fn(() => Promise.resolve());
  // Reports the networking times as long as any day is left behind, whichever day that is.
  const on = vi.fn((left: readonly Day[]) => Promise.resolve(left.length ? [networkingTimes] : []));
  // Makes a new service over the same sessions and the same browser storage, as after a reload of
  // the page.
  const start = () => {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        { provide: ConfirmationDialogService, useValue: { open } },
        { provide: CurrentTimeFacade, useValue: { now: hour(18).end } },
        { provide: ErrorNotificationService, useValue: { showErrorPopup: () => undefined } },
        { provide: EventLectureService, useValue: { list, update, lectureModelArray: () => of([]) } },
        { provide: DatedPartsService, useValue: { on } },
      ],
    });
    return TestBed.inject(MovedEventService);
  };
  return { start, service: start(), periods, update, open, on };
}

it('takes the sessions to the right days also if these are corrected while they still move, and names those that are over', async () => {
  const { service, periods, update, open } = setUp(18, 18);
  const first = new Subject<Mutation>();
  // Moves the first session to the 25th but holds back the answer, so that the run is still busy
  // when the days change again.
  update.mockImplementationOnce((id, { period }) => {
    periods.set(id, TimedPeriod.fromJson(period));
    return first;
  });
  service.follow(event, [hour(18)], [hour(25)]);
  await vi.waitFor(() => expect(update).toHaveBeenCalledOnce());
  // The same day, only entered as a whole one. Every shift is 0, so this must not stop the run.
  service.follow(event, [hour(25)], [AllDayPeriod.fromDays(new Day(2026, 4, 25))]);
  expect(service.progress()?.isStopping).toBeFalsy();
  // The first session is already on the 25th and needs 1 more day. The second still starts on the
  // 18th and is 7 days behind, so it needs 7 + 1 = 8. Both end up on the 26th.
  service.follow(event, [hour(25)], [hour(26)]);
  first.next(success);
  first.complete();
  await vi.waitFor(() => expect([...periods.values()]).toEqual([hour(26), hour(26)]));
  // Only the second session still lies on the 18th when this is asked, so one of the two is over.
  expect(open).toHaveBeenLastCalledWith(expect.objectContaining({ text: expect.stringMatching(/move: 2\..*\n\nAlready over: 1\./) }));
  await vi.waitFor(() => expect(service.report('expo')?.text).toMatch(/^Moved to the new days: 2 of 2/));
});

it('says what is still on a day that was put off, until nothing is, and takes its sessions to the new date', async () => {
  const { start, service, periods, open, on } = setUp(18, 20);
  // Two days become one and none is added, so there is no date to offer and no question, just the
  // report.
  service.follow(event, [hour(18), hour(20)], [hour(18)]);
  const report = { text: 'Still on days that the event no longer has:', links: [networkingTimes] };
  await vi.waitFor(() => expect(service.report('expo')).toMatchObject(report));
  expect([open.mock.calls, service.report('summit')]).toEqual([[], undefined]);

  const later = start();
  await later.count('expo');
  expect(later.report('expo')).toMatchObject(report);
  // The 20th is known from storage alone. It is paired with the added 27th, while the session on
  // the 18th stays.
  later.follow(event, [hour(18)], [hour(18), hour(27)]);
  await vi.waitFor(() => expect([...periods.values()]).toEqual([hour(18), hour(27)]));
  await vi.waitFor(() => expect(later.report('expo')).toMatchObject({ ...report, text: `Moved to the new days: 1 of 1. ${report.text}` }));
  on.mockResolvedValue([]);
  await later.count('expo');
  expect(later.report('expo')).toMatchObject({ text: 'Moved to the new days: 1 of 1' });
});

it.each([
  { name: 'given up for the old one', between: [hour(11), hour(19)] },
  { name: 'removed', between: [hour(11)] },
])('offers to move the sessions again after that has failed, if the new day is $name and then chosen once more', async ({ between }) => {
  const { service, periods, update, open } = setUp(19);
  const moved = [hour(11), hour(20)];
  // Only the first attempt fails, which leaves the session on the 19th.
  update.mockReturnValueOnce(of({ status: 'ERROR', message: 'Please retry' }));
  service.follow(event, [hour(11), hour(19)], moved);
  await vi.waitFor(() => expect(service.report('expo')?.text).toMatch(/^Moved to the new days: 0 of 1/));
  service.follow(event, moved, between);
  service.follow(event, between, moved);
  await vi.waitFor(() => expect([...periods.values()]).toEqual([hour(20)]));
  // Once for the failed attempt and once for the last change. The change in between has nothing to
  // move and asks nothing.
  expect(open).toHaveBeenCalledTimes(2);
});
