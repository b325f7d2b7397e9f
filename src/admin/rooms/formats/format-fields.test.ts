/*
 * Checks the form of a format from stored values to what is sent. Each test builds a `RecordForm`
 * from the real `formatFields`, enters values through the form group and looks at the changes, the
 * validity or the enabled fields that result. The last test goes one step further and passes the
 * entries through `formatCreation`.
 */
import { RecordForm } from '@core/forms/record-form';
import { LectureAutoPublishMode, lectureCreateConfig, LectureMaxAttendeesMode } from '@repositories/format/lecture-create-config';
import { LectureCreationMode } from '@repositories/format/format.api';
import { Course } from '@repositories/organization/course';
import { MINUTE } from '@core/time/time-units';
import type { EventSource } from '../../frame/console-page';
import { formatCreation, type FormatDraft, formatFields, newFormat } from './format-fields';

describe('The form of a format', () => {
  // Holds just the parts of an event that these tests rely on, hidden behind a cast: `HYBRID`
  // makes the `course` field show, and one tag label makes `tags` show. A field that reads another
  // part of the event gets `undefined` here, with no complaint from the compiler.
  const event = { course: Course.HYBRID, tagLabels: new Map([['hands-on', 'Hands-on']]) } as unknown as EventSource;
  const nine = Date.UTC(2026, 5, 16, 9);
  // One hour long, so that a session length of 30 minutes visibly changes its end.
  const timeRanges = [{ start: nine, end: nine + 60 * MINUTE }];

  // The colour field's validator calls `CSS.supports`. With this stub every text passes as a
  // colour, so these tests say nothing about which colours are accepted.
  beforeAll(() => vi.stubGlobal('CSS', { supports: () => true }));

  // `fields` is spread last and can therefore replace even the config that was built from
  // `config`.
  function formOf(config: Parameters<typeof lectureCreateConfig>[0] = {}, fields: Partial<FormatDraft> = {}) {
    return new RecordForm(formatFields(event, [], ''), {
      ...newFormat,
      color: '#2f6fb5',
      lectureCreateConfig: lectureCreateConfig(config, 'expo'),
      ...fields,
    });
  }

  // Each row has the test's name, the stored config, what is entered and the config that must be
  // sent. In the first row the stored length of 45 minutes does not match the 60 minutes of the
  // time, and still nothing is sent: times are only adjusted along with a change.
  it.each<[string, Parameters<typeof lectureCreateConfig>[0], Record<string, unknown>, object]>([
    ['nothing when nothing was changed', { isFixedDuration: true, duration: 45, timeRanges, tags: ['hands-on'] }, {}, {}],
    ['the tags', { tags: ['hands-on'], duration: 45 }, { tags: new Set() }, { tags: [] }],
    [
      'the number of places only where it counts',
      { maxAttendees: { mode: 'FIXED', limit: 20 } },
      { maxAttendeesLimit: 30, maxAttendeesMode: LectureMaxAttendeesMode.NO_LIMIT },
      { maxAttendees: { mode: 'NO_LIMIT' } },
    ],
    [
      'times as long as all sessions are',
      { isFixedDuration: false, timeRanges },
      { isFixedDuration: true, duration: 30 },
      { isFixedDuration: true, duration: 30, timeRanges: [{ start: nine, end: nine + 30 * MINUTE }] },
    ],
    [
      'times as they are while that length is missing',
      { isFixedDuration: false, timeRanges },
      { isFixedDuration: true },
      { isFixedDuration: true, timeRanges },
    ],
  ])('sends %s', (_, stored, entered, sent) => {
    const form = formOf(stored);
    form.edits.subscribe();
    form.group.patchValue(entered);
    // Without changes the result must be `{}`, with no `lectureCreateConfig` key at all, not one
    // that holds an empty object.
    expect(form.changes()).toEqual(Object.keys(sent).length ? { lectureCreateConfig: sent } : {});
  });

  // With a fixed number, 0 is below the minimum of 1 and `null` fails as a required value. Without
  // a limit the field does not show, so the same 0 does no harm.
  it.each([
    [LectureMaxAttendeesMode.FIXED, 0, false],
    [LectureMaxAttendeesMode.FIXED, null, false],
    [LectureMaxAttendeesMode.FIXED, 12, true],
    [LectureMaxAttendeesMode.NO_LIMIT, 0, true],
  ])('with places %s and the number %s is valid: %s', (maxAttendeesMode, maxAttendeesLimit, isValid) => {
    const form = formOf();
    form.edits.subscribe();
    form.group.patchValue({ maxAttendeesMode, maxAttendeesLimit });
    // Looks at `invalid` because a disabled control in Angular is neither valid nor invalid.
    // `valid` would be false for a number field that does not show.
    expect(form.group.controls['maxAttendeesLimit']!.invalid).toBe(!isValid);
  });

  // The stored mode waits for sign-ups, yet both fields start disabled because `newFormat` leaves
  // the sessions to the organisers. Changing who creates them enables both, and `ALWAYS` then
  // disables the number alone.
  it('asks how sessions are confirmed only where participants create them', () => {
    const form = formOf({ autoPublish: { mode: 'ATTENDEES_CREATOR', limit: 3 } });
    form.edits.subscribe();
    const { autoPublishMode, autoPublishLimit } = form.group.controls;
    expect([autoPublishMode!.enabled, autoPublishLimit!.enabled]).toEqual([false, false]);
    form.group.patchValue({ lectureCreationMode: LectureCreationMode.UNCONFERENCE });
    expect([autoPublishMode!.enabled, autoPublishLimit!.enabled]).toEqual([true, true]);
    form.group.patchValue({ autoPublishMode: LectureAutoPublishMode.ALWAYS });
    expect(autoPublishLimit!.enabled).toBe(false);
  });

  it('creates a format with all defaults, also those that do not show', () => {
    // Replaces the config of `formOf` by that of `newFormat`, so the defaults under test are the
    // real ones.
    const form = formOf({}, { lectureCreateConfig: newFormat.lectureCreateConfig });
    form.edits.subscribe();
    form.group.patchValue({ maxAttendeesMode: LectureMaxAttendeesMode.FIXED, maxAttendeesLimit: 20 });
    expect(formatCreation(form.all())).toMatchObject({
      extId: null,
      lectureCreationMode: 'STANDARD',
      lectureCreateConfig: {
        course: 'HYBRID',
        autoPublish: { mode: 'NEVER', limit: 2 },
        maxAttendees: { mode: 'FIXED', limit: 20, limitCreatorOptions: [] },
      },
    });
  });
});
