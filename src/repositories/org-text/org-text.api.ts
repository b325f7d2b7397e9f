/*
 * Declares the JSON of an event's texts and the two calls that read and change them. A read takes
 * a list of ids and answers with a map by id, whereas an update takes the changes for one event
 * and answers with that event's text.
 */
import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { type ById, call } from '@core/requests/call';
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
  /** For organisers. The help is markdown. */
  readonly registerHelpSource?: TranslatedTextJson;
  /**
   * OrgTextService looks at this and the next one only if registerHelpSource is there, and takes a
   * missing one as having no translations.
   */
  readonly termsAndConditionsSource?: TranslatedTextJson;
  readonly privacyPolicySource?: TranslatedTextJson;
}

/** What organisers change; the texts with all their translations. */
export interface OrgTextFields {
  /** Markdown. */
  readonly registerHelp?: TranslatedTextJson;
  /**
   * OrgTextJson has a single string under the same name, so the two types can't stand in for each
   * other.
   */
  readonly termsAndConditions?: TranslatedTextJson;
  readonly privacyPolicy?: TranslatedTextJson;
  readonly loginOrgSubscription?: AnonConfigFields['loginOrgSubscription'];
}

interface ReadRequest {
  readonly orgIdList: readonly string[];
  readonly source: boolean;
  readonly locale: string;
}

/**
 * The words in names come back in the payload lists and in the answer types, so a rename has to
 * reach all three.
 */
export const orgTextApi = {
  names: { id: 'orgId', byId: 'orgTextById', one: 'orgText' },
  read: call<ReadRequest, { readonly orgTextById: ById<OrgTextJson> }>()({
    url: '/api/v1/org/text/read',
    log: 'Read org texts',
    reasonEnum: reasonEnum('ReadOrgTextReason'),
    payload: ['orgTextById'],
  }),
  update: call<{ readonly orgId: string } & OrgTextFields, { readonly orgText: OrgTextJson }>()({
    url: '/api/v1/org/text/update',
    log: 'Update org texts',
    reasonEnum: reasonEnum('UpdateOrgTextReason'),
    payload: ['orgText'],
  }),
};
