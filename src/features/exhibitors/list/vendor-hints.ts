import type { OrgVendorId } from '@core/ids/org-ids';
import { countryName } from '@core/values/country';
import { searchText } from '@core/values/search-text';
import type { VendorHit } from '@repositories/search/vendor-search.service';
import type { VendorModel } from '@repositories/vendor/vendor.service';
import type { DirectoryRecordHint } from '@ui-kit/directory/directory-search-field.component';
import type { CardContext } from './vendor-list.view-model';

/** An exhibitor among the hints of the search field. */
export type VendorHint = DirectoryRecordHint & { readonly id: OrgVendorId };

const MOST = 5;

/** The first ones, each with the text that matches if that is not its name. The results may still be those of the text before. */
export function vendorHints(
  found: readonly VendorHit[],
  { words, marksOf }: CardContext,
  models: ReadonlyMap<OrgVendorId, VendorModel>,
  locale: string,
): readonly VendorHint[] {
  const isMatch = (text: string) => {
    const compared = searchText(text);
    return words.every((word) => compared.includes(word));
  };
  const hints: VendorHint[] = [];
  for (const { vendor } of found) {
    const { orgVendorId: id, name, photo, backgroundImage } = vendor;
    const hint = { id, name, picture: backgroundImage ?? photo };
    const tag = isMatch(name) ? undefined : marksOf(vendor).find(({ title }) => isMatch(title));
    const detail = isMatch(name) || tag ? undefined : placesOf(models.get(id), locale).find(isMatch);
    if (isMatch(name) || tag || detail) hints.push({ ...hint, tag, detail });
    if (hints.length === MOST) break;
  }
  return hints;
}

function placesOf(vendor: VendorModel | undefined, locale: string): readonly string[] {
  if (!vendor) return [];
  const { website, city, country } = vendor;
  return [website, [city, country && countryName(country, locale)].filter(Boolean).join(', ')];
}
