/*
 * Defines the cards for five kinds of tags, which differ in the event field they edit and in their
 * texts. tagCard builds the common part: it reads the labels from the event, sends them back as
 * one list and prepares the warnings about tags that are being removed. The card for session tags
 * takes that result and adds a second field for the tags ticked at the beginning. TagCardComponent
 * shows such a card and relies on the field key tags.
 */
import { inject } from '@angular/core';
import type { TranslatedText } from '@core/locale/translated-text.api';
import { wholeList } from '@core/store/whole-list';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { deletedTags, labelEntries, labelListField, labelsOf } from '../card/label-entry';
import { lossOf } from '../card/loss-of';
import { optionsField, settingsCard, type SettingsCard } from '../card/settings-card';
import type { EventSource } from '../frame/console-page';

/**
 * These names are used twice: as the key of an update, and with Source added as the property of
 * the event that holds the texts by language. A new name needs both.
 */
type TagField = 'tagLabels' | 'topicLabels' | 'subjectLabels' | 'badgeLabels' | 'ticketLabels';

/** The tags of one kind. An update sends all of them: what is missing is deleted. */
function tagCard(field: TagField, card: Pick<SettingsCard, 'title' | 'help' | 'helpBox'>): SettingsCard {
  const stored = (event: EventSource): ReadonlyMap<string, TranslatedText> => event[`${field}Source`];
  return settingsCard({
    ...card,
    fields: {
      tags: labelListField({
        label: card.title,
        // The keys are listed separately because they give the entries their order, while the map
        // gives the texts.
        read: (event) => labelEntries([...stored(event).keys()], stored(event)),
        send: (tags) => ({ [field]: labelsOf(tags) }),
      }),
    },
    // inject works while this outer function is called, in an injection context. The function it
    // returns may run later, when injecting would throw, so the service is fetched beforehand.
    losses: () => {
      const lectures = inject(EventLectureService);
      return (change) => {
        const deleted = deletedTags(change, 'tags');
        // Adding or renaming tags takes nothing away from anyone, so without a deleted tag there
        // is no warning, and the sessions are not loaded.
        if (!deleted.length) return [];
        // Sessions can be searched for session tags and topics alone. For the other three kinds
        // the warning is given without a number.
        if (field !== 'tagLabels' && field !== 'topicLabels')
          return [$localize`:@@org_admin.tags.loss_unknown:Those who have a tag that you have removed will lose it.`];
        const tagsOf = (it: LectureModel) => (field === 'tagLabels' ? it.orgTags : it.orgTopics);
        // A session counts once, even if it loses two tags. If the whole list is not available,
        // the count is undefined and not 0, which would claim that no session is concerned.
        const concerned = wholeList(lectures.list(change.from.orgId, true)).then(
          (all) => all?.filter((it) => tagsOf(it).some((tag) => deleted.includes(tag))).length,
        );
        // The count is still a promise here, so the warning is returned at once and its text is
        // made when the number is known.
        return [
          lossOf(
            concerned,
            (count) =>
              $localize`:@@org_admin.tags.loss:Sessions with a tag that you have removed: ${count}:count:. Nobody finds them by it any more.`,
          ),
        ];
      };
    },
  });
}

/**
 * Kept apart so that sessionTagsCard can spread it and its fields. The warnings about removed tags
 * come along with the spread.
 */
const sessionTags = tagCard('tagLabels', {
  title: $localize`:@@org_admin.tags.sessions:Session tags`,
  help: 'TAG_EDITOR',
  helpBox: 'TAG_EDITOR',
});

/** By which participants filter the programme. */
export const sessionTagsCard = settingsCard({
  ...sessionTags,
  fields: {
    ...sessionTags.fields,
    initial: optionsField({
      label: $localize`:@@org_admin.tags.initial:Ticked when the programme opens`,
      choices: ({ tagLabels }) => [...tagLabels].map(([value, label]) => ({ value, label })),
      // Without stored tags there is nothing to tick, so the field stays hidden.
      isShown: (_, { tagLabels }) => tagLabels.size > 0,
      read: ({ filterConfig }) => new Set(filterConfig.lecture.tag.initial),
      // Goes to another part of the event than the labels, so ticking a tag does not touch the
      // list of tags.
      send: (initial) => ({ filterConfig: { lecture: { tag: { initial: [...initial] } } } }),
    }),
  },
});

/** From which speakers choose. */
export const topicsCard = tagCard('topicLabels', {
  title: $localize`:@@org_admin.tags.topics:Topics for speakers`,
  help: 'TOPIC_EDITOR',
  helpBox: 'TOPIC_EDITOR',
});

/**
 * The labels that the page of exhibitors edits directly, in contrast to the sets there that are
 * replaced by files.
 */
export const exhibitorTagsCard = tagCard('subjectLabels', {
  title: $localize`:@@org_admin.tags.exhibitors:Exhibitors' fields of work`,
  help: 'SUBJECT_EDITOR',
  helpBox: 'SUBJECT_EDITOR',
});

/**
 * Removing one of these gives the general warning, as people are not counted.
 */
export const peopleTagsCard = tagCard('badgeLabels', {
  title: $localize`:@@org_admin.tags.people:People tags`,
  help: 'BADGE_EDITOR',
  helpBox: 'BADGE_EDITOR',
});

/**
 * Built like the others, from the ticket labels, and also with the warning that gives no number.
 */
export const ticketTagsCard = tagCard('ticketLabels', {
  title: $localize`:@@org_admin.tags.tickets:Access by ticket`,
  help: 'TICKET_EDITOR',
  helpBox: 'TICKET_EDITOR',
});
