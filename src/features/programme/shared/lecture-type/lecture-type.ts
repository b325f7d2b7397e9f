import { Course } from '@repositories/organization/course';
import type { OrganizationModel } from '@repositories/organization/organization.service';

/** How people take part in a session: by its course, or in speed dates. */
export type LectureTypeOption = ReturnType<typeof Course.toJson> | 'SPEED_DATE';

export const lectureTypes: Readonly<Record<LectureTypeOption, { readonly label: string; readonly icon: string }>> = {
  ONLINE: { label: $localize`:@@lecture_list_lib.course.online:Online`, icon: 'kiv-videocam' },
  ON_PREMISE: { label: $localize`:@@lecture_list_lib.course.on_premise:On site`, icon: 'kiv-onsite-participant' },
  HYBRID: { label: $localize`:@@lecture_list_lib.course.hybrid:Hybrid`, icon: 'kiv-videocam' },
  SPEED_DATE: { label: $localize`:@@speed_date:Speed date`, icon: 'kiv-clock' },
};

/** What an event offers. A hybrid one has sessions of every course. */
export function lectureTypesOf({ course, lectures }: Pick<OrganizationModel, 'course' | 'lectures'>): readonly LectureTypeOption[] {
  const courses: readonly LectureTypeOption[] = course === Course.HYBRID ? ['ONLINE', 'ON_PREMISE', 'HYBRID'] : [Course.toJson(course)];
  return lectures.isSpeedDateEnabled ? [...courses, 'SPEED_DATE'] : courses;
}

/** What an update of a session sends for its type. The duration is that of one speed date, in minutes. */
export function lectureTypeFields(type: LectureTypeOption, duration: number) {
  const isSpeedDate = type === 'SPEED_DATE';
  return {
    course: isSpeedDate ? 'ONLINE' : type,
    speedDate: isSpeedDate ? { isEnabled: true, duration } : { isEnabled: false },
  } as const;
}
