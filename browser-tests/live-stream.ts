/*
 * Serves a recorded stream as if it were live, by answering requests for the track playlists with
 * a window that moves with the tests' clock. Other files of the stream pass through, until isThere
 * is set to false and all of them get a 404.
 */
import type { Page } from '@playwright/test';
import { readFile } from 'node:fs/promises';
import { SECOND } from '../src/core/time/time-units';
import { clock } from './fixtures';

const PIECE = 4 * SECOND;
const WINDOW = 6;
const folder = new URL('../sample-backend/world/media/stream/', import.meta.url);

/** Makes the sample's stream a live one, which gets another piece every few seconds, and can break off. */
export class LiveStream {
  isThere = true;
  /**
   * Starting a whole window in the past makes the first playlist full: 24 seconds are 6 pieces,
   * less the window of 6 gives piece 0.
   */
  private readonly begin = clock.now() - WINDOW * PIECE;

  async replace(page: Page): Promise<void> {
    await page.route('**/sample/media/stream/**', async (route) => {
      const [, track] = /(720p|360p|sound)\.m3u8/.exec(route.request().url()) ?? [];
      if (!this.isThere) return route.fulfill({ status: 404 });
      if (!track) return route.continue();
      return route.fulfill({ contentType: 'application/vnd.apple.mpegurl', body: await this.playlist(track) });
    });
  }

  /** The last pieces of a recording that begins again and again. */
  private async playlist(track: string): Promise<string> {
    const recording = await readFile(new URL(`${track}.m3u8`, folder), 'utf8');
    const [head = '', ...pieces] = recording.replace(/#EXT-X-(ENDLIST|PLAYLIST-TYPE:VOD)\n/g, '').split(/(?=#EXTINF)/);
    const first = Math.floor((clock.now() - this.begin) / PIECE) - WINDOW;
    const current = Array.from({ length: WINDOW }, (_, i) => {
      // With 8 pieces and first at 5, the window holds 5, 6, 7, 0, 1, 2.
      const index = (first + i) % pieces.length;
      return `${i && !index ? '#EXT-X-DISCONTINUITY\n' : ''}${pieces[index]}`;
    });
    const breaks = Math.ceil(first / pieces.length);
    return head.replace('SEQUENCE:0', `SEQUENCE:${first}\n#EXT-X-DISCONTINUITY-SEQUENCE:${breaks}`) + current.join('');
  }
}
