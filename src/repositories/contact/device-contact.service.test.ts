import { TestBed } from '@angular/core/testing';
import type { DeviceContact } from '@core/phone-shell/phone-shell';
import { fakePhoneShell } from '@core/phone-shell/phone-shell.testing';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { LocalContactPermissionStorageService } from '@core/session/local-contact-permission-storage.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { typedEntry } from './address-book-entry';
import { contactApi } from './contact.api';
import { addressBookEntries, DeviceContactService, type KnownPerson } from './device-contact.service';

const person = (givenName: string | null, ...emails: readonly string[]): DeviceContact => ({
  name: { givenName, familyName: null },
  emails: emails.map((value) => ({ value })),
});

it('makes an entry for each address of the phone, under the first name that it has there', () => {
  const entries = addressBookEntries([
    { name: null, emails: [{ value: 'ada@sample.test' }] },
    person(null, 'ben@sample.test'),
    person('Ada', ' Ada@sample.test ', 'ada@sample.test', 'ada at home'),
    person('Ben', 'ben@sample.test', 'ada@sample.test'),
    { name: { givenName: 'Cleo' }, emails: null },
  ]);
  expect(entries.map(({ json }) => json)).toEqual([
    { accountId: null, firstName: 'Ben', lastName: '', trustName: false, source: 'PHONE', email: 'ben@sample.test' },
    { accountId: null, firstName: 'Ada', lastName: '', trustName: false, source: 'PHONE', email: 'ada@sample.test' },
  ]);
});

const ben = { accountId: 'ben', firstName: 'Benjamin', email: 'Ben@sample.test', photo: 'ben.jpg', isOwn: true };
const vera = { accountId: 'vera', firstName: 'Vera', email: 'vera@sample.test', photo: 'vera.jpg' };

it.each([
  [
    false,
    [
      ['Ben', 'ben', 'ben.jpg'],
      ['Vee', null, 'people/phone.svg'],
    ],
  ],
  [
    true,
    [
      ['Ben', 'ben', 'ben.jpg'],
      ['Vee', 'vera', 'vera.jpg'],
    ],
  ],
])('lists the people of the phone among the contacts, and knows their accounts if it may ask for them: %s', async (mayAsk, expected) => {
  const shell = fakePhoneShell();
  const asked: object[] = [];
  TestBed.configureTestingModule({
    providers: [
      shell.providers,
      provideStoreWith(({ url }, request) => {
        if (url === contactApi.list.url) return { success: true, contacts: [ben], more: false };
        if (url !== contactApi.readEmail.url) return { success: false };
        asked.push(request);
        return { success: true, contactById: { vera: { success: true, model: vera } }, notFound: [] };
      }),
      {
        provide: AuthPersistenceService,
        useValue: { getAuth: () => ({ accountId: 'me', decoded: { accountId: 'me' } }), getEmail: () => 'me@sample.test' },
      },
    ],
  });
  TestBed.inject(LocalContactPermissionStorageService).setUploadPermission(mayAsk);
  shell.contacts.findAll.mockResolvedValue([
    person('Vee', 'vera@sample.test'),
    person('Ben', 'ben@sample.test'),
    person('I', 'me@sample.test'),
  ]);
  const device = TestBed.inject(DeviceContactService);
  let people: readonly KnownPerson[] = [];
  device.people.subscribe(({ array }) => (people = array));
  await vi.waitFor(() => expect(people.map(({ firstName }) => firstName)).toEqual(['Benjamin']));

  shell.ready();
  expect(await device.load()).toBe(true);
  expect(people.map((it) => [it.firstName, 'json' in it && it.json.accountId, it.photo])).toEqual(expected);
  expect(asked).toEqual(mayAsk ? [{ emailList: ['vera@sample.test', 'ben@sample.test'] }] : []);
});

it.each([
  ['ada@sample.test', '', ''],
  [' Ada de Lund <ada@sample.test>', 'Ada de', 'Lund'],
  ['"Lund, Ada" <ada@sample.test>', 'Ada', 'Lund'],
])('reads the typed address %s', (text, firstName, lastName) => {
  expect(typedEntry(text)?.json).toMatchObject({ email: 'ada@sample.test', firstName, lastName });
});

it.each(['', 'ada', 'Ada Lund', 'ada@', 'ada@sample', 'ada@sample.test and ben'])('takes "%s" for no address', (text) => {
  expect(typedEntry(text)).toBeUndefined();
});
