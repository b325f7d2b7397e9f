/*
 * Defines how organisers enter a format, both for a stored one and for a new one. `formatFields`
 * gives each field a `read` from a `FormatDraft` and a `send` that returns a fragment of the
 * request, and most fragments sit inside `lectureCreateConfig`, where several can come together.
 * `newFormat` is the draft to start from for a new format, and `formatCreation` completes what was
 * entered with the defaults from the same `newConfig`. The offered times depend on three fields at
 * once, which is why `timesOf` is shared by their `send` functions.
 */
import type { FormValues } from '@core/forms/record-form';
import { TranslatedText } from '@core/locale/translated-text.api';
import { type Period, TimedPeriod, type TimedPeriodJson } from '@core/time/period.api';
import { type FormatFields, LectureCreationMode, type NewFormat } from '@repositories/format/format.api';
import { LectureAutoPublishMode, lectureCreateConfig, LectureMaxAttendeesMode } from '@repositories/format/lecture-create-config';
import { Course } from '@repositories/organization/course';
import type { RoomModel } from '@repositories/room/room.service';
import type { EventSource } from '../../frame/console-page';
import { type CardFields, choice, colorField, numberField, ownField, toggle, translatedField } from '../../card/settings-card';
import { creationModes, type FormatSource } from './formats.table';

export type FormatDraft = Pick<FormatSource, 'nameSource' | 'descriptionSource' | 'color' | 'lectureCreationMode' | 'lectureCreateConfig'>;

/** The defaults of a new format. */
const newConfig = {
  course: 'HYBRID',
  timeRanges: [],
  isFixedDuration: false,
  autoPublish: { mode: 'NEVER', limit: 2 },
  maxAttendees: { mode: 'NO_LIMIT', limit: 2, limitCreatorOptions: [] },
  tags: [],
} satisfies FormatFields['lectureCreateConfig'];

/**
 * Has no colour: whoever opens the form for a new format must add one to get a full `FormatDraft`.
 */
export const newFormat: Omit<FormatDraft, 'color'> = {
  nameSource: TranslatedText.makeEmpty(),
  descriptionSource: TranslatedText.makeEmpty(),
  lectureCreationMode: LectureCreationMode.STANDARD,
  lectureCreateConfig: lectureCreateConfig(newConfig, ''),
};

/** What creates a format: also the defaults that its form does not show. */
export function formatCreation({ lectureCreateConfig: entered, ...fields }: Partial<NewFormat>): NewFormat {
  // These two are merged one level deeper than the rest, because a plain spread would replace them
  // whole. Entering `{ mode: 'FIXED', limit: 20 }` for `maxAttendees` gives mode `FIXED`, limit 20
  // and still the default `limitCreatorOptions: []`.
  const { autoPublish, maxAttendees } = newConfig;
  // Later spreads win, so each entered key beats its default. That includes a key that is present
  // with the value `undefined`, so leave a key out to get the default.
  return {
    ...{ name: {}, extId: null, color: null, lectureCreationMode: 'STANDARD' },
    ...fields,
    lectureCreateConfig: {
      ...newConfig,
      ...entered,
      autoPublish: { ...autoPublish, ...entered?.autoPublish },
      maxAttendees: { ...maxAttendees, ...entered?.maxAttendees },
    },
  };
}

const { STANDARD } = LectureCreationMode;
const { ALWAYS, NEVER, ATTENDEES_ORG_ADMIN, ATTENDEES_CREATOR } = LectureAutoPublishMode;
const { NO_LIMIT, FIXED_BY_ROOM, FIXED, FIXED_BY_CREATOR } = LectureMaxAttendeesMode;

/**
 * Every mode other than `STANDARD` counts, so a mode added later belongs to the participants
 * unless this changes.
 */
export const forParticipants = ({ lectureCreationMode }: FormValues) => lectureCreationMode !== STANDARD;
/**
 * Leaves the decision to the browser: whatever it takes for the CSS property `color` passes, a
 * name such as `red` as well as `#2f6fb5`. Where there is no global `CSS`, as in some test
 * environments, it needs a stub.
 */
const isColor = (text: string) => CSS.supports('color', text);

/**
 * What organisers enter about a format. The templates `timeRanges` and `tags` are the page's. `supportEmail` is the address of those who decide
 * whether participants can create sessions in the event.
 */
export function formatFields(
  event: EventSource,
  rooms: readonly RoomModel[],
  supportEmail: string,
): CardFields<FormatDraft, Partial<FormatFields>> {
  // The keys are also the names under which `isShown`, `hint`, `send` and `timesOf` find the
  // entered values. Those lookups are loosely typed, so renaming a key means changing them by
  // hand. `event` and `rooms` are captured here: other rooms or tags need a new call.
  return {
    name: translatedField({
      label: $localize`:@@org_admin.rooms.name:Name`,
      required: true,
      maxlength: 250,
      read: ({ nameSource }) => nameSource,
      send: (name) => ({ name }),
    }),
    description: translatedField({
      label: $localize`:@@org_admin.formats.description:Description`,
      isLong: true,
      read: ({ descriptionSource }) => descriptionSource,
      send: (description) => ({ description }),
    }),
    color: colorField({
      label: $localize`:@@org_admin.formats.color:Colour`,
      validators: [({ value }) => (!value || isColor(value) ? null : { color: true })],
      // No colour is `null` in the record and an empty text in the field. `send` turns it back,
      // and the validator lets the empty text pass.
      read: ({ color }) => color ?? '',
      send: (color) => ({ color: color || null }),
    }),
    lectureCreationMode: choice({
      heading: $localize`:@@org_admin.formats.defaults:Defaults for new sessions`,
      label: $localize`:@@org_admin.formats.creation_mode:Who creates sessions`,
      choices: creationModes,
      // Organisers who create the sessions themselves learn that the fields below do not apply to
      // theirs. With any other mode, the hint depends on whether the event lets participants
      // create sessions at all.
      hint: (values) => {
        if (!forParticipants(values))
          return $localize`:@@org_admin.formats.own_sessions:Room, capacity, length and times are only for sessions that participants create. For yours, you choose them in each session.`;
        // An empty text stands for no hint: the chosen mode already works in this event.
        return event.lectures.isUnconferenceEnabled
          ? ''
          : $localize`:@@org_admin.formats.participants_off:Participants cannot do that in this event yet. Our support team switches it on: ${supportEmail}:email:`;
      },
      helpBox: 'LECTURE_FORMAT_FORM_DEFAULTS',
      read: ({ lectureCreationMode }) => lectureCreationMode,
      // The form holds the enum's value, while the request wants its JSON form. The other enum
      // fields below convert in the same way.
      send: (mode) => ({ lectureCreationMode: LectureCreationMode.toJson(mode) }),
    }),
    course: choice({
      label: $localize`:@@org_admin.formats.course:How people take part`,
      choices: [
        { value: Course.ONLINE, label: $localize`:@@lecture_list_lib.course.online:Online` },
        { value: Course.ON_PREMISE, label: $localize`:@@lecture_list_lib.course.on_premise:On site` },
        { value: Course.HYBRID, label: $localize`:@@lecture_list_lib.course.hybrid:Hybrid` },
      ],
      // Only a hybrid event leaves a choice. In others the stored value stays as it is.
      isShown: () => event.course === Course.HYBRID,
      read: ({ lectureCreateConfig: { course } }) => course,
      send: (course) => ({ lectureCreateConfig: { course: Course.toJson(course) } }),
    }),
    room: choice({
      label: $localize`:@@org_admin.formats.room:Room`,
      choices: [
        { value: '', label: $localize`:@@lecture_table_lib.no_room:No room` },
        ...rooms.map((room) => ({ value: room.getId().roomId, label: room.name })),
      ],
      // An empty text stands for no room, as in the first choice. `send` makes it `null`, so that
      // a room chosen earlier is explicitly cleared.
      read: ({ lectureCreateConfig: { room } }) => room ?? '',
      send: (room) => ({ lectureCreateConfig: { room: room || null } }),
    }),
    autoPublishMode: choice({
      label: $localize`:@@org_admin.formats.confirmation:A participant's session is confirmed`,
      choices: [
        { value: ALWAYS, label: $localize`:@@org_admin.formats.confirmation.always:At once` },
        { value: NEVER, label: $localize`:@@org_admin.formats.confirmation.never:By an organiser` },
        { value: ATTENDEES_ORG_ADMIN, label: $localize`:@@org_admin.formats.confirmation.limit:When enough people have signed up` },
        {
          value: ATTENDEES_CREATOR,
          label: $localize`:@@org_admin.formats.confirmation.creator:When as many have signed up as its creator wants`,
        },
      ],
      isShown: forParticipants,
      read: ({ lectureCreateConfig: { autoPublish } }) => autoPublish.mode,
      // Sends the mode without the number next to it. A fragment names just what its own field
      // changes, and the number has its own `send`.
      send: (mode) => ({ lectureCreateConfig: { autoPublish: { mode: LectureAutoPublishMode.toJson(mode) } } }),
    }),
    autoPublishLimit: numberField({
      label: $localize`:@@org_admin.formats.confirmation.number:Sign-ups needed`,
      required: true,
      // Both conditions are needed, because the confirmation mode keeps its value while it is
      // hidden. A format with `STANDARD` and `ATTENDEES_CREATOR` would otherwise ask for a number
      // that has no use.
      isShown: (values) =>
        forParticipants(values) && [ATTENDEES_ORG_ADMIN, ATTENDEES_CREATOR].some((it) => it === values['autoPublishMode']),
      read: ({ lectureCreateConfig: { autoPublish } }) => autoPublish.limit,
      send: (limit) => ({ lectureCreateConfig: { autoPublish: { limit } } }),
    }),
    maxAttendeesMode: choice({
      label: $localize`:@@org_admin.formats.attendees:Capacity`,
      choices: [
        { value: NO_LIMIT, label: $localize`:@@org_admin.formats.attendees.any:Unlimited` },
        { value: FIXED_BY_ROOM, label: $localize`:@@org_admin.formats.attendees.room:Same as the room` },
        { value: FIXED, label: $localize`:@@org_admin.formats.attendees.fixed:Fixed number` },
        {
          value: FIXED_BY_CREATOR,
          label: $localize`:@@org_admin.formats.attendees.creator:The session's creator chooses`,
          // Nobody is asked for a number, so only formats that have it show it.
          isShown: ({ maxAttendeesMode }) => maxAttendeesMode === FIXED_BY_CREATOR,
        },
      ],
      read: ({ lectureCreateConfig: { maxAttendees } }) => maxAttendees.mode,
      send: (mode) => ({ lectureCreateConfig: { maxAttendees: { mode: LectureMaxAttendeesMode.toJson(mode) } } }),
    }),
    maxAttendeesLimit: numberField({
      label: $localize`:@@org_admin.formats.attendees.number:Capacity`,
      min: 1,
      required: true,
      isShown: ({ maxAttendeesMode }) => maxAttendeesMode === FIXED,
      // A stored limit of 0 appears as an empty field. It is below the minimum of 1, and with a
      // fixed capacity the organiser has to enter a number.
      read: ({ lectureCreateConfig: { maxAttendees } }) => maxAttendees.limit || null,
      send: (limit) => ({ lectureCreateConfig: { maxAttendees: { limit } } }),
    }),
    isFixedDuration: toggle({
      label: $localize`:@@org_admin.formats.fixed_duration:All sessions have the same length`,
      read: ({ lectureCreateConfig: { isFixedDuration } }) => isFixedDuration,
      // The times go along, since this switch decides whether their ends follow the session
      // length. Sending the switch alone would leave stored times that contradict it.
      send: (isFixedDuration, values) => ({ lectureCreateConfig: { isFixedDuration, ...timesOf(values) } }),
    }),
    duration: numberField({
      label: $localize`:@@org_admin.formats.duration:Duration in minutes`,
      min: 1,
      isShown: ({ isFixedDuration }) => !!isFixedDuration,
      // The field is not `required`, so `null` is possible even while all sessions have the same
      // length. `timesOf` then leaves the times as they are.
      read: ({ lectureCreateConfig: { duration } }) => duration ?? null,
      // A new length moves the end of each offered time, so the times are sent again here too.
      send: (duration, values) => ({ lectureCreateConfig: { duration, ...timesOf(values) } }),
    }),
    timeRanges: ownField({
      label: $localize`:@@org_admin.formats.times:Times that are offered for sessions`,
      read: ({ lectureCreateConfig: { timeRanges } }): readonly Period[] => timeRanges,
      // The empty list comes first because `timesOf` returns no key when there are no times.
      // Without it, removing the last time would send nothing about times and the stored ones
      // would remain. If the switch or the length changes as well, their fragments hold the same
      // times, as all three are worked out from the same values.
      send: (_, values) => ({ lectureCreateConfig: { timeRanges: [], ...timesOf(values) } }),
    }),
    tags: ownField({
      label: $localize`:@@org_admin.lecture_form.tags:Filter tags`,
      // Without tags in the event there is nothing to choose from.
      isShown: () => event.tagLabels.size > 0,
      // A set while it is edited, which also drops duplicates. `send` makes it an array again, as
      // JSON has no sets.
      read: ({ lectureCreateConfig: { tags } }): ReadonlySet<string> => new Set(tags),
      send: (tags) => ({ lectureCreateConfig: { tags: [...tags] } }),
    }),
  };
}

/** Each time lasts as long as the sessions, where those all have the same length. */
function timesOf({ timeRanges, isFixedDuration, duration }: FormValues): { readonly timeRanges?: readonly TimedPeriodJson[] } {
  // The cast is unchecked: the form must have a `timeRanges` control with a list, or the next line
  // throws.
  const periods = timeRanges as readonly Period[];
  // Leaves the key out instead of returning an empty list, so a change of the switch or the length
  // says nothing about times where there are none.
  if (!periods.length) return {};
  // `null` stands for keeping each time's own end, either because lengths may differ or because no
  // length has been entered yet. A length of 0 has the same effect, as it is falsy below.
  const length = isFixedDuration ? (duration as number | null) : null;
  // The start stays and the end is worked out anew: a time from 9:00 to 10:00 with a length of 30
  // becomes 9:00 to 9:30, and without a length it stays 9:00 to 10:00. Either way the result is
  // turned into its JSON form for the request.
  return {
    timeRanges: periods.map((it) => (length ? TimedPeriod.fromStartDate(it.start, length) : it).toTimed().toJson()),
  };
}
