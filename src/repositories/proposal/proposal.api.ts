import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { CustomData } from '../organization/custom-field/custom-field.api';

interface ListedJson {
  readonly proposalId: string;
  readonly mtime: number;
  readonly name?: string | null;
  readonly topic?: string | null;
}

/** Absent in lists. */
interface FullJson {
  /** Markdown, or else absent beside its HTML. */
  readonly description?: string | null;
  readonly descriptionHtml?: string | null;
  readonly isCompleted?: boolean;
  readonly ctime?: number;
  readonly backgroundImage?: string | null;
  readonly customData?: readonly CustomData[];
}

/** A proposal as participants read it. */
export interface ProposalJson extends ListedJson, FullJson {
  /** The author. */
  readonly profileId: string;
  readonly isPublished?: boolean;
  /** The reader's own, a whole percentage. */
  readonly ownRating?: number | null;
}

/** A proposal as organisers read it. */
export interface AdminProposalJson extends ListedJson, FullJson {
  /** The author's account. */
  readonly accountId: string;
  readonly isPublished: boolean;
  readonly profileId?: string;
  /** All ratings together, from 0 to 1. Without them, `score` may be there. */
  readonly rating?: { readonly score: number; readonly count: number } | null;
  readonly score?: number | null;
  /** The organiser's own, from 0 to 1. */
  readonly ownRating?: number | null;
  readonly nameSource?: TranslatedTextJson;
  readonly descriptionSource?: TranslatedTextJson;
}

/** What organisers can change. */
export interface ProposalFields {
  readonly isPublished: boolean;
  readonly topic: string | null;
  readonly name: TranslatedTextJson;
  readonly description: TranslatedTextJson;
  readonly descriptionIsMarkdown: boolean;
  /** The id of an upload. */
  readonly backgroundImage: string;
  readonly deleteBackgroundImage: true;
}

/** How somebody has rated a proposal. */
export interface ProposalRating {
  readonly profileId: string;
  /** A whole percentage. */
  readonly rating: number;
}

interface InOrg {
  readonly orgId: string;
}
type OneProposal = InOrg & { readonly proposalId: string };
type SomeProposals = InOrg & { readonly proposalIdList: readonly string[] };

const names = { id: 'proposalId', byId: 'proposalById', one: 'proposal', many: 'proposals' } as const;

export const proposalApi = {
  names,
  list: call<InOrg, { readonly proposals: readonly ProposalJson[] }>()({
    url: '/api/v1/proposal/list',
    log: 'Proposal list',
    reasonEnum: reasonEnum('ListProposalReason'),
    payload: ['proposals'],
  }),
  read: call<SomeProposals, { readonly proposalById: ById<ProposalJson> }>()({
    url: '/api/v1/proposal/read',
    log: 'Proposal read',
    reasonEnum: reasonEnum('ReadMultiProposalReason'),
    payload: ['proposalById'],
  }),
  rate: call<OneProposal & { /** A whole percentage. */ readonly rating: number }, { readonly proposal: ProposalJson }>()({
    url: '/api/v1/proposal/rating/update',
    log: 'Update the own proposal rating',
    reasonEnum: reasonEnum('UpdateProposalRatingReason'),
    payload: ['proposal'],
  }),
  /** For organisers. */
  ratings: call<OneProposal, { readonly ratings: readonly ProposalRating[] }>()({
    url: '/api/v1/proposal/rating/list',
    log: 'List ratings for the given proposal',
    reasonEnum: reasonEnum('ListProposalRatingReason'),
    payload: ['ratings'],
  }),
};

/** The calls of organisers, who also see what is not published. */
export const adminProposalApi = {
  names,
  list: call<InOrg, { readonly proposals: readonly AdminProposalJson[] }>()({
    url: '/api/v1/proposal/admin/list',
    log: 'Proposal admin list',
    reasonEnum: reasonEnum('AdminListProposalReason'),
    payload: ['proposals'],
  }),
  read: call<SomeProposals, { readonly proposalById: ById<AdminProposalJson> }>()({
    url: '/api/v1/proposal/admin/read',
    log: 'Proposal admin read',
    reasonEnum: reasonEnum('AdminReadMultiProposalReason'),
    payload: ['proposalById'],
  }),
  update: call<OneProposal & Partial<ProposalFields>, { readonly proposal: AdminProposalJson }>()({
    url: '/api/v1/proposal/admin/update',
    log: 'Update proposal',
    reasonEnum: reasonEnum('AdminUpdateProposalReason'),
    payload: ['proposal'],
  }),
  remove: call<OneProposal>()({
    url: '/api/v1/proposal/admin/delete',
    log: 'Delete proposal',
    reasonEnum: reasonEnum('AdminDeleteProposalReason'),
    doneReasons: ['NOT_FOUND'],
  }),
};
