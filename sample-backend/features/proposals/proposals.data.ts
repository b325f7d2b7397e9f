/*
 * Describes a proposal as stored and builds the first ones from proposalRows. Name, description
 * and the combined rating are not stored; proposal-access.ts works them out from the sources and
 * the single ratings for each reply.
 */
import { DAY } from '../../../src/core/time/time-units';
import type { AdminProposalJson } from '../../../src/repositories/proposal/proposal.api';
import type { EntityRecord } from '../../records/entities';
import { coverUrl } from '../../world/pictures/covers';
import { topics } from '../../world/words';
import { proposalRows } from './proposals.rows';

/** A proposal as it is kept. */
export interface Proposal extends Omit<EntityRecord<AdminProposalJson>, 'name' | 'description' | 'rating' | 'ownRating'> {
  /**
   * When false, descriptionSource holds HTML and is sent without rendering.
   */
  readonly descriptionIsMarkdown: boolean;
  /** What was uploaded for the fields of the form. */
  readonly files: readonly { readonly customId: string; readonly fileId: string; readonly filename: string }[];
  /** Whole percentages, by account. */
  readonly ratings: Readonly<Record<string, number>>;
}

export function makeProposals(now: number): readonly Proposal[] {
  // The position i goes into the choice of cover, so the order of the rows matters.
  return Object.entries(proposalRows).map(
    ([id, { age, author, topic, name, text, poster, hasPicture, stars = {}, isWaiting = false }], i) => {
      // Counted back from now: an age of 64 gives a time 64 days earlier, which also serves as
      // mtime.
      const ctime = now - age * DAY;
      // Stars become percentages at 20 each, so 3 stars are stored as 60 and 5 as 100. A waiting
      // row starts unpublished.
      return {
        ...{ id, orgId: 'expo', proposalId: id, mtime: ctime, ctime, accountId: author, topic },
        ...{ isPublished: !isWaiting, isCompleted: true, descriptionIsMarkdown: true, nameSource: name, descriptionSource: text },
        backgroundImage: hasPicture ? coverUrl(topics.find((it) => it.id === topic)?.scene ?? 'town', i) : null,
        files: poster ? [{ customId: 'poster', fileId: poster.id, filename: poster.name }] : [],
        ratings: Object.fromEntries(Object.entries(stars).map(([account, count]) => [account, 20 * count])),
      };
    },
  );
}
