/*
 * Plays through a video being started, switched and stopped by somebody else in the call. The
 * simulated server answers with the current `cinema`, and the messages carry only the call's id,
 * so a new video can be seen only through the reload that they trigger.
 */
import { TestBed } from '@angular/core/testing';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { CinemaService } from './cinema.service';
import type { CinemaJson } from './phone.api';

it('follows the video that somebody else starts and stops', () => {
  vi.useFakeTimers();
  const films = ['night', 'stage'].map((url) => ({ uniqueId: url, name: url, genre: 'Film', video: { url } }));
  let cinema: CinemaJson = { phoneId: 'a', mtime: 1, items: films };
  TestBed.configureTestingModule({ providers: provideStoreWith(() => ({ success: true, cinema })) });
  const playing: unknown[] = [];
  TestBed.inject(CinemaService)
    .cinema('a', true)
    .subscribe((it) => playing.push(it?.video?.url));
  vi.advanceTimersByTime(400);

  // Changes the server's answer before the message arrives, because the reload has to find the new
  // state.
  const tell = (type: 'CINEMA_START' | 'CINEMA_STOP', video: CinemaJson['video']) => {
    cinema = { ...cinema, mtime: cinema.mtime + 1, video };
    TestBed.inject(IncomingMessageService).handleReply([{ type, data: { phoneId: 'a' } }]);
    vi.advanceTimersByTime(400);
  };
  tell('CINEMA_START', { url: 'night' });
  tell('CINEMA_START', { url: 'stage' });
  tell('CINEMA_STOP', null);
  // Undefined stands both for a cinema that is not there yet and for one in which nothing plays.
  expect(playing).toEqual([undefined, undefined, 'night', 'stage', undefined]);
  vi.useRealTimers();
});
