import { ChatId } from '@core/ids/chat-id';
import type { OrgAnonConfigId, OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import type { Locale } from '@core/locale/locale.api';
import type { ReferenceDate } from '@core/time/reference-date';
import { MINUTE } from '@core/time/time-units';
import type { FormattedText } from '@core/values/formatted-text';
import { engagementTexts } from '@features/chat/shared/conversation/engagement-texts';
import { type LinkedVendorView, linkedVendorView } from '@features/exhibitors/shared/small-card/vendor-small-card-view';
import type { KeywordTag } from '@features/participants/shared/matching/keyword-tag';
import { type WaitingRoomView, waitingRoomView } from '@features/speed-date/shared/waiting-room-view';
import type { JoinButton } from '@features/unconference/shared/join-button';
import type { LectureCheckInCount } from '@repositories/enrollment/lecture-check-in.service';
import type { AttendeeList } from '@repositories/enrollment/lecture-attendee-list.service';
import { LectureCreationMode } from '@repositories/format/format.api';
import { LectureAutoPublishMode } from '@repositories/format/lecture-create-config';
import { constrainedCourse, isDiscussion, LectureVideo } from '@repositories/lecture/read-lecture';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import { portfolioConfig } from '@repositories/media/media-config';
import type { Portfolio } from '@repositories/media/media-gallery';
import type { MediaItem } from '@repositories/media/media-list';
import type { EmbeddedVideo } from '@repositories/media/video';
import type { OrgAccessPermissions } from '@repositories/org-access/org-access-permissions.service';
import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { Course } from '@repositories/organization/course';
import { HandoutVisibility, type LectureConfig, SpeakerSortOrder } from '@repositories/organization/lecture-config';
import type { VendorRole } from '@repositories/organization/vendor-role';
import type { ProgramData, ProgramItem } from '@repositories/program/lecture-program-data.service';
import type { VendorProjection } from '@repositories/vendor/vendor.service';
import type { DayArchView } from '@ui-kit/day-arch/day-arch';
import {
  isRunning,
  type LectureFormatView,
  type LectureRoomView,
  makeLectureCardView,
  type RoomClickEvent,
} from '../shared/card/lecture-card-view';
import type { LectureActionEvent } from '../shared/participation/lecture-action-event';
import { type LectureEnrollmentView, type SurveyView, surveyView } from '../shared/participation/lecture-enrollment-view';
import {
  makeSpeakerRoleList,
  sortSpeakerItems,
  type SpeakerClickEvent,
  type SpeakerItem,
  type SpeakerRoleSection,
} from '../shared/speakers/speaker-items';
import type { LectureDatesService, LectureDateStat } from './lecture-dates.service';
import { lectureVideo, translatedVideo } from './lecture-video';

/** `CARD` wraps the events that the session's card emits too. */
export type LectureDetailEvent =
  | { readonly type: 'CARD'; readonly action: LectureActionEvent | RoomClickEvent }
  | SpeakerClickEvent
  | { readonly type: 'VENDOR_CLICK'; readonly orgVendorId: OrgVendorId; readonly vendorRole: VendorRole }
  | { readonly type: 'VIDEO_LANGUAGE_SELECT'; readonly locale: Locale }
  | { readonly type: 'RATE_SPEAKERS' | 'SPEED_DATE_CLICK'; readonly orgEventId: OrgEventId }
  | { readonly type: 'SET_FAVORITE'; readonly orgEventId: OrgEventId; readonly isFavorite: boolean };

export interface LectureDetailView {
  readonly orgEventId: OrgEventId;
  readonly name: string;
  readonly cover?: string;
  /** The way into a speed date. It takes the place of the video and the cover. */
  readonly speedDate?: WaitingRoomView;
  /** The video that can be watched now. It takes the place of the cover. */
  readonly video?: LectureVideoView;
  readonly isLive: boolean;
  readonly isCancelled: boolean;
  readonly isFavorite: boolean;
  /** Set while a session that a participant has proposed is not confirmed. */
  readonly proposal?: { readonly missingAttendees?: number };
  /** The user may let people in. */
  readonly canCheckIn: boolean;
  readonly day: DayArchView;
  readonly isOnSite: boolean;
  readonly isOnline: boolean;
  readonly format?: LectureFormatView;
  readonly tags: readonly string[];
  readonly stats: LectureStatsView;
  /** Absent until the user's seat is known. */
  readonly enrollment?: LectureEnrollmentView;
  /** What stands on the way into the call that `enrollment` offers. Undefined until it is known. */
  readonly joinButton?: Pick<JoinButton, 'label' | 'isEnabled'>;
  /** The survey that shows in a frame beside the session. Any other opens by a button of `enrollment`. */
  readonly survey?: SurveyView;
  /** The chat of the session's audience. A session with a survey has none. */
  readonly chatId?: ChatId;
  /** The same while nobody can write there. The user may have begun to. */
  readonly closedChatId?: ChatId;
  /** What that chat is for. */
  readonly chatLabel: string;
  readonly isSpeakerRatingLive: boolean;
  readonly showAttendeesTab: boolean;
  readonly languages: string;
  /** Those that are also among the user's own come first. */
  readonly topics: readonly KeywordTag[];
  readonly description: FormattedText;
  readonly parts: readonly LecturePartView[];
  readonly handout?: LectureHandoutView;
  readonly speakerRoleList: readonly SpeakerRoleSection[];
  readonly vendors: readonly LinkedVendorView[];
}

export interface LectureVideoView {
  /** The languages to choose from. */
  readonly available: readonly Locale[];
  readonly selected: Locale;
}

/** The slides of a session and its parts. */
export interface LectureHandoutView {
  readonly portfolio: Portfolio;
  /** Set for a visitor, who has to register before a download. */
  readonly orgAnonConfigId?: OrgAnonConfigId;
}

export interface LectureStatsView {
  readonly dates: readonly LectureDateStat[];
  readonly isLive: boolean;
  readonly room?: LectureRoomView;
  readonly checkIns?: { readonly text: string; readonly isOverCapacity: boolean };
}

export interface LecturePartView {
  readonly partId: string;
  readonly name: string;
  readonly speakers: readonly SpeakerItem[];
  readonly description: FormattedText;
}

/** How long before a session its chat opens. */
const CHAT_GRACE = 3 * MINUTE;

/** The data loaded for a session's page, in addition to the programme's shared data. */
export interface LectureDetails {
  readonly profiles: readonly (OrgProfileProjection | undefined)[];
  readonly vendors: readonly (VendorProjection | undefined)[];
  readonly checkIns?: LectureCheckInCount;
  /** Of a session that is not confirmed. */
  readonly attendees?: AttendeeList;
  readonly isFavorite?: boolean;
  readonly roomStream?: EmbeddedVideo;
  readonly languages: string;
  /** The language in which the user wants to hear the session. */
  readonly videoLocale: Locale;
  readonly joinButton?: LectureDetailView['joinButton'];
  /** How this device can show the survey, if at all. */
  readonly surveyIn?: 'FRAME' | 'LINK';
}

export function makeLectureDetailView(
  item: ProgramItem,
  data: ProgramData,
  details: LectureDetails,
  dates: LectureDatesService,
): LectureDetailView {
  const { lecture } = item;
  const { org, referenceDate, ownProfile, orgAccessPermissions: access } = data;
  const surveyIn = org.isLectureSurveyEnabled ? details.surveyIn : undefined;
  const card = makeLectureCardView(item, data, { hideSurveyButton: surveyIn !== 'LINK' });
  const isLive = isRunning(lecture, referenceDate);
  const hasBegun = !card.isCancelled && !referenceDate.isFuture(lecture.period.start);
  const course = constrainedCourse(lecture, org.course);
  const speakers = sortSpeakerItems(org.lectures.speakerSortOrder, lecture, details.profiles);
  const ownProfileId = ownProfile && ownProfile.profileId;
  const isUser = access?.isAnonymous === false;
  /** A visitor who cannot register either. */
  const isOnlooker = !!access?.isAnonymous && !access.isRegistrationEnabled;
  const isSpeedDate = org.lectures.isSpeedDateEnabled && lecture.speedDate.isEnabled && !card.isCancelled;
  const hasWaitingRoom = isSpeedDate && !!ownProfileId && !referenceDate.isPast(lecture.period.end);
  const isVideoOff = lecture.lectureVideo === LectureVideo.LECTURE_VOD && !org.videos.isLectureEnabled;
  const video = hasWaitingRoom || isVideoOff ? undefined : lectureVideo(lecture, details.roomStream, referenceDate);
  const hasChat = org.lectures.isChatEnabled && lecture.commentChat && !lecture.orgSurveyUrl;
  const isChatOpen = hasChat && referenceDate.isAfterStartGrace(lecture.period.start, CHAT_GRACE);
  const chatId = isUser ? ChatId.fromOrgEventId(card.orgEventId) : undefined;

  return {
    orgEventId: card.orgEventId,
    name: card.name,
    cover: lecture.backgroundImage ?? lecture.photo,
    speedDate: hasWaitingRoom ? waitingRoomView(lecture, referenceDate) : undefined,
    video: video && translatedVideo(video, details.videoLocale),
    isLive,
    isCancelled: card.isCancelled,
    isFavorite: !!details.isFavorite,
    proposal: card.isCancelled || referenceDate.isPast(lecture.period.end) ? undefined : proposalView(item, details.attendees),
    canCheckIn: org.iAmAdmin,
    day: dates.day(data.clock.dayOf(lecture.period), data.today),
    isOnSite: course !== Course.ONLINE,
    isOnline: course !== Course.ON_PREMISE,
    format: card.format,
    tags: labelsOf(lecture.orgTags, org.tagLabels),
    stats: {
      dates: dates.lines(lecture.period, data.clock.timezone, org.timezone),
      isLive,
      room: card.room,
      checkIns: course === Course.ONLINE ? undefined : details.checkIns && checkInStat(details.checkIns),
    },
    enrollment: item.enrollment || !data.program.isLoading ? card.enrollment : undefined,
    joinButton: details.joinButton,
    survey: surveyIn === 'FRAME' ? surveyView(lecture, referenceDate) : undefined,
    chatId: isChatOpen ? chatId : undefined,
    closedChatId: hasChat || isDiscussion(lecture) ? undefined : chatId, // that of a discussion is beside its call
    chatLabel: engagementTexts[lecture.chatEngagement].title,
    isSpeakerRatingLive:
      org.isSpeakerRatingEnabled && !isOnlooker && hasBegun && speakers.some((it) => it.orgProfileId.profileId !== ownProfileId),
    showAttendeesTab: isUser && (lecture.showAttendeeList || lecture.iAmSpeaker || org.iAmAdmin),
    languages: details.languages,
    topics: topicTags(lecture.orgTopics, org.topicLabels, ownProfile ? ownProfile.topics : []),
    description: lecture.description,
    parts: partViews(lecture, details.profiles),
    handout: isOnlooker ? undefined : handoutView(lecture, org.lectures, referenceDate, access),
    speakerRoleList: makeSpeakerRoleList(speakers),
    vendors: details.vendors.flatMap((vendor) => (vendor?.isNormal() ? linkedVendorView(vendor, org) : [])),
  };
}

/** Skips keys without a label: the organisers have deleted those. */
function labelsOf(keys: readonly string[], labels: ReadonlyMap<string, string>): readonly string[] {
  return keys.flatMap((key) => labels.get(key) ?? []);
}

function proposalView({ lecture, format }: ProgramItem, attendees?: AttendeeList): LectureDetailView['proposal'] {
  if (lecture.orgIsPublished || format?.lectureCreationMode !== LectureCreationMode.UNCONFERENCE) return undefined;
  // The backend may keep the number that the proposer has chosen to itself.
  const { mode, limit } = lecture.autoPublish ?? format.lectureCreateConfig.autoPublish;
  const isKnown =
    mode === LectureAutoPublishMode.ATTENDEES_ORG_ADMIN || (mode === LectureAutoPublishMode.ATTENDEES_CREATOR && lecture.autoPublish);
  if (!isKnown || !attendees || attendees.isStatusInitial || attendees.status === 'ERROR') return {};
  return { missingAttendees: Math.max(0, limit - attendees.localCount - attendees.remoteCount) };
}

function topicTags(keys: readonly string[], labels: ReadonlyMap<string, string>, own: readonly string[]): readonly KeywordTag[] {
  return keys
    .map((keyword) => ({ keyword, label: labels.get(keyword) ?? '', isMatch: own.includes(keyword) }))
    .filter(({ label }) => label)
    .sort((a, b) => Number(b.isMatch) - Number(a.isMatch) || a.label.localeCompare(b.label));
}

function checkInStat({ checkIns, capacity }: LectureCheckInCount): LectureStatsView['checkIns'] {
  return { text: capacity ? `${checkIns} / ${capacity}` : `${checkIns}`, isOverCapacity: !!capacity && checkIns > capacity };
}

function partViews({ partCollection, speakerRoles }: LectureModel, profiles: LectureDetails['profiles']): readonly LecturePartView[] {
  return partCollection.parts
    .filter(({ name }) => name)
    .map(({ partId, name, description, speakers }) => ({
      partId,
      name,
      description,
      speakers: sortSpeakerItems(SpeakerSortOrder.MANUAL, { speakers, speakerRoles }, profiles),
    }));
}

function handoutView(
  { orgEventId: { orgId }, name, period, partCollection }: LectureModel,
  { handoutVisibility }: LectureConfig,
  now: ReferenceDate,
  access?: OrgAccessPermissions,
): LectureHandoutView | undefined {
  if (handoutVisibility !== HandoutVisibility.ALWAYS && now.isFuture(period.start)) return undefined;
  const items = [{ name, deck: partCollection.deck }, ...partCollection.parts].flatMap(({ name, deck }): MediaItem | [] =>
    deck ? { kind: 'DOCUMENT', state: 'KEEP', fileId: deck.fileId, file: deck, title: name || deck.name } : [],
  );
  if (!items.length) return undefined;
  return { portfolio: { config: portfolioConfig(undefined, orgId), items }, orgAnonConfigId: access?.orgAnonConfigId };
}
