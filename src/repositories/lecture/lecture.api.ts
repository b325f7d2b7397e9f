import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { entityApi } from '@core/store/entity.api';
import type { DateTimeRangeJson } from '@core/time/date-time-range.api';
import type { EnrollmentJson } from '../enrollment/enrollment.api';
import type { Changes, JsonOf } from '../organization/json-fields';
import type { lectureFields } from './lecture-fields';

/** A session of an event's programme. What is left out reads as its default. */
export type LectureJson = JsonOf<typeof lectureFields> & {
  readonly eventId: string;
  readonly orgId: string;
  readonly mtime: number;
  readonly period: DateTimeRangeJson;
};

/** What organisers can set. A picture is sent as the id of its temporary file. */
export type LectureFields = Omit<
  Changes<JsonOf<typeof lectureFields>>,
  'eventState' | 'ctime' | 'creator' | 'admins' | 'iAmCreator' | 'iAmSpeaker' | 'iAmAdmin' | 'audit'
>;

type NewLecture = LectureFields & { readonly name: TranslatedTextJson; readonly period: DateTimeRangeJson };

interface ListRequest {
  readonly orgId: string;
  readonly limit: number;
  readonly cursor: string | null;
}

interface ListReply {
  readonly lectures: readonly LectureJson[];
  /** The user's own, of these lectures. */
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
  readonly period: DateTimeRangeJson;
  /** How many have to enrol before it takes place. */
  readonly autoPublishLimit?: number;
}

export interface CreatedLecture {
  readonly lecture: LectureJson;
}

export const lectureApi = {
  ...entityApi<LectureJson, LectureFields, NewLecture>()({
    path: '/api/v1/org/lecture',
    reason: 'Lecture',
    id: 'eventId',
    byId: 'eventById',
    one: 'lecture',
    many: 'lectures',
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
  addCsv: call<{ readonly orgId: string; readonly file: string }, { readonly lectures: readonly LectureJson[] }>()({
    url: '/api/v1/org/lecture/add-csv',
    log: 'Import lectures',
    reasonEnum: reasonEnum('AddCsvLectureReason', ['INVALID_VALUE', 'INVALID_ROOM', 'INVALID_SPEAKER', 'INVALID_DATETIME', 'INVALID_CSV']),
    skipRetry: true,
    payload: ['lectures'],
  }),
};
