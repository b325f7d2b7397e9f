/*
 * Checks who gets the place, the entries and the questions that were left before a login, across
 * tabs and page loads. `localStorage` plays the device and `sessionStorage` one tab: to change
 * tabs, a test empties the latter or puts back a copy. Resetting the `TestBed` plays a page load,
 * as the next `inject` builds services that know nothing but what is stored. Services fetched
 * before a reset still belong to the old page, so the tests inject them again.
 */
import { TestBed } from '@angular/core/testing';
import { DAY, HOUR } from '../time/time-units';
import { AccountStorageService } from './account-storage.service';
import { AuthPersistenceService } from './auth-persistence.service';
import type { TokenClaims } from './claims.api';
import { type AccountJwt, makeJwt } from './jwt';
import { encodeJwt } from './jwt.testing';
import { VisitService } from './visit.service';
import { WantedPlaceService } from './wanted-place.service';

// The clock must go back to real time and both storages must be empty, or one test would pass its
// visit and its login on to the next.
afterEach(() => {
  vi.restoreAllMocks();
  localStorage.clear();
  sessionStorage.clear();
});

/** Loads the page anew. */
function logIn(claims: Partial<TokenClaims>): void {
  // `arrive` comes before `setAuth`, so it still finds the session from before the login. The cast
  // is for the compiler alone: one test passes the claims of a visitor.
  const jwt = makeJwt(encodeJwt(claims));
  TestBed.inject(WantedPlaceService).arrive(jwt as AccountJwt);
  TestBed.inject(AuthPersistenceService).setAuth(jwt);
  TestBed.resetTestingModule();
}

it('gives the place once, and not to somebody who logs in much later', () => {
  const wanted = TestBed.inject(WantedPlaceService);
  wanted.remember('/org/expo/home');
  expect([wanted.take(), wanted.take()]).toEqual(['/org/expo/home', undefined]);

  wanted.remember('/org/expo/home');
  // The argument is computed while the spy still calls the real clock, so this is an hour from
  // now. From then on the time stands still.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + HOUR);
  expect(wanted.take()).toBeUndefined();
});

interface Way {
  /** In which tab somebody logs in. */
  readonly tab: 'THE_SAME' | 'ANOTHER' | 'A_NEW_ONE';
  /**
   * What happens in the first tab after the visitor has entered something and before somebody logs
   * in.
   */
  readonly act?: (wanted: WantedPlaceService) => void;
  /**
   * Whether the favourites, drafts and tickets of the visitor go to the login. If not, they have
   * to be gone from the device and the tab.
   */
  readonly isOwn: boolean;
  /** The place that they see then. */
  readonly place?: string;
}

const shop = '/ngx-shop/expo';
const ask = (wanted: WantedPlaceService) => wanted.remember(shop);
const send = (wanted: WantedPlaceService) => {
  ask(wanted);
  wanted.sendTo('Kim@example.test');
};

it.each<[string, Way]>([
  ['from there', { tab: 'THE_SAME', isOwn: true }],
  ['by a control there', { tab: 'THE_SAME', act: ask, isOwn: true, place: shop }],
  ['where an address was opened since', { tab: 'THE_SAME', act: (wanted) => (ask(wanted), wanted.leave()), isOwn: false }],
  [
    'where the form was left open',
    { tab: 'THE_SAME', act: (it) => (ask(it), TestBed.inject(VisitService).doubt()), isOwn: false, place: shop },
  ],
  ['in a new tab', { tab: 'A_NEW_ONE', act: ask, isOwn: false }],
  ['by a link that was sent to them', { tab: 'A_NEW_ONE', act: send, isOwn: true, place: shop }],
  ['in a tab that was open already, by such a link', { tab: 'ANOTHER', act: send, isOwn: true, place: shop }],
  ['by such a link, without having asked for a place', { tab: 'A_NEW_ONE', act: (it) => it.sendTo('kim@example.test'), isOwn: true }],
  [
    'by such a link, after a long time at the form',
    {
      tab: 'A_NEW_ONE',
      // The hour passes before the link is sent. The place is too old by then, so none is
      // expected, but the entries still come along.
      act: (it) => (ask(it), vi.spyOn(Date, 'now').mockReturnValue(Date.now() + HOUR), it.sendTo('kim@example.test')),
      isOwn: true,
    },
  ],
  [
    'with another address than the link was sent to',
    { tab: 'A_NEW_ONE', act: (it) => (ask(it), it.sendTo('tom@example.test')), isOwn: false },
  ],
])('what was entered without an account belongs to whoever logs in %s, or to nobody: %o', (_, { tab, act, isOwn, place }) => {
  // The tab storage before anything is entered. It is put back later to play a tab that has none
  // of the visitor's drafts or tickets.
  const other = { ...sessionStorage };
  const visitor = TestBed.inject(AccountStorageService);
  const wanted = TestBed.inject(WantedPlaceService);
  wanted.beginHere();
  visitor.set('Mivora-favorites-expo', ['star']);
  visitor.set('Mivora-chat-drafts', ['draft'], 'TAB');
  visitor.set('Mivora-ticket-shop-expo', { tickets: 2 }, 'TAB');
  act?.(wanted);
  // Stores the same draft once more, as a page does when it is left. That must not count as the
  // visitor saying that it is theirs.
  visitor.set('Mivora-chat-drafts', ['draft'], 'TAB');
  // Entered after the link was sent, so the link cannot have brought it to the other tab.
  visitor.set('Mivora-unsent', ['later'], 'TAB');
  // A copy of the first tab as it is before the login, to come back to at the end.
  const first = { ...sessionStorage };
  if (tab !== 'THE_SAME') {
    sessionStorage.clear();
    Object.assign(sessionStorage, other);
    TestBed.resetTestingModule();
  }
  // This is what sets a tab that was already open apart from a new one: the app has begun there
  // before the login arrives.
  if (tab === 'ANOTHER') TestBed.inject(WantedPlaceService).beginHere();

  logIn({ accountId: 'k', profileId: 'k', email: 'kim@example.test' });
  expect(TestBed.inject(WantedPlaceService).take()).toBe(place);
  expect(TestBed.inject(AccountStorageService).getOfVisitor('Mivora-favorites-expo')).toEqual(isOwn ? ['star'] : undefined);
  expect(TestBed.inject(AccountStorageService).get('Mivora-ticket-shop-expo', 'TAB')).toEqual(isOwn ? { tickets: 2 } : undefined);

  // What the first tab still has.
  sessionStorage.clear();
  Object.assign(sessionStorage, first);
  TestBed.resetTestingModule();
  const left = ['Mivora-chat-drafts', 'Mivora-unsent'] as const;
  // If a link has brought the draft to another tab, `VisitService` deletes it in the first one,
  // because its text equals the one in `brought`. `later` is not in `brought`, so it stays where
  // it was entered.
  const isCopied = tab !== 'THE_SAME';
  expect(left.map((key) => TestBed.inject(AccountStorageService).get(key, 'TAB'))).toEqual([
    isOwn && !isCopied ? ['draft'] : undefined,
    isOwn ? ['later'] : undefined,
  ]);
  // Reading undefined would not be enough, as the text could still be stored under another owner.
  // So the raw storages are searched for each of the words.
  if (!isOwn) expect(JSON.stringify([{ ...localStorage }, { ...sessionStorage }])).not.toMatch(/star|draft|tickets|later/);
});

interface Wait {
  /** The favourites that the visitor has when they ask for the link. */
  readonly had?: readonly string[];
  /** Where the event is open meanwhile, and what is changed there. */
  readonly tab: 'THE_SAME' | 'A_NEW_ONE';
  /**
   * Left out if nobody changes the favourites while the visitor waits for the link.
   */
  readonly change?: readonly string[];
  /** What the visitor says of the change. */
  readonly isOwn?: boolean;
  /**
   * The favourites after the login. Left out if there should be none.
   */
  readonly has?: readonly string[];
}

const [had, change] = [['boats'], ['boats', 'bells']];

it.each<[string, Wait]>([
  ['nobody uses the device', { had, tab: 'THE_SAME', has: had }],
  ['the visitor goes on', { had, tab: 'THE_SAME', change, has: change }],
  ['the event is only opened again', { had, tab: 'A_NEW_ONE', has: had }],
  ['the visitor opens the event again, and goes on', { had, tab: 'A_NEW_ONE', change, isOwn: true, has: change }],
  ['somebody else opens the event, and goes on', { had, tab: 'A_NEW_ONE', change, isOwn: false, has: had }],
  ['the visitor opens the event again, and begins', { tab: 'A_NEW_ONE', change, isOwn: true, has: change }],
  ['somebody else opens the event, and begins', { tab: 'A_NEW_ONE', change, isOwn: false }],
])('a login link brings along the favourites of whoever has waited for it, while %s', (_, { had, tab, change, isOwn, has }) => {
  // Loads the page anew in whichever tab `sessionStorage` holds at that moment.
  const start = () => {
    TestBed.resetTestingModule();
    TestBed.inject(WantedPlaceService).beginHere();
    return TestBed.inject(AccountStorageService);
  };
  const visitor = start();
  if (had) visitor.set('Mivora-favorites-expo', had);
  send(TestBed.inject(WantedPlaceService));
  // A tab without a visit number is unsure while the device has one, so what is changed there is
  // in doubt.
  if (tab === 'A_NEW_ONE') sessionStorage.clear();
  const next = start();
  if (change) next.set('Mivora-favorites-expo', change);

  // The link opens in a tab of its own, which has neither the number of the first tab nor that of
  // the second.
  sessionStorage.clear();
  start();
  // There is a question if favourites were changed in an unsure tab. A change in the tab that
  // waited raises none, nor does opening the event again.
  expect(TestBed.inject(WantedPlaceService).isUnsureFor('kim@example.test')).toBe(isOwn !== undefined);
  // The answer has to come before the login, since `end` takes back changes that are still in
  // doubt. With false, `boats` and `bells` become `boats` again; if there were no favourites
  // before, the entry is deleted.
  if (isOwn !== undefined) TestBed.inject(VisitService).settleChanges(isOwn);
  logIn({ accountId: 'k', profileId: 'k', email: 'kim@example.test' });
  expect(TestBed.inject(AccountStorageService).getOfVisitor('Mivora-favorites-expo')).toEqual(has);
});

it('takes back what somebody else has changed in another tab, and nothing that the visitor has entered since', () => {
  const open = (tab: object) => {
    TestBed.resetTestingModule();
    sessionStorage.clear();
    Object.assign(sessionStorage, tab);
    return TestBed.inject(AccountStorageService);
  };
  open({}).set('Mivora-favorites-expo', had);
  // Keeps the visit number of this tab, which makes it sure again when it is opened below.
  const first = { ...sessionStorage };
  // The device already has favourites, so this new tab does not join the visit, and the list with
  // `boats` alone is kept as it was before the change.
  open({}).set('Mivora-favorites-expo', change);
  const visitor = open(first);
  // Comes from the sure tab, so no earlier text is kept for the notes, and taking back the other
  // change does not touch them.
  visitor.set('Mivora-favorite-notes-expo', 'quiet');
  expect(TestBed.inject(VisitService).hasChanges).toBe(true);
  TestBed.inject(VisitService).settleChanges(false);
  expect([visitor.get('Mivora-favorites-expo'), visitor.get('Mivora-favorite-notes-expo')]).toEqual([had, 'quiet']);
});

it.each([
  ['their account', { accountId: 'k', profileId: 'k' }, 'VENDOR_USER-expo-booth-k'],
  ['their next visit', { sub: 'anon', orgId: 'expo', sessionId: 'two' }, 'VENDOR_ANON-expo-booth-two'],
])('leads from the chat of a visitor whom the event has sent away to that of %s', (_, next, chatId) => {
  TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ sub: 'anon', orgId: 'expo', sessionId: 'one' }));
  // Fetched before `endVisit`, because `rememberClosed` needs the session that the chat belonged
  // to.
  const jwt = TestBed.inject(AuthPersistenceService).getAuth();
  TestBed.inject(AuthPersistenceService).endVisit();
  TestBed.inject(WantedPlaceService).rememberClosed('/inbox/chat/VENDOR_ANON-expo-booth-one', jwt);
  logIn(next);
  // The event and the booth in the id stay the same. The kind of user and the last part change:
  // `one` becomes the account id `k`, or the session id `two` of the next visit.
  expect(TestBed.inject(WantedPlaceService).take()).toBe(`/inbox/chat/${chatId}`);
});

it('keeps the questions of each event until they are answered, and the place behind them, but not after a logout', () => {
  const [expo, summit] = ['expo', 'summit'].map((orgId) => ({ orgId, params: { orgId } }));
  TestBed.inject(WantedPlaceService).remember('/org/expo/home');
  logIn({ accountId: 'k', profileId: 'k' });
  const wanted = TestBed.inject(WantedPlaceService);
  wanted.keepQuestions(expo!);
  wanted.keepQuestions(summit!);
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + HOUR);
  // Without an event, the questions kept last come first, here those of `summit`. An hour has not
  // made them too old.
  expect([wanted.questions(), wanted.questions('expo'), wanted.isIn('summit')]).toEqual([summit, expo, false]);
  wanted.closeQuestions('summit');
  // Taking the place leaves the questions of `expo` open. The place itself has outlasted the hour,
  // unlike in the first test, where no questions were kept.
  expect([wanted.questions(), wanted.take(), wanted.questions()]).toEqual([expo, '/org/expo/home', expo]);

  TestBed.inject(AuthPersistenceService).clearAuth();
  expect([wanted.questions(), wanted.place]).toEqual([undefined, undefined]);
});

it('leaves a login its questions while the session of an edit link is in force', () => {
  const questions = { orgId: 'expo', params: { orgId: 'expo' } };
  TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId: 'k', profileId: 'k' }));
  TestBed.inject(WantedPlaceService).keepQuestions(questions);

  TestBed.resetTestingModule();
  const session = TestBed.inject(AuthPersistenceService);
  // A session of another account, `guest`, on top of the login: the questions of `k` must not be
  // shown to it.
  session.setAuthStr(encodeJwt({ sub: 'edit', orgId: 'expo', accountId: 'guest', profileId: 'guest' }));
  expect(TestBed.inject(WantedPlaceService).questions()).toBeUndefined();
  // Ends the session of the edit link. The next page load then has to find the questions of `k` as
  // they were.
  session.clearAuth();

  TestBed.resetTestingModule();
  expect(TestBed.inject(WantedPlaceService).questions()).toEqual(questions);
});

it('deletes at the next start what nobody has come back for', () => {
  TestBed.inject(WantedPlaceService).beginHere();
  TestBed.inject(AccountStorageService).set('Mivora-ticket-shop-expo', { tickets: 2 }, 'TAB');
  send(TestBed.inject(WantedPlaceService));
  // Makes sure that sending the link has copied the basket from the tab to the device. Otherwise
  // the check below that it is gone would prove nothing.
  expect(JSON.stringify({ ...localStorage })).toContain('tickets');
  TestBed.resetTestingModule();
  sessionStorage.clear();
  // Taken before the clock is mocked. `kept` counts from here, as `Date.now()` would give the
  // mocked time of the call before, and the spans would add up.
  const start = Date.now();
  const kept = (after: number) => {
    vi.spyOn(Date, 'now').mockReturnValue(start + after);
    TestBed.resetTestingModule();
    // Creating the service is enough to delete what is too old; no method has to be called.
    TestBed.inject(WantedPlaceService);
    return JSON.stringify([{ ...localStorage }, { ...sessionStorage }]);
  };
  expect(kept(HOUR)).not.toContain('tickets');
  expect(kept(DAY)).toContain('example'); // the visitor's favourites are still theirs
  // `example` occurs in the address that the link was sent to. It is still stored after one day,
  // and has to be gone after three.
  expect(kept(3 * DAY)).not.toContain('example');
});
