import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { entityApi } from '@core/store/entity.api';

/** Something that exhibitors get with their package. */
export interface PerkJson {
  readonly perkId: string;
  readonly mtime: number;
  readonly order: number;
  readonly name?: string;
  /** For organisers. */
  readonly nameSource?: TranslatedTextJson;
}

export const perkApi = entityApi<PerkJson, { readonly name: TranslatedTextJson }>()({
  path: '/api/v1/org/perk',
  reason: 'Perk',
  id: 'perkId',
  byId: 'perkById',
  one: 'perk',
  many: 'perks',
});
