import { TestBed } from '@angular/core/testing';
import { first, firstValueFrom, lastValueFrom } from 'rxjs';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { NO_ACCOUNT_ID } from '../chat/chat.api';
import { contactEntry, emailEntry } from './address-book-entry';
import { contactApi, type ContactJson, ContactSource } from './contact.api';
import { type ContactModel, ContactService } from './contact.service';

const ben: ContactJson = { accountId: 'ben', firstName: 'Ben', lastName: 'Adeyami', email: 'ben@sample.test', isOwn: true };

describe('ContactService', () => {
  let contacts: ContactService;
  let answers: Record<string, object>;
  let requests: string[];
  const put = (json: ContactJson) => contacts.put('', [json], {})[0]!;

  beforeEach(() => {
    [answers, requests] = [{}, []];
    const answer = ({ url }: { readonly url: string }) => {
      requests.push(url);
      return answers[url] ?? { success: false };
    };
    const session = { getAuth: () => ({ accountId: 'anna', decoded: { accountId: 'anna' } }), getEmail: () => undefined };
    TestBed.configureTestingModule({ providers: [...provideStoreWith(answer), { provide: AuthPersistenceService, useValue: session }] });
    contacts = TestBed.inject(ContactService);
  });

  it('knows the user, and who has no name', () => {
    expect(put({ accountId: 'anna', firstName: 'Anna' })).toMatchObject({ youOrNameOrEmail: 'You', isMyself: true, isDefaultPhoto: true });
    expect(put({ accountId: 'x', email: 'x@sample.test' })).toMatchObject({
      youOrNameOrEmail: 'x@sample.test',
      source: ContactSource.MIVORA,
    });
  });

  it('tells the address book from others whom the app knows', async () => {
    answers[contactApi.list.url] = { success: true, contacts: [ben, { accountId: 'sam', lastName: 'Abel', isOwn: true }], more: false };
    put({ accountId: 'vera' });
    const own = await firstValueFrom(contacts.ownContacts(true).pipe(first(({ isLoading }) => !isLoading)));
    expect(own.array.map(({ accountId }) => accountId)).toEqual(['sam', 'ben']);
    expect((await firstValueFrom(contacts.allContacts(false))).array).toHaveLength(3);
  });

  it('names the sender who has no account, without asking for one', async () => {
    vi.useFakeTimers();
    const shown = contacts.contactModel(NO_ACCOUNT_ID, true).pipe(first());
    expect(await firstValueFrom(shown)).toMatchObject({ nameOrEmail: 'Anonymous' });
    const forGood = contacts.contactMap([NO_ACCOUNT_ID], true).subscribe();
    vi.advanceTimersByTime(1000);
    expect(requests).toEqual([]);
    forGood.unsubscribe();
    vi.useRealTimers();
  });

  it.each([
    [
      { firstName: 'Ben', lastName: 'Adeyami' },
      { displayFirstName: 'Ben', displayLastName: 'Adeyami', secondLine: 'z@sample.test', label: 'A' },
    ],
    [{ firstName: 'Élodie' }, { displayFirstName: 'Élodie', displayLastName: '', secondLine: 'z@sample.test', label: 'E' }],
    [{}, { displayFirstName: '', displayLastName: 'z@sample.test', secondLine: '', label: 'Z' }],
    [{ lastName: '4 You' }, { label: '#' }],
  ])('lists %o', (names, expected) => {
    expect(put({ accountId: 'z', email: 'z@sample.test', ...names })).toMatchObject(expected);
  });

  it('finds people by their e-mail address, and asks only for strangers', async () => {
    put(ben);
    const find = async (email: string) => {
      const contact = await firstValueFrom(contacts.byEmail(email));
      return contact && contact.accountId;
    };
    expect([await find('ben@sample.test'), requests]).toEqual(['ben', []]);
    expect(await find('sam@sample.test')).toBeUndefined();
    answers[contactApi.readEmail.url] = { success: true, contactById: {}, notFound: ['sam@sample.test'] };
    expect(await find('sam@sample.test')).toBe(false);
    // The e-mail address can be an alias of the account.
    answers[contactApi.readEmail.url] = { success: true, contactById: { sam: { success: true, model: { accountId: 'sam' } } } };
    expect(await find('sam@sample.test')).toBe('sam');
  });

  it('tells each caller the outcome of its own change', async () => {
    const refused = contacts.manage([], ['ben']);
    answers[contactApi.manage.url] = { success: true, add: ['new'], remove: [] };
    const added = contacts.manage([emailEntry({ email: 'new@sample.test' })]);
    expect(await lastValueFrom(refused)).toMatchObject({ status: 'ERROR' });
    expect(await lastValueFrom(added)).toMatchObject({ status: 'SUCCESS', model: { add: ['new'] } });
  });
});

describe('address book entries', () => {
  it('name a contact by its account, others by their address', () => {
    const contact = { ...ben, photo: '/ben.png' } as unknown as ContactModel;
    expect(contactEntry(contact)).toMatchObject({
      uniqueId: 'contact-ben',
      sortProperty: 'adeyami ben ben@sample.test',
      json: { accountId: 'ben', firstName: '', lastName: '', email: null, source: 'NONE' },
    });
    expect(emailEntry({ email: 'Zoë@sample.test', source: 'PHONE' })).toMatchObject({
      photo: 'people/phone.svg',
      uniqueId: 'email-Zoë@sample.test',
      nameOrEmail: 'Zoë@sample.test',
      sortProperty: 'zoe@sample.test',
      json: { accountId: null, firstName: '', lastName: '', trustName: false, email: 'Zoë@sample.test', source: 'PHONE' },
    });
    expect(['', 'Zoë', 'zoe@sample.test'].map((email) => emailEntry({ email }).isInvalid)).toEqual([true, true, false]);
  });
});
