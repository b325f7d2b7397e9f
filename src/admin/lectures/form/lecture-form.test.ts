import { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { TimedPeriod } from '@core/time/period.api';
import { type LectureFormJson, lectureFormFields } from '@repositories/lecture-form/lecture-form.api';
import { withAppended, withReplaced } from '@repositories/lecture-form/edited-parts';
import type { LectureFormModel } from '@repositories/lecture-form/lecture-form.service';
import { lectureFields } from '@repositories/lecture/lecture-fields';
import type { LectureJson } from '@repositories/lecture/lecture.api';
import type { LectureSource } from '@repositories/lecture/lecture.service';
import { Course } from '@repositories/organization/course';
import { LectureForm } from './lecture-form';
import { changesOf, initialValue, newValue } from './lecture-form-model';

/** A session in which every field has a value, some of which this form does not know. */
const stored: Partial<LectureJson> = {
  nameSource: { EN_US: 'Cold chains', DE_DE: 'Kühlketten' },
  descriptionSource: { EN_US: '<p>Vans</p>' },
  period: { start: 1_000, end: 3_600_000 },
  speakers: ['mo', 'ada', 'bo'],
  moderators: ['mo'],
  vendors: ['towers'],
  orgFormat: 'a format that is gone',
  orgRoomId: 'hall',
  capacity: 0,
  orgTags: ['hidden'],
  orgTopics: ['cold'],
  orgLanguages: ['ENG', 'OTHER'],
  orgLanguageOtherSource: { EN_US: 'Sign language' },
  orgCustomData: [{ customId: 'stage', value: 'A lamp' }],
  backgroundImage: '/cover.webp',
  speedDate: { isEnabled: false, duration: 7 },
  excludeTickets: ['visitor'],
  enrollment: 'SPEAKER_KICK',
  chatEngagement: 'ASK_SPEAKER',
  lectureVideo: 'LECTURE_VOD',
  video: { kind: 'EMBED', url: 'https://a.test/', urlSource: { DE_DE: 'https://a.test/' }, size: { width: 16, height: 9 } },
  player: { vodTime: 'DURING' },
  phone: 'SPEAKERS',
  phoneType: 'ZOOM_MEETING',
  phoneProvider: { url: 'https://kept.test', connectionId: 'zoom' },
  orgSurveyUrl: 'https://quiz.test',
  partCollection: {
    isCustomDataEnabled: true,
    deck: { fileId: 'slides', name: 'Slides.pdf' },
    customData: [{ customId: 'sound', value: true }],
    parts: [{ partId: 'a', nameSource: { EN_US: 'Opening' }, files: [{ fileId: 'plan', name: 'Plan.pdf' }] }],
  },
};

const lecture = (changes: Partial<LectureJson> = {}) =>
  ({ ...lectureFields.source({ ...stored, ...changes }, 'expo'), orgEventId: OrgEventId.make('expo', 'a') }) as unknown as LectureSource;
const proposal = (json: Partial<LectureFormJson>) => lectureFormFields(json, 'expo') as unknown as LectureFormModel;

describe('LectureForm', () => {
  const fresh = newValue({ orgId: 'expo', course: Course.ONLINE });
  let form: LectureForm;
  const change = (text: string) => form.value.basic.name.withText(Locale.EN_US, text);

  beforeEach(() => {
    form = new LectureForm(fresh);
    form.show(lecture());
  });

  it('has nothing to send while nothing was changed', () => {
    expect(form.changes()).toEqual({});
  });

  it('sends what was changed, and nothing else', () => {
    const { basic, contributors, information, customData } = form.group.controls;
    basic.patchValue({ name: change('Warm cities'), roomId: null, capacity: null, backgroundImage: {} });
    contributors.patchValue({ speakers: new Set(['ada']), vendors: new Set([OrgVendorId.make('expo', 'docks')]) });
    information.patchValue({ description: TranslatedText.fromJson({ EN_US: '**Bikes**' }) });
    customData.patchValue({ tech: form.value.customData.tech.with({ customId: 'sound', value: false }) });
    expect(form.changes()).toEqual({
      name: { EN_US: 'Warm cities', DE_DE: 'Kühlketten' },
      roomId: null,
      capacity: null,
      backgroundImage: null,
      speakers: ['ada', 'mo'],
      vendors: ['docks'],
      description: { EN_US: '**Bikes**' },
      descriptionIsMarkdown: true,
      partCollection: { customData: [{ customId: 'sound', value: false }] },
    });
  });

  it('sends a new picture, and a speed date with its course', () => {
    form.group.controls.basic.patchValue({ backgroundImage: { url: '/new', id: 'upload' }, type: 'SPEED_DATE', speedDateDuration: 10 });
    expect(form.changes()).toEqual({ backgroundImage: 'upload', course: 'ONLINE', speedDate: { isEnabled: true, duration: 10 } });
  });

  it('takes over what others change, but not where the user has changed something', () => {
    const { basic, access, parts } = form.group.controls;
    basic.controls.name.setValue(change('Warm cities'));
    access.setValue({ ...access.value, isMeetBlocker: false });
    const typed = vi.fn();
    basic.controls.name.valueChanges.subscribe(typed);
    form.show(
      lecture({ nameSource: { EN_US: 'Hot chains', DE_DE: 'Kühlketten' }, orgRoomId: 'yard', enrollment: 'ASSIGNED', partCollection: {} }),
    );
    expect(typed).not.toHaveBeenCalled();
    expect(form.value).toMatchObject({
      basic: { roomId: 'yard' },
      access: { isMeetBlocker: false, enrollment: 'LectureEnrollmentMode.ASSIGNED' },
    });
    expect(parts.value.parts).toEqual([]);
    expect(form.changes()).toEqual({ name: { EN_US: 'Warm cities', DE_DE: 'Kühlketten' }, isMeetBlocker: false });
  });

  it('merges the changes of two organisers within a field', () => {
    const talk = (partId: string, title: string) => ({ partId, nameSource: { EN_US: title } });
    const two = lecture({ partCollection: { parts: [talk('a', 'Opening'), talk('b', 'Vans')] } });
    form = new LectureForm(fresh);
    form.show(two);
    const { basic, contributors, parts } = form.group.controls;
    basic.patchValue({ name: change('Warm cities') });
    contributors.patchValue({ speakers: new Set(['ada', 'cleo']) });
    const [opening] = parts.value.parts;
    parts.setValue(withAppended(withReplaced(parts.value, opening!, { ...opening!, speakers: ['ada'] })));
    form.show(
      lecture({
        nameSource: { EN_US: 'Cold chains', DE_DE: 'Kalte Ketten' },
        speakers: ['mo', 'ada', 'bo', 'dan'],
        partCollection: { parts: [talk('a', 'Welcome'), talk('b', 'Bikes'), talk('c', 'Boats')] },
      }),
    );
    expect(form.changes()).toMatchObject({
      name: { EN_US: 'Warm cities', DE_DE: 'Kalte Ketten' },
      speakers: ['ada', 'cleo', 'dan', 'mo'],
      partCollection: {
        parts: [
          { partId: 'a', name: { EN_US: 'Welcome' }, speakers: ['ada'] },
          { partId: 'b', name: { EN_US: 'Bikes' } },
          { partId: null },
          { partId: 'c', name: { EN_US: 'Boats' } },
        ],
      },
    });
  });

  it('shows what speakers propose and the official version in turn, each with what the user has changed', () => {
    const edit = proposal({ name: { EN_US: 'Quiet chains' }, topics: ['noise'], backgroundImage: '/quiet.webp' });
    form.show(lecture(), edit);
    form.group.controls.basic.controls.capacity.setValue(9);
    expect(form.changes()).toEqual({ name: { EN_US: 'Quiet chains' }, topics: ['noise'], capacity: 9 });
    form.show(lecture());
    expect(form.changes()).toEqual({ capacity: 9 });
  });

  it('needs a name in some language, and a time', () => {
    const { name, period } = form.group.controls.basic.controls;
    expect(form.group.valid).toBe(true);
    name.setValue(TranslatedText.fromJson({ EN_US: ' ' }));
    expect(name.errors).toEqual({ isNameEmpty: true });
    expect(new LectureForm(fresh).group.controls.basic.controls.period.errors).toEqual({ required: true });
    expect(period.valid).toBe(true);
  });

  it('completes a session that was created with its name, time and room', () => {
    form = new LectureForm(fresh);
    const period = TimedPeriod.fromDates(new Date(0), new Date(60_000));
    form.group.controls.basic.patchValue({ name: change('Kerbs'), period, roomId: 'hall' });
    form.group.controls.parts.setValue(withAppended(form.value.parts));
    const created = lectureFields.source({ nameSource: { EN_US: 'Kerbs' }, period: { start: 0, end: 60_000 }, orgRoomId: 'hall' }, 'expo');
    expect(changesOf(initialValue(created), form.value)).toMatchObject({
      course: 'ONLINE',
      commentChat: true,
      showAttendeeList: true,
      isPublic: true,
      partCollection: { parts: [{ partId: null }] },
    });
  });
});
