/*
 * Tests the overlay service on its own and together with the component that marks a video's place
 * in a page. Pages are stood in for by streams of views: a test pushes a view, then reads what the
 * overlay shows and which callbacks ran. Media elements are real DOM nodes with a mocked pause,
 * whose recorded contexts tell which of them were paused. The component tests open pages through a
 * helper and wait until they are stable, because effects hand the video over to the overlay.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { BehaviorSubject, type Observable } from 'rxjs';
import { AvOverlayService } from './av-overlay.service';
import { VideoEmbedAvComponent } from './video-embed-av.component';
import type { VideoView } from './video-view';

/**
 * The address follows from the id, so 'a' plays /a.mp4. The callbacks are spread last and could
 * also replace the fields above them.
 */
const viewOf = (uniqueId: string, callbacks: Partial<VideoView> = {}): VideoView => ({
  uniqueId,
  isLive: false,
  video: { url: `/${uniqueId}.mp4` },
  ...callbacks,
});

describe('AvOverlayService', () => {
  // Reads the overlay only when called, so it may stand above the variable that beforeEach fills.
  // The place is undefined, as for a page that was left.
  const play = (views: Observable<VideoView | undefined>) => overlay.play({ views, place: signal(undefined), show: () => undefined });
  let overlay: AvOverlayService;

  beforeEach(() => (overlay = TestBed.inject(AvOverlayService)));

  it.each([
    ['it is closed', () => overlay.stop()],
    ['its page has no video any more', (views: BehaviorSubject<VideoView | undefined>) => views.next(undefined)],
    ['another page starts its own', () => play(new BehaviorSubject<VideoView | undefined>(viewOf('c')))],
  ])('follows the videos of a page until %s, and tells the page once each', (_, end) => {
    const calls: string[] = [];
    const callbacks = (id: string) => ({ onInit: () => calls.push(`init ${id}`), onDestroy: () => calls.push(`destroy ${id}`) });
    const views = new BehaviorSubject<VideoView | undefined>(viewOf('a', callbacks('a')));
    play(views);
    // The second view comes from the same stream, so it replaces the video without counting as a
    // new start: 'init b' is missing below.
    views.next(viewOf('b', callbacks('b')));
    expect(overlay.view()?.uniqueId).toBe('b');
    expect(calls).toEqual(['init a']);

    end(views);
    // The stream itself is still open. This emission shows that the overlay no longer listens to
    // it, and that the end is not told a second time.
    views.next(viewOf('b', callbacks('b')));
    expect(overlay.view()?.uniqueId).not.toBe('b');
    // The callbacks of the first view are used to the end, although 'b' was the video that played
    // last.
    expect(calls).toEqual(['init a', 'destroy a']);
  });

  it.each([
    ['a video file pauses', '/talk.mp4', true],
    ["another site's player, which it cannot pause, closes", 'https://player.test/talk', false],
  ])('%s when something else plays, but not when a camera does', (_, url, goesOn) => {
    const pause = vi.spyOn(HTMLMediaElement.prototype, 'pause').mockReturnValue();
    // The elements must be in the document, where their play events can be noticed from outside.
    const [first, second, camera] = ['video', 'audio', 'video'].map((tag) => document.body.appendChild(document.createElement(tag)));
    // A source object instead of an address is what sets the camera apart from the first video.
    Object.assign(camera!, { srcObject: {} });
    play(new BehaviorSubject<VideoView | undefined>({ ...viewOf('a'), video: { url } }));

    camera!.dispatchEvent(new Event('play'));
    expect(pause).not.toHaveBeenCalled();
    expect(overlay.view()).toBeDefined();
    second!.dispatchEvent(new Event('play'));
    // Only the other element is paused: neither the one that has just started nor the camera.
    expect(pause.mock.contexts).toEqual([first]);
    expect(!!overlay.view()).toBe(goesOn);

    pause.mockClear();
    overlay.silence();
    expect(pause.mock.contexts).toEqual([first, second]);
    // Here the view goes in both cases, also for the file: there is no floating panel with a video
    // in the document that could wait.
    expect(overlay.view()).toBeUndefined();
    for (const it of [first, second, camera]) it!.remove();
    pause.mockRestore();
  });
});

describe('a call', () => {
  // The flag alone does not decide. With isLive set, a duration of 3600 lets the video wait, while
  // 2 ** 32 closes it, so a stream need not report Infinity. NaN is the duration before the
  // metadata has loaded.
  it.each([
    ['a recording, which waits where it is', {}, { currentTime: 900, duration: 3600 }, false],
    ['a recording in a session that is live, which waits as well', { isLive: true }, { currentTime: 900, duration: 3600 }, false],
    ['a recording that still loads, and would start in the call', {}, { currentTime: 0, duration: NaN }, true],
    ['a live stream, which would go on too late', { isLive: true }, { currentTime: 900, duration: 2 ** 32 }, true],
  ])('silences %s', (_, kind, state, isClosed) => {
    const pause = vi.spyOn(HTMLMediaElement.prototype, 'pause').mockReturnValue();
    // A bare element with this tag takes the place of the floating panel; no component runs behind
    // it.
    const place = document.body.appendChild(document.createElement('kiv-av-overlay-floating'));
    const video = place.appendChild(document.createElement('video'));
    // The duration of a media element has no setter, so a plain assignment would not change it.
    for (const [key, value] of Object.entries(state)) Object.defineProperty(video, key, { value });
    const overlay = TestBed.inject(AvOverlayService);
    overlay.play({ views: new BehaviorSubject({ ...viewOf('a'), ...kind }), place: signal(undefined), show: () => undefined });
    overlay.silence();
    expect(!overlay.view()).toBe(isClosed);
    // The video is paused in every case, also where its view is closed.
    expect(pause.mock.contexts).toContain(video);
    place.remove();
    pause.mockRestore();
  });
});

describe('VideoEmbedAvComponent', () => {
  beforeEach(() => {
    vi.stubGlobal('matchMedia', () => ({ matches: false, addListener: () => undefined, removeListener: () => undefined }));
    // This observer never reports, so the place that the component sets at first stays until the
    // component is destroyed.
    vi.stubGlobal(
      'IntersectionObserver',
      class {
        observe() {}
        disconnect() {}
      },
    );
    TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
  });
  afterEach(() => vi.unstubAllGlobals());

  // The view is a required input and must be set before the first change detection, which
  // whenStable waits for.
  async function openPage(views: Observable<VideoView | undefined>) {
    const fixture = TestBed.createComponent(VideoEmbedAvComponent);
    fixture.componentRef.setInput('view', views);
    await fixture.whenStable();
    return fixture;
  }

  it('leaves the floating video alone until its page has one itself', async () => {
    const overlay = TestBed.inject(AvOverlayService);
    const first = await openPage(new BehaviorSubject(viewOf('a')));
    first.destroy();
    expect(overlay.view()?.uniqueId).toBe('a');
    // The video plays on, but the destroyed page has cleared its place.
    expect(overlay.page()?.place()).toBeUndefined();

    const views = new BehaviorSubject<VideoView | undefined>(undefined);
    const second = await openPage(views);
    // A page whose stream holds undefined has no video, so it does not call play and the old one
    // stays.
    expect(overlay.view()?.uniqueId).toBe('a');
    views.next(viewOf('b'));
    await second.whenStable();
    expect(overlay.view()?.uniqueId).toBe('b');
    expect(overlay.page()?.place()).toBe(second.nativeElement.querySelector('.place'));
  });

  it('offers to play a video again that was closed', async () => {
    const overlay = TestBed.inject(AvOverlayService);
    const page = await openPage(new BehaviorSubject(viewOf('a')));
    // There is no button while the overlay plays this very page; stopping it brings the button
    // back.
    expect(page.nativeElement.querySelector('button')).toBeNull();
    overlay.stop();
    await page.whenStable();
    page.nativeElement.querySelector('button').click();
    expect(overlay.view()?.uniqueId).toBe('a');
  });

  // Both views are live, so the duration alone makes the difference: 3600 can wait in its place,
  // Infinity cannot.
  it.each([
    ['a live stream, which might begin in it, only after', Infinity, false],
    ['a recording in its place also during', 3600, true],
  ])('shows on a phone %s a call', async (_, duration, isShown) => {
    TestBed.overrideProvider(DeviceDetectService, { useValue: { isPhone: true } });
    const page = await openPage(new BehaviorSubject({ ...viewOf('a'), isLive: true }));
    const player = () => page.nativeElement.querySelector('kiv-video-embed');
    expect(player()).not.toBeNull();
    // TestBed renders the component into a plain div. The tag it has in an app is added around it
    // by hand.
    const host = document.body.appendChild(document.createElement('kiv-video-embed-av'));
    host.append(page.nativeElement);
    for (const [key, value] of Object.entries({ currentTime: 900, duration }))
      Object.defineProperty(player().querySelector('video'), key, { value });
    const pause = vi.spyOn(HTMLMediaElement.prototype, 'pause').mockReturnValue();
    const end = TestBed.inject(AvOverlayService).silence();
    await page.whenStable();
    expect(!!player()).toBe(isShown);
    pause.mockRestore();
    host.remove();
    // The end of the call releases a held live stream without a press.
    end();
    await page.whenStable();
    expect(player()).not.toBeNull();
  });

  it.each([false, true])('starts no video during a call until it is pressed, on a phone: %s', async (isPhone) => {
    TestBed.overrideProvider(DeviceDetectService, { useValue: { isPhone } });
    const overlay = TestBed.inject(AvOverlayService);
    const player = 'https://player.test/talk';
    const page = await openPage(new BehaviorSubject({ ...viewOf('a'), video: { url: player } }));
    // On a desktop the overlay holds the view; on a phone the page renders the iframe itself.
    // Either one counts as playing.
    const isPlaying = () => !!overlay.view() || !!page.nativeElement.querySelector('iframe');
    const isHeld = async () => {
      await page.whenStable();
      expect(isPlaying()).toBe(false);
      expect(page.nativeElement.textContent).toContain('Paused while you are in a call');
    };
    expect(isPlaying()).toBe(true);
    const end = overlay.silence();
    await isHeld();
    // A new address during the call must not start by itself: the phone computes its hold anew
    // from the call, and the desktop skips play.
    page.componentRef.setInput('view', new BehaviorSubject({ ...viewOf('b'), video: { url: `${player}2` } }));
    await isHeld();
    page.nativeElement.querySelector('button').click();
    await page.whenStable();
    expect(isPlaying()).toBe(true);
    // What the user started during the call goes on after it.
    end();
    await page.whenStable();
    expect(isPlaying()).toBe(true);
  });
});
