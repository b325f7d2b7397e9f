/*
 * Pins down which tab `lectureTab` shows as the state of a session changes, and what it remembers
 * for the next time the session is opened. Each test feeds it a writable signal in place of the
 * component's `tabs`, and a shared `history` object decides whether the user counts as coming
 * back.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { OrgEventId } from '@core/ids/org-ids';
import { HistoryService } from '@navigation/history/history.service';
import { leftTabs, lectureTab, type LectureTabs } from './lecture-tab';

const talk: LectureTabs = {
  session: OrgEventId.make('expo', 'talk'),
  tabs: ['DETAILS'],
  isLive: true,
  isPlayerOnTop: false,
  isPhone: true,
  isChatBeside: false,
};
const withTabs: LectureTabs = { ...talk, tabs: ['DETAILS', 'CHAT', 'ATTENDEES'] };
const withVideo: LectureTabs = { ...withTabs, isPlayerOnTop: true };
const early: LectureTabs = { ...withTabs, isLive: false };

const history = { hasReturned: false };
const open = (first: LectureTabs) => {
  const source = signal(first);
  const opened = TestBed.runInInjectionContext(() => lectureTab(source));
  // Flushes pending effects. The tests do the same before they check what a later opening finds.
  TestBed.tick();
  return { source, ...opened };
};

beforeEach(() => {
  // The object is shared by all tests and one of them sets it to true.
  history.hasReturned = false;
  TestBed.configureTestingModule({ providers: [{ provide: HistoryService, useValue: history }] });
});

// The first two rows differ only in `isPlayerOnTop`, which is what brings the chat forward. The
// third starts with `isLive` false, so the same video moves nothing.
it.each<[string, readonly LectureTabs[], string]>([
  ['the chat of a running session, once its video is known', [talk, withTabs, withVideo], 'CHAT'],
  ['the details of a running session without a video', [talk, withTabs], 'DETAILS'],
  ['the details, if the session begins while they are read', [early, withVideo], 'DETAILS'],
  ['the chat, also when the session ends', [withVideo, { ...early }], 'CHAT'],
  ['the details, if the chat is closed', [withVideo, talk], 'DETAILS'],
  ['the details of the next session', [withVideo, { ...early, session: OrgEventId.make('expo', 'panel') }], 'DETAILS'],
])('shows %s', (_, [first, ...later], expected) => {
  const { source, tab } = open(first!);
  for (const tabs of later) {
    // Signals are computed lazily: without this read, a state in the middle could be overwritten
    // unseen.
    tab();
    source.set(tabs);
  }
  expect(tab()).toBe(expected);
});

it('keeps the tab that the user has opened, and shows it to who comes back', () => {
  const first = open(withTabs);
  first.select('ATTENDEES');
  first.source.set(withVideo);
  expect(first.tab()).toBe('ATTENDEES');
  TestBed.tick();
  expect(open(withTabs).tab()).toBe('DETAILS');

  first.select('CHAT');
  TestBed.tick();
  history.hasReturned = true;
  expect(open(withTabs).tab()).toBe('CHAT');
});

it('keeps the chat open when a tablet is turned, which shows it as a tab or beside the session', () => {
  const left = () => TestBed.runInInjectionContext(leftTabs)(talk.session, false);
  open({ ...early }).select('CHAT');
  TestBed.tick();
  expect(left()).toBe('CHAT');

  const desktop: LectureTabs = { ...early, tabs: ['DETAILS', 'ATTENDEES'], isPhone: false };
  const { source } = open({ ...desktop, isChatBeside: true });
  expect(left()).toBeUndefined(); // opened once more on the same device
  // `hasReturned` is still false, so the chat comes from the layout that had it beside the
  // session, not from going back.
  expect(open(early).tab()).toBe('CHAT');
  // Closing the chat beside the session must also be remembered.
  source.set({ ...desktop });
  TestBed.tick();
  expect(open(early).tab()).toBe('DETAILS');
});
