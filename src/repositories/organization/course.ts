import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** How people take part in an event. */
export const Course = stringEnum('Course', ['ON_PREMISE', 'ONLINE', 'HYBRID']);
export type Course = EnumValue<typeof Course>;

/** Whether a person attends on site, given the event's `Course`. */
export function isOnSite(course: Course, isLocalWhenHybrid: boolean): boolean {
  return course === Course.HYBRID ? isLocalWhenHybrid : course === Course.ON_PREMISE;
}
