/*
 * Turns the query, the organisation's categories and the tag data into plain view objects for the
 * filter panel, the search hints and the row of set filters. The functions keep no state: what a
 * click should do is returned as a partial query in `changes` or `without`, whose arrays are
 * complete new values and not differences. The panel's view is built first, and pickedFilters then
 * reads it back, so that a category or country has the same label in the panel and in the row.
 */
import { Country, countryName } from '@core/values/country';
import type { FlagSet } from '@core/values/flag-set';
import { flagSymbol } from '@core/values/flag-symbol';
import { searchText } from '@core/values/search-text';
import { markHintKinds, markHints } from '@features/products/shared/marks/mark-hints';
import type { CraftButtonsView, SubMarkButtonsView, TagButtonsView } from '@features/tags/shared/tag-buttons-view';
import { orgMenuLabels } from '@navigation/menu/org-menu-items';
import type { OrgCacheModel } from '@repositories/org-cache/org-cache.service';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { ConfigSelection } from '@repositories/organization/tag-select/config-selection';
import { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import { TagSelectLeaf } from '@repositories/organization/tag-select/tag-select';
import { VendorRole } from '@repositories/organization/vendor-role';
import { allLetters, type LetterFilterView } from '@ui-kit/controls/alphabet-letter-select.component';
import type { DirectoryHint } from '@ui-kit/directory/picked-hints.component';
import { type BranchView, type MultiSelectView, type TagSelectView, tagSelectViews } from '@ui-kit/tags/select/tag-select-view';
import type { VendorQuery } from '../data/vendor-directory.service';

export interface VendorFiltersView {
  /** The categories of sponsors or exhibitors, and their fields of work. */
  readonly choices: readonly ChoiceView[];
  readonly marks: readonly BranchView[];
  readonly crafts: CraftButtonsView;
  readonly subMarks: SubMarkButtonsView;
  /**
   * Undefined when no country is offered or chosen; the panel then leaves the section out.
   */
  readonly countries?: TagSelectView;
  readonly letters: LetterFilterView;
}

export interface ChoiceView extends MultiSelectView {
  /** What it sets. */
  readonly field: 'sponsors' | 'exhibitors' | 'subjects';
}

/** A filter that is set, and the search without it. */
export interface PickedFilter extends DirectoryHint {
  /**
   * Holds just the key to reset. For a mark that key is present with the value undefined, which is
   * what clears it.
   */
  readonly without: Partial<VendorQuery>;
}

/** What narrows the list when the user picks it while typing. */
export interface VendorFilterHint extends DirectoryHint {
  /**
   * Also empties the text, because the typed word has now become a filter.
   */
  readonly changes: Partial<VendorQuery>;
}

/**
 * The `kind` of a hint is a key in here, such as the 'SUBJECT' that filterHints sets.
 */
export const vendorHintKinds = { SUBJECT: $localize`:@@vendor_lib.hint.subject:Field of work`, ...markHintKinds };

/**
 * Limits the fields of work alone; the hints for marks are added after the cut.
 */
const MAX_SUBJECT_HINTS = 3;

/** The fields of work that the typed text is in, those with most of it first, and the marks that fit it. */
export function filterHints(
  query: Pick<VendorQuery, 'text' | 'subjects' | 'mark'>,
  { subjects, subjectLabels }: Pick<OrganizationModel, 'subjects' | 'subjectLabels'>,
  markLabels: TagLabels | undefined,
  trees: VendorFiltersView['marks'],
): readonly VendorFilterHint[] {
  // An empty text has to be stopped by the first filter below: splitting at '' yields single
  // characters, so 'food' would count 3 and fields would be hinted before anything is typed.
  const text = searchText(query.text);
  // The number of pieces less one is how often the text occurs: 'bananas' split at 'an' gives 'b',
  // '' and 'as', so 2. Fields with equal counts keep the organisation's order, as the sort is
  // stable.
  const matching = subjects
    .filter((it) => text && !query.subjects.includes(it))
    .map((id) => ({ id, label: subjectLabels.get(id) ?? id }))
    .map((it) => ({ ...it, count: searchText(it.label).split(text).length - 1 }))
    .filter(({ count }) => count)
    .sort((a, b) => b.count - a.count);
  // A picked field of work joins those already set, whereas a picked mark replaces the current
  // one.
  return [
    ...matching
      .slice(0, MAX_SUBJECT_HINTS)
      .map(({ id, label }) => ({ id, label, kind: 'SUBJECT', changes: { subjects: [...query.subjects, id], text: '' } })),
    ...(markLabels ? markHints(query.text, markLabels, trees, query.mark) : []).map((it) => ({
      ...it,
      changes: { mark: it.id, text: '' },
    })),
  ];
}

export function choiceViews(organization: OrganizationModel, roles: FlagSet<VendorRole>, query: VendorQuery): readonly ChoiceView[] {
  const { sponsorOrder, sponsorLabels, vendorOrder, vendorLabels, subjects, subjectLabels } = organization;
  // Gives a list of one or none, so that spreading it drops a section without options. `field` is
  // also the key in the query, which is where the selection comes from. A tag without a label
  // shows itself.
  const choice = (field: ChoiceView['field'], title: string, keys: readonly string[], labels: ReadonlyMap<string, string>) => {
    const options = keys.flatMap((tag) => ({ tag, label: labels.get(tag) ?? tag }));
    return options.length ? [{ field, title, options, selected: query[field] }] : [];
  };
  return [
    ...(roles.contains(VendorRole.SPONSOR) ? choice('sponsors', orgMenuLabels.sponsor(organization), sponsorOrder, sponsorLabels) : []),
    ...(roles.contains(VendorRole.EXHIBITOR) ? choice('exhibitors', orgMenuLabels.exhibitor(organization), vendorOrder, vendorLabels) : []),
    ...choice('subjects', $localize`:@@vendor_lib.filters.subjects:Fields of work`, subjects, subjectLabels),
  ];
}

/** The countries that the exhibitors come from: those that are chosen first, then the others by name. */
export function countriesView(
  event: Pick<OrgCacheModel, 'exhibitorCountries' | 'sponsorCountries'>,
  roles: FlagSet<VendorRole>,
  chosen: readonly string[],
  locale: string,
): TagSelectView | undefined {
  // Codes instead of Country values, to be comparable with the chosen ones from the query.
  const offered = [
    ...(roles.contains(VendorRole.SPONSOR) ? event.sponsorCountries : []),
    ...(roles.contains(VendorRole.EXHIBITOR) ? event.exhibitorCountries : []),
  ].map((it) => Country.toJson(it) as string);
  // The map lists each code once, even if sponsors and exhibitors share it, and includes chosen
  // ones that are not offered. With DE, FR, DE offered and IT chosen, the final order is IT, DE,
  // FR.
  const names = new Map([...offered, ...chosen].map((code) => [code, nameOf(code, locale)]));
  const compare = new Intl.Collator(locale).compare;
  const others = [...names.keys()].filter((code) => !chosen.includes(code)).sort((a, b) => compare(names.get(a)!, names.get(b)!));
  const codes = [...chosen, ...others];
  if (!codes.length) return undefined;
  const title = $localize`:@@vendor_lib.filters.countries:Countries`;
  // The select works on tag nodes, so each country becomes a node without children.
  const nodes = codes.map((tag) => ({ tag, code: '', nodes: [], parents: [] }));
  const labels = TagLabels.fromJson(Object.fromEntries(codes.map((code) => [code, `${flagSymbol(code)} ${names.get(code)}`])));
  return tagSelectViews([new TagSelectLeaf(title, nodes, 'countries')], labels, chosen)[0];
}

/** All filters that are set, to remove them one by one. */
export function pickedFilters(
  { mark, countries, initial }: VendorQuery,
  { choices, crafts, subMarks, countries: tree }: VendorFiltersView,
  markLabels: TagLabels | undefined,
): readonly PickedFilter[] {
  // The prefix in the key keeps filters of different sorts apart, as in 'country DE'.
  const picked = (key: string, label: string, without: Partial<VendorQuery>): PickedFilter => ({ id: key, kind: '', label, without });
  return [
    ...countries.map((code) =>
      picked(`country ${code}`, tree?.labels.label(code) ?? code, { countries: countries.filter((it) => it !== code) }),
    ),
    ...choices.flatMap(({ field, options, selected }) =>
      selected.map((tag) => {
        const label = options.find((it) => it.tag === tag)?.label ?? tag;
        // With 'a' and 'b' selected as sponsors, removing 'a' leaves { sponsors: ['b'] }.
        return picked(`${field} ${tag}`, label, { [field]: selected.filter((it) => it !== tag) });
      }),
    ),
    ...(mark ? [picked('mark', markLabels?.label(mark) ?? mark, { mark: undefined })] : []),
    ...pickedTags(crafts, (id, label, selection) => picked(`craft ${id}`, label, { crafts: selection })),
    ...pickedTags(subMarks, (id, label, selection) => picked(`subMark ${id}`, label, { subMarks: selection })),
    ...(initial === allLetters ? [] : [picked('initial', initial, { initial: allLetters })]),
  ];
}

/**
 * Walks the buttons and not the selection, as the labels are there; the order is thus that of the
 * panel. Each result carries the selection with that one tag switched off, which the caller puts
 * under its own key of the query.
 */
function pickedTags<Id, J>(
  { buttons, selection }: TagButtonsView<Id, ConfigSelection<Id, J>>,
  picked: (id: string, label: string, without: ConfigSelection<Id, J>) => PickedFilter,
): readonly PickedFilter[] {
  return buttons.flatMap(({ id, options, selected }) =>
    options
      .filter(({ tag }) => selected.includes(tag))
      .map(({ tag, label }) => picked(`${String(id)} ${tag}`, label, selection.withToggled(id, tag, false))),
  );
}

/**
 * A code that Country does not know is shown as it is.
 */
function nameOf(code: string, locale: string): string {
  const country = Country.getValueOrUndefined(code);
  return country ? countryName(country, locale) : code;
}
