/*
 * Declares every field that organisers edit of a session: how it is read from the record, when it
 * is shown, and which part of an update it sends. A record goes in through `read`, the form holds
 * the values, and `send` turns a value back into JSON fields, some of them by comparing with the
 * stored value. Fields that depend on each other, such as speakers and moderators or type and
 * duration, take the other's current value from the form. The types of the form's value and group
 * are derived from this one object.
 */
import { Validators } from '@angular/forms';
import { differing } from '@core/forms/merge';
import type { FormValues, RecordForm, ValuesOf } from '@core/forms/record-form';
import type { OrgVendorId } from '@core/ids/org-ids';
import { LectureLanguage } from '@core/locale/lecture-language.api';
import type { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import type { Clock } from '@core/time/clock';
import type { Period } from '@core/time/period.api';
import { lectureTypeFields, type LectureTypeOption } from '@features/programme/shared/lecture-type/lecture-type';
import {
  type EditedFile,
  emptyParts,
  fromLectureParts,
  type LecturePartCollection,
  partsToJson,
} from '@repositories/lecture-form/edited-parts';
import type { FormatModel } from '@repositories/format/format.service';
import type { LectureFormModel } from '@repositories/lecture-form/lecture-form.service';
import {
  ChatEngagement,
  LectureEnrollmentMode,
  LecturePhone,
  LectureVideo,
  readLecture,
  VodTime,
} from '@repositories/lecture/read-lecture';
import type { LectureFields } from '@repositories/lecture/lecture.api';
import { usualSwitches, usualTags } from '@repositories/lecture/new-lecture';
import type { VideoSize } from '@repositories/media/video';
import { videoJson } from '@repositories/media/video-json';
import { Course } from '@repositories/organization/course';
import type { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import type { SourceOf } from '@repositories/json-fields';
import { LectureLanguageSupport } from '@repositories/organization/organization-model';
import { phoneProvider } from '@repositories/phone/phone-provider';
import { PhoneType } from '@repositories/phone/phone-type';
import type { RoomModel } from '@repositories/room/room.service';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { type CardFields, choice, type Choice, optionsField, ownField, toggle, translatedField } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';

/**
 * The period may be null here, as a session that is not saved yet has none.
 */
type LectureContent = Omit<SourceOf<typeof readLecture>, 'period'> & { readonly period: Period | null };

/** What the form reads. */
export interface LectureRecord {
  readonly event: EventSource;
  readonly lecture: LectureContent;
  /** In which sessions can be held. */
  readonly languages: readonly Choice<string>[];
  /** The event charges credits for seats. */
  readonly isCharged?: boolean;
  /** Some room of the event has a stream. */
  readonly hasStreams?: boolean;
  /** How the form writes what somebody else has chosen meanwhile. */
  readonly clock?: Clock;
  /**
   * Rooms and formats serve to put a chosen id into words. While they are absent, the words are an
   * empty text.
   */
  readonly rooms?: readonly RoomModel[];
  readonly hasAllRooms?: boolean;
  readonly formats?: readonly FormatModel[];
}

/** What the segments need to know besides their value. */
export interface LectureFormContext {
  readonly event: EventSource;
  /** Those of the event, the main one first. */
  readonly locales: readonly Locale[];
  readonly rooms: readonly RoomModel[];
  /** Some rooms may be missing, as they are not read yet. */
  readonly hasAllRooms: boolean;
  /** The time that the session has, or begins with. */
  readonly period: Period | null;
  /** The one that is chosen at present. */
  readonly room?: RoomModel;
  /** How people take part, as it is chosen at present. */
  readonly type: LectureTypeOption;
  /** The event's kinds of tickets, in their order. */
  readonly tickets: readonly { readonly key: string; readonly label: string }[];
  /** The speakers' own slides are switched on in the form. */
  readonly isDeckEnabled: boolean;
  /** And so are the technical requirements. */
  readonly isTechEnabled: boolean;
}

/**
 * The materials without the subsessions and the technical requirements, which are fields of their
 * own. Keeping them out means that editing a file here cannot write over a subsession edited
 * elsewhere in the form.
 */
interface Assets {
  readonly deck?: EditedFile;
  readonly adminDeck?: EditedFile;
  readonly files: readonly EditedFile[];
  readonly isDeckEnabled: boolean;
  readonly isCustomDataEnabled: boolean;
}

interface Interaction {
  /** Empty for an outside tool without an address, and undefined without such a tool. */
  readonly surveyUrl?: string;
  readonly commentChat: boolean;
  readonly chatEngagement: ChatEngagement;
}

interface VideoCall {
  /**
   * Not edited. It travels with the value because `send` gets no record, yet has to build the
   * phone provider from it.
   */
  readonly orgId: string;
  readonly lectureVideo: LectureVideo;
  /** The addresses of the session's own video. */
  readonly video: TranslatedText;
  readonly videoSize: VideoSize | undefined;
  /** Undefined for a rule that this version does not know. */
  readonly vodTime?: VodTime;
  readonly phone: LecturePhone;
  readonly phoneType: PhoneType;
  /** Of calls of the kind URL. */
  readonly phoneUrl: string;
  /** The account with the outside provider. */
  readonly connectionId?: string;
}

/** A session that does not exist yet. */
export function unsavedLecture(event: Pick<EventSource, 'orgId' | 'course' | 'tagLabels' | 'tagSelect'>): LectureContent {
  // The stored session names this switch `orgIsPublic`, while an update calls it `isPublic`. It is
  // taken out of the usual switches and put back under the name that the reader is given.
  const { isPublic: orgIsPublic, ...switches } = usualSwitches;
  const json = { course: Course.toJson(event.course), orgTags: usualTags(event), orgIsPublic, ...switches };
  // Going through the same reader as a stored session gives a new one the reader's defaults for
  // all that the JSON leaves out. The null goes last, so that it replaces the period that was
  // read.
  return { ...readLecture.source(json, event.orgId), period: null };
}

/** The session with what its speakers propose. */
export function withLectureProposal(lecture: LectureContent, proposal: LectureFormModel): LectureContent {
  // Only null and undefined fall back to the official content. An empty list of topics in the
  // proposal replaces the official topics, so speakers can propose to remove them all.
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
    // Runs on the stored and the edited value alike, so that both sides of the comparison have the
    // same shape. `emptyParts` supplies what `V` lacks, since `partsToJson` gets a whole
    // collection, and picking the names afterwards keeps this filler out. For the assets, the
    // empty list of subsessions is thus not in the result.
    const json = (edited: V) => {
      const all = partsToJson({ ...emptyParts, ...edited });
      return Object.fromEntries(names.map((name) => [name, all[name]]));
    };
    // Subsessions, assets and technical requirements all send a `partCollection`, each with keys
    // that the others do not use. Keep the names disjoint when adding one, or two fields would
    // write the same key.
    return { partCollection: differing(json(stored), json(value)) };
  };

/**
 * Answers by the id of their question. A file is represented by its name, and other answers by
 * their value. Should an id occur twice, the last answer counts.
 */
const answersIn = (answers: CustomDataCollection) =>
  Object.fromEntries(answers.toJson().map(({ customId, value, filename }) => [customId, filename ?? value]));

/**
 * The stored list of speakers includes the moderators, whereas the form keeps them apart, so they
 * are joined again here. The set removes people who are in both: speakers a and b with moderators
 * b and c give a, b, c.
 */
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
    label: $localize`:@@unconference_lib.schedule_create.name:Title`,
    helpBox: 'LECTURE_FORM_BASIC_INFO',
    helpBlock: {
      title: $localize`:@@org_admin.lecture_form.basic.help:What participants see first`,
      hint: $localize`:@@org_admin.lecture_form.basic.help_text:Title, time and room appear in the programme, and so does the format, with its colour. Participants find the session there once you have published it, with the switch at the top.`,
    },
    hasVersions: true,
    required: true,
    read: ({ lecture }) => lecture.nameSource,
    // Spaces around the title are removed on sending only, so the form itself still holds what was
    // typed.
    send: (name) => ({ name: name.trim().toJson() }),
  }),
  format: ownField({
    label: $localize`:@@lecture_table_lib.lecture_form.format:Format`,
    /** The external id. */
    read: ({ lecture }): string | null => lecture.orgFormat ?? null,
    // A format that is not in the list, or a list that is not there yet, gives an empty text
    // instead of the bare id.
    inWords: (format, { formats }) => formats?.find(({ extId }) => extId === format)?.name ?? '',
    send: (format) => ({ format }),
  }),
  type: ownField({
    label: '',
    // Speed dating wins over the course: while it is enabled, the course is not looked at.
    read: ({ lecture }): LectureTypeOption => (lecture.speedDate.isEnabled ? 'SPEED_DATE' : Course.toJson(lecture.course)),
    // The same duration goes into both sides, so only a change of type makes a difference here.
    // When just the minutes change from 5 to 10, both sides are built with 10, and the change is
    // left to `speedDateDuration`.
    send: (type, { speedDateDuration }, stored) =>
      differing(lectureTypeFields(stored, Number(speedDateDuration)), lectureTypeFields(type, Number(speedDateDuration))),
  }),
  speedDateDuration: ownField({
    label: '',
    validators: [Validators.required, Validators.min(1)],
    // Follows the type chosen in the form at present, not the stored one.
    isShown: ({ type }) => type === 'SPEED_DATE',
    // A stored duration of 0 counts as not set and begins as 5, because the field's minimum is 1.
    // A stored 10 stays 10.
    read: ({ lecture }) => lecture.speedDate.duration || 5,
    // The minutes are sent as part of the fields for the current type, which keeps type and
    // duration consistent when both have changed.
    send: (duration, { type }) => lectureTypeFields(type as LectureTypeOption, duration),
  }),
  period: ownField({
    label: '',
    required: true,
    read: ({ lecture }) => lecture.period,
    inWords: (period, { clock }) => (period && clock ? clock.period(period) : ''),
    send: (period) => ({ period: period?.toTimed().toJson() }),
  }),
  backgroundImage: ownField({
    label: $localize`:@@org_admin.lecture_form.picture:Background picture`,
    hasVersions: true,
    // An empty address becomes undefined, and `send` relies on the combination: an id means a new
    // upload and is sent, neither id nor address means the picture was removed and sends null, and
    // an address without an id means a picture that exists already.
    read: ({ lecture: { backgroundImage: url } }): UploadedFile => ({ url: url || undefined }),
    // A picture that is neither new nor the official one is that of the speakers.
    send: ({ id, url }) => (id || !url ? { backgroundImage: id ?? null } : { moveBackgroundImage: true }),
  }),
  roomId: ownField({
    label: $localize`:@@lecture_table_lib.lecture_form.room:Room`,
    read: ({ lecture }): string | null => lecture.orgRoomId?.roomId ?? null,
    // The form keeps only the `roomId` out of the room's compound id, so the comparison takes the
    // same part.
    inWords: (roomId, { rooms }) => rooms?.find((it) => it.getId().roomId === roomId)?.name ?? '',
    send: (roomId) => ({ roomId }),
  }),
  capacity: ownField({
    label: '',
    validators: [Validators.min(0), Validators.pattern(/^\d*$/)],
    /** Overrides the room's. */
    read: ({ lecture }): number | null => lecture.capacity ?? null,
    // 0 is a limit of its own and is kept by the `??` above, while null stands for no override.
    send: (capacity) => ({ capacity }),
  }),
  isBlocker: toggle({
    label: $localize`:@@org_admin.lecture_form.is_blocker:Show as a break across all rooms`,
    read: ({ lecture }) => lecture.orgIsBlocker,
    send: (isBlocker) => ({ isBlocker }),
  }),

  speakers: ownField({
    heading: $localize`:@@org_admin.lecture_form.contributors:Contributors`,
    label: $localize`:@@org_admin.lecture_form.speakers:Speakers`,
    helpBox: 'LECTURE_FORM_CONTRIBUTORS',
    /** Without the moderators. */
    read: ({ lecture }): ReadonlySet<string> => new Set(lecture.speakers.filter((id) => !lecture.moderators.includes(id))),
    // The changed value alone is not enough, as the list to send also holds the moderators. Both
    // are therefore taken from the form's values.
    send: (_, values) => peopleIn(values),
  }),
  moderators: ownField({
    label: $localize`:@@org_admin.lecture_form.moderators:Moderators`,
    // Moderators are read whole, and the speakers' field leaves them out, so nobody appears in
    // both when the form opens.
    read: ({ lecture }): ReadonlySet<string> => new Set(lecture.moderators),
    // A change of moderators changes the joined list too. With stored speakers a, b and moderator
    // b, removing b has to send speakers a and no moderators. Sending the moderators alone would
    // leave b behind as a speaker.
    send: (moderators, values) => ({ ...peopleIn(values), moderators: [...moderators] }),
  }),
  vendors: ownField({
    label: $localize`:@@org_admin.lecture_form.vendors:Associated partners`,
    read: ({ lecture }): ReadonlySet<OrgVendorId> => lecture.vendorSet,
    // The form works with compound ids, but the update takes only their `vendorId`.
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
    // Subsessions that exist keep the field visible after the event has switched the feature off,
    // so they can still be edited or removed. Several fields below follow the same pattern of
    // event switch or existing content.
    isShown: (_, { event, lecture }) => event.isLecturePartsEnabled || lecture.partCollection.parts.length > 0,
    // Subsessions are set out by key rather than by position, with their custom data reduced to
    // plain answers.
    content: ({ parts }) =>
      Object.fromEntries(
        parts.map(({ key, speakers, nameSource, descriptionSource, deck, adminDeck, files, customData }) => [
          key,
          { speakers, nameSource, descriptionSource, deck, adminDeck, files, answers: answersIn(customData) },
        ]),
      ),
    // The value is the whole collection, although this field sends nothing but `parts` of it.
    read: ({ lecture }) => fromLectureParts(lecture.partCollection),
    send: sendMaterials<LecturePartCollection>('parts'),
  }),

  isHighlight: toggle({
    heading: $localize`:@@org_admin.lecture_form.classification:Classification`,
    label: $localize`:@@org_admin.lecture_form.highlight:Highlight talk`,
    helpBox: 'LECTURE_FORM_CLASSIFICATION',
    // Depends on the event alone: unlike with topics, a session that is already a highlight does
    // not bring the switch back.
    isShown: (_, { event }) => event.isHighlightEnabled,
    read: ({ lecture }) => lecture.orgIsHighlight,
    send: (isHighlight) => ({ isHighlight }),
  }),
  tags: ownField({
    label: $localize`:@@org_admin.lecture_form.tags:Filter tags`,
    isShown: (_, { event }) => event.tagLabels.size > 0,
    read: ({ lecture }): ReadonlySet<string> => new Set(lecture.orgTags),
    send: (tags) => ({ tags: [...tags] }),
  }),
  topics: optionsField({
    label: $localize`:@@org_admin.lecture_form.topics:Topics`,
    choices: ({ event }) => [...event.topicLabels].map(([value, label]) => ({ value, label })),
    hasVersions: true,
    // The choices come from the event's labels only. If the event has none left, the session's own
    // topics still keep the field on the screen.
    isShown: (_, { event, lecture }) => event.topicLabels.size > 0 || lecture.orgTopics.length > 0,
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
    // The options work with plain strings, so the languages were widened on reading and are cast
    // back here before each becomes JSON.
    send: (languages) => ({ languages: [...languages].map((it) => LectureLanguage.toJson(it as LectureLanguage)) }),
  }),
  languageOther: translatedField({
    label: $localize`:@@org_admin.lecture_form.other_language:Name of the other language`,
    // Looks at the languages ticked in the form, so the name can be entered as soon as OTHER is
    // chosen. An event without language support hides it even if the session has OTHER stored.
    isShown: ({ languages }, { event }) =>
      event.lectureLanguageSupport !== LectureLanguageSupport.NONE && (languages as ReadonlySet<string>).has(LectureLanguage.OTHER),
    read: ({ lecture }) => lecture.orgLanguageOtherSource,
    send: (languageOther) => ({ languageOther }),
  }),

  /** The kinds of tickets whose holders do not see the session. */
  excludeTickets: ownField({
    heading: $localize`:@@org_admin.lecture_form.access:Authorization`,
    label: '',
    helpBox: 'LECTURE_FORM_AUTH',
    helpBlock: {
      title: $localize`:@@org_admin.lecture_form.access.help:Who can come`,
      hint: $localize`:@@org_admin.lecture_form.access.help_text:Most sessions are open to everybody in the event, and need no changes here.`,
    },
    isShown: (_, { event }) => !event.tickets.isEmpty(),
    read: ({ lecture }): ReadonlySet<string> => lecture.excludeTicketsSet,
    send: (tickets) => ({ excludeTickets: [...tickets] }),
  }),
  /** Only said. */
  isInviteRequired: ownField({
    label: $localize`:@@org_admin.lecture_form.invite_required:Only people with a personal invitation see this session.`,
    isShown: (_, { lecture }) => lecture.isInviteRequired,
    read: ({ lecture }) => lecture.isInviteRequired,
    // Contributes nothing to an update, as the field is there to be read.
    send: () => ({}),
  }),
  enrollment: choice({
    label: $localize`:@@org_admin.lecture_form.enrollment:Who may participate`,
    choices: [
      { value: LectureEnrollmentMode.FREE, label: $localize`:@@org_admin.lecture_form.enrollment.free:Everybody who wants to` },
      {
        value: LectureEnrollmentMode.ASSIGNED,
        label: $localize`:@@org_admin.lecture_form.enrollment.assigned:Only people the organisers choose`,
      },
      {
        value: LectureEnrollmentMode.VISIBLE_IF_ASSIGNED,
        label: $localize`:@@org_admin.lecture_form.enrollment.hidden:Only people the organisers choose; hidden from everyone else`,
      },
      {
        value: LectureEnrollmentMode.SPEAKER_KICK,
        label: $localize`:@@org_admin.lecture_form.enrollment.kick:Everybody, but speakers can reject people`,
      },
    ],
    // A mode other than FREE stays visible without the event's switch. Otherwise organisers could
    // not see why people are kept out, nor set it back.
    isShown: (_, { event, lecture }) => event.lectures.isCustomEnrollmentEnabled || lecture.enrollment !== LectureEnrollmentMode.FREE,
    read: ({ lecture }) => lecture.enrollment,
    send: (enrollment) => ({ enrollment: LectureEnrollmentMode.toJson(enrollment) }),
  }),
  isFree: toggle({
    label: $localize`:@@org_admin.lecture_form.is_free:Participation costs no credits`,
    isShown: (_, { isCharged }) => !!isCharged,
    // Exactly 0 means free. A missing amount or any other price reads as off. Switching on and off
    // again sends null rather than an earlier amount.
    read: ({ lecture }) => lecture.price.amount === 0,
    /** Otherwise the event's price holds. */
    send: (isFree) => ({ price: { amount: isFree ? 0 : null } }),
  }),
  isMeetBlocker: toggle({
    label: $localize`:@@org_admin.lecture_form.is_meet_blocker:Participants cannot book meetings during this session`,
    isShown: (_, { event }) => event.isSpotEnabled || event.isPhoneSpotEnabled,
    read: ({ lecture }) => lecture.isMeetBlocker,
    send: (isMeetBlocker) => ({ isMeetBlocker }),
  }),
  showAttendeeList: toggle({
    label: $localize`:@@org_admin.lecture_form.show_attendee_list:Everybody sees who participates`,
    // If hiding is not offered by the event, the switch still appears for a session whose list is
    // already hidden, so that it can be shown again.
    isShown: (_, { event, lecture }) => event.lectures.isAttendeeListHideable || !lecture.showAttendeeList,
    read: ({ lecture }) => lecture.showAttendeeList,
    send: (showAttendeeList) => ({ showAttendeeList }),
  }),

  assets: ownField({
    heading: $localize`:@@org_admin.lecture_form.assets:Assets`,
    label: '',
    helpBox: 'LECTURE_FORM_ASSETS',
    hasVersions: true,
    // Copies just the five properties of `Assets`, since the collection also holds subsessions and
    // answers that other fields edit.
    read: ({ lecture }): Assets => {
      const { deck, adminDeck, files, isDeckEnabled, isCustomDataEnabled } = fromLectureParts(lecture.partCollection);
      return { deck, adminDeck, files, isDeckEnabled, isCustomDataEnabled };
    },
    send: sendMaterials<Assets>('deck', 'adminDeck', 'files', 'isDeckEnabled', 'isCustomDataEnabled'),
  }),

  interaction: ownField({
    heading: $localize`:@@org_admin.lecture_form.interaction:Interaction`,
    label: '',
    helpBox: 'LECTURE_FORM_INTERACTION',
    helpBlock: {
      title: $localize`:@@org_admin.lecture_form.interaction.help:How the audience takes part`,
      hint: $localize`:@@org_admin.lecture_form.interaction.help_text:A session has either a chat or an external tool, never both. Tell your speakers which it is, so that they can look there for questions.`,
    },
    // Compared with undefined on purpose of the empty text: '' is a tool without an address, and a
    // check for truth would hide the field for it.
    isShown: (_, { event, lecture }) => event.lectures.isChatEnabled || event.isLectureSurveyEnabled || lecture.orgSurveyUrl !== undefined,
    // Undefined means no tool here, but `send` turns it into null, so that removing one is an
    // explicit value in the update. Changing from a tool to the chat sends a null `surveyUrl` and
    // a true `commentChat`, and leaves out an unchanged `chatEngagement`.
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
    helpBox: 'LECTURE_FORM_VIDEO_CALL',
    // Besides the event's switches, a room with a stream is reason enough, and so is a session set
    // to the room's stream even when no such room is known.
    isShown: (_, { event, lecture, hasStreams }) =>
      event.videos.isLectureEnabled || event.lectures.isPhoneEnabled || !!hasStreams || lecture.lectureVideo === LectureVideo.ROOM_STREAM,
    // Flattens video, player and phone provider into one value, and `send` nests them again. A
    // session without a video gets empty addresses to edit. An unknown `vodTime` stays undefined
    // on both sides of the comparison, so it is not overwritten unless somebody picks a rule.
    read: ({ event: { orgId }, lecture: { lectureVideo, video, player, phone, phoneType, phoneProvider: provider } }): VideoCall => ({
      ...{ orgId, lectureVideo, phone, phoneType },
      video: video?.urlSource ?? TranslatedText.makeEmpty(),
      videoSize: video?.size,
      vodTime: player.vodTime,
      phoneUrl: provider.url,
      connectionId: provider.connectionId,
    }),
    send: sendDiffering(({ orgId, lectureVideo, video, videoSize, vodTime, phone, phoneType, phoneUrl, connectionId }) => ({
      lectureVideo,
      video: videoJson(video.toJson(), videoSize),
      player: vodTime && { vodTime: VodTime.toJson(vodTime) },
      phone: LecturePhone.toJson(phone),
      phoneType: PhoneType.toJson(phoneType),
      phoneProvider: phoneProvider(phoneType, orgId, phoneUrl, connectionId),
    })),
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
    content: answersIn,
    read: ({ lecture }) => lecture.orgCustomData,
    // All answers go out together, not only those that differ.
    send: (answers) => ({ customData: answers.toJson() }),
  }),
  /** The technical requirements, if speakers are asked for them, or have named some. */
  tech: ownField({
    label: '',
    hasVersions: true,
    // The event has to define technical fields in either case. Beyond that, the switch is read
    // from the form, so turning it on under the assets shows this field at once, while the answers
    // that keep it visible are those of the record and not the ones being typed.
    isShown: ({ assets }, { event, lecture: { partCollection } }) =>
      event.customFields.filtered('tech').length > 0 &&
      ((assets as Assets).isCustomDataEnabled || partCollection.customData.toJson().length > 0),
    content: answersIn,
    read: ({ lecture }) => lecture.partCollection.customData,
    // Nested like the other materials, but with `customData` as its only key, which neither
    // subsessions nor assets send.
    send: (tech) => ({ partCollection: { customData: tech.toJson() } }),
  }),
} satisfies CardFields<LectureRecord, LectureFields>;

/**
 * Derived from what each `read` returns, so changing a return type there changes the value that
 * the subforms have to handle.
 */
export type LectureFormValue = ValuesOf<typeof lectureFields>;
export type LectureFormGroup = RecordForm<LectureRecord, LectureFields, typeof lectureFields>['group'];
