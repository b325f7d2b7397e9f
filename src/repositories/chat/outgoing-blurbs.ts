import { SECOND } from '@core/time/time-units';
import { min } from 'date-fns';
import type { BlurbModel, SendProgress, TextBlurb, UploadBlurb } from './blurb-model';

/** An own message that has not arrived yet. */
export type OutgoingBlurb = (TextBlurb | UploadBlurb) & {
  readonly progress: SendProgress;
  /** When the user has sent it for the first time; `time` is that of the last attempt. */
  readonly firstSentAt: Date;
};

/** How far the device's clock may be ahead of the server's. */
const CLOCK_TOLERANCE = 3 * SECOND;

/**
 * The own messages of one chat that are on their way. Each is replaced by the real message, once, whichever comes first: that message
 * (CHAT_MESSAGE), or the note which of them it is (CHAT_PROGRESS).
 */
export class OutgoingBlurbs {
  /** In the order in which the user has sent them. */
  blurbs: readonly OutgoingBlurb[] = [];
  /** By the ids that the backend has given them. They keep their time, and their identity on the screen. */
  private readonly sent = new Map<string, Pick<OutgoingBlurb, 'progress' | 'time' | 'trackBy'>>();

  find(progressId: string): OutgoingBlurb | undefined {
    return this.blurbs.find(({ progress }) => progress.progressId === progressId);
  }

  /** Adds a message, or replaces it by its next state. */
  put(blurb: OutgoingBlurb): void {
    const held = this.find(blurb.progress.progressId);
    this.blurbs = held ? this.blurbs.map((it) => (it === held ? blurb : it)) : [...this.blurbs, blurb];
  }

  remove(progressId: string | undefined): void {
    this.blurbs = this.blurbs.filter(({ progress }) => progress.progressId !== progressId);
  }

  /** The first message of an upload takes its place; the others are new to the list. */
  setId(progressId: string, blurbId: string): void {
    const blurb = this.find(progressId);
    const isKnown = [...this.sent.values()].some(({ progress }) => progress.progressId === progressId);
    if (!blurb || isKnown) return;
    // Without the files of an upload, which would stay in memory.
    const { progress, time, trackBy } = blurb;
    this.sent.set(blurbId, { progress, time, trackBy });
  }

  /** The message that was sent under this id. */
  progressIdOf(blurbId: string): string | undefined {
    return this.sent.get(blurbId)?.progress.progressId;
  }

  /**
   * A message as it stands in the list. An own one keeps the time at which the user has sent it, unless the device's clock was ahead:
   * then the answers to it would stand before it.
   */
  asSent(blurb: BlurbModel): BlurbModel {
    const sent = this.sent.get(blurb.blurbId);
    return sent ? { ...blurb, time: min([sent.time, blurb.time]), trackBy: sent.trackBy, isMyself: true } : blurb;
  }

  /**
   * The real message, where it has come before the note which one it is. It is recognised by its text; until the note comes, only one of
   * the two is shown.
   */
  twinOf(outgoing: OutgoingBlurb, arrived: readonly BlurbModel[], others?: ReadonlySet<BlurbModel>): BlurbModel | undefined {
    const text = 'fulltext' in outgoing ? outgoing.fulltext.trim() : undefined;
    const earliest = outgoing.firstSentAt.getTime() - CLOCK_TOLERANCE;
    const end = arrived.findIndex(({ time }) => time.getTime() < earliest);
    return arrived
      .slice(0, end < 0 ? arrived.length : end)
      .find((it) => it.isMyself && 'fulltext' in it && it.fulltext.trim() === text && !this.sent.has(it.blurbId) && !others?.has(it));
  }
}
