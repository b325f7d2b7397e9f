import type { AttendeeList } from '@repositories/enrollment/lecture-attendee-list.service';
import { constrainedCourse } from '@repositories/lecture/read-lecture';
import { Course } from '@repositories/organization/course';
import type { OrganizationModel } from '@repositories/organization/organization.service';

export interface AttendeeCountRow {
  readonly label: string;
  readonly count: string;
  /** The row counts the attendees on site. */
  readonly isLocal: boolean;
  /** The user may add attendees to this row. */
  readonly showButton: boolean;
}

/** A session's attendee counts, one row per attendance mode. If some attendees are hidden, only organisers get the counts. */
export function makeAttendeeCountView(
  { iAmAdmin, course: ofEvent }: Pick<OrganizationModel, 'iAmAdmin' | 'course'>,
  lecture: { readonly course: Course },
  list: AttendeeList,
): readonly AttendeeCountRow[] {
  const { hiddenCount, capacity } = list;
  if (hiddenCount && !iAmAdmin) return [];

  const course = constrainedCourse(lecture, ofEvent);
  const { local, remote } = countsOf(list);
  const row = (label: string, count: number | string, isLocal: boolean, showButton = iAmAdmin) => ({
    label,
    count: `${count}`,
    isLocal,
    showButton,
  });
  const ofSeats = (count: number) => (capacity ? `${count} / ${capacity}` : count);
  const rows =
    course === Course.HYBRID
      ? [
          row($localize`:@@program_lib.lecture.attendee_count_local:Attending on-site:`, ofSeats(local), true),
          row($localize`:@@program_lib.lecture.attendee_count_remote:online:`, remote, false),
        ]
      : [row($localize`:@@program_lib.lecture.attendee_count:Attending:`, ofSeats(local + remote), course === Course.ON_PREMISE)];
  return hiddenCount ? [...rows, row($localize`:@@program_lib.lecture.attendee_count_hidden:Hidden:`, hiddenCount, true, false)] : rows;
}

/** The backend's counts, adjusted to match the list once that is fully loaded. */
function countsOf({ array: { length }, localCount: local, remoteCount: remote, isLoading, cursor }: AttendeeList) {
  // After a page that failed, the list is not loading and still has its cursor.
  if (isLoading || cursor || local + remote === length) return { local, remote };
  if (local < 1 && remote > 1) return { local, remote: length };
  return { local: Math.max(0, length - remote), remote };
}
