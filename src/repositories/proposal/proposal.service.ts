/*
 * Turns proposal JSON into models for two audiences, participants and organisers, each with its
 * own calls and store entity. Both build on the same helpers: `listed` gives the short projection,
 * and `full` adds the rest for JSON that has a `description`. Other JSON yields a projection but
 * no model. Ratings need care, because participants' JSON has percentages and organisers' has
 * parts of one, while both models use parts of one.
 */
import { inject, Injectable } from '@angular/core';
import { OrgProfileId, OrgProposalId } from '@core/ids/org-ids';
import { TranslatedText } from '@core/locale/translated-text.api';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { FormattedText } from '@core/values/formatted-text';
import { CustomDataCollection } from '../organization/custom-field/custom-data';
import { readOnSwitch } from '../organization/read-on-switch';
import { fileAddress } from '../json-fields';
import { adminProposalApi, type AdminProposalJson, proposalApi, type ProposalJson } from './proposal.api';

/**
 * Turns a change message into the ids it concerns. Both services use it, so one message reloads a
 * proposal in either.
 */
const reloadOn = [
  MessageType.PROPOSAL_CHANGE,
  ({ orgId, proposalIdList }: { readonly orgId: string; readonly proposalIdList: readonly string[] }) =>
    proposalIdList.map((proposalId) => OrgProposalId.make(orgId, proposalId)),
] as const;

/** What participants have proposed for the programme of an event: what is published, and the user's own. */
@Injectable({ providedIn: 'root' })
export class ProposalService extends entityService({
  name: 'proposal',
  id: OrgProposalId,
  api: proposalApi,
  empty: { proposalId: '', profileId: 'nobody', mtime: 0, description: '' },
  // Uses just what list entries have too, so that lists can be shown before any proposal is read
  // in full.
  projection: (json, orgProposalId) => ({
    ...listed(json, orgProposalId),
    author: OrgProfileId.make(orgProposalId.orgId, json.profileId),
  }),
  // The type check on `ownRating` keeps 0 as a rating and makes null or a missing value undefined;
  // 80 becomes 0.8.
  model: (json) =>
    isFull(json)
      ? {
          ...full(json),
          isPublished: json.isPublished ?? false,
          /** The user's own, from 0 to 1. */
          ownRating: typeof json.ownRating === 'number' ? json.ownRating / 100 : undefined,
        }
      : undefined,
  readRequest: (proposalIdList) => ({ proposalIdList }),
  request: () => (orgId) => ({ orgId }),
  // Safe to compare, as `listed` replaces a missing name with ''.
  sort: (a, b) => a.name.localeCompare(b.name),
  isCached: true,
  reloadOn,
}) {
  private readonly http = inject(HttpApiCallService);

  constructor() {
    super();
    readOnSwitch(this, ({ isProposalEnabled }) => isProposalEnabled);
  }

  /** The score is between 0 and 1. */
  rate(id: OrgProposalId, score: number) {
    // The request takes whole percentages, so 0.125 is sent as 13. The last argument below has the
    // same unit, since it is a field of the JSON, which `model` divides by 100.
    const rating = Math.round(100 * score);
    return this.updateBy(proposalApi.rate, id, { rating }, { ownRating: rating });
  }

  /** Who has rated it, and how. Emits once. */
  ratings({ orgId, proposalId }: OrgProposalId) {
    // Goes past the entity store, so the ratings are asked for on each subscription and not kept
    // here.
    return this.http.post(proposalApi.ratings, { orgId, proposalId });
  }
}

/** All proposals of an event, for its organisers. */
@Injectable({ providedIn: 'root' })
export class AdminProposalService extends entityService({
  name: 'proposal',
  id: OrgProposalId,
  api: adminProposalApi,
  empty: { proposalId: '', accountId: 'nobody', mtime: 0, isPublished: false, description: '' },
  projection: (json, orgProposalId) => ({ ...listed(json, orgProposalId), accountId: json.accountId, isPublished: json.isPublished }),
  // Organisers' ratings are parts of one already and must not be divided again. Without `rating`,
  // a score of 0.6 becomes a rating of 0.6 with an undefined count. The author may be missing
  // here, unlike the account, hence 'nobody'.
  model: (json, { orgId }) =>
    isFull(json)
      ? {
          ...full(json),
          author: OrgProfileId.make(orgId, json.profileId ?? 'nobody'),
          /** That of all who have rated it, from 0 to 1; undefined before anybody has. */
          rating: json.rating ?? (json.score ? { score: json.score, count: undefined } : undefined),
          ownRating: json.ownRating ?? undefined,
          nameSource: TranslatedText.fromJson(json.nameSource ?? {}),
          descriptionSource: TranslatedText.fromJson(json.descriptionSource ?? {}),
        }
      : undefined,
  readRequest: (proposalIdList) => ({ proposalIdList }),
  request: () => (orgId) => ({ orgId }),
  sort: (a, b) => a.name.localeCompare(b.name),
  reloadOn,
}) {}

export type ProposalProjection = ModelOf<ProposalService, 'projection'>;
export type ProposalModel = ModelOf<ProposalService>;
export type AdminProposalModel = ModelOf<AdminProposalService>;

type Json = ProposalJson | AdminProposalJson;

/**
 * An empty topic becomes undefined like a missing one, so callers have one case to check.
 */
function listed({ name, topic }: Json, orgProposalId: OrgProposalId) {
  return { orgProposalId, name: name ?? '', topic: topic || undefined };
}

function isFull(json: Json): boolean {
  return 'description' in json;
}

/**
 * Fills gaps with defaults: not completed, and a creation time of 1970 when `ctime` is missing.
 */
function full({ description, descriptionHtml, isCompleted, ctime, backgroundImage, customData }: Json) {
  return {
    description: FormattedText.fromPerson(description, descriptionHtml),
    isCompleted: isCompleted ?? false,
    ctime: new Date(ctime ?? 0),
    backgroundImage: fileAddress(backgroundImage),
    /** The answers to the questions of the event's form; `customFields` of the event has these. */
    customData: CustomDataCollection.fromJson(customData),
  };
}
