import type { OrgVendorId } from '@core/ids/org-ids';
import { LectureLanguage } from '@core/locale/lecture-language.api';
import type { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import type { Period } from '@core/time/period.api';
import type { LectureTypeOption } from '@features/programme/shared/lecture-type/lecture-type';
import { lectureTypeFields } from '@features/programme/shared/lecture-type/lecture-type';
import { type EditedFile, fromLectureParts, type LecturePartCollection, partsToJson } from '@repositories/lecture-form/edited-parts';
import type { LectureFormModel } from '@repositories/lecture-form/lecture-form.service';
import {
  ChatEngagement,
  LectureEnrollmentMode,
  lectureFields,
  LecturePhone,
  LectureVideo,
  VodTime,
} from '@repositories/lecture/lecture-fields';
import type { LectureFields } from '@repositories/lecture/lecture.api';
import { Course } from '@repositories/organization/course';
import { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import type { SourceOf } from '@repositories/organization/json-fields';
import { phoneProvider } from '@repositories/phone/phone-provider';
import { PhoneType } from '@repositories/phone/phone-type';
import type { RoomModel } from '@repositories/room/room.service';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { differing } from '../../card/stored-values';
import type { EventSource } from '../../frame/console-page';

/** What organisers edit of a session, by the segments of its form. */
export interface LectureFormValue {
  readonly isPublished: boolean;
  readonly basic: {
    readonly name: TranslatedText;
    /** The external id. */
    readonly format: string | null;
    readonly type: LectureTypeOption;
    /** Of a speed date, in minutes. */
    readonly speedDateDuration: number;
    readonly period: Period | null;
    readonly backgroundImage: UploadedFile;
    readonly roomId: string | null;
    /** Overrides the room's. */
    readonly capacity: number | null;
  };
  readonly contributors: {
    /** Profile ids, without those of the moderators. */
    readonly speakers: ReadonlySet<string>;
    readonly moderators: ReadonlySet<string>;
    readonly vendors: ReadonlySet<OrgVendorId>;
  };
  readonly information: { readonly description: TranslatedText };
  readonly classification: {
    readonly isHighlight: boolean;
    readonly tags: ReadonlySet<string>;
    readonly topics: ReadonlySet<string>;
  };
  readonly languages: { readonly languages: ReadonlySet<LectureLanguage>; readonly languageOther: TranslatedText };
  /** Only its `parts` are edited here and saved. The functions of `edited-parts` change them. */
  readonly parts: LecturePartCollection;
  readonly access: {
    readonly enrollment: LectureEnrollmentMode;
    /** The kinds of tickets whose holders do not see the session. */
    readonly excludeTickets: ReadonlySet<string>;
    readonly isMeetBlocker: boolean;
    readonly showAttendeeList: boolean;
  };
  readonly assets: {
    readonly deck?: EditedFile;
    readonly adminDeck?: EditedFile;
    readonly files: readonly EditedFile[];
    readonly isDeckEnabled: boolean;
  };
  readonly interaction: {
    /** Empty for an outside tool without an address, and undefined without such a tool. */
    readonly surveyUrl?: string;
    readonly commentChat: boolean;
    readonly chatEngagement: ChatEngagement;
  };
  readonly video: {
    readonly lectureVideo: LectureVideo;
    /** The addresses of the session's own video. */
    readonly video: TranslatedText;
    /** Undefined for a rule that this version does not know. */
    readonly vodTime?: VodTime;
    readonly phone: LecturePhone;
    readonly phoneType: PhoneType;
    /** Of calls of the kind URL. */
    readonly phoneUrl: string;
    /** The account with the outside provider. */
    readonly connectionId?: string;
  };
  readonly plugin: { readonly isPublic: boolean };
  readonly customData: {
    /** The answers to the organiser's own fields for sessions. */
    readonly lecture: CustomDataCollection;
    /** The technical requirements. */
    readonly tech: CustomDataCollection;
  };
}

/** What the segments need to know besides their value. */
export interface LectureFormContext {
  readonly event: EventSource;
  /** Those of the event, the main one first. */
  readonly locales: readonly Locale[];
  readonly rooms: readonly RoomModel[];
  /** The one that is chosen at present. */
  readonly room?: RoomModel;
  /** The event's kinds of tickets, in their order. */
  readonly tickets: readonly { readonly key: string; readonly label: string }[];
  /** The speakers' own slides are switched on in the form. */
  readonly isDeckEnabled: boolean;
}

type LectureContent = SourceOf<typeof lectureFields>;

/** What the form starts with for a session that does not exist yet. */
export function newValue({ orgId, course }: Pick<EventSource, 'orgId' | 'course'>): LectureFormValue {
  const fresh = { course: Course.toJson(course), commentChat: true, showAttendeeList: true, orgIsPublic: true };
  const value = initialValue(lectureFields.source(fresh, orgId));
  return { ...value, basic: { ...value.basic, period: null } };
}

/** What the form shows of a stored session. A `revision` is the speakers' edit, where that is to be shown. */
export function initialValue(lecture: LectureContent, revision?: LectureFormModel): LectureFormValue {
  const { speakers, moderators, speedDate, backgroundImage, phoneProvider: provider, video } = lecture;
  const partCollection = revision?.partCollection ?? lecture.partCollection;
  const parts = fromLectureParts(partCollection);
  const { deck, adminDeck, files, isDeckEnabled } = parts;
  const picture = revision?.backgroundImage ?? backgroundImage;
  return {
    isPublished: lecture.orgIsPublished,
    basic: {
      name: revision?.name ?? lecture.nameSource,
      format: lecture.orgFormat ?? null,
      type: speedDate.isEnabled ? 'SPEED_DATE' : Course.toJson(lecture.course),
      speedDateDuration: speedDate.duration || 5,
      period: lecture.period,
      backgroundImage: picture ? { url: picture } : {},
      roomId: lecture.orgRoomId?.roomId ?? null,
      capacity: lecture.capacity ?? null,
    },
    contributors: {
      speakers: new Set(speakers.filter((id) => !moderators.includes(id))),
      moderators: new Set(moderators),
      vendors: lecture.vendorSet,
    },
    information: { description: revision?.description ?? lecture.descriptionSource },
    classification: {
      isHighlight: lecture.orgIsHighlight,
      tags: new Set(lecture.orgTags),
      topics: new Set(revision?.topics ?? lecture.orgTopics),
    },
    languages: { languages: new Set(lecture.orgLanguages), languageOther: lecture.orgLanguageOtherSource },
    parts,
    access: {
      enrollment: lecture.enrollment,
      excludeTickets: lecture.excludeTicketsSet,
      isMeetBlocker: lecture.isMeetBlocker,
      showAttendeeList: lecture.showAttendeeList,
    },
    assets: { deck, adminDeck, files, isDeckEnabled },
    interaction: { surveyUrl: lecture.orgSurveyUrl, commentChat: lecture.commentChat, chatEngagement: lecture.chatEngagement },
    video: {
      lectureVideo: lecture.lectureVideo,
      video: video?.urlSource ?? TranslatedText.makeEmpty(),
      vodTime: lecture.player.vodTime,
      phone: lecture.phone,
      phoneType: lecture.phoneType,
      phoneUrl: provider.url,
      connectionId: provider.connectionId,
    },
    plugin: { isPublic: lecture.orgIsPublic },
    customData: { lecture: revision?.customData ?? lecture.orgCustomData, tech: partCollection.customData },
  };
}

/** What an update sends: only what differs from the stored session, also within its materials. */
export function changesOf(initial: LectureFormValue, value: LectureFormValue): LectureFields {
  const [{ partCollection: storedParts, ...stored }, { partCollection, ...fields }] = [fieldsOf(initial), fieldsOf(value)];
  const changes = differing(stored, fields);
  const materials = differing(storedParts, partCollection);
  return {
    ...changes,
    ...('description' in changes && { descriptionIsMarkdown: true }),
    ...(Object.keys(materials).length && { partCollection: materials }),
  } as LectureFields;
}

function fieldsOf({
  isPublished,
  basic,
  contributors,
  information,
  classification,
  languages,
  parts,
  access,
  assets,
  interaction,
  video,
  plugin,
  customData,
}: LectureFormValue) {
  const { name, format, type, speedDateDuration, period, backgroundImage, roomId, capacity } = basic;
  const [url] = Object.values(video.video.toJson());
  return {
    isPublished,
    name: name.trim().toJson(),
    format,
    ...lectureTypeFields(type, speedDateDuration),
    period: period?.toDateTimeRange().toJson(),
    // A stored picture is not sent: it stays.
    backgroundImage: backgroundImage.id ?? (backgroundImage.url ? undefined : null),
    roomId,
    capacity,
    speakers: [...new Set([...contributors.speakers, ...contributors.moderators])],
    moderators: [...contributors.moderators],
    vendors: [...contributors.vendors].map(({ vendorId }) => vendorId),
    description: information.description.toJson(),
    isHighlight: classification.isHighlight,
    tags: [...classification.tags],
    topics: [...classification.topics],
    languages: [...languages.languages].map((it) => LectureLanguage.toJson(it)),
    languageOther: languages.languageOther.toJson(),
    enrollment: LectureEnrollmentMode.toJson(access.enrollment),
    excludeTickets: [...access.excludeTickets],
    isMeetBlocker: access.isMeetBlocker,
    showAttendeeList: access.showAttendeeList,
    surveyUrl: interaction.surveyUrl ?? null,
    commentChat: interaction.commentChat,
    chatEngagement: ChatEngagement.toJson(interaction.chatEngagement),
    lectureVideo: video.lectureVideo,
    video: url ? { kind: 'EMBED', url, urlSource: video.video.toJson() } : null,
    player: video.vodTime && { vodTime: VodTime.toJson(video.vodTime) },
    phone: LecturePhone.toJson(video.phone),
    phoneType: PhoneType.toJson(video.phoneType),
    phoneProvider: phoneProvider(video.phoneType, video.phoneUrl, video.connectionId),
    isPublic: plugin.isPublic,
    customData: customData.lecture.toJson(),
    partCollection: partsToJson({ ...parts, ...assets, customData: customData.tech }),
  };
}
