/*
 * Tests `AccountService` against a backend that is played by hand. Each request that the service
 * subscribes to lands in `calls`, and `answer` settles the oldest one, so a test decides when
 * replies come, and by `calls.reverse()` also in which order. `listen` records in `shown` the
 * first name of each emitted account. Time is faked, so retries and time limits run only when a
 * test advances the clock.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, lastValueFrom, Observable, of, Subject } from 'rxjs';
import type { CachedAnswer } from '@core/cache/cache-database';
import { PersistentCacheService } from '@core/cache/persistent-cache.service';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import type { Call } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { LoginVia } from '@core/session/login-via.api';
import { accountApi } from './account.api';
import { AccountService } from './account.service';

describe('AccountService', () => {
  /** The calls that wait for an answer, the oldest first. */
  let calls: { readonly url: string; readonly request: object; readonly answers: Subject<object> }[];
  // Emitting a new date plays a restored connection.
  let connectedAt: BehaviorSubject<Date>;
  const setAuthStr = vi.fn();
  // By default the device has kept nothing: one entry, which is undefined. Tests replace this for
  // a single call with `mockReturnValueOnce`.
  const cache = { getMulti: vi.fn((): Observable<readonly (CachedAnswer | undefined)[]> => of([undefined])), putMulti: vi.fn() };
  let accounts: AccountService;
  let shown: (string | undefined)[];

  // An undefined in `shown` means that no account is known at that moment. Subscribing is also
  // what makes the service read.
  const listen = () => {
    shown = [];
    accounts.account.subscribe((it) => shown.push(it?.firstName));
  };
  // Fails with a TypeError if no call is waiting, so each use also proves that the service has
  // sent a request. It completes like an HTTP reply, since `lastValueFrom` settles only on
  // completion.
  const answer = (reply: object) => {
    const call = calls.shift()!;
    call.answers.next(reply);
    call.answers.complete();
  };
  // `atime` orders the accounts: the higher one is the newer.
  const account = (firstName: string, atime: number) => ({ success: true, firstName, atime });

  beforeEach(() => {
    vi.useFakeTimers();
    // Forgets the recorded calls but keeps the implementations, so `getMulti` still answers.
    vi.clearAllMocks();
    calls = [];
    connectedAt = new BehaviorSubject(new Date());
    const post = ({ url }: Call<object, object>, request: object) =>
      new Observable((observer) => {
        // Made anew for each subscription, so a retry that subscribes again shows up as another
        // entry in `calls`.
        const answers = new Subject<object>();
        calls.push({ url, request, answers });
        return answers.subscribe(observer);
      });
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpApiCallService, useValue: { post } },
        { provide: OnlineFacade, useValue: { connectedAt } },
        { provide: PersistentCacheService, useValue: cache },
        { provide: AuthPersistenceService, useValue: { setAuthStr } },
      ],
    });
    accounts = TestBed.inject(AccountService);
  });
  afterEach(() => vi.useRealTimers());

  it('reads the account once for all who listen, and again after a change by others and a new connection', () => {
    listen();
    accounts.account.subscribe();
    expect(calls.map(({ url }) => url)).toEqual([accountApi.read.url]);
    answer(account('Ada', 1));
    // Somebody who comes after the answer shares what is there: no further call is made.
    accounts.account.subscribe();
    expect(calls).toEqual([]);

    TestBed.inject(IncomingMessageService).handleReply([{ type: 'FILOFAX_CHANGE', data: {} }]);
    answer(account('Beth', 2));
    connectedAt.next(new Date());
    answer(account('Cora', 3));
    expect(shown).toEqual([undefined, 'Ada', 'Beth', 'Cora']);
  });

  it('does not read what came with the refresh of the session', () => {
    accounts.initBootstrap({ firstName: 'Ada', atime: 1 });
    listen();
    expect([shown, calls]).toEqual([['Ada'], []]);
  });

  // The last column follows from comparing the account before and after. A name that turns from
  // Ada to Beth proves the change, and one that is still Ada disproves it. For the picture the
  // request holds 'upload1' but the account an address, so only the difference from '/old.png' can
  // tell.
  it.each([
    ['the name', { firstName: 'Beth' }, { firstName: 'Beth' }, 'SUCCESS'],
    ['the picture', { photo: 'upload1' }, { photo: '/new.png' }, 'SUCCESS'],
    ['nothing', { firstName: 'Beth' }, {}, 'ERROR'],
  ])('knows from the account what was changed if the answer is lost: %s', async (_, changes, now, status) => {
    const before = { firstName: 'Ada', photo: '/old.png' };
    accounts.initBootstrap({ ...before, atime: 1 });
    const change = lastValueFrom(accounts.update(changes));
    // Uncertain means that the change may or may not have been made. The service then reads the
    // account, which the next answer serves.
    answer({ success: false, isUncertain: true });
    answer({ success: true, ...before, ...now, atime: 2 });
    await vi.advanceTimersByTimeAsync(60_000);
    expect(await change).toMatchObject({ status });
  });

  it('knows that a change was made of which a message has told before the connection broke', async () => {
    accounts.initBootstrap({ firstName: 'Ada', atime: 1 });
    listen();
    const change = lastValueFrom(accounts.update({ firstName: 'Beth' }));
    TestBed.inject(IncomingMessageService).handleReply([{ type: 'FILOFAX_CHANGE', data: {} }]);
    // The update was sent first and the read after the message second; reversed, the read is
    // answered first and already shows Beth.
    calls.reverse();
    answer(account('Beth', 2));
    answer({ success: false, isUncertain: true, isOutage: true });
    // The read that should settle the matter fails too, so the success can rest only on the Beth
    // that came in between.
    answer({ success: false, isOutage: true });
    expect(await change).toMatchObject({ status: 'SUCCESS', model: { firstName: 'Beth' } });
  });

  it('shows what the device kept until the backend has answered, but not after it', () => {
    const kept = { answer: { success: true as const, model: { firstName: 'Ada' } }, atime: 1 };
    cache.getMulti.mockReturnValueOnce(of([kept]));
    listen();
    // A failure without a reason leaves the kept account on show and is tried again within the two
    // seconds below.
    answer({ success: false });
    expect(shown).toEqual([undefined, 'Ada']);
    vi.advanceTimersByTime(2_000);
    answer(account('Beth', 2));
    expect(shown).toEqual([undefined, 'Ada', 'Beth']);
    // Only the successful answer is stored, not the failed one.
    expect(cache.putMulti).toHaveBeenCalledOnce();
  });

  it('keeps nobody waiting for long when the backend does not answer, and not at all when it fails', async () => {
    const unanswered = accounts.accountSoon();
    await vi.advanceTimersByTimeAsync(5_000);
    expect(await unanswered).toBeUndefined();
    const failed = accounts.accountSoon();
    // The clock is not advanced this time, so the promise has to settle through the failure
    // itself.
    answer({ success: false });
    expect(await failed).toBeUndefined();
  });

  it('ignores what the device finds too late', () => {
    const late = new Subject<readonly CachedAnswer[]>();
    cache.getMulti.mockReturnValueOnce(late);
    listen();
    answer(account('Beth', 2));
    late.next([{ answer: { success: true, model: { firstName: 'Ada' } }, atime: 1 }]);
    expect(shown).toEqual([undefined, 'Beth']);
  });

  it('drops an account that the backend refuses, and asks no more', () => {
    listen();
    answer(account('Ada', 1));
    connectedAt.next(new Date());
    // A refusal with this reason clears the account, unlike a failure without one. No call appears
    // in the 100 seconds that follow, so it is not retried either.
    answer({ success: false, reason: 'ReadAccountReason.FORBIDDEN' });
    vi.advanceTimersByTime(100_000);
    expect([shown, calls]).toEqual([[undefined, 'Ada', undefined], []]);
  });

  it('tells each change its own end, and keeps the newest account when answers overtake each other', async () => {
    accounts.initBootstrap({ firstName: 'Ada', atime: 1 });
    listen();
    const [first, second, third] = ['Beth', 'Cora', 'Dora'].map((firstName) => lastValueFrom(accounts.update({ firstName })));
    // The answers now come for Dora, Cora and Beth, in this order.
    calls.reverse();
    answer({ success: false, reason: 'UpdateAccountReason.FORBIDDEN' });
    answer(account('Cora', 3));
    answer(account('Beth', 2));
    expect(await first).toMatchObject({ status: 'SUCCESS', model: { firstName: 'Beth' } });
    expect(await second).toMatchObject({ status: 'SUCCESS', model: { firstName: 'Cora' } });
    expect(await third).toEqual({ status: 'ERROR', reason: 'UpdateAccountReason.FORBIDDEN', message: undefined });
    // Beth's answer has `atime` 2 and comes after Cora's with 3, so it settles its own change but
    // is not shown. Dora was refused and never appears, so a change is not shown ahead of its
    // answer.
    expect(shown).toEqual(['Ada', 'Cora']);
  });

  it('lets meetings and chats show the new picture, which they have from the contacts', async () => {
    const reload = vi.fn();
    TestBed.inject(IncomingMessageService).on(MessageType.CONTACT_CHANGE, reload);
    const change = lastValueFrom(accounts.update({ photo: 'upload1' }));
    answer({ success: true, accountId: 'ada', photo: '/new.png', atime: 2 });
    await change;
    // No message came from the backend: the service raises this one itself, with the account id
    // from the answer.
    expect(reload).toHaveBeenCalledExactlyOnceWith({ accountIds: ['ada'] });
  });

  it('keeps the new session after a change of the primary address', async () => {
    const change = lastValueFrom(accounts.updateEmailAlias('b@sample.test', 'PRIMARY'));
    // This reply nests the account beside the token, whereas `update` returns the account's fields
    // at the top level.
    answer({ success: true, account: { email: 'b@sample.test' }, jwt: 'new' });
    expect(await change).toMatchObject({ status: 'SUCCESS', model: { email: 'b@sample.test' } });
    expect(setAuthStr).toHaveBeenCalledWith('new');
  });

  it('shows the providers that are left after one was removed', () => {
    const seen: unknown[] = [];
    accounts.provider.subscribe((it) => seen.push(it));
    answer({ success: true, providers: [{ loginVia: 'GOOGLE', email: 'a@sample.test' }] });
    // Nobody subscribes to the result, yet the request is expected in `calls`, so the removal has
    // to start by itself.
    accounts.removeProvider(LoginVia.GOOGLE, 'a@sample.test');
    expect(calls[0]?.request).toEqual({ loginVia: 'GOOGLE', email: 'a@sample.test' });
    answer({ success: true, providers: [] });
    // The empty list comes from the reply to the removal, without listing the providers again.
    expect(seen).toEqual([undefined, [{ loginVia: LoginVia.GOOGLE, email: 'a@sample.test' }], []]);
  });
});
