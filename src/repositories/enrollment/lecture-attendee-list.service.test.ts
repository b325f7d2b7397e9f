/*
 * Checks how the attendee list of one session is paged, read again and changed, with the HTTP
 * service replaced by the mock `post`. Each test queues the backend's replies in the order in
 * which the services will request them, so an additional or missing request shifts the replies
 * that follow. `listen` subscribes with loading on, which consumes the first reply, and keeps the
 * newest list in the shared `list`. Most replies arrive synchronously, so expectations can
 * directly follow a call; time moves by fake timers.
 */
import { TestBed } from '@angular/core/testing';
import { OrgEventId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import type { Call } from '@core/requests/call';
import { settled } from '@core/requests/doubts';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { LoginService } from '@core/session/login.service';
import { MINUTE, SECOND } from '@core/time/time-units';
import { BehaviorSubject, isObservable, lastValueFrom, of, Subject } from 'rxjs';
import { type AttendeeList, LectureAttendeeListService } from './lecture-attendee-list.service';
import { type LectureCheckInCount, LectureCheckInService } from './lecture-check-in.service';

describe('the attendees of a session', () => {
  const id = OrgEventId.make('org', 'talk');
  const post = vi.fn();
  let attendees: LectureAttendeeListService;
  let list: AttendeeList | undefined;

  /** The backend counts ten people on site, of whom it lists a few, and five remote ones. */
  const page = (profileIds: readonly string[], cursor?: string) => ({
    success: true,
    enrollment: {
      enrolled: profileIds.map((profileId) => ({ profileId, isLocal: true })),
      count: 10,
      remoteCount: 5,
      hiddenCount: 6,
      capacity: null,
    },
    more: !!cursor,
    cursor,
  });
  const names = () => list?.array.map((it) => it.profileId).join();

  beforeEach(() => {
    // The clock must be faked before the first read, because a list is dated with it and is read
    // again on a tick only when older than 30 seconds.
    vi.useFakeTimers({ now: 10 * SECOND });
    post.mockReset();
    TestBed.configureTestingModule({
      providers: [
        {
          provide: HttpApiCallService,
          useValue: {
            post: (call: Call<object, object>, request: object) => {
              // A plain object becomes a reply that arrives and completes within the call. A test
              // that needs a pending answer queues a Subject, which is passed on as it is.
              const answer = post(call, request);
              return isObservable(answer) ? answer : of(answer);
            },
          },
        },
        { provide: OnlineFacade, useValue: { connectedAt: new BehaviorSubject(new Date()) } },
        { provide: LoginService, useValue: { profileId: () => 'me' } },
      ],
    });
    attendees = TestBed.inject(LectureAttendeeListService);
  });

  afterEach(() => vi.useRealTimers());

  const listen = () => attendees.list(id, true).subscribe((it) => (list = it));

  it('are counted with those who wait, on whatever page these are', async () => {
    for (const [cursor, waitlist] of [
      ['next', ['a']],
      [undefined, ['b', 'c']],
    ] as const) {
      const { enrollment, ...rest } = page([], cursor);
      post.mockReturnValueOnce({ ...rest, enrollment: { ...enrollment, waitlist } });
    }
    // Both pages report 10 and 5, and these totals are taken from the last page rather than added
    // up. Only the waitlists are summed: 1 + 2 = 3.
    expect(await attendees.count(id)).toEqual({ local: 10, remote: 5, waiting: 3 });
  });

  it('are read page by page, and again only as far as they were', () => {
    const hundred = (name: string) => Array.from({ length: 100 }, (_, i) => `${name}${i}`);
    post.mockReturnValueOnce(page(hundred('a'), '1')).mockReturnValueOnce(page(hundred('b'), '2'));
    listen();
    expect([list?.array.length, list?.status]).toEqual([100, 'PARTIAL']);
    // Asks for one more attendee, but a request is never smaller than a page, hence the limit of
    // 100 below.
    attendees.loadMore(list!);
    // The minute's refresh asks for the 200 attendees already held in a single request. The reply
    // replaces the list, so the b's give way to the c's.
    post.mockReturnValueOnce(page([...hundred('a'), ...hundred('c')], '2'));
    vi.advanceTimersByTime(MINUTE);
    expect([list?.array.length, list?.array.at(-1)?.profileId]).toEqual([200, 'c99']);

    // `c99` comes a second time, as if the list had shifted between two reads. It is kept once, so
    // 200 + `d` + `e` makes 202.
    post.mockReturnValueOnce(page(['c99', 'd'], '3')).mockReturnValueOnce(page(['e']));
    const before = list!;
    // Infinity follows the cursors to the end, with the limit capped at 1000. Afterwards `before`
    // is no longer the stored list, so the second call sends nothing; otherwise a sixth request
    // would show below.
    attendees.loadMore(before, Infinity);
    attendees.loadMore(before); // from somebody who has not seen the new page yet
    expect([list?.array.length, list?.status]).toEqual([202, 'COMPLETE']);
    expect(post.mock.calls.map(([, { cursor, limit }]) => `${cursor} ${limit}`)).toEqual([
      'null 100',
      '1 100',
      'null 200',
      '2 1000',
      '3 1000',
    ]);
  });

  it('are read again for as long as somebody looks', () => {
    post.mockReturnValueOnce(page(['a', 'b'], 'next')).mockReturnValueOnce(page(['c']));
    const open = listen();
    attendees.loadMore(list!);
    expect(names()).toBe('a,b,c');
    // Hidden people are counted per page and summed, 6 + 6 = 12, whereas the local and remote
    // counts are those of the last page. A capacity of null becomes undefined.
    expect(list).toMatchObject({ status: 'COMPLETE', localCount: 10, remoteCount: 5, hiddenCount: 12, capacity: undefined });

    post.mockReturnValueOnce({ success: false });
    vi.advanceTimersByTime(MINUTE);
    // A failed refresh changes the status but keeps the earlier attendees, so the view does not go
    // blank.
    expect([names(), list?.status]).toEqual(['a,b,c', 'ERROR']);
    post.mockReturnValueOnce(page(['d']));
    vi.advanceTimersByTime(MINUTE);
    expect([names(), list?.status]).toEqual(['d', 'COMPLETE']);

    open.unsubscribe();
    vi.advanceTimersByTime(10 * MINUTE);
    // Two pages, the failed refresh and the successful one make four requests; the ten minutes
    // without a subscriber add none.
    expect(post).toHaveBeenCalledTimes(4);
  });

  it('follow the changes of organisers at once, with the counts of those who are not shown', async () => {
    post.mockReturnValueOnce(page(['a', 'b', 'c'])).mockReturnValue({ success: true });
    listen();
    attendees.add(id, 'd', true);
    expect([names(), list?.localCount]).toEqual(['a,b,c,d', 11]);
    attendees.add(id, 'd', true);
    // The counts move by the difference between the old and the new array, so adding the same
    // person twice counts once.
    expect(list?.localCount).toBe(11);
    attendees.add(id, 'd', false);
    // Switching `d` to remote moves one seat: local 11 to 10, remote 5 to 6.
    expect([list?.localCount, list?.remoteCount]).toEqual([10, 6]);
    attendees.remove(id, 'a');
    expect([names(), list?.localCount]).toEqual(['b,c,d', 9]);

    // The first reply refuses the removal, the second answers the read that follows the revert.
    // The local count of 10 then comes from that page, not from the 9 held before.
    post.mockReturnValueOnce({ success: false }).mockReturnValueOnce(page(['a', 'b', 'c', 'd']));
    expect(await lastValueFrom(attendees.remove(id, 'b'))).toMatchObject({ status: 'ERROR' });
    expect([names(), list?.localCount]).toEqual(['a,b,c,d', 10]);
  });

  it('take back a change that failed, also when the list cannot be read either', () => {
    post.mockReturnValueOnce(page(['a'])).mockReturnValue({ success: false });
    listen();
    attendees.add(id, 'b', true);
    attendees.add(id, 'a', false);
    attendees.remove(id, 'a');
    // Since the reads fail too, the old state can come only from the revert, which puts back the
    // seat remembered before each change. For `a` that means local again: 9 and 6 return to 10 and
    // 5.
    expect([names(), list?.localCount, list?.remoteCount]).toEqual(['a', 10, 5]);
  });

  it('keep a change when a list arrives that was read before it', () => {
    const answer = new Subject<object>();
    post
      .mockReturnValueOnce(page(['a']))
      .mockReturnValueOnce(answer)
      .mockReturnValueOnce(page(['a']));
    listen();
    attendees.add(id, 'b', true);
    // This read overtakes the pending change and replaces the list without `b`. The success that
    // follows has to apply the change once more, or `b` would stay missing.
    attendees.reloadList(id);
    expect(names()).toBe('a');
    answer.next({ success: true });
    answer.complete();
    expect(names()).toBe('a,b');
  });

  it('take back a change while nobody knows how it ends', () => {
    const late = new Subject<object>();
    post
      .mockReturnValueOnce(page(['a']))
      .mockReturnValueOnce(settled(of({ success: false, isUncertain: true, late })))
      .mockReturnValue(page(['a']));
    listen();
    attendees.add(id, 'b', true);
    // The uncertain reply reverts the change and the list is read again, still without `b`. When
    // `late` reports success, the change is applied anew.
    expect(names()).toBe('a');
    late.next({ success: true });
    expect(names()).toBe('a,b');
  });

  it('tell what has become of a change whose answer is lost', async () => {
    const lost = { success: false, isUncertain: true };
    post
      .mockReturnValueOnce(page(['a', 'b']))
      .mockReturnValueOnce(lost)
      .mockReturnValueOnce(page(['a', 'b']));
    listen();
    const end = vi.fn();
    attendees.remove(id, 'b').subscribe(({ status }) => end(status));
    expect([names(), end.mock.lastCall]).toEqual(['a,b', ['LOADING']]);
    post.mockReturnValueOnce(page(['a']));
    // This list is complete and lacks `b`, which proves the removal and ends the mutation with
    // success although its own answer never came.
    attendees.reloadList(id);
    expect([names(), end.mock.lastCall]).toEqual(['a', ['SUCCESS']]);

    // Here the read started by the revert already contains `c` with a local seat, so the addition
    // is settled without a further reload.
    post.mockReturnValueOnce(lost).mockReturnValueOnce(page(['a', 'c']));
    expect(await lastValueFrom(attendees.add(id, 'c', true))).toMatchObject({ status: 'SUCCESS' });
  });

  it('do not take somebody for removed who may be on the next page', () => {
    const lost = { success: false, isUncertain: true };
    post
      .mockReturnValueOnce(page(['a', 'b'], '2'))
      .mockReturnValueOnce(lost)
      .mockReturnValueOnce(page(['a', 'c'], '2'));
    listen();
    const end = vi.fn();
    attendees.remove(id, 'b').subscribe(({ status }) => end(status));
    // `b` is missing, but the list is PARTIAL, so its absence proves nothing and the removal stays
    // open.
    expect([names(), end.mock.lastCall]).toEqual(['a,c', ['LOADING']]);
  });

  it('include the user from the moment that they have a seat, and who comes in at the door', () => {
    const count = { success: true, checkIns: 7, capacity: 8, atime: 100 };
    post.mockReturnValueOnce(page(['a'])).mockReturnValueOnce(count);
    listen();
    let checkIns: LectureCheckInCount | undefined;
    // Injecting the service also registers its handler for check-in messages, so this must come
    // before the first `tell`.
    TestBed.inject(LectureCheckInService)
      .checkInCount(id, true)
      .subscribe((it) => (checkIns = it));
    const tell = (type: 'CHAT_MEMBERSHIP' | 'CHECK_IN', profileId: string, time?: number, isSpeaker = false) => {
      // The chat id has to parse to the same key as `id`, since lists and counts are looked up by
      // it in Maps.
      const enrollment = { chatId: 'LECTURE-org-talk', state: 'ENROLLED', mtime: 1, profileId, isSpeaker };
      TestBed.inject(IncomingMessageService).handleReply([{ type, data: { enrollment, time } }]);
      return [names(), checkIns?.checkIns];
    };
    expect(tell('CHAT_MEMBERSHIP', 'me')).toEqual(['a,me', 7]);
    expect(tell('CHECK_IN', 'b', 101)).toEqual(['a,me,b', 8]);
    // The count was taken at 100, so a check-in at 99 is already part of it: `c` joins the list,
    // but the count stays 8.
    expect(tell('CHECK_IN', 'c', 99)).toEqual(['a,me,b,c', 8]);
    // A speaker is neither listed nor counted, even though 102 is later than the count.
    expect(tell('CHECK_IN', 'd', 102, true)).toEqual(['a,me,b,c', 8]);
  });
});
