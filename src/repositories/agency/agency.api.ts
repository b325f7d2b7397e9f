import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { Locale } from '@core/locale/locale.api';
import { Country } from '@core/values/country';
import { fileAddress, type JsonOf, labels, list, object, oneOf, text, texts, translated, translatedLabels } from '../json-fields';

/** The fields of an agency besides its name. Its administrators read those of `source`. */
export const readAgency = object({
  photo: fileAddress,
  locales: list(oneOf(Locale)),
  timezone: text,
  country: oneOf(Country),
  admins: texts,
  ...translated({ name: text, city: text }),
  /** For its events. */
  ...translatedLabels({ agencyTagLabels: labels }),
});

/** An agency, as the backend sends it. */
export type AgencyJson = JsonOf<typeof readAgency> & { readonly agencyId: string; readonly mtime: number };

/** What an administrator of the agency can change. */
export interface AgencyChanges {
  readonly name?: TranslatedTextJson;
  /** The id of an uploaded file. */
  readonly photo?: string;
  readonly deletePhoto?: true;
  readonly timezone?: string;
  readonly locales?: readonly ReturnType<typeof Locale.toJson>[];
  readonly admins?: readonly string[];
  /** Those of all tags: one that is missing is deleted. */
  readonly agencyTagLabelsSource?: Readonly<Record<string, TranslatedTextJson>>;
}

export const agencyApi = {
  names: { id: 'agencyId', byId: 'agencyById', one: 'agency' },
  read: call<{ readonly agencyIdList: readonly string[]; readonly source: boolean }, { readonly agencyById: ById<AgencyJson> }>()({
    url: '/api/v1/agency/read',
    log: 'Read agencies',
    reasonEnum: reasonEnum('ReadAgencyReason'),
    payload: ['agencyById'],
  }),
  update: call<{ readonly agencyId: string } & AgencyChanges, { readonly agency: AgencyJson }>()({
    url: '/api/v1/agency/update',
    log: 'Update agency',
    reasonEnum: reasonEnum('UpdateAgencyReason'),
    payload: ['agency'],
  }),
};
