import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { JsonOf } from '../json-fields';
import type { readWhitelabel } from './whitelabel-model';

/** The edition of an agency, as the backend sends it and as the page can have it built in. */
export type WhitelabelJson = JsonOf<typeof readWhitelabel> & {
  readonly agencyId: string;
  readonly mtime: number;
  /** For editors of the edition. */
  readonly nameSource?: TranslatedTextJson;
  readonly privacyPolicyUrlSource?: TranslatedTextJson;
  readonly termsAndConditionsUrlSource?: TranslatedTextJson;
};

export const whitelabelApi = {
  names: { id: 'agencyId', byId: 'whitelabelById' },
  read: call<{ readonly agencyIdList: readonly string[]; readonly source: boolean }, { readonly whitelabelById: ById<WhitelabelJson> }>()({
    url: '/api/v1/agency/whitelabel/read',
    log: 'Read whitelabel',
    reasonEnum: reasonEnum('ReadWhitelabelReason'),
    payload: ['whitelabelById'],
  }),
};
