import { Country } from '@core/values/country';
import { searchText, searchWords } from '@core/values/search-text';
import { ParticipantListFilter } from '@navigation/screens/participant-lib-route.service';
import { categoryLabel } from '@repositories/organization/category-label';
import { KeywordTarget } from '@repositories/organization/onboard-form';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { OrgProfileSearchQuery } from '@repositories/search/search.api';
import type { ParticipantQuery } from './participant-search.service';

/** What a person can be found by, besides words. OFFERS and SEEKS are about keywords. */
type HintKind = 'CATEGORY' | 'OFFERS' | 'SEEKS' | 'COUNTRY' | 'REGION';

export interface SearchHint {
  readonly id: string;
  readonly kind: HintKind;
  /** The backend's name for it. */
  readonly key: string;
  readonly label: string;
}

export const hintKinds: Readonly<Record<HintKind, string>> = {
  CATEGORY: $localize`:@@participant_lib.hint.category:Category`,
  OFFERS: $localize`:@@participant_lib.hint.offers:Offers`,
  SEEKS: $localize`:@@participant_lib.hint.seeks:Looking for`,
  COUNTRY: $localize`:@@participant_lib.hint.country:Country`,
  REGION: $localize`:@@participant_lib.hint.region:Region`,
};

const MAX_HINTS = 60;
/** Fewer letters are in the names of too many countries. */
const MIN_COUNTRY_LENGTH = 2;

type Organization = Pick<
  OrganizationModel,
  'categories' | 'categoryLabels' | 'categoryShortLabels' | 'keywordLabels' | 'geoLabels' | 'onboardForm'
>;

/** Everything that the people of an event can be found by. `locale` is the language of the countries' names. */
export function allHints(organization: Organization, locale: string): readonly SearchHint[] {
  const { categories, keywordLabels, geoLabels } = organization;
  const hint = (kind: HintKind, key: string, label = ''): readonly SearchHint[] =>
    label ? [{ id: `${kind} ${key}`, kind, key, label }] : [];
  const keywords = (kind: 'OFFERS' | 'SEEKS', otherTarget: KeywordTarget) =>
    askedKeywords(organization, otherTarget).flatMap((key) => hint(kind, key, keywordLabels.get(key)));
  const countries = new Intl.DisplayNames([locale], { type: 'region' });
  return [
    ...categories.toArray().flatMap((key) => hint('CATEGORY', key, categoryLabel(organization, key))),
    ...keywords('OFFERS', KeywordTarget.SEEKING),
    ...keywords('SEEKS', KeywordTarget.SKILLS),
    ...[...geoLabels].flatMap(([key, label]) => hint('REGION', key, label)),
    ...Country.values.map((it) => Country.toJson(it)).flatMap((key) => hint('COUNTRY', key, countries.of(key))),
  ];
}

/** The keywords that participants can choose in the event's questions, without those of questions for `otherTarget`. */
function askedKeywords({ onboardForm }: Organization, otherTarget: KeywordTarget): readonly string[] {
  const asked = onboardForm.forms.flatMap((form) =>
    'keywords' in form && !form.isPrivate && form.target !== otherTarget ? form.keywords : [],
  );
  return [...new Set(asked)];
}

/**
 * The hints that fit what the user has typed, without those that are picked already. Countries are offered by their names only. The best
 * matches are searched without the backend, which alone knows more than the keywords of people.
 */
export function fittingHints(
  hints: readonly SearchHint[],
  { text, hints: picked, filter }: Pick<ParticipantQuery, 'text' | 'hints' | 'filter'>,
): readonly SearchHint[] {
  const words = searchWords(text);
  const ids = new Set(picked.map(({ id }) => id));
  const isOffered = ({ id, kind }: SearchHint) =>
    !ids.has(id) &&
    (filter !== ParticipantListFilter.BEST_MATCHES || kind === 'OFFERS' || kind === 'SEEKS') &&
    (kind !== 'COUNTRY' || text.trim().length >= MIN_COUNTRY_LENGTH);
  return hints.filter((hint) => isOffered(hint) && words.every((word) => searchText(hint.label).includes(word))).slice(0, MAX_HINTS);
}

/** The keywords that the user has picked, or that have a word of the search in their names. */
export function soughtKeywords(
  { text, hints }: Pick<ParticipantQuery, 'text' | 'hints'>,
  labels: ReadonlyMap<string, string>,
): ReadonlySet<string> {
  const words = searchWords(text);
  const named = words.length ? [...labels].flatMap(([key, label]) => (words.some((it) => searchText(label).includes(it)) ? key : [])) : [];
  const { seeking, skills } = criteriaOf(hints);
  return new Set([...seeking, ...skills, ...named]);
}

/** What a search sends for the picked hints. It names keywords from the user's side: who offers something is found by `seeking` it. */
export function criteriaOf(picked: readonly SearchHint[]) {
  const keys = (kind: HintKind) => picked.flatMap((it) => (it.kind === kind ? it.key : []));
  return {
    categories: keys('CATEGORY'),
    seeking: keys('OFFERS'),
    skills: keys('SEEKS'),
    geo: { countries: keys('COUNTRY'), regions: keys('REGION') },
  } satisfies OrgProfileSearchQuery;
}
