/*
 * Tests the people picker's view model against a small fake server. `setUp` builds the view model
 * with invented people, answers its requests from fixed lists, and returns helpers that act and
 * then let time pass. The tests compare rows written as short strings, so that order, state and
 * choice are checked together.
 */
import { TestBed } from '@angular/core/testing';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { CreateContactDialogComponent } from '@features/contacts/shared/create/create-contact-dialog.component';
import { contactApi } from '@repositories/contact/contact.api';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { profileApi } from '@repositories/org-profile/profile.api';
import { searchApi } from '@repositories/search/search.api';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { of } from 'rxjs';
import { type ChosenPeople, type PeoplePickerView, PeoplePickerViewModel } from './people-picker.view-model';

/**
 * Ids are the first name in lower case, so Ben is 'ben' both here and among the contacts. There he
 * is called Benny, which lets the tests tell which of the two records a name comes from.
 */
const participants = ['Anna Arden', 'Ben Corley', 'Mia Moor', 'Zoe Zander'].map((name) => {
  const [firstName = '', lastName = ''] = name.split(' ');
  return { profileId: firstName.toLowerCase(), accountId: firstName.toLowerCase(), mtime: 1, firstName, lastName };
});
const contacts = [
  { accountId: 'ben', firstName: 'Benny', lastName: 'Corley', isOwn: true },
  { accountId: 'carl', firstName: 'Carl', lastName: 'Brandt', isOwn: true },
  { accountId: 'nora', email: 'nora@sample.test', isOwn: true },
];
/**
 * Readable by their account id but not in the contact list, so they turn up only if something asks
 * for them by id: the user, somebody chosen before, or the contact just added.
 */
const strangers = [
  { accountId: 'me', email: 'me@quay.test' },
  { accountId: 'pia', firstName: 'Pia', lastName: 'Dorn' },
  { accountId: 'new', firstName: 'Newcomer' },
];

interface Setting {
  readonly onlyContacts: boolean;
  readonly chosen?: ChosenPeople;
  readonly isGuest?: boolean;
}

function setUp({ onlyContacts, chosen, isGuest }: Setting) {
  // Has to come before the view model is created, so that its timers are fake ones too.
  // `afterEach` brings the real ones back.
  vi.useFakeTimers();
  const byId = (key: string, records: readonly object[]) =>
    Object.fromEntries(records.map((model) => [(model as Record<string, string>)[key], { success: true, model }]));
  const answer = (url: string, request: object): object => {
    const { text = '', cursor, onlyParticipants } = request as { text?: string; cursor?: string; onlyParticipants?: boolean };
    // Mia is in the event only as a speaker.
    const people = onlyParticipants ? participants.filter((it) => it.profileId !== 'mia') : participants;
    // Searches first names only. 'n' finds Anna and Ben, while 'benny' finds no participant.
    const found = people.filter((it) => it.firstName.toLowerCase().includes(text.toLowerCase()));
    // Pages of two: without a cursor come Anna and Ben, with one come Mia and Zoe. More is
    // announced only on a first page with over two matches.
    const page = cursor ? found.slice(2) : found.slice(0, 2);
    const answers: Readonly<Record<string, object>> = {
      [contactApi.list.url]: { contacts, more: false },
      [contactApi.read.url]: { contactById: byId('accountId', [...contacts, ...strangers]) },
      [profileApi.readByAccount.url]: { profileById: byId('accountId', participants) },
      [orgProfileApi.read.url]: { profileById: byId('profileId', participants) },
      [searchApi.profiles.url]: { profiles: page, more: !cursor && found.length > 2, cursor: '2' },
      [searchApi.profilesV1.url]: { profiles: page, cursor: !cursor && found.length > 2 ? '2' : null },
    };
    // A URL without a prepared answer is reported as a failure, so an unexpected request does not
    // pass for an empty result.
    return { success: !!answers[url], ...answers[url] };
  };
  // The dialog closes at once with 'new', the id of Newcomer among the strangers, whatever the
  // test typed before.
  const open = vi.fn((..._: unknown[]) => ({ afterClosed: () => of('new') }));
  TestBed.configureTestingModule({
    providers: [
      PeoplePickerViewModel,
      ...provideStoreWith(({ url }, request) => answer(url, request)),
      { provide: LoginService, useValue: { isLoggedIn: () => !isGuest, accountId: () => 'me', profileId: () => 'me' } },
      { provide: DialogService, useValue: { open } },
    ],
  });
  const viewModel = TestBed.inject(PeoplePickerViewModel);
  // Done before anything subscribes, so the first view already contains those who were chosen.
  if (chosen) viewModel.reset(chosen);
  viewModel.params.set({ orgId: 'expo', onlyContacts });
  let view!: PeoplePickerView;
  const changes: ChosenPeople[] = [];
  viewModel.view.subscribe((it) => (view = it));
  viewModel.changes.subscribe((it) => changes.push(it));
  // Advances the fake clock far enough for delayed searches and answers to arrive. `act` does so
  // after each event, so a test can look at the result right away.
  const settle = () => vi.advanceTimersByTime(2000);
  const act = (...[event]: Parameters<PeoplePickerViewModel['handle']>) => {
    viewModel.handle(event);
    settle();
  };
  // A question mark stands for a pending person and an asterisk for a chosen one, so 'Carl
  // Brandt?*' is both.
  const rows = () => view.rows.map(({ person, isPending, isChosen }) => `${person.fullName}${isPending ? '?' : ''}${isChosen ? '*' : ''}`);
  const toggle = (name: string) => {
    // Finds the row by its full name, so the person must be on display; otherwise reading
    // `isChosen` fails and the test with it.
    const row = view.rows.find(({ person }) => person.fullName === name)!;
    act({ type: 'TOGGLE', person: row, isChosen: !row.isChosen });
  };
  settle();
  return { viewModel, view: () => view, rows, act, toggle, changes, open };
}

afterEach(() => vi.useRealTimers());

it('offers participants and other contacts by name, and nobody out of turn while more are loading', () => {
  const { viewModel, rows, act, toggle, changes } = setUp({ onlyContacts: false });
  // The rows are ordered by last name, or by email where there is no name. Only Anna and Ben have
  // been loaded, so whoever comes after Corley is held back: a participant on the next page might
  // still belong in between. Carl fits before Corley and is shown.
  expect(rows()).toEqual(['Anna Arden', 'Carl Brandt?', 'Ben Corley']);
  act({ type: 'LOAD_MORE' });
  expect(rows()).toEqual(['Anna Arden', 'Carl Brandt?', 'Ben Corley', 'me@quay.test?', 'Mia Moor', 'nora@sample.test?', 'Zoe Zander']);
  toggle('Mia Moor');
  toggle('Carl Brandt');
  toggle('Mia Moor');
  // Each change carries the whole choice, not just the person toggled. Mia is listed as a profile
  // and Carl as an account.
  expect(changes).toEqual([
    { profiles: ['mia'], accounts: [] },
    { profiles: ['mia'], accounts: ['carl'] },
    { profiles: [], accounts: ['carl'] },
  ]);
  act({ type: 'SEARCH', text: 'n' });
  // While searching, the matching contacts come before the participants, so the order by last name
  // no longer runs through the whole list.
  expect(rows()).toEqual(['Carl Brandt?*', 'nora@sample.test?', 'Anna Arden', 'Ben Corley']);
  act({ type: 'SEARCH', text: 'benny' }); // as only the user calls him
  // The server finds nobody for this text, so the match comes from the contact's name. The row
  // still shows the name Ben has as a participant.
  expect(rows()).toEqual(['Ben Corley']);
  viewModel.reset({ profiles: [], accounts: ['ben'] }); // he has joined, and nobody has confirmed him
  expect(rows()).toEqual(['Benny Corley*']);
});

it('keeps those on offer who were chosen before, and chooses whom the user adds', () => {
  const { view, rows, act, toggle, changes, open } = setUp({ onlyContacts: true, chosen: { profiles: [], accounts: ['pia', 'carl'] } });
  // Pia is not a contact, yet she is offered because she was chosen at the start. The participants
  // Anna, Mia and Zoe are missing, and Ben goes by his name as a contact.
  expect(rows()).toEqual(['Carl Brandt*', 'Benny Corley', 'Pia Dorn*', 'nora@sample.test']);
  toggle('Pia Dorn');
  // Taking Pia out leaves her row in place, so the user can choose her again.
  expect(rows()).toContain('Pia Dorn');
  expect(view().chosen.map((it) => it.nameOrEmail)).toEqual(['Carl Brandt']);

  act({ type: 'SEARCH', text: 'Ada Lund' });
  act({ type: 'ADD_CONTACT' });
  // A name without an email address prefills nothing. With an address in angle brackets, as below,
  // the name is split and all three parts are passed on.
  expect(open).toHaveBeenLastCalledWith(CreateContactDialogComponent, { data: {} });
  act({ type: 'SEARCH', text: ' Ada Lund <new@sample.test>' });
  act({ type: 'ADD_CONTACT' });
  expect(open).toHaveBeenLastCalledWith(CreateContactDialogComponent, {
    data: { firstName: 'Ada', lastName: 'Lund', email: 'new@sample.test' },
  });
  expect(view().text).toBe('');
  // The dialog returned 'new' both times, yet the account is listed once: adding somebody again
  // neither doubles nor removes them.
  expect(changes.at(-1)).toEqual({ profiles: [], accounts: ['carl', 'new'] });
  expect(view().chosen.map((it) => it.nameOrEmail)).toEqual(['Carl Brandt', 'Newcomer']);
});

it('tells whether the user has typed a name without choosing anybody', () => {
  const { viewModel, act, toggle } = setUp({ onlyContacts: true });
  // Read before any event, so the list starts with the untouched state. Typing opens the search,
  // and choosing Carl closes it again.
  const states = [viewModel.hasOpenSearch];
  act({ type: 'SEARCH', text: 'carl' });
  states.push(viewModel.hasOpenSearch);
  toggle('Carl Brandt');
  expect([...states, viewModel.hasOpenSearch]).toEqual([false, true, false]);
});

it('shows nobody of the event to those who have come by an edit link, except themselves and who is or was chosen', () => {
  const { view, rows, act, toggle } = setUp({ onlyContacts: false, isGuest: true, chosen: { profiles: ['mia'], accounts: ['pia'] } });
  act({ type: 'ADD_CONTACT' });
  // Neither the contacts Carl and Nora nor the participants Anna, Ben and Zoe appear. Newcomer
  // does, because the dialog has just added that account.
  expect(rows()).toEqual(['Pia Dorn?*', 'me@quay.test?', 'Mia Moor*', 'Newcomer?*']);
  toggle('Mia Moor');
  expect(rows()).toContain('Mia Moor');
  toggle('Mia Moor');
  expect(view()).toMatchObject({ isSearchable: false, isLoading: false, hasFailed: false });
  // Mia was chosen again last but stands first, so profiles come before accounts rather than in
  // the order of choosing.
  expect(view().chosen.map((it) => it.nameOrEmail)).toEqual(['Mia Moor', 'Pia Dorn', 'Newcomer']);
});
