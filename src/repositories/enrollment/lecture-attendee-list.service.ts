import { inject, Injectable } from '@angular/core';
import { ChatType } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { LoginService } from '@core/session/login.service';
import { followMutation } from '@core/store/mutation';
import { ListStatus, StatusArray } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { SECOND } from '@core/time/time-units';
import { BehaviorSubject, distinctUntilChanged, EMPTY, expand, ignoreElements, map, merge, Observable, tap, toArray } from 'rxjs';
import { Course, isOnSite } from '../organization/course';
import { AttendeeJson, enrollmentApi, EnrollmentState } from './enrollment.api';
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
  /** ERROR: the newest read has failed, and the attendees are those of an earlier one. */
  readonly status: ListStatus;
  readonly localCount: number;
  readonly remoteCount: number;
  /** How many the user does not get to see. */
  readonly hiddenCount: number;
  readonly capacity?: number;
}
export type AttendeeList = StatusArray<Attendee> & ListFields;

const PAGE_SIZE = 1_000;
const FRESH_MS = 30 * SECOND;

/** Who attends a session. */
@Injectable({ providedIn: 'root' })
export class LectureAttendeeListService {
  private readonly http = inject(HttpApiCallService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly lists = new BehaviorSubject<ReadonlyMap<OrgEventId, AttendeeList>>(new Map());

  constructor() {
    const login = inject(LoginService);
    inject(EnrollmentService).lastUpdate.subscribe((update) => {
      if (update.status === 'ERROR' || update.enrollment.chatId.chatType !== ChatType.LECTURE) return;
      const { chatId, state, isLocal } = update.enrollment;
      const profileId = login.profileId()!;
      this.change(chatId.orgEventId(), profileId, state === EnrollmentState.ENROLLED ? { profileId, isLocal } : undefined);
    });
  }

  /** With `load`, the list is read at once and then every minute, for as long as there is a subscriber. */
  list(orgEventId: OrgEventId, load: boolean): Observable<AttendeeList | undefined> {
    return this.listMap([orgEventId], load).pipe(
      map((lists) => lists.get(orgEventId)),
      distinctUntilChanged(),
    );
  }

  listMap(orgEventIds: Iterable<OrgEventId>, load: boolean): Observable<ReadonlyMap<OrgEventId, AttendeeList>> {
    const ids = [...orgEventIds];
    const lists = this.lists.pipe(map((lists) => new Map(ids.flatMap((id) => (lists.has(id) ? [[id, lists.get(id)!]] : [])))));
    const refresh = this.time.referenceDate.pipe(
      tap(() => this.refresh(ids)),
      ignoreElements(),
    );
    return load ? merge(lists, refresh) : lists;
  }

  reloadList(orgEventId: OrgEventId): void {
    const { orgId, eventId } = orgEventId;
    const date = new Date();
    this.put(orgEventId, { date });
    const page = (cursor: string | null) => this.http.post(enrollmentApi.list, { orgId, eventId, cursor, limit: PAGE_SIZE });
    page(null)
      .pipe(
        expand((reply) => (reply.success && reply.more && reply.cursor ? page(reply.cursor) : EMPTY)),
        toArray(),
      )
      .subscribe((replies) => {
        // A newer request was started meanwhile.
        if (this.lists.value.get(orgEventId)?.date !== date) return;
        if (!replies.at(-1)?.success) return this.put(orgEventId, { status: 'ERROR' });
        const pages = replies.flatMap((reply) => (reply.success ? reply.enrollment : []));
        const { count, remoteCount, capacity } = pages.at(-1)!;
        this.put(orgEventId, {
          status: 'COMPLETE',
          array: pages.flatMap(({ enrolled }) => enrolled.map(attendee)),
          localCount: count,
          remoteCount,
          hiddenCount: pages.reduce((sum, { hiddenCount }) => sum + hiddenCount, 0),
          capacity: capacity ?? undefined,
        });
      });
  }

  add(orgEventId: OrgEventId, profileId: string, isLocal: boolean) {
    const { orgId, eventId } = orgEventId;
    const answer = this.http.post(enrollmentApi.add, { orgId, eventId, profileId, isLocal });
    return this.follow(answer, orgEventId, profileId, { profileId, isLocal });
  }

  remove(orgEventId: OrgEventId, profileId: string) {
    const { orgId, eventId } = orgEventId;
    return this.follow(this.http.post(enrollmentApi.remove, { orgId, eventId, profileId }), orgEventId, profileId);
  }

  /** A person's attendance in a session, for organisers. Emits once. */
  attendeeStatus({ orgId, eventId }: OrgEventId, profileId: string) {
    return this.http
      .post(enrollmentApi.status, { orgId, eventId, profileId })
      .pipe(map((reply) => (reply.success ? { ...reply, enrollmentState: EnrollmentState.fromJson(reply.enrollmentState) } : reply)));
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

  /** Applies the change at once. After a failure it is reverted, and the list is read again. */
  private follow<R extends string>(answer: Observable<Reply<object, R>>, orgEventId: OrgEventId, profileId: string, json?: AttendeeJson) {
    const before = this.lists.value.get(orgEventId)?.array.find((it) => it.profileId === profileId);
    const change = () => this.change(orgEventId, profileId, json);
    change();
    // Apply it again on success: a list read before the change may have arrived meanwhile.
    return followMutation(answer, change, () => {
      this.replace(orgEventId, profileId, before);
      this.reloadList(orgEventId);
    });
  }

  private refresh(ids: readonly OrgEventId[]): void {
    const isOld = (date?: Date) => !date || Date.now() - date.getTime() > FRESH_MS;
    for (const id of ids) if (isOld(this.lists.value.get(id)?.date)) this.reloadList(id);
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
