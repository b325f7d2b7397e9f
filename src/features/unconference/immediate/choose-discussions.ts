import type { ReferenceDate } from '@core/time/reference-date';
import { timeAgo } from '@core/time/time-ago';
import { HOUR, MINUTE } from '@core/time/time-units';
import type { FilterButton, SessionFilter } from '../shared/session-filter';
import type { Discussion } from '../shared/discussions.service';

const newestCount = 3;

/** People talk there. Who they are may not be known yet. */
const isPopular = ({ chat }: Discussion) => !!chat.phoneId;

/** The filter in force: while nobody talks anywhere, there are no popular discussions. */
export function filterInForce(discussions: readonly Discussion[], chosen?: SessionFilter): SessionFilter {
  const hasPopular = discussions.some(isPopular);
  return chosen && (chosen !== 'POPULAR' || hasPopular) ? chosen : hasPopular ? 'POPULAR' : 'ALL';
}

export function filterButtons(discussions: readonly Discussion[], inForce: SessionFilter): readonly FilterButton[] {
  const button = (filter: SessionFilter, label: string) => ({ filter, label, isSelected: filter === inForce });
  return [
    ...(discussions.some(isPopular)
      ? [button('POPULAR', $localize`:@@unconference_lib.unconference_filter_button_lable_popular:Popular`)]
      : []),
    button('NEW', $localize`:@@unconference_lib.unconference_filter_button_lable_new:New`),
    button('ALL', $localize`:@@unconference_lib.unconference_filter_button_lable_all:All`),
  ];
}

/** The popular ones begin with the most people; among equals, and otherwise, the latest come first. */
export function chooseDiscussions(discussions: readonly Discussion[], filter: SessionFilter): readonly Discussion[] {
  const start = ({ lecture }: Discussion) => lecture.period.start.getTime();
  const latestFirst = [...discussions].sort((a, b) => start(b) - start(a));
  if (filter === 'NEW') return latestFirst.slice(0, newestCount);
  return filter === 'POPULAR' ? latestFirst.filter(isPopular).sort((a, b) => (b.count ?? 0) - (a.count ?? 0)) : latestFirst;
}

/** Empty for a session of the programme that begins later: its page has the time. */
export function startText(start: Date, reference: ReferenceDate, language: string): string {
  const wait = start.getTime() - reference.now.getTime();
  // The reference can be a minute old.
  if (wait <= MINUTE) return timeAgo(start, reference, language);
  return wait <= HOUR ? $localize`:@@unconference_lib.time_chip.starting_soon:Starting soon` : '';
}
