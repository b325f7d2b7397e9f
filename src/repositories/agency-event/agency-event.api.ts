import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { TimedPeriodJson } from '@core/time/period.api';
import type { MediaChangeJson } from '../media/media-list';
import type { JsonOf } from '../json-fields';
import type { AgencyEventDatesJson, agencyEventProjection, readAgencyEvent } from './agency-event-model';

/** An event as its agency sees it. Lists bring less than a read does: `formMtime` tells which it is, as a read always has it. */
export type AgencyEventJson = JsonOf<typeof agencyEventProjection> &
  JsonOf<typeof readAgencyEvent> &
  AgencyEventDatesJson & { readonly orgId: string; readonly mtime: number };

/** What an agency enters about an event. */
export interface AgencyEventContent {
  readonly name: TranslatedTextJson;
  readonly description: TranslatedTextJson;
  readonly text: TranslatedTextJson;
  readonly textIsMarkdown: boolean;
  readonly occurs: readonly TimedPeriodJson[];
  readonly openingHours: TranslatedTextJson;
  readonly location: TranslatedTextJson;
  readonly building: TranslatedTextJson;
  readonly url: TranslatedTextJson;
  readonly ticket: TranslatedTextJson;
  readonly video: TranslatedTextJson;
  readonly gallery: readonly MediaChangeJson[];
  readonly admins: readonly string[];
  readonly agencyTags: readonly string[];
  readonly isPublic: boolean;
  readonly note: string;
  /** Events with a higher one come first where the agency's events are listed. */
  readonly priority: number;
}

/** The pictures are the ids of uploaded files. */
export interface AgencyEventCreation extends AgencyEventContent {
  readonly banner: string | null;
  readonly teaser: string | null;
}

export interface AgencyEventChanges extends Partial<AgencyEventContent> {
  readonly banner?: string;
  readonly teaser?: string;
  readonly deleteBanner?: true;
  /** Takes over the banner that was submitted. */
  readonly moveBanner?: true;
  /** The agency has decided on the submitted changes. What it accepts is among the other fields. */
  readonly discardForm?: true;
}

type Owner = { readonly agencyId: string };
type OneEvent = Owner & { readonly orgId: string };
type Changed = { readonly orgForm: AgencyEventJson };

export const agencyEventApi = {
  names: { id: 'orgId', byId: 'orgFormById', one: 'orgForm', many: 'orgForms', owner: 'agencyId' },
  list: call<
    Owner & { readonly cursor: string | null; readonly limit: number },
    { readonly orgForms: readonly AgencyEventJson[]; readonly cursor?: string | null; readonly more: boolean }
  >()({
    url: '/api/v1/agency/org/list',
    log: 'List agency orgs',
    reasonEnum: reasonEnum('ListAgencyOrgReason'),
    payload: ['orgForms'],
  }),
  read: call<Owner & { readonly orgIdList: readonly string[] }, { readonly orgFormById: ById<AgencyEventJson> }>()({
    url: '/api/v1/agency/org/read',
    log: 'Read agency orgs',
    reasonEnum: reasonEnum('ReadAgencyOrgReason'),
    payload: ['orgFormById'],
  }),
  create: call<Owner & AgencyEventCreation, Changed>()({
    url: '/api/v1/agency/org/create',
    log: 'Create agency org',
    reasonEnum: reasonEnum('CreateAgencyOrgReason'),
    skipRetry: true,
    payload: ['orgForm'],
  }),
  update: call<OneEvent & AgencyEventChanges, Changed>()({
    url: '/api/v1/agency/org/update',
    log: 'Update agency org',
    reasonEnum: reasonEnum('UpdateAgencyOrgReason'),
    payload: ['orgForm'],
  }),
  remove: call<OneEvent>()({
    url: '/api/v1/agency/org/delete',
    log: 'Delete agency org',
    reasonEnum: reasonEnum('DeleteAgencyOrgReason'),
    doneReasons: ['NOT_FOUND'],
  }),
  /** Sends people, named by their accounts, a link by which they can submit changes. */
  sendForm: call<OneEvent & { readonly recipients: readonly string[] }>()({
    url: '/api/v1/agency/org/send-form',
    log: 'Send org form email',
    reasonEnum: reasonEnum('SendAgencyOrgFormReason'),
    skipRetry: true,
  }),
} as const;
