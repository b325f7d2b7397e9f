import { OrgCraftId } from '@core/ids/org-ids';
import { Country } from '@core/values/country';
import { FlagSet } from '@core/values/flag-set';
import { CraftSelection } from '@repositories/organization/tag-select/craft-selection';
import { SubMarkSelection } from '@repositories/organization/tag-select/sub-mark-selection';
import { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import { type TagNode, TagSelectLeaf } from '@repositories/organization/tag-select/tag-select';
import { VendorRole } from '@repositories/organization/vendor-role';
import { allLetters } from '@ui-kit/controls/alphabet-letter-select.component';
import { branchView } from '@ui-kit/tags/select/tag-select-view';
import { emptyVendorQuery, isNarrowed, type VendorQuery } from '../data/vendor-directory.service';
import { countriesView, filterHints, pickedFilters } from './vendor-filters-view';

const event = { exhibitorCountries: [Country.NO, Country.AT, Country.DK], sponsorCountries: [Country.DE] };

it('offers the chosen countries first, also those that no exhibitor is from, and the others by name', () => {
  const view = countriesView(event, FlagSet.fromArray([VendorRole.EXHIBITOR]), ['PT', 'DK'], 'en-GB')!;
  const labels = view.tagSelect.nodes.map(({ tag }) => view.labels.label(tag));
  expect(labels).toEqual(['🇵🇹 Portugal', '🇩🇰 Denmark', '🇦🇹 Austria', '🇳🇴 Norway']);
});

it.each([
  ['', [], []],
  [' énergy ', [], ['energy', 'grid', 'heat']],
  ['energy', ['energy', 'grid'], ['heat', 'law']],
  ['(energy+', [], ['heat']],
])('suggests the fields of work that "%s" is in most often, without the chosen %j', (text, chosen, suggested) => {
  const labels = {
    law: 'Energy law',
    grid: 'Energy for energy grids',
    heat: 'Heat (energy+)',
    energy: 'Energy, energy, energy',
    rail: 'Rail',
  };
  const subjects = ['energy', 'grid', 'heat', 'law', 'rail'];
  const organization = { subjects, subjectLabels: new Map(Object.entries(labels)) };
  const hints = filterHints({ text, subjects: chosen, mark: undefined }, organization, undefined, []);
  expect(hints.map(({ id }) => id)).toEqual(suggested);
  for (const { id, changes } of hints) expect(changes).toEqual({ subjects: [...chosen, id], text: '' });
});

it('says what a category belongs to if others have the same name', () => {
  const node = (tag: string, parents: readonly string[] = [], nodes: readonly TagNode[] = []): TagNode => ({
    tag,
    code: '',
    nodes,
    parents,
  });
  const group = (tag: string, ...below: readonly string[]) =>
    node(
      tag,
      [],
      below.map((it) => node(it, [tag])),
    );
  const tree = new TagSelectLeaf('', [group('bikes', 'bikeParts', 'bikeLocks'), group('vans', 'vanParts')]);
  const labels = TagLabels.fromJson({ bikes: 'Cargo bikes', vans: 'Vans', bikeParts: 'Spare parts', vanParts: 'Spare parts', bikeLocks: 'Partition locks' }); // prettier-ignore
  const query = { text: 'part', subjects: [], mark: undefined };
  const hints = filterHints(query, { subjects: [], subjectLabels: new Map() }, labels, [branchView(tree, labels)]);
  expect(hints.map(({ above, label }) => [above, label])).toEqual([
    ['Cargo bikes', 'Spare parts'],
    ['Vans', 'Spare parts'],
    [undefined, 'Partition locks'],
  ]);
});

it('removes each filter alone', () => {
  const id = OrgCraftId.make('expo', VendorRole.EXHIBITOR, 'business');
  const query: VendorQuery = {
    ...emptyVendorQuery,
    mark: 'bikes',
    crafts: CraftSelection.makeEmpty().withUpdated(id, ['maker', 'adviser']),
    exhibitors: ['premium'],
    countries: ['NO', 'DK'],
    initial: 'B',
  };
  const options = [
    { tag: 'maker', label: 'Maker' },
    { tag: 'adviser', label: 'Adviser' },
  ];
  const labelled = { tag: 'premium', label: 'Premium exhibitor' };
  const picked = (current: VendorQuery) =>
    pickedFilters(
      current,
      {
        choices: [{ field: 'exhibitors', title: '', options: [labelled], selected: current.exhibitors }],
        marks: [],
        crafts: { buttons: [{ id, title: '', options, selected: current.crafts.get(id) }], selection: current.crafts },
        subMarks: { buttons: [], selection: SubMarkSelection.makeEmpty() },
        countries: countriesView(event, FlagSet.fromArray([VendorRole.EXHIBITOR]), current.countries, 'en-GB'),
        letters: { available: [], selected: allLetters },
      },
      TagLabels.fromJson({ bikes: 'Cargo bikes' }),
    );
  const labels = ['🇳🇴 Norway', '🇩🇰 Denmark', 'Premium exhibitor', 'Cargo bikes', 'Maker', 'Adviser', 'B'];
  expect(picked(query).map(({ label }) => label)).toEqual(labels);

  let left = query;
  for (const label of labels) {
    left = { ...left, ...picked(left).find((it) => it.label === label)!.without };
    expect(picked(left).map((it) => it.label)).toEqual(labels.slice(labels.indexOf(label) + 1));
  }
  expect(isNarrowed(left)).toBe(false);
});
