import { emptyParts, partsToJson } from '../lecture-form/edited-parts';
import { Course } from '../organization/course';
import type { OrganizationModel } from '../organization/organization.service';
import { TagSelectType } from '../organization/tag-select/tag-select';
import { phoneProvider } from '../phone/phone-provider';
import { PhoneType } from '../phone/phone-type';
import { LectureVideo } from './read-lecture';
import type { LectureFields, NewLecture } from './lecture.api';

/** What holds for a session unless its organisers switch it off. */
export const usualSwitches = { isPublic: true, isMeetBlocker: true, commentChat: true, showAttendeeList: true };

/** The tags that a session of the event begins with. */
export function usualTags({
  tagSelect,
  tagLabels,
}: Pick<OrganizationModel, 'tagSelect'> & { readonly tagLabels: ReadonlyMap<string, unknown> }): readonly string[] {
  const tags = tagSelect.flatMap((it) => (it.selectType === TagSelectType.SINGLE && it.defaultTag ? it.defaultTag : []));
  return tags.filter((tag) => tagLabels.has(tag));
}

export type LectureContent = Omit<LectureFields, 'isPublished' | 'isInviteRequired' | 'moveBackgroundImage'> &
  Pick<NewLecture, 'name' | 'period'>;

/**
 * What `EventLectureService.create` takes: the content that is given, as an update would send it, and the defaults of everything else. All
 * attempts to create the same session share a `progressId`.
 */
export function newLecture(
  { orgId, course }: Pick<OrganizationModel, 'orgId' | 'course'>,
  progressId: string,
  { backgroundImage = null, video, speedDate, player, partCollection, ...given }: LectureContent,
): NewLecture {
  return {
    eventType: 'EventType.LECTURE',
    orgId,
    progressId,
    ...{ course: Course.toJson(course), enrollment: 'FREE', chatEngagement: 'COMMENTS', lectureVideo: LectureVideo.NONE, phone: 'NONE' },
    ...{ format: null, roomId: null, capacity: null, surveyUrl: null, livestreamId: null },
    ...{ topics: [], tags: [], languages: [], speakers: [], moderators: [], vendors: [], excludeTickets: [], customData: [] },
    ...{ description: {}, descriptionIsMarkdown: true, languageOther: {}, isHighlight: false, isBlocker: false, ...usualSwitches },
    price: { amount: null },
    phoneProvider: phoneProvider(PhoneType.JITSI, orgId),
    autoPublish: { mode: 'NEVER', limit: 2 },
    ...given,
    photo: backgroundImage,
    video: video?.urlSource ?? {},
    partCollection: { ...partsToJson(emptyParts), ...partCollection },
    speedDate: { isEnabled: false, duration: 5, ...speedDate },
    player: { vodTime: 'ALWAYS', ...player },
  };
}
