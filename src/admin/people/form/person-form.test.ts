import { TestBed } from '@angular/core/testing';
import { OrgEventId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { OrgProfileJson } from '@repositories/org-profile/org-profile.api';
import { OrgProfileService, type OrgProfileSource } from '@repositories/org-profile/org-profile.service';
import { PersonForm } from './person-form';
import { personForm, speakerForm } from './person-form-kind';
import { changesOf, creationOf, initialValue, newValue, noAssignments } from './person-form-model';

const fresh = newValue(true, Locale.DE_DE);
const [opening, closing] = ['opening', 'closing'].map((it) => OrgEventId.make('expo', it)) as [OrgEventId, OrgEventId];

function stored(fields: Partial<OrgProfileJson> = {}): OrgProfileSource {
  const json = { profileId: 'ida', mtime: 1, firstName: 'Ida', lastName: 'Boll', tickets: ['visitor'], isPublished: true, note: '' };
  const [person] = TestBed.inject(OrgProfileService).put(
    'expo',
    [{ ...json, photo: '/ida.webp', country: 'NO', category: 'press', ...fields }],
    {},
  );
  return person as OrgProfileSource;
}

describe('the form of a person', () => {
  beforeEach(() => TestBed.configureTestingModule({ providers: provideStoreWith() }));

  it('creates a person without what the update that follows says', () => {
    const created = creationOf({
      ...fresh,
      basic: { ...fresh.basic, firstName: ' Ida ', lastName: 'Boll', photo: { url: '/upload', id: 'upload' } },
      bio: { bio: TranslatedText.fromJson({ DE_DE: '**Rad**' }) },
    });
    expect(JSON.parse(JSON.stringify(created))).toMatchObject({
      ...{ firstName: 'Ida', email: null, locale: 'DE_DE', photo: 'upload', country: null, category: null, tickets: [] },
      ...{ bio: { DE_DE: '**Rad**' }, bioIsMarkdown: true },
    });
    expect(created).toMatchObject({ isSpeaker: undefined, deletePhoto: undefined });
  });

  it('sends only what the user has changed, and removes a picture by name', () => {
    const before = initialValue(stored(), noAssignments);
    const { basic, internal, company } = before;
    expect(changesOf(before, before)).toEqual({});
    const changed = {
      ...before,
      basic: { ...basic, photo: {} },
      company: { ...company, country: new Set<string>() },
      internal: { ...internal, category: new Set(['speaker']), tickets: new Set<string>() },
    };
    expect(changesOf(before, changed)).toEqual({ deletePhoto: true, country: null, category: 'speaker', tickets: [] });
    expect(changesOf(before, { ...before, basic: { ...basic, photo: { url: '/upload', id: 'upload' } } })).toEqual({ photo: 'upload' });
  });

  it('keeps what was entered for somebody of whom only a part is stored yet, and then follows the changes of others', () => {
    const form = new PersonForm(fresh, speakerForm);
    form.group.controls.basic.patchValue({ firstName: 'Ida', lastName: 'Boll' });
    form.group.controls.sessions.setValue({ lectures: new Set([opening, closing]) });
    form.keep(initialValue(stored({ isSpeaker: false }), noAssignments));
    expect(changesOf(form.before, form.value)).toMatchObject({ isSpeaker: true });

    form.show(initialValue(stored({ isSpeaker: false, mtime: 2, note: 'Call her' }), { ...noAssignments, lectures: new Set([opening]) }));
    const { sessions, internal, basic } = form.value;
    expect([sessions.lectures, internal.note, basic.isSpeaker]).toEqual([new Set([opening, closing]), 'Call her', true]);
  });

  it('accepts a link of which only the name in the network is stored', () => {
    const { value, group } = new PersonForm(initialValue(stored({ linkedin: 'ida-boll' }), noAssignments), personForm);
    expect([value.social.linkedin, group.controls.social.valid]).toEqual(['https://www.linkedin.com/in/ida-boll', true]);
  });

  it.each([
    ['people', personForm, { email: { required: true }, linkedin: { linkedin: true } }],
    ['speakers', speakerForm, { email: null, linkedin: null }],
  ])('checks the address and the links of %s', (_, kind, errors) => {
    const { basic, social } = new PersonForm({ ...fresh, social: { ...fresh.social, linkedin: 'no profile' } }, kind).group.controls;
    const { email, lastName } = basic.controls;
    expect({ email: email.errors, linkedin: social.controls.linkedin.errors }).toEqual(errors);
    email.setValue('ida@');
    lastName.setValue(' ');
    expect([email.errors, lastName.errors]).toEqual([{ email: true }, { required: true }]);
  });
});
