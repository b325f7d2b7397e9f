import type { OrgEventId } from '@core/ids/org-ids';
import type { TimedPeriod } from '@core/time/period.api';
import { EventState } from '@repositories/event/event-readers';
import type { LectureModel } from '@repositories/lecture/lecture.service';

/** The other sessions that take place during some time. */
export function othersDuring(period: TimedPeriod, sessions: readonly LectureModel[], own?: OrgEventId): readonly LectureModel[] {
  return sessions
    .filter((it) => it.isNormal() && it.eventState !== EventState.CANCELED && it.orgEventId !== own)
    .filter((it) => period.overlaps(it.period));
}

/** Which of the sessions that take place at the same time need the same speakers, in words; empty if none does. */
export function samePeopleText(others: readonly LectureModel[], speakers: Iterable<string>): string {
  const people = new Set(speakers);
  const sessions = others.filter((it) => it.speakers.some((id) => people.has(id))).map(({ name }) => name);
  return sessions.length
    ? $localize`:@@org_admin.planning.same_speakers:At the same time with the same people: ${sessions.join(', ')}:sessions:`
    : '';
}
