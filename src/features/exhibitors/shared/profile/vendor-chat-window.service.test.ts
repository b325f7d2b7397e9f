/*
 * Checks when a user gets a chat with an exhibitor, and when its window opens and closes. Both
 * tests build the service through setUp, which replaces the login and the chat windows with plain
 * objects. The fake windows log each call as text, so the second test can compare the order of
 * calls while fake timers move the clock.
 */
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { OrgVendorId } from '@core/ids/org-ids';
import { AccountJwt, OrgAnonJwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { ChatWindowService } from '@features/chat/shared/windows/chat-window.service';
import { Subject } from 'rxjs';
import { VendorChatWindowService } from './vendor-chat-window.service';

const orgVendorId = OrgVendorId.make('expo', 'quay');
const ofAnna = ChatId.fromOrgVendorAccountId(orgVendorId, 'anna');
const anna = new AccountJwt('', { sub: '', scope: ['LOGIN'], accountId: 'anna', profileId: 'anna' } as never);
const visitor = new OrgAnonJwt('', { sub: 'anon', scope: ['ORG_ANON'], sessionId: 's1', orgId: 'expo' } as never);

/**
 * The default applies only to undefined, so the null in the table reaches the service as a missing
 * session.
 */
function setUp(jwt: unknown = anna) {
  const calls: string[] = [];
  const windows = {
    invite: (chatId: ChatId) => calls.push(`open ${chatId.chatType}`),
    closeIfEmpty: (chatId: ChatId) => calls.push(`close ${chatId.chatType}`),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: LoginService, useValue: { jwt } },
      { provide: ChatWindowService, useValue: windows },
    ],
  });
  return { service: TestBed.inject(VendorChatWindowService), calls };
}

/**
 * Each case spreads its changes over this exhibitor, and a changed quota replaces the whole
 * object.
 */
const vendor = { orgVendorId, staff: ['ben'], iAmAdmin: false, quota: { isVendorChatEnabled: true } };

it.each<[string, unknown, object, readonly string[], ChatId | undefined]>([
  ['somebody can be reached', anna, {}, ['ben'], ofAnna],
  ['a visitor asks', visitor, {}, ['ben'], ChatId.fromOrgVendorSessionId(orgVendorId, 's1')],
  ['nobody can be reached', anna, {}, ['carl'], undefined],
  ['the package has no chat', anna, { quota: { isVendorChatEnabled: false } }, ['ben'], undefined],
  ['the user works there', anna, { staff: ['anna', 'ben'] }, ['ben'], undefined],
  ['the user has no session', null, {}, ['ben'], undefined],
])('decides about a chat when %s', (_, jwt, changes, reachable, expected) => {
  // toBe compares by identity, so equal chat ids have to be one and the same object.
  expect(setUp(jwt).service.chatId({ ...vendor, ...changes } as never, new Set(reachable))).toBe(expected);
});

it('opens the window after a moment, and closes an unused one when the chat or the page ends', () => {
  vi.useFakeTimers();
  const { service, calls } = setUp();
  const chats = new Subject<ChatId | undefined>();
  // splice empties the log, so each step sees only its own calls.
  const after = (ms: number, act: () => void) => {
    act();
    vi.advanceTimersByTime(ms);
    return calls.splice(0);
  };
  const page = service.invite(chats).subscribe();
  const [open, close] = [`open ${ofAnna.chatType}`, `close ${ofAnna.chatType}`];
  expect(after(1_000, () => chats.next(ofAnna))).toEqual([]);
  // The chat ended after 1 of the 2 seconds, which cancelled its timer, so nothing opens later.
  expect(after(2_000, () => chats.next(undefined))).toEqual([]);
  expect(after(2_000, () => chats.next(ofAnna))).toEqual([open]);
  expect(after(0, () => chats.next(undefined))).toEqual([close]);
  expect(after(2_000, () => chats.next(ofAnna))).toEqual([open]);
  // Unsubscribing closes the window through finalize, without another value from chats.
  expect(after(0, () => page.unsubscribe())).toEqual([close]);
  vi.useRealTimers();
});
