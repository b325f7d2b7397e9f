/*
 * Describes the table of proposals: its row key, its first order and its columns. Rows can be
 * short entries or whole records, so the rating column tells a rating that is not there yet from
 * one that does not exist.
 */
import type { AdminProposalModel } from '@repositories/proposal/proposal.service';
import type { AdminTable } from '../table/admin-table';
import { averageStars } from '../table/average-stars';

/**
 * The form of a proposal takes its labels from here too, so a column and its field carry the same
 * words.
 */
export const proposalLabels = {
  name: $localize`:@@org_admin.rooms.name:Name`,
  published: $localize`:@@org_admin.ticket_category.published:Published`,
  topic: $localize`:@@org_admin.proposals.topic:Topic`,
};

/** `topicLabels` are the event's. */
export function proposalsTable(topicLabels: ReadonlyMap<string, string>): AdminTable<AdminProposalModel> {
  // Serves as the value and as the filter's label, so both agree. A topic that the event has no
  // label for appears under its key.
  const topicOf = ({ topic = '' }: AdminProposalModel) => topicLabels.get(topic) ?? topic;
  // Takes `nameSource` as the sign of a whole record. Without it, an absent rating is unknown.
  // With it, nobody has rated.
  const isWhole = ({ nameSource }: Partial<AdminProposalModel>) => !!nameSource;
  return {
    key: 'PROPOSAL',
    rowId: ({ orgProposalId }) => orgProposalId.proposalId,
    // Those that wait for the organisers come first.
    order: [{ field: 'isPublished', dir: 'asc' }],
    columns: [
      { id: 'name', title: proposalLabels.name, width: 420, isTitle: true, value: ({ name }) => name, filter: { kind: 'TEXT' } },
      { id: 'topic', title: proposalLabels.topic, width: 220, value: topicOf, filter: { kind: 'LABEL', label: topicOf } },
      {
        id: 'isPublished',
        title: proposalLabels.published,
        width: 140,
        value: ({ isPublished }) => isPublished,
        filter: { kind: 'YES_NO' },
      },
      {
        ...{ id: 'rating', title: $localize`:@@org_admin.proposals.rating:Rating`, width: 140, align: 'end' },
        // The column's value is the bare score, while `text` below turns the whole rating into
        // what is displayed.
        value: ({ rating }) => rating?.score,
        isKnown: isWhole,
        text: ({ rating }) => (rating ? averageStars(rating) : ''),
      },
    ],
  };
}
