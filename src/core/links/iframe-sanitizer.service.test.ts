/*
 * Asks for each link twice, as a browser and as the phone shell, whether it may be framed. In the
 * browser any web page will do; the shell also wants "https:" and a host and path from its list.
 */
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '../config/config.service';
import { IframeSanitizerService } from './iframe-sanitizer.service';

describe('IframeSanitizerService', () => {
  // Without a leading "*." the entry stands for this one host, and for paths that begin with
  // "/stage/".
  const deployment = { customerShellFrames: ['live.fair.test/stage/'] };

  it.each([
    { link: 'https://www.youtube.com/embed/abc', browser: true, shell: true },
    { link: 'https://www.youtube.com/watch?v=abc', browser: true, shell: false },
    { link: 'player.vimeo.com/video/1', browser: true, shell: true },
    { link: 'http://player.vimeo.com/video/1', browser: true, shell: false },
    { link: 'https://notvimeo.com/video/1', browser: true, shell: false },
    { link: 'https://harbour.example/?at=vimeo.com/', browser: true, shell: false },
    { link: 'https://video.simplex.tv/1', browser: true, shell: true },
    { link: 'https://live.fair.test/stage/1', browser: true, shell: true },
    { link: 'https://live.fair.test/login', browser: true, shell: false },
    { link: 'https://other.live.fair.test/stage/1', browser: true, shell: false },
    { link: 'javascript:alert(1)', browser: false, shell: false },
  ])('lets $link into a frame: in a browser $browser, in the phone shell $shell', ({ link, browser, shell }) => {
    const shows = [false, true].map((isNativeShell) => {
      // The service reads its list of frames when it is created, and a module cannot be configured
      // again after an injection, so each pass needs a new one.
      TestBed.resetTestingModule().configureTestingModule({
        providers: [{ provide: APP_CONFIG, useValue: { isNativeShell, deployment } }],
      });
      return !!TestBed.inject(IframeSanitizerService).sanitize(link);
    });
    expect(shows).toEqual([browser, shell]);
  });
});
