/*
 * Checks which views reach the backend, in which batches and with which durations. Fake time
 * drives the real services; only the HTTP service and the attendance are replaced, and each posted
 * batch is kept in `batches`. The tests play the screens: a subject emits what is shown, and a new
 * value, `undefined` or completion ends the view. The clock starts in `beforeEach`, so regular
 * batches are due after 60 seconds, then after 360 and 660.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, firstValueFrom, of, Subject } from 'rxjs';
import { setTabVisible } from '../config/browser-tab-visibility.testing';
import { OrgAnalyticsId, OrgEventId, OrgPageId, OrgProductId, OrgProfileId, OrgVendorId } from '../ids/org-ids';
import { log } from '../log/logger';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { MINUTE, SECOND } from '../time/time-units';
import type { ViewEventJson } from './analytics.api';
import { ATTENDANCE } from './attendance';
import { type LectureViewId, ViewAnalyticsService } from './view-analytics.service';

describe('view analytics', () => {
  let views: ViewAnalyticsService;
  let batches: (readonly ViewEventJson[])[];
  let success: boolean;

  // The async variant also lets promises settle, which is needed because a batch awaits the
  // attendance before it is posted.
  const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
  const page = (pageId: string) => OrgPageId.make('expo', pageId);
  const screenWith = <Id>(id: Id) => new BehaviorSubject<Id | undefined>(id);
  // One inner list per batch, so `[[60], [300]]` is two batches of one event.
  const seconds = () => batches.map((events) => events.map(({ duration }) => duration / SECOND));

  beforeEach(() => {
    vi.useFakeTimers();
    vi.spyOn(log, 'debug').mockReturnValue();
    batches = [];
    success = true;
    // Reads `success` at each call, so a test can still change it after the setup.
    const post = (_: unknown, { events }: { events: ViewEventJson[] }) => {
      batches.push(events);
      return of({ success });
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpApiCallService, useValue: { post } },
        { provide: ATTENDANCE, useValue: { isLocal: async (orgId: string) => orgId === 'expo' } },
      ],
    });
    views = TestBed.inject(ViewAnalyticsService);
    views.startPeriodicFlush();
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  // The exhibitor's view brings the batch forward to 15 seconds, and the other views go with it
  // though they are still running. Their offset therefore equals their duration.
  it('tells what was seen, for how long, since when, and whether on site', async () => {
    views.trackLecture(screenWith<LectureViewId>({ orgEventId: OrgEventId.make('expo', 'talk'), eventState: 'EventState.RUNNING' }));
    views.trackMediaGallery(screenWith(OrgAnalyticsId.make('expo', 'photo')));
    views.trackPage(screenWith(OrgPageId.make('summit', 'travel')));
    views.trackProduct(screenWith(OrgProductId.make('expo', 'tools', 'saw')));
    views.trackProfile(screenWith(OrgProfileId.make('expo', 'ann')));
    views.trackVendor(screenWith(OrgVendorId.make('expo', 'quayline')));
    await pass(15 * SECOND);

    const common = { orgId: 'expo', duration: 15_000, isLocal: true, timestampOffset: 15_000 };
    expect(batches).toEqual([
      [
        { ...common, type: 'AppLecture', eventId: 'talk', eventState: 'RUNNING' },
        { ...common, type: 'AppMediaGallery', analyticsId: 'photo' },
        { ...common, type: 'AppPage', pageId: 'travel', orgId: 'summit', isLocal: false },
        { ...common, type: 'AppProduct', catalogId: 'tools', productId: 'saw' },
        { ...common, type: 'AppProfile', profileId: 'ann' },
        { ...common, type: 'AppVendor', vendorId: 'quayline' },
      ],
    ]);
  });

  // The view is cut at 60 and 360 seconds and ends at 420. Its last 60 seconds wait for the batch
  // at 660, so that part began 300 seconds before it was sent.
  it('sends after a minute and then every five, a long view in parts, and nothing when nothing was seen', async () => {
    const screen = screenWith(page('travel'));
    views.trackPage(screen);
    await pass(7 * MINUTE);
    screen.complete();
    await pass(30 * MINUTE);
    expect(seconds()).toEqual([[60], [300], [60]]);
    expect(batches[2]![0]!.timestampOffset).toBe(5 * MINUTE);
  });

  it('ends a view when the screen shows something else or nothing, but not when it shows the same again', async () => {
    const screen = new Subject<LectureViewId | undefined>();
    views.trackLecture(screen);
    // Twice the same state makes one view of 20 seconds, the next state one of 10. With the 20
    // seconds below, the first minute is just over.
    for (const state of ['SCHEDULED', 'SCHEDULED', 'RUNNING', undefined]) {
      screen.next(state ? { orgEventId: OrgEventId.make('expo', 'talk'), eventState: `EventState.${state}` } : undefined);
      await pass(10 * SECOND);
    }
    await pass(20 * SECOND);
    expect(seconds()).toEqual([[20, 10]]);
  });

  // Counted separately, the screens would give 10 and 20 seconds. The view lasts until the second
  // one completes.
  it('counts once what two screens show, until the last one goes', async () => {
    const screens = [screenWith(page('travel')), screenWith(page('travel'))];
    for (const screen of screens) views.trackPage(screen);
    expect([...(await firstValueFrom(views.debug)).values()]).toMatchObject([{ subscriptions: 2 }]);
    for (const screen of screens) {
      await pass(10 * SECOND);
      screen.complete();
    }
    await pass(MINUTE);
    expect(seconds()).toEqual([[20]]);
  });

  // Hiding the tab at 140 seconds restarts the five-minute rhythm, so batches are due at 440 and
  // 740. The tab is back at 680, which leaves 60 seconds to count by 740. In the old rhythm the
  // next batch would come only at 960.
  it('sends at once when the tab is hidden, and does not count the time away', async () => {
    await pass(2 * MINUTE);
    views.trackPage(screenWith(page('travel')));
    await pass(20 * SECOND);
    setTabVisible(false);
    await pass(0);
    expect(seconds()).toEqual([[20]]);
    await pass(9 * MINUTE);
    setTabVisible(true);
    await pass(3 * MINUTE);
    expect(seconds()).toEqual([[20], [60]]); // ten minutes after it was hidden
  });

  // The 15 seconds start again with the second exhibitor, so the batch comes at 25 seconds and not
  // at 15.
  it('does not hurry for an exhibitor that the user has left again', async () => {
    const screen = screenWith(OrgVendorId.make('expo', 'quayline'));
    views.trackVendor(screen);
    await pass(10 * SECOND);
    screen.next(OrgVendorId.make('expo', 'northwind'));
    await pass(14 * SECOND);
    expect(batches).toEqual([]);
    await pass(SECOND);
    expect(seconds()).toEqual([[10, 15]]);
  });

  // Each new page ends the one before, so the 21st event is pushed when the screen shows nothing
  // any more. The queue may hold 20, hence no batch within the loop. Afterwards one batch and one
  // logged error in ten minutes show that nothing is sent again.
  it('sends when the 21st event comes, and drops what the backend does not take', async () => {
    const error = vi.spyOn(log, 'error').mockReturnValue();
    success = false;
    const screen = screenWith(page('0'));
    views.trackPage(screen);
    for (let i = 1; i <= 21; i++) {
      await pass(SECOND);
      expect(batches).toEqual([]);
      screen.next(i < 21 ? page(`${i}`) : undefined);
    }
    await pass(10 * MINUTE);
    expect(batches.map(({ length }) => length)).toEqual([21]);
    expect(error).toHaveBeenCalledOnce();
  });
});
