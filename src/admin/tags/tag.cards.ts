import { inject } from '@angular/core';
import { numberText } from '@core/locale/number-text';
import type { TranslatedText } from '@core/locale/translated-text.api';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { firstValueFrom } from 'rxjs';
import { type LabelEntry, labelEntries, labelListField, labelsOf } from '../card/label-entry';
import { optionsField, settingsCard, type SettingsCard } from '../card/settings-card';
import type { EventSource } from '../frame/console-page';

type TagField = 'tagLabels' | 'topicLabels' | 'subjectLabels' | 'badgeLabels' | 'ticketLabels';

/** The tags of one kind. An update sends all of them: what is missing is deleted. */
function tagCard(field: TagField, card: Pick<SettingsCard, 'title' | 'help' | 'helpBox'>): SettingsCard {
  const stored = (event: EventSource): ReadonlyMap<string, TranslatedText> => event[`${field}Source`];
  return settingsCard({
    ...card,
    fields: {
      tags: labelListField({
        label: card.title,
        read: (event) => labelEntries([...stored(event).keys()], stored(event)),
        send: (tags) => ({ [field]: labelsOf(tags) }),
      }),
    },
    save: () => {
      const [organizations, lectures, deletion] = [inject(OrganizationService), inject(EventLectureService), inject(DeletionService)];
      const lossOf = async (orgId: string, tags: readonly LabelEntry[]) => {
        const event = await firstValueFrom(organizations.organizationSource(orgId, false));
        const removed = event?.isNormal() ? [...stored(event).keys()].filter((it) => !tags.some(({ tag }) => tag === it)) : [];
        if (!removed.length) return '';
        if (field !== 'tagLabels' && field !== 'topicLabels')
          return $localize`:@@org_admin.tags.loss_unknown:Those who have a tag that you have removed will lose it.`;
        const sessions = await completeOrLatest(lectures.list(orgId, true), ({ isLoading }) => !isLoading);
        const tagsOf = (it: LectureModel) => (field === 'tagLabels' ? it.orgTags : it.orgTopics);
        const count = sessions?.array.filter((it) => tagsOf(it).some((tag) => removed.includes(tag))).length;
        return count
          ? $localize`:@@org_admin.tags.loss:Sessions with a tag that you have removed: ${numberText(count)}:count:. Nobody finds them by it any more.`
          : '';
      };
      return (orgId, changes, { tags }) =>
        deletion.saveIfAgreed(
          () => lossOf(orgId, tags as readonly LabelEntry[]),
          () => organizations.update(orgId, changes),
        );
    },
  });
}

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
      isShown: (_, { tagLabels }) => tagLabels.size > 0,
      read: ({ filterConfig }) => new Set(filterConfig.lecture.tag.initial),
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

export const exhibitorTagsCard = tagCard('subjectLabels', {
  title: $localize`:@@org_admin.tags.exhibitors:Exhibitors' fields of work`,
  help: 'SUBJECT_EDITOR',
  helpBox: 'SUBJECT_EDITOR',
});

export const peopleTagsCard = tagCard('badgeLabels', {
  title: $localize`:@@org_admin.tags.people:People tags`,
  help: 'BADGE_EDITOR',
  helpBox: 'BADGE_EDITOR',
});

export const ticketTagsCard = tagCard('ticketLabels', {
  title: $localize`:@@org_admin.tags.tickets:Access by ticket`,
  help: 'TICKET_EDITOR',
  helpBox: 'TICKET_EDITOR',
});
