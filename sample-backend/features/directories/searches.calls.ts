import { Country, countryName } from '../../../src/core/values/country';
import { hasSome, keysOfSubMarks, matches, passesFilters } from '../../../src/repositories/search/matching';
import { emptyProfileQuery, type OrgProfileSearchQuery, type PageRequest, searchApi } from '../../../src/repositories/search/search.api';
import { pageOf, recordIn, recordsIn } from '../../records/entities';
import { checkKeys, checkTextCursor } from '../../records/requests';
import { mayEnter, memberId } from '../../records/event-access';
import { isAdmin, mayEdit, showExhibitor, visibleExhibitors } from '../exhibitors/exhibitor-access';
import { matchScore } from '../people/match-score';
import { maySee, showPerson } from '../people/people-access';
import { visibleProducts } from '../products/product-access';
import type { Product } from '../products/products.data';
import { type Caller, on, refuse } from '../../server/protocol';
import { localeOf } from '../../records/present';
import { search } from '../../records/search';

const subMarkConfigOf = (products: readonly Product[]) =>
  distinct(products.flatMap(({ subMarks }) => (subMarks ?? []).map(({ catalogId, subMarkConfigId }) => ({ catalogId, subMarkConfigId }))));

/** Removes duplicates. */
function distinct<T>(values: readonly T[]): readonly T[] {
  return [...new Map(values.map((it) => [JSON.stringify(it), it])).values()];
}

/** In the caller's language. */
function nameOfCountry(country: string | null | undefined, caller: Caller): string | undefined {
  return country ? countryName(Country.getValue(country), localeOf(caller).slice(0, 2)) : undefined;
}

/** Every search has to send all of its fields. */
const queryKeys = ['orgId', 'cursor', 'limit', 'text', 'trivialOrder'];
const markKeys = ['initial', 'marks', 'optionalMarks', 'subMarks'];
const vendorKeys = ['sponsors', 'exhibitors', 'subjects', 'crafts', 'countries', 'role'];
const profileKeys = ['onlyParticipants', 'onlySpeakers', 'onlyHighlight', 'categories', 'keywords', 'seeking', 'skills', 'geo'];

on(searchApi.products, ['LOGIN', 'ORG_ANON'], (query, caller) => {
  checkKeys(query, [...queryKeys, ...markKeys, 'catalogId'], ['config']);
  const { orgId, catalogId, marks, subMarks } = query;
  if (!mayEnter(caller, orgId)) return refuse('FORBIDDEN');
  const catalogue = visibleProducts(caller, orgId).filter((it) => it.catalogId === catalogId);
  const labels = caller.world.catalog.get(catalogId)?.markLabelsSource ?? {};
  const wanted = catalogue.filter((it) => matches(it.marks, marks) && matches(keysOfSubMarks(it.subMarks), keysOfSubMarks(subMarks)));
  const { page, rest } = search(caller, wanted, query, ({ nameSource, subtitleSource, marks, descriptionSource }) => ({
    ...{ nameSource, subtitleSource },
    marks: marks?.map((mark) => labels[mark]),
    descriptionSource,
  }));
  return {
    ...rest,
    results: page.map(({ record, score }) => ({ productId: record.productId, score })),
    subMarks: subMarkConfigOf(catalogue),
  };
});

on(searchApi.vendorQuery, ['NONE', 'ORG_EDIT'], (query, caller) => {
  checkKeys(query, ['orgId', 'limit', 'cursor'], ['auth', 'admin', 'staff', 'main', 'isSelfSelect']);
  const { orgId, auth, admin, staff, main, isSelfSelect } = query;
  const wanted = visibleExhibitors(caller, orgId, auth).filter(
    (it) =>
      (!admin || (mayEdit(caller, it) && isAdmin(caller, it, admin))) &&
      (!staff || hasSome(it.staff, [staff])) &&
      (!main || hasSome(it.main, [main])) &&
      (!isSelfSelect || it.isSelfSelect),
  );
  const { page, rest } = pageOf(wanted, query);
  return { ...rest, vendors: page.map((it) => showExhibitor(caller, it, 'list')) };
});

on(searchApi.vendors, ['NONE'], (query, caller) => {
  checkKeys(query, [...queryKeys, ...markKeys, ...vendorKeys], ['auth', 'config']);
  const { orgId, auth } = query;
  const directory = visibleExhibitors(caller, orgId, auth);
  const products = visibleProducts(caller, orgId);
  const wanted = directory.filter((it) =>
    passesFilters(it, query, () =>
      products.flatMap((product) => (product.vendors?.includes(it.vendorId) ? keysOfSubMarks(product.subMarks) : [])),
    ),
  );
  const { page, rest } = search(caller, wanted, query, (it) => ({
    ...{ nameSource: it.nameSource, subtitleSource: it.subtitleSource, descriptionSource: it.descriptionSource, citySource: it.citySource },
    ...{ country: nameOfCountry(it.country, caller), website: it.website },
    ...{ adminNameSource: null, vipQuestionSource: null },
  }));
  return {
    ...rest,
    results: page.map(({ record, score }) => ({ ...showExhibitor(caller, record, 'list'), score })),
    subMarkConfig: subMarkConfigOf(products),
    craftConfig: distinct(
      directory.flatMap(({ crafts }) => (crafts ?? []).map(({ vendorRoleId, craftConfigId }) => ({ vendorRoleId, craftConfigId }))),
    ),
  };
});

function searchPeople(query: Required<OrgProfileSearchQuery> & PageRequest, caller: Caller) {
  checkKeys(query, [...queryKeys, ...profileKeys]);
  const { orgId, onlyParticipants, onlySpeakers, onlyHighlight, categories, keywords, skills, seeking, geo } = query;
  const wanted = recordsIn(caller.world.person, orgId).filter(
    (it) =>
      (!onlyParticipants || it.isParticipant) &&
      (!onlySpeakers || it.isSpeaker) &&
      (!onlyHighlight || it.isHighlight) &&
      matches([it.category, ...(it.categories ?? [])], categories) &&
      matches([...(it.keywords ?? []), ...(it.seeking ?? [])], keywords) &&
      ((!skills.length && !seeking.length) || hasSome(it.seeking, skills) || hasSome(it.keywords, seeking)) &&
      matches([it.country, it.geo?.country, ...(it.geo?.regions ?? [])], [...geo.countries, ...geo.regions]) &&
      maySee(caller, it),
  );
  const nameOf = ({ lastName, firstName }: (typeof wanted)[number]) => [lastName, firstName].filter(Boolean).join(' ');
  const labels = caller.world.event.get(orgId)?.keywordLabelsSource ?? {};
  const { page, rest } = search(caller, wanted, query, (it) => ({
    ...{ name: nameOf(it), companyNameSource: it.companyNameSource, jobTitleSource: it.jobTitleSource },
    keywords: [...[...(it.keywords ?? []), ...(it.seeking ?? [])].map((keyword) => labels[keyword]), ...Object.values(it.writein ?? {})],
    ...{ locationSource: it.locationSource, country: nameOfCountry(it.country, caller) },
    bioSource: null,
  }));
  return { ...rest, profiles: page.map(({ record }) => showPerson(caller, record, 'list')) };
}

on(searchApi.profiles, ['LOGIN', 'ORG_ANON'], searchPeople);

/** The older search signals a further page only by its cursor. */
on(searchApi.profilesV1, ['LOGIN', 'ORG_ANON'], (query, caller) => {
  const { profiles, more, cursor } = searchPeople(query, caller);
  return { profiles, cursor: more ? cursor : null };
});

on(searchApi.participants, ['LOGIN', 'ORG_ANON'], (request, caller) => {
  checkKeys(request, ['orgId', 'limit', 'cursor']);
  checkTextCursor(request);
  return searchPeople({ ...emptyProfileQuery, ...request, onlyParticipants: true }, caller);
});

on(searchApi.matches, ['LOGIN'], (request, caller) => {
  checkKeys(request, ['orgId']);
  const own = recordIn(caller.world.person, request.orgId, memberId(request.orgId, caller.account.id));
  const matches = recordsIn(caller.world.person, request.orgId)
    .map((person) => ({ person, score: matchScore(own, person) }))
    .filter(({ person, score }) => score && person.isParticipant && maySee(caller, person))
    .sort((a, b) => b.score - a.score);
  return { profiles: matches.slice(0, 100).map(({ person, score }) => ({ ...showPerson(caller, person, 'list'), score })) };
});
