import { Validators } from '@angular/forms';
import { differing } from '@core/forms/merge';
import type { FormValues, RecordForm, ValuesOf } from '@core/forms/record-form';
import type { OrgVendorId } from '@core/ids/org-ids';
import { LectureLanguage } from '@core/locale/lecture-language.api';
import type { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import type { Period } from '@core/time/period.api';
import { type LectureTypeOption, lectureTypeFields } from '@features/programme/shared/lecture-type/lecture-type';
import {
  type EditedFile,
  emptyParts,
  fromLectureParts,
  type LecturePartCollection,
  partsToJson,
} from '@repositories/lecture-form/edited-parts';
import type { LectureFormModel } from '@repositories/lecture-form/lecture-form.service';
import {
  ChatEngagement,
  LectureEnrollmentMode,
  lectureFields as readLecture,
  LecturePhone,
  LectureVideo,
  VodTime,
} from '@repositories/lecture/lecture-fields';
import type { LectureFields } from '@repositories/lecture/lecture.api';
import { videoJson } from '@repositories/media/video';
import { Course } from '@repositories/organization/course';
import type { SourceOf } from '@repositories/organization/json-fields';
import { LectureLanguageSupport } from '@repositories/organization/organization-model';
import { phoneProvider } from '@repositories/phone/phone-provider';
import { PhoneType } from '@repositories/phone/phone-type';
import type { RoomModel } from '@repositories/room/room.service';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { type CardFields, type Choice, optionsField, ownField, toggle, translatedField } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';

type LectureContent = Omit<SourceOf<typeof readLecture>, 'period'> & { readonly period: Period | null };

/** What the form reads. */
export interface LectureRecord {
  readonly event: EventSource;
  readonly lecture: LectureContent;
  /** In which sessions can be held. */
  readonly languages: readonly Choice<string>[];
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

interface Assets {
  readonly deck?: EditedFile;
  readonly adminDeck?: EditedFile;
  readonly files: readonly EditedFile[];
  readonly isDeckEnabled: boolean;
}

interface Interaction {
  /** Empty for an outside tool without an address, and undefined without such a tool. */
  readonly surveyUrl?: string;
  readonly commentChat: boolean;
  readonly chatEngagement: ChatEngagement;
}

interface VideoCall {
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
}

/** What a new session starts with. */
export function newLecture({ orgId, course }: Pick<EventSource, 'orgId' | 'course'>): LectureContent {
  const fresh = { course: Course.toJson(course), commentChat: true, showAttendeeList: true, orgIsPublic: true };
  return { ...readLecture.source(fresh, orgId), period: null };
}

/** The session with what its speakers propose. */
export function withProposal(lecture: LectureContent, proposal: LectureFormModel): LectureContent {
  return {
    ...lecture,
    nameSource: proposal.name ?? lecture.nameSource,
    descriptionSource: proposal.description ?? lecture.descriptionSource,
    orgTopics: proposal.topics ?? lecture.orgTopics,
    orgCustomData: proposal.customData ?? lecture.orgCustomData,
    backgroundImage: proposal.backgroundImage ?? lecture.backgroundImage,
    partCollection: proposal.partCollection ?? lecture.partCollection,
  };
}

/** For a field of several values, of which an update sends only those that differ. */
const sendDiffering =
  <V>(json: (value: V) => LectureFields) =>
  (value: V, _: FormValues, stored: V): LectureFields =>
    differing(json(stored), json(value));

/** Likewise for the materials of the session. Each field edits some of them. */
const sendMaterials =
  <V extends Partial<LecturePartCollection>>(...names: readonly (keyof ReturnType<typeof partsToJson>)[]) =>
  (value: V, _: FormValues, stored: V): LectureFields => {
    const json = (edited: V) => {
      const all = partsToJson({ ...emptyParts, ...edited });
      return Object.fromEntries(names.map((name) => [name, all[name]]));
    };
    return { partCollection: differing(json(stored), json(value)) } as LectureFields;
  };

const peopleIn = ({ speakers, moderators }: FormValues): LectureFields => ({
  speakers: [...new Set([...(speakers as ReadonlySet<string>), ...(moderators as ReadonlySet<string>)])],
});

/** What organisers edit of a session. The templates of the own fields are the form's. */
export const lectureFields = {
  isPublished: toggle({
    label: '', // the form's head has the switch
    read: ({ lecture }) => lecture.orgIsPublished,
    send: (isPublished) => ({ isPublished }),
  }),

  name: ownField({
    heading: $localize`:@@org_admin.lecture_form.basic:Basic Info`,
    label: '',
    helpBox: 'LECTURE_FORM_BASIC_INFO',
    hasVersions: true,
    required: true,
    read: ({ lecture }) => lecture.nameSource,
    send: (name) => ({ name: name.trim().toJson() }),
  }),
  format: ownField({
    label: '',
    /** The external id. */
    read: ({ lecture }): string | null => lecture.orgFormat ?? null,
    send: (format) => ({ format }),
  }),
  type: ownField({
    label: '',
    read: ({ lecture }): LectureTypeOption => (lecture.speedDate.isEnabled ? 'SPEED_DATE' : Course.toJson(lecture.course)),
    send: (type, { speedDateDuration }, stored) =>
      differing(lectureTypeFields(stored, Number(speedDateDuration)), lectureTypeFields(type, Number(speedDateDuration))) as LectureFields,
  }),
  speedDateDuration: ownField({
    label: '',
    validators: [Validators.required, Validators.min(1)],
    isShown: ({ type }) => type === 'SPEED_DATE',
    read: ({ lecture }) => lecture.speedDate.duration || 5,
    send: (duration, { type }) => lectureTypeFields(type as LectureTypeOption, duration),
  }),
  period: ownField({
    label: '',
    required: true,
    read: ({ lecture }) => lecture.period,
    send: (period) => ({ period: period?.toDateTimeRange().toJson() }),
  }),
  backgroundImage: ownField({
    label: '',
    hasVersions: true,
    read: ({ lecture: { backgroundImage: url } }): UploadedFile => ({ url: url || undefined }),
    // A stored picture is not sent: it stays.
    send: ({ id, url }) => ({ backgroundImage: id ?? (url ? undefined : null) }),
  }),
  roomId: ownField({
    label: '',
    read: ({ lecture }): string | null => lecture.orgRoomId?.roomId ?? null,
    send: (roomId) => ({ roomId }),
  }),
  capacity: ownField({
    label: '',
    validators: [Validators.min(0), Validators.pattern(/^\d*$/)],
    /** Overrides the room's. */
    read: ({ lecture }): number | null => lecture.capacity ?? null,
    send: (capacity) => ({ capacity }),
  }),

  speakers: ownField({
    heading: $localize`:@@org_admin.lecture_form.contributors:Contributors`,
    label: $localize`:@@org_admin.lecture_form.speakers:Speakers`,
    helpBox: 'LECTURE_FORM_CONTRIBUTORS',
    /** Without the moderators. */
    read: ({ lecture }): ReadonlySet<string> => new Set(lecture.speakers.filter((id) => !lecture.moderators.includes(id))),
    send: (_, values) => peopleIn(values),
  }),
  moderators: ownField({
    label: $localize`:@@org_admin.lecture_form.moderators:Moderators`,
    read: ({ lecture }): ReadonlySet<string> => new Set(lecture.moderators),
    send: (moderators, values) => ({ ...peopleIn(values), moderators: [...moderators] }),
  }),
  vendors: ownField({
    label: $localize`:@@org_admin.lecture_form.vendors:Associated partners`,
    read: ({ lecture }): ReadonlySet<OrgVendorId> => lecture.vendorSet,
    send: (vendors) => ({ vendors: [...vendors].map(({ vendorId }) => vendorId) }),
  }),

  description: translatedField({
    heading: $localize`:@@org_admin.lecture_form.information:Information`,
    label: $localize`:@@org_admin.lecture_form.information:Information`,
    helpBox: 'LECTURE_FORM_INFORMATION',
    isLong: true,
    isMarkdown: true,
    hasVersions: true,
    maxlength: 10_000,
    read: ({ lecture }) => lecture.descriptionSource,
    send: (description) => ({ description, descriptionIsMarkdown: true }),
  }),

  /** The functions of `edited-parts` change them. */
  parts: ownField({
    heading: $localize`:@@org_admin.lecture_form.parts:Subsessions`,
    label: '',
    hasVersions: true,
    isShown: (_, { event }) => event.isLecturePartsEnabled,
    read: ({ lecture }) => fromLectureParts(lecture.partCollection),
    send: sendMaterials<LecturePartCollection>('parts'),
  }),

  isHighlight: toggle({
    heading: $localize`:@@org_admin.lecture_form.classification:Classification`,
    label: $localize`:@@org_admin.lecture_form.highlight:Highlight talk`,
    helpBox: 'LECTURE_FORM_CLASSIFICATION',
    isShown: (_, { event }) => event.isHighlightEnabled,
    read: ({ lecture }) => lecture.orgIsHighlight,
    send: (isHighlight) => ({ isHighlight }),
  }),
  tags: optionsField({
    label: $localize`:@@org_admin.lecture_form.tags:Filter tags`,
    choices: ({ event }) => [...event.tagLabels].map(([value, label]) => ({ value, label })),
    isShown: (_, { event }) => event.tagLabels.size > 0,
    read: ({ lecture }) => new Set(lecture.orgTags),
    send: (tags) => ({ tags: [...tags] }),
  }),
  topics: optionsField({
    label: $localize`:@@org_admin.lecture_form.topics:Topics`,
    choices: ({ event }) => [...event.topicLabels].map(([value, label]) => ({ value, label })),
    hasVersions: true,
    read: ({ lecture }) => new Set(lecture.orgTopics),
    send: (topics) => ({ topics: [...topics] }),
  }),

  languages: optionsField({
    heading: $localize`:@@org_admin.lecture_form.languages:Languages`,
    label: $localize`:@@org_admin.lecture_form.spoken:Spoken in`,
    choices: ({ languages }) => languages,
    isSingle: ({ event }) => event.lectureLanguageSupport === LectureLanguageSupport.SINGLE,
    isShown: (_, { event }) => event.lectureLanguageSupport !== LectureLanguageSupport.NONE,
    read: ({ lecture }) => new Set<string>(lecture.orgLanguages),
    send: (languages) => ({ languages: [...languages].map((it) => LectureLanguage.toJson(it as LectureLanguage)) }),
  }),
  languageOther: translatedField({
    label: $localize`:@@org_admin.lecture_form.other_language:Name of the other language`,
    isShown: ({ languages }, { event }) =>
      event.lectureLanguageSupport !== LectureLanguageSupport.NONE && (languages as ReadonlySet<string>).has(LectureLanguage.OTHER),
    read: ({ lecture }) => lecture.orgLanguageOtherSource,
    send: (languageOther) => ({ languageOther }),
  }),

  access: ownField({
    heading: $localize`:@@org_admin.lecture_form.access:Authorization`,
    label: '',
    read: ({ lecture: { enrollment, excludeTicketsSet, isMeetBlocker, showAttendeeList } }) => ({
      /** The kinds of tickets whose holders do not see the session. */
      excludeTickets: excludeTicketsSet as ReadonlySet<string>,
      ...{ enrollment, isMeetBlocker, showAttendeeList },
    }),
    send: sendDiffering(({ enrollment, excludeTickets, ...flags }) => ({
      ...flags,
      enrollment: LectureEnrollmentMode.toJson(enrollment),
      excludeTickets: [...excludeTickets],
    })),
  }),

  assets: ownField({
    heading: $localize`:@@org_admin.lecture_form.assets:Assets`,
    label: '',
    hasVersions: true,
    read: ({ lecture }): Assets => {
      const { deck, adminDeck, files, isDeckEnabled } = fromLectureParts(lecture.partCollection);
      return { deck, adminDeck, files, isDeckEnabled };
    },
    send: sendMaterials<Assets>('deck', 'adminDeck', 'files', 'isDeckEnabled'),
  }),

  interaction: ownField({
    heading: $localize`:@@org_admin.lecture_form.interaction:Interaction`,
    label: '',
    read: ({ lecture: { orgSurveyUrl: surveyUrl, commentChat, chatEngagement } }): Interaction => ({
      ...{ surveyUrl, commentChat, chatEngagement },
    }),
    send: sendDiffering(({ surveyUrl = null as never, commentChat, chatEngagement }) => ({
      ...{ surveyUrl, commentChat },
      chatEngagement: ChatEngagement.toJson(chatEngagement),
    })),
  }),

  video: ownField({
    heading: $localize`:@@org_admin.lecture_form.video:Video/Call`,
    label: '',
    isShown: (_, { event }) => event.videos.isLectureEnabled || event.lectures.isPhoneEnabled,
    read: ({ lecture: { lectureVideo, video, player, phone, phoneType, phoneProvider: provider } }): VideoCall => ({
      ...{ lectureVideo, phone, phoneType },
      video: video?.urlSource ?? TranslatedText.makeEmpty(),
      vodTime: player.vodTime,
      phoneUrl: provider.url,
      connectionId: provider.connectionId,
    }),
    send: sendDiffering(
      ({ lectureVideo, video, vodTime, phone, phoneType, phoneUrl, connectionId }) =>
        ({
          lectureVideo,
          video: videoJson(video.toJson()),
          player: vodTime && { vodTime: VodTime.toJson(vodTime) },
          phone: LecturePhone.toJson(phone),
          phoneType: PhoneType.toJson(phoneType),
          phoneProvider: phoneProvider(phoneType, phoneUrl, connectionId),
        }) as LectureFields,
    ),
  }),

  isPublic: toggle({
    heading: $localize`:@@org_admin.lecture_form.plugin:Plugin`,
    label: $localize`:@@org_admin.lecture_form.is_public:Show session in external website plugin`,
    helpBox: 'LECTURE_FORM_PLUGIN',
    read: ({ lecture }) => lecture.orgIsPublic,
    send: (isPublic) => ({ isPublic }),
  }),

  /** The answers to the organiser's own fields for sessions. */
  answers: ownField({
    heading: $localize`:@@org_admin.lecture_form.custom_data:Custom Data`,
    label: '',
    helpBox: 'LECTURE_FORM_CUSTOM_DATA',
    hasVersions: true,
    isShown: (_, { event }) => event.customFields.filtered('lecture').length > 0,
    read: ({ lecture }) => lecture.orgCustomData,
    send: (answers) => ({ customData: answers.toJson() }),
  }),
  /** The technical requirements. */
  tech: ownField({
    label: '',
    hasVersions: true,
    isShown: (_, { event }) => event.customFields.filtered('tech').length > 0,
    read: ({ lecture }) => lecture.partCollection.customData,
    send: (tech) => ({ partCollection: { customData: tech.toJson() } }) as LectureFields,
  }),
} satisfies CardFields<LectureRecord, LectureFields>;

export type LectureFormValue = ValuesOf<typeof lectureFields>;
export type LectureFormGroup = RecordForm<LectureRecord, LectureFields, typeof lectureFields>['group'];
