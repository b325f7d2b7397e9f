/*
 * Tests the list of visible lectures and the programme data built on it, with the real services
 * over canned answers. `start` sets the answers, signs somebody in and stores the event and the
 * profile of `anna`; only then does it return the list service. The clock stands still at `now`,
 * so that grace periods and days can be checked exactly. Tests that need the server to change
 * replace entries of `answers` later on.
 */
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import type { TokenClaims } from '@core/session/claims.api';
import { encodeJwt } from '@core/session/jwt.testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { Day } from '@core/time/day.api';
import { MINUTE } from '@core/time/time-units';
import type { EnrollmentJson } from '../enrollment/enrollment.api';
import { formatApi } from '../format/format.api';
import { lectureApi, type LectureJson } from '../lecture/lecture.api';
import { EventLectureService } from '../lecture/lecture.service';
import { lectureInviteApi } from '../lecture-invite/lecture-invite.api';
import { OrgProfileService } from '../org-profile/org-profile.service';
import { OrganizationService } from '../organization/organization.service';
import { roomApi } from '../room/room.api';
import { RoomService } from '../room/room.service';
import { LectureProgramDataService } from './lecture-program-data.service';
import { VisibleLectureListService } from './visible-lecture-list.service';

/**
 * Months count from 0, so this is noon UTC on 1 June: 8:00 in New York and 21:00 in Tokyo, the
 * same day in both.
 */
const now = Date.UTC(2026, 5, 1, 12);
const anna: Partial<TokenClaims> = { accountId: 'anna', profileId: 'anna', scope: ['LOGIN'] };

/** The last value that a stream has emitted. */
function last<T>(stream: Observable<T>): T {
  // Unsubscribes at once, so it sees only what is emitted synchronously. If that is nothing, the
  // result is undefined in spite of its type.
  let value: T;
  stream.subscribe((it) => (value = it)).unsubscribe();
  return value!;
}

describe('The programme', () => {
  /** By the path of the call. */
  let answers: Record<string, object>;
  // Lectures get their `eventId` as name and are published, run for a minute from `now` and belong
  // to `quayline`, unless a test says otherwise.
  const start = (lectures: readonly Partial<LectureJson>[], claims = anna, tickets: readonly string[] = []) => {
    const defaults = { orgId: 'expo', mtime: 1, orgIsPublished: true, vendors: ['quayline'], period: { start: now, end: now + MINUTE } };
    // The ids of these events are the states themselves, so a lecture with the id `WAITLIST` is
    // one for which the viewer is on the waiting list.
    const enrollments = ['ENROLLED', 'WAITLIST', 'NONE'].map(
      (state) => ({ chatId: `${ChatId.fromOrgEventId(OrgEventId.make('expo', state))}`, state, mtime: 1 }) as EnrollmentJson,
    );
    answers = {
      [lectureApi.list.url]: { lectures: lectures.map((it) => ({ ...defaults, name: it.eventId, ...it })), enrollments, more: false },
      [lectureInviteApi.list.url]: { lectureInvites: [{ eventId: 'invited', mtime: 1 }] },
      [roomApi.list.url]: { orgRooms: ['hall', 'attic'].map((roomId, order) => ({ roomId, mtime: 1, order, name: roomId })) },
      [formatApi.list.url]: { formats: [{ formatId: 'f', mtime: 1, extId: 'talk', name: 'Talk' }] },
    };
    // Reads `answers` at each call, so later changes count. A path without an entry fails, as a
    // request for the event itself would.
    TestBed.configureTestingModule({
      providers: provideStoreWith(({ url }) => (answers[url] ? { success: true, ...answers[url] } : { success: false })),
    });
    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt(claims));
    const lectureConfig = { hiddenTags: ['internal'] };
    // Only `expo` is known to the store, with its hidden tag and its time zone.
    TestBed.inject(OrganizationService).put('', [{ orgId: 'expo', mtime: 1, timezone: 'Asia/Tokyo', lectures: lectureConfig }], {});
    TestBed.inject(OrgProfileService).put('expo', [{ profileId: 'anna', mtime: 1, tickets }], {});
    return TestBed.inject(VisibleLectureListService);
  };

  beforeEach(() => vi.useFakeTimers({ now }));
  // Clears what a test has left in the browser's storage, so the next one starts without it.
  afterEach(() => {
    vi.useRealTimers();
    localStorage.clear();
  });

  const excluding = [{ eventId: 'open' }, { eventId: 'not for a and b', excludeTickets: ['a', 'b'] }];
  // A visitor has no profile here; the tickets come from the claims, and only for the event named
  // in them.
  const visitor = { sub: 'anon', orgId: 'expo', scope: ['ORG_ANON'] };
  // The count is 2 if the second lecture is shown too. Tickets `a` and `b` are both excluded,
  // while `c` beside `a` is enough, and so is a participant without tickets. A ticket for `summit`
  // says nothing about `expo`, so that visitor is treated as no participant and sees only lectures
  // that exclude nobody.
  it.each<[string, Partial<TokenClaims>, readonly string[], number]>([
    ['with excluded tickets only', anna, ['a', 'b'], 1],
    ['with another ticket as well', anna, ['a', 'c'], 2],
    ['without tickets', anna, [], 2],
    ['who visits with an excluded ticket', { ...visitor, tickets: ['a'] }, [], 1],
    ['of another event', { ...visitor, orgId: 'summit', tickets: ['c'] }, [], 1],
  ])('shows somebody %s what their tickets allow', (_, claims, tickets, count) => {
    expect(last(start(excluding, claims, tickets).userList('expo')).array).toHaveLength(count);
  });

  it('leaves out what is unpublished, hidden, or only for others', () => {
    // One lecture for each rule, with a counterpart that passes where the rule depends on the
    // viewer: enrolled or not, invited or not.
    const lists = start([
      { eventId: 'draft', orgIsPublished: false },
      { eventId: 'backstage', orgTags: ['internal'] },
      { eventId: 'WAITLIST', enrollment: 'VISIBLE_IF_ASSIGNED' },
      { eventId: 'NONE', enrollment: 'VISIBLE_IF_ASSIGNED' },
      { eventId: 'invited', isInviteRequired: true },
      { eventId: 'not invited', isInviteRequired: true },
    ]);
    const names = (list: ReturnType<typeof lists.userList>) => last(list).array.map(({ lecture }) => lecture.name);
    expect(names(lists.userList('expo'))).toEqual(['invited', 'WAITLIST']);
    // The exhibitor's list shows `backstage`, because hidden tags count only in the programme. The
    // order ignores case, or `WAITLIST` would come first.
    expect(names(lists.listVendor(OrgVendorId.make('expo', 'quayline')))).toEqual(['backstage', 'invited', 'WAITLIST']);
  });

  // The event `summit` is not in the store and cannot be read. The list has to stay empty and end
  // in ERROR instead of showing lectures that might be hidden.
  it('shows nothing while it is not known what the event hides', async () => {
    const lists = start([{ eventId: 'backstage', orgTags: ['internal'] }], { ...visitor, orgId: 'summit' });
    const seen: unknown[] = [];
    lists.userList('summit').subscribe(({ array, status }) => seen.push([array.length, status]));
    await vi.advanceTimersByTimeAsync(500);
    expect(seen).toEqual([
      [0, 'PARTIAL'],
      [0, 'ERROR'],
    ]);
  });

  it('finds a room and a format that organisers have made since the start, and looks for each only once', () => {
    const walk = { eventId: 'walk', orgId: 'expo', orgIsPublished: true, period: { start: now, end: now + MINUTE } };
    // Uses `lists` and `data` from further down, so it must not be called before both are set.
    // Each call subscribes anew and looks at the first lecture.
    const programme = () => last(data.programData('expo', lists.userList('expo'))).program.array[0];
    const lists = start([{ eventId: 'walk', orgRoomId: 'hall' }]);
    const data = TestBed.inject(LectureProgramDataService);
    expect(programme()?.room?.name).toBe('hall');

    // From here on the server knows a room and a format that the lists read at the start did not
    // have.
    answers[roomApi.list.url] = { orgRooms: [{ roomId: 'garden', mtime: 1, order: 0, name: 'Garden' }] };
    answers[formatApi.list.url] = { formats: [{ formatId: 't', mtime: 1, extId: 'tour', name: 'Tour' }] };
    TestBed.inject(EventLectureService).put('expo', [{ ...walk, mtime: 2, orgRoomId: 'garden', orgFormat: 'tour' }], {});
    // This pass meets the unknown room and format and has their lists read again; the next one
    // must show them.
    programme();
    expect(programme()).toMatchObject({ room: { name: 'Garden' }, format: { name: 'Tour' } });

    // Spied on only now, so the reload for `garden` is not counted.
    const reload = vi.spyOn(TestBed.inject(RoomService), 'reloadList');
    // This room is never found. The first pass asks for the list again, and the second must not,
    // since the id is already among those sought.
    TestBed.inject(EventLectureService).put('expo', [{ ...walk, mtime: 3, orgRoomId: 'deleted' }], {});
    programme();
    programme();
    expect(reload).toHaveBeenCalledTimes(1);
  });

  it('joins the lectures with everything that a view of them needs', () => {
    // Both lectures start 60 minutes ago. With a grace of 10 minutes, the one that ended 9 minutes
    // ago still counts as upcoming and the one that ended 11 minutes ago does not.
    const ended = (minutes: number) => ({ start: now - 60 * MINUTE, end: now - minutes * MINUTE });
    const lists = start([
      { eventId: 'ENROLLED', orgRoomId: 'attic', orgFormat: 'talk', period: ended(9) },
      { eventId: 'other', orgRoomId: 'hall', period: ended(11) },
    ]);
    const data = TestBed.inject(LectureProgramDataService);
    TestBed.inject(CurrentTimeFacade).setTimezone('America/New_York', 'expo');

    const { program, clock, today } = last(data.programData('expo', lists.userList('expo')));
    // As both start at the same time, the order of the rooms decides: `hall` has 0 and `attic` 1.
    // By name, `ENROLLED` would come first.
    expect(program).toMatchObject({
      status: 'COMPLETE',
      array: [
        { lecture: { name: 'other' }, room: { name: 'hall' }, isInFuture: false },
        { room: { name: 'attic' }, format: { name: 'Talk' }, enrollment: { isLocal: false }, isInFuture: true },
      ],
    });
    expect([clock.timezone, today]).toEqual(['America/New_York', new Day(2026, 5, 1)]);

    // The time zone that the user chose is passed over, both for the programme and for the clock
    // that each lecture carries.
    const there = last(data.programData('expo', lists.userList('expo'), { forceOrgTimezone: true }));
    expect([there.clock, there.program.array[0]!.clock].map(({ timezone }) => timezone)).toEqual(['Asia/Tokyo', 'Asia/Tokyo']);
  });
});
