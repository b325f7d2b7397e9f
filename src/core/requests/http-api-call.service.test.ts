/*
 * Runs HttpApiCallService behind the real interceptors against Angular's testing backend and
 * checks what is sent, what the caller gets and when. A test calls `setUp` first, since that
 * configures the injector and sets `http`; then `post` sends a call, `sent` or `fail` plays the
 * backend, and `replies` holds what came back. Fake timers carry the retries, deadlines and waits.
 * After each test `http.verify()` fails on a request that no step has picked up, so it also proves
 * that nothing more was sent.
 */
import { HttpErrorResponse, type HttpInterceptorFn, HttpResponse, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, type TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { tap } from 'rxjs';
import { APP_CONFIG } from '../config/config.service';
import { log } from '../log/logger';
import { IncomingMessageService } from '../messages/incoming-message.service';
import { MessageType } from '../messages/message-type.api';
import { PHONE_SHELL } from '../phone-shell/phone-shell';
import { fakePhoneShell } from '../phone-shell/phone-shell.testing';
import { AuthPersistenceService } from '../session/auth-persistence.service';
import { SESSION_STORAGE_KEY } from '../session/claims.api';
import { encodeJwt } from '../session/jwt.testing';
import { SECOND } from '../time/time-units';
import { call, DEADLINE, FILE_DEADLINE, LONGEST_RUN, type Reply } from './call';
import { ApiErrorState, DebugApiErrorService } from './debug-api-error.service';
import { doubtSince, giveUpSince, nextChange } from './doubts';
import { HttpApiCallService, notCertain } from './http-api-call.service';
import { backendErrorInterceptor, deviceReadyInterceptor, ERROR_NOTIFICATION } from './interceptors';
import { NetworkConnectionStatusChangeService } from './online.facade';
import { reasonEnum } from './reason-enum';
import type { Refusal } from './refusal';

const JoinReason = reasonEnum('JoinReason', ['EXPIRED']);
const join = call<{ code: string }, { room: string }>()({
  url: '/join/one-time-code',
  log: 'Join room',
  reasonEnum: JoinReason,
  payload: ['room'],
});

/** A page in place of JSON is an error with the status of the answer. The testing module would take it for a string. */
const parse: HttpInterceptorFn = (request, next) =>
  next(request).pipe(
    tap((event) => {
      // A page flushed with an error status is an HttpErrorResponse already and does not pass here
      // as an event, so this changes just pages with a 2xx status.
      if (event instanceof HttpResponse && typeof event.body === 'string') throw new HttpErrorResponse({ status: event.status });
    }),
  );

describe('HttpApiCallService', () => {
  const showServiceNotAvailablePopup = vi.fn();
  let replies: Reply<{ room: string }, string>[];
  let http: HttpTestingController;

  // An empty `token` stands for nobody logged in. `isSessionReal` leaves the real
  // AuthPersistenceService in place, for tests that need a session to end and begin. `parse` comes
  // last in the chain, nearest to the backend, so the two interceptors before it see the errors
  // that it throws.
  function setUp({ token = 'token', isNativeShell = false, isSessionReal = false } = {}): void {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(withInterceptors([deviceReadyInterceptor, backendErrorInterceptor, parse])),
        provideHttpClientTesting(),
        { provide: APP_CONFIG, useValue: { backendServer: 'https://backend.test', supportEmail: 'help@mivora.test', isNativeShell } },
        { provide: PHONE_SHELL, useValue: isNativeShell ? fakePhoneShell() : undefined },
        isSessionReal ? [] : { provide: AuthPersistenceService, useValue: { getAuth: () => (token ? { encoded: token } : undefined) } },
        { provide: ERROR_NOTIFICATION, useValue: { showServiceNotAvailablePopup } },
      ],
    });
    http = TestBed.inject(HttpTestingController);
  }

  // Each call starts a new `replies` array. The callback looks the variable up when a reply
  // arrives, so a late reply to an earlier `post` lands in the newest array, not in its own.
  function post(theCall = join): void {
    replies = [];
    TestBed.inject(HttpApiCallService)
      .post(theCall, { code: 'secret' })
      .subscribe((reply) => replies.push(reply));
  }

  // `expectOne` fails unless exactly one request is waiting, and takes it off the list. That is
  // why the same helper can fetch the next attempt at the same address.
  const sent = (): TestRequest => http.expectOne('https://backend.test/join/one-time-code');
  // It also plays answers with status 200, which then arrive as a normal response. `flush` needs a
  // `statusText` with any other status.
  const fail = (status: number, body: object | string = 'broken'): void => sent().flush(body, { status, statusText: 'failed' });

  beforeEach(() => {
    vi.useFakeTimers();
    showServiceNotAvailablePopup.mockReset();
    for (const level of ['debug', 'warn', 'error'] as const) vi.spyOn(log, level).mockReturnValue();
  });

  afterEach(() => {
    // Doubts are kept by a module and not by the injector, so what a test leaves open has to be
    // ended here, or it would reach into the next test.
    giveUpSince(0);
    http.verify();
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it.each([{}, { channel: null }])('posts the request and answers the reply, with %o for no messages', (extras) => {
    setUp();
    post();
    const request = sent();
    expect(request.request).toMatchObject({ method: 'POST', body: { code: 'secret' } });
    request.flush({ success: true, room: 'Aula', ...extras });
    expect(replies).toEqual([{ success: true, room: 'Aula', ...extras }]);
  });

  // With an empty token `getAuth` gives undefined and the spread in `send` adds nothing, so the
  // header is absent (`null`) rather than a bare `Bearer`.
  it.each([
    { name: 'with the session token', token: 'token', skipAuthorization: false, header: 'Bearer token' },
    { name: 'without it where the call says so', token: 'token', skipAuthorization: true, header: null },
    { name: 'without it when nobody is logged in', token: '', skipAuthorization: false, header: null },
  ])('sends $name', ({ token, skipAuthorization, header }) => {
    setUp({ token });
    post({ ...join, skipAuthorization });
    expect(sent().request.headers.get('Authorization')).toBe(header);
  });

  // The two take different ways: 200 goes straight to `readReply`, while 400 arrives as an error
  // whose body is first recognised as a reply and then read in the same way.
  it.each([200, 400])('answers a refusal with status %i by the member of the call’s reasons', (status) => {
    setUp();
    post();
    fail(status, { success: false, reason: 'EXPIRED', message: 'Too late' });
    expect(replies).toEqual([{ success: false, reason: JoinReason.EXPIRED, message: 'Too late' }]);
  });

  it.each([200, 400])('delivers the messages that ride on an answer with status %i before the caller gets it', (status) => {
    setUp();
    // Notes how many replies the caller had when the message was handled: 0 means that the message
    // came first.
    const replied: number[] = [];
    TestBed.inject(IncomingMessageService).on(MessageType.ORG_CHANGE, () => replied.push(replies.length));
    post();
    fail(status, { success: status === 200, room: 'Aula', reason: 'EXPIRED', channel: [{ type: 'ORG_CHANGE', data: {} }] });
    expect([replied, replies.length]).toEqual([[0], 1]);
  });

  it('keeps a call that comes after the end of the session until the same user has logged in again, in any tab', () => {
    setUp({ isSessionReal: true });
    const session = TestBed.inject(AuthPersistenceService);
    const claims = { accountId: 'ada', profileId: 'ada' };
    // The extra claim makes the two tokens of the same user differ, so the header below shows that
    // the repeated call reads the session anew instead of sending the refused token again.
    const [old, renewed] = [encodeJwt(claims), encodeJwt({ ...claims, admin: true })];
    session.setAuthStr(old);
    const ended = vi.fn();
    session.ended.subscribe(ended);
    post();
    fail(401, { success: false, reason: 'AUTH_INVALID_JWT' });
    expect(ended).toHaveBeenCalledOnce();

    // The first round shows that the call waits past its deadline while nobody is logged in, the
    // second that a login by another user does not release it. A browser fires `storage` just in
    // the other tabs, so the test dispatches the event itself after writing.
    for (const jwt of [encodeJwt({ accountId: 'ben', profileId: 'ben' }), renewed]) {
      vi.advanceTimersByTime(DEADLINE);
      http.expectNone(() => true);
      localStorage.setItem(SESSION_STORAGE_KEY, JSON.stringify({ jwt }));
      window.dispatchEvent(new StorageEvent('storage'));
    }
    const again = sent();
    // The caller has seen nothing of the 401: `replies` is still empty when the call goes out
    // again.
    expect([again.request.headers.get('Authorization'), replies]).toEqual([`Bearer ${renewed}`, []]);
    again.flush({ success: true, room: 'Aula' });
    expect(replies).toEqual([{ success: true, room: 'Aula' }]);
    localStorage.clear();
  });

  // The default message is used because the answer has none; one sent by the backend would replace
  // it. `toEqual` treats `reason: undefined` like a missing key.
  it('takes an unknown reason for none and logs its name', () => {
    setUp();
    post();
    fail(400, { success: false, reason: 'NEWER' });
    expect(replies).toEqual([{ success: false, reason: undefined, message: 'An error occurred, please try again later.' }]);
    expect(log.warn).toHaveBeenCalledWith(expect.stringContaining('Join room'), 'NEWER');
  });

  // The first body is not read, because a 500 is no refusal even if it claims success. The others
  // fail in `readReply`: one has no boolean `success`, and two lack the `room` that `payload`
  // demands, where null counts as missing. In each case the work may have been done, hence
  // `isUncertain`.
  it.each([
    { status: 500, body: { success: true, room: 'Aula' } },
    { status: 200, body: {} },
    { status: 200, body: { success: true } },
    { status: 200, body: { success: true, room: null } },
  ])('answers $status with $body as a failure without a reason', ({ status, body }) => {
    setUp();
    post();
    fail(status, body);
    const message = 'An internal error occurred; please contact help@mivora.test';
    expect(replies).toEqual([{ success: false, message, isUncertain: true }]);
  });

  // Neither body has a boolean `success`, so the status alone decides. A 4xx means that nothing
  // was done, so `isUncertain` is absent even though the call must not be repeated.
  it.each([
    { status: 404, body: '<html>', message: 'An internal error occurred; please contact help@mivora.test' },
    { status: 413, body: { statusCode: 413 }, message: expect.stringContaining('too large') },
  ])('takes $status for a refusal, also by a server that does not know the protocol', ({ status, body, message }) => {
    setUp();
    post({ ...join, skipRetry: true });
    fail(status, body);
    expect(replies).toEqual([{ success: false, message }]);
  });

  // The pauses grow with the attempt, 1 s and then 2 s, so the third attempt goes out 3 s after
  // the first. One second after the second failure there is still nothing to fetch.
  it('tries three times to reach the backend', () => {
    setUp();
    post();
    sent().error(new ProgressEvent('error'));
    vi.advanceTimersByTime(1000);
    fail(504);
    vi.advanceTimersByTime(1000);
    http.expectNone(() => true);
    vi.advanceTimersByTime(1000);
    expect(replies).toEqual([]);
    fail(504);
    vi.runAllTimers();
    expect(replies).toEqual([{ success: false, message: 'Network connection failed; please retry', isUncertain: true, isOutage: true }]);
  });

  it('takes the login page of a Wi-Fi for a lost connection, until the backend answers', () => {
    setUp();
    const { isAnswered } = TestBed.inject(NetworkConnectionStatusChangeService);
    // The status is 200 here, so just the text in place of JSON gives the page away.
    const page = () => sent().flush('<html>');
    post({ ...join, skipRetry: true });
    page();
    expect(replies).toEqual([{ success: false, message: notCertain, isUncertain: true, isOutage: true }]);
    // Without `skipRetry` the page leads to another attempt after 1 s, so the caller has no reply
    // yet although the connection already counts as lost.
    post();
    page();
    expect([isAnswered.value, replies]).toEqual([false, []]);
    vi.advanceTimersByTime(1000);
    sent().flush({ success: true, room: 'Aula' });
    expect([isAnswered.value, replies]).toEqual([true, [{ success: true, room: 'Aula' }]]);
  });

  it.each([
    { name: 'gets no answer in time', end: () => vi.advanceTimersByTime(DEADLINE) },
    { name: 'breaks off late', end: (old: TestRequest) => old.error(new ProgressEvent('error')) },
  ])('does not take the connection for lost when a call from an outage $name', ({ end }) => {
    setUp();
    const { isAnswered } = TestBed.inject(NetworkConnectionStatusChangeService);
    post({ ...join, skipRetry: true });
    const old = sent();
    // The old call has to start before the answer to the other one. Its own failure then says
    // nothing about the connection as it is now.
    vi.advanceTimersByTime(1000);
    post();
    sent().flush({ success: true, room: 'Aula' });
    end(old);
    expect(isAnswered.value).toBe(true);
    // The counterpart: a call that starts after the last answer and breaks off does mark the
    // connection as lost.
    post();
    sent().error(new ProgressEvent('error'));
    expect(isAnswered.value).toBe(false);
  });

  // The second attempt starts at 1 s. If the deadline counted from there, the call would still be
  // open at `after`; instead it ends and the running request is cancelled. Running the remaining
  // timers shows that no third attempt follows.
  it.each([
    { name: 'a call', theCall: join, after: DEADLINE },
    { name: 'an upload', theCall: { ...join, deadline: FILE_DEADLINE }, after: FILE_DEADLINE },
  ])('gives $name up at its deadline, which counts from the first attempt', ({ theCall, after }) => {
    setUp();
    post(theCall);
    fail(504);
    vi.advanceTimersByTime(after - 1);
    const second = sent();
    expect(replies).toEqual([]);
    vi.advanceTimersByTime(1);
    expect(replies).toEqual([{ success: false, message: 'Network connection failed; please retry', isUncertain: true, isOutage: true }]);
    expect(second.cancelled).toBe(true);
    vi.runAllTimers();
  });

  it('gives up on a phone shell that is never ready, and sends nothing later', () => {
    setUp({ isNativeShell: true });
    post();
    vi.advanceTimersByTime(DEADLINE);
    // The shell becomes ready after the call was given up. The check that nothing is sent then is
    // `http.verify()` in `afterEach`.
    document.dispatchEvent(new Event('deviceready'));
    expect(replies).toMatchObject([{ success: false }]);
  });

  it('never repeats a call that must not happen twice', () => {
    setUp();
    post({ ...join, skipRetry: true });
    sent().error(new ProgressEvent('error'));
    vi.runAllTimers();
    expect(replies).toEqual([
      { success: false, message: expect.stringMatching(/^We could not confirm whether/), isUncertain: true, isOutage: true },
    ]);
  });

  // At the deadline the caller gets nothing yet; a doubt is raised instead, and the request goes
  // on. Giving up ends the doubt and answers the caller with an uncertain failure. The next `post`
  // with the same address and body takes over the outcome of the first request, whether it is
  // already there or still to come, so no second request is sent.
  it.each(['before', 'after'])('answers such a call once, at its real end, and also the next attempt if that is %s it', (when) => {
    setUp();
    const once = { ...join, skipRetry: true };
    const start = nextChange();
    post(once);
    const [request, first] = [sent(), replies];
    let doubt: Refusal | undefined;
    const doubts = doubtSince(start).subscribe((it) => (doubt = it));
    vi.advanceTimersByTime(DEADLINE - 1);
    expect([first, doubt]).toEqual([[], undefined]);
    vi.advanceTimersByTime(1);
    expect([first, doubt]).toMatchObject([[], { isUncertain: true, message: notCertain }]);

    giveUpSince(start);
    expect([first, doubt]).toMatchObject([[{ success: false, isUncertain: true }], undefined]);
    const answer = { success: true, room: 'Aula' };
    if (when === 'after') request.flush(answer);
    post(once);
    if (when === 'before') request.flush(answer);
    expect(replies).toEqual([answer]);
    expect(first).toHaveLength(1);
    // The late answer serves one further attempt. After that the same call is a new wish and is
    // sent.
    post(once);
    sent();
    doubts.unsubscribe();
  });

  // Each `giveUp` contains a `sent`, so the second one already proves that the refusal was not
  // kept for it. The success that follows is kept, but no longer than `LONGEST_RUN`.
  it('sends such a call anew if the first answer was a refusal, or nobody has asked for a minute', () => {
    setUp();
    const once = { ...join, skipRetry: true };
    const giveUp = () => {
      const start = nextChange();
      post(once);
      const request = sent();
      vi.advanceTimersByTime(DEADLINE);
      giveUpSince(start);
      return request;
    };
    giveUp().flush({ success: false, reason: 'EXPIRED' });
    giveUp().flush({ success: true, room: 'Aula' });
    vi.advanceTimersByTime(LONGEST_RUN);
    post(once);
    sent();
  });

  // `after` is how long the first change runs, `rest` how long the next must still wait. A request
  // cut off with 504 after 9 s may keep the backend busy for another 9 s, so the next change waits
  // that long; one cut off at 0 s leaves nothing to wait for. Without any answer the queue moves
  // on when the first change reaches `DEADLINE + LONGEST_RUN`.
  it.each([
    { name: 'is answered after its deadline', after: 25 * SECOND, end: { status: 200 }, rest: 0 },
    { name: 'never is', after: DEADLINE + LONGEST_RUN, end: undefined, rest: 0 },
    { name: 'is cut off at once', after: 0, end: { status: 504 }, rest: 0 },
    { name: 'is cut off while the backend works', after: 9 * SECOND, end: { status: 504 }, rest: 9 * SECOND },
  ])('sends a change only when the one before it $name, and others at once', ({ after, end, rest }) => {
    setUp();
    const service = TestBed.inject(HttpApiCallService);
    const change = (code: string, changed: string) => {
      const ends: object[] = [];
      service.post({ ...join, skipRetry: true }, { code }, changed).subscribe((reply) => ends.push(reply));
      return ends;
    };
    // `match` takes the requests off the list, so each call gives just those sent since the last
    // look.
    const codes = () => http.match(() => true).map((it) => it.request.body.code);
    change('Winter', 'Ada');
    const first = sent();
    const second = change('Summer', 'Ada');
    change('Spring', 'Ben');
    expect(codes()).toEqual(['Spring']);

    vi.advanceTimersByTime(after);
    // The second change is past its own deadline in some of these cases, yet its caller has no
    // reply: the doubt holds it back.
    expect(second).toEqual([]);
    if (end) first.flush({ success: true, room: 'Aula' }, { ...end, statusText: '' });
    if (rest) {
      vi.advanceTimersByTime(rest - 1);
      expect(codes()).toEqual([]);
      vi.advanceTimersByTime(1);
    }
    expect(codes()).toEqual(['Summer']);
  });

  // A shared `progressId` lets the second attempt be sent while the first is still open, unlike a
  // call without one, which joins the running request. Whichever answer arrives first counts. If
  // the late one is already there, it is given at once and nothing is sent.
  it.each(['before', 'after'])('takes a late answer %s the next attempt for that of both, if they share a progressId', (when) => {
    setUp();
    const creation = call<{ code: string; progressId: string }, { room: string }>()({
      ...join,
      payload: ['room'],
      skipRetry: true,
    });
    const create = (progressId: string) => {
      const ends: object[] = [];
      TestBed.inject(HttpApiCallService)
        .post(creation, { code: 'secret', progressId })
        .subscribe((reply) => ends.push(reply));
      return ends;
    };
    const answer = { success: true, room: 'Aula' };
    const first = create('1');
    const request = sent();
    vi.advanceTimersByTime(DEADLINE);
    giveUpSince(0);
    expect(first).toMatchObject([{ success: false, isUncertain: true }]);

    if (when === 'before') request.flush(answer);
    const second = create('1');
    if (when === 'after') {
      sent();
      request.flush(answer);
    }
    expect(second).toEqual([answer]);
    http.expectNone(() => true);
    // Another `progressId` is another creation, so the kept answer does not serve it and a request
    // goes out.
    expect(create('2')).toEqual([]);
    sent();
  });

  // One attempt that may have been carried out is enough: after 504 and then 403 the result stays
  // uncertain, although the last answer is a refusal. A 503, or an attempt begun offline, cannot
  // have reached the work.
  it.each([
    { name: 'an answer is lost', statuses: [504, 504, 504], isUncertain: true },
    { name: 'the backend breaks at work', statuses: [500], isUncertain: true },
    { name: 'a second attempt is refused', statuses: [504, 403], isUncertain: true },
    { name: 'the backend refuses', statuses: [403], isUncertain: undefined },
    { name: 'the service is down', statuses: [503], isUncertain: undefined },
    { name: 'the device is offline', statuses: [0, 0, 0], isOffline: true, isUncertain: undefined },
  ])('says whether it may be done when $name', ({ statuses, isOffline, isUncertain }) => {
    setUp();
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(!isOffline);
    post();
    for (const status of statuses) {
      if (status) fail(status, { success: false, reason: 'FORBIDDEN' });
      else sent().error(new ProgressEvent('error'));
      // Long enough for either pause between attempts, 1 s or 2 s.
      vi.advanceTimersByTime(2000);
    }
    // An unexpected success would show as `false`, which matches neither expected value.
    expect(replies.map((it) => !it.success && it.isUncertain)).toEqual([isUncertain]);
  });

  it('takes a deletion of what is gone for a success', () => {
    setUp();
    // The reason is compared by its name before the enum is asked, so a name in `doneReasons` need
    // not be a member of `JoinReason`.
    post({ ...join, payload: undefined, doneReasons: ['NOT_FOUND'] });
    fail(404, { success: false, reason: 'NOT_FOUND' });
    expect(replies).toEqual([{ success: true }]);
  });

  it('tells the user when the service is down: once for each outage, and not for a call in the background', () => {
    setUp();
    // The background call does not use up the popup either: the first 503 after it still brings
    // the count to 1.
    post({ ...join, isBackground: true });
    fail(503);
    expect(showServiceNotAvailablePopup).not.toHaveBeenCalled();

    const popupsAfter = (status: number) => {
      post();
      // The answer with 200 lacks its `room`, so the caller gets a failure, but it proves that the
      // service is up again and ends the outage.
      fail(status, { success: status === 200 });
      return showServiceNotAvailablePopup.mock.calls.length;
    };
    expect([503, 503, 200, 503].map(popupsAfter)).toEqual([1, 1, 1, 2]);
    expect(replies).toMatchObject([{ success: false }]);
  });

  it('tells of an outage only once, also when earlier requests are answered late', () => {
    setUp();
    const begin = () => {
      post();
      return sent();
    };
    const succeed = (request: TestRequest) => request.flush({ success: true, room: 'Aula' });
    const refuse = (request: TestRequest) => request.flush('', { status: 503, statusText: 'failed' });
    // All three are sent before the outage is known. The success of `second` therefore does not
    // end it, and the refusal after it belongs to the same outage. The success of a call begun
    // after that refusal does end it; `third` and `fourth` are older than this end, so their
    // refusals open no new outage.
    const [first, second, third] = [begin(), begin(), begin()];
    refuse(first);
    succeed(second);
    const fourth = begin();
    refuse(begin());
    succeed(begin());
    refuse(third);
    refuse(fourth);
    expect(showServiceNotAvailablePopup).toHaveBeenCalledOnce();
    refuse(begin());
    expect(showServiceNotAvailablePopup).toHaveBeenCalledTimes(2);
  });

  describe('with the simulator', () => {
    // `skipRetry` keeps each post to one attempt, which the counting relies on. `isRepeatable`
    // keeps it out of the queue, where a second post with the same content would join the first
    // and not be sent.
    const once = { ...join, skipRetry: true, isRepeatable: true };

    it('fails every fifth call of that state, and sends nothing of it', () => {
      setUp();
      const simulator = TestBed.inject(DebugApiErrorService);
      const { PERIODIC, DISABLED, NETWORK } = ApiErrorState;
      const sentIn = (state: ApiErrorState) => {
        simulator.setState(state);
        post(once);
        return http.match(() => true).length;
      };
      // Calls in the other states do not count: the seventh post is the fifth in `PERIODIC`, and
      // that one is held back. `NETWORK` sends nothing at all.
      expect([PERIODIC, PERIODIC, DISABLED, NETWORK, PERIODIC, PERIODIC, PERIODIC].map(sentIn)).toEqual([1, 1, 1, 0, 1, 1, 0]);
      expect(replies).toMatchObject([{ success: false, isUncertain: true }]);
    });

    it('refuses each call with its own reasons in turn, but never with success', () => {
      // Without a session `AUTH_INVALID_JWT` is an ordinary refusal. With one, the call would wait
      // for a new login and give no reply.
      setUp({ token: '' });
      TestBed.inject(DebugApiErrorService).setState(ApiErrorState.REASON_CYCLE);
      // A second enum with the same names shows that the position in the cycle is shared: `join`
      // goes on behind the reason that `other` got, and later wraps round to `EXPIRED` and the
      // first again.
      const other = { ...join, reasonEnum: reasonEnum('JoinReason', ['EXPIRED']) };
      const reasons = [other, ...Array(9).fill(join)].map((theCall) => {
        post(theCall);
        return replies[0]?.success === false && replies[0].reason;
      });
      const { AUTH_MISSING_HEADER: first, EXPIRED } = JoinReason;
      expect(reasons).toEqual([first, ...JoinReason.values.slice(2), EXPIRED, first]);
    });

    it('holds calls for as long as it is told', () => {
      setUp();
      TestBed.inject(DebugApiErrorService).setDelay(5000);
      post();
      vi.advanceTimersByTime(4999);
      http.expectNone(() => true);
      vi.advanceTimersByTime(1);
      sent();
      // Without an argument the delay is gone, so the next call is sent without moving the clock.
      TestBed.inject(DebugApiErrorService).setDelay();
      post();
      sent();
    });
  });

  it('logs neither what was sent and answered nor the address', () => {
    setUp();
    post();
    fail(403, { success: false, reason: 'FORBIDDEN', message: 'secret' });
    const lines = [log.debug, log.warn, log.error].flatMap((level) => vi.mocked(level).mock.calls.flat()).join();
    expect(lines).toContain('Join room');
    // The words cover each source: `secret` is in the request and in the answer's message, `code`
    // in the address and the request, and `token` is the session token.
    expect(lines).not.toMatch(/secret|code|token/);
  });

  it('waits for the phone shell', () => {
    setUp({ isNativeShell: true });
    post();
    http.expectNone(() => true);
    document.dispatchEvent(new Event('deviceready'));
    sent().flush({ success: true, room: 'Aula' });
    // Once the shell has reported, later calls go out without another event.
    post();
    sent().flush({ success: true, room: 'Aula' });
  });
});
