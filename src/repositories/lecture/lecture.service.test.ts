/*
 * Checks `EventLectureService` against a stubbed backend: what its models derive from the JSON,
 * how the lists of a speaker and of an exhibitor filter the paged programme, and how a programme
 * on screen follows changes from messages and from other services. `start` configures the injector
 * and has to run before anything is injected. The tests with a programme on screen share a mutable
 * `held`, which stands for the backend's data, and run on fake timers.
 */
import { TestBed } from '@angular/core/testing';
import { OrgEventId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import type { ChannelMessageJson } from '@core/requests/call';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { StatusArray } from '@core/store/status-array';
import { first, firstValueFrom } from 'rxjs';
import { EventService } from '../event/event.service';
import { Course } from '../organization/course';
import { constrainedCourse, SpeakerRole } from './read-lecture';
import { lectureApi, type LectureJson } from './lecture.api';
import { EventLectureService, type LectureModel } from './lecture.service';

describe('EventLectureService', () => {
  // The defaults count as a lecture for `isLecture`, unlike the BOOTH type that a test below
  // pushes.
  const json = (eventId: string, fields: Partial<LectureJson> = {}): LectureJson => {
    return { eventId, orgId: 'expo', mtime: 1, eventType: 'EventType.GENERIC', period: { start: 0, end: 60_000 }, ...fields };
  };

  // Without an argument each request fails, which is enough for tests that only `put` records by
  // hand.
  function start(answer: Parameters<typeof provideStoreWith>[0] = () => ({ success: false })) {
    TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
    return TestBed.inject(EventLectureService);
  }

  // An enum value reads the same with and without its type name in front. An empty room id counts
  // as no room, so even ROOM_STREAM gives no stream there.
  it.each([
    [{ lectureVideo: 'LectureVideo.ROOM_STREAM', orgRoomId: 'a' }, true],
    [{ lectureVideo: 'ROOM_STREAM', orgRoomId: 'a' }, true],
    [{ lectureVideo: 'ROOM_STREAM', orgRoomId: '' }, false],
    [{ lectureVideo: 'LECTURE_VOD', orgRoomId: 'a' }, false],
  ] as const)('knows whether there is a stream from the room: %o', (fields, hasRoomStream) => {
    expect(start().put('expo', [json('a', fields)], {})[0]).toMatchObject({ hasRoomStream });
  });

  it('tells moderators from the other speakers', () => {
    const [lecture] = start().put('expo', [json('a', { speakers: ['ada', 'bo'], moderators: ['bo'] })], {});
    expect(lecture!.speakerRoles.getRole('bo')).toBe(SpeakerRole.MODERATOR);
    expect(lecture!.speakerRoles.filter(lecture!.speakers, SpeakerRole.NONE)).toEqual(['ada']);
  });

  it('lists the sessions of a speaker and of an exhibitor, from all pages of the programme', async () => {
    const pages = [
      { lectures: [json('a', { speakers: ['ada'] }), json('b')], enrollments: [], more: true, cursor: 'next' },
      { lectures: [json('c', { speakers: ['ada'], vendors: ['v'] })], enrollments: [], more: false },
    ];
    const lectures = start((call, request) => {
      if (call.url !== lectureApi.list.url) return { success: false };
      // The first request has a null cursor and gets page 0; the one that sends `next` gets page
      // 1, which ends the list.
      return { success: true, ...pages['cursor' in request && request.cursor === 'next' ? 1 : 0] };
    });
    // An emission made while the list is loading may lack the second page, and with it session
    // `c`.
    const whole = first<StatusArray<LectureModel>>(({ isLoading }) => !isLoading);
    const ofAda = await firstValueFrom(lectures.listSpeaker(OrgProfileId.make('expo', 'ada'), true).pipe(whole));
    expect(ofAda.array.map((it) => it.getId())).toEqual([OrgEventId.make('expo', 'a'), OrgEventId.make('expo', 'c')]);
    // With `load` false nothing needs to be fetched: the programme that the speaker's list has
    // loaded is already in the store.
    const ofVendor = await firstValueFrom(lectures.listVendor(OrgVendorId.make('expo', 'v'), false));
    expect(ofVendor.array.map((it) => it.getId().eventId)).toEqual(['c']);
  });

  it('keeps a session that the programme leaves out', async () => {
    const reply = { success: true, lectures: [json('a')], enrollments: [], more: false };
    const lectures = start(({ url }) => (url === lectureApi.list.url ? reply : { success: false }));
    lectures.put('expo', [json('invited')], {});
    const programme = await firstValueFrom(lectures.list('expo', true).pipe(first(({ isLoading }) => !isLoading)));
    // The reply lacks `invited`, yet it stays, because `isListPartial` means that absence from the
    // list is no deletion. Both sessions start at 0 and have no name, so sorting leaves them in
    // the order in which they were stored.
    expect(programme.array.map(({ orgEventId }) => orgEventId.eventId)).toEqual(['invited', 'a']);
  });

  describe('with a programme on screen', () => {
    /** What the backend has. */
    let held: readonly LectureJson[];
    let lectures: EventLectureService;
    let shown: readonly string[];
    const push = (message: ChannelMessageJson) => TestBed.inject(IncomingMessageService).handleReply([message]);
    const canceled = json('a', { mtime: 2, eventState: 'CANCELED' });

    beforeEach(() => {
      vi.useFakeTimers();
      held = [json('a', { eventState: 'SCHEDULED' })];
      // The stub looks at `held` anew for each request, so replacing the array changes what a
      // reload gets. An empty array makes the read by id answer NOT_FOUND.
      lectures = start(({ url }) => {
        const [model] = held;
        const eventById = { a: model ? { success: true, model } : { success: false, reason: 'NOT_FOUND' } };
        if (url === '/api/v1/event/read') return { success: true, eventById };
        // Calls other than the read and the list, such as the import, simply succeed. Their effect
        // has to come from `held`.
        return url === lectureApi.list.url ? { success: true, lectures: held, enrollments: [] } : { success: true };
      });
      lectures.list('expo', true).subscribe(({ array }) => (shown = array.map(({ eventState }) => eventState)));
    });

    afterEach(() => vi.useRealTimers());

    // Each row has a name, what the backend holds afterwards, and the action. A pushed change
    // brings the record along; a deletion, a cancellation and an import make the service ask the
    // backend again.
    it.each<[string, readonly LectureJson[], () => unknown]>([
      ['a pushed minor change', [canceled], () => push({ type: 'EVENT_MINOR', data: canceled })],
      ['a pushed change of state', [canceled], () => push({ type: 'EVENT_LIFECYCLE', data: canceled })],
      ['a pushed major change', [canceled], () => push({ type: 'EVENT_MAJOR', data: canceled })],
      ['a pushed deletion', [], () => push({ type: 'EVENT_DELETE', data: { eventIds: ['a', 'unknown'] } })],
      ['a cancellation', [canceled], () => TestBed.inject(EventService).cancel('a')],
      ['a deletion', [], () => TestBed.inject(EventService).remove('a')],
      ['an import', [canceled], () => lectures.addCsv('expo', 'data:,')],
    ])('follows %s', (_, after, change) => {
      // Replaced before `change` runs, so that a request sent at once already meets the new state.
      held = after;
      change();
      // Lets reloads that wait for a timer happen before the check.
      vi.advanceTimersByTime(1_000);
      // For the two deletions `after` is empty, so the list on screen must be empty too.
      expect(shown).toEqual(after.map(() => 'EventState.CANCELED'));
    });

    it('takes neither a booth slot nor the session of another event for one of its own', () => {
      push({ type: 'EVENT_MAJOR', data: json('slot', { eventType: 'EventType.BOOTH' }) });
      let other: LectureModel | undefined;
      // The stub answers this read with the session `a` of `expo`. `isRecordOf` compares the
      // `orgId` and turns it away, which leaves a model whose `isSpecialExists` is true.
      lectures.lectureModel(OrgEventId.make('summit', 'a'), true).subscribe((it) => (other = it));
      vi.advanceTimersByTime(1_000);
      expect([shown, other?.isSpecialExists()]).toEqual([['EventState.SCHEDULED'], true]);
    });
  });
});

// Only a HYBRID event leaves the choice to the lecture, as the second row shows. In the third, an
// ONLINE lecture becomes ON_PREMISE because the event is.
it.each([
  [Course.HYBRID, Course.ONLINE, Course.ONLINE],
  [Course.ON_PREMISE, Course.HYBRID, Course.ON_PREMISE],
  [Course.ONLINE, Course.ON_PREMISE, Course.ON_PREMISE],
])('a lecture that is %s, at an event that is %s, is %s', (course, ofEvent, expected) => {
  expect(constrainedCourse({ course }, ofEvent)).toBe(expected);
});
