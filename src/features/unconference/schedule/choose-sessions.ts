import type { ReferenceDate } from '@core/time/reference-date';
import { EventState } from '@repositories/event/event-readers';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import type { FilterButton, SessionFilter } from '../shared/session-filter';

interface Session {
  readonly lecture: Pick<LectureModel, 'ctime' | 'eventState' | 'orgIsPublished' | 'period'>;
  readonly attendeeCount: number;
}

/** The sessions that fit the filter, in its order, and the filters to choose from. One that would find nothing is not offered. */
export function chooseSessions<T extends Session>(sessions: readonly T[], wanted: SessionFilter, now: ReferenceDate) {
  const newest = [...sessions].sort((a, b) => b.lecture.ctime.getTime() - a.lecture.ctime.getTime());
  const popular = newest
    .filter(({ lecture, attendeeCount }) => attendeeCount && lecture.eventState !== EventState.PAST)
    .sort((a, b) => b.attendeeCount - a.attendeeCount);
  const upcoming = sessions
    .filter(({ lecture }) => lecture.orgIsPublished && now.isFuture(lecture.period.start))
    .sort((a, b) => a.lecture.period.start.getTime() - b.lecture.period.start.getTime());

  const newestOffer = offer('NEW', $localize`:@@unconference_lib.unconference_filter_button_lable_newest:Newest`, newest);
  const offers = [
    newestOffer,
    offer('POPULAR', $localize`:@@unconference_lib.unconference_filter_button_lable_popular:Popular`, popular),
    offer('UPCOMING', $localize`:@@unconference_lib.unconference_filter_button_lable_upcoming:Upcoming`, upcoming),
  ].filter((it) => it === newestOffer || it.found.length);
  const chosen = offers.find(({ filter }) => filter === wanted) ?? newestOffer;
  const filters = offers.map(({ filter, label }): FilterButton => ({ filter, label, isSelected: filter === chosen.filter }));
  return { filters, found: chosen.found };
}

function offer<T>(filter: SessionFilter, label: string, found: readonly T[]) {
  return { filter, label, found };
}
