import type { ProgramItem } from '@repositories/program/lecture-program-data.service';
import type { FilterKind, ProgramFilterTagState } from './program-filter.facade';

/** The keys under which the filters of each kind find a session. */
export const filterKeys: Readonly<Record<FilterKind, (item: ProgramItem) => readonly string[]>> = {
  tags: ({ lecture }) => lecture.orgTags,
  formats: ({ lecture }) => (lecture.orgFormat ? [lecture.orgFormat] : []),
  topics: ({ lecture }) => lecture.orgTopics,
  rooms: ({ lecture }) => (lecture.orgRoomId ? [lecture.orgRoomId.roomId] : []),
};

/** Admits a session that has, of every kind in which something is ticked, one of the ticked keys. */
export function programFilterPredicate(ticked: ProgramFilterTagState): (item: ProgramItem) => boolean {
  const kinds = (Object.keys(filterKeys) as FilterKind[]).filter((kind) => ticked[kind].length);
  return (item) => kinds.every((kind) => filterKeys[kind](item).some((key) => ticked[kind].includes(key)));
}
