/*
 * Checks how an address is matched to a player, how the embedded video starts, how it recovers
 * from failures, and that Back closes the full-screen layer. No media is really played: `play` and
 * `load` are mocked, and the tests dispatch media events by hand after setting the state that the
 * handlers read. The failure tests also run on fake timers, so each pause can be measured to the
 * second.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { BackService } from '@core/leaving/back.service';
import { SECOND } from '@core/time/time-units';
import { OpenOverlays } from '../dialogs/open-overlays';
import { VideoEmbedComponent } from './video-embed.component';
import { VideoOverlayPlayerService } from './video-overlay-player.service';
import { SILENCED, videoKind } from './video-source';

describe('videoKind', () => {
  afterEach(() => vi.unstubAllGlobals());

  it.each([
    ['https://live.test/stage/index.m3u8?token=a.mp4', 'STREAM'],
    ['/sample/talk.MP4', 'FILE'],
    ['https://files.test/o/videos%2Ftalk.webm?alt=media#t=10', 'FILE'],
    ['https://player.test/talk.mp4/embed', 'PAGE'],
    ['https://stage.mov', 'PAGE'],
    ['https://', 'PAGE'],
  ])('takes %s for a %s', (url, kind) => {
    // An empty object is enough, as `videoKind` only looks whether `window` has the name.
    vi.stubGlobal('MediaSource', {});
    expect(videoKind(url)).toBe(kind);
  });

  // `MediaSource` is not stubbed here, so the `in` check fails and the stream is treated as a
  // file.
  it('leaves a stream to a browser that plays it itself', () => expect(videoKind('/index.m3u8')).toBe('FILE'));
});

describe('VideoEmbedComponent', () => {
  const notAllowed = new DOMException('', 'NotAllowedError');
  const play = vi.fn<() => Promise<void>>();

  async function show(url: string, startsOnPress = false, isFile = false) {
    vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(play);
    vi.spyOn(HTMLMediaElement.prototype, 'load').mockReturnValue();
    await TestBed.configureTestingModule({ imports: [MatIconTestingModule, VideoEmbedComponent] }).compileComponents();
    const fixture = TestBed.createComponent(VideoEmbedComponent);
    fixture.componentRef.setInput('startsOnPress', startsOnPress);
    const element: HTMLElement = fixture.nativeElement;
    const change = async (url: string) => {
      // Each call makes a new object, so the same address set twice still reaches the component as
      // another object.
      fixture.componentRef.setInput('video', { url, isFile });
      await fixture.whenStable();
    };
    await change(url);
    const happen = async (event: string) => {
      // Looked up at each event, because a change of address may have replaced the element.
      element.querySelector('video')!.dispatchEvent(new Event(event));
      await fixture.whenStable();
    };
    const press = async () => {
      element.querySelector('button')!.click();
      await fixture.whenStable();
    };
    return { element, change, happen, press };
  }

  afterEach(() => vi.restoreAllMocks());

  it('has a button where the browser does not start a video by itself', async () => {
    play.mockRejectedValue(notAllowed);
    const { element, happen, press } = await show('/talk.mp4');
    // Both events try to start the video. `loadeddata` also clears the obstacle first, so the
    // button has to come back after the second refusal.
    for (const event of ['loadedmetadata', 'loadeddata']) await happen(event);
    await vi.waitFor(() => expect(element.querySelector('mv-play-button')).not.toBeNull());
    // Forgets the refused calls as well, so that the count below is of the press alone.
    play.mockReset().mockResolvedValue();
    await press();
    expect(play).toHaveBeenCalledOnce();
    await happen('playing');
    expect(element.querySelector('button')).toBeNull();
  });

  // The path ends in `7`, which `videoKind` takes for a page, so only `isFile` leads to a
  // `<video>` here.
  it('plays a file whose address does not say what it is', async () => {
    const { element } = await show('/storage/files/7?signature=x', false, true);
    expect(element.querySelector('video')?.getAttribute('src')).toBe('/storage/files/7?signature=x');
  });

  it('plays a file at the press that opens it, as iPhones load nothing before', async () => {
    const { press } = await show('/talk.mp4', true);
    play.mockClear();
    await press();
    expect(play).toHaveBeenCalledOnce();
  });

  it('does not start a video that was left while it was loading', async () => {
    const { element, change } = await show('/talk.mp4');
    const left = element.querySelector('video')!;
    await change('/other.mp4');
    play.mockClear();
    // The listeners stay on the element that was replaced, so this still reaches `start`, where
    // the check of `isConnected` has to stop it.
    left.dispatchEvent(new Event('loadeddata'));
    expect(play).not.toHaveBeenCalled();
  });

  it('asks another site for its player only when the user presses', async () => {
    const { element, change, press } = await show('/talk.mp4', true);
    // The start second has to survive in both forms: as `start=5` in the frame and as `t=5` in the
    // link.
    await change('https://www.youtube.com/embed/rain?start=5');
    expect(element.querySelector('iframe')).toBeNull();
    expect(element.textContent).toContain('www.youtube.com');
    await press();
    expect(element.querySelector('iframe')?.src).toBe('https://www.youtube.com/embed/rain?start=5&autoplay=1');
    expect(element.querySelector('a')?.href).toBe('https://www.youtube.com/watch?v=rain&t=5');
  });

  it('keeps the player of a video that stays the same, and has words for an address that no frame may show', async () => {
    const { element, change } = await show('/talk.mp4');
    const video = element.querySelector('video');
    await change('/talk.mp4');
    // The very same element is expected, since a new one would begin the video again.
    expect(element.querySelector('video')).toBe(video);
    await change('javascript:alert(1)');
    expect(element.querySelector('video, iframe, a')).toBeNull();
    expect(element.textContent).toContain('This video cannot be shown here.');
  });
});

describe('a video that fails', () => {
  // The text of the playlist that `fetch` returns; `undefined` stands for a 404.
  const playlist = vi.fn<() => string | undefined>();
  let fixture: ComponentFixture<VideoEmbedComponent>;
  let video: HTMLVideoElement;

  beforeEach(async () => {
    vi.useFakeTimers();
    // With 1, the random part of the pause is at its longest: (2 * (1 + 1)) / 2 = 2 seconds, so
    // attempts come exactly after the full pause.
    vi.spyOn(Math, 'random').mockReturnValue(1);
    vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
    // Like a real load, this drops the picture and the position, so the stage has to remember the
    // place itself.
    vi.spyOn(HTMLMediaElement.prototype, 'load').mockImplementation(() => Object.assign(video, { readyState: 0, currentTime: 0 }));
    vi.stubGlobal('fetch', async () => new Response(playlist() ?? '', { status: playlist() === undefined ? 404 : 200 }));
    TestBed.configureTestingModule({ imports: [MatIconTestingModule, VideoEmbedComponent] });
    fixture = TestBed.createComponent(VideoEmbedComponent);
    await open('/index.m3u8'); // as on an iPhone
  });
  afterEach(() => {
    // Destroyed while the timers are still fake, so that the stage clears its timeouts through the
    // same clock that made them.
    fixture.destroy();
    vi.useRealTimers();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  const open = async (url: string) => {
    fixture.componentRef.setInput('video', { url });
    await pass(0);
    video = fixture.nativeElement.querySelector('video');
    // In browsers these properties are read-only, so writable ones are put on the element itself
    // for `happen` to change.
    for (const [key, value] of Object.entries({ readyState: 0, paused: true, duration: NaN, currentTime: 0 }))
      Object.defineProperty(video, key, { value, writable: true });
  };
  // The async variant also lets promises settle between timers, which the check of a live playlist
  // needs.
  const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * SECOND);
  const happen = async (type: string, state: object = {}) => {
    Object.assign(video, state);
    video.dispatchEvent(new Event(type));
    await pass(0);
  };
  // Without a duration the stream counts as live, with 3600 seconds as a recording. The
  // `timeupdate` is what makes the stage remember the place.
  const plays = async (currentTime: number, duration = Infinity) => {
    await happen('loadeddata', { readyState: 4, paused: false, duration });
    await happen('timeupdate', { currentTime });
  };
  const error = () => fixture.nativeElement.querySelector('[role=alert]')?.textContent.trim();
  const loads = () => vi.mocked(HTMLMediaElement.prototype.load).mock.calls.length;

  it('says so only while there is no picture', async () => {
    await plays(20);
    await happen('error');
    expect(error()).toBeUndefined();
    // The earlier error has left `isBroken` set, so this is judged at once and not after ten
    // seconds of patience.
    await happen('waiting', { readyState: 2 });
    expect(error()).toBe('The video could not be loaded. We keep trying.');
    await happen('timeupdate', { readyState: 4, currentTime: 21 });
    expect(error()).toBeUndefined();
    // The moving picture has cancelled the attempt that was due after two seconds, so nothing is
    // loaded.
    await pass(60);
    expect(loads()).toBe(0);
  });

  it('is loaded with growing pauses until it is there, and at once when the user tries again', async () => {
    const asked: boolean[] = [];
    fixture.componentInstance.failed.subscribe((isPressed) => asked.push(isPressed));
    // The pause doubles from 2 seconds and is capped: the fourth would be 2 * 2 ** 3 = 16 and
    // becomes 10.
    for (const [attempts, pause] of [2, 4, 8, 10, 10].entries()) {
      await happen('error');
      await pass(pause - 1);
      expect(loads()).toBe(attempts);
      await pass(1);
      expect(loads()).toBe(attempts + 1);
    }
    // A sixth failure leaves an attempt waiting; the press cancels it and loads immediately, so
    // the count is 6 and not 7.
    await happen('error');
    fixture.nativeElement.querySelector('button').click();
    expect(loads()).toBe(6);
    expect(asked).toEqual([...Array(6).fill(false), true]);
    await pass(0.1);
    expect(error()).toBeUndefined();
  });

  it('is given up if it is a file that has never had a picture, until the user tries again', async () => {
    await open('/talk.mp4');
    // Ten seconds outlast the pauses of 2, 4 and 8. The fourth and fifth errors find three
    // attempts used and load nothing.
    for (let i = 0; i < 5; i++) {
      await happen('error');
      await pass(10);
    }
    expect([loads(), error()]).toEqual([3, 'The video could not be loaded.']);
    fixture.nativeElement.querySelector('button').click();
    expect(loads()).toBe(4);
  });

  it('stays paused and muted at another address', async () => {
    await plays(1);
    await happen('volumechange', { muted: true });
    // Counts as held because the element is on the page, has a picture and has not ended.
    await happen('pause', { paused: true });
    await open('/other.m3u8');
    vi.mocked(video.play).mockClear();
    await happen('loadeddata', { readyState: 4 });
    expect([video.muted, vi.mocked(video.play).mock.calls]).toEqual([true, []]);
  });

  it('does not start by itself once something else is to be heard', async () => {
    await happen('error');
    // A video that is already paused fires no `pause` when paused again, so this event has to mark
    // it as held. The pending load still happens.
    await happen(SILENCED);
    await pass(2);
    vi.mocked(video.play).mockClear();
    await happen('loadeddata', { readyState: 4, duration: 60 });
    expect(video.play).not.toHaveBeenCalled();
  });

  it('goes on where it was if it is a recording, also after several attempts, and stays paused', async () => {
    await plays(1537, 3600);
    await happen('pause', { paused: true });
    // The `error` object matters: without it, a paused video that still has its picture would be
    // left alone.
    await happen('error', { error: { code: 2 } });
    await pass(2);
    await happen('error');
    await pass(4);
    expect(loads()).toBe(2);
    // The mocked `load` does not clear the error, so it is done here.
    Object.assign(video, { error: null });
    await happen('loadedmetadata', { readyState: 1 });
    expect(video.currentTime).toBe(1537);
    vi.mocked(video.play).mockClear();
    await happen('loadeddata', { readyState: 4 });
    expect(video.play).not.toHaveBeenCalled();
  });

  it.each([
    ['has no stream for a while', undefined],
    ['has stopped', '#EXTM3U 7'],
    ['has ended', '#EXTM3U 7 #EXT-X-ENDLIST'],
  ])('and is live keeps its last picture while its address %s, and goes on with the newest', async (_, stopped) => {
    playlist.mockReturnValue(stopped);
    await plays(1537);
    await happen('waiting', { readyState: 2 });
    // Patience takes 10 seconds, then the playlist is checked after pauses of 2, 4, 8 and then 10
    // seconds, so several checks have found nothing new by now.
    await pass(60);
    expect(error()).toBeDefined();
    expect(loads()).toBe(0);
    playlist.mockReturnValue('#EXTM3U 8');
    await pass(10);
    expect(loads()).toBe(1);
    await happen('loadedmetadata', { readyState: 1 });
    // Not 1537: a live stream is reloaded without a place.
    expect(video.currentTime).toBe(0);
  });
});

it('closes a video over the whole screen by Back', async () => {
  TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
  TestBed.inject(OpenOverlays);
  const closed = TestBed.inject(VideoOverlayPlayerService).open({ url: 'https://player.test/talk' });
  // The dialog exists as soon as `open` returns, since nothing is awaited before it is created;
  // the promise stays pending until it closes.
  await Promise.resolve();
  expect(TestBed.inject(BackService).closeTop()).toBe(true);
  await closed;
  expect(document.querySelector('kiv-video-player-overlay')).toBeNull();
});
