import { TranslatedTextJson } from '@core/locale/translated-text.api';
import { ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { AnonConfigFields } from '../anon-config/anon-config.api';

/** What the screens before the login show of an event. */
export interface OrgTextJson {
  readonly orgId: string;
  readonly mtime: number;
  /** HTML. */
  readonly registerHelp?: string | null;
  /** URLs. */
  readonly termsAndConditions?: string | null;
  readonly privacyPolicy?: string | null;
  readonly loginOrgSubscription?: AnonConfigFields['loginOrgSubscription'];
  /** For organisers. */
  readonly registerHelpSource?: TranslatedTextJson;
  readonly termsAndConditionsSource?: TranslatedTextJson;
  readonly privacyPolicySource?: TranslatedTextJson;
}

interface ReadRequest {
  readonly orgIdList: readonly string[];
  readonly source: boolean;
  readonly locale: string;
}

export const orgTextApi = {
  names: { id: 'orgId', byId: 'orgTextById' },
  read: call<ReadRequest, { readonly orgTextById: ById<OrgTextJson> }>()({
    url: '/api/v1/org/text/read',
    log: 'Read org texts',
    reasonEnum: reasonEnum('ReadOrgTextReason'),
    payload: ['orgTextById'],
  }),
};
