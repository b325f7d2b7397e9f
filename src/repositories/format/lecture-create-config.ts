import { TimedPeriod } from '@core/time/period.api';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { Course } from '../organization/course';
import { count, list, object, oneOf, optionalText, texts } from '../json-fields';

/** When a lecture that a participant has created is confirmed: at once, by an organiser, or when enough have signed up. */
export const LectureAutoPublishMode = stringEnum('LectureAutoPublishMode', ['ALWAYS', 'NEVER', 'ATTENDEES_ORG_ADMIN', 'ATTENDEES_CREATOR']);
export type LectureAutoPublishMode = EnumValue<typeof LectureAutoPublishMode>;

export const LectureMaxAttendeesMode = stringEnum('LectureMaxAttendeesMode', ['NO_LIMIT', 'FIXED_BY_ROOM', 'FIXED', 'FIXED_BY_CREATOR']);
export type LectureMaxAttendeesMode = EnumValue<typeof LectureMaxAttendeesMode>;

/** The defaults for new lectures of a format. */
export const lectureCreateConfig = object({
  course: oneOf(Course, Course.HYBRID),
  timeRanges: list(TimedPeriod.fromJson),
  /** In minutes. */
  duration: (json?: number) => json,
  isFixedDuration: (json = true) => json,
  room: optionalText,
  autoPublish: object({ mode: oneOf(LectureAutoPublishMode, LectureAutoPublishMode.NEVER), limit: count }),
  maxAttendees: object({
    mode: oneOf(LectureMaxAttendeesMode, LectureMaxAttendeesMode.NO_LIMIT),
    limit: count,
    /** The limits among which the lecture's creator chooses. */
    limitCreatorOptions: list(count),
  }),
  tags: texts,
});
