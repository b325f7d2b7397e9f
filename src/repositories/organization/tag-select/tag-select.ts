import { log } from '@core/log/logger';
import { FlagSet } from '@core/values/flag-set';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import type { TagNodeJson, TagSelectJson, TagSelectLevelJson } from './tag-select.api';

export const TagSelectType = stringEnum('TagSelectType', ['SINGLE', 'MULTI', 'HIERARCHICAL', 'LEAF']);
export type TagSelectType = EnumValue<typeof TagSelectType>;

/** Chosen tags in two forms, which differ only for trees: `short` omits ancestors of other chosen tags, `long` has all ancestors. */
export interface TagSelection {
  readonly short: readonly string[];
  readonly long: readonly string[];
}

let count = 0;

abstract class TagSelectBase {
  readonly tags: readonly string[];
  readonly tagSet: FlagSet;

  constructor(
    readonly title: string,
    tags: readonly string[],
    /** Tells the selects of a form apart. */
    readonly objectId = `tagSelect${++count}`,
  ) {
    this.tags = [...tags];
    this.tagSet = FlagSet.fromArray(tags);
  }

  toSelection(tags: readonly string[]): TagSelection {
    return { short: tags, long: tags };
  }
}

export class TagSelectSingle extends TagSelectBase {
  readonly selectType = TagSelectType.SINGLE;

  constructor(
    title: string,
    tags: readonly string[],
    /** If false, an empty choice is offered too. */
    readonly isRequired: boolean,
    readonly defaultTag?: string,
  ) {
    super(title, tags);
  }
}

export class TagSelectMulti extends TagSelectBase {
  readonly selectType = TagSelectType.MULTI;
}

/** A choice on one level limits what the next one offers. */
export class TagSelectHierarchical extends TagSelectBase {
  readonly selectType = TagSelectType.HIERARCHICAL;

  constructor(readonly levels: readonly TagSelectLevel[]) {
    super(
      '',
      levels.flatMap((level) => level.tags),
    );
  }
}

export class TagSelectLevel {
  readonly title: string;
  readonly tags: readonly string[];
  private readonly subordinates: ReadonlyMap<string, readonly string[]>;

  constructor(json: TagSelectLevelJson) {
    this.title = json.title;
    this.subordinates = new Map(json.tags.map((entry) => (typeof entry === 'string' ? [entry, []] : entry)));
    this.tags = [...this.subordinates.keys()];
  }

  /** The tags of the next level that belong under a tag of this one. */
  subordinate(tag: string): readonly string[] {
    return this.subordinates.get(tag) ?? [];
  }
}

export interface TagNode {
  readonly tag: string;
  readonly code: string;
  readonly nodes: readonly TagNode[];
  /** The tags above it, from the root of the tree down. */
  readonly parents: readonly string[];
}

/** Each node, followed by everything below it. */
export function depthFirst(nodes: readonly TagNode[]): readonly TagNode[] {
  return nodes.flatMap((node) => [node, ...depthFirst(node.nodes)]);
}

/** Trees whose leaves are chosen. */
export class TagSelectLeaf extends TagSelectBase {
  readonly selectType = TagSelectType.LEAF;
  private readonly nodeByTag: ReadonlyMap<string, TagNode>;

  constructor(
    title: string,
    readonly nodes: readonly TagNode[],
    objectId?: string,
  ) {
    const all = depthFirst(nodes);
    super(
      title,
      all.map((node) => node.tag),
      objectId,
    );
    this.nodeByTag = new Map(all.map((node) => [node.tag, node]));
  }

  parents(tag: string): readonly string[] {
    return this.nodeByTag.get(tag)?.parents ?? [];
  }

  /** The long form leaves out tags that are in no tree; the short form keeps them. */
  override toSelection(tags: readonly string[]): TagSelection {
    const ancestors = new Set(tags.flatMap((tag) => this.parents(tag)));
    const known = tags.filter((tag) => this.nodeByTag.has(tag));
    return {
      short: tags.filter((tag) => !ancestors.has(tag)),
      long: [...new Set(known.flatMap((tag) => [tag, ...this.parents(tag)]))],
    };
  }

  /** The same select with only the allowed leaves, or undefined when it has none of them. */
  constrained(leaves: readonly string[]): TagSelectLeaf | undefined {
    const allowed = new Set(leaves);
    const prune = (nodes: readonly TagNode[]): readonly TagNode[] =>
      nodes.flatMap((node) => {
        if (!node.nodes.length) return allowed.has(node.tag) ? [node] : [];
        const below = prune(node.nodes);
        return below.length ? [{ ...node, nodes: below }] : [];
      });
    const kept = prune(this.nodes);
    return kept.length ? new TagSelectLeaf(this.title, kept, this.objectId) : undefined;
  }
}

export type TagSelect = TagSelectSingle | TagSelectMulti | TagSelectHierarchical | TagSelectLeaf;

/** Skips selects that cannot be read, so that one invalid select does not break the others. */
export function tagSelects(json: readonly TagSelectJson[] = []): readonly TagSelect[] {
  return json.flatMap((select) => {
    try {
      return [tagSelect(select)];
    } catch (error) {
      log.error('ignoring tag select:', error);
      return [];
    }
  });
}

function tagSelect(json: TagSelectJson): TagSelect {
  switch (json.type) {
    case 'SINGLE':
      return new TagSelectSingle(json.title, json.tags, json.required, json.default || undefined);
    case 'MULTI':
      return new TagSelectMulti(json.title, json.tags);
    case 'HIERARCHICAL':
      return new TagSelectHierarchical(json.levels.map((level) => new TagSelectLevel(level)));
    case 'LEAF':
      return new TagSelectLeaf(json.title, tagNodes(json.nodes));
    default:
      throw new Error('unknown tag select type');
  }
}

function tagNodes(json: readonly TagNodeJson[], parents: readonly string[] = []): readonly TagNode[] {
  return json.map(({ tag, code, nodes = [] }) => ({ tag, code, nodes: tagNodes(nodes, [...parents, tag]), parents }));
}
