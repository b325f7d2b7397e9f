/*
 * Drives PhoneService against a fake HTTP layer and checks which call it makes the current one.
 * Posts are recorded in `requests` and stay open until a test replies through `answer`, so each
 * test decides when and in which order the backend speaks. Changes come in through
 * IncomingMessageService, after which the client reads the call. `json` builds a call, `change`,
 * `create` and `join` feed it in, and `shown` condenses the current call into a string to compare.
 */
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { OrgProfileId } from '@core/ids/org-ids';
import { log } from '@core/log/logger';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { LoginService } from '@core/session/login.service';
import { NEVER, Subject } from 'rxjs';
import { PhoneTrackService } from './phone-track.service';
import { type PhoneJson, phoneApi, phoneTrackApi } from './phone.api';
import { type CurrentCall, PhoneService, PhoneState, PhoneType } from './phone.service';

describe('PhoneService', () => {
  // A request leaves this list when `answer` replies to it, so what remains is still open, in the
  // order of sending.
  const requests: { readonly url: string; readonly request: object; readonly answer: Subject<object> }[] = [];
  let phones: PhoneService;
  let current: CurrentCall | undefined;
  // The source of `mtime`: a call built later by `json` counts as newer, whenever it is delivered.
  let time = 0;

  beforeEach(() => {
    vi.useFakeTimers();
    // The array is emptied in place because it is a constant.
    requests.length = time = 0;
    // Records at the time of the call, not of the subscription. A Subject keeps nothing for late
    // subscribers, so a reply reaches whoever is subscribed at that moment.
    const post = ({ url }: { readonly url: string }, request: object) => {
      const answer = new Subject<object>();
      requests.push({ url, request, answer });
      return answer;
    };
    // The user is 'anna', and `json` has 'ben' as creator by default. That is why calls ring here
    // unless a test sets `creatorId`.
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpApiCallService, useValue: { post } },
        { provide: OnlineFacade, useValue: { connectedAt: NEVER } },
        { provide: LoginService, useValue: { accountId: () => 'anna' } },
      ],
    });
    phones = TestBed.inject(PhoneService);
    // `current` emits its value on subscribing, so this also clears what the test before has left
    // in the variable.
    phones.current.subscribe((call) => (current = call));
  });

  afterEach(() => vi.useRealTimers());

  // JITSI matters as the default: a call of another type no longer blocks others once it has
  // stopped ringing.
  const json = (phoneId: string, phoneState: PhoneJson['phoneState'], more: Partial<PhoneJson> = {}): PhoneJson => ({
    ...{ phoneId, phoneState, phoneType: 'JITSI', chatId: 'PAIR-anna-ben', creatorId: 'ben', ctime: 1, mtime: ++time, ...more },
  });
  const answer = ({ url }: { readonly url: string }, reply: object) => {
    // The oldest open request to this address is answered first.
    const index = requests.findIndex((it) => it.url === url);
    // With index -1, `splice` would take the last request, which belongs to another address.
    // Removing nothing leaves `sent` undefined, and the test fails on the next line.
    const [sent] = requests.splice(index, index < 0 ? 0 : 1);
    sent!.answer.next(reply);
  };
  /** The backend tells of a change, and the client reads the call. */
  const change = (phone: PhoneJson | undefined, phoneId = phone?.phoneId, reason = 'NOT_FOUND') => {
    TestBed.inject(IncomingMessageService).handleReply([{ type: 'PHONE_CHANGE', data: { phoneId } }]);
    // The read is not sent at once. Without moving the clock, `answer` would find no request to
    // reply to.
    vi.advanceTimersByTime(400);
    // A missing call needs its id as the second argument, since there is no model to take it from.
    answer(phoneApi.read, {
      success: true,
      phoneById: { [phoneId!]: phone ? { success: true, model: phone } : { success: false, reason } },
    });
  };
  const create = (phone: PhoneJson) => {
    phones.create({ chatId: ChatId.fromPairId('anna', 'ben') });
    answer(phoneApi.create, { success: true, phone });
  };

  // The uncertain failure makes `sendAgain` post a second time, without waiting for the clock. If
  // it did not, the second `answer` would find no request and fail.
  it('joins the call that it has created although the answer was lost', () => {
    phones.create({ chatId: ChatId.fromPairId('anna', 'ben') });
    answer(phoneApi.create, { success: false, isUncertain: true });
    answer(phoneApi.create, { success: true, phone: json('own', 'RINGING', { creatorId: 'anna' }) });
    expect(current?.phone.phoneId).toBe('own');
  });
  const join = (phone: PhoneJson) => {
    phones.join(phone.phoneId);
    answer(phoneApi.join, { success: true, phone });
  };
  // The part stays JOINED between the two attempts, so the late success still shows the call.
  it('is in the call that it has accepted although the answer was lost', () => {
    change(json('a', 'RINGING'));
    phones.join('a');
    answer(phoneApi.join, { success: false, isUncertain: true });
    answer(phoneApi.join, { success: true, phone: json('a', 'IN_CALL') });
    expect(shown()).toBe('a IN_CALL');
  });
  // Call 'a' is seen ringing and then answered, so the time of the change is kept: 60,000 + 400
  // from `change` + 12,000 = 72,400. Call 'b' has not rung here, so `beginOf` falls back to its
  // `ctime`, which is 1.
  it('counts the time of a call from the answer, and of one that it joins later from its beginning', () => {
    vi.setSystemTime(60_000);
    change(json('a', 'RINGING'));
    vi.advanceTimersByTime(12_000);
    const answeredAt = Date.now();
    join(json('a', 'IN_CALL'));
    expect(phones.beginOf(current!.phone).getTime()).toBe(answeredAt);
    phones.hangup('a');
    join(json('b', 'IN_CALL'));
    expect(phones.beginOf(current!.phone).getTime()).toBe(1);
  });
  // Leaves 'a' ringing and 'b' waiting unseen, the start for the cases in which the second call
  // gets its turn.
  const callTwice = () => (change(json('a', 'RINGING')), change(json('b', 'RINGING')));
  // Without 'rings', a RINGING call is one that the user has made or has just accepted.
  const shown = () =>
    current && [current.phone.phoneId, PhoneState.getName(current.state), ...(current.isRinging ? ['rings'] : [])].join(' ');

  // Each row gives a name, the events and the expected result of `shown`. Take the call that came
  // in during another one: joining 'a' stops its ringing while 'b' stays watched as RINGING.
  // Hanging up marks 'a' as LEFT and clears the current call, then `ringNext` passes over 'a',
  // which has a part, and rings for 'b', which has none.
  it.each<[string, () => void, string | undefined]>([
    ['rings', () => change(json('a', 'RINGING')), 'a RINGING rings'],
    ['keeps ringing', () => (change(json('a', 'RINGING')), change(json('a', 'RINGING'))), 'a RINGING rings'],
    ['stops when the caller gives up', () => (change(json('a', 'RINGING')), change(json('a', 'HANGUP'))), 'a HANGUP'],
    ['stops when the call is gone', () => (change(json('a', 'RINGING')), change(undefined, 'a')), undefined],
    ['stops when it was answered elsewhere', () => (change(json('a', 'RINGING')), change(json('a', 'IN_CALL'))), undefined],
    [
      'ignores a state that it does not know',
      () => (change(json('a', 'RINGING')), change(json('a', 'PAUSED' as 'UNKNOWN'))),
      'a RINGING rings',
    ],
    ['ignores a call of others', () => change(json('a', 'IN_CALL')), undefined],
    ['does not ring for a call from another device of the user', () => change(json('a', 'RINGING', { creatorId: 'anna' })), undefined],
    ['does not ring for a call that was made here', () => (create(json('a', 'RINGING')), change(json('a', 'RINGING'))), 'a RINGING'],
    ['shows the answer of the other side', () => (create(json('a', 'RINGING')), change(json('a', 'DECLINED'))), 'a DECLINED'],
    ['lets no second call in', () => (change(json('a', 'RINGING')), change(json('b', 'RINGING'))), 'a RINGING rings'],
    ['lets no second call in while one runs', () => (join(json('a', 'IN_CALL')), change(json('b', 'RINGING'))), 'a IN_CALL'],
    ['rings for the second call when the first is declined', () => (callTwice(), phones.decline('a')), 'b RINGING rings'],
    ['rings for the second call when the first is given up', () => (callTwice(), change(json('a', 'HANGUP'))), 'b RINGING rings'],
    ['rings for the second call when the first is gone', () => (callTwice(), change(undefined, 'a')), 'b RINGING rings'],
    [
      'rings for a call that came in during another one, which ends',
      () => (callTwice(), join(json('a', 'IN_CALL')), phones.hangup('a')),
      'b RINGING rings',
    ],
    ['rings no more for a second call that was given up', () => (callTwice(), change(json('b', 'HANGUP')), phones.decline('a')), undefined],
    ['rings anew after the end', () => (create(json('a', 'HANGUP')), change(json('b', 'RINGING'))), 'b RINGING rings'],
    [
      'lets an emergency in while another call rings',
      () => (change(json('a', 'RINGING')), change(json('b', 'RINGING', { isEmergency: true }))),
      'b RINGING rings',
    ],
    [
      'lets an emergency in while the own call waits',
      () => (create(json('a', 'RINGING')), change(json('b', 'RINGING', { isEmergency: true }))),
      'b RINGING rings',
    ],
    [
      'keeps a call when an emergency ends that was never shown',
      () => (join(json('a', 'IN_CALL')), change(json('b', 'HANGUP', { isEmergency: true }))),
      'a IN_CALL',
    ],
    [
      'rings while a call runs outside of the app',
      () => (join(json('a', 'IN_CALL', { phoneType: 'URL' })), change(json('b', 'RINGING'))),
      'b RINGING rings',
    ],
    ['lands in the second of two calls', () => (create(json('a', 'IN_CALL')), create(json('b', 'RINGING'))), 'b RINGING'],
    [
      'stays in the second call when the first is hung up',
      () => (create(json('a', 'IN_CALL')), join(json('b', 'IN_CALL')), phones.hangup('a')),
      'b IN_CALL',
    ],
  ])('%s', (_, happens, expected) => {
    happens();
    expect(shown()).toBe(expected);
  });

  // Losing access first emits the call with `isClosed`, then `leave` removes it. The later report
  // about 'a' finds it LEFT and changes nothing, so no further value comes.
  it('tells once that a call is closed to the user, who can be called again', () => {
    join(json('a', 'IN_CALL'));
    const closed: unknown[] = [];
    phones.current.subscribe((call) => closed.push(call?.isClosed));
    change(undefined, 'a', 'FORBIDDEN');
    change(json('a', 'IN_CALL'));
    // The first undefined is the running call, which has no such flag; the last one means that
    // there is no call.
    expect(closed).toEqual([undefined, true, undefined]);
    change(json('b', 'RINGING'));
    expect(shown()).toBe('b RINGING rings');
  });

  // The columns are the extra fields of the failed report, whether the read that follows succeeds,
  // and what the heartbeat emits. A bare failure counts as a stop if the backend still answers the
  // read. If the read fails too, the result is false.
  it.each([
    ['looks what has become of a call in which the user is refused', { reason: 'UpdatePhoneMemberReason.FORBIDDEN' }, true, false],
    ['knows that something stops the reports of the user alone', {}, true, true],
    ['takes an outage for one', {}, false, false],
  ])('%s', (_, refusal, isAnswered, isStopped) => {
    join(json('a', 'IN_CALL'));
    const stopped: boolean[] = [];
    TestBed.inject(PhoneTrackService)
      .heartbeat('a')
      .subscribe((it) => stopped.push(it));
    answer(phoneTrackApi.update, { success: false, ...refusal });
    vi.advanceTimersByTime(400);
    answer(phoneApi.read, { success: isAnswered, phoneById: {} });
    expect(stopped).toEqual([isStopped]);
  });

  // The request to leave stays unanswered here, so the call has to vanish without waiting for the
  // backend. The mark LEFT then holds against further reports until `join` replaces it.
  it.each(['decline', 'hangup'] as const)('shows a call no more after %s, until the user joins it', (leave) => {
    change(json('a', 'RINGING'));
    phones[leave]('a');
    expect(shown()).toBeUndefined();
    change(json('a', 'RINGING'));
    expect(shown()).toBeUndefined();
    join(json('a', 'IN_CALL'));
    expect(shown()).toBe('a IN_CALL');
  });

  // `join` silences the call before it posts, hence RINGING without 'rings'. As the user was not
  // in the call before, the failure leads to `leave`, which removes it.
  it('is silent as soon as the user accepts, and gives up a call that has expired', () => {
    change(json('a', 'RINGING'));
    const results: string[] = [];
    phones.join('a').subscribe((it) => results.push(it.status === 'ERROR' ? `${it.reason}` : it.status));
    expect(shown()).toBe('a RINGING');
    answer(phoneApi.join, { success: false, reason: 'JoinPhoneReason.EXPIRED' });
    expect(shown()).toBeUndefined();
    expect(results).toEqual(['LOADING', 'JoinPhoneReason.EXPIRED']);
  });

  // `hangup` turns JOINED into LEFT while the join is still open. The late success goes into the
  // store, but `join` checks the part again and does not show the call.
  it('stays out of a call that the user has left before the backend let them in', () => {
    phones.join('a');
    phones.hangup('a');
    answer(phoneApi.join, { success: true, phone: json('a', 'IN_CALL') });
    expect(shown()).toBeUndefined();
  });

  it('follows the newest state, in whatever order the answers come', () => {
    // The order of building counts: 'created' gets `mtime` 1 and 'declined' 2. They are delivered
    // the other way round, and the older answer must not bring the ringing back.
    const [created, declined] = [json('a', 'RINGING'), json('a', 'DECLINED')];
    change(declined);
    create(created);
    expect(shown()).toBe('a DECLINED');
  });

  it('sends a room, an event and a kind, or null', () => {
    const chatId = ChatId.fromPairId('anna', 'ben');
    const personalRoom = { orgProfileId: OrgProfileId.make('expo', 'ben'), videoRoomId: 'studio' };
    phones.create({ chatId });
    phones.create({ chatId, eventId: 'lunch', phoneType: PhoneType.URL, personalRoom });
    // `toEqual` takes an undefined field for a missing one, but not for null, so this holds the
    // service to sending explicit nulls.
    expect(requests.map(({ request }) => request)).toEqual([
      { chatId: 'PAIR-anna-ben', eventId: null, phoneType: null, room: { orgId: null, profileId: null, videoId: null } },
      { chatId: 'PAIR-anna-ben', eventId: 'lunch', phoneType: 'URL', room: { orgId: 'expo', profileId: 'ben', videoId: 'studio' } },
    ]);
  });

  it('hands on the token of the meeting server', () => {
    const tokens: unknown[] = [];
    for (const token of ['secret', '', undefined]) {
      // The join reports LOADING before its result, and `model` can be read on SUCCESS alone.
      phones.join('a').subscribe((it) => it.status === 'SUCCESS' && tokens.push(it.model.token));
      answer(phoneApi.join, { success: true, phone: json('a', 'IN_CALL'), token });
    }
    expect(tokens).toEqual(['secret', undefined, undefined]);
  });

  // `kindOf` throws for an unknown type. The error must end up in the log and not stop the
  // handling of messages.
  it('ignores a call of a kind that it does not know', () => {
    // Replaced so that the expected error is not printed.
    const error = vi.spyOn(log, 'error').mockReturnValue();
    change(json('a', 'RINGING', { phoneType: 'PIGEON' as 'URL' }));
    expect(shown()).toBeUndefined();
    expect(error).toHaveBeenCalled();
  });
});
