import { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import { type TagSelectLeaf, tagSelects } from '@repositories/organization/tag-select/tag-select';
import { markTags } from './mark-tag';

const node = (tag: string, nodes: readonly object[] = []) => ({ tag, code: '', nodes });
const trees = tagSelects([
  { type: 'LEAF', title: '', nodes: [node('vehicles', [node('bikes', [node('cold')])])] },
  { type: 'LEAF', title: '', nodes: [node('storage')] },
] as Parameters<typeof tagSelects>[0]) as readonly TagSelectLeaf[];
const labels = TagLabels.fromJson({ vehicles: 'Vehicles', bikes: 'Cargo bikes', cold: 'With a cold box', storage: 'Storage' });

it.each<[string, readonly string[], readonly string[]]>([
  ['a mark after those above it, and none of them twice', ['cold', 'vehicles', 'bikes'], ['Vehicles/Cargo bikes/With a cold box']],
  ['a mark above others that is the deepest one chosen', ['bikes', 'vehicles', 'storage'], ['Vehicles/Cargo bikes', 'Storage']],
  ['none that has been deleted', ['steam', 'storage'], ['Storage']],
])('shows %s', (_, marks, tags) => {
  expect(markTags(marks, labels, trees).map(({ lineage, title }) => [...lineage, title].join('/'))).toEqual(tags);
});
