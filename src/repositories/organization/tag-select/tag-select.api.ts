/** One group of tags that a form offers. A tag is a key of the organisation's labels. */
export type TagSelectJson =
  | {
      readonly type: 'SINGLE';
      readonly title: string;
      readonly tags: readonly string[];
      readonly required: boolean;
      readonly default?: string | null;
    }
  | { readonly type: 'MULTI'; readonly title: string; readonly tags: readonly string[] }
  | { readonly type: 'HIERARCHICAL'; readonly levels: readonly TagSelectLevelJson[] }
  | { readonly type: 'LEAF'; readonly title: string; readonly nodes: readonly TagNodeJson[] };

export interface TagSelectLevelJson {
  readonly title: string;
  /** A tag, or a tag with those of the next level that belong under it. */
  readonly tags: readonly (string | readonly [tag: string, subordinate: readonly string[]])[];
}

export interface TagNodeJson {
  readonly tag: string;
  readonly code: string;
  readonly nodes?: readonly TagNodeJson[];
}

export interface SubMarksJson {
  readonly catalogId: string;
  readonly subMarkConfigId: string;
  readonly subMarks: readonly string[];
}
