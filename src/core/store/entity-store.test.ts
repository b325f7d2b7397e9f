/*
 * Runs services made by `entityService` against a fake backend and a fake clock, and checks what
 * subscribers see and which requests go out. The services differ in their options, so that a test
 * can pick the behaviour it needs. `beforeEach` puts `FakeBackend` in the place of
 * `HttpApiCallService` and a map in the place of the device's cache. A test then changes `records`
 * or replaces an answer, lets time pass with `wait`, and compares the value that `latest` holds.
 * The last test mixes such events in a pseudo-random order and compares the end state with the
 * backend.
 */
import { inject, Injectable, LOCALE_ID } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, defer, delay, firstValueFrom, map, merge, type Observable, of, timer } from 'rxjs';
import { OrgProfileId, OrgRoomId } from '../ids/org-ids';
import type { CachedAnswer } from '../cache/cache-database';
import { PersistentCacheService } from '../cache/persistent-cache.service';
import { log } from '../log/logger';
import { IncomingMessageService } from '../messages/incoming-message.service';
import { MessageType } from '../messages/message-type.api';
import { channelApi } from '../push/channel.api';
import { type ById, type Call, call } from '../requests/call';
import { doubtSince, nextChange } from '../requests/doubts';
import { FailedReadsService } from '../requests/failed-reads.service';
import { goneText, UserError } from '../requests/refusal';
import { HttpApiCallService, notCertain } from '../requests/http-api-call.service';
import { NetworkConnectionStatusChangeService, OnlineFacade } from '../requests/online.facade';
import { connectionFailed } from '../requests/outage';
import { reasonEnum } from '../requests/reason-enum';
import { AuthPersistenceService } from '../session/auth-persistence.service';
import { encodeJwt } from '../session/jwt.testing';
import { DAY } from '../time/time-units';
import { ChangedLanguagesService } from './changed-languages.service';
import { plainId } from './declaration';
import { entityApi } from './entity.api';
import { entityService } from './entity-service';

interface RoomJson {
  readonly roomId: string;
  readonly mtime: number;
  readonly order: number;
  readonly name: string;
  /**
   * The default answer in `beforeEach` fills this just for reads with `source: true`. Lists and
   * plain reads leave it undefined, which is how the tests tell an editor's data from a card's.
   */
  readonly nameSource?: string;
}

const roomApi = entityApi<RoomJson, { readonly name: string }>()({
  path: '/room',
  reason: 'Room',
  id: 'roomId',
  byId: 'roomById',
  one: 'room',
  many: 'rooms',
});

@Injectable({ providedIn: 'root' })
class RoomService extends entityService({
  name: 'room',
  id: OrgRoomId,
  api: roomApi,
  empty: { roomId: '', mtime: 0, order: -1, name: '', nameSource: '' },
  // `trim` also serves the tests of records that cannot be built: a `name` of null makes it throw.
  model: ({ name, order }) => ({ name: name.trim(), order }),
  // Returning undefined means that the answer had no editor's data, which is different from an
  // empty text. A record with a `nameSource` of '' has a source; one without the field still has
  // to be read for an editor.
  source: ({ nameSource }) => (nameSource === undefined ? undefined : { nameSource }),
  sort: (a, b) => a.order - b.order,
  isCached: true,
  reloadOn: [MessageType.SPOT_CHANGE, ({ orgId, roomId }: { orgId: string; roomId: string }) => [OrgRoomId.make(orgId, roomId)]],
}) {}

/** An entity whose changes no message reports. */
@Injectable({ providedIn: 'root' })
class SilentRoomService extends entityService({
  name: 'room',
  id: OrgRoomId,
  api: roomApi,
  empty: { roomId: '', mtime: 0, order: -1, name: '' },
  model: ({ name }) => ({ name }),
  reloadOn: 'LOOK',
}) {}

/** An entity that everybody may read. */
@Injectable({ providedIn: 'root' })
class PublicRoomService extends entityService({
  name: 'room',
  id: OrgRoomId,
  api: roomApi,
  empty: { roomId: '', mtime: 0, order: -1, name: '' },
  model: ({ name, order }) => ({ name, order }),
  // An answer counts as less than the held record when its `order` is lower. In the test with
  // fewer rights the held order is 2 and the new one 1, so the login is checked before the 1 may
  // replace the 2.
  isLess: (now, held) => now.order < held.order,
}) {}

/** Outside of any organisation, and read one at a time. */
const eventApi = {
  names: { id: 'eventId', one: 'event' },
  read: call<{ readonly eventId: string }, { readonly event: { readonly eventId: string; readonly mtime: number } }>()({
    url: '/event/read',
    log: 'Read event',
    reasonEnum: reasonEnum('ReadEventReason'),
    payload: ['event'],
  }),
};

@Injectable({ providedIn: 'root' })
class EventService extends entityService({
  name: 'event',
  id: plainId,
  api: eventApi,
  empty: { eventId: '', mtime: 0 },
  // `inject` works just inside an injection context, so the store has to build models within one.
  // The test expects 'en-US' also for the missing event, whose model is built from `empty`.
  model: ({ eventId }) => ({ name: eventId, locale: inject(LOCALE_ID) }),
  // The outer function runs in an injection context and picks up the locale; the inner one returns
  // the fields that are added to the request. For event 'a' the body becomes `{ eventId: 'a',
  // locale: 'en-US' }`.
  request: () => {
    const locale = inject(LOCALE_ID);
    return () => ({ locale });
  },
}) {}

interface GuestJson {
  readonly guestId: string;
  readonly mtime: number;
  readonly name: string;
  /** Missing in lists. */
  readonly bio?: string;
  /**
   * Comes just from `readSource`. An undefined value makes `source` return undefined, so the
   * editor's part counts as not read yet.
   */
  readonly email?: string;
}

/**
 * Unlike rooms, guests have a URL of their own for the organiser's read. The tests therefore tell
 * the two kinds of read apart by URL and not by a `source` flag in the body.
 */
const guestApi = {
  ...entityApi<GuestJson, object>()({ path: '/guest', reason: 'Guest', id: 'guestId', byId: 'guestById', one: 'guest', many: 'guests' }),
  readSource: call<{ readonly orgId: string; readonly guestIdList: readonly string[] }, { readonly guestById: ById<GuestJson> }>()({
    url: '/guest/admin/read',
    log: 'Read guest as organiser',
    reasonEnum: reasonEnum('AdminReadGuestReason'),
    payload: ['guestById'],
  }),
};

/** An entity with long lists that have only some of the fields. */
@Injectable({ providedIn: 'root' })
class GuestService extends entityService({
  name: 'guest',
  id: OrgProfileId,
  api: guestApi,
  empty: { guestId: '', mtime: 0, name: '', bio: '', email: '' },
  // A guest has three levels of detail. A list row is enough for the projection, the model also
  // needs `bio`, and the source also needs `email`; a level whose field is undefined has to be
  // fetched.
  projection: ({ name }) => ({ name }),
  model: ({ bio }) => (bio === undefined ? undefined : { bio }),
  source: ({ email }) => (email === undefined ? undefined : { email }),
  sort: (a, b) => a.name.localeCompare(b.name),
  pageSize: 2,
}) {}

/** An entity whose list leaves out some records. */
@Injectable({ providedIn: 'root' })
class RegularService extends entityService({
  name: 'regular',
  id: OrgProfileId,
  api: guestApi,
  empty: { guestId: '', mtime: 0, name: '' },
  // Needs just the name, so a list row is enough to build the model. The service shares `guestApi`
  // with `GuestService`, and an answer set for one of them also serves the other.
  model: ({ name }) => ({ name }),
  isListPartial: true,
}) {}

/**
 * Builds version 1 of a record whose name is its id. Tests that need a newer version pass a higher
 * `mtime`; without it, the record counts as being as old as the others.
 */
const json = (roomId: string, changes: Partial<RoomJson> = {}): RoomJson => ({ roomId, mtime: 1, order: 0, name: roomId, ...changes });
const ids = (...parts: string[]) => OrgRoomId.addCommonOrgId('org', parts);

interface ReadRequest {
  readonly orgId: string;
  readonly roomIdList: readonly string[];
  readonly source: boolean;
}

/** Responds after a delay. A call without a handler fails as if there were no network. */
class FakeBackend {
  /**
   * Read when `post` is called, not when the answer arrives. A test can thus send one request with
   * 100 ms, set 50 and send the next, so that the later one is answered first.
   */
  delay = 50;
  /**
   * Keyed by URL, so a new handler replaces the one before. Deleting an entry, or clearing the
   * map, is how the tests cut the network for one call or for all.
   */
  readonly answers = new Map<string, (request: never) => object>();
  readonly requests: { readonly url: string; readonly body: object }[] = [];

  answer<Req extends object>({ url }: Pick<Call<Req, object>, 'url' | 'types'>, answer: (request: Req) => object): void {
    this.answers.set(url, answer);
  }

  /**
   * The body is recorded before the handler runs, so a handler that counts the requests of its URL
   * already finds its own among them.
   */
  post({ url, doneReasons = [] }: Call<object, object>, body: object): Observable<object> {
    this.requests.push({ url, body });
    // The handler runs on subscription and its result is held back for the delay. The answer
    // therefore shows the records as they were when the request went out, and a change made in
    // between is missing from it.
    return defer(() => {
      const answer = this.answers.get(url)?.(body as never) ?? { success: false };
      // Reasons may carry a prefix, so just the end is compared. If a call lists `NOT_FOUND` as
      // done, 'DeleteRoomReason.NOT_FOUND' turns into a success; without the dot in the
      // comparison, a longer reason with the same ending would match too.
      const isDone = 'reason' in answer && doneReasons.some((name) => `${answer.reason}`.endsWith(`.${name}`));
      return of(isDone ? { success: true } : answer);
    }).pipe(delay(this.delay));
  }

  /**
   * Counts just single-record reads of rooms. Lists, changes and the calls of guests and events
   * are left out, so tests that care for those look at `requests` itself.
   */
  reads(): readonly ReadRequest[] {
    return this.requests.flatMap(({ url, body }) => (url === roomApi.read.url ? [body as ReadRequest] : []));
  }
}

describe('EntityStore', () => {
  let connectedAt: BehaviorSubject<Date>;
  let backend: FakeBackend;
  let rooms: RoomService;
  let cache: Map<unknown, CachedAnswer>;
  /** What the backend holds. */
  let records: Record<string, RoomJson>;

  // The async variant lets promises settle between the timers, so that a chain of request, answer
  // and next request can run within one call.
  const wait = (ms = 1000) => vi.advanceTimersByTimeAsync(ms);
  const reconnect = () => connectedAt.next(new Date());
  // Stays subscribed to the end of the test, so the store treats it as somebody who is looking.
  // `value` is missing until the stream emits, and the returned object has to be read again after
  // each `wait`.
  const latest = <T>(stream: Observable<T>) => {
    const seen: { value?: T } = {};
    stream.subscribe((value) => (seen.value = value));
    return seen;
  };

  beforeEach(() => {
    // Has to come first: the connection date and all later timers must come from the faked clock,
    // or `wait` would not move them.
    vi.useFakeTimers();
    connectedAt = new BehaviorSubject(new Date());
    backend = new FakeBackend();
    records = {};
    cache = new Map();
    // The handler looks up `records` for each request, so a test may assign a whole new object. An
    // unknown id gets its own NOT_FOUND while the request as a whole succeeds.
    backend.answer(roomApi.read, ({ roomIdList, source }) => ({
      success: true,
      roomById: Object.fromEntries(
        roomIdList.map((id) => {
          const record = records[id];
          // With `source`, room 'a' named 'Saal' comes with a `nameSource` of 'Saal'. A record
          // that does not exist stays undefined here and becomes NOT_FOUND below.
          const model = record && (source ? { ...record, nameSource: record.name } : record);
          return [id, model ? { success: true, model } : { success: false, reason: 'NOT_FOUND' }];
        }),
      ),
    }));
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpApiCallService, useValue: backend },
        { provide: OnlineFacade, useValue: { connectedAt } },
        {
          provide: PersistentCacheService,
          useValue: {
            // Answers synchronously and in the order of the ids, with undefined for what was not
            // kept. That is why a test can expect cached content before any time has passed.
            getMulti: (_: string, ids: readonly unknown[]) => of(ids.map((id) => cache.get(id))),
            putMulti: (_: string, answers: readonly (CachedAnswer & { id: unknown })[]) => answers.forEach((it) => cache.set(it.id, it)),
          },
        },
      ],
    });
    rooms = TestBed.inject(RoomService);
  });

  afterEach(() => vi.useRealTimers());

  describe('reads', () => {
    it('250 ids in requests of 100, 100 and 50, and each id once', async () => {
      const all = ids(...Array.from({ length: 250 }, (_, i) => `r${i}`));
      rooms.roomModelArray(all, true).subscribe();
      // 'r7' is already among the 250. Asking for it twice would make 251 ids, and the last
      // request would no longer have 50.
      rooms.roomModel(all[7]!, true).subscribe();
      await wait(2000);
      expect(backend.reads().map(({ roomIdList }) => roomIdList.length)).toEqual([100, 100, 50]);
    });

    it('each organisation for itself, and nothing without `load`', async () => {
      rooms.roomModelArray([OrgRoomId.make('a', '1'), OrgRoomId.make('b', '2')], true).subscribe();
      // Room '3' belongs to an organisation that is being read anyway. It must still not turn up
      // in the request, since nobody asked to load it.
      rooms.roomModel(OrgRoomId.make('a', '3'), false).subscribe();
      await wait();
      expect(backend.reads().map(({ orgId, roomIdList }) => [orgId, ...roomIdList])).toEqual([
        ['a', '1'],
        ['b', '2'],
      ]);
    });

    it.each<[string, Partial<RoomJson> | undefined]>([
      ['a refusal', undefined],
      ['fewer rights', { order: 1 }],
    ])('what everybody may read again after %s, once the login is known to hold', async (_, changes) => {
      // The check of the login needs somebody who is logged in. This writes to `localStorage`,
      // which outlives the test, hence the clean-up on the next line.
      TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId: 'a', profileId: 'a', scope: ['LOGIN'] }));
      onTestFinished(() => localStorage.clear());
      const full = json('a', { order: 2 });
      records = { a: full };
      const publicRooms = TestBed.inject(PublicRoomService);
      const room = latest(publicRooms.roomModel(ids('a')[0]!, true));
      await wait();
      // The user logs in again before the backend answers this.
      backend.answer(channelApi.heartbeat, () => {
        records = { a: full };
        return { success: true };
      });
      records = changes ? { a: json('a', changes) } : {};
      // A second subscriber collects each value, because the end state alone would not show
      // whether the poorer record had appeared for a moment. The set may hold nothing but the
      // order 2.
      const seen: unknown[] = [];
      publicRooms.roomModel(ids('a')[0]!, false).subscribe((it) => seen.push(it?.order));
      publicRooms.reload(ids('a'));
      await wait();
      expect(new Set(seen)).toEqual(new Set([2]));
      // It does hold, and the record was taken away.
      backend.answer(channelApi.heartbeat, () => ({ success: true }));
      records = changes ? { a: json('a', changes) } : {};
      publicRooms.reload(ids('a'));
      await wait();
      // With fewer rights the lower order 1 is accepted now. After a refusal the model is built
      // from `empty`, whose order is -1.
      expect([room.value?.isNormal(), room.value?.order]).toEqual(changes ? [true, 1] : [false, -1]);
    });

    it('nothing away from a user whose account is disabled for a while', async () => {
      records = { a: json('a') };
      const room = latest(rooms.roomSource(ids('a')[0]!, true));
      await wait();
      // Here the request as a whole is refused, not a single record. This says nothing about
      // whether the room exists, so the model that was shown has to stay.
      backend.answer(roomApi.read, () => ({ success: false, reason: roomApi.read.reasonEnum.AUTH_INSUFFICIENT_SCOPE }));
      rooms.reload(ids('a'));
      await wait();
      expect([room.value?.isNormal(), room.value?.name]).toEqual([true, 'a']);
    });

    it('some kinds one by one', async () => {
      backend.answer(eventApi.read, ({ eventId }) =>
        eventId === 'a' ? { success: true, event: { eventId, mtime: 1 } } : { success: false, reason: 'ReadEventReason.NOT_FOUND' },
      );
      const events = latest(TestBed.inject(EventService).eventModelArray(['a', 'b'], true));
      await wait();
      // The missing event still yields a model: its name is the empty `eventId` of `empty`, and
      // `isSpecialExists` tells it from a real one.
      expect(events.value?.map((event) => [event?.name, event?.locale, event?.isSpecialExists()])).toEqual([
        ['a', 'en-US', false],
        ['', 'en-US', true],
      ]);
      expect(backend.requests.map(({ body }) => body)).toEqual([
        { eventId: 'a', locale: 'en-US' },
        { eventId: 'b', locale: 'en-US' },
      ]);
    });

    it('a missing record once, and again when the connection is back', async () => {
      const room = latest(rooms.roomModel(ids('gone')[0]!, true));
      // Two minutes would be enough for several retries. NOT_FOUND is an answer, though, so the
      // count stays at one until the connection is renewed.
      await wait(120_000);
      expect(room.value?.isSpecialExists()).toBe(true);
      expect(backend.reads()).toHaveLength(1);
      records['gone'] = json('gone');
      reconnect();
      await wait();
      expect(room.value?.isNormal()).toBe(true);
    });

    // Three ways to fail for one record within a successful reply: no model, a model whose `name`
    // makes `trim` throw, and an unknown reason. None of them may spoil the other 99 or count as
    // proof that the record is gone.
    it.each<[string, object]>([
      ['comes without its content', { success: true }],
      ['cannot be built', { success: true, model: json('r5', { name: null as never }) }],
      ['is refused for a reason that nobody knows', { success: false, reason: 'FULL_MOON' }],
    ])('the other 99 when one record %s, and that one rarely again, until it is there', async (_, broken) => {
      vi.spyOn(log, 'error').mockReturnValue();
      const isUntold = latest(TestBed.inject(FailedReadsService).isUntold);
      const read = backend.answers.get(roomApi.read.url)! as (request: ReadRequest) => { readonly roomById: object };
      backend.answer(roomApi.read, (request: ReadRequest) => {
        const reply = read(request);
        // Overrides 'r5' just where it was asked for, so that the replies to the reloads of 'r1'
        // keep their normal form.
        return { ...reply, roomById: { ...reply.roomById, ...(request.roomIdList.includes('r5') && { r5: broken }) } };
      });
      const parts = Array.from({ length: 100 }, (_, i) => `r${i}`);
      for (const part of parts) records[part] = json(part);
      const models = latest(rooms.roomModelArray(ids(...parts), true));
      // Each second 'r1' gets a good answer. As a success normally prompts a new try of what had
      // failed, 'r5' could be read 120 times here; the limit of 10 shows that its own pauses still
      // hold.
      for (let i = 0; i < 120; i++) {
        await wait();
        rooms.reload(ids('r1'));
      }
      expect(models.value?.filter((model) => model?.isNormal())).toHaveLength(99);
      expect([models.value?.[5]?.isSpecialNetwork(), isUntold.value]).toEqual([true, true]);
      expect(backend.reads().filter(({ roomIdList }) => roomIdList.includes('r5')).length).toBeLessThan(10);

      backend.answer(roomApi.read, read as never);
      // The pauses have grown during the two minutes before, so the next try may be a while off.
      // It has to come within these 65 seconds.
      await wait(65_000);
      expect([models.value?.[5]?.name, isUntold.value]).toEqual(['r5', false]);
    });

    it.each([
      { event: 'a reconnection', happen: () => reconnect() },
      { event: 'an editor', happen: () => void latest(rooms.roomSource(ids('a')[0]!, true)) },
    ])('once more for $event during a read', async ({ happen }) => {
      records['a'] = json('a');
      // The answer takes a second and the event comes after half of it. The running read is then
      // too old, or lacks the source, so one more has to follow: two in all, and no further ones
      // in the next minute.
      backend.delay = 1000;
      rooms.roomModel(ids('a')[0]!, true).subscribe();
      await wait(500);
      happen();
      await wait(60_000);
      expect(backend.reads()).toHaveLength(2);
    });

    it('as ever when the clock of the device is put back', async () => {
      records['a'] = json('a');
      const room = latest(rooms.roomModel(ids('a')[0]!, true));
      backend.delay = 1;
      await wait(250);
      // Now the stored time of the answer lies an hour in the future. `setSystemTime` moves the
      // date without firing timers, and the record must not look outdated because of the jump.
      vi.setSystemTime(Date.now() - 3_600_000);
      await wait(60_000);
      expect(backend.reads()).toHaveLength(1);

      const answer = backend.answers.get(roomApi.read.url)!;
      backend.answers.clear();
      reconnect();
      await wait(400);
      // This time the clock jumps while a retry is pending. If the retry waited for a time of day,
      // it would come an hour late; the new name has to be there within two seconds.
      vi.setSystemTime(Date.now() - 3_600_000);
      backend.answers.set(roomApi.read.url, answer);
      records['a'] = json('a', { name: 'new' });
      await wait(2000);
      expect(room.value?.name).toBe('new');
    });

    it('what got no answer as soon as the backend answers something else', async () => {
      const answer = backend.answers.get(roomApi.read.url)!;
      // A success without `roomById` brings nothing for the id, so it counts as no answer.
      backend.answer(roomApi.read, () => ({ success: true }));
      const room = latest(rooms.roomModel(ids('a')[0]!, true));
      await wait(100_000);
      expect(room.value?.isSpecialNetwork()).toBe(true);
      backend.answers.set(roomApi.read.url, answer);
      records = { a: json('a'), b: json('b') };
      // Reading 'b' proves that the backend works again. After 100 seconds of failures the next
      // try for 'a' might be far off, yet 'a' has to be there within a second.
      rooms.roomModel(ids('b')[0]!, true).subscribe();
      await wait();
      expect(room.value?.isNormal()).toBe(true);
    });

    it('again at growing intervals while nobody answers, at once after a reconnection, and keeps what it had', async () => {
      records['a'] = json('a');
      const answer = backend.answers.get(roomApi.read.url)!;
      const room = latest(rooms.roomModelArray(ids('a', 'b'), true));
      await wait();
      backend.answers.clear();
      reconnect();
      await wait(17_000);
      // One read came before the outage. The other five fall into the 17 seconds after the
      // reconnection, which a fixed short interval would exceed and a long one would not reach.
      expect(backend.reads()).toHaveLength(1 + 5);
      expect(room.value?.[0]?.name).toBe('a');

      backend.answers.set(roomApi.read.url, answer);
      records['b'] = json('b');
      reconnect();
      // Short on purpose: a pause that has grown over several failures would not end within 400
      // ms, so the read must come from the reconnection.
      await wait(400);
      expect(room.value?.[1]?.name).toBe('b');
    });
  });

  it('tells of what somebody waits for and nobody answers, but not of refusals or of what there is already', async () => {
    const isUntold = latest(TestBed.inject(FailedReadsService).isUntold);
    records['held'] = json('held');
    rooms.roomModelArray(ids('held', 'gone'), true).subscribe();
    await wait();
    backend.answer(roomApi.read, () => ({ success: false }));
    rooms.reload(ids('held'));
    await wait(10_000);
    // 'held' still shows its old content and 'gone' has been refused, so nobody is waiting.
    // `toBeFalsy` also accepts undefined, as the stream may not have emitted yet.
    expect(isUntold.value).toBeFalsy();

    const waiting = rooms.roomModel(ids('new')[0]!, true).subscribe();
    await wait(3_000);
    expect(isUntold.value).toBe(true);
    // The room still cannot be read, but with its last subscriber gone nobody is waiting for it,
    // and the notice has to disappear.
    waiting.unsubscribe();
    await wait();
    expect(isUntold.value).toBe(false);

    rooms.list('org', true).subscribe();
    await wait(3_000);
    expect(isUntold.value).toBe(true);
    backend.answer(roomApi.list, () => ({ success: true, rooms: [json('new')] }));
    await wait(60_000);
    expect(isUntold.value).toBe(false);
  });

  it('shows what the device kept until the backend answers, and keeps that, but nothing for organisers', async () => {
    const [a, b] = ids('a', 'b') as [OrgRoomId, OrgRoomId];
    // Goes into the cache before anybody subscribes; the expectation before the first `wait`
    // relies on that.
    cache.set(a, { answer: { success: true, model: json('a', { name: 'yesterday' }) }, atime: 1 });
    records = { a: json('a', { name: 'today' }), b: json('b') };
    const room = latest(rooms.roomModel(a, true));
    rooms.roomSource(b, true).subscribe();
    expect(room.value?.name).toBe('yesterday');
    await wait();
    expect(room.value?.name).toBe('today');
    // Just one entry is left: 'a' with the content of today. Room 'b' was read with its source,
    // and nothing of such a read may stay on the device.
    expect([...cache.values()]).toMatchObject([{ answer: { model: { name: 'today' } } }]);
  });

  it('shows what the device kept also when the backend fails first', async () => {
    const [id] = ids('a') as [OrgRoomId];
    const kept = { answer: { success: true, model: json('a') }, atime: 1 } as const;
    // The cache takes 200 ms and the failing backend 50, so the failure comes first. It must not
    // close the way for the cached record that follows.
    vi.spyOn(TestBed.inject(PersistentCacheService), 'getMulti').mockReturnValue(of([kept]).pipe(delay(200)));
    backend.answers.clear();
    const room = latest(rooms.roomModel(id, true));
    await wait();
    expect(room.value?.name).toBe('a');
  });

  it('reads again what others changed, if anybody uses it', async () => {
    records = { a: json('a') };
    const room = latest(rooms.roomModel(ids('a')[0]!, true));
    await wait();
    records = { a: json('a', { name: 'new' }) };
    // Messages come for both rooms, but nobody has asked for 'b'. The reads are therefore 'a'
    // twice and 'b' not at all.
    for (const roomId of ['a', 'b'])
      TestBed.inject(IncomingMessageService).handleReply([{ type: 'SPOT_CHANGE', data: { orgId: 'org', roomId } }]);
    await wait();
    expect(room.value?.name).toBe('new');
    expect(backend.reads().map(({ roomIdList }) => roomIdList)).toEqual([['a'], ['a']]);
  });

  it('reads again what nobody tells of once a minute, while somebody sees it, and when they come back', async () => {
    const silent = TestBed.inject(SilentRoomService);
    backend.answer(roomApi.list, () => ({ success: true, rooms: Object.values(records) }));
    // Replaces all records: 'a' gets a new name and a current `mtime`, and the other room a new
    // id. A list that was really read again thus both gains a room and loses one.
    const change = (name: string, other: string) => (records = { a: json('a', { name, mtime: Date.now() }), [other]: json(other) });
    change('Aula', 'b');
    const seen: { names?: readonly string[] } = {};
    const show = () => silent.list('org', true).subscribe(({ array }) => (seen.names = array.map(({ name }) => name)));
    // Two screens show the same list. They have to share its reads: after one minute there are two
    // requests, not four.
    const screens = [show(), show()];
    await wait();

    change('Atrium', 'c');
    await wait(60_000);
    expect([seen.names, backend.requests.length]).toEqual([['Atrium', 'c'], 2]);

    change('Arena', 'd');
    const turn = (state: DocumentVisibilityState) => {
      // `visibilityState` cannot be set, so its getter is replaced before the event goes out; the
      // listeners read the new state from the document.
      vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(state);
      document.dispatchEvent(new Event('visibilitychange'));
    };
    turn('hidden');
    await wait(600_000);
    // Ten minutes in the background cost no request. The return then reads at once, which makes
    // three, instead of waiting for the next full minute.
    expect(backend.requests).toHaveLength(2);
    turn('visible');
    await wait();
    expect([seen.names, backend.requests.length]).toEqual([['Arena', 'd'], 3]);

    for (const screen of screens) screen.unsubscribe();
    change('Studio', 'e');
    await wait(600_000);
    expect(backend.requests).toHaveLength(3);
    // The store still holds 'a' under its old name 'Arena'. A new viewer after ten minutes without
    // one must get it read again.
    const page = latest(silent.roomModel(ids('a')[0]!, true));
    await wait();
    expect(page.value?.name).toBe('Studio');
  });

  it.each([
    ['is undefined where messages tell of changes', RoomService, undefined],
    ['is an error where none does', SilentRoomService, new UserError(connectionFailed)],
  ])('a record that cannot be read again %s', async (_, service, end) => {
    records = { a: json('a') };
    const room = latest((TestBed.inject(service) as RoomService).roomModel(ids('a')[0]!, true));
    await wait();
    const readAnew = async () => {
      // `catch` turns a rejection into a value, so that one comparison covers both rows of the
      // table: undefined in one case, the error in the other.
      const now = firstValueFrom(room.value!.readAnew()).catch((error) => error);
      await wait();
      return now;
    };
    expect(await readAnew()).toMatchObject({ name: 'a' });
    backend.answers.delete(roomApi.read.url);
    expect(await readAnew()).toEqual(end);
  });

  it('reads texts again when the event has other languages, those that nobody sees later', async () => {
    const [here, hidden] = ids('a', 'b') as [OrgRoomId, OrgRoomId];
    records = { a: json('a', { name: 'Saal' }), b: json('b', { name: 'Halle' }), c: json('c') };
    const room = latest(rooms.roomModel(here, true));
    rooms.roomModel(OrgRoomId.make('other', 'c'), true).subscribe();
    // Asks for 'b' and leaves at once: the room gets read but has no viewer when the languages
    // change. It is the counterpart of `here`, which stays in view.
    rooms.roomModel(hidden, true).subscribe().unsubscribe();
    await wait();
    const before = backend.reads().length;

    records = { a: json('a', { name: 'Room' }), b: json('b', { name: 'Hall' }), c: json('c') };
    const [events, changed] = [TestBed.inject(SilentRoomService), TestBed.inject(ChangedLanguagesService)];
    // The signal is sent in reaction to a change of the store, while the new event is being passed
    // on. `length &&` skips the empty list that comes before `put`.
    events.held('org').subscribe(({ length }) => length && changed.next('org'));
    events.put('org', [json('event')], {});
    await wait();
    expect(room.value?.name).toBe('Room');
    const other = latest(rooms.roomModel(hidden, true));
    await wait();
    expect(other.value?.name).toBe('Hall');
    // Just 'a' is read right after the signal and 'b' once somebody looks at it. 'c' belongs to
    // another organisation and is not read again, although it is in view.
    expect(
      backend
        .reads()
        .slice(before)
        .map(({ roomIdList }) => roomIdList),
    ).toEqual([['a'], ['b']]);
  });

  describe('with what organisers edit', () => {
    const [id] = ids('a') as [OrgRoomId];
    beforeEach(() => (records['a'] = json('a')));

    it('reads once for an editor and a card that open together', async () => {
      const editor = latest(rooms.roomSource(id, true));
      const card = latest(rooms.roomModel(id, true));
      await wait();
      // One read with the source serves both, because it brings everything that a card needs. Two
      // separate reads would make the array longer and fail the match.
      expect(backend.reads()).toMatchObject([{ source: true }]);
      expect([editor.value?.nameSource, card.value?.name]).toEqual(['a', 'a']);
    });

    it('reads for an editor what a card had without it, and again what somebody changed', async () => {
      const card = latest(rooms.roomModel(id, true));
      await wait();
      const editor = latest(rooms.roomSource(id, true));
      await wait();
      expect(backend.reads().map(({ source }) => source)).toEqual([false, true]);

      // The answer to the update has no `nameSource`. The card can use it as it is, but the
      // editor's part of version 2 has to be read.
      backend.answer(roomApi.update, ({ roomId, name }) => ({ success: true, room: json(roomId, { name, mtime: 2 }) }));
      records['a'] = json('a', { name: 'new', mtime: 2 });
      rooms.update(id, { name: 'new' });
      // After 60 ms the update has been answered, which takes 50, but the read that follows it has
      // not. The editor keeps the old source for that time instead of becoming empty.
      await wait(60);
      expect([editor.value?.nameSource, card.value?.name]).toEqual(['a', 'new']);
      await wait();
      expect(editor.value?.nameSource).toBe('new');
    });

    it('shows a record to who may not edit it, and its changes', async () => {
      let name = 'old';
      backend.answer(roomApi.read, ({ source }) => ({
        success: true,
        roomById: { a: source ? { success: false, reason: 'FORBIDDEN' } : { success: true, model: json('a', { name }) } },
      }));
      const editor = latest(rooms.roomSource(id, true));
      const card = latest(rooms.roomModel(id, true));
      await wait(120_000);
      expect(editor.value?.isSpecialPermission()).toBe(true);
      expect(card.value?.name).toBe('old');
      // The read with the source is refused, so a second one without it follows for the card. The
      // reconnection repeats both, which gives four, and two minutes of waiting add none.
      expect(backend.reads()).toHaveLength(2);

      name = 'new';
      reconnect();
      await wait(120_000);
      expect(card.value?.name).toBe('new');
      expect(backend.reads()).toHaveLength(4);
    });

    it('lets those edit it who have lost the right to do so, and got it back', async () => {
      let isOrganiser = true;
      records['a'] = json('a');
      const read = backend.answers.get(roomApi.read.url)! as (request: ReadRequest) => object;
      const refusal = { success: true, roomById: { a: { success: false, reason: 'FORBIDDEN' } } };
      backend.answer(roomApi.read, (request) => (request.source && !isOrganiser ? refusal : read(request)));
      const editor = latest(rooms.roomSource(id, true));
      rooms.roomModel(id, true).subscribe();
      await wait();
      // The loop assigns `isOrganiser` itself, which the answer above reads: first the right is
      // lost, then it comes back.
      for (isOrganiser of [false, true]) {
        rooms.reload([id]);
        await wait();
        expect(editor.value?.nameSource).toBe(isOrganiser ? 'a' : '');
      }
      // The first read serves both views. After the loss, one with the source is refused and one
      // without it follows for the card; after the return, a single read with the source is enough
      // again.
      expect(backend.reads().map(({ source }) => source)).toEqual([true, true, false, true]);
    });

    it('shows an editor a record that came after all', async () => {
      records = {};
      const editor = latest(rooms.roomSource(id, true));
      await wait();
      expect(editor.value?.isSpecialExists()).toBe(true);
      records['a'] = json('a');
      // The row proves that the room exists but has no `nameSource`. The store has to drop its
      // verdict that the room is missing and read the source by itself.
      rooms.put('org', [json('a')], {});
      await wait();
      expect(editor.value?.nameSource).toBe('a');
    });

    it('reads again for an editor who got no answer, though a list has come', async () => {
      const answer = backend.answers.get(roomApi.read.url)!;
      backend.answers.clear();
      const editor = latest(rooms.roomSource(id, true));
      await wait(400);
      expect(editor.value?.isSpecialNetwork()).toBe(true);
      backend.answers.set(roomApi.read.url, answer);
      // The list brings 'a' without its source. That must not count as the answer that the editor
      // is still waiting for.
      backend.answer(roomApi.list, () => ({ success: true, rooms: [json('a')] }));
      rooms.list('org', true).subscribe();
      await wait(2000);
      expect(editor.value?.nameSource).toBe('a');
    });
  });

  describe('with lists that bring less than a read', () => {
    const id = OrgProfileId.make('org', 'a');
    const guest = (guestId: string, changes: Partial<GuestJson> = {}): GuestJson => ({ guestId, mtime: 1, name: guestId, ...changes });
    let guests: GuestService;
    const urls = () => backend.requests.map(({ url }) => url);

    beforeEach(() => {
      guests = TestBed.inject(GuestService);
      backend.answer(guestApi.read, () => ({ success: true, guestById: { a: { success: true, model: guest('a', { bio: 'Baker' }) } } }));
      backend.answer(guestApi.readSource, () => ({
        success: true,
        guestById: { a: { success: true, model: guest('a', { bio: 'Baker', email: 'a@sample.test' }) } },
      }));
    });

    it('reads the rest for who needs it, once', async () => {
      // `put` stores the rows and returns their projections. These need just the name, so no
      // request has gone out when the row is compared.
      expect(guests.put('org', [guest('a')], {})).toMatchObject([{ name: 'a' }]);
      const row = latest(guests.guestProjection(id, true));
      await wait();
      expect([row.value?.name, urls()]).toEqual(['a', []]);
      const card = latest(guests.guestModel(id, true));
      const editor = latest(guests.guestSource(id, true));
      await wait(60_000);
      // The card lacks `bio` and the editor `email`. A single organiser's read brings both, so the
      // plain read is not sent at all.
      expect([card.value?.bio, editor.value?.email, urls()]).toEqual(['Baker', 'a@sample.test', [guestApi.readSource.url]]);
    });

    it('reads again what a list shows to have changed, and no older row replaces it', async () => {
      const [card, row] = [latest(guests.guestModel(id, true)), latest(guests.guestProjection(id, true))];
      await wait();
      const changed = guest('a', { mtime: 2, name: 'new', bio: 'Pilot' });
      backend.answer(guestApi.read, () => ({ success: true, guestById: { a: { success: true, model: changed } } }));
      guests.put('org', [guest('a', { mtime: 2, name: 'new' })], {});
      // The row takes the new name at once. The card keeps 'Baker' until the read arrives, because
      // the list did not say what the new `bio` is.
      expect([row.value?.name, card.value?.bio]).toEqual(['new', 'Baker']);
      await wait();
      // Version 1 comes once more, as from a slow list. It must neither replace version 2 nor
      // cause a third request.
      guests.put('org', [guest('a')], {});
      await wait();
      expect([row.value?.name, card.value?.bio]).toEqual(['new', 'Pilot']);
      expect(urls()).toHaveLength(2);
    });

    it('keeps what a list has brought when the rest cannot be read', async () => {
      vi.spyOn(log, 'error').mockReturnValue();
      backend.answer(guestApi.read, () => ({ success: true, guestById: { a: { success: true } } }));
      backend.answer(guestApi.list, () => ({ success: true, guests: [guest('a')] }));
      const list = latest(guests.list('org', true));
      await wait();
      const card = latest(guests.guestModel(id, true));
      await wait(10_000);
      // The failed read concerns just the missing `bio`. The list needs no more than the
      // projection, so it stays complete while the card reports the failure.
      expect(list.value).toMatchObject({ status: 'COMPLETE', array: [{ name: 'a' }] });
      expect(card.value?.isSpecialNetwork()).toBe(true);
    });

    it('follows the pages of a list to their end', async () => {
      const pages = [
        { guests: [guest('c'), guest('b')], cursor: 'next', more: true },
        { guests: [guest('a')], more: false },
      ];
      // `shift` uses up the pages, so a request for the first page after an interruption would not
      // find it again. The last page ends the list with `more: false`.
      backend.answer(guestApi.list, () => ({ success: true, ...pages.shift() }));
      guests.put('org', [guest('gone')], {});
      const list = latest(guests.list('org', true));
      // Each page takes 50 ms, so after 70 ms the first has come and the second has not. 'gone'
      // still shows, since it might be on a later page; just the complete list may drop it.
      await wait(70);
      expect([list.value?.status, list.value?.array.map(({ name }) => name)]).toEqual(['PARTIAL', ['b', 'c', 'gone']]);
      await wait();
      expect([list.value?.status, list.value?.array.map(({ name }) => name)]).toEqual(['COMPLETE', ['a', 'b', 'c']]);
      expect(backend.requests.map(({ body }) => body)).toEqual([
        { orgId: 'org', limit: 2, cursor: null },
        { orgId: 'org', limit: 2, cursor: 'next' },
      ]);
    });
  });

  describe('lists', () => {
    it('reads an organisation once, in order, and drops what is gone', async () => {
      backend.answer(roomApi.list, () => ({ success: true, rooms: [json('b', { order: 2 }), json('a', { order: 1 })] }));
      const list = latest(rooms.list('org', true));
      expect(list.value?.isLoading).toBe(true);
      rooms.list('org', true).subscribe();
      await wait();
      expect(list.value?.array.map(({ name }) => name)).toEqual(['a', 'b']);
      expect(backend.requests).toHaveLength(1);

      backend.answer(roomApi.list, () => ({ success: true, rooms: [json('b')] }));
      reconnect();
      // Compared right after the reconnection: while the list is read again, the two old rooms
      // stay and the status does not fall back to loading.
      expect(list.value).toMatchObject({ status: 'COMPLETE', array: { length: 2 } });
      await wait();
      expect(list.value).toMatchObject({ status: 'COMPLETE', array: [{ name: 'b' }] });
    });

    it('has what an editor was refused meanwhile', async () => {
      const refusal = { success: false, reason: 'FORBIDDEN' };
      backend.answer(roomApi.read, ({ source }) => ({
        success: true,
        roomById: { a: source ? refusal : { success: true, model: json('a') } },
      }));
      backend.answer(roomApi.list, () => ({ success: true, rooms: [json('a')] }));
      // The list is under way for 400 ms and the editor's read for 10, so the refusal arrives
      // while the list is still running. Being newer than the list's request, it must not make the
      // room vanish from the list.
      backend.delay = 400;
      const list = latest(rooms.list('org', true));
      backend.delay = 10;
      rooms.roomSource(ids('a')[0]!, true).subscribe();
      await wait();
      expect(list.value?.array).toHaveLength(1);
    });

    it('reads a changed record until there is an answer', async () => {
      records['a'] = json('a', { name: 'new', mtime: 2 });
      const answer = backend.answers.get(roomApi.read.url)!;
      backend.answer(roomApi.list, () => ({ success: true, rooms: [json('a')] }));
      const list = latest(rooms.list('org', true));
      await wait();
      // Without a handler the reload fails, while the list holds version 1 as a normal record. The
      // failed read has to stay due, although there is something to show.
      backend.answers.delete(roomApi.read.url);
      rooms.reload(ids('a'));
      await wait();
      backend.answers.set(roomApi.read.url, answer);
      await wait(2000);
      expect(list.value?.array).toMatchObject([{ name: 'new' }]);
    });

    it('says that a record is missing which cannot be built, and reads it', async () => {
      vi.spyOn(log, 'error').mockReturnValue();
      const isUntold = latest(TestBed.inject(FailedReadsService).isUntold);
      const broken = json('a', { name: null as never });
      records['a'] = broken;
      backend.answer(roomApi.list, () => ({ success: true, rooms: [broken, json('b')] }));
      const list = latest(rooms.list('org', true));
      await wait(10_000);
      // The list as a whole succeeds with 'b' alone, and the notice says that something is
      // missing. Without it, a user could take the short list for the full one.
      expect([list.value?.array.map(({ name }) => name), isUntold.value]).toEqual([['b'], true]);
      records['a'] = json('a');
      await wait(20_000);
      expect([list.value?.array.length, isUntold.value]).toEqual([2, false]);
    });

    it('reads once for two who ask in answer to a change of the store', async () => {
      records['a'] = json('a');
      backend.answer(roomApi.list, () => ({ success: true, rooms: [json('a')] }));
      rooms.roomModel(ids('a')[0]!, true).subscribe((room) => {
        // Subscribes twice from within the handling of a store change, before the first request
        // has been noted in the table. The two must still end up with one request for the list.
        if (room) merge(rooms.list('org', true), rooms.list('org', true)).subscribe();
      });
      await wait();
      expect(backend.requests.map(({ url }) => url)).toEqual([roomApi.read.url, roomApi.list.url]);
    });

    it('that have expired are read again while they show, also if that happens during a read', async () => {
      const found = [json('a')];
      backend.answer(roomApi.list, () => ({ success: true, rooms: [...found] }));
      const list = latest(rooms.list('org', true));
      await wait();
      for (const id of ['b', 'c']) {
        // Both rounds take 20 ms in all and an answer takes 50, so they fall into one running
        // read, whose copy of `found` has neither 'b' nor 'c'. One more read brings both: three
        // requests with the first.
        rooms.reloadList();
        await wait(10);
        found.push(json(id)); // the read that runs is too old for it
        rooms.reloadList();
      }
      await wait();
      expect(list.value?.array).toHaveLength(3);
      expect(backend.requests).toHaveLength(3);
    });

    it('that leave records out say nothing about them', async () => {
      const guest = (guestId: string, name: string) => ({ guestId, mtime: 1, name });
      backend.answer(guestApi.read, () => ({ success: true, guestById: { a: { success: true, model: guest('a', 'former') } } }));
      backend.answer(guestApi.list, () => ({ success: true, guests: [guest('b', 'regular')] }));
      const regulars = TestBed.inject(RegularService);
      // 'a' is held before the list comes but is missing from it. With `isListPartial` this does
      // not mean that 'a' is gone, so it is read by itself and turns out to be 'former'.
      regulars.put('org', [guest('a', 'regular')], {});
      const list = latest(regulars.list('org', true));
      await wait();
      expect(list.value?.array.map(({ name }) => name)).toEqual(['former', 'regular']);
    });

    it('asks again when there was no answer, says so until there is one, and does not ask after a refusal', async () => {
      backend.delay = 100;
      const list = latest(rooms.list('org', true));
      await wait(500);
      expect(list.value?.status).toBe('ERROR');
      await wait(650); // the next request is on its way
      expect([backend.requests.length, list.value?.status]).toEqual([2, 'ERROR']);
      rooms.retryList('org');
      // The second request is under way, so no third one goes out. Just the status changes at
      // once, so that the user sees a reaction.
      expect([backend.requests.length, list.value?.status]).toEqual([2, 'INITIAL']);
      // The answer of the running request was fixed when it was sent, so it still fails like an
      // outage. The third request is the first to get the refusal, and after that no more follow.
      backend.answer(roomApi.list, () => ({ success: false, reason: 'ListRoomReason.FORBIDDEN' }));
      await wait(120_000);
      expect(backend.requests).toHaveLength(3);
      expect(list.value?.status).toBe('ERROR');
      reconnect();
      expect(list.value?.status).toBe('INITIAL');
    });
  });

  describe('changes', () => {
    it('give each caller its own result', async () => {
      backend.answer(roomApi.update, ({ roomId, name }) =>
        roomId === 'a' ? { success: false, reason: 'UpdateRoomReason.FORBIDDEN' } : { success: true, room: json(roomId, { name }) },
      );
      const [a, b] = ids('a', 'b') as [OrgRoomId, OrgRoomId];
      const [first, second] = [latest(rooms.update(a, { name: 'x' })), latest(rooms.update(b, { name: 'y' }))];
      const isInProgress = latest(rooms.isAnyInProgress('org'));
      const inProgress = latest(rooms.inProgress('org'));
      // Compared before any time has passed: both changes are counted as soon as they are asked
      // for, whether or not they will succeed.
      expect([first.value?.status, isInProgress.value, inProgress.value]).toEqual(['LOADING', true, [a, b]]);
      await wait();
      expect(first.value).toMatchObject({ status: 'ERROR', reason: 'UpdateRoomReason.FORBIDDEN' });
      expect(second.value).toMatchObject({ status: 'SUCCESS', model: { name: 'y' } });
      expect([isInProgress.value, inProgress.value]).toEqual([false, []]);
    });

    it('say whether it is the record that no longer exists', async () => {
      records = { b: json('b') };
      backend.answer(roomApi.update, () => ({ success: false, reason: 'UpdateRoomReason.NOT_FOUND' }));
      const ends = ids('a', 'b').map((id) => latest(rooms.update(id as OrgRoomId, { name: 'x' })));
      await wait();
      // Both updates fail with the same reason, but just 'a' is really missing from `records`. The
      // reason may also concern something else, so 'b' must not be reported as gone.
      expect(ends.map(({ value }) => Reflect.get(value!, 'message'))).toEqual([goneText, undefined]);
    });

    it('show at once in the list', async () => {
      backend.answer(roomApi.list, () => ({ success: true, rooms: [json('a')] }));
      backend.answer(roomApi.create, ({ name }) => ({ success: true, room: json('b', { name }) }));
      backend.answer(roomApi.remove, () => ({ success: true }));
      const list = latest(rooms.list('org', true));
      await wait();
      rooms.create({ orgId: 'org', name: 'new' });
      rooms.remove(ids('a')[0]!);
      await wait();
      // The list handler would still answer with 'a' alone. That just the new room shows must
      // therefore come from the answers to the two changes.
      expect(list.value?.array).toMatchObject([{ name: 'new' }]);
    });

    it.each([{}, { isUncertain: true, isOutage: true }])(
      'of the order stop at a failure, and read again where the records are',
      async (doubt) => {
        backend.answer(roomApi.update, ({ roomId }) =>
          roomId === 'b' ? { success: false, ...doubt } : { success: true, room: json(roomId, { order: 1 }) },
        );
        const reorder = ids('a', 'b', 'c').map((id, order) => [id, order] as const);
        const state = latest(rooms.permute('org', reorder));
        await wait();
        expect(state.value?.status).toBe('ERROR');
        const [first, second, ...others] = backend.requests.map(({ url }) => url);
        // Two updates go out, for 'a' and 'b', and none for 'c'. The set folds the reads that
        // follow into one entry, as their number does not matter here.
        expect([first, second, ...new Set(others)]).toEqual([roomApi.update.url, roomApi.update.url, roomApi.read.url]);
      },
    );

    it('of the order go on when a record is deleted meanwhile', async () => {
      backend.answer(roomApi.update, ({ roomId, ...changes }) =>
        roomId === 'a' ? { success: false, reason: 'UpdateRoomReason.NOT_FOUND' } : { success: true, room: json(roomId, changes) },
      );
      const list = latest(rooms.list('org', false));
      const state = latest(
        rooms.permute(
          'org',
          ids('a', 'b').map((id, order) => [id, order] as const),
        ),
      );
      await wait();
      // 'a' is gone, so its place in the order no longer matters and the loop goes on. The list
      // holds just 'b' with order 1.
      expect([state.value?.status, list.value?.array.map(({ order }) => order)]).toEqual(['SUCCESS', [1]]);
    });

    it('are not undone by older records', async () => {
      const [id] = ids('a') as [OrgRoomId];
      const list = latest(rooms.list('org', false));
      let mtime = 1;
      backend.answer(roomApi.update, ({ name }) => ({ success: true, room: json('a', { name, nameSource: name, mtime: ++mtime }) }));
      backend.answer(roomApi.remove, () => ({ success: true }));
      backend.answer(roomApi.list, () => ({ success: true, rooms: [json('a')] }));
      // The first update takes 100 ms and gets `mtime` 2, the second takes 50 and gets 3. The
      // older answer thus arrives last and must not bring back the name 'old'.
      backend.delay = 100;
      rooms.update(id, { name: 'old' });
      backend.delay = 50;
      rooms.update(id, { name: 'new' });
      await wait();
      rooms.put('org', [json('a')], {});
      expect(list.value?.array).toMatchObject([{ name: 'new' }]);

      rooms.list('org', true).subscribe();
      // The list request left with 50 ms and the removal follows with 10. The list therefore
      // arrives after the removal and still contains 'a', which must not return.
      backend.delay = 10;
      rooms.remove(id);
      await wait();
      expect(list.value?.array).toEqual([]);
    });

    describe('whose answer is lost', () => {
      // `isUncertain` means that the backend may have carried out the change although no result
      // came back. The store has to look at the records to find out.
      const lost = { success: false, message: 'no answer', isUncertain: true };
      const name = 'Aula';
      const sent = (url: string) => backend.requests.filter((it) => it.url === url).length;
      /** The backend creates a room with each request, and answers from the given attempt on. */
      const createRooms = (answeredFrom: number) =>
        backend.answer(roomApi.create, (room) => {
          // The request is already counted, so the first attempt makes 'new1'. With `Infinity`
          // each attempt creates a room but loses the answer; with 0 each one is answered.
          const id = `new${sent(roomApi.create.url)}`;
          records[id] = json(id, { ...room, mtime: Date.now() });
          return sent(roomApi.create.url) < answeredFrom ? lost : { success: true, room: records[id] };
        });
      const listRooms = () => backend.answer(roomApi.list, () => ({ success: true, rooms: Object.values(records) }));
      const create = async () => {
        const state = latest(rooms.create({ orgId: 'org', name }));
        await wait(20_000);
        return state.value;
      };

      it('create one record, and say so', async () => {
        // Has the same name but is a day old. It must not pass for the room that was just created,
        // or a creation that failed would look like a success.
        records['old'] = json('old', { name, mtime: Date.now() - DAY });
        createRooms(Infinity);
        listRooms();
        expect(await create()).toMatchObject({ status: 'SUCCESS', model: { name } });
        expect(Object.keys(records)).toEqual(['old', 'new1']);
      });

      it('create one record also when it cannot be looked for until the second attempt', async () => {
        createRooms(Infinity);
        expect(await create()).toMatchObject({ status: 'ERROR', isUncertain: true, message: expect.stringContaining('could not confirm') });
        // Sends no second request, as the first may have worked; the keys below show that just
        // 'new1' exists. Once the list can be read, the third call finds that room.
        expect(await create()).toMatchObject({ status: 'ERROR', isUncertain: true });
        listRooms();
        expect(await create()).toMatchObject({ status: 'SUCCESS' });
        expect(Object.keys(records)).toEqual(['new1']);
        // The doubt is settled by now, so the same input is a new wish and creates 'new2'.
        expect(await create()).toMatchObject({ status: 'SUCCESS' });
        expect(Object.keys(records)).toEqual(['new1', 'new2']);
      });

      it('show the new record when the answer comes after the form was closed', async () => {
        listRooms();
        const list = latest(rooms.list('org', true));
        await wait();
        const late = timer(10_000).pipe(
          map(() => ({ success: true, room: (records['late'] = json('late', { name, nameSource: name, mtime: Date.now() })) })),
        );
        // `late` carries the real answer, which comes 10 seconds after the call was given up. The
        // room does not exist before, so looking for it earlier finds nothing.
        backend.answer(roomApi.create, () => ({ ...lost, late }));
        expect(await create()).toMatchObject({ status: 'SUCCESS' });
        expect(list.value?.array).toMatchObject([{ name }]);
      });

      it('create another record in a form that was opened anew, also with the same name', async () => {
        const create = async (progressId: string) => {
          const state = latest(rooms.create({ orgId: 'org', name }, progressId));
          await wait(20_000);
          return state.value;
        };
        createRooms(Infinity);
        expect(await create('first')).toMatchObject({ status: 'ERROR', isUncertain: true });
        createRooms(0);
        // The input is the same as before and the first creation is still in doubt. The other
        // progress id marks a new form, so a request is sent and 'new2' appears.
        expect(await create('second')).toMatchObject({ status: 'SUCCESS' });
        expect(Object.keys(records)).toEqual(['new1', 'new2']);
      });

      it('do not hide later changes where the clock of the device is ahead', async () => {
        const [id] = ids('a') as [OrgRoomId];
        // The records have no `mtime`, so their age has to come from the `atime` of the answer,
        // which is a minute behind the device.
        const [model, atime] = [(name: string) => ({ ...json('a', { name, nameSource: name }), mtime: undefined }), Date.now() - 60_000];
        backend.answer(roomApi.update, () => lost);
        backend.answer(roomApi.read, () => ({ success: true, atime, roomById: { a: { success: true, model: model('silent') } } }));
        const room = latest(rooms.roomModel(id, false));
        rooms.update(id, { name: 'silent' });
        await wait();
        expect(room.value?.name).toBe('silent');
        // Five seconds later on the backend's clock, but still 55 seconds behind the time at which
        // the test began. If the found change were dated by the device's clock, 'loud' would look
        // older and be dropped.
        backend.answer(roomApi.update, () => ({ success: true, atime: atime + 5_000, room: model('loud') }));
        rooms.update(id, { name: 'loud' });
        await wait();
        expect(room.value?.name).toBe('loud');
      });

      it('create one record whose list has less than was entered', async () => {
        createRooms(Infinity);
        listRooms();
        const state = latest(rooms.create({ orgId: 'org', name, email: 'aula@sample.test' } as never));
        // The list leaves `email` undefined. A field that the list does not bring cannot speak
        // against a match, so the room is recognised by its name.
        backend.answer(roomApi.list, () => ({ success: true, rooms: Object.values(records).map((it) => ({ ...it, email: undefined })) }));
        await wait(20_000);
        expect(state.value).toMatchObject({ status: 'SUCCESS' });
      });

      it.each([
        [{ message: notCertain, isOutage: true }, connectionFailed],
        [{ message: 'internal error' }, 'internal error'],
      ])('can be tried again when nothing was created, and say why: %o', async (failure, shown) => {
        backend.answer(roomApi.create, () => ({ ...lost, ...failure }));
        listRooms();
        const state = await create();
        expect(state).toMatchObject({ status: 'ERROR', message: shown });
        // The list came and had no new room, so it is certain that nothing was created. The flag
        // has to be gone, because it would keep the next attempt from being sent.
        expect(state).not.toHaveProperty('isUncertain');
        createRooms(0);
        expect(await create()).toMatchObject({ status: 'SUCCESS' });
      });

      it.each([
        { title: 'succeed if the record is as asked for', stored: { name }, status: 'SUCCESS' },
        { title: 'fail if it is not', stored: {}, status: 'ERROR' },
      ])('$title', async ({ stored, status }) => {
        records = { a: json('a') };
        backend.answer(roomApi.update, () => {
          // The version rises in both cases, so `mtime` alone proves nothing. Just the name
          // decides whether this change was made.
          records['a'] = json('a', { ...stored, mtime: 2 });
          return lost;
        });
        const state = latest(rooms.update(ids('a')[0]!, { name }));
        await wait(61_000);
        expect(state.value).toMatchObject({ status });
      });

      it.each([
        { title: 'succeed if the user no longer sees the record', after: 'GONE' as const, left: [], status: 'SUCCESS' },
        { title: 'fail if the user still sees it', after: 'GONE' as const, left: [json('a')], status: 'ERROR' },
        { title: 'succeed if they have made of it what they should', after: { name }, left: [json('a', { name })], status: 'SUCCESS' },
      ])('$title', async ({ after, left, status }) => {
        records = { a: json('a') };
        const change = call<object>()({ url: '/change', log: 'Change', reasonEnum: reasonEnum('ChangeReason') });
        backend.answer(change, () => {
          records = Object.fromEntries(left.map((it) => [it.roomId, it]));
          return lost;
        });
        // `after` tells the store how to recognise success where the request itself does not show
        // it: 'GONE' if the record should disappear, or the fields that it should have.
        const state = latest(rooms.updateBy(change, ids('a')[0]!, {}, after));
        await wait(61_000);
        expect(state.value).toMatchObject({ status });
      });

      it('fail each time if nothing has changed, also for somebody who may not edit the record', async () => {
        records = { a: json('a') };
        backend.answer(roomApi.read, ({ source }) => ({
          success: true,
          roomById: { a: source ? { success: false, reason: 'FORBIDDEN' } : { success: true, model: records['a'] } },
        }));
        const change = call<object>()({ url: '/change', log: 'Change', reasonEnum: reasonEnum('ChangeReason') });
        backend.answer(change, () => ({ ...lost, isOutage: true }));
        rooms.roomModel(ids('a')[0]!, true).subscribe();
        await wait();
        for (const attempt of [1, 2]) {
          // `nextChange` has to be called before the update, so that `doubtSince` covers the doubt
          // that this update is about to raise.
          const doubt = latest(doubtSince(nextChange()));
          const state = latest(rooms.updateBy(change, ids('a')[0]!, { addMembers: ['ben'] }));
          await wait();
          expect([state.value?.status, doubt.value], `${attempt}`).toMatchObject(['LOADING', { isUncertain: true }]);
          await wait(60_000);
          // The record has no field that shows `addMembers`, and it stays as it was. So the result
          // remains uncertain even after the store has given up looking, and the second attempt
          // must end in the same way.
          expect(state.value, `${attempt}, a minute later`).toMatchObject({ status: 'ERROR', isUncertain: true });
        }
      });

      it('are made after all when the record shows it, or when a second attempt is refused for that', async () => {
        const [id] = ids('a') as [OrgRoomId];
        records = { a: json('a') };
        rooms.roomModel(id, true).subscribe();
        await wait();
        backend.answer(roomApi.update, () => ({ ...lost, isOutage: true }));
        const update = async () => {
          const state = latest(rooms.update(id, { name }));
          await wait();
          return state;
        };
        const state = await update();
        expect(state.value?.status).toBe('LOADING');
        records = { a: json('a', { name, mtime: 2 }) };
        rooms.reload([id]);
        await wait();
        expect(state.value?.status).toBe('SUCCESS');
        backend.answer(roomApi.update, () => ({ success: false, reason: 'FORBIDDEN' }));
        // The record already has the wanted name. The first refusal therefore still ends as a
        // success, while the same refusal for the attempt after it is an error.
        expect([(await update()).value?.status, (await update()).value?.status]).toEqual(['SUCCESS', 'ERROR']);
      });

      it.each([
        { title: 'made, as a message had told before', told: { name, mtime: 2 }, end: 'SUCCESS' },
        {
          title: 'made, though the request hung until the connection broke',
          told: { name, mtime: 2 },
          late: timer(30_000),
          end: 'SUCCESS',
        },
        { title: 'made, without a new version', found: () => ({ name }), end: 'SUCCESS' },
        { title: 'not made, but others have changed it', changes: { photo: 'a' }, found: () => ({ mtime: Date.now() }), end: 'ERROR' },
      ])('are looked for after a long outage: $title', async ({ changes = { name }, told, late, found, end }) => {
        const [id] = ids('a') as [OrgRoomId];
        const network = TestBed.inject(NetworkConnectionStatusChangeService);
        const read = backend.answers.get(roomApi.read.url)!;
        records = { a: json('a') };
        rooms.roomModel(id, true).subscribe();
        await wait();
        const reply = { ...lost, isOutage: true };
        backend.answer(roomApi.update, () => ({ ...reply, late: late?.pipe(map(() => reply)) }));
        // The update takes five seconds and the reload after it 50 ms. The store thus sees the
        // changed record while the update is still running, before its answer is lost.
        backend.delay = 5_000;
        const state = latest(rooms.update(id, changes as object));
        backend.delay = 50;
        records = { a: json('a', told) };
        rooms.reload([id]);
        await wait();
        backend.answers.delete(roomApi.read.url);
        network.force(false);
        await wait(10_000);
        // A whole day without a connection must not end the change as failed, since nobody could
        // look at the record in that time.
        await wait(DAY);
        expect(state.value?.status).toBe('LOADING');

        // `found` is called after the outage, so its `Date.now()` is a day later than the update.
        // In the last case that is a new version without the `photo` that was asked for, hence the
        // error.
        records = { a: json('a', found?.() ?? told) };
        backend.answers.set(roomApi.read.url, read);
        network.force(true);
        reconnect();
        await wait(61_000);
        expect(state.value?.status).toBe(end);
      });

      it('are looked for only a few times in a record that does not say when it was changed', async () => {
        records = { a: { ...json('a'), mtime: undefined as never } };
        rooms.roomModel(ids('a')[0]!, true).subscribe();
        await wait();
        backend.answer(roomApi.update, () => ({ ...lost, isOutage: true }));
        rooms.update(ids('a')[0]!, { name });
        await wait(70_000);
        // Without an `mtime`, no read can show that the record is newer than the change. The
        // search has to end by itself and not go on for as long as the record is shown.
        expect(backend.reads().length).toBeLessThan(10);
      });

      it('are certainly not made if the backend has answered, and the record is as before', async () => {
        records = { a: json('a') };
        rooms.roomModel(ids('a')[0]!, true).subscribe();
        await wait();
        backend.answer(roomApi.update, () => lost);
        const state = latest(rooms.update(ids('a')[0]!, { name }));
        await wait();
        expect(state.value).toMatchObject({ status: 'ERROR', message: 'no answer' });
        // Unlike in the cases with `isOutage`, the backend did answer here, so the change is not
        // still under way. One look at the unchanged record is enough for a definite error with
        // the backend's message.
        expect(state.value).not.toHaveProperty('isUncertain');
      });

      it('delete', async () => {
        backend.answer(roomApi.remove, () => lost);
        const state = latest(rooms.remove(ids('a')[0]!));
        // `records` is empty, so the read after the lost answer gets NOT_FOUND, which is what the
        // deletion was meant to achieve.
        await wait();
        expect(state.value).toMatchObject({ status: 'SUCCESS' });
      });
    });

    it('show what is there after a failure', async () => {
      backend.answer(roomApi.list, () => ({ success: true, rooms: [json('a')] }));
      backend.answer(roomApi.remove, () => ({ success: false, reason: 'DeleteRoomReason.FORBIDDEN' }));
      const list = latest(rooms.list('org', true));
      await wait();
      rooms.remove(ids('a')[0]!);
      await wait();
      // The removal is refused, yet the read that follows finds no 'a' in `records`. What the
      // backend holds now counts more than the failed change and the older list.
      expect(list.value?.array).toEqual([]);
    });
  });

  it.each(Array.from({ length: 100 }, (_, i) => i + 1))('shows in the end what the backend holds, whatever happens (%i)', async (seed) => {
    // A small generator that repeats for each seed, so a failing run can be replayed by its
    // number. The product stays below 2^53 and is exact. Seed 1 becomes 48,271, so `random(1000)`
    // gives 271.
    const random = (below: number) => (seed = (seed * 48_271) % 2_147_483_647) % below;
    let isOrganiser = seed % 2 === 0;
    // Both sides are functions, because they are evaluated at the very end: what a view should
    // show depends on the records and rights at that time, not on those when it was opened.
    const views: { readonly shown: () => string | undefined; readonly held: () => string }[] = [];
    let mtime = 1;
    const nameOf = ({ roomId }: OrgRoomId) => records[roomId]?.name ?? '';
    // Sorts the names, since just the content of the list is compared. The rooms all have order 0,
    // so their sequence is not defined by it.
    const names = (all: readonly { readonly name: string }[] = []) => `${all.map(({ name }) => name).sort()}`;
    const tell = ({ orgId, roomId }: OrgRoomId) =>
      TestBed.inject(IncomingMessageService).handleReply([{ type: 'SPOT_CHANGE', data: { orgId, roomId } }]);

    const read = backend.answers.get(roomApi.read.url)! as (request: ReadRequest) => object;
    const refused = Object.fromEntries(['a', 'b', 'c'].map((id) => [id, { success: false, reason: 'FORBIDDEN' }]));
    // Puts both handlers back after `answers.clear()`. They read `isOrganiser` and `records` for
    // each request and so need no change when these do.
    const recover = () => {
      backend.answer(roomApi.read, (request) => (request.source && !isOrganiser ? { success: true, roomById: refused } : read(request)));
      backend.answer(roomApi.list, () => ({ success: true, rooms: Object.values(records) }));
    };
    const events: readonly ((id: OrgRoomId) => void)[] = [
      (id) => {
        const card = latest(rooms.roomModel(id, true));
        views.push({ shown: () => card.value?.name, held: () => nameOf(id) });
      },
      (id) => {
        const editor = latest(rooms.roomSource(id, true));
        views.push({ shown: () => editor.value?.nameSource, held: () => (isOrganiser ? nameOf(id) : '') });
      },
      () => {
        const list = latest(rooms.list('org', true));
        views.push({ shown: () => names(list.value?.array), held: () => names(Object.values(records)) });
      },
      (id) => {
        // A deleted room is not brought back. The counter goes into both name and `mtime`, so a
        // name such as 'a2' occurs once and shows which version a view has.
        if (records[id.roomId]) records[id.roomId] = json(id.roomId, { name: `${id.roomId}${++mtime}`, mtime });
        tell(id);
      },
      (id) => {
        delete records[id.roomId];
        tell(id);
      },
      () => {
        isOrganiser = !isOrganiser;
        // A change of rights alters what each room may show, so all three are reported. Without
        // these messages the open editors would have no cause to read again.
        ids('a', 'b', 'c').forEach(tell);
      },
      reconnect,
      () => backend.answers.clear(),
      recover,
    ];

    records = { a: json('a'), b: json('b'), c: json('c') };
    recover();
    for (let i = 0; i < 30; i++) {
      backend.delay = random(1000);
      // The first draw picks one of nine events, the second a room, which some events ignore. With
      // seed 1 the first round has a delay of 271 ms and then index 6, the reconnection.
      events[random(events.length)]!(ids('a', 'b', 'c')[random(3)]!);
      await wait(random(500));
    }
    // The events may have ended with the network cut. Just with a working backend can the views be
    // expected to catch up within the next three minutes.
    recover();
    await wait(180_000);
    const { length } = backend.requests;
    await wait(600_000);
    // Once all views are up to date, ten more minutes must bring no request. This catches a record
    // that is read over and over, which the comparison of the contents below would not notice.
    expect(backend.requests).toHaveLength(length);
    expect(views.map(({ shown }) => shown())).toEqual(views.map(({ held }) => held()));
  });
});
