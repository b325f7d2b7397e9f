/*
 * Defines the form of a proposal as a table of fields, each with a way in and a way out. `read`
 * takes the start value from a `ProposalRecord`, and `send` turns what was entered into the part
 * of `ProposalFields` that it changes. The event is part of the record because the topics to
 * choose from are its own, not the proposal's.
 */
import type { ProposalFields } from '@repositories/proposal/proposal.api';
import type { AdminProposalModel } from '@repositories/proposal/proposal.service';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { type CardFields, choice, ownField, toggle, translatedField } from '../card/settings-card';
import type { EventSource } from '../frame/console-page';
import { proposalLabels } from './proposals.table';

/** What the form reads. */
export interface ProposalRecord {
  readonly proposal: Pick<
    AdminProposalModel,
    'isPublished' | 'topic' | 'nameSource' | 'description' | 'descriptionSource' | 'backgroundImage'
  >;
  readonly event: Pick<EventSource, 'topics' | 'topicLabels'>;
}

/** What organisers change of a proposal. The template of the picture is the dialog's. */
export const proposalFields: CardFields<ProposalRecord, Partial<ProposalFields>> = {
  isPublished: toggle({
    label: proposalLabels.published,
    hint: $localize`:@@org_admin.proposals.published_hint:Participants can read and rate it.`,
    read: ({ proposal }) => proposal.isPublished,
    send: (isPublished) => ({ isPublished }),
  }),
  topic: choice({
    label: proposalLabels.topic,
    // A topic without a label is offered under its own key, so it can still be chosen.
    choices: ({ event: { topics, topicLabels } }) => [
      { value: null, label: $localize`:@@org_admin.proposals.no_topic:No topic` },
      ...topics.map((topic) => ({ value: topic, label: topicLabels.get(topic) ?? topic })),
    ],
    // Without topics in the event, "No topic" would be the sole choice, so the field is left out.
    isShown: (_, { event }) => event.topics.length > 0,
    // A proposal without a topic must read as `null`, the value of the "No topic" choice.
    // `undefined` is not among the choices.
    read: ({ proposal }): string | null => proposal.topic ?? null,
    send: (topic) => ({ topic }),
  }),
  name: translatedField({
    label: proposalLabels.name,
    required: true,
    maxlength: 1024,
    read: ({ proposal }) => proposal.nameSource,
    send: (name) => ({ name }),
  }),
  description: translatedField({
    label: $localize`:@@feature_libs.agency_lib.org_form.subforms.information.description.label:Description`,
    isLong: true,
    isMarkdown: true,
    maxlength: 10_000,
    read: ({ proposal }) => proposal.descriptionSource,
    // The field edits Markdown, so a description that is not marked as such yet gets the flag
    // along with its new text. One that is Markdown already sends `description` alone.
    send: (description, _, { proposal }) => ({
      description,
      ...(!proposal.description.isMarkdown() && { descriptionIsMarkdown: true }),
    }),
  }),
  backgroundImage: ownField({
    label: $localize`:@@org_admin.proposals.background:Background picture`,
    // The stored picture has a `url` but no `id`. An `id` in `send` therefore means a new upload,
    // and its absence means that the picture was taken away: `{ id: 'a1' }` sends
    // `backgroundImage: 'a1'`, `{}` sends `deleteBackgroundImage: true`.
    read: ({ proposal }): UploadedFile => ({ url: proposal.backgroundImage }),
    send: ({ id }) => (id ? { backgroundImage: id } : { deleteBackgroundImage: true }),
  }),
};
