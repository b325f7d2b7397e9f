import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import type { TagNodeJson } from '../../../src/repositories/organization/tag-select/tag-select.api';
import { labels, texts } from '../../world/words';
import { innovationMarks, Mark, MarkRow, serviceMarks } from './marks.rows';

type Labels = Readonly<Record<string, TranslatedTextJson>>;

interface InEvent {
  readonly id: string;
  readonly orgId: string;
  readonly mtime: number;
}

/** A catalogue with the trees of marks that classify its products. */
export interface Catalog extends InEvent {
  readonly catalogId: string;
  readonly nameSource: TranslatedTextJson;
  readonly nodes: readonly TagNodeJson[];
  readonly markLabelsSource: Labels;
  /** The name of the file that an organiser has uploaded. */
  readonly markSelectFilename?: string;
}

/** A list of tags, any number of which can be chosen. */
export interface TagList extends InEvent {
  readonly titleSource: TranslatedTextJson;
  /** By tag, in the order in which they are offered. */
  readonly labelsSource: Labels;
}

/** A further property of a catalogue's products. */
export type SubMarkConfig = TagList & { readonly catalogId: string; readonly subMarkId: string };
/** A property of the exhibitors of a role. */
export type CraftConfig = TagList & { readonly vendorRoleId: string; readonly craftId: string };

export interface CodedTag {
  readonly code: string;
  readonly tag: string;
}

/** The code of the tag above; empty for the top of a tree. */
export function codeAbove(code: string): string {
  return code.slice(0, Math.max(0, code.lastIndexOf('.')));
}

/** The trees that the codes describe. A tag has to come after the one above it. */
export function treesOf(tags: readonly CodedTag[]): readonly TagNodeJson[] {
  const top = { nodes: [] as TagNodeJson[] };
  const byCode = new Map([['', top]]);
  for (const { code, tag } of tags) {
    const node = { tag, code, nodes: [] };
    byCode.get(codeAbove(code))!.nodes.push(node);
    byCode.set(code, node);
  }
  return top.nodes;
}

/** The marks with those above them, as products and exhibitors hold them. */
export function withMarksAbove(...marks: readonly Mark[]): readonly string[] {
  const rows: readonly MarkRow[] = [...innovationMarks, ...serviceMarks];
  const codes = rows.flatMap(([code, mark]) => (marks.includes(mark as Mark) ? code : []));
  return rows.flatMap(([code, mark]) => (codes.some((it) => `${it}.`.startsWith(`${code}.`)) ? mark : []));
}

export const catalogNames = { innovations: texts('Products', 'Produkte'), services: texts('Services', 'Dienstleistungen') };

const catalog = (id: keyof typeof catalogNames, marks: readonly MarkRow[]): Catalog => ({
  ...{ id, orgId: 'expo', mtime: 0, catalogId: id },
  nameSource: catalogNames[id],
  nodes: treesOf(marks.map(([code, tag]) => ({ code, tag }))),
  markLabelsSource: labels(marks.map(([, tag, en, de]) => ({ id: tag, en, de }))),
});

export function makeCatalogs(marks: readonly MarkRow[]): readonly Catalog[] {
  return [catalog('innovations', marks), catalog('services', serviceMarks)];
}
