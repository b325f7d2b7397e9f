import type { ListStatus } from '@core/store/status-array';
import type { BlurbModel } from './blurb-model';
import type { BlurbFilter } from './blurb-type';

/** A page of messages, the newest first. */
export interface BlurbPage {
  readonly blurbs: readonly BlurbModel[];
  /** The backend's times of the oldest and the newest of them; own messages of this visit have others in the list. */
  readonly from?: Date;
  readonly until?: Date;
  /** Where the next page begins; absent after the last one. */
  readonly cursor?: string;
}

/**
 * The messages that are held of one chat, or those of one kind: all from the newest back to the oldest one that was read, without a gap.
 * After an outage there is one, until `addNewest` has had all pages down to what was known before.
 */
export class BlurbList {
  /** The newest first. The array is replaced when it changes; unchanged messages stay the same objects. */
  blurbs: readonly BlurbModel[] = [];
  status: ListStatus = 'INITIAL';
  /** Where the next page of older messages begins. */
  cursor?: string;
  /** The connections in which the newest messages were last read, and in which a read was last refused; 0 if never. */
  readIn = 0;
  refusedIn = 0;
  /** The last read of the newest messages has brought nothing. */
  hasFailed = false;
  isReadingNewest = false;
  isReadingOlder = false;
  /** Something has changed since the running read of the newest messages has begun. */
  isOutdated = false;
  /** The messages that stand above the gap, or may do so. */
  private readonly aboveGap = new Set<string>();
  /** What the running read of the newest messages has brought. */
  private readonly read = new Set<string>();

  constructor(readonly filter: BlurbFilter) {}

  takes({ blurbType }: BlurbModel): boolean {
    return !this.filter || blurbType === this.filter;
  }

  find(blurbId: string): BlurbModel | undefined {
    return this.blurbs.find((it) => it.blurbId === blurbId);
  }

  /** A message that has just been written, or a held one that has changed. */
  add(blurb: BlurbModel, connection: number): void {
    if (!this.takes(blurb)) return;
    // An own message comes with the answer to its request, so others that were written before it can still be on their way, and get lost.
    if ((this.readIn !== connection || blurb.isMyself) && !this.find(blurb.blurbId)) this.aboveGap.add(blurb.blurbId);
    this.merge([blurb]);
  }

  replace(blurb: BlurbModel): void {
    if (this.find(blurb.blurbId)) this.merge([blurb]);
  }

  remove(blurbIds: readonly string[]): void {
    if (blurbIds.some((id) => this.find(id))) this.blurbs = this.blurbs.filter(({ blurbId }) => !blurbIds.includes(blurbId));
  }

  /** Takes a page of the newest messages, or one that follows it. Returns true when there is no gap left. */
  addNewest(page: BlurbPage, connection: number): boolean {
    const { blurbs, cursor, from } = page;
    const isFirst = !this.cursor && this.status !== 'COMPLETE';
    const known = this.blurbs.filter(({ blurbId }) => !this.aboveGap.has(blurbId));
    const knownIds = new Set(known.map(({ blurbId }) => blurbId));
    const [oldest, oldestKnown] = [blurbs.at(-1), known.at(-1)];
    // What came before the first page was read may have a gap below it; older pages bring it again.
    this.removeMissing(page, isFirst && !!cursor);
    this.merge(blurbs);
    for (const { blurbId } of blurbs) this.read.add(blurbId);

    const isOlder = !!from && !!oldestKnown && from < oldestKnown.time;
    const isReached = isFirst || !cursor || isOlder || knownIds.has(oldest?.blurbId ?? '');
    if (!isReached) {
      for (const { blurbId } of blurbs) if (!knownIds.has(blurbId)) this.aboveGap.add(blurbId);
      return false;
    }
    if (isFirst || !cursor) this.continueAt(cursor);
    // What has come meanwhile stays in question.
    for (const blurbId of this.read) this.aboveGap.delete(blurbId);
    this.read.clear();
    this.readIn = connection;
    return true;
  }

  /** Returns false if the page has changed nothing that is shown. */
  addOlder({ blurbs, cursor }: BlurbPage): boolean {
    const before = this.blurbs;
    this.merge(blurbs);
    this.continueAt(cursor === this.cursor ? undefined : cursor);
    return this.blurbs !== before || this.status === 'COMPLETE';
  }

  private continueAt(cursor: string | undefined): void {
    this.cursor = cursor;
    this.status = cursor ? 'PARTIAL' : 'COMPLETE';
  }

  private merge(blurbs: readonly BlurbModel[]): void {
    const held = new Map(this.blurbs.map((it) => [it.blurbId, it]));
    const changed = blurbs.filter((it) => isNews(it, held.get(it.blurbId)));
    if (!changed.length) return;
    const ids = new Set(changed.map(({ blurbId }) => blurbId));
    this.blurbs = [...changed, ...this.blurbs.filter(({ blurbId }) => !ids.has(blurbId))].sort(newestFirst);
  }

  /** Messages that were deleted during an outage are missing between those of a page. */
  private removeMissing({ blurbs, from, until }: BlurbPage, alsoOlder: boolean): void {
    if (!from || !until) return;
    const ids = new Set(blurbs.map(({ blurbId }) => blurbId));
    // Own messages of this visit have another time than the backend's.
    const isBetween = ({ blurbId, time, trackBy }: BlurbModel) => time > from && time < until && trackBy === blurbId;
    const isMissing = (it: BlurbModel) => !ids.has(it.blurbId) && (isBetween(it) || (alsoOlder && it.time < from));
    this.remove(this.blurbs.filter(isMissing).map(({ blurbId }) => blurbId));
  }
}

export function newestFirst(a: BlurbModel, b: BlurbModel): number {
  return b.time.getTime() - a.time.getTime();
}

/** Lists bring less of a message than is held of it once it was read whole. */
function isNews(blurb: BlurbModel, held: BlurbModel | undefined): boolean {
  if (!held) return true;
  return (blurb.isComplete || !held.isComplete) && JSON.stringify(blurb) !== JSON.stringify(held);
}
