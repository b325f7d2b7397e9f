import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';
import { TagLabels } from './tag-labels';
import { type TagSelectMulti, tagSelects, TagSelectType } from './tag-select';
import type { TagSelectJson } from './tag-select.api';

/** One list of tags, any number of which can be chosen, with its own labels: a configuration of sub-marks or crafts. */
export interface MultiConfigJson {
  readonly mtime: number;
  /** Always one select, of the type MULTI. */
  readonly select: readonly TagSelectJson[];
  readonly labels?: Readonly<Record<string, string>>;
  /** For organisers. */
  readonly labelsSource?: Readonly<Record<string, TranslatedTextJson>>;
}

export const emptyMultiConfig: MultiConfigJson = { mtime: 0, select: [{ type: 'MULTI', title: '', tags: [] }], labelsSource: {} };

export const readMultiConfig = ({ select, labels }: MultiConfigJson) => ({
  select: multiSelect(select),
  labels: TagLabels.fromJson(labels),
});

export const multiConfigSource = ({ labelsSource }: MultiConfigJson) =>
  labelsSource && { labelsSource: new Map(Object.entries(labelsSource).map(([tag, label]) => [tag, TranslatedText.fromJson(label)])) };

function multiSelect(json: readonly TagSelectJson[]): TagSelectMulti {
  const [select, ...others] = tagSelects(json);
  if (!select || others.length) throw new Error('tag select must have length 1');
  if (select.selectType !== TagSelectType.MULTI) throw new Error('tag select must be multi');
  return select;
}
