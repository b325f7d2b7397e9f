import { TestBed } from '@angular/core/testing';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import { StatusArray } from '@core/store/status-array';
import { TimedPeriod } from '@core/time/period.api';
import { MINUTE } from '@core/time/time-units';
import { ChatDraftsService } from '@features/chat/shared/input/chat-drafts.service';
import { MenuService } from '@navigation/menu/menu.service';
import { NextLectureService } from '@navigation/next-lecture/next-lecture.service';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import { RoomService } from '@repositories/room/room.service';
import { BehaviorSubject, map, of } from 'rxjs';
import { RedirectToNextLectureVideoService } from './redirect-to-next-lecture-video.service';

/**
 * March, since months count from zero, and ten o'clock in the local time zone.
 */
const now = new Date(2026, 2, 11, 10);

/** A session streamed from the stage, beginning `start` minutes after ten o'clock. */
function session(eventId: string, start: number, minutes: number) {
  const orgEventId = OrgEventId.make('expo', eventId);
  // A negative start lies before ten: -20 with 30 minutes gives 9:40 to 10:10.
  const period = TimedPeriod.fromStartDate(new Date(now.getTime() + start * MINUTE), minutes);
  return { orgEventId, getId: () => orgEventId, period, hasRoomStream: true, orgRoomId: OrgRoomId.make('expo', 'stage') };
}

/**
 * The lengths 20, 4 and 1 fall on either side of the limits in `timePredicate`, which therefore
 * waits 5, 1 and 0 minutes after the start: talk counts from minute 15, pitch from 31 and bow from
 * 40.
 */
const stage = [
  session('over', -60, 30),
  session('running', -20, 30),
  session('talk', 10, 20),
  session('pitch', 30, 4),
  session('bow', 40, 1),
];

/**
 * Leaves a session's page open for an hour, and returns where it redirected at which minute, and what it offered. Until the given minute,
 * there is a text in that session's chat.
 */
async function watch(eventId: string, room: object, isWritingUntil = 0, isPhone = false): Promise<readonly string[]> {
  const first = OrgEventId.make('expo', eventId);
  const shown = new BehaviorSubject(first);
  const visits: string[] = [];
  const minute = () => (Date.now() - now.getTime()) / MINUTE;
  // Looks at the clock on each call, so the text vanishes by itself once the minute is reached.
  // Chats of other sessions are empty, so after a redirect no text holds the user back.
  const get = (chatId: ChatId) => (chatId === ChatId.fromOrgEventId(first) && minute() < isWritingUntil ? 'Does it' : '');
  const gotoDetail = async (id: OrgEventId) => {
    visits.push(`${id.eventId} at ${minute()}`);
    // The new session is shown only after a microtask, not while the service is still handling the
    // redirect that called this.
    shown.next(await Promise.resolve(id));
  };
  const programme = new StatusArray(
    stage.map((lecture) => ({ lecture })),
    'COMPLETE',
  );
  TestBed.configureTestingModule({
    providers: [
      { provide: EventLectureService, useValue: { lectureModel: (id: OrgEventId) => of(stage.find((it) => it.orgEventId === id)) } },
      { provide: RoomService, useValue: { roomModel: () => of(room) } },
      { provide: MenuService, useValue: { orgId: of('expo') } },
      { provide: OrgAccessPermissionsService, useValue: { permissions: () => map((orgId) => ({ orgId, isVisible: true })) } },
      { provide: VisibleLectureListService, useValue: { userList: () => of(programme) } },
      { provide: ProgramLibRouteService, useValue: { gotoDetail } },
      { provide: ChatDraftsService, useValue: { get } },
      { provide: DeviceDetectService, useValue: { isPhone } },
    ],
  });
  TestBed.inject(NextLectureService).next.subscribe((next) => next && visits.push(`offers ${next.getId().eventId} at ${minute()}`));
  const following = TestBed.inject(RedirectToNextLectureVideoService).maybeRedirect(shown).subscribe();
  // The async variant lets promises settle between timers. Without that, `gotoDetail` would not
  // show the next session in time for the following redirect.
  await vi.advanceTimersByTimeAsync(60 * MINUTE);
  following.unsubscribe();
  return visits;
}

beforeEach(() => void vi.useFakeTimers({ now }));
afterEach(() => void vi.useRealTimers());

// With a text until 35, pitch is offered at 31 but over at 34, so bow is the first session left to
// go to. On the phone the text stays for the hour, but no conversation is on the page: it is first
// noticed at 15 and forgotten five minutes later, at 20.
it.each([
  ['goes on to each next session, the sooner the shorter it is', 'running', { video: {} }, ['talk at 15', 'pitch at 31', 'bow at 40']],
  ['waits for a session to begin', 'pitch', { video: {} }, ['bow at 40']],
  ['stays at a session that was over when it was opened', 'over', { video: {} }, []],
  ['stays where the room has no stream', 'running', {}, []],
  ['waits for somebody who writes', 'running', { video: {} }, ['offers talk at 15', 'talk at 17', 'pitch at 31', 'bow at 40'], 17],
  ['does not lead to what is over by then', 'running', { video: {} }, ['offers talk at 15', 'offers pitch at 31', 'bow at 40'], 35],
  [
    'on a phone, forgets a text that is out of sight',
    'running',
    { video: {} },
    ['offers talk at 15', 'talk at 20', 'pitch at 31', 'bow at 40'],
    60,
    true,
  ],
])('%s', async (_, eventId, room, expected, isWritingUntil?: number, isPhone?: boolean) => {
  expect(await watch(eventId, room, isWritingUntil, isPhone)).toEqual(expected);
});

// A press in the chat counts for five minutes: one at 9 has lapsed by 15, one at 13 holds until
// 18. Focus in the survey has no such limit.
it.each([
  [
    'follows the stream with who has asked a question and only watches since',
    'kiv-chat-lib-conversation',
    9,
    ['talk at 15', 'pitch at 31'],
  ],
  ['waits a little for who has just asked one', 'kiv-chat-lib-conversation', 13, ['offers talk at 15', 'talk at 18', 'pitch at 31']],
  [
    'waits for who is in the survey, where no press is noticed',
    'kiv-lecture-detail-lib-survey',
    0,
    ['offers talk at 15', 'offers pitch at 31'],
  ],
])('%s', async (_, place, pressedAt, expected) => {
  const field = document.createElement('textarea');
  const element = document.createElement(place);
  element.append(field);
  document.body.append(element);
  // Focus works only on an element that is already in the document.
  field.focus();
  setTimeout(() => field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true })), pressedAt * MINUTE);
  const visits = await watch('running', { video: {} });
  // Removed before the expectation, so that a failure does not leave the field to the next case.
  element.remove();
  // Matches both "bow at 40" and "offers bow at 40", as the survey still holds the user then.
  expect(visits).toEqual([...expected, expect.stringContaining('bow at 40')]);
});
