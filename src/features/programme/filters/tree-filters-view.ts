/*
 * Builds the groups of tick boxes from the event's labels, its rooms and formats, and the current
 * ticks, and derives from them the list of what is ticked. Each box already carries the selection
 * that a press on it leads to, so a component only has to emit it. `pickedFilters` uses the same
 * value to remove a single filter. The functions here hold no state and leave their arguments
 * unchanged.
 */
import type { FormatModel } from '@repositories/format/format.service';
import type { ProgramData } from '@repositories/program/lecture-program-data.service';
import type { RoomModel } from '@repositories/room/room.service';
import type { DirectoryHint } from '@ui-kit/directory/picked-hints.component';
import { type FilterKind, filterTags, type ProgramFilterTagState } from '../shared/data/program-filter.facade';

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

/** The filter groups that offer a choice. Rooms keep their order, and need a session. */
export function filterGroups(
  { org, program }: Pick<ProgramData, 'org' | 'program'>,
  rooms: readonly RoomModel[],
  formats: readonly FormatModel[],
  ticked: ProgramFilterTagState,
  expansion: Readonly<Record<FilterKind, boolean>>,
): readonly FilterGroup[] {
  const group = (kind: FilterKind, options: readonly FilterOption[], title?: string): FilterGroup => {
    const keys = ticked[kind];
    const nodes = options.map((option) => {
      const selected = keys.includes(option.id);
      // With `a` and `b` ticked, `toggled` is `[b]` for box `a` and `[a, b, c]` for box `c`.
      // Ticked keys that have no box stay in the selection.
      return { ...option, selected, toggled: selected ? keys.filter((key) => key !== option.id) : [...keys, option.id] };
    });
    // With three boxes, this holds for no tick and for three, but not for one or two.
    const showsAll = !keys.length || nodes.every(({ selected }) => selected);
    return { kind, title: title || titles[kind], isExpanded: expansion[kind], showsAll, nodes };
  };

  // A new format has a record before the event names it.
  const formatLabels = new Map(org.formatLabels);
  // Adds to the copy, not to the event's own map. A label from the event takes precedence, and of
  // several formats with the same `extId` the first one names it.
  for (const { extId, name } of formats) if (extId && !formatLabels.has(extId)) formatLabels.set(extId, name);
  const formatColor = (id: string) => org.formatColors.get(id) ?? formats.find(({ extId }) => extId === id)?.color;
  const usedRooms = new Set(program.array.map(({ lecture }) => lecture.orgRoomId));
  // A ticked room stays in the list even when no session uses it; otherwise the user could not
  // untick it.
  const places = rooms.filter((room) => usedRooms.has(room.getId()) || ticked.rooms.includes(room.getId().roomId));

  // The tags take the organisers' title only if there is exactly one tag selection; an empty title
  // falls back to the standard one. Groups without a box are dropped at the end.
  return [
    group('tags', byTitle(filterTags(org)), org.tagSelect.length === 1 ? org.tagSelect[0]!.title : ''),
    group(
      'formats',
      byTitle(formatLabels).map((format) => ({ ...format, color: formatColor(format.id) })),
    ),
    group('topics', byTitle(org.topicLabels)),
    group(
      'rooms',
      places.map((room) => ({ id: room.getId().roomId, title: room.name })),
    ),
  ].filter(({ nodes }) => nodes.length);
}

/** One thing that narrows the programme. */
export interface PickedFilter extends DirectoryHint {
  /** What is ticked without it. */
  readonly without: Partial<ProgramFilterTagState>;
}

/**
 * The order is that of the kinds listed here, not that of the groups. The kind is part of the id
 * because two kinds may use the same key. With rooms `r1` and `r2` ticked, the first becomes
 * `rooms r1`, and its `without` is `{ rooms: [r2] }`, since `toggled` of a ticked box leaves out
 * its own key.
 */
export function pickedFilters(groups: readonly FilterGroup[]): readonly PickedFilter[] {
  return (['topics', 'tags', 'formats', 'rooms'] as const).flatMap((kind) =>
    groups
      .filter((group) => group.kind === kind)
      .flatMap(({ nodes }) => nodes.filter(({ selected }) => selected))
      .map(({ id, title, toggled }) => ({ id: `${kind} ${id}`, kind, label: title, without: { [kind]: toggled } })),
  );
}

/**
 * Sorts a new array, by the rules of the user's language and not by character code.
 */
function byTitle(labels: ReadonlyMap<string, string>): FilterOption[] {
  return [...labels].map(([id, title]) => ({ id, title })).sort((a, b) => a.title.localeCompare(b.title));
}
