/*
 * Checks where the app goes after a login, and whether the place wanted before it is still
 * remembered afterwards. The address and the memory are separate results: a link always decides
 * the address here, while the place is either dropped or kept for the event to open later.
 * `ReloadService` is replaced, because a real page load would end the test.
 */
import { TestBed } from '@angular/core/testing';
import { encodeHyperlink, type HyperlinkAction } from '../hyperlinks/hyperlink.api';
import { LoginActionRedirectService } from './login-action-redirect.service';
import { ReloadService } from './reload.service';
import { WantedPlaceService } from './wanted-place.service';

const session = '/org/expo/program/lecture/talk';

// Each row gives the title, the place wanted before the login, the action of the link, and what
// `WantedPlaceService` should still hold afterwards.
it.each<[string, string, HyperlinkAction | undefined, string | undefined]>([
  ['is opened without a link', session, undefined, undefined],
  ['waits behind the questions of its event', session, { actionType: 'ORG_INVITE', orgId: 'expo', interactive: false }, session],
  ['on a phone does too', `/m${session}`, { actionType: 'ORG_ANON', orgId: 'expo', configId: 'c' }, `/m${session}`],
  ['gives way to another event', session, { actionType: 'ORG_INVITE', orgId: 'summit', interactive: false }, undefined],
  ['gives way to a place of its own', session, { actionType: 'POST', orgId: 'expo', postId: 'p', actionTarget: 'VIEW' }, undefined],
  ['outside of events gives way to any link', '/inbox', { actionType: 'ORG', orgId: 'expo', actionTarget: 'START' }, undefined],
])('a place that was wanted before the login %s', (_, place, action, kept) => {
  localStorage.clear();
  sessionStorage.clear();
  const replace = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: ReloadService, useValue: { baseUrl: '/', replace } }] });
  const wanted = TestBed.inject(WantedPlaceService);
  wanted.remember(place);
  const token = action && encodeHyperlink(action, 'x'.repeat(43));
  TestBed.inject(LoginActionRedirectService).redirectAfterLogin(action && { action, token: token! });
  expect(replace).toHaveBeenCalledExactlyOnceWith(`/#${token ? `/action/${token}` : place}`);
  // Without a link the place is taken, so it is used once and then gone. With the `ORG_INVITE` to
  // `expo` it stays, since it lies inside that event; with the one to `summit` it is dropped.
  expect(wanted.place).toBe(kept);
});
