/*
 * Decides who may see a proposal and builds the two JSON forms in which it leaves the backend.
 * Handlers for participants pass through isListed or visibleProposal before showProposal;
 * showToOrganisers checks no rights itself, so its caller must have done so. Both forms share
 * contentOf, and both cut the result short for lists.
 */
import type { AdminProposalJson, ProposalJson } from '../../../src/repositories/proposal/proposal.api';
import { averageRating } from '../../records/average-rating';
import { recordIn } from '../../records/entities';
import { renderMarkdown } from '../../records/markdown';
import { present } from '../../records/present';
import { type Caller, refuse } from '../../server/protocol';
import { mayEnter, profileIdOf, rightsOf } from '../../records/event-access';
import type { Proposal } from './proposals.data';

/**
 * A caller without an account owns nothing, since a missing accountId ends the comparison early.
 */
const isOwn = ({ claims }: Caller, { accountId }: Proposal) => !!claims?.accountId && claims.accountId === accountId;

/** Participants and visitors read what is published; authors also their own. */
export function isListed(caller: Caller, proposal: Proposal): boolean {
  return proposal.isPublished || isOwn(caller, proposal);
}

/**
 * Refuses by throwing, so a caller can use the result at once.
 */
export function visibleProposal(caller: Caller, orgId: string, proposalId: string): Proposal {
  const proposal = recordIn(caller.world.proposal, orgId, proposalId);
  // Stands before the exception for organisers, so a missing event or one with proposals switched
  // off shuts them out too.
  if (!mayEnter(caller, orgId) || !caller.world.event.get(orgId)?.isProposalEnabled) throw refuse('FORBIDDEN');
  if (!isListed(caller, proposal) && !rightsOf(caller, orgId).isOrganiser) throw refuse('FORBIDDEN');
  return proposal;
}

/** As participants get it: in lists without its text, and never with the ratings of others. */
export function showProposal(caller: Caller, proposal: Proposal, isWhole: boolean): ProposalJson {
  const { proposalId, accountId, mtime, topic, ratings } = proposal;
  // The name is taken out because lists need it as well; the rest of the content is added only to
  // the whole form.
  const { name, ...content } = contentOf(caller, proposal, false);
  const listed = { proposalId, profileId: profileIdOf(accountId), mtime, name, topic };
  if (!isWhole) return listed;
  // Without a rating of their own callers get null, while a rating of 0 stays 0.
  return { ...listed, ...content, isPublished: proposal.isPublished, ownRating: ratings[caller.claims?.accountId ?? ''] ?? null };
}

export function showToOrganisers(caller: Caller, proposal: Proposal, isWhole: boolean): AdminProposalJson {
  const { proposalId, accountId, mtime, topic, isPublished, ratings } = proposal;
  const { name, ...content } = contentOf(caller, proposal, true);
  const listed = { proposalId, accountId, mtime, name, topic, isPublished };
  if (!isWhole) return listed;
  // Compared with undefined further down, so that a rating of 0 is not mistaken for none.
  const own = ratings[caller.account.id];
  // Ratings are kept as percentages but go out here as parts of one: 80 becomes 0.8. showProposal
  // leaves them as 80.
  return {
    ...listed,
    ...content,
    profileId: profileIdOf(accountId),
    rating: averageRating(Object.values(ratings).map((it) => it / 100)) ?? null,
    ownRating: own === undefined ? null : own / 100,
  };
}

/**
 * The stored sources go through present, which yields name and description; anything else it
 * returns is passed on in sources.
 */
function contentOf(caller: Caller, { descriptionIsMarkdown, ...proposal }: Proposal, source: boolean) {
  const { orgId, nameSource, descriptionSource, ctime, isCompleted, backgroundImage, files } = proposal;
  const {
    name,
    description = '',
    ...sources
  } = present<{ readonly name?: string; readonly description?: string }>(
    { nameSource, descriptionSource } as object,
    caller,
    source,
    orgId,
  );
  // Markdown goes out both as written and rendered. Other text is already HTML, so description is
  // null and the text itself becomes descriptionHtml. The fileId is left out of customData; files
  // are asked for by customId.
  return {
    ...sources,
    ...{ name, ctime, isCompleted, backgroundImage },
    description: descriptionIsMarkdown ? description : null,
    descriptionHtml: descriptionIsMarkdown ? renderMarkdown(description) : description,
    customData: files.map(({ customId, filename }) => ({ customId, filename })),
  };
}
