import type { OrgEventId } from '@core/ids/org-ids';
import { EnrollmentState } from '../enrollment/enrollment.api';
import type { EnrollmentModel } from '../enrollment/enrollment.service';
import { LectureEnrollmentMode } from '../lecture/read-lecture';
import type { LectureModel } from '../lecture/lecture.service';
import type { OrganizationModel } from '../organization/organization.service';

/** Where lectures are shown: in the event's programme, or among those of one exhibitor. */
export type PublishedFor = 'SCHEDULE' | 'VENDOR';

/** What decides which lectures somebody gets to see. */
export interface LectureViewer {
  /** The viewer's kinds of tickets; undefined if the viewer is not a participant of the event. */
  readonly tickets?: readonly string[];
  readonly enrollments: ReadonlyMap<OrgEventId, EnrollmentModel>;
}

export function isLectureVisible(
  lecture: LectureModel,
  { lectures: { hiddenTagSet } }: Pick<OrganizationModel, 'lectures'>,
  { tickets, enrollments }: LectureViewer,
  publishedFor: PublishedFor,
): boolean {
  if (!lecture.orgIsPublished || isExcluded(lecture, tickets)) return false;
  if (publishedFor === 'SCHEDULE' && hiddenTagSet.containsSome(lecture.orgTags)) return false;
  const enrollment = enrollments.get(lecture.getId())?.state ?? EnrollmentState.NONE;
  return lecture.enrollment !== LectureEnrollmentMode.VISIBLE_IF_ASSIGNED || enrollment !== EnrollmentState.NONE;
}

/** A participant needs one ticket that is not excluded, or no tickets at all. Others see only lectures that exclude no ticket. */
function isExcluded({ excludeTicketsSet }: LectureModel, tickets?: readonly string[]): boolean {
  if (!tickets) return excludeTicketsSet.size > 0;
  return tickets.length > 0 && tickets.every((ticket) => excludeTicketsSet.has(ticket));
}
