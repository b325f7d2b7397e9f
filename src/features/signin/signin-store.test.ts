/*
 * Runs the sign-in store against the real screen states, with a fake in place of the backend. Each
 * test gets a fresh store, opens addresses through the router or calls the store directly, and
 * then compares the user, the address or the requests that were sent.
 */
import { TestBed } from '@angular/core/testing';
import { encodeHyperlink } from '@core/hyperlinks/hyperlink.api';
import { log } from '@core/log/logger';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import type { AuthInfo } from '@core/session/auth.api';
import { of } from 'rxjs';
import { SigninStore } from './signin-store';
import { currentAddress, openAddress, provideSignin } from './signin.testing';

const token = encodeHyperlink({ actionType: 'LOGIN', email: 'anna@sample.test' }, 'x'.repeat(43));

describe('SigninStore', () => {
  const post = vi.fn((_call: unknown, { email }: { email: string }) => of({ success: true, isRegistered: false, email }));
  let store: SigninStore;

  beforeEach(() => {
    // The mock is shared by all tests, so its calls are cleared to count only those of the running
    // test.
    post.mockClear();
    // The last provider of a token wins: this `post` replaces the fake of `provideSignin`, which
    // neither records calls nor returns the address.
    TestBed.configureTestingModule({
      providers: [provideSignin(), { provide: HttpApiCallService, useValue: { post } }],
    });
    store = TestBed.inject(SigninStore);
  });

  it.each([`/primary-email/sent/anna@sample.test/${token}`, `/login/email?email=anna@sample.test&hyperlink=${token}`])(
    'takes the user from the address %s, and hands it on to the next screens',
    async (address) => {
      const user = { email: 'anna@sample.test', hyperlink: { token, action: { actionType: 'LOGIN', email: 'anna@sample.test' } } };
      await openAddress(`/ngx-signin${address}`);
      expect(store.currentUser).toEqual(user);
      await openAddress('/ngx-signin/register/email');
      expect(store.currentUser).toEqual(user);
      await openAddress('/ngx-signin/register/email?email=ben@sample.test');
      // The last address has no link, so only the e-mail changes and the link from the first one
      // stays.
      expect(store.currentUser).toEqual({ ...user, email: 'ben@sample.test' });
    },
  );

  it.each([
    ['/login/email', '/login/email?email=ada@sample.test'],
    ['/login/password/anna@sample.test', '/login/password/ada@sample.test'],
    [`/register/email?hyperlink=${token}`, `/register/email?email=ada@sample.test&hyperlink=${token}`],
  ])('keeps a typed address on %s for the next screens and for a page load', async (before, after) => {
    await openAddress(`/ngx-signin${before}`);
    store.keepEmail('ada@sample.test');
    expect([store.currentUser.email, currentAddress()]).toEqual(['ada@sample.test', `/ngx-signin${after}`]);
  });

  it('ignores a link that is none, and does not write it into the log', async () => {
    const error = vi.spyOn(log, 'error').mockReturnValue();
    await openAddress(`/ngx-signin/login/email?hyperlink=broken.${token}`);
    expect(store.currentUser).toEqual({});
    expect(error.mock.calls).toEqual([['ignoring invalid hyperlink']]);
  });

  it('asks about an address that is being typed at most every 300 ms, about the last one always, and about none twice', () => {
    vi.useFakeTimers();
    const infos: (AuthInfo | undefined)[] = [];
    // Subscribed before the first address is typed, because the subject would keep only the last
    // one for a later subscriber.
    store.authInfo.subscribe((info) => infos.push(info));
    for (const email of ['a@b.de', 'a@b.dev', 'a@b.develop', 'a@b.develop']) store.authInfoEmail(email);
    vi.advanceTimersByTime(1000);
    store.authInfoEmail('a@b.develop');
    vi.advanceTimersByTime(1000);
    expect(post.mock.calls.map(([, { email }]) => email)).toEqual(['a@b.de', 'a@b.develop']);
    expect(infos.at(-1)).toMatchObject({ email: 'a@b.develop' });
    vi.useRealTimers();
  });
});
