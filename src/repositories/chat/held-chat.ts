import type { ChatId } from '@core/ids/chat-id';
import { StatusArray } from '@core/store/status-array';
import { BehaviorSubject, distinctUntilChanged, map, type Observable } from 'rxjs';
import { BlurbList, newestFirst } from './blurb-list';
import type { BlurbModel } from './blurb-model';
import type { BlurbFilter } from './blurb-type';
import type { ChatModel, ChatProjectionModel } from './chat-model';
import { type OutgoingBlurb, OutgoingBlurbs } from './outgoing-blurbs';

/** Everything that is held of one chat. */
export class HeldChat {
  /** The chat as lists show it; the same object as `model` once that was read. */
  listed?: ChatProjectionModel;
  model?: ChatModel;
  /** The chat that has replaced this one. */
  successor?: ChatId;

  private readonly changes = new BehaviorSubject<void>(undefined);
  private readonly lists = new Map<BlurbFilter, BlurbList>();
  private readonly views = new Map<BlurbList, StatusArray<BlurbModel>>();
  private readonly outgoing = new OutgoingBlurbs();
  /** The sent messages that the backend has, but that no list has brought yet. */
  private readonly taken = new Set<string>();
  /** The deleted messages: an answer that was on its way can still bring one. */
  private readonly deleted = new Set<string>();

  select<T>(read: () => T): Observable<T> {
    return this.changes.pipe(map(read), distinctUntilChanged());
  }

  /** Tells that something in here has changed. */
  emit(): void {
    this.changes.next();
  }

  /** The list of all messages, or of one kind. Once asked for, it gets every new message. */
  list(filter?: BlurbFilter): BlurbList {
    const list = this.lists.get(filter) ?? new BlurbList(filter);
    this.lists.set(filter, list);
    return list;
  }

  /** The chat is there again: what was refused can be read. */
  allowReads(): void {
    for (const list of this.lists.values()) list.refusedIn = 0;
  }

  /** A list as the user sees it: with the own messages that are on their way. */
  view(list: BlurbList): StatusArray<BlurbModel> {
    const held = this.views.get(list);
    const array = this.shown(list);
    const isSame = held?.status === list.status && held.array.length === array.length && held.array.every((it, i) => it === array[i]);
    const view = isSame ? held : new StatusArray(array, list.status);
    this.views.set(list, view);
    return view;
  }

  latestTime(): number {
    const latest = [this.listed?.latest, this.lists.get(undefined)?.blurbs[0], ...this.outgoing.blurbs];
    return Math.max(...latest.map((it) => it?.time.getTime() ?? 0));
  }

  /** A message that was written just now. */
  receive(blurb: BlurbModel, connection: number): void {
    if (this.deleted.has(blurb.blurbId)) return;
    for (const list of this.lists.values()) list.add(this.outgoing.asSent(blurb), connection);
    this.outgoing.remove(this.outgoing.progressIdOf(blurb.blurbId));
  }

  /** The rest of a message that is held in part. */
  complete(blurb: BlurbModel): void {
    for (const list of this.lists.values()) list.replace(this.outgoing.asSent(blurb));
  }

  delete(blurbIds: readonly string[]): void {
    for (const id of blurbIds) this.deleted.add(id);
    for (const list of this.lists.values()) list.remove(blurbIds);
  }

  /** The messages of a page, as lists hold them. */
  received(blurbs: readonly BlurbModel[]): readonly BlurbModel[] {
    return blurbs.filter(({ blurbId }) => !this.deleted.has(blurbId)).map((it) => this.outgoing.asSent(this.whole(it)));
  }

  /** Shows an own message that is on its way, or its next state. */
  show(blurb: OutgoingBlurb): void {
    this.outgoing.put(blurb);
    this.emit();
  }

  hide(progressId: string): void {
    this.outgoing.remove(progressId);
    this.emit();
  }

  /** An own message waits for the user, who sends it again or removes it. */
  hasFailure(): boolean {
    return this.outgoing.blurbs.some(({ progress }) => progress.status === 'FAILED');
  }

  isShown(progressId: string): boolean {
    return !!this.outgoing.find(progressId);
  }

  /** The backend has given a sent message its id. The real message takes its place, now or when it comes. */
  setSentId(progressId: string, blurbId: string): void {
    this.outgoing.setId(progressId, blurbId);
    const all = this.lists.get(undefined);
    const arrived = all?.find(blurbId);
    if (arrived) this.complete(arrived);
    if (arrived || !all) this.outgoing.remove(progressId);
    this.emit();
  }

  /** The backend has a sent message, but has not told its id. The next read of the newest messages brings it. */
  setTaken(progressId: string): void {
    this.taken.add(progressId);
  }

  /** The newest messages of a list have been read. */
  settleTaken(list: BlurbList): void {
    if (list.filter) return;
    for (const progressId of this.taken) {
      const blurb = this.outgoing.find(progressId);
      const twin = blurb && this.outgoing.twinOf(blurb, list.blurbs);
      if (twin) this.setSentId(progressId, twin.blurbId);
      this.outgoing.remove(progressId);
    }
    this.taken.clear();
  }

  /** A page can bring less of a message than another list has, and the rest is read only once. */
  private whole(blurb: BlurbModel): BlurbModel {
    if (blurb.isComplete) return blurb;
    return [...this.lists.values()].map((list) => list.find(blurb.blurbId)).find((it) => it?.isComplete) ?? blurb;
  }

  private shown(list: BlurbList): readonly BlurbModel[] {
    // A page can have brought a message before the answer to its request.
    const hasArrived = (it: OutgoingBlurb) => list.blurbs.some(({ trackBy }) => trackBy === it.trackBy);
    const outgoing = this.outgoing.blurbs.filter((it) => list.takes(it) && !hasArrived(it));
    if (!outgoing.length) return list.blurbs;
    const twins = new Set<BlurbModel>();
    for (const it of outgoing) {
      const twin = this.outgoing.twinOf(it, list.blurbs, twins);
      if (twin) twins.add(twin);
    }
    return [...[...outgoing].reverse(), ...list.blurbs.filter((it) => !twins.has(it))].sort(newestFirst);
  }
}
