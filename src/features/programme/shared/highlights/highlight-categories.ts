import type { ReferenceDate } from '@core/time/reference-date';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { ProgramItem } from '@repositories/program/lecture-program-data.service';
import { isRunning } from '../card/lecture-card-view';

export interface HighlightCategory<T = ProgramItem> {
  readonly categoryTitle: string;
  readonly items: readonly T[];
}

/** The number of cards in a category when it is the only one, the first, or the second. */
const limits = { alone: 7, first: 4, second: 3 };

/**
 * The running sessions, or else the recommended ones if the event has such, followed by the upcoming ones. No session appears twice.
 */
export function highlightCategories(
  program: readonly ProgramItem[],
  date: ReferenceDate,
  { isHighlightEnabled }: Pick<OrganizationModel, 'isHighlightEnabled'>,
): readonly HighlightCategory[] {
  const running = {
    categoryTitle: $localize`:@@lecture_list_lib.highlight_lectures_view.running:Running`,
    items: program.filter(({ lecture }) => isRunning(lecture, date)),
  };
  const highlights = {
    categoryTitle: $localize`:@@lecture_list_lib.highlight_lectures_view.highlights:Highlights`,
    items: program.filter(({ lecture }) => isHighlightEnabled && lecture.orgIsHighlight),
  };
  const upcoming = {
    categoryTitle: $localize`:@@lecture_list_lib.highlight_lectures_view.upcoming:Upcoming`,
    items: program.filter(({ lecture }) => date.isFuture(lecture.period.start)),
  };

  const first = [running, highlights, upcoming].find(({ items }) => items.length);
  if (!first) return [];
  const second = upcoming.items.length ? upcoming : highlights;
  const leading = first.items.slice(0, limits.first);
  const following = second === first ? [] : second.items.filter((item) => !leading.includes(item)).slice(0, limits.second);
  if (!following.length) return [{ ...first, items: first.items.slice(0, limits.alone) }];
  return [
    { ...first, items: leading },
    { ...second, items: following },
  ];
}
