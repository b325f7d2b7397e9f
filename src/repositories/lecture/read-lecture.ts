import { OrgLivestreamId, OrgRoomId, OrgVendorId } from '@core/ids/org-ids';
import { LectureLanguage } from '@core/locale/lecture-language.api';
import { log } from '@core/log/logger';
import { TimedPeriod, type TimedPeriodJson } from '@core/time/period.api';
import { MINUTE } from '@core/time/time-units';
import type { AuditRecord } from '@core/values/audit-record';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { creditPrice } from '../credit/credit-price';
import { eventReaders } from '../event/event-readers';
import { LectureAutoPublishMode } from '../format/lecture-create-config';
import { lectureParts } from '../lecture-form/lecture-parts';
import { embeddedVideo, type EmbeddedVideoJson } from '../media/video';
import { Course } from '../organization/course';
import { CustomDataCollection } from '../organization/custom-field/custom-data';
import type { CustomData } from '../organization/custom-field/custom-field.api';
import {
  count,
  flag,
  forOrganisers,
  list,
  object,
  oneOf,
  oneValueOf,
  optionalText,
  text,
  texts,
  translated,
  translatedText,
} from '../json-fields';
import { PhoneType } from '../phone/phone-type';

/** How participants get a seat: at will, or from the organisers, who can hide the lecture from all others. */
export const LectureEnrollmentMode = stringEnum('LectureEnrollmentMode', ['FREE', 'ASSIGNED', 'VISIBLE_IF_ASSIGNED', 'SPEAKER_KICK']);
export type LectureEnrollmentMode = EnumValue<typeof LectureEnrollmentMode>;

/** Who may join the lecture's video call. */
export const LecturePhone = stringEnum('LecturePhone', ['NONE', 'SPEAKERS', 'ENROLLED', 'EVERYONE']);
export type LecturePhone = EnumValue<typeof LecturePhone>;

/** Which video the lecture shows: that of its room, or its own. */
export const LectureVideo = stringEnum('LectureVideo', ['NONE', 'ROOM_STREAM', 'LECTURE_VOD']);
export type LectureVideo = EnumValue<typeof LectureVideo>;

/** When the lecture's own video can be watched: from its start, or only while it runs. */
export const VodTime = stringEnum('VodTime', ['ALWAYS', 'START', 'DURING']);
export type VodTime = EnumValue<typeof VodTime>;

/** What the lecture's chat is for. */
export const ChatEngagement = stringEnum('ChatEngagement', ['COMMENTS', 'ASK_SPEAKER', 'PARTICIPANTS']);
export type ChatEngagement = EnumValue<typeof ChatEngagement>;

export const SpeakerRole = stringEnum('SpeakerRole', ['NONE', 'MODERATOR']);
export type SpeakerRole = EnumValue<typeof SpeakerRole>;

export const readLecture = object(
  {
    ...eventReaders,
    nameSource: translatedText,
    /** As it was written: HTML, or markdown that the backend renders. */
    descriptionSource: translatedText,
    descriptionIsMarkdown: flag,
    period: (json: TimedPeriodJson = { start: 0, end: 0 }) => TimedPeriod.fromJson(json),
    /** Those of the speakers who moderate. */
    moderators: texts,

    /** The external id of its format. */
    orgFormat: optionalText,
    orgTopics: texts,
    orgTags: texts,
    orgRoomId: (id: string | undefined, orgId) => (id ? OrgRoomId.make(orgId, id) : undefined),
    /** Overrides the room's capacity. */
    capacity: (json?: number) => json,
    /** The exhibitor who holds it. */
    orgVendorId: (id: string | undefined, orgId) => (id ? OrgVendorId.make(orgId, id) : undefined),
    /** The exhibitors who show it among their own lectures. */
    vendors: (ids: readonly string[] = [], orgId) => ids.map((id) => OrgVendorId.make(orgId, id)),
    orgCustomData: (json?: readonly CustomData[]) => CustomDataCollection.fromJson(json),
    /** The outside tool in which the audience takes part. Empty if it has no address yet. */
    orgSurveyUrl: (json?: string | null) => json ?? undefined,
    orgLanguages: list(oneOf(LectureLanguage)),
    ...translated({ orgLanguageOther: text }),
    partCollection: lectureParts,
    course: oneOf(Course, Course.HYBRID),
    speedDate: object({
      isEnabled: flag,
      /** The length of one occurrence, in minutes. */
      duration: count,
    }),

    orgIsHighlight: flag,
    /** Only people with a personal invitation see the lecture. */
    isInviteRequired: flag,
    /** The kinds of tickets whose holders do not see it. */
    excludeTickets: texts,
    enrollment: oneOf(LectureEnrollmentMode, LectureEnrollmentMode.FREE),
    price: creditPrice,
    orgIsBlocker: flag,
    showAttendeeList: flag,
    commentChat: flag,
    chatEngagement: oneOf(ChatEngagement, ChatEngagement.COMMENTS),

    lectureVideo: oneValueOf(LectureVideo, LectureVideo.NONE),
    video: (json?: EmbeddedVideoJson) => json && embeddedVideo(json),
    player: object({ vodTime }),
    orgLivestreamId: (id: string | undefined, orgId) => (id ? OrgLivestreamId.make(orgId, id) : undefined),
    phone: oneOf(LecturePhone, LecturePhone.NONE),
    phoneType: oneOf(PhoneType, PhoneType.JITSI),

    /** The public programme shows it, outside of the app. */
    orgIsPublic: forOrganisers(flag),
    phoneProvider: forOrganisers(
      object({
        /** The link to the call, for calls of the kind URL. */
        url: text,
        /** The organisation's account with the outside provider. */
        connectionId: optionalText,
      }),
    ),
    /** When a lecture that a participant has created is confirmed. */
    autoPublish: forOrganisers(object({ mode: oneOf(LectureAutoPublishMode, LectureAutoPublishMode.NEVER), limit: count })),
    audit: forOrganisers((json: AuditRecord = {}) => json),
  },
  ({ speakers, moderators, vendors, excludeTickets, orgRoomId, lectureVideo }) => ({
    speakerSet: new Set(speakers),
    speakerRoles: speakerRoles(moderators),
    vendorSet: new Set(vendors),
    excludeTicketsSet: new Set(excludeTickets),
    hasRoomStream: !!orgRoomId && lectureVideo === LectureVideo.ROOM_STREAM,
  }),
);

/** Undefined for a rule that this version does not know: the video could be meant for later. */
function vodTime(json: ReturnType<typeof VodTime.toJson> = 'ALWAYS'): VodTime | undefined {
  const value = VodTime.fromJsonOr(json, undefined);
  if (!value) log.error('case not handled:', json);
  return value;
}

function speakerRoles(moderators: readonly string[]) {
  const getRole = (profileId: string) => (moderators.includes(profileId) ? SpeakerRole.MODERATOR : SpeakerRole.NONE);
  return { getRole, filter: (profileIds: readonly string[], role: SpeakerRole) => profileIds.filter((id) => getRole(id) === role) };
}

/** How participants take part in a lecture: the event's setting, or the lecture's own where the event leaves it open. */
export function constrainedCourse(lecture: { readonly course: Course }, ofEvent: Course): Course {
  return ofEvent === Course.HYBRID ? lecture.course : ofEvent;
}

type Fields = ReturnType<typeof readLecture>;

/** Whether everybody can join its video call, which opens in the app. */
export function hasOpenCall({ phone, phoneType }: Pick<Fields, 'phone' | 'phoneType'>): boolean {
  return phone === LecturePhone.EVERYONE && phoneType === PhoneType.JITSI;
}

/** Whether a participant has started it to talk at once. Other sessions with an open call were planned before they begin. */
export function isDiscussion(lecture: Pick<Fields, 'phone' | 'phoneType' | 'ctime' | 'period'>): boolean {
  return hasOpenCall(lecture) && Math.abs(lecture.period.start.getTime() - lecture.ctime.getTime()) < MINUTE;
}
