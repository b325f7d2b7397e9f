/*
 * Describes the settings cards for the sessions of an event as data: each field says how it is
 * read from the event and which partial update it sends. Where the event and the update differ in
 * names or nesting, read and send are the only place that joins them, so they have to be changed
 * together. The card with the main switch also tells which sessions or participants lose something
 * when a switch goes off. For that, the field names double as keys of a table of predicates over
 * sessions.
 */
import { inject } from '@angular/core';
import type { FormValues } from '@core/forms/record-form';
import type { FlagSet } from '@core/values/flag-set';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import { isDiscussion, LecturePhone } from '@repositories/lecture/read-lecture';
import { HandoutVisibility } from '@repositories/organization/lecture-config';
import { ProgramDisplay } from '@repositories/organization/program-display';
import { LectureLanguageSupport } from '@repositories/organization/organization-model';
import { choice, ownField, settingsCard, toggle, translatedField } from '../card/settings-card';
import { FeatureLossesService } from '../options/feature-losses.service';
import { handoutHint } from './form/assets/upload-slots';

/**
 * Gets the values of the form, so fields follow the main switch there; a missing value counts as
 * off.
 */
const isShown = ({ isEnabled }: FormValues) => !!isEnabled;

/** Which sessions have what a switch offers. Discussions keep their chats and calls. */
const inSessions: Readonly<Record<string, (lecture: LectureModel) => boolean>> = {
  // The keys have to equal the field names in lecturesCard, because losses hands them to isOff and
  // labelOf. They are plain strings here, so the compiler does not notice when a field is renamed
  // on one side only.
  isLectureSurveyEnabled: ({ orgSurveyUrl }) => !!orgSurveyUrl,
  // A discussion with a chat is left out, since it loses nothing when the switch goes off. The
  // same holds for calls below.
  isLectureChatEnabled: (lecture) => lecture.commentChat && !isDiscussion(lecture),
  isPhoneEnabled: (lecture) => lecture.phone !== LecturePhone.NONE && !isDiscussion(lecture),
  isSpeedDateEnabled: ({ speedDate }) => speedDate.isEnabled,
};

/** The views of the programme that participants have. */
export const programDisplaysCard = settingsCard({
  title: $localize`:@@org_admin.lectures.displays:Programme views`,
  fields: {
    displays: ownField({
      label: $localize`:@@org_admin.lectures.displays:Programme views`,
      validators: [({ value }) => (value?.isEmpty() ? { noneSelected: true } : null)],
      // The validator above refuses an empty set, so at least one view stays selected. A missing
      // value passes it.
      read: ({ lectures }) => lectures.programDisplaySet,
      // Read as a set from programDisplaySet, but sent as a list of JSON values under
      // programDisplay.
      send: (displays: FlagSet<ProgramDisplay>) => ({
        lectures: { programDisplay: displays.toArray().map((it) => ProgramDisplay.toJson(it)) },
      }),
    }),
  },
});

/**
 * Every field except isEnabled has isShown, so the rest of the card depends on that first switch.
 */
export const lecturesCard = settingsCard({
  title: $localize`:@@org_admin.menu.lectures:Sessions`,
  fields: {
    isEnabled: toggle({
      label: $localize`:@@org_admin.lectures.enable:The event has a programme of sessions`,
      read: (event) => event.lectures.isEnabled,
      send: (isEnabled) => ({ lectures: { isEnabled } }),
    }),
    lecturesTab: translatedField({
      label: $localize`:@@menu_tab_label:Menu tab label`,
      maxlength: 20,
      isBeside: true,
      isShown,
      // The event keeps the editable text in lecturesTabSource, while the update calls it
      // lecturesTab.
      read: (event) => event.lecturesTabSource,
      send: (lecturesTab) => ({ lecturesTab }),
    }),
    isLectureSurveyEnabled: toggle({
      label: $localize`:@@org_admin.lectures.surveys:External tools`,
      help: 'SESSION_SURVEY_ENABLED_TOGGLE',
      helpBox: 'SESSION_SURVEY_ENABLED_TOGGLE',
      isShown,
      // This flag lies on the event itself and not in its lectures, in reading as in sending;
      // parts and files do the same.
      read: (event) => event.isLectureSurveyEnabled,
      send: (isLectureSurveyEnabled) => ({ isLectureSurveyEnabled }),
    }),
    isLectureChatEnabled: toggle({
      label: $localize`:@@org_admin.lectures.chats:Chats`,
      // The first argument holds the form's values, the second the event. The note thus appears as
      // soon as chats are off in the form, but only if the event has phoneUnconference enabled.
      hint: ({ isLectureChatEnabled }, { lectures }) =>
        !isLectureChatEnabled && lectures.phoneUnconference.isEnabled
          ? $localize`:@@org_admin.lectures.chats_of_discussions:Discussions still have a chat, beside their video call.`
          : '',
      help: 'SESSION_CHAT_ENABLED_TOGGLE',
      helpBox: 'SESSION_CHAT_ENABLED_TOGGLE',
      isShown,
      // The field is called isLectureChatEnabled, the setting lectures.isChatEnabled. The table
      // inSessions uses the name of the field.
      read: (event) => event.lectures.isChatEnabled,
      send: (isChatEnabled) => ({ lectures: { isChatEnabled } }),
    }),
    isAttendeeListHideable: toggle({
      label: $localize`:@@org_admin.lectures.hideable_attendees:Sessions can hide who participates`,
      isShown,
      read: (event) => event.lectures.isAttendeeListHideable,
      send: (isAttendeeListHideable) => ({ lectures: { isAttendeeListHideable } }),
    }),
    isLecturePartsEnabled: toggle({
      label: $localize`:@@org_admin.lectures.parts:Subsessions with their own speakers`,
      help: 'SESSION_PARTS_ENABLED_TOGGLE',
      helpBox: 'SESSION_PARTS_ENABLED_TOGGLE',
      isShown,
      read: (event) => event.isLecturePartsEnabled,
      send: (isLecturePartsEnabled) => ({ isLecturePartsEnabled }),
    }),
    isLectureFilesEnabled: toggle({
      label: $localize`:@@org_admin.lectures.files:Files`,
      help: 'SESSION_FILES_ENABLED_TOGGLE',
      helpBox: 'SESSION_FILES_ENABLED_TOGGLE',
      isShown,
      read: (event) => event.isLectureFilesEnabled,
      send: (isLectureFilesEnabled) => ({ isLectureFilesEnabled }),
    }),
    isCustomEnrollmentEnabled: toggle({
      label: $localize`:@@org_admin.lectures.custom_enrollment:Sessions can set who may participate`,
      isShown,
      read: (event) => event.lectures.isCustomEnrollmentEnabled,
      send: (isCustomEnrollmentEnabled) => ({ lectures: { isCustomEnrollmentEnabled } }),
    }),
    isPhoneEnabled: toggle({
      label: $localize`:@@org_admin.lectures.video_calls:Video calls`,
      isShown,
      // The video form reads the same flag: while it is off, a session with a stored call shows
      // its video choice instead, and the stored call remains.
      read: (event) => event.lectures.isPhoneEnabled,
      send: (isPhoneEnabled) => ({ lectures: { isPhoneEnabled } }),
    }),
    isSpeedDateEnabled: toggle({
      label: $localize`:@@org_admin.lectures.speed_dates:Speed dates`,
      isShown,
      read: (event) => event.lectures.isSpeedDateEnabled,
      send: (isSpeedDateEnabled) => ({ lectures: { isSpeedDateEnabled } }),
    }),
  },
  // In two steps, because inject works only in an injection context: the outer function fetches
  // the service there, and the inner one can be called later, outside of it.
  losses: () => {
    const losses = inject(FeatureLossesService);
    return ({ from: { orgId }, isOff, labelOf }) => {
      // Without the programme everything below is gone as well, so this single loss for
      // participants replaces those of the single switches.
      if (isOff('isEnabled')) return [losses.ofParticipants(orgId, [$localize`:@@screens.program:Programme`])];
      // Gives one entry for each key of inSessions, with an empty text for a switch that is not
      // going off. If only isPhoneEnabled goes off, the third of four entries has the loss and the
      // others are empty.
      return Object.entries(inSessions).map(([name, has]) => (isOff(name) ? losses.ofSessions(orgId, has, labelOf(name)) : ''));
    };
  },
});

/**
 * None of these fields has isShown, so they do not depend on the main switch in lecturesCard.
 */
export const lectureFeatureCard = settingsCard({
  title: $localize`:@@org_admin.lectures.details:What sessions show`,
  fields: {
    isHighlightEnabled: toggle({
      label: $localize`:@@org_admin.lectures.highlights:Highlights`,
      help: 'GENERAL_EVENT_HIGHLIGHT_TALKS',
      helpBox: 'GENERAL_EVENT_HIGHLIGHT_TALKS',
      read: (event) => event.isHighlightEnabled,
      send: (isHighlightEnabled) => ({ isHighlightEnabled }),
    }),
    isHandoutVisibilityAlways: toggle({
      label: $localize`:@@org_admin.lectures.early_handouts:Handouts before the session`,
      // Follows the switch in the form, so the hint changes together with it.
      hint: ({ isHandoutVisibilityAlways }) => handoutHint(!!isHandoutVisibilityAlways),
      help: 'GENERAL_EVENT_LECTURE_HANDOUT_VISIBILITY',
      helpBox: 'GENERAL_EVENT_LECTURE_HANDOUT_VISIBILITY',
      // A setting with named values, edited as a switch: whatever is not ALWAYS reads as off.
      read: ({ lectures }) => lectures.handoutVisibility === HandoutVisibility.ALWAYS,
      // Off is sent as 'ON_START', so saving a changed switch writes one of exactly two values.
      send: (isAlways) => ({ lectures: { handoutVisibility: isAlways ? 'ALWAYS' : 'ON_START' } }),
    }),
    lectureLanguageSupport: choice({
      label: $localize`:@@org_admin.lectures.languages:Session languages`,
      choices: [
        { value: LectureLanguageSupport.NONE, label: $localize`:@@lecture-language-support-none:Disable support` },
        { value: LectureLanguageSupport.SINGLE, label: $localize`:@@lecture-language-support-single:Sessions have single language` },
        { value: LectureLanguageSupport.MULTI, label: $localize`:@@lecture-language-support-multi:Sessions have multiple languages` },
      ],
      help: 'GENERAL_EVENT_TALK_LANGUAGES',
      helpBox: 'GENERAL_EVENT_TALK_LANGUAGES',
      read: (event) => event.lectureLanguageSupport,
      // The choices hold values of LectureLanguageSupport, which toJson turns into the form that
      // the update takes.
      send: (support) => ({ lectureLanguageSupport: LectureLanguageSupport.toJson(support) }),
    }),
  },
});

/** When the deadlines of speakers have passed, and what they then read. */
export const lectureFilesExpiryCard = settingsCard({
  title: $localize`:@@org_admin.lectures.deadlines:Deadlines for speakers`,
  fields: {
    isFilesExpired: toggle({
      label: $localize`:@@org_admin.lectures.files_expired:Speakers can no longer hand in files`,
      // Read from lectureParts.isFilesExpired, but sent at the top level as isLectureFilesExpired.
      read: ({ lectureParts }) => lectureParts.isFilesExpired,
      send: (isLectureFilesExpired) => ({ isLectureFilesExpired }),
    }),
    filesExpiredMessage: translatedField({
      label: $localize`:@@org_admin.lectures.expired_message:Message to speakers after the deadline`,
      isLong: true,
      isBeside: true,
      read: ({ lectureParts }) => lectureParts.filesExpiredMessageSource,
      // The message follows the same pattern as its switch: the name in the update has the prefix
      // lecture, and lectureParts is left out.
      send: (lectureFilesExpiredMessage) => ({ lectureFilesExpiredMessage }),
    }),
    isTechRequirementsExpired: toggle({
      label: $localize`:@@org_admin.lectures.tech_requirements_expired:Speakers can no longer change their technical requirements`,
      read: ({ lectureParts }) => lectureParts.isTechRequirementsExpired,
      // Here the name stays the same, and only the nesting in lectureParts is dropped.
      send: (isTechRequirementsExpired) => ({ isTechRequirementsExpired }),
    }),
    techRequirementsExpiredMessage: translatedField({
      label: $localize`:@@org_admin.lectures.expired_message:Message to speakers after the deadline`,
      hint: $localize`:@@org_admin.lectures.expired_note:Organisers can still change everything after the deadlines.`,
      isLong: true,
      isBeside: true,
      // Both messages use the same label with the same id, so one translation serves both; a
      // change of the text has to be made in both places.
      read: ({ lectureParts }) => lectureParts.techRequirementsExpiredMessageSource,
      send: (techRequirementsExpiredMessage) => ({ techRequirementsExpiredMessage }),
    }),
  },
});
