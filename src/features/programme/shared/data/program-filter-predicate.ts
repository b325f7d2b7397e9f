import type { ProgramItem } from '@repositories/program/lecture-program-data.service';
import type { FilterKind, ProgramFilterTagState } from './program-filter.facade';

/** A session's keys for each kind of filter. */
export const filterKeys: Readonly<Record<FilterKind, (item: ProgramItem) => readonly string[]>> = {
  tags: ({ lecture }) => lecture.orgTags,
  formats: ({ lecture }) => (lecture.orgFormat ? [lecture.orgFormat] : []),
  topics: ({ lecture }) => lecture.orgTopics,
  rooms: ({ lecture }) => (lecture.orgRoomId ? [lecture.orgRoomId.roomId] : []),
};

/** Accepts a session if, for each kind of filter that has ticked keys, it has at least one of them. */
export function programFilterPredicate(ticked: ProgramFilterTagState): (item: ProgramItem) => boolean {
  const kinds = (Object.keys(filterKeys) as FilterKind[]).filter((kind) => ticked[kind].length);
  return (item) => kinds.every((kind) => filterKeys[kind](item).some((key) => ticked[kind].includes(key)));
}
