import { SECOND } from '@core/time/time-units';

const DEADLINE = 10 * SECOND;

/** Tells whether a live stream that has stopped goes on. Its playlist changes with each new piece. */
export class LivePlaylist {
  private last?: string;

  constructor(private readonly url: string) {}

  /** Compares it with what the last call has found. */
  async hasMoved(): Promise<boolean> {
    try {
      const [last, now] = [this.last, (this.last = await currentPieces(this.url))];
      return !!now && last !== undefined && now !== last;
    } catch {
      return navigator.onLine; // iPhones also play what no page may read
    }
  }
}

/** Empty while there is no stream, or only one that has ended. */
async function currentPieces(url: string): Promise<string> {
  const response = await fetch(url, { cache: 'no-store', signal: AbortSignal.timeout(DEADLINE) });
  if (!response.ok) return '';
  const text = await response.text();
  const [, track] = /^#EXT-X-STREAM-INF.*\s+([^#\s].*)$/m.exec(text) ?? [];
  if (track) return currentPieces(new URL(track.trim(), response.url || url).href);
  return text.includes('#EXT-X-ENDLIST') ? '' : text;
}
