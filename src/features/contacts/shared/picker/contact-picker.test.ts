/*
 * Drives ContactPickerViewModel together with a real ContactSelection, by sending events and
 * reading the view that was emitted last. The store gives canned answers by URL, and blocking is
 * decided by a stub. setUp builds all of it under fake timers, subscribes to the view and lets the
 * pending timers run, so that a test starts with the list loaded. Real timers return after each
 * test.
 */
import { TestBed } from '@angular/core/testing';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { DirectoryLibRouteService } from '@navigation/screens/directory-lib-route.service';
import { emailEntry } from '@repositories/contact/address-book-entry';
import { contactApi } from '@repositories/contact/contact.api';
import { ContactService } from '@repositories/contact/contact.service';
import { of } from 'rxjs';
import { AddContactService } from '../create/add-contact.service';
import { type ContactPickerView, ContactPickerViewModel } from './contact-picker.view-model';
import { ContactSelection } from './contact-selection';

/**
 * Not in the order of the list: by last name or address the picker shows ben, zoe, invited and
 * then anna, who is also the account of the session.
 */
const people = {
  anna: { firstName: 'Anna', lastName: 'Wintermoor' },
  ben: { firstName: 'Ben', lastName: 'Adeyami', email: 'ben@sample.test' },
  zoe: { firstName: 'Zoë', lastName: 'Brandt' },
  invited: { email: 'invited@sample.test' },
};
/**
 * The keys become account ids, which is why the unique ids below read like `contact-ben`.
 */
const contacts = Object.entries(people).map(([accountId, names]) => ({ accountId, isOwn: true, ...names }));

function setUp() {
  vi.useFakeTimers();
  // Missing from the list answer, so this person appears only after `add`, through the manage and
  // read answers.
  const late = { accountId: 'nina', firstName: 'Nina', isOwn: true };
  const answers: Readonly<Record<string, object>> = {
    [contactApi.list.url]: { success: true, contacts, more: false },
    [contactApi.manage.url]: { success: true, add: ['nina'], remove: [] },
    [contactApi.read.url]: { success: true, contactById: { nina: { success: true, model: late } } },
  };
  const session = { getAuth: () => ({ accountId: 'anna', decoded: { accountId: 'anna' } }), getEmail: () => undefined };
  const gotoCreateContact = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      ContactPickerViewModel,
      ...provideStoreWith(({ url }) => answers[url] ?? { success: false }),
      { provide: AuthPersistenceService, useValue: session },
      { provide: DirectoryLibRouteService, useValue: { gotoCreateContact } },
      { provide: AddContactService, useValue: { isBlocked: ({ accountId }: { accountId: string }) => of(accountId === 'zoe') } },
    ],
  });
  const viewModel = TestBed.inject(ContactPickerViewModel);
  const selection = TestBed.runInInjectionContext(() => new ContactSelection());
  viewModel.params.set({ selection });
  // Each emission overwrites it. The helpers read it when they are called, so they work on the
  // latest view.
  let view!: ContactPickerView;
  viewModel.view.subscribe((it) => (view = it));
  vi.runOnlyPendingTimers();
  TestBed.inject(ContactService).put('', [{ accountId: 'bea', firstName: 'Bea', lastName: 'Aden' }], {}); // no contact of the user's
  const names = () => view.rows.map(({ person }) => person.fullName);
  // Finds only people whom the current search shows. With another name the row is undefined and
  // the handler throws.
  const toggle = (name: string) => viewModel.handle({ type: 'TOGGLE', row: view.rows.find(({ person }) => person.fullName === name)! });
  const search = (text: string) => viewModel.handle({ type: 'SEARCH', text });
  const add = () => {
    TestBed.inject(ContactService).manage([emailEntry({ email: 'nina@sample.test' })]);
    vi.advanceTimersByTime(1000); // requests are gathered
  };
  // `view` is a function because a plain value would stay at the view of the set-up.
  return { view: () => view, viewModel, names, toggle, search, add, selection, gotoCreateContact };
}

afterEach(() => vi.useRealTimers());

// Blank text lists the contacts alone. Case and accents do not matter, and each word is looked up
// by itself, so the last name may come first. With "ade" the person who is no contact turns up
// too, but after the contacts, although Aden sorts before Adeyami.
it.each([
  ['  ', ['Ben Adeyami', 'Zoë Brandt', 'invited@sample.test', 'Anna Wintermoor']],
  ['YAM', ['Ben Adeyami']],
  ['zoe', ['Zoë Brandt']],
  ['ade', ['Ben Adeyami', 'Bea Aden']],
  ['Adeyami Ben', ['Ben Adeyami']],
  ['sample.test', ['Ben Adeyami', 'invited@sample.test']],
  ['nobody', []],
])('finds by "%s"', (text, expected) => {
  const { search, names } = setUp();
  search(text);
  expect(names()).toEqual(expected);
});

it('ticks and unticks people, and shows everybody again for the next one', () => {
  const { view, search, toggle, names, selection } = setUp();
  search('ben');
  toggle('Ben Adeyami');
  // The search had left one row. The tick clears the text, so all four contacts are back.
  expect([view().text, names().length]).toEqual(['', 4]);
  toggle('invited@sample.test');
  expect(view().selected.map((it) => it.nameOrEmail)).toEqual(['Ben Adeyami', 'invited@sample.test']);
  expect([...view().selectedIds]).toEqual(['contact-ben', 'contact-invited']);
  // The second toggle of the same person unticks, which leaves only the invited one.
  toggle('Ben Adeyami');
  expect(selection.value.map((it) => it.json.accountId)).toEqual(['invited']);
});

it('does not tick whom the user has blocked', () => {
  const { toggle, selection } = setUp();
  toggle('Ben Adeyami');
  // The stub answers at once, so this person is ticked and unticked again within the call.
  toggle('Zoë Brandt');
  expect(selection.value.map((it) => it.json.accountId)).toEqual(['ben']);
});

it('leads to a new contact with the address that was typed', () => {
  const { search, viewModel, view, gotoCreateContact } = setUp();
  search('Dora Lund <dora@sample.test>');
  viewModel.handle({ type: 'ADD_CONTACT' });
  // The typed text is split into both names and the address, without its angle brackets.
  expect(gotoCreateContact).toHaveBeenCalledWith({ firstName: 'Dora', lastName: 'Lund', email: 'dora@sample.test' });
  expect(view().text).toBe('');
});

it('ticks whom the user adds to the address book meanwhile', () => {
  const { view, add, names, selection } = setUp();
  add();
  expect(names()).toContain('Nina');
  expect([...view().selectedIds]).toEqual(['contact-nina']);
  // The same account is added once more. ContactSelection compares unique ids, so there is still
  // one entry.
  add();
  expect(selection.value).toHaveLength(1);
  selection.reset();
  expect(view().selected).toEqual([]);
});
