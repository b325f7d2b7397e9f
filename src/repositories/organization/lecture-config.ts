import { FlagSet } from '@core/values/flag-set';
import { MimeType } from '@core/values/mime-type';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { count, flag, html, list, object, oneOf, optionalText, text, texts, translated, type ValueOf } from '../json-fields';
import { ProgramDisplay } from './program-display';

/** Moderators are always listed after the speakers. */
export const SpeakerSortOrder = stringEnum('SpeakerSortOrder', ['ALPHABETIC', 'MANUAL']);
export type SpeakerSortOrder = EnumValue<typeof SpeakerSortOrder>;

/** Handouts show when the lecture has started, or always. */
export const HandoutVisibility = stringEnum('HandoutVisibility', ['ON_START', 'ALWAYS']);
export type HandoutVisibility = EnumValue<typeof HandoutVisibility>;

export const lectureConfig = object(
  {
    isEnabled: flag,
    isSpeedDateEnabled: flag,
    /** Organisers can set for each session who may participate. */
    isCustomEnrollmentEnabled: flag,
    isPhoneEnabled: flag,
    /** Participants may create lectures. */
    isUnconferenceEnabled: flag,
    /** Participants may create video lectures. */
    phoneUnconference: object({ isEnabled: flag, ...translated({ tab: text }) }),
    /** Not offered as filters of the programme. */
    hiddenTags: texts,
    speakerSortOrder: oneOf(SpeakerSortOrder, SpeakerSortOrder.ALPHABETIC),
    isChatEnabled: flag,
    /** Participants may hide themselves in lists of attendees. */
    isAttendeeListHideable: flag,
    handoutVisibility: oneOf(HandoutVisibility, HandoutVisibility.ON_START),
    programDisplay: list(oneOf(ProgramDisplay)),
  },
  ({ hiddenTags, programDisplay }) => ({
    hiddenTagSet: FlagSet.fromArray(hiddenTags),
    programDisplaySet: FlagSet.fromArray(programDisplay),
  }),
  { programDisplay: ['LIST_VIEW'] },
);
export type LectureConfig = ValueOf<typeof lectureConfig>;

export const lectureFilterConfig = object({
  tag: object({ initial: texts, required: texts, selectable: texts }, ({ initial, selectable }) => ({
    /** Selected when the programme opens. */
    isInitial: (tag: string) => initial.includes(tag),
    /** Offered as a filter; without a selection of tags all are. */
    isSelectable: (tag: string) => !selectable.length || selectable.includes(tag),
  })),
  quick: object({
    /** Each button selects all of its tags. */
    buttons: list(object({ ...translated({ label: optionalText }), tags: texts, row: count }, (_, orgId) => ({ orgId }))),
  }),
});

const mimeTypes = list(oneOf(MimeType));

/** What speakers hand in: a slide deck and further files. Organisers upload a deck as well. */
export const lecturePartConfig = object({
  isPartsEnabled: flag,
  isFilesEnabled: flag,
  /** The deadline has passed. */
  isFilesExpired: flag,
  isTechRequirementsExpired: flag,
  deckMimeTypes: mimeTypes,
  adminDeckMimeTypes: mimeTypes,
  filesMimeTypes: mimeTypes,
  ...translated({
    filesExpiredMessage: html,
    techRequirementsExpiredMessage: html,
    deckTitle: text,
    deckDescription: text,
    adminDeckTitle: text,
    adminDeckDescription: text,
    filesTitle: text,
    filesDescription: text,
  }),
});
