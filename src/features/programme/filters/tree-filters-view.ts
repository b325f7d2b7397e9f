import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { RoomModel } from '@repositories/room/room.service';
import type { FilterKind, ProgramFilterTagState } from '../shared/data/program-filter.facade';

interface FilterOption {
  readonly id: string;
  readonly title: string;
  readonly color?: string;
}

export interface FilterGroup {
  readonly kind: FilterKind;
  readonly title: string;
  readonly isExpanded: boolean;
  /** The group does not filter the sessions. */
  readonly showsAll: boolean;
  readonly nodes: readonly (FilterOption & {
    readonly selected: boolean;
    /** What is ticked in the group after a press on this box. */
    readonly toggled: readonly string[];
  })[];
}

const titles: Readonly<Record<FilterKind, string>> = {
  tags: $localize`:@@lecture_list_lib.program_filter.tags:Tags`,
  formats: $localize`:@@lecture_list_lib.program_filter.format:Format`,
  topics: $localize`:@@lecture_list_lib.program_filter.topic:Topic`,
  rooms: $localize`:@@lecture_list_lib.program_filter.room:Room`,
};

/** The filter groups that offer a choice. Rooms keep their order. */
export function filterGroups(
  org: OrganizationModel,
  rooms: readonly RoomModel[],
  ticked: ProgramFilterTagState,
  expansion: Readonly<Record<FilterKind, boolean>>,
): readonly FilterGroup[] {
  const group = (kind: FilterKind, options: readonly FilterOption[], title?: string): FilterGroup => {
    const keys = ticked[kind];
    const nodes = options.map((option) => {
      const selected = keys.includes(option.id);
      return { ...option, selected, toggled: selected ? keys.filter((key) => key !== option.id) : [...keys, option.id] };
    });
    const showsAll = !keys.length || nodes.every(({ selected }) => selected);
    return { kind, title: title || titles[kind], isExpanded: expansion[kind], showsAll, nodes };
  };

  const tags = byTitle(org.tagLabels).filter(
    ({ id }) => !org.lectures.hiddenTagSet.contains(id) && org.filterConfig.lecture.tag.isSelectable(id),
  );
  const formats = byTitle(org.formatLabels).map((format) => ({ ...format, color: org.formatColors.get(format.id) }));
  const places = rooms.map((room) => ({ id: room.getId().roomId, title: room.name }));
  return [
    ...org.tagSelect.map(({ title }) => group('tags', tags, title)),
    group('formats', formats),
    group('topics', byTitle(org.topicLabels)),
    group('rooms', places),
  ].filter(({ nodes }) => nodes.length);
}

function byTitle(labels: ReadonlyMap<string, string>): FilterOption[] {
  return [...labels].map(([id, title]) => ({ id, title })).sort((a, b) => a.title.localeCompare(b.title));
}
