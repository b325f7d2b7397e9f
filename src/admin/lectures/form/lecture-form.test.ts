/*
 * Checks how the form of a session turns stored data into controls and the user's edits back into
 * the smallest update. Stored JSON goes through the real readers into a record, `follow` hands the
 * record to a `FormVersions`, the tests edit its controls, and `changes()` shows what would be
 * sent. A second `follow` within a test plays the part of news from the server, which has to be
 * merged with unsaved edits. Further tests cover the speakers' proposal beside the official
 * version, validation, the start and creation of a new session, and which controls are enabled for
 * which event.
 */
import { OrgVendorId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { TimedPeriod } from '@core/time/period.api';
import { type LectureFormJson, readLectureForm } from '@repositories/lecture-form/lecture-form.api';
import { withAppended, withReplaced } from '@repositories/lecture-form/edited-parts';
import type { LectureFormModel } from '@repositories/lecture-form/lecture-form.service';
import { readLecture } from '@repositories/lecture/read-lecture';
import type { LectureFields, LectureJson } from '@repositories/lecture/lecture.api';
import { Course } from '@repositories/organization/course';
import { readOrganizationSource } from '@repositories/organization/organization-model';
import { PhoneType } from '@repositories/phone/phone-type';
import { FormVersions } from '../../card/form-versions';
import { lectureFields, type LectureRecord, unsavedLecture, withLectureProposal } from './lecture-fields';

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

/**
 * The spread is shallow, so a changed field replaces the stored one whole: `lecture({
 * partCollection: {} })` has neither slides nor parts left.
 */
const lecture = (changes: Partial<LectureJson> = {}) => readLecture.source({ ...stored, ...changes }, 'expo');
const proposal = (json: Partial<LectureFormJson>) => readLectureForm(json, 'expo') as unknown as LectureFormModel;

/**
 * Adds the few fields that each event here shares. `fields` comes after them and can override
 * them, except for `orgId`, which is set again on the result.
 */
const eventOf = (fields: object) =>
  ({
    ...readOrganizationSource({ orgId: 'expo', mtime: 1, nameSource: {}, ...fields }, 'expo'),
    orgId: 'expo',
  }) as unknown as LectureRecord['event'];
/** An event that has every segment. */
const event = eventOf({
  ...{ isLecturePartsEnabled: true, isHighlightEnabled: true, lectureLanguageSupport: 'MULTI', isSpotEnabled: true },
  lectures: { isPhoneEnabled: true, isChatEnabled: true, isAttendeeListHideable: true },
  customFields: [
    { type: 'LectureStringField', customId: 'stage', label: 'Stage', default: '', required: false, multiline: false, maxlen: 99 },
    { type: 'TechCheckboxField', customId: 'sound', label: 'Sound', default: false },
  ],
});

describe('the form of a session', () => {
  let versions: FormVersions<LectureRecord, LectureFields, typeof lectureFields>;
  // The official version, which stays the same object while a proposal is shown. The version on
  // display is `versions.form()`.
  let form: typeof versions.official;
  // Brings both versions up to date. Without `proposed` the second argument is undefined, so there
  // is no proposal. With it, the proposal is laid over the same session, so that the two versions
  // differ just in what the speakers propose.
  const follow = (from: LectureRecord['lecture'], proposed?: LectureFormModel) => {
    const record = { event, lecture: from, languages: [] };
    versions.follow(record, proposed && { record: { ...record, lecture: withLectureProposal(from, proposed) }, time: new Date(0) });
  };
  // Replaces the English text of the present name and keeps the other languages, so the German
  // `Kühlketten` has to turn up again in what is sent.
  const change = (text: string) => form.values.name.withText(Locale.EN_US, text);

  // Each test gets fresh versions that already follow the stored session. That session is the base
  // against which changes are measured, until a test calls `follow` again.
  beforeEach(() => {
    versions = new FormVersions<LectureRecord, LectureFields, typeof lectureFields>(lectureFields);
    form = versions.official;
    follow(lecture());
  });

  // The stored session includes awkward values, such as a capacity of 0 and a format that is gone.
  // Merely opening the form must not turn them into changes.
  it('has nothing to send while nothing was changed', () => {
    expect(form.changes()).toEqual({});
  });

  // The moderator `mo` is not among the typed speakers but is sent with them, giving `ada` and
  // `mo`, while `bo` is dropped. A picture without id and address is sent as null, which removes
  // it. Of the materials only `customData` goes out, since slides and parts are as before.
  it('sends what was changed, and nothing else', () => {
    form.group.patchValue({
      ...{ name: change('Warm cities'), roomId: null, capacity: null, backgroundImage: {} },
      ...{ speakers: new Set(['ada']), vendors: new Set([OrgVendorId.make('expo', 'docks')]) },
      description: TranslatedText.fromJson({ EN_US: '**Bikes**' }),
      tech: form.values.tech.with({ customId: 'sound', value: false }),
    });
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

  // The provider's settings depend on the kind of call, so a change of either sends the whole
  // object. The stored session has both an address and a connection: WHEREBY uses neither, URL the
  // address, and the Zoom kinds the connection. In the last row the kind stays as it is, so
  // `phoneType` is not sent, and the cleared connection becomes null.
  it.each<[object, { readonly phoneType?: string; readonly phoneProvider: object }]>([
    [{ phoneType: PhoneType.WHEREBY }, { phoneType: 'WHEREBY', phoneProvider: {} }],
    [{ phoneType: PhoneType.URL }, { phoneType: 'URL', phoneProvider: { url: 'https://kept.test' } }],
    [{ phoneType: PhoneType.ZOOM_WEBINAR }, { phoneType: 'ZOOM_WEBINAR', phoneProvider: { isOk: true, connectionId: 'zoom' } }],
    [{ connectionId: undefined }, { phoneProvider: { isOk: true, connectionId: null } }],
  ])('sends the settings of calls whole after %o', (changes, { phoneProvider, ...beside }) => {
    // The settings of video and calls share one control. `setValue` replaces its value, so the
    // others have to be spread in again.
    const { video } = form.group.controls;
    video.setValue({ ...video.value, ...changes });
    // A row without `phoneType` leaves the kind unchanged, so the provider is still expected to
    // carry the stored one.
    const kind = beside.phoneType ?? 'ZOOM_MEETING';
    expect(form.changes()).toEqual({
      ...beside,
      phoneProvider: { phoneProviderType: kind, phoneType: kind, orgId: 'expo', ...phoneProvider },
    });
  });

  // An uploaded picture is sent by its id, not its address. The one choice of type changes two
  // stored fields, `course` and `speedDate`, whose duration goes from 7 to 10.
  it('sends a new picture, and a speed date with its course', () => {
    form.group.patchValue({ backgroundImage: { url: '/new', id: 'upload' }, type: 'SPEED_DATE', speedDateDuration: 10 });
    expect(form.changes()).toEqual({ backgroundImage: 'upload', course: 'ONLINE', speedDate: { isEnabled: true, duration: 10 } });
  });

  // Both sides change the English name: the user's `Warm cities` stays, and `Hot chains` is not
  // taken over. Room, enrollment and parts were untouched in the form, so they follow the server.
  it('takes over what others change, but not where the user has changed something', () => {
    const { name, isMeetBlocker, parts } = form.group.controls;
    name.setValue(change('Warm cities'));
    isMeetBlocker.setValue(false);
    // Subscribed after the user's own edit, so a call could only come from `follow`. Updating the
    // record must not look like typing in a field that keeps its value.
    const typed = vi.fn();
    name.valueChanges.subscribe(typed);
    follow(
      lecture({ nameSource: { EN_US: 'Hot chains', DE_DE: 'Kühlketten' }, orgRoomId: 'yard', enrollment: 'ASSIGNED', partCollection: {} }),
    );
    expect(typed).not.toHaveBeenCalled();
    expect(form.values).toMatchObject({ roomId: 'yard', isMeetBlocker: false, enrollment: 'LectureEnrollmentMode.ASSIGNED' });
    expect(parts.value.parts).toEqual([]);
    expect(form.changes()).toEqual({ name: { EN_US: 'Warm cities', DE_DE: 'Kühlketten' }, isMeetBlocker: false });
  });

  it('merges the changes of two organisers within a field', () => {
    const talk = (partId: string, title: string) => ({ partId, nameSource: { EN_US: title } });
    // The common base of both edits. A merge needs it to tell an entry that one side removed from
    // one that the other side added.
    follow(lecture({ partCollection: { parts: [talk('a', 'Opening'), talk('b', 'Vans')] } }));
    form.group.patchValue({ name: change('Warm cities'), speakers: new Set(['ada', 'cleo']) });
    const { parts } = form.group.controls;
    const [opening] = parts.value.parts;
    // Both helpers return a new collection, so they can be nested. The result gives part `a` a
    // speaker and adds an empty part at the end.
    parts.setValue(withAppended(withReplaced(parts.value, opening!, { ...opening!, speakers: ['ada'] })));
    follow(
      lecture({
        nameSource: { EN_US: 'Cold chains', DE_DE: 'Kalte Ketten' },
        speakers: ['mo', 'ada', 'bo', 'dan'],
        partCollection: { parts: [talk('a', 'Welcome'), talk('b', 'Bikes'), talk('c', 'Boats')] },
      }),
    );
    const changes = form.changes();
    // Part `a` combines the other organiser's title with this user's speaker. The user's new part
    // has no id yet, hence null, and stands before `c`, which the other organiser added.
    expect(changes).toMatchObject({
      name: { EN_US: 'Warm cities', DE_DE: 'Kalte Ketten' },
      partCollection: {
        parts: [
          { partId: 'a', name: { EN_US: 'Welcome' }, speakers: ['ada'] },
          { partId: 'b', name: { EN_US: 'Bikes' } },
          { partId: null },
          { partId: 'c', name: { EN_US: 'Boats' } },
        ],
      },
    });
    // The user removed `bo` and added `cleo`, the other organiser added `dan`, and `mo` comes in
    // as moderator. Compared as sets, because the order does not matter here.
    expect(new Set(changes.speakers)).toEqual(new Set(['ada', 'cleo', 'dan', 'mo']));
  });

  it('shows what speakers propose and the official version in turn, each with what the user has changed', () => {
    follow(lecture(), proposal({ name: { EN_US: 'Quiet chains' }, topics: ['noise'], backgroundImage: '/quiet.webp' }));
    // Typed while the proposal is shown, yet expected in both versions: an edit by the organiser
    // is not lost by switching.
    versions.group.patchValue({ capacity: 9 });
    const changes = { name: { EN_US: 'Quiet chains' }, topics: ['noise'], moveBackgroundImage: true, capacity: 9 };
    // Measured against the official form, so the speakers' proposals count as changes along with
    // the typed capacity. The proposed picture appears as `moveBackgroundImage` instead of an
    // address.
    expect(versions.form().changes(form)).toEqual(changes);
    versions.show(false);
    expect(versions.form().changes(form)).toEqual({ capacity: 9 });
  });

  // Taken from `stored` and not from `form`, because the table below is built while the tests are
  // collected, before `beforeEach` has run.
  const { partCollection: materials } = stored;
  const [opening] = materials!.parts!;
  // Each row gives a title, changes to the official session, the proposal, what the organiser
  // types into it, and the segments expected to lose something. In the second row the proposal has
  // no German name and lacks the topic `added`, hence `Title, Topics`. A replaced text or file is
  // no loss, but an answer replaced by a blank is.
  it.each<[string, Partial<LectureJson>, Partial<LectureFormJson>, Parameters<typeof form.group.patchValue>[0], string]>([
    [
      'nothing where something else takes its place',
      {},
      { name: { EN_US: 'Quiet chains', DE_DE: 'Stille Ketten' }, topics: ['cold', 'noise'], backgroundImage: '/quiet.webp' },
      {},
      '',
    ],
    [
      'a language, and entries of lists',
      { orgTopics: ['cold', 'added'] },
      { name: { EN_US: 'Quiet' }, topics: ['cold'] },
      {},
      'Title, Topics',
    ],
    ['an answer', {}, { customData: [{ customId: 'stage', value: ' ' }] }, {}, 'Custom Data'],
    [
      'no file of which a copy says something else, and no switch',
      {},
      {
        partCollection: {
          deck: { fileId: 'new', name: 'New.pdf' },
          parts: [{ ...opening, nameSource: { EN_US: 'Welcome' }, files: [{ fileId: 'plan' }] }, { partId: 'b' }],
        },
      },
      {},
      '',
    ],
    ['the slides alone', {}, { partCollection: { ...materials, deck: undefined } }, {}, 'Assets'],
    ['a file of a subsession', {}, { partCollection: { ...materials, parts: [{ ...opening, files: [] }] } }, {}, 'Subsessions'],
    ['nothing that the organiser has added to the proposal', {}, { topics: ['noise'] }, { topics: new Set(['cold', 'noise']) }, ''],
    ['nothing that the organiser has removed themselves', {}, { topics: ['cold', 'noise'] }, { topics: new Set(['noise']) }, ''],
  ])('names what the official version would lose to a proposal: %s', (_, official, proposed, typed, expected) => {
    follow(lecture(official), proposal(proposed));
    // With the official version on display there is nothing to approve, so no loss is named,
    // whatever the proposal lacks.
    versions.show(false);
    expect(versions.lossByApproval()).toBe('');
    versions.show(true);
    versions.group.patchValue(typed);
    // Cuts the list of segments out of the sentence shown to the organiser. If there is no such
    // sentence, the pattern does not match and the result is an empty string, as in the rows that
    // expect no loss.
    expect(/lacks: (.*?)\. Approving/.exec(versions.lossByApproval())?.[1] ?? '').toBe(expected);
  });

  // A name of blanks counts as missing. The time is valid at first because the stored session has
  // one, and becomes an error once the form follows an unsaved session, which starts without.
  it('needs a name in some language, and a time', () => {
    const { name, period } = form.group.controls;
    expect(form.group.valid).toBe(true);
    name.setValue(TranslatedText.fromJson({ EN_US: ' ' }));
    expect([name.errors, period.valid]).toEqual([{ required: true }, true]);
    follow(unsavedLecture({ ...event, course: Course.ONLINE }));
    expect(period.errors).toEqual({ required: true });
  });

  // Of the three groups, the first names `b`, which has a label. The second names a tag that the
  // event does not have, and the third names none, so neither adds anything, although both are
  // required.
  it('begins with the tags that groups of the event name, if the event has them', () => {
    const group = { type: 'SINGLE', title: '', required: true, tags: ['a', 'b'] };
    const tagSelect = [{ ...group, default: 'b' }, { ...group, default: 'deleted' }, group];
    const { orgTags } = unsavedLecture(eventOf({ tagLabels: { a: 'A', b: 'B' }, tagSelect }));
    expect(orgTags).toEqual(['b']);
  });

  it('has only the publication to send once a session is created', () => {
    // Starts over, since the versions from `beforeEach` already follow a stored session and would
    // treat the new one as news about it.
    versions = new FormVersions<LectureRecord, LectureFields, typeof lectureFields>(lectureFields);
    form = versions.official;
    follow(unsavedLecture({ ...event, course: Course.ONLINE }));
    const period = TimedPeriod.fromDates(new Date(0), new Date(60_000));
    form.group.patchValue({ name: change('Kerbs'), period, backgroundImage: { url: '/new', id: 'upload' }, isPublished: true });
    form.group.patchValue({ parts: withAppended(form.values.parts) });
    // Makes the present values the new base, as after a successful creation, but with
    // `isPublished` off. The publication is thus the one difference that remains.
    form.settle({ ...form.values, isPublished: false });
    expect(form.changes()).toEqual({ isPublished: true });
    const created = { nameSource: { EN_US: 'Kerbs' }, period: { start: 0, end: 60_000 }, backgroundImage: '/stored.webp' };
    // The created session comes back with differences that nobody typed: the upload has become
    // `/stored.webp`, and the new part has the id `a`. Neither may count as a change, and the part
    // must not appear twice.
    follow(readLecture.source({ ...created, course: 'ONLINE', partCollection: { parts: [{ partId: 'a' }] } }, 'expo'));
    expect(form.changes()).toEqual({ isPublished: true });
    expect(form.values.parts.parts).toHaveLength(1);
  });

  const { partCollection } = stored;
  const own = {
    isInviteRequired: true,
    enrollment: 'ASSIGNED',
    showAttendeeList: false,
    orgSurveyUrl: '',
    orgTopics: ['cold'],
    partCollection,
  };
  const customFields = [{ type: 'TechCheckboxField', customId: 'sound', label: 'Sound', default: false }];
  const everything = {
    lectures: { isCustomEnrollmentEnabled: true, isAttendeeListHideable: true },
    ...{ tickets: ['visitor'], isPhoneSpotEnabled: true, isLectureSurveyEnabled: true, isLecturePartsEnabled: true },
    customFields,
  };
  // The expected names stand in the order of `options` below, since filtering keeps that order.
  // `tech` needs both a field of the event and a session that asks for it: the second row lacks
  // the session's switch and the last one the event's field.
  it.each<[string, object, object, string]>([
    ['nothing that the event has switched off', {}, {}, ''],
    ['what it has', everything, {}, 'parts excludeTickets enrollment isFree isMeetBlocker showAttendeeList interaction'],
    [
      'the technical requirements when speakers are asked for them',
      { customFields },
      { partCollection: { isCustomDataEnabled: true } },
      'tech',
    ],
    ['what a session has nevertheless', {}, own, 'parts isInviteRequired enrollment showAttendeeList interaction topics'],
  ])('offers %s', (_, settings, session, expected) => {
    // Spread before the row's session, so that the last row can turn `showAttendeeList` off. A
    // session with these values alone does not bring up either control.
    const usual = { showAttendeeList: true, commentChat: true };
    // Compares by identity, so charging is on just for the row that passes the `everything` object
    // itself, the one row that expects `isFree`.
    const source = { event: eventOf(settings), languages: [], isCharged: settings === everything };
    form.follow({ ...source, lecture: readLecture.source({ ...usual, ...session }, 'expo') });
    const options = 'parts excludeTickets isInviteRequired enrollment isFree isMeetBlocker showAttendeeList interaction tech topics'.split(
      ' ',
    );
    expect(options.filter((name) => form.group.get(name)!.enabled).join(' ')).toBe(expected);
  });

  // The control is offered if the event has streams, or if the session already uses one. In the
  // third row there are none, but the stored `ROOM_STREAM` must remain editable.
  it.each([
    [false, 'NONE', false],
    [true, 'NONE', true],
    [false, 'ROOM_STREAM', true],
  ] as const)('offers room streams without other videos and calls, if there are any: %s, %s', (hasStreams, lectureVideo, expected) => {
    form.follow({ event: eventOf({}), languages: [], hasStreams, lecture: lecture({ lectureVideo }) });
    expect(form.group.controls.video.enabled).toBe(expected);
  });

  // An amount of 0 means free, and null leaves the price to the event. Unticking does not bring
  // back the earlier 3: after `price(0)` the stored amount is 0, and what is sent is null.
  it('makes a session free, or leaves its price to the event', () => {
    const free = form.group.controls.isFree;
    const price = (amount?: number) => form.follow({ event, languages: [], isCharged: true, lecture: lecture({ price: { amount } }) });
    price(3);
    expect(free.value).toBe(false);
    free.setValue(true);
    expect(form.changes()).toEqual({ price: { amount: 0 } });
    price(0);
    free.setValue(false);
    expect(form.changes()).toEqual({ price: { amount: null } });
  });
});
