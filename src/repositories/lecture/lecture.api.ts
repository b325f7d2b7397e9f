import type { PeriodJson } from '@core/time/period.api';
import type { TranslatedTextJson } from '@core/locale/translated-text.api';

/** A session of an event's programme. */
export interface LectureJson {
  readonly eventId: string;
  readonly orgId: string;
  readonly mtime: number;
  readonly name?: string;
  readonly nameSource?: TranslatedTextJson;
  readonly period: PeriodJson;
  /** The external id of its format. */
  readonly orgFormat?: string | null;
  readonly orgRoomId?: string | null;
  /** Profile ids, moderators included. */
  readonly speakers?: readonly string[];
  readonly orgIsPublished?: boolean;
}
