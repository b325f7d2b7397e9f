/*
 * Checks what the form of a person would send, without a dialog or a backend. The helpers put a
 * profile into the store, wrap it with a small event into a record, and build a form on it. The
 * tests then patch the controls and compare `all()`, which a creation sends, or `changes()`, which
 * an update sends. Some also call `settle` and `follow`, to see how entered and stored values are
 * kept apart.
 */
import { TestBed } from '@angular/core/testing';
import { RecordForm } from '@core/forms/record-form';
import { OrgEventId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { newSpeaker } from '@repositories/org-profile/new-speaker';
import type { OrgProfileJson } from '@repositories/org-profile/org-profile.api';
import { CustomFieldCollection } from '@repositories/organization/custom-field/custom-field';
import { OrgProfileService, type OrgProfileSource } from '@repositories/org-profile/org-profile.service';
import { newPerson, noAssignments, type PersonForm, personFields, type PersonRecord } from './person-fields';
import { personForm, type PersonFormKind, speakerForm } from './person-form-kind';

const [opening, closing] = ['opening', 'closing'].map((it) => OrgEventId.make('expo', it)) as [OrgEventId, OrgEventId];
/**
 * The tests of the answers rely on these defaults and on this order: first "by train", then false.
 */
const customFields = CustomFieldCollection.fromJson([
  { type: 'SpeakerStringField', customId: 'arrival', label: 'Arrival', default: 'by train', required: false, multiline: false, maxlen: 9 },
  { type: 'SpeakerFormCheckboxField', customId: 'hotel', label: 'Needs a hotel room', default: false },
]);
const event = { orgId: 'expo', badges: [], badgeLabels: new Map(), customFields } as unknown as PersonRecord['event'];

/**
 * No account is looked up here, so the address is the one in the profile itself.
 */
const recordOf = (person: PersonRecord['person'], assignments = noAssignments): PersonRecord => ({
  ...{ event, person, assignments, email: person.email ?? '', countries: [] },
});
/**
 * Without a record the form starts from a new person, who is a speaker if the kind is for
 * speakers.
 */
const formOf = (kind: PersonFormKind, from = recordOf(newPerson(kind.isForSpeakers, Locale.DE_DE))): PersonForm =>
  new RecordForm(personFields(kind), from);

/**
 * Goes through the service, so that the tests get a real profile object and not a literal.
 * `fields` is spread last and so overrides the values given here.
 */
function stored(fields: Partial<OrgProfileJson> = {}): OrgProfileSource {
  const json = { profileId: 'ida', mtime: 1, firstName: 'Ida', lastName: 'Boll', tickets: ['visitor'], isPublished: true, note: '' };
  const [person] = TestBed.inject(OrgProfileService).put(
    'expo',
    [{ ...json, photo: '/ida.webp', country: 'NO', category: 'press', isPhony: true, ...fields }],
    {},
  );
  return person as OrgProfileSource;
}

describe('the form of a person', () => {
  beforeEach(() => TestBed.configureTestingModule({ providers: provideStoreWith() }));

  it('creates a person without what the update that follows says', () => {
    const form = formOf(speakerForm);
    // The spaces around the name must be gone in the result, and of the photo only the id of the
    // upload is sent, not its address.
    form.group.patchValue({
      ...{ firstName: ' Ida ', lastName: 'Boll', photo: { url: '/upload', id: 'upload' } },
      bio: TranslatedText.fromJson({ DE_DE: '**Rad**' }),
    });
    const created = newSpeaker('expo', form.all());
    expect(created).toMatchObject({
      ...{ firstName: 'Ida', email: null, locale: 'DE_DE', photo: 'upload', country: null, category: null, tickets: [] },
      ...{ bio: { DE_DE: '**Rad**' }, bioIsMarkdown: true },
    });
    // `toMatchObject` ignores surplus keys, so their absence needs a check of its own. It looks at
    // the keys, so even one with an undefined value would fail.
    expect(Object.keys(created).filter((it) => it === 'isSpeaker' || it === 'deletePhoto')).toEqual([]);
  });

  it('sends only what the user has changed, and removes a picture by name', () => {
    const form = formOf(personForm, recordOf(stored()));
    // Reading a record into the form must not count as a change, or opening and saving would
    // already write something.
    expect(form.changes()).toEqual({});
    // An emptied field still has to be sent: the country as null, the tickets as an empty list,
    // the picture as `deletePhoto`. The category is a set in the form but goes out as a single
    // string.
    form.group.patchValue({ photo: {}, country: new Set(), category: new Set(['speaker']), tickets: new Set() });
    expect(form.changes()).toEqual({ deletePhoto: true, country: null, category: 'speaker', tickets: [] });
    // Back to the stored values. Otherwise the country, the category and the tickets would still
    // be among the changes below.
    form.reset();
    form.group.patchValue({ photo: { url: '/upload', id: 'upload' } });
    expect(form.changes()).toEqual({ photo: 'upload' });
  });

  it('sends the answers of a speaker with the defaults of those that are missing, and keeps answers to other questions', () => {
    const byTrain = { customId: 'arrival', value: 'by train' };
    const noHotel = { customId: 'hotel', value: false };
    // The questions are put to speakers, so the same empty form yields no answers for other
    // people.
    expect(newSpeaker('expo', formOf(speakerForm).all()).customData).toEqual([byTrain, noHotel]);
    expect(newSpeaker('expo', formOf(personForm).all()).customData).toEqual([]);

    // An answer to a question that is not among the custom fields above.
    const talks = { customId: 'talks', value: 'https://talks.test' };
    const form = formOf(speakerForm, recordOf(stored({ isSpeaker: true, customData: [talks] })));
    // Defaults that stand in for missing answers are no change by themselves.
    expect(form.changes()).toEqual({});
    form.group.patchValue({ answers: form.values.answers!.with({ ...noHotel, value: true }) });
    // One changed answer sends the whole list: the default of the first question, the new answer,
    // and last the one to the other question.
    expect(form.changes()).toEqual({ customData: [byTrain, { ...noHotel, value: true }, talks] });
  });

  it('keeps what was entered for somebody of whom only a part is stored yet, and then follows the changes of others', () => {
    const form = formOf(speakerForm);
    form.group.patchValue({ firstName: 'Ida', lastName: 'Boll', lectures: new Set([opening, closing]) });
    // The same step as after a creation: the entered values count as stored, except the sessions,
    // the exhibitors and the speaker flag.
    form.settle({ ...form.values, ...noAssignments, isSpeaker: false });
    form.follow(recordOf(stored({ isSpeaker: false })));
    expect(form.changes()).toEqual({ isSpeaker: true });

    // Somebody else has written a note and one session is stored by now. The note was not touched
    // here and is taken over, while the entered sessions and the flag stay.
    form.follow(recordOf(stored({ isSpeaker: false, mtime: 2, note: 'Call her' }), { ...noAssignments, lectures: new Set([opening]) }));
    expect(form.values).toMatchObject({ lectures: new Set([opening, closing]), note: 'Call her', isSpeaker: true });
  });

  it('accepts a link of which only the name in the network is stored', () => {
    const { linkedin } = formOf(personForm, recordOf(stored({ linkedin: 'ida-boll' }))).group.controls;
    expect([linkedin.value, linkedin.valid]).toEqual(['https://www.linkedin.com/in/ida-boll', true]);
  });

  // The rows differ in the empty address, which is an error for people but not for speakers.
  it.each([
    ['people', personForm, { email: { required: true }, linkedin: { linkedin: true } }],
    ['speakers', speakerForm, { email: null, linkedin: { linkedin: true } }],
  ])('checks the address and the links of %s', (_, kind, errors) => {
    const { email, lastName, linkedin } = formOf(kind).group.controls;
    linkedin.setValue('no profile');
    expect({ email: email.errors, linkedin: linkedin.errors }).toEqual(errors);
    // A malformed address is refused for both kinds. A single blank must count as an empty name,
    // which `Validators.required` alone would let pass.
    email.setValue('ida@');
    lastName.setValue(' ');
    expect([email.errors, lastName.errors]).toEqual([{ email: true }, { required: true }]);
  });
});
