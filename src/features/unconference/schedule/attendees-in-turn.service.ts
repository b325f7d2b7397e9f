import { inject, Injectable } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { MINUTE } from '@core/time/time-units';
import { type AttendeeList, LectureAttendeeListService } from '@repositories/enrollment/lecture-attendee-list.service';
import { EMPTY, ignoreElements, merge, type Observable, shareReplay, switchMap, tap, throttleTime, timer } from 'rxjs';

/** How old a list gets before it is read again. */
const MAX_AGE = MINUTE;
const PAUSE_MS = 100;

type Lists = ReadonlyMap<OrgEventId, AttendeeList>;

/** Who attends many sessions. Their lists are read one after the other, and from time to time again, the oldest first. */
@Injectable({ providedIn: 'root' })
export class AttendeesInTurnService {
  private readonly attendees = inject(LectureAttendeeListService);

  /** Emits at once. Reads for as long as there is a subscriber. */
  listMap(ids: readonly OrgEventId[]): Observable<Lists> {
    const lists = this.attendees.listMap(ids, false).pipe(shareReplay({ bufferSize: 1, refCount: true }));
    const reading = lists.pipe(
      throttleTime(PAUSE_MS, undefined, { leading: false, trailing: true }),
      switchMap((lists) => {
        const next = nextToRead(ids, lists);
        return next ? timer(next.at).pipe(tap(() => this.attendees.reloadList(next.id))) : EMPTY;
      }),
      ignoreElements(),
    );
    return merge(lists, reading);
  }
}

/** A list that could not be read has its turn again like the others, so that it does not hold them up. */
function nextToRead(ids: readonly OrgEventId[], lists: Lists): { readonly id: OrgEventId; readonly at: Date } | undefined {
  if ([...lists.values()].some(({ isStatusInitial }) => isStatusInitial)) return undefined; // one is being read
  const unread = ids.find((id) => !lists.has(id));
  if (unread) return { id: unread, at: new Date() };
  const [oldest] = [...lists.values()].sort((a, b) => a.date.getTime() - b.date.getTime());
  return oldest && { id: oldest.orgEventId, at: new Date(oldest.date.getTime() + MAX_AGE) };
}
