import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { BackService } from '@core/leaving/back.service';
import { OpenOverlays } from '../dialogs/open-overlays';
import { VideoEmbedComponent } from './video-embed.component';
import { VideoOverlayPlayerService } from './video-overlay-player.service';
import { videoKind } from './video-source';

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
    vi.stubGlobal('MediaSource', {});
    expect(videoKind(url)).toBe(kind);
  });

  it('leaves a stream to a browser that plays it itself', () => expect(videoKind('/index.m3u8')).toBe('FILE'));
});

describe('VideoEmbedComponent', () => {
  const notAllowed = new DOMException('', 'NotAllowedError');
  const play = vi.fn<() => Promise<void>>();

  async function show(url: string, startsOnPress = false) {
    vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(play);
    vi.spyOn(HTMLMediaElement.prototype, 'load').mockReturnValue();
    await TestBed.configureTestingModule({ imports: [MatIconTestingModule, VideoEmbedComponent] }).compileComponents();
    const fixture = TestBed.createComponent(VideoEmbedComponent);
    fixture.componentRef.setInput('startsOnPress', startsOnPress);
    const element: HTMLElement = fixture.nativeElement;
    const change = async (url: string) => {
      fixture.componentRef.setInput('video', { url });
      await fixture.whenStable();
    };
    await change(url);
    const happen = async (event: string) => {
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
    play.mockRejectedValueOnce(notAllowed).mockResolvedValue();
    const { element, happen, press } = await show('/talk.mp4');
    await happen('loadeddata');
    await vi.waitFor(() => expect(element.querySelector('mv-play-button')).not.toBeNull());
    await press();
    expect(play).toHaveBeenCalledTimes(2);
    await happen('playing');
    expect(element.querySelector('button')).toBeNull();
  });

  it('does not start a video that was left while it was loading', async () => {
    play.mockClear();
    const { element, change } = await show('/talk.mp4');
    const left = element.querySelector('video')!;
    await change('/other.mp4');
    left.dispatchEvent(new Event('loadeddata'));
    expect(play).not.toHaveBeenCalled();
  });

  it('says that a video cannot be loaded, and tries again', async () => {
    const { element, happen, press } = await show('/talk.mp4');
    await happen('error');
    expect(element.textContent).toContain('The video could not be loaded.');
    await press();
    expect(HTMLMediaElement.prototype.load).toHaveBeenCalledOnce();
    expect(element.textContent).toBe('');
  });

  it('asks another site for its player only when the user presses', async () => {
    const { element, change, press } = await show('/talk.mp4', true);
    await change('https://www.youtube.com/embed/rain?start=5');
    expect(element.querySelector('iframe')).toBeNull();
    expect(element.textContent).toContain('www.youtube.com');
    await press();
    expect(element.querySelector('iframe')?.src).toBe('https://www.youtube.com/embed/rain?start=5&autoplay=1');
  });

  it('keeps the player of a video that stays the same, and has words for an address that no frame may show', async () => {
    const { element, change } = await show('/talk.mp4');
    const video = element.querySelector('video');
    await change('/talk.mp4');
    expect(element.querySelector('video')).toBe(video);
    await change('javascript:alert(1)');
    expect(element.querySelector('video, iframe')).toBeNull();
    expect(element.textContent).toContain('This video cannot be shown here.');
  });
});

it('closes a video over the whole screen by Back', async () => {
  TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
  TestBed.inject(OpenOverlays);
  const closed = TestBed.inject(VideoOverlayPlayerService).open({ url: 'https://player.test/talk' });
  await Promise.resolve();
  expect(TestBed.inject(BackService).closeTop()).toBe(true);
  await closed;
  expect(document.querySelector('kiv-video-player-overlay')).toBeNull();
});
