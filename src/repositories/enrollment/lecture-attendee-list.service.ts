import { inject, Injectable } from '@angular/core';
import { ChatType } from '@core/ids/chat-id';
import type { OrgEventId } from '@core/ids/org-ids';
import type { Reply } from '@core/requests/call';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { inDoubt, orShown, promptly, settled } from '@core/requests/doubts';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { LoginService } from '@core/session/login.service';
import { followMutation } from '@core/store/mutation';
import { type ListStatus, StatusArray } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { SECOND } from '@core/time/time-units';
import {
  BehaviorSubject,
  distinctUntilChanged,
  EMPTY,
  expand,
  filter,
  finalize,
  ignoreElements,
  map,
  merge,
  type Observable,
  toArray,
} from 'rxjs';
import { Course, isOnSite } from '../organization/course';
import { type AttendeeJson, enrollmentApi, EnrollmentState } from './enrollment.api';
import { EnrollmentService } from './enrollment.service';

export interface Attendee {
  readonly profileId: string;
  readonly isLocal: (course: Course) => boolean;
  readonly isCheckedIn: boolean;
}

interface ListFields {
  readonly orgEventId: OrgEventId;
  /** When the list was last requested. */
  readonly date: Date;
  readonly array: readonly Attendee[];
  /** PARTIAL: there are further pages. ERROR: the newest read has failed, and the attendees are those of an earlier one. */
  readonly status: ListStatus;
  /** Where the next page begins. */
  readonly cursor?: string;
  readonly localCount: number;
  readonly remoteCount: number;
  /** How many the user does not get to see. */
  readonly hiddenCount: number;
  readonly capacity?: number;
}
export type AttendeeList = StatusArray<Attendee> & ListFields;

/** On site and online. */
export interface SeatCount {
  readonly local: number;
  readonly remote: number;
  readonly waiting: number;
}

export const ATTENDEE_PAGE_SIZE = 100;
/** For reads of many attendees at once. */
const LARGEST_PAGE_SIZE = 1_000;
const FRESH_MS = 30 * SECOND;

/** Who attends a session. */
@Injectable({ providedIn: 'root' })
export class LectureAttendeeListService {
  private readonly http = inject(HttpApiCallService);
  private readonly failedReads = inject(FailedReadsService);
  private readonly network = inject(NetworkConnectionStatusChangeService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly lists = new BehaviorSubject<ReadonlyMap<OrgEventId, AttendeeList>>(new Map());
  /** The newest read of each list, while it is under way. */
  private readonly reads = new Map<OrgEventId, object>();

  constructor() {
    const login = inject(LoginService);
    inject(EnrollmentService).lastUpdate.subscribe(({ enrollment: { chatId, state, isLocal } }) => {
      if (chatId.chatType !== ChatType.LECTURE) return;
      const profileId = login.profileId()!;
      this.change(chatId.orgEventId(), profileId, state === EnrollmentState.ENROLLED ? { profileId, isLocal } : undefined);
    });
  }

  /** With `load`, the first page is read. For as long as there is a subscriber, what was read so far is read again every minute. */
  list(orgEventId: OrgEventId, load: boolean): Observable<AttendeeList | undefined> {
    return this.listMap([orgEventId], load).pipe(
      map((lists) => lists.get(orgEventId)),
      distinctUntilChanged(),
    );
  }

  listMap(orgEventIds: Iterable<OrgEventId>, load: boolean): Observable<ReadonlyMap<OrgEventId, AttendeeList>> {
    const ids = [...orgEventIds];
    const known = this.lists.pipe(map((lists) => new Map(ids.flatMap((id) => (lists.has(id) ? [[id, lists.get(id)!]] : [])))));
    const isFailed = known.pipe(map((lists) => [...lists.values()].some(({ status, array }) => status === 'ERROR' && !array.length)));
    const lists = merge(known, this.failedReads.watch(isFailed));
    const refresh = this.time.referenceDate.pipe(
      map((_, tick) => this.refresh(ids, tick === 0)),
      ignoreElements(),
    );
    return load ? merge(lists, refresh) : lists;
  }

  /** How many people have a seat now, or wait for one; undefined if that cannot be read. */
  async count(orgEventId: OrgEventId): Promise<SeatCount | undefined> {
    const replies = await completeOrLatest(this.pages(orgEventId, Infinity), () => true);
    const last = replies?.at(-1);
    if (!last?.success) return undefined;
    const waiting = replies!.reduce((sum, reply) => sum + ((reply.success && reply.enrollment.waitlist?.length) || 0), 0);
    return { local: last.enrollment.count, remote: last.enrollment.remoteCount, waiting };
  }

  /** Reads the list again, as far as it was read. */
  reloadList(orgEventId: OrgEventId): void {
    const { status, array = [] } = this.lists.value.get(orgEventId) ?? {};
    this.read(orgEventId, status === 'COMPLETE' ? Infinity : array.length);
  }

  /** Reads further pages until so many more attendees have come, or the list ends. Does nothing if `list` is being read, or is out of date. */
  loadMore(list: AttendeeList, count = 1): void {
    const { orgEventId, status, cursor } = list;
    const isNewest = this.lists.value.get(orgEventId) === list && !this.reads.has(orgEventId);
    if (status === 'PARTIAL' && isNewest) this.read(orgEventId, count, cursor);
  }

  add(orgEventId: OrgEventId, profileId: string, isLocal: boolean) {
    const { orgId, eventId } = orgEventId;
    const send = () => this.http.post(enrollmentApi.add, { orgId, eventId, profileId, isLocal }, `attendee ${orgEventId} ${profileId}`);
    return this.follow(send, orgEventId, profileId, { profileId, isLocal });
  }

  remove(orgEventId: OrgEventId, profileId: string) {
    const { orgId, eventId } = orgEventId;
    const send = () => this.http.post(enrollmentApi.remove, { orgId, eventId, profileId }, `attendee ${orgEventId} ${profileId}`);
    return this.follow(send, orgEventId, profileId);
  }

  /** Adds a person to a list that is already loaded, or removes them. */
  change(orgEventId: OrgEventId, profileId: string, json?: AttendeeJson): void {
    this.replace(orgEventId, profileId, json && attendee(json));
  }

  private replace(orgEventId: OrgEventId, profileId: string, by?: Attendee): void {
    const list = this.lists.value.get(orgEventId);
    if (!list) return;
    const others = list.array.filter((it) => it.profileId !== profileId);
    const array = by ? [...others, by] : others;
    const added = (isLocal: boolean) => countOf(array, isLocal) - countOf(list.array, isLocal);
    this.put(orgEventId, { array, localCount: list.localCount + added(true), remoteCount: list.remoteCount + added(false) });
  }

  /**
   * Applies the change at once. After a failure, or while nobody knows how it ends, it is reverted, and the list is read again: it then tells what
   * has become of a change whose answer is lost.
   */
  private follow<R extends string>(
    send: () => Observable<Reply<object, R>>,
    orgEventId: OrgEventId,
    profileId: string,
    json?: AttendeeJson,
  ) {
    const seat = () => this.lists.value.get(orgEventId)?.array.find((it) => it.profileId === profileId);
    const before = seat();
    /** Whoever is missing in a list that was read in part can still be in the rest. */
    const isKnown = () => !!seat() || this.lists.value.get(orgEventId)?.status === 'COMPLETE';
    const isDone = () => isKnown() && seat()?.isLocal(Course.HYBRID) === json?.isLocal;
    const shown = this.lists.pipe(
      filter(isDone),
      map(() => ({ success: true }) as const),
    );
    const answer = settled(
      promptly(send).pipe(
        map((reply) => (reply.success || !reply.isUncertain ? reply : orShown<Reply<object, R>>(reply, shown, this.network.isAnswered))),
      ),
    );
    const change = () => this.change(orgEventId, profileId, json);
    change();
    const revert = () => {
      this.replace(orgEventId, profileId, before);
      this.reloadList(orgEventId);
    };
    const doubt = inDoubt().subscribe(revert);
    // Apply it again on success: a list read before the change may have arrived meanwhile.
    return followMutation(answer.pipe(finalize(() => doubt.unsubscribe())), change, revert);
  }

  /** Reads further attendees into the list. Without a cursor they replace it. */
  private read(orgEventId: OrgEventId, count: number, from?: string): void {
    const read = {};
    this.reads.set(orgEventId, read);
    if (!from) this.put(orgEventId, { date: new Date() });
    this.pages(orgEventId, count, from).subscribe((replies) => {
      // A newer request was started meanwhile.
      if (this.reads.get(orgEventId) !== read) return;
      this.reads.delete(orgEventId);
      const last = replies.at(-1);
      if (!last?.success) return this.put(orgEventId, { status: 'ERROR' });
      const before = from ? this.lists.value.get(orgEventId)! : emptyList;
      const pages = replies.flatMap((reply) => (reply.success ? reply.enrollment : []));
      const attendees = [...before.array, ...pages.flatMap(({ enrolled }) => enrolled.map(attendee))];
      const cursor = (last.more && last.cursor) || undefined;
      this.put(orgEventId, {
        status: cursor ? 'PARTIAL' : 'COMPLETE',
        cursor,
        array: [...new Map(attendees.map((it) => [it.profileId, it])).values()],
        localCount: last.enrollment.count,
        remoteCount: last.enrollment.remoteCount,
        hiddenCount: pages.reduce<number>((sum, { hiddenCount }) => sum + hiddenCount, before.hiddenCount),
        capacity: last.enrollment.capacity ?? undefined,
      });
    });
  }

  /** One page, and further ones until `count` attendees have come, or a read fails. */
  private pages({ orgId, eventId }: OrgEventId, count: number, from?: string) {
    let missing = count;
    const page = (cursor: string | null) => {
      const limit = Math.min(Math.max(missing, ATTENDEE_PAGE_SIZE), LARGEST_PAGE_SIZE);
      return this.http.post(enrollmentApi.list, { orgId, eventId, cursor, limit });
    };
    return page(from ?? null).pipe(
      expand((reply) => {
        if (!reply.success) return EMPTY;
        missing -= reply.enrollment.enrolled.length;
        return missing > 0 && reply.more && reply.cursor ? page(reply.cursor) : EMPTY;
      }),
      toArray(),
    );
  }

  /** A list that is opened anew begins with its first page. */
  private refresh(ids: readonly OrgEventId[], isOpened: boolean): void {
    const isOld = (date?: Date) => !date || Date.now() - date.getTime() > FRESH_MS;
    for (const id of ids.filter((it) => isOld(this.lists.value.get(it)?.date))) {
      if (isOpened) this.read(id, 0);
      else this.reloadList(id);
    }
  }

  private put(orgEventId: OrgEventId, changes: Partial<ListFields>): void {
    const fields: ListFields = { ...emptyList, orgEventId, ...this.lists.value.get(orgEventId), ...changes };
    this.lists.next(new Map(this.lists.value).set(orgEventId, Object.assign(new StatusArray(fields.array, fields.status), fields)));
  }
}

const emptyList = { date: new Date(0), array: [], status: 'INITIAL', localCount: 0, remoteCount: 0, hiddenCount: 0 } as const;

function attendee({ profileId, isLocal = false, checkInCount }: AttendeeJson): Attendee {
  return { profileId, isLocal: (course) => isOnSite(course, isLocal), isCheckedIn: !!checkInCount };
}

function countOf(attendees: readonly Attendee[], isLocal: boolean): number {
  return attendees.filter((it) => it.isLocal(Course.HYBRID) === isLocal).length;
}
