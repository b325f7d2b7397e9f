/*
 * Checks where ChatWindowService opens a chat and which windows stay expanded, minimised or closed
 * afterwards. `setUp` fakes the device, the menu, the inbox route, the account and the chat
 * models, and hands back the real service with a reader for its latest window list. The tests
 * drive the service by its public methods and compare that list as text. Most steps are awaited,
 * since the service looks up a chat's successor before it changes the list; `expand`, `collapse`
 * and `fit` act at once.
 */
import { TestBed } from '@angular/core/testing';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ChatId } from '@core/ids/chat-id';
import { MenuFacade } from '@navigation/menu/menu.facade';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import { UserMenuState } from '@navigation/states/route-enums';
import { AccountService } from '@repositories/account/account.service';
import { ChatService } from '@repositories/chat/chat.service';
import { of } from 'rxjs';
import { ChatWindowService } from './chat-window.service';

const [ben, olga, sam] = ['ben', 'olga', 'sam'].map((name) => ChatId.fromPairId('anna', name)) as [ChatId, ChatId, ChatId];
const harbour = ChatId.fromGroupId('harbour');
const profiles = ChatId.fromProfileId('annaProfile', 'benProfile');

/** The chat between profiles has been replaced by the one with Ben; the one with Olga is empty. */
function setUp({ isPhone = false, isInInbox = false, prefersWindows = false } = {}) {
  const gotoChat = vi.fn().mockResolvedValue(undefined);
  // Windows are not preferred by default, so tests that want one pass `force` as true to `open`.
  const account = { chatConfig: { preferWindowChat: prefersWindows } };
  const chatModel = (chatId: ChatId) => of({ supersededBy: chatId === profiles ? ben : undefined, isEmpty: chatId === olga });
  // The menu has to emit as soon as it is subscribed to, as `of` does, because the service reads
  // it with `requireSync`, which throws otherwise.
  TestBed.configureTestingModule({
    providers: [
      { provide: DeviceDetectService, useValue: { isPhone } },
      { provide: MenuFacade, useValue: { user: of(isInInbox ? UserMenuState.INBOX : UserMenuState.NONE) } },
      { provide: InboxLibRouteService, useValue: { gotoChat } },
      { provide: AccountService, useValue: { accountSoon: () => Promise.resolve(account) } },
      { provide: ChatService, useValue: { chatModel } },
    ],
  });
  const service = TestBed.inject(ChatWindowService);
  Object.assign(service, { load: () => Promise.resolve() }); // the browser test shows the windows themselves
  // Holds the list that was emitted last. A minimised window has its id in brackets, so one
  // comparison checks order and state together.
  let windows: readonly string[] = [];
  service.windows.subscribe((it) => (windows = it.map(({ chatId, isMinimized }) => (isMinimized ? `(${chatId})` : `${chatId}`))));
  // The service starts with space for one window. With two, a third one is needed before any is
  // minimised.
  service.fit(2);
  return { service, gotoChat, windows: () => windows };
}

it.each([
  ['a window, which the user prefers', { prefersWindows: true }, false, true],
  ['the inbox, which the user prefers', {}, false, false],
  ['a window that is asked for', {}, true, true],
  ['the inbox for a user who is there', { isInInbox: true, prefersWindows: true }, true, false],
  ['the inbox on a phone', { isPhone: true, prefersWindows: true }, true, false],
])('opens a chat in %s', async (_, user, force, isWindow) => {
  const { service, gotoChat, windows } = setUp(user);
  await service.open(ben, force);
  expect(windows()).toEqual(isWindow ? [`${ben}`] : []);
  expect(gotoChat).toHaveBeenCalledTimes(isWindow ? 0 : 1);
});

it('shows a chat once, under whichever id it is opened or closed', async () => {
  const { service, windows } = setUp();
  // Neither call finds a window at first. The one that continues later reads the list again after
  // its wait, sees Ben's id there and adds no second window.
  await Promise.all([service.open(profiles, true), service.open(ben, true)]);
  service.collapse(ben);
  await service.open(profiles, true);
  expect(windows()).toEqual([`${ben}`]);
  await service.close(profiles);
  expect(windows()).toEqual([]);
});

it('minimises the window that was expanded first when another one needs its space', async () => {
  const { service, windows } = setUp();
  for (const chatId of [ben, olga, sam]) await service.open(chatId, true);
  expect(windows()).toEqual([`(${ben})`, `${olga}`, `${sam}`]);
  // The expanded ones were Olga and Sam. Ben goes to the end, which makes Olga, Sam, Ben, and only
  // the last two are shown. The order of the windows themselves does not change.
  service.expand(ben);
  expect(windows()).toEqual([`${ben}`, `(${olga})`, `${sam}`]);
  // Olga stays minimised although there is space again: expanding Ben took effect on the list, and
  // collapsing him keeps only those shown at that moment.
  await service.close(ben);
  expect(windows()).toEqual([`(${olga})`, `${sam}`]);
});

it('minimises windows for as long as they do not fit', async () => {
  const { service, windows } = setUp();
  for (const chatId of [ben, olga]) await service.open(chatId, true);
  // Only the capacity changes here. Ben remains among the expanded ones, so he is shown again once
  // there is space for two.
  service.fit(1);
  expect(windows()).toEqual([`(${ben})`, `${olga}`]);
  service.fit(2);
  expect(windows()).toEqual([`${ben}`, `${olga}`]);
});

it('invites by minimised windows, which close if nobody writes', async () => {
  const { service, windows } = setUp();
  for (const chatId of [olga, harbour]) await service.invite(chatId);
  expect(windows()).toEqual([`(${olga})`, `(${harbour})`]);
  expect(service.focused()).toBeUndefined();
  for (const chatId of [olga, harbour]) await service.closeIfEmpty(chatId);
  expect(windows()).toEqual([`(${harbour})`]);
});

it('closes an empty chat also if the user leaves before it has opened', async () => {
  const { service, windows } = setUp();
  // `invite` has to come first: it registers its promise at once, and `closeIfEmpty` waits for
  // that. Otherwise there would be no window to remove yet, and the invitation would add it
  // afterwards.
  await Promise.all([service.invite(olga), service.closeIfEmpty(olga)]);
  expect(windows()).toEqual([]);
});

it('does not invite again to a chat that the user has closed, but to one that was closed for being empty', async () => {
  const { service, windows } = setUp();
  await service.invite(olga);
  // This goes through `remove`, which does not note the chat as closed by the user, while `close`
  // below does. `open` pays no regard to that note.
  await service.closeIfEmpty(olga);
  await service.invite(olga);
  expect(windows()).toEqual([`(${olga})`]);
  await service.close(olga);
  await service.invite(olga);
  expect(windows()).toEqual([]);
  await service.open(olga, true);
  expect(windows()).toEqual([`${olga}`]);
});

it('closes the window before the chat opens in the inbox', async () => {
  const { service, gotoChat, windows } = setUp();
  await service.open(ben, true);
  // The expectation runs at the moment of the call, so it proves the order; a check after
  // `fullscreen` could not.
  gotoChat.mockImplementation(() => expect(windows()).toEqual([]));
  await service.fullscreen(ben);
  expect(gotoChat).toHaveBeenCalledExactlyOnceWith(ben);
});
