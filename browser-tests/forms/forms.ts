/*
 * Holds the table of forms with unsaved content and the one function that opens a row of it. A row
 * is plain data: an address, then names to press, then a table row to open, and last the field
 * that proves the form is there. `openForm` works through these in that order and hands back
 * locators with a ready-made `change`. Tests either walk the whole table, whose outer keys begin
 * with the user to sign in as, or pick single rows by user and name.
 */
import { expect, type Locator, type Page } from '@playwright/test';
import { type App, openRow } from '../fixtures';

/** What the tests of forms type. */
export const TYPED = 'Night trains to the coast';

/** A form, and how to get there. `scope` in its functions is the dialog, or the page without one. */
export interface FormRow {
  /** The URL after "#" of the form, or of the screen that opens it. */
  readonly address: string;
  /** What to press there, by the names of buttons, links or menu items. */
  readonly press?: readonly (string | RegExp)[];
  /** The row of a table that opens it. */
  readonly row?: RegExp;
  /** A field of it, or its label; by default the first text field. */
  readonly field?: string | RegExp | ((scope: Locator) => Locator);
  /** For forms without a text field: what the user changes there. */
  readonly change?: (scope: Locator, page: Page) => Promise<unknown>;
  /** For a form that the other device does not have. */
  readonly only?: 'desktop' | 'phone';
}

/**
 * Hides the global `console` in this whole module, so nothing here can log through it.
 */
const console = '/org/expo/admin';
/**
 * Several forms start from this one screen; their rows differ in what they press there.
 */
const booth = '/org/expo/vendor/exhibitor/exhibitor0';

/**
 * The pattern is anchored only at the start, so the box may have more in its name after "Elena".
 */
const elena = (form: Locator) => form.getByRole('checkbox', { name: /^Elena/ });
/**
 * A click returns before the page need have reacted. Waiting for the tick makes sure that the form
 * really counts as changed when the caller goes on to leave or resize it.
 */
const chooseElena = async (form: Locator) => {
  await elena(form).click();
  await expect(elena(form)).toBeChecked();
};

/**
 * Serves as the field as well as the thing to press. A locator is looked up anew at each use, so
 * once a suggestion is made `last` may stand for another button; the rows that use it are
 * therefore checked for visibility, not for a value.
 */
const suggestion = (form: Locator) => form.getByRole('button', { name: /Make suggestion$/ }).last();
const suggest = (form: Locator) => suggestion(form).click();
/**
 * Field and change of the same row: its presence shows that the form is open, and choosing it
 * changes the form.
 */
const german = (form: Locator) => form.getByRole('radio', { name: 'Deutsch' });
/**
 * A plain string matches any part of a name and ignores case, so other radios may match too;
 * `first` takes the earliest in the document and avoids an error over several matches.
 */
const noVote = (form: Locator) => form.getByRole('radio', { name: 'No' }).first();

/** Every form of the app in which something can be lost, by who fills it in. */
export const forms: Readonly<Record<string, Readonly<Record<string, FormRow>>>> = {
  anna: {
    "a meeting's subject": { address: '/agenda/event/meeting2', press: ['Edit meeting'], field: 'Subject' },
    'the times of a vote': { address: '/agenda/event/meeting2', press: ['Change the times'], field: suggestion, change: suggest },
    'the deadline of a vote': {
      address: '/agenda/event/meeting2',
      press: ['Change the deadline'],
      field: 'Time',
      // A time field needs a time, so the default change, which fills in TYPED, would not do.
      change: (form) => form.getByLabel('Time').fill('13:00'),
    },
    'other times for an invitation': {
      address: '/agenda/event/meeting0',
      press: ['Propose another time'],
      field: suggestion,
      change: suggest,
    },
    'votes on a time': {
      address: '/agenda/event/meeting2',
      press: [/^Vote$|^Change my votes$/],
      field: noVote,
      // Looks the radio up again within the scope, the same way as `field` did.
      change: (form) => noVote(form).click(),
    },
    'the people to add to a meeting': { address: '/agenda/invite/meeting4', field: elena, change: chooseElena },
    'a message with the time of a meeting': { address: '/agenda/event/meeting2', press: [/^Choose Thu/] },
    'a new meeting': { address: '/inbox/chat/PAIR-anna-ben', press: ['Plan a meeting'], field: 'Subject', only: 'desktop' },
    'a new meeting on its page': { address: '/create-event/chat/PAIR-anna-ben', field: 'Subject', only: 'phone' },
    'a request to meet': {
      address: '/org/expo/pair-finder/participant/benPrf/PHONE_SPOT',
      field: /PM/,
      // Changes two things, the chosen radio and the message. The field that shows the form is
      // open is neither by name, but one labelled with "PM".
      change: async (form) => {
        await form.getByRole('radio').last().check();
        await form.getByPlaceholder('Add an optional message').fill('Bring the map');
      },
    },
    'a proposed session': { address: '/org/expo/unconference/schedule/meet-up', press: ['Start new discussion'], field: /^Title/ },
    'a note about a favourite': { address: booth, press: ['Add a note'] },
    'a new contact': { address: '/directory/create' },
    "a contact's name": { address: '/inbox/profile/PAIR-anna-ben', press: ['Rename'], field: 'Last name' },
    'a report': { address: '/org/expo/report/profile/benPrf' },
    "a group's name": { address: '/inbox/edit-group/elmsund', field: 'Group name' },
    'a new group': { address: '/create-group/members', field: elena, change: chooseElena },
    "a group's members": { address: '/create-group/edit/elmsund', field: elena, change: chooseElena },
    'the people to share with': { address: '/share/message/PAIR-anna-ben/message5', field: elena, change: chooseElena },
    'a new discussion': { address: '/org/expo/unconference/now', press: ['Start new discussion'] },
    'credits for an exhibitor': {
      address: '/org/expo/vendor/exhibitor/exhibitor1',
      press: ['Spend Credits'],
      field: 'Credits',
      // A spinbutton holds a number, which TYPED is not.
      change: (form) => form.getByRole('spinbutton').fill('7'),
    },
  },

  'anna in the settings': {
    'the own name': { address: '/settings/account', field: 'Last name' },
    'the own company': { address: '/settings/account', field: 'Company' },
    'another email address': { address: '/settings/account', field: 'Add another email address' },
    'the plan': { address: '/settings/account', change: (form) => form.getByRole('radio', { name: /Team/ }).click() },
    'the language': { address: '/settings/language', field: german, change: (form) => german(form).click() },
    'a new password': { address: '/settings/security', field: 'New password' },
    'a bug report': { address: '/settings/bug-report', field: 'Short error description' },
    'an override': { address: '/settings/beta-features', field: 'Link into the app' },
  },

  sam: {
    'a credit card': { address: '/settings/account', press: ['Add a credit card'], field: 'Card number' },
    'a message with a declined vote': { address: '/agenda/event/meeting2', press: ['Decline'] },
  },

  vera: {
    'the settings for meetings': {
      address: '/org/expo/booth-meetings/settings/exhibitor0',
      field: /^Question for visitors/,
      only: 'phone',
    },
    'a booked meeting': {
      address: '/org/expo/booth-meetings/edit/meeting3',
      field: 'Location',
      // The options are looked up in the whole page, not in the form, so the list may be drawn
      // outside it. Waiting for the last option to go keeps an open list from standing in the way
      // of what the test does next.
      change: async (form, page) => {
        await form.getByRole('combobox', { name: 'Location' }).click();
        await page.getByRole('option').last().click();
        await page.getByRole('option').last().waitFor({ state: 'hidden' });
      },
    },
    'the title of a document': { address: booth, press: [/^Edit title of/], field: 'Title (English)' },
    "an exhibitor's name": { address: booth, press: ['Edit name and pictures'] },
    "an exhibitor's description": { address: booth, press: ['Edit description'] },
    "an exhibitor's address": { address: booth, press: ['Edit contact information'] },
    'a new product': { address: booth, press: ['Add to “Products”'], field: 'Name (English)' },
  },

  olga: {
    'a new post': { address: '/org/expo/news/create/TEXT' },
    'a post': { address: '/org/expo/news/edit/post4' },
    'a product': { address: '/org/expo/products/innovations', press: [/^Back door atlas/, 'Edit product'], field: 'Name (English)' },
    "a session's attendees": {
      address: '/org/expo/program/lecture/session1',
      press: ['Attendees', 'Add attendee'],
      field: 'Choose On-site participants',
      // The field only tells that the form is open; the change is ticking a person in it.
      change: (form) => form.getByRole('checkbox', { name: 'Ben Adeyami' }).click(),
    },
  },

  'olga in the console': {
    'a settings card': { address: `${console}/general/settings`, field: 'Event name (English)', only: 'desktop' },
    'labels of tags': { address: `${console}/lecture/classification`, field: /^Tag label EN \d/, only: 'desktop' },
    'a page': { address: `${console}/pages`, press: ['Add page'], field: /^Title \(English/, only: 'desktop' },
    'a session': { address: `${console}/lecture/table`, press: ['New Session'], field: /^Title \(English/, only: 'desktop' },
    'a session on the planning table': {
      address: `${console}/lecture/table`,
      press: ['Build a kerb plan in ninety minutes'],
      field: /^Title \(English/,
      only: 'desktop',
    },
    'a proposal for a session': { address: `${console}/lecture/proposals`, row: /Tyres!/, field: /^Name/, only: 'desktop' },
    'a person': { address: `${console}/people/list`, press: [/^Add$/], field: /^First name/, only: 'desktop' },
    'a speaker': { address: `${console}/people/speakers`, press: [/^Add$/], field: /^First name/, only: 'desktop' },
    'an exhibitor': { address: `${console}/vendor/list`, press: ['New exhibitor'], field: /^Name \(English/, only: 'desktop' },
    'a ticket category': { address: `${console}/ticketing/config`, press: ['Add category'], field: /^Name/, only: 'desktop' },
    'an invitation': { address: `${console}/invite/list`, press: ['New invitation'], field: /^First name/, only: 'desktop' },
    'a quick filter': { address: `${console}/lecture/classification`, press: ['Add quick filter'], field: /^Label \(/, only: 'desktop' },
    'an announcement': { address: `${console}/announce`, field: 'Message', only: 'desktop' },
    'the text of an e-mail': { address: `${console}/email-configurations/emails`, field: /^Subject/, only: 'desktop' },
    'a room': { address: `${console}/room/rooms`, press: ['Add room'], field: 'Name (English)', only: 'desktop' },
    'a format': { address: `${console}/room/formats`, press: ['Add format'], field: 'Name (English)', only: 'desktop' },
    'a meeting spot': { address: `${console}/meeting-spot`, press: ['Add New Spot'], field: /^Name/, only: 'desktop' },
    'an e-mail': { address: `${console}/email-campaigns/list`, press: ['New template'], field: 'Template name', only: 'desktop' },
  },

  agnes: {
    'the company': { address: '/agency/townway/none/company', field: 'Company name (English)', only: 'desktop' },
    'a tag': { address: '/agency/townway/none/event-formats', field: /^Tag label EN \d/, only: 'desktop' },
    'an event': { address: '/agency/townway/none/events-overview', press: ['New event'], field: /^Title \(English/, only: 'desktop' },
  },
};

/**
 * Finds a row by its name alone, whoever it belongs to: 'a post' is not among the rows of anna,
 * sam or vera, so the search ends at olga. Should two users have a row of the same name, the first
 * in the table wins, so names meant for this must be unique. An unknown name throws here, since no
 * group is found to read from.
 */
export const formOf = (name: string): FormRow => Object.values(forms).find((rows) => name in rows)![name]!;

/** Opens a form, and returns what belongs to it; `change` fills it in. */
export async function openForm(app: App, { address, press = [], row, field, change }: FormRow) {
  const { page } = app;
  // Starts each form from a screen that has nothing to do with it. A row may be opened twice in a
  // row, and one without `press` has its form right at the address, so Back needs an earlier
  // screen to return to.
  await app.open('/#/ngx-debug/widgets?section=none');
  // Makes sure that the detour has arrived before the next address replaces it.
  await expect(page.getByRole('heading', { level: 1, name: 'Widgets' })).toBeVisible();
  await app.open(`/#${address}`);
  // In the given order, as each press may bring up the next control: 'Attendees' comes before 'Add
  // attendee'.
  for (const name of press) {
    const control = (role: 'button' | 'link' | 'menuitem' | 'tab') => page.getByRole(role, { name });
    // Rows needn't say which role a control has, as any of the four will do. Hidden ones are
    // dropped before `first` picks, or a match in a closed part of the page could be chosen and
    // the click would wait in vain. String names match in part, which is why some rows use /^Add$/
    // instead of 'Add'.
    await control('button').or(control('link')).or(control('menuitem')).or(control('tab')).filter({ visible: true }).first().click();
  }
  if (row) await openRow(page.getByRole('row', { name: row }));
  const dialog = page.getByRole('dialog');
  // With a dialog open both match, in document order, so `last` gives the dialog as long as it
  // comes after the start of the main region. Being looked up at each use, it also finds a dialog
  // that opens late.
  const scope = dialog.or(page.getByRole('main')).last();
  // A function gets the scope and decides by itself; a label is searched in the scope, without
  // table headers, which can carry the same label as the fields below them; without either it is
  // the first text field.
  const input =
    typeof field === 'function'
      ? field(scope)
      : (field ? scope.getByLabel(field).and(page.locator(':not(th)')) : scope.getByRole('textbox')).first();
  // Must come before the dialog is counted: `count` does not wait, and too early it would give 0
  // and make a form in a dialog pass for a page.
  await input.waitFor();
  return {
    field: input,
    dialog: (await dialog.count()) ? dialog : undefined,
    // Nothing is changed until the caller asks, so the same result also serves to test an
    // untouched form.
    change: () => (change ? change(scope, page) : input.fill(TYPED)),
  };
}
