/*
 * Runs the session videos through the real services on a fake clock, from filling the repositories
 * to the views that a subscriber receives. setUp puts two sessions and their common room into the
 * stores, and the tests then move the time, put newer records or call the callbacks of the latest
 * view. The clock has to be at the wanted minute before a test subscribes, because the first view
 * is computed on subscription. Expected times are minutes relative to the start of the first
 * session.
 */
import { TestBed } from '@angular/core/testing';
import { ViewAnalyticsService } from '@core/analytics/view-analytics.service';
import { OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { MINUTE } from '@core/time/time-units';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { LivestreamService } from '@repositories/livestream/livestream.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { RoomService } from '@repositories/room/room.service';
import type { VideoView } from '@ui-kit/av-overlay/video-view';
import { LectureVideoService } from './lecture-video.service';

/**
 * The month counts from zero, so this is 11 March 2026, 10:00 UTC.
 */
const start = Date.UTC(2026, 2, 11, 10);
const talk = OrgEventId.make('expo', 'talk');

/** Two sessions in a row, streamed from one stage. */
function setUp(trackLecture?: ViewAnalyticsService['trackLecture']): LectureVideoService {
  // The route service can be an empty object because no test goes back from the video. Without an
  // argument trackLecture is undefined, so a test that calls onInit has to pass one.
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(),
      { provide: ViewAnalyticsService, useValue: { trackLecture } },
      { provide: ProgramLibRouteService, useValue: {} },
    ],
  });
  // The offset is in minutes: 'talk' lasts from 0 to 30 and 'next' from 30 to 60. Both name the
  // room 'stage', which is what lets them share a player.
  const session = (eventId: string, offset: number) => ({
    orgId: 'expo',
    eventId,
    mtime: 1,
    name: eventId,
    period: { start: start + offset * MINUTE, end: start + (offset + 30) * MINUTE },
    lectureVideo: 'ROOM_STREAM' as const,
    orgRoomId: 'stage',
  });
  // The plain url equals the English one, so English is also what a language without a translation
  // falls back to.
  const video = { kind: 'EMBED' as const, url: 'en', urlSource: { EN_US: 'en', DE_DE: 'de' } };
  TestBed.inject(EventLectureService).put('expo', [session('talk', 0), session('next', 30)], {});
  TestBed.inject(RoomService).put('expo', [{ roomId: 'stage', mtime: 1, order: 0, video }], {});
  return TestBed.inject(LectureVideoService);
}

// Minute -10 is before the video's window, which opens five minutes ahead of the session. Tests
// that need a video must move the clock first.
beforeEach(() => void vi.useFakeTimers({ now: start - 10 * MINUTE }));
afterEach(() => void vi.useRealTimers());

it('begins and ends with the session, and emits only changes', async () => {
  const seen: string[] = [];
  // Notes the minute together with the view, so that the list proves when a change came as well as
  // its order.
  const note = (view?: VideoView) =>
    seen.push(`${(Date.now() - start) / MINUTE}: ${view ? `${view.title}${view.isLive ? ', live' : ''}` : 'none'}`);
  const watching = setUp().video(talk, Locale.EN_US).subscribe(note);
  // Runs from minute -10 to minute 80, well past the end of the window.
  await vi.advanceTimersByTimeAsync(90 * MINUTE);
  watching.unsubscribe();
  // The session ends at 30 and the grace at 45. Both minutes still count as inside, so the changes
  // show one tick later, at 31 and 46. The ticks between add nothing, as equal views are dropped.
  expect(seen).toEqual(['-10: none', '-5: talk', '0: talk, live', '31: talk', '46: none']);
});

it('ends when the event closes to its viewer, wherever they are', () => {
  const videos = setUp();
  vi.setSystemTime(start);
  const seen: (string | undefined)[] = [];
  // Subscribing already yields 'talk', before an organization is in the store.
  videos.video(talk, Locale.EN_US).subscribe((view) => seen.push(view?.title));
  for (const isDisabled of [false, true])
    TestBed.inject(OrganizationService).put('', [{ orgId: 'expo', mtime: +isDisabled, isDisabled }], {});
  // The open organization leaves the view as it was and adds no entry. The disabled one, with the
  // higher mtime, turns it into undefined although the session is still running.
  expect(seen).toEqual(['talk', undefined]);
});

it('keeps the player for one language, and while sessions follow each other on a stage', async () => {
  const videos = setUp();
  // Leads from minute -10 to 25, where both windows overlap: 'talk' is running, and that of 'next'
  // opens just then, five minutes before 30.
  await vi.advanceTimersByTimeAsync(35 * MINUTE);
  const idOf = (eventId: string, locale: Locale) => {
    let id = '';
    const stream = videos.video(OrgEventId.make('expo', eventId), locale);
    // The second request must give the identical observable, which relies on OrgEventId.make
    // giving equal ids for equal parts.
    expect(videos.video(OrgEventId.make('expo', eventId), locale)).toBe(stream);
    // The id can be read after unsubscribing at once because the first view arrives synchronously.
    stream.subscribe((view) => (id = view?.uniqueId ?? '')).unsubscribe();
    return id;
  };
  const english = idOf('talk', Locale.EN_US);
  expect(english).toContain(`${OrgRoomId.make('expo', 'stage')}`);
  // Asking for 'next' replaces the remembered stream, yet the id stays the same, since it consists
  // of the room and the language and not of the session.
  expect(idOf('next', Locale.EN_US)).toBe(english);
  expect(idOf('talk', Locale.DE_DE)).not.toBe(english);
});

it('counts as a view of the session until the video ends', () => {
  const viewed: string[] = [];
  // Stands in for the analytics: it subscribes to what onInit hands over and notes when that
  // completes.
  const videos = setUp((lecture) => {
    lecture.subscribe({ next: (id) => viewed.push(`${id?.orgEventId.eventId}`), complete: () => viewed.push('end') });
  });
  vi.setSystemTime(start);
  let view: VideoView | undefined;
  videos.video(talk, Locale.EN_US).subscribe((it) => (view = it));
  // The second round shows that a view can be opened again after it was destroyed, and that this
  // counts as a new view.
  for (let i = 0; i < 2; i++) {
    view?.onInit?.();
    view?.onDestroy?.();
  }
  expect(viewed).toEqual(['talk', 'end', 'talk', 'end']);
});

it.each([
  ['what comes from an encoder, where the room has no address of its own', null, 'encoder'],
  ["the room's own address", { url: 'own' }, 'own'],
])('plays %s', (_, video, expected) => {
  const videos = setUp();
  // The higher mtime marks this room as newer than the one from setUp. It has a livestream in both
  // cases, so the second case proves that the room's own address wins.
  TestBed.inject(RoomService).put('expo', [{ roomId: 'stage', mtime: 2, order: 0, video, livestreamId: 'live' }], {});
  TestBed.inject(LivestreamService).put('expo', [{ livestreamId: 'live', mtime: 1, video: { url: 'encoder' } }], {});
  vi.setSystemTime(start);
  let url: string | undefined;
  videos.video(talk, Locale.EN_US).subscribe((view) => (url = view?.video.url));
  expect(url).toBe(expected);
});

it('reads a room whose stream fails again: at once when the user tries again, and else not with all other viewers', async () => {
  // Fixes the random part of the delay, which makes the wait exactly ten seconds here.
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  const videos = setUp();
  // The mock keeps the room from being read, so that only the calls count.
  const reload = vi.spyOn(TestBed.inject(RoomService), 'reload').mockReturnValue();
  vi.setSystemTime(start);
  let view: VideoView | undefined;
  videos.video(talk, Locale.EN_US).subscribe((it) => (view = it));
  // Three failures in a row, none of them from a press by the user, must lead to one reload
  // together.
  for (let i = 0; i < 3; i++) view?.onFailure?.(false);
  await vi.advanceTimersByTimeAsync(9_000);
  expect(reload).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1_000);
  expect(reload).toHaveBeenCalledExactlyOnceWith([OrgRoomId.make('expo', 'stage')]);
  // A press does not wait: the second call is there without moving the clock.
  view?.onFailure?.(true);
  expect(reload).toHaveBeenCalledTimes(2);
  vi.restoreAllMocks();
});
