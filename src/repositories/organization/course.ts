import { EnumValue, stringEnum } from '@core/values/string-enum';

/** How people take part in an event. */
export const Course = stringEnum('Course', ['ON_PREMISE', 'ONLINE', 'HYBRID']);
export type Course = EnumValue<typeof Course>;
