import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { call, FILE_DEADLINE } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { TimedPeriodJson } from '@core/time/period.api';
import type { EnrollmentJson } from '../enrollment/enrollment.api';
import { readEvents } from '../event/event.api';
import type { EventType } from '../organization/event-type';
import type { Changes, JsonOf } from '../json-fields';
import type { PhoneProviderJson } from '../phone/phone-provider';
import type { LectureVideo, readLecture } from './read-lecture';

/** A session of an event's programme. What is left out reads as its default. */
export type LectureJson = JsonOf<typeof readLecture> & {
  readonly eventId: string;
  readonly orgId: string;
  readonly mtime: number;
  readonly eventType?: EventType;
  readonly period: TimedPeriodJson;
};

type Editable = Omit<
  Changes<JsonOf<typeof readLecture>>,
  | ('eventState' | 'ctime' | 'creator' | 'admins' | 'iAmCreator' | 'iAmSpeaker' | 'iAmAdmin' | 'audit' | 'orgVendorId')
  | ('lectureVideo' | 'phoneProvider')
>;

/** What organisers can set. What is read as `orgRoomId` is sent as `roomId`, and so on. A picture is sent as the id of its temporary file. */
export type LectureFields = { readonly [K in keyof Editable as K extends `org${infer Name}` ? Uncapitalize<Name> : K]: Editable[K] } & {
  readonly lectureVideo?: LectureVideo;
  readonly phoneProvider?: PhoneProviderJson;
  /** The picture that speakers propose becomes the session's. */
  readonly moveBackgroundImage?: true;
};

type CreationField =
  | ('description' | 'descriptionIsMarkdown' | 'photo' | 'format' | 'topics' | 'tags' | 'languages' | 'languageOther' | 'isHighlight')
  | ('course' | 'speedDate' | 'roomId' | 'capacity' | 'speakers' | 'moderators' | 'vendors' | 'customData' | 'partCollection')
  | ('isPublic' | 'isBlocker' | 'isMeetBlocker' | 'excludeTickets' | 'enrollment' | 'price' | 'showAttendeeList' | 'autoPublish')
  | ('lectureVideo' | 'player' | 'livestreamId' | 'phone' | 'phoneProvider' | 'surveyUrl' | 'commentChat' | 'chatEngagement');

/** A creation has all of these fields; null where the session has nothing. `newLecture` makes it. */
export type NewLecture = Required<Pick<LectureFields, CreationField>> & {
  /** A fresh id for the request. */
  readonly progressId: string;
  readonly eventType: 'EventType.LECTURE';
  readonly orgId: string;
  readonly name: TranslatedTextJson;
  readonly period: TimedPeriodJson;
  /** The addresses of its own video. */
  readonly video: TranslatedTextJson;
  readonly phoneType?: LectureFields['phoneType'];
};

type LectureUpdate = LectureFields & {
  readonly orgId: string;
  readonly eventId: string;
  /** The organisers have decided on what speakers proposed. What they accept is among the other fields. */
  readonly markAsApproved?: boolean;
};

interface ListRequest {
  readonly orgId: string;
  readonly limit: number;
  readonly cursor: string | null;
}

interface ListReply {
  readonly lectures: readonly LectureJson[];
  /** The user's own enrollments in these lectures. */
  readonly enrollments: readonly EnrollmentJson[];
  readonly cursor?: string;
  readonly more: boolean;
}

/** A video call that a participant opens at once. */
export interface NewImmediateSession {
  readonly orgId: string;
  readonly title: string;
}

/** A session that a participant proposes. */
export interface NewScheduledSession {
  readonly orgId: string;
  readonly formatId: string;
  readonly name: TranslatedTextJson;
  readonly description: TranslatedTextJson;
  readonly period: TimedPeriodJson;
  /** How many have to enrol before it takes place. */
  readonly autoPublishLimit?: number;
}

interface CreatedLecture {
  readonly lecture: LectureJson;
}

/** A lecture is cancelled and deleted as any other event is, by `eventApi`. */
export const lectureApi = {
  names: { id: 'eventId', byId: 'eventById', one: 'lecture', many: 'lectures' },
  read: readEvents<LectureJson>(),
  create: call<NewLecture, CreatedLecture>()({
    url: '/api/v1/org/lecture/create',
    log: 'Create lecture',
    reasonEnum: reasonEnum('CreateLectureReason'),
    skipRetry: true,
    payload: ['lecture'],
  }),
  update: call<LectureUpdate, { readonly lecture: LectureJson }>()({
    url: '/api/v1/org/lecture/update',
    log: 'Update lecture',
    reasonEnum: reasonEnum('UpdateEventReason'),
    payload: ['lecture'],
  }),
  list: call<ListRequest, ListReply>()({
    url: '/api/v1/org/lecture/list',
    log: 'List lectures',
    reasonEnum: reasonEnum('ListLectureReason'),
    payload: ['lectures'],
  }),
  createImmediate: call<NewImmediateSession, CreatedLecture>()({
    url: '/api/v1/org/lecture/unconference/immediate',
    log: 'Create immediate session',
    reasonEnum: reasonEnum('CreateImmediateUnconferenceReason'),
    skipRetry: true,
    payload: ['lecture'],
  }),
  createScheduled: call<NewScheduledSession, CreatedLecture>()({
    url: '/api/v1/org/lecture/unconference/schedule',
    log: 'Create scheduled session',
    reasonEnum: reasonEnum('CreateScheduleUnconferenceReason'),
    skipRetry: true,
    payload: ['lecture'],
  }),
  addCsv: call<{ readonly orgId: string; readonly data: string }>()({
    url: '/api/v1/org/lecture/add-csv',
    log: 'Import lectures',
    reasonEnum: reasonEnum('AddCsvLectureReason', ['INVALID_VALUE', 'INVALID_ROOM', 'INVALID_SPEAKER', 'INVALID_DATETIME', 'INVALID_CSV']),
    skipRetry: true,
    deadline: FILE_DEADLINE,
  }),
};
