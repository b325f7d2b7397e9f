import { OrgCatalogId } from '@core/ids/org-ids';
import { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import { type TagSelectLeaf, tagSelects } from '@repositories/organization/tag-select/tag-select';
import type { TagNodeJson } from '@repositories/organization/tag-select/tag-select.api';
import { combinedSelection, tagSelectViews } from '@ui-kit/tags/select/tag-select-view';
import { allMarks, limitNote, marksView, vendorMarks } from './mark-views';

const tree = (...nodes: TagNodeJson[]) => tagSelects([{ type: 'LEAF', title: '', nodes }])[0] as TagSelectLeaf;
const node = (tag: string, ...nodes: TagNodeJson[]): TagNodeJson => ({ tag, code: '', nodes });
const labels = TagLabels.fromJson({});
const id = (catalogId: string) => OrgCatalogId.make('expo', catalogId);

const vehicles = tree(node('bikes', node('cargo'), node('trailers')), node('boats', node('ferries')));
const catalogs = [
  { orgCatalogId: id('books'), name: 'Books', markSelect: [tree(node('novels'))] },
  { orgCatalogId: id('vehicles'), name: 'Vehicles', markSelect: [vehicles] },
  { orgCatalogId: id('unlisted'), name: 'Unlisted', markSelect: [tree(node('secrets'))] },
];
const eventWith = (...ids: string[]) => ({ products: { catalogs: ids.map((it) => ({ orgCatalogId: id(it) })) } }) as never;

describe('the marks of a product', () => {
  it.each([
    [
      'keep those that may not be chosen, with the marks above them',
      ['cargo'],
      ['bikes', 'boats', 'ferries'],
      ['cargo'],
      ['cargo', 'bikes', 'boats', 'ferries'],
    ],
    ['drop what was chosen before', ['cargo', 'trailers'], ['bikes', 'trailers'], ['cargo'], ['cargo', 'bikes']],
    ['can be none', ['cargo'], ['bikes', 'cargo'], [], []],
  ])('%s', (_, allowed, marks, picked, all) => {
    const trees = tagSelectViews([vehicles.constrained(allowed)!], labels, marks);
    const view = marksView(trees, marks, [vehicles]);
    expect([...allMarks(view, combinedSelection(trees, trees[0]!, picked))].sort()).toEqual([...all].sort());
  });
});

describe('the marks of an exhibitor', () => {
  it('come by catalogue, in the order of the event and within the limits of the package', () => {
    const titles = (limits?: Map<OrgCatalogId, number>, all = catalogs) =>
      vendorMarks(eventWith('vehicles', 'missing', 'books'), all, labels, [], limits).trees.map(({ title, limit }) => [title, limit]);
    expect(titles()).toEqual([
      ['Vehicles', Infinity],
      ['Books', Infinity],
    ]);
    expect(titles(new Map([[id('vehicles'), 0]]))).toEqual([['Books', Infinity]]);
    expect(titles(new Map([[id('books'), 3]]), catalogs.slice(0, 1))).toEqual([['', 3]]);
  });

  it('keep those in catalogues that are not offered', () => {
    const marks = ['boats', 'ferries', 'novels', 'secrets'];
    const view = vendorMarks(eventWith('vehicles', 'books'), catalogs, labels, marks, new Map([[id('vehicles'), 0]]));
    expect(allMarks(view, combinedSelection(view.trees, view.trees[0]!, []))).toEqual(['boats', 'ferries', 'secrets']);
  });

  it.each([
    ['says nothing while there is room', { vehicles: 2, books: 0 }, undefined],
    ['says when a catalogue is full', { vehicles: 1, books: 5 }, 'Your package limit is reached'],
    ['says when the package includes no marks, and not that it is full', { vehicles: 0, books: 0 }, 'Not included in your package'],
    ['says nothing of catalogues without a limit', {}, undefined],
  ])('%s', (_, limits, expected) => {
    const event = eventWith('vehicles', 'books');
    const byCatalog = new Map(Object.entries(limits).map(([catalogId, limit]) => [id(catalogId), limit]));
    const view = vendorMarks(event, catalogs, labels, ['boats', 'ferries'], byCatalog);
    expect(limitNote(event, view, byCatalog)).toEqual(expected && expect.stringContaining(expected));
  });
});
