/*
 * Runs the two address services on fake time, with an `answer` function in place of the backend.
 * It records each request in `asked` and then calls `reply`, which a test may swap half-way to
 * change what comes next. The file addresses carry the number of requests made so far, so '/2' in
 * an expectation means the answer to the second request.
 */
import { TestBed } from '@angular/core/testing';
import { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import { OnlineFacade } from '@core/requests/online.facade';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { HOUR, MINUTE } from '@core/time/time-units';
import { Subject } from 'rxjs';
import { ExternalJsonWebTokenService } from './external-json-web-token.service';
import { SignedUrlService } from './signed-url.service';

describe('signed addresses', () => {
  const plan = ChatBlurbId.make(ChatId.fromOrgId('expo'), 'plan');
  const connectedAt = new Subject<void>();
  let asked: object[];
  let reply: () => object;
  let signed: SignedUrlService;

  // Evaluated for each reply, so the default `expires` is an hour after the fake time of that
  // request, not of the setup.
  const file = (times: object = { expires: Date.now() + HOUR }) => ({
    success: true,
    file: { filename: 'plan.pdf', url: `/${asked.length}` },
    ...times,
  });
  // The subscription stays open and the returned array keeps growing. With `load` false it only
  // looks at what is already there.
  const watch = (load = true) => {
    const urls: (string | undefined)[] = [];
    signed.blurb(plan, load).subscribe((it) => urls.push(it?.url));
    return urls;
  };

  beforeEach(() => {
    vi.useFakeTimers();
    asked = [];
    reply = file;
    // The request must be recorded before `reply` runs: `file` reads `asked.length`, so the first
    // address is '/1'.
    const answer = (_: unknown, request: object) => {
      asked.push(request);
      return reply();
    };
    TestBed.configureTestingModule({ providers: [provideStoreWith(answer), { provide: OnlineFacade, useValue: { connectedAt } }] });
    signed = TestBed.inject(SignedUrlService);
  });

  afterEach(() => vi.useRealTimers());

  it('are shared, and replaced before they expire', async () => {
    const both = [watch(), watch()];
    await vi.advanceTimersByTimeAsync(57 * MINUTE);
    expect([both.map((urls) => urls.at(-1)), asked.length]).toEqual([['/1', '/1'], 1]);
    // Now 59 of the 60 minutes are over. One further request has served both watchers.
    await vi.advanceTimersByTimeAsync(2 * MINUTE);
    expect([both.map((urls) => urls.at(-1)), asked.length]).toEqual([['/2', '/2'], 2]);
  });

  it('are not given to somebody who comes after they have expired', () => {
    signed.blurb(plan, true).subscribe().unsubscribe();
    expect(watch(false)).toEqual(['/1']);
    // Moves the clock without running any timer, so the old address has to be recognised as
    // expired when somebody asks for it.
    vi.setSystemTime(Date.now() + HOUR);
    expect(watch(false)).toEqual([undefined]);
    expect(watch()).toEqual([undefined, '/2']);
  });

  // In the first case both times lie in the past, yet they are an hour apart, so the address must
  // still be in use after 30 minutes.
  it.each([
    ['the clock of the device is hours ahead', () => ({ atime: Date.now() - 3 * HOUR, expires: Date.now() - 2 * HOUR })],
    ['the backend does not say when they expire', () => ({})],
  ])('work also when %s', async (_, times) => {
    reply = () => file(times());
    const urls = watch();
    await vi.advanceTimersByTimeAsync(30 * MINUTE);
    expect(urls).toEqual([undefined, '/1']);
  });

  it('are asked for again after an outage, but after a refusal only for the next who needs them', async () => {
    reply = () => ({ success: false });
    const urls = watch();
    reply = () => ({ success: false, reason: 'OrgFileUrlReason.FORBIDDEN' });
    // The failure without a reason is retried on this signal. The refusal that answers the retry
    // is not, even after an hour.
    connectedAt.next();
    await vi.advanceTimersByTimeAsync(HOUR);
    expect([urls, asked.length]).toEqual([[undefined], 2]);
    reply = file;
    // The new watcher causes the third request, and the earlier one receives its result too.
    watch();
    expect(urls).toEqual([undefined, '/3']);
  });

  it('are new for each download, or it is said why there is none', async () => {
    const shown = watch();
    // '/1' is still valid here, but `fresh` asks anyway and leaves the open watcher as it was.
    expect(await signed.fresh(plan)).toMatchObject({ name: 'plan.pdf', url: '/2' });
    expect(shown).toEqual([undefined, '/1']);
    reply = () => ({ success: false, reason: 'OrgFileUrlReason.NOT_FOUND' });
    await expect(signed.fresh(plan)).rejects.toThrow('This file no longer exists.');
  });

  it('of other services get the token of the user, or there is none', () => {
    const tokens = TestBed.inject(ExternalJsonWebTokenService);
    const urls: unknown[] = [];
    const fill = (url: string) => tokens.replaceUrlTemplate('expo', url).subscribe((it) => urls.push(it));
    reply = () => ({ success: true, jwt: 'a+b', expires: Date.now() + HOUR });
    // Both occurrences are filled from one request. The plus sign is encoded because a query may
    // read a bare one as a space.
    fill('https://quiz.test/?user={jwt:quiz}#{jwt:quiz}');
    fill('https://quiz.test/');
    reply = () => ({ success: false, reason: 'CreateExternalJwtReason.FORBIDDEN' });
    fill('https://quiz.test/{jwt:quiz}');
    expect(urls).toEqual(['https://quiz.test/?user=a%2Bb#a%2Bb', 'https://quiz.test/', undefined]);
    // Three addresses but two requests: the one without a placeholder needs no token.
    expect(asked).toEqual([1, 2].map(() => ({ orgId: 'expo', clientId: 'quiz' })));
  });
});
