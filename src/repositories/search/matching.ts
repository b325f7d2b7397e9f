import { searchText } from '@core/values/search-text';
import type { SubMarksJson } from '../organization/tag-select/tag-select.api';
import type { VendorCraftsJson } from '../vendor/vendor-model';
import type { VendorJson } from '../vendor/vendor.api';
import type { VendorSearchQuery } from './search.api';

// Shared by the device, which searches its cache while the backend is away, and the sample backend.

type Values = readonly (string | null | undefined)[] | null | undefined;

export function hasSome(held: Values, wanted: readonly string[]): boolean {
  return !!held?.some((it) => it && wanted.includes(it));
}

/** Whether a record has one of the wanted values, if there are any. */
export function matches(held: Values, wanted: readonly string[] = []): boolean {
  return !wanted.length || hasSome(held, wanted);
}

/** How well the texts of a record match; 0 if a word is in none of them. The first text counts most, the second more than the others. */
export function textScore(texts: readonly string[], query: string): number {
  const normalized = texts.map(searchText);
  const words = searchText(query).split(/\s+/);
  const last = Math.max(...words.map((word) => normalized.findIndex((it) => it.includes(word)) + 1 || Infinity));
  return last === Infinity ? 0 : Math.max(1, 4 - last);
}

export function keysOfSubMarks(json?: readonly SubMarksJson[] | null): readonly string[] {
  return (json ?? []).flatMap(({ subMarkConfigId, subMarks }) => subMarks.map((it) => `${subMarkConfigId} ${it}`));
}

function keysOfCrafts(json?: readonly VendorCraftsJson[] | null): readonly string[] {
  return (json ?? []).flatMap(({ craftConfigId, crafts }) => crafts.map((it) => `${craftConfigId} ${it}`));
}

/** Whether an exhibitor passes the filters of a query. An exhibitor has the sub-marks of its products. */
export function passesFilters(
  { vendor, sponsor, hasVipSpot, subjects, marks, country, crafts }: Partial<VendorJson>,
  query: Required<VendorSearchQuery>,
  subMarksOfProducts: () => readonly string[],
): boolean {
  const { role, sponsors, exhibitors } = query;
  return (
    (!role || !!{ EXHIBITOR: vendor, SPONSOR: sponsor, NETWORKING_TABLE: hasVipSpot }[role]) &&
    ((!sponsors.length && !exhibitors.length) || hasSome([sponsor], sponsors) || hasSome([vendor], exhibitors)) &&
    matches(subjects, query.subjects) &&
    matches(marks, query.marks) &&
    matches([country], query.countries) &&
    matches(keysOfCrafts(crafts), keysOfCrafts(query.crafts)) &&
    (!query.subMarks.length || hasSome(subMarksOfProducts(), keysOfSubMarks(query.subMarks)))
  );
}
