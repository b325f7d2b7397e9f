import {
  type TagSelect,
  type TagSelectHierarchical,
  TagSelectMulti,
  type TagSelectSingle,
  TagSelectType,
} from '@repositories/organization/tag-select/tag-select';

/** One tag is chosen of it: from a list, or level by level. */
export type SteppedSelect = TagSelectSingle | TagSelectHierarchical;

/** One choice among the tags of a group, or of one of its levels. */
export interface TagStep {
  readonly title: string;
  /** None on a level below one where nothing is chosen, or whose tag has nothing below it. */
  readonly tags: readonly string[];
  readonly chosen?: string;
  readonly isRequired: boolean;
}

/** The event's groups, and at the end the tags that are in none, such as new ones. Several tags without a title are no group. */
export function tagGroups(selects: readonly TagSelect[], tags: Iterable<string>): readonly TagSelect[] {
  const groups = selects.filter((it) => it.selectType !== TagSelectType.MULTI || it.title);
  const others = [...tags].filter((tag) => !groups.some(({ tagSet }) => tagSet.contains(tag)));
  return others.length ? [...groups, new TagSelectMulti('', others)] : groups;
}

/** What is offered and chosen. On a lower level, only the tags below the one above count. */
export function stepsOf(select: SteppedSelect, chosen: ReadonlySet<string>): readonly TagStep[] {
  const find = (tags: readonly string[]) => tags.find((tag) => chosen.has(tag));
  if (select.selectType === TagSelectType.SINGLE) {
    const { title, tags, isRequired } = select;
    return [{ title, tags, chosen: find(tags), isRequired }];
  }
  let tags = select.levels[0]?.tags ?? [];
  return select.levels.map((level) => {
    const step = { title: level.title, tags, chosen: find(tags), isRequired: false };
    tags = step.chosen === undefined ? [] : level.subordinate(step.chosen);
    return step;
  });
}

/** After a choice in one step. What was chosen below another tag is dropped. */
export function withStep(select: SteppedSelect, chosen: ReadonlySet<string>, index: number, tag?: string): ReadonlySet<string> {
  const path = stepsOf(select, chosen).map((step, i) => (i === index ? tag : step.chosen));
  const steps = stepsOf(select, new Set(path.flatMap((it) => it ?? [])));
  return withTags(
    select,
    chosen,
    steps.flatMap((step) => step.chosen ?? []),
  );
}

/** With exactly these tags of a group. Those of other groups stay. */
export function withTags({ tagSet }: TagSelect, chosen: ReadonlySet<string>, tags: Iterable<string>): ReadonlySet<string> {
  return new Set([...[...chosen].filter((tag) => !tagSet.contains(tag)), ...tags]);
}
