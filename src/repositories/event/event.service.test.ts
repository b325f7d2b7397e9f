/*
 * Checks what `EventService` derives from an event's JSON, how it takes in pushed messages, and
 * what it reports after a request. One mock, `read`, answers every backend call and fails unless a
 * test queues a reply, so replies have to be queued in the order in which the service sends its
 * requests. The user is `anna` throughout, which decides whose answer counts and who the other
 * person in a chat is.
 */
import { TestBed } from '@angular/core/testing';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { OrgProfileId } from '@core/ids/org-ids';
import type { Call } from '@core/requests/call';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { TimedPeriod } from '@core/time/period.api';
import { EventType } from '../organization/event-type';
import { lastValueFrom } from 'rxjs';
import type { EventJson } from './event.api';
import { EventService } from './event.service';

const at = (hour: number) => TimedPeriod.fromStartDate(new Date(2026, 5, 17, hour), 30);

describe('EventService', () => {
  const read = vi.fn((_: Call<object, object>, __: object): object => ({ success: false }));
  let events: EventService;
  // Stores an event as if the backend had sent it and returns its model. The fields given override
  // the defaults, so `put({})` is a plain meeting without an organisation.
  const put = (json: Partial<EventJson>) => events.put('', [{ eventId: 'a', mtime: 1, eventType: 'GENERIC', ...json }], {})[0]!;

  beforeEach(() => {
    // Forgets the recorded calls but keeps the failing default reply.
    read.mockClear();
    const login = { provide: LoginService, useValue: { accountId: () => 'anna' } };
    TestBed.configureTestingModule({ providers: [...provideStoreWith(read), login] });
    events = TestBed.inject(EventService);
  });

  it('has the chat of each kind', () => {
    // A generic event of an organisation is a lecture and has a lecture's chat; the type `MEET`
    // keeps the event's own chat although the organisation is the same.
    expect(`${put({ orgId: 'expo' }).chatId} ${put({ orgId: 'expo', eventType: 'MEET' }).chatId}`).toBe('LECTURE-expo-a EVENT-a');
    const booked = (origin: string) => `${put({ orgId: 'expo', eventType: 'PHONE_BOOTH', origin }).chatId}`;
    // A booked slot stays in the chat with the exhibitor from which it came, but an `ORGA` origin
    // does not count as such, so the event's own chat is used.
    expect([booked('VENDOR_USER-expo-quayline-ben'), booked('ORGA-expo')]).toEqual(['VENDOR_USER-expo-quayline-ben', 'EVENT-a']);
  });

  // The organisation takes precedence over the origin, as the first row has both. A pair of `anna`
  // with herself has no other person, so it is standalone, as is an origin in another event.
  it.each([
    [{ orgId: 'expo', origin: 'PAIR-anna-ben' }, 'ORG'],
    [{ origin: 'PROFILE-anna-ben' }, 'PAIR'],
    [{ origin: 'GROUP-night' }, 'GROUP'],
    [{ origin: 'EVENT-b' }, 'STANDALONE'],
    [{ origin: 'PAIR-anna-anna' }, 'STANDALONE'],
    [{}, 'STANDALONE'],
  ])('tells where %o was arranged', (json, kind) => {
    expect(put(json).originKind).toBe(kind);
  });

  it('has a new meeting without a read, until the user declines it', () => {
    let ids: readonly string[] = [];
    events.nonRejectedMeetings.subscribe((meetings) => (ids = meetings.map(({ eventId }) => eventId)));
    // Delivers the whole event within the message. This is why the list can fill while `read` is
    // never called.
    const push = (eventId: string, rsvp: EventJson['rsvp'], mtime = 1) => {
      const data: EventJson = { eventId, mtime, eventType: 'GENERIC', rsvp };
      TestBed.inject(IncomingMessageService).handleReply([{ type: 'EVENT_MAJOR', data }]);
    };
    push('new', { ben: 'YES', anna: 'NONE' });
    push('ofOthers', { ben: 'YES', vera: 'NONE' }); // an exhibitor's staff hears of it
    expect(ids).toEqual(['new']);
    // The higher `mtime` marks this as a later state of the same event, in which `anna` has
    // declined.
    push('new', { ben: 'YES', anna: 'NO' }, 2);
    expect([ids, read.mock.calls]).toEqual([[], []]);
  });

  it('gives the id of a new meeting, or why there is none', async () => {
    const book = () =>
      lastValueFrom(
        events.createSpot({
          progressId: '1',
          orgProfileId: OrgProfileId.make('expo', 'ben'),
          eventType: EventType.SPOT,
          period: TimedPeriod.fromStartDate(new Date(), 30),
          message: '',
        }),
      );
    // The reply carries the event besides its id, but the caller gets the id alone.
    read.mockReturnValueOnce({ success: true, eventId: 'x', event: { eventId: 'x', mtime: 1, eventType: 'SPOT', orgId: 'expo' } });
    expect(await book()).toEqual({ status: 'SUCCESS', model: 'x' });
    read.mockReturnValueOnce({ success: false, reason: 'CreateSpotEventReason.CONFLICT' });
    expect(await book()).toMatchObject({ status: 'ERROR', reason: 'CreateSpotEventReason.CONFLICT' });
  });

  // The last column follows from comparing the proposed times with those of the event as read
  // afterwards. In the third row the event still has 4:00 instead of the proposed 5:00, so the
  // proposal counts as failed, even though the event has a newer `mtime`.
  it.each([
    ['another time, which is fixed then', [at(5)], { period: at(5).toJson() }, 'SUCCESS'],
    ['several, which are voted on', [at(5), at(6)], { periodCollection: { periods: [at(5), at(6)].map((it) => it.toJson()) } }, 'SUCCESS'],
    ['one that never arrived', [at(5)], { period: at(4).toJson() }, 'ERROR'],
  ])('knows after a lost answer whether it has proposed %s', async (_, periods, after, status) => {
    put({});
    // The first reply is for the proposal itself and leaves open whether it arrived; the second is
    // for the read that settles it.
    read.mockReturnValueOnce({ success: false, isUncertain: true });
    const model = { eventId: 'a', mtime: 2, eventType: 'GENERIC', ...after };
    read.mockReturnValueOnce({ success: true, eventById: { a: { success: true, model } } });
    expect(await lastValueFrom(events.proposeTimes('a', periods, new Date()))).toMatchObject({ status });
  });

  it('reads again what others have changed, if somebody has asked for it', () => {
    // The read after a message waits for a timer, so the fake timers have to be there before the
    // message is handled.
    vi.useFakeTimers();
    put({});
    // Only `a` was stored before, so the message about `b` must not cause a read.
    const channel = [
      { type: 'EVENT_DELETE' as const, data: { eventIds: ['b'] } },
      { type: 'LECTURE_CHANGE' as const, data: { orgId: 'expo', eventId: 'a' } },
    ];
    TestBed.inject(IncomingMessageService).handleReply(channel);
    vi.runOnlyPendingTimers();
    // Restored before the comparison, so that a failure there leaves no fake timers behind for
    // other tests.
    vi.useRealTimers();
    expect(read.mock.calls).toEqual([[expect.anything(), expect.objectContaining({ eventIdList: ['a'] })]]);
  });
});
