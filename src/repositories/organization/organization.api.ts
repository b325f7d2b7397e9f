import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { Changes, JsonOf } from '../json-fields';
import type { readOrganization } from './organization-model';

/** An event, as the backend sends it. What is left out reads as its default. */
export type OrganizationJson = JsonOf<typeof readOrganization> & {
  readonly orgId: string;
  readonly mtime: number;
};

/** By their tags. */
type Labels = Readonly<Record<string, TranslatedTextJson>>;

/**
 * What an update can send: the changed fields only, also inside the configurations; lists are replaced as a whole.
 * A picture is sent as the id of its temporary file.
 */
export type OrganizationFields = Omit<
  Changes<JsonOf<typeof readOrganization>>,
  'iAmAdmin' | 'isTeam' | 'lectureParts' | 'conferenceCode' | 'personalCodeLength' | 'sponsorLabels' | 'vendorLabels'
> & {
  readonly sponsorLabelsSource?: Labels;
  readonly vendorLabelsSource?: Labels;
  readonly isLectureFilesExpired?: boolean;
  readonly lectureFilesExpiredMessage?: TranslatedTextJson;
  readonly isTechRequirementsExpired?: boolean;
  readonly techRequirementsExpiredMessage?: TranslatedTextJson;
};

/** What lets somebody join an event: the link of an invitation or ticket, an access code, or just the event's id. */
export interface JoinOrgAuthJson {
  readonly orgId?: string;
  readonly hyperlink?: string;
  readonly conferenceCode?: string;
}

interface ReadRequest {
  readonly orgIdList: readonly string[];
  readonly source: boolean;
  readonly locale: string;
  /** Absent before the login. */
  readonly accountId?: string;
}

interface ReadAuthReply {
  readonly checkReason?: string;
  /** Absent when the caller may not see the event. */
  readonly organization?: OrganizationJson;
  /** Profiles and exhibitors that may belong to the person who joins. */
  readonly speakers?: readonly string[];
  readonly vendors?: readonly string[];
}

type Changed = { readonly org: OrganizationJson };

export const organizationApi = {
  names: { id: 'orgId', byId: 'organizationById', one: 'org' },
  read: call<ReadRequest, { readonly organizationById: ById<OrganizationJson> }>()({
    url: '/api/v1/org/read',
    log: 'Read organizations',
    reasonEnum: reasonEnum('ReadOrganizationReason'),
    payload: ['organizationById'],
  }),
  readAuth: call<{ readonly auth: JoinOrgAuthJson; readonly locale: string }, ReadAuthReply>()({
    url: '/api/v1/org/read-auth',
    log: 'Read organization before joining',
    reasonEnum: reasonEnum('ReadAuthOrganizationReason', ['HYPERLINK_EXPIRED', 'HYPERLINK_INVALID']),
  }),
  update: call<{ readonly orgId: string } & OrganizationFields, Changed>()({
    url: '/api/v1/org/update',
    log: 'Update organization',
    reasonEnum: reasonEnum('UpdateOrganizationReason'),
    payload: ['org'],
  }),
  updateCode: call<{ readonly orgId: string; readonly conferenceCode: string; readonly personalCodeLength: number }, Changed>()({
    url: '/api/v1/org/update/code',
    log: 'Update conference code',
    reasonEnum: reasonEnum('UpdateOrganizationCodeReason', ['CODE_IN_USE']),
    payload: ['org'],
  }),
};
