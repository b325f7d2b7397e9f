/*
 * Browser tests that let calls fail, lose their answers or answer late, and then compare what the
 * backend did with what the screen says. Tables describe the actions: how to open and change a
 * form, which call it makes, which buttons send it and what shows that it is done. Three kinds of
 * tests are generated from them: a record corrected after a troubled attempt, an action whose
 * answer is lost, and one whose answer is slow. `press` and `sendSlowly` do the sending. The steps
 * of a test share one backend, so counts are always taken as a difference from before.
 */
import type { Locator, Page, Request } from '@playwright/test';
import { toBase64Url } from '../../src/core/hyperlinks/hyperlink.api';
import { type Call, DEADLINE } from '../../src/core/requests/call';
import { authApi } from '../../src/core/session/auth.api';
import { SECOND } from '../../src/core/time/time-units';
import { accountApi } from '../../src/repositories/account/account.api';
import { agencyEventApi } from '../../src/repositories/agency-event/agency-event.api';
import { announcementApi } from '../../src/repositories/announcement/announcement.api';
import { anonConfigApi } from '../../src/repositories/anon-config/anon-config.api';
import { ballotApi } from '../../src/repositories/ballot/ballot.api';
import { bookingApi } from '../../src/repositories/booking/booking.api';
import { bugApi } from '../../src/repositories/bug-report/bug.api';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { contentReportApi } from '../../src/repositories/content-report/content-report.api';
import { customEmailApi } from '../../src/repositories/custom-email/custom-email.api';
import { agencyEmailTemplateApi, orgEmailApi, orgEmailTemplateApi } from '../../src/repositories/email-template/email-template.api';
import { enrollmentApi } from '../../src/repositories/enrollment/enrollment.api';
import { eventApi } from '../../src/repositories/event/event.api';
import { formatApi } from '../../src/repositories/format/format.api';
import { groupApi } from '../../src/repositories/group/group.api';
import { inviteApi, inviteConfigApi } from '../../src/repositories/invite/invite.api';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { pageApi } from '../../src/repositories/page/page.api';
import { postApi } from '../../src/repositories/post/post.api';
import { productApi } from '../../src/repositories/product/product.api';
import { purchaseApi } from '../../src/repositories/purchase/purchase.api';
import { roomApi } from '../../src/repositories/room/room.api';
import { spotApi } from '../../src/repositories/spot/spot.api';
import { ticketAccessApi } from '../../src/repositories/ticket/ticket-access.api';
import { ticketApi } from '../../src/repositories/ticket/ticket.api';
import { ticketCategoryApi } from '../../src/repositories/ticket-category/ticket-category.api';
import { ticketShopApi } from '../../src/repositories/ticket-shop/ticket-shop.api';
import { vendorApi } from '../../src/repositories/vendor/vendor.api';
import { answersShown, type App, expect, pendingRequests, phone, test } from '../fixtures';
import { importSheet } from '../import-sheet';
import { type FormRow, formOf, openForm, TYPED } from './forms';

/**
 * One pattern for the different ways in which screens say that the outcome is unknown. A screen
 * that words its doubt differently has to be added here, or its row fails.
 */
const doubt = /We could not confirm whether|Network connection failed|check in again to find out|rating could not be saved/;
/**
 * Hides the global `console` in this module, so nothing can be logged here under that name.
 */
const console = '/org/expo/admin';

/**
 * A string has to match the whole text of an element. A function is for what plain text can't tell
 * apart, such as the state within one row of a table.
 */
type Shown = string | RegExp | ((page: Page) => Locator);

interface Action extends FormRow {
  /** The call that must not be carried out twice. */
  readonly call: Pick<Call<object, object>, 'url' | 'deadline'>;
  /** The buttons that send it, in turn. */
  readonly send?: readonly (string | RegExp)[];
  /** What the screen shows once it is done, and not before; by default, the new record. */
  readonly shows?: readonly Shown[];
  /**
   * With a lost answer, the screen must show doubt instead of `shows`. With a late answer the
   * doubt has to disappear again, and `shows` is then checked as for other rows.
   */
  readonly isUnsure?: true;
  /** The dialog does not close after it. */
  readonly staysOpen?: boolean;
}

/**
 * Fields are filled one after the other in the order of the record's keys. Labels must match
 * exactly, and the first match is taken if a label occurs more than once.
 */
const fill = (texts: Readonly<Record<string, string>>) => async (form: Locator) => {
  for (const [label, text] of Object.entries(texts)) await form.getByLabel(label, { exact: true }).first().fill(text);
};

/** After a lost answer, only the user can find out whether it was done. This shows if the answer is late. */
const unsure = (...shows: readonly Shown[]) => ({ isUnsure: true, shows }) as const;

/** Without a form, there is nothing to do before the button is pressed. */
const button = (name: string | RegExp) => ({
  // The button stands in for the form's field, so that a row without a form can be opened like the
  // others.
  field: (scope: Locator) => scope.getByRole('button', { name }).first(),
  change: async () => {},
  send: [name],
});

/** A row of a table, whose form has what is to be pressed. */
const inRow = (name: string, then: (form: Locator, page: Page) => Promise<unknown> = async () => {}) => ({
  field: (scope: Locator) => scope.getByRole('row', { name }).first(),
  // Clicking the row opens its dialog. `then` gets the last dialog on the page and can do what
  // must come before the first button of `send`.
  change: async (scope: Locator, page: Page) => {
    await scope.getByRole('row', { name }).first().click();
    await then(page.getByRole('dialog').last(), page);
  },
});

/**
 * Shared by rows for invitations and reminders as well as by the changed settings, which have to
 * lead to the same message.
 */
const sendingMails = 'Sending invitation emails in progress...';
const mailSent = 'We have sent you an email!';

/** What one row of a table says: others may say the same already. */
const rowSays = (name: string, state: string) => (page: Page) => page.getByRole('row', { name }).getByText(state, { exact: true });

/** A field of a new product's form, which loads until there is the product. */
const productName = (page: Page) => page.getByRole('textbox', { name: 'Name (English)' });

/**
 * Spread into a row after its address. The lines become the text of the sheet, the first of them
 * being the column titles; `record` is a text that must be on the screen after the import.
 */
const upload = (name: string, record: string, ...lines: readonly string[]) => ({
  ...button(name),
  // The import sends the call by itself, which is why `send` is empty and there is nothing left to
  // press.
  change: (_: Locator, page: Page) => importSheet(page, name, lines.join('\n')),
  send: [],
  ...unsure(/^(File|The file has been) imported/, record), // also in the table
});

/**
 * All that creates, sends, books or pays something, and that the backend would do twice. Calls with a `progressId` are not among it, nor is what
 * does no harm: uploads, exports, statistics, a call that runs already, a payment that is only prepared, a second check-in at a session.
 */
const actions: Readonly<Record<string, Readonly<Record<string, Action>>>> = {
  'olga adds to her event': {
    'a room': { ...formOf('a room'), call: roomApi.create },
    'a format': { ...formOf('a format'), call: formatApi.create },
    'a meeting spot': { ...formOf('a meeting spot'), change: fill({ 'Name (English)': TYPED, Priority: '1' }), call: spotApi.create },
    'a ticket category': {
      ...formOf('a ticket category'),
      change: fill({ 'Name (English)': TYPED, Quantity: '666' }),
      call: ticketCategoryApi.create,
    },
    'a page': { ...formOf('a page'), call: pageApi.create },
    'a speaker': {
      ...formOf('a speaker'),
      change: fill({ 'First name': 'Ida', 'Last name': TYPED }),
      call: orgProfileApi.create,
      send: [/^Save$/, 'Publish and Save'],
    },
    'an exhibitor': { ...formOf('an exhibitor'), call: vendorApi.create },
    'an e-mail': {
      ...formOf('an e-mail'),
      change: fill({ 'Template name': TYPED, 'Subject (English)': 'Trains' }),
      call: orgEmailTemplateApi.create,
    },
    'an invitation': {
      ...formOf('an invitation'),
      change: fill({ 'First name': 'Ida', Email: 'ida@sample.test' }),
      call: inviteApi.invite,
      shows: ['ida@sample.test'],
    },
    'a link for visitors': {
      address: `${console}/general/access`,
      press: ['Add link'],
      // The new link has no name yet, so its row is found by the text that stands in place of its
      // URL.
      field: (scope) => scope.getByRole('row', { name: 'URL will be generated when saving' }).getByRole('textbox'),
      call: anonConfigApi.create,
      shows: [(page) => page.getByRole('main').getByText('Saved', { exact: true })],
    },
    'a product': {
      address: `${console}/product/list`,
      press: ['New Product'],
      // The menu is not looked for within the scope but on the whole page, as a menu can be
      // attached outside the area that opened it.
      field: (scope) => scope.page().getByRole('menuitem').first(),
      // Choosing the kind of product already sends the call. `send` has to be empty, since the
      // default would look for a Save button.
      change: (_, page) => page.getByRole('menuitem').first().click(),
      call: productApi.create,
      send: [],
      shows: [productName],
    },
    'a post': { ...formOf('a new post'), call: postApi.create, send: ['Post'] },
  },

  'olga imports': {
    sessions: {
      address: `${console}/lecture/list`,
      ...upload('Import', 'Trams', 'Title,Start,End', 'Trams,2026-06-17 10:00,2026-06-17 11:00'),
      call: lectureApi.addCsv,
    },
    speakers: {
      address: `${console}/people/speakers`,
      ...upload('Upload speakers', 'Boll', 'First name,Last name', 'Ida,Boll'),
      call: orgProfileApi.addCsv,
    },
    exhibitors: {
      address: `${console}/vendor/list`,
      ...upload('Import', 'Abel Nine', 'Name,Booth', 'Abel Nine,A01'),
      call: vendorApi.addCsv,
    },
    invitations: {
      address: `${console}/invite/list`,
      ...upload('Upload invitations', 'ada@sample.test', 'First name,Last name,E-mail,Ticket', 'Ada,Lind,ada@sample.test,Business'),
      call: inviteApi.addCsv,
    },
  },

  'olga writes to people': {
    'an announcement': {
      ...formOf('an announcement'),
      call: announcementApi.add,
      send: ['Send', 'Send now'],
      ...unsure('Announcement sent'),
    },
    'a test of an e-mail': {
      address: `${console}/email-configurations/emails`,
      press: ['Preview'],
      ...button('Send test email to yourself'),
      call: customEmailApi.sendSample,
      ...unsure('Test email sent to olga@sample.test'),
      staysOpen: true,
    },
    'an e-mail to everybody': {
      address: `${console}/email-campaigns/list`,
      press: ['Send How to get here'],
      ...button('Send now'),
      call: orgEmailApi.send,
      ...unsure('Everybody who had not had it yet gets this email now'),
    },
    'all invitations': {
      address: `${console}/invite/basic`,
      ...button('Send invitations'),
      call: inviteApi.send,
      send: ['Send invitations', 'OK'],
      ...unsure(sendingMails),
    },
    'all reminders': {
      address: `${console}/invite/basic`,
      ...button('Send reminders'),
      call: inviteApi.remind,
      send: ['Send reminders', 'OK'],
      ...unsure(sendingMails),
    },
    'the form of a speaker': {
      address: `${console}/people/list`,
      ...inRow('Kilbride'),
      call: orgProfileApi.sendForm,
      send: ['Send email', /^Send form email$/],
      shows: ['The email has been sent.'],
    },
    'a link to edit a page': {
      address: `${console}/vendor/list`,
      ...inRow('Halvoro', async (form, page) => {
        // All this only leads to the form for the address and sends nothing yet. The steps are not
        // in `send` because the address has to be filled in between the menu and the last button.
        await form.getByRole('button', { name: 'Send email' }).click();
        await page.getByRole('menuitem', { name: 'Link to edit its page' }).click();
        await page.getByLabel('Email addresses').fill('office@halvoro.test');
      }),
      call: vendorApi.sendEditForm,
      send: ['Send'],
      ...unsure('Sent to office@halvoro.test'),
    },
    'a form for speakers': {
      address: `${console}/vendor/list`,
      ...inRow('Halvoro', async (form, page) => {
        await form.getByRole('button', { name: 'Send email' }).click();
        await page.getByRole('menuitem', { name: 'Link to name its speakers' }).click();
        await page.getByLabel('Email addresses').fill('office@halvoro.test');
      }),
      call: vendorApi.sendSpeakerForm,
      send: ['Send'],
      ...unsure('Sent to office@halvoro.test'),
    },
    'a link to edit sessions': {
      address: `${console}/vendor/list`,
      ...inRow('Halvoro'),
      call: vendorApi.sendLectureForm,
      send: ['Send email', 'Link to edit its sessions', /^Send$/],
      ...unsure('Sent to hello@halvoro.test'),
    },
  },

  'olga decides': {
    'an approval': {
      address: `${console}/booking/list`,
      ...inRow('Jorinde Achterberg'),
      call: bookingApi.update,
      send: ['Approve'],
      shows: [rowSays('Jorinde Achterberg', 'Approved')],
    },
    'an accepted purchase': {
      address: `${console}/booking/partner-booking`,
      ...inRow('Weserbote Kurier'),
      call: purchaseApi.decide,
      send: ['Accept'],
      shows: [rowSays('Weserbote Kurier', 'Accepted')],
    },
    'the way in for an invited person': {
      address: `${console}/invite/list`,
      ...button('New invitation'),
      // Somebody has to be invited before they can be let in, so the step makes its own invitation
      // first. It then opens the new row, whose dialog has the buttons named in `send`.
      change: async (scope, page) => {
        await scope.getByRole('button', { name: 'New invitation' }).click();
        await page.getByRole('dialog').getByLabel('Email', { exact: true }).fill('nina@sample.test');
        await page.getByRole('button', { name: 'Save' }).click();
        await page.getByRole('row', { name: 'nina@sample.test' }).click();
      },
      call: inviteApi.forceJoin,
      send: ['Let in without an answer', /^Let in$/],
      shows: [rowSays('nina@sample.test', 'Registered')],
    },
    'the removal of an invitation': {
      address: `${console}/invite/list`,
      field: (scope) => scope.locator('tbody').getByRole('checkbox').first(),
      // The box is looked for in the table's body, which leaves out one in the head that might
      // select everything. Removing then takes two presses of the same name, the second one in the
      // question.
      change: (scope) => scope.locator('tbody').getByRole('checkbox').first().check(),
      call: inviteApi.removeSelected,
      send: ['Remove', 'Remove'],
      shows: ['Nothing selected'],
    },
    'an entry': {
      address: `${console}/start`,
      press: ['Manual check-in'],
      field: (scope) => scope.getByRole('searchbox', { name: 'Search ticket' }),
      // The search field is on the page, but the ticket is chosen from the group of results, so
      // that no other button with the same name is hit.
      change: async (scope, page) => {
        await scope.getByRole('searchbox', { name: 'Search ticket' }).fill('caruana');
        await page.getByRole('group', { name: 'Tickets' }).getByRole('button', { name: 'Caruana' }).click();
      },
      call: ticketApi.checkIn,
      send: ['Check in'],
      shows: ['First Entry'],
      only: 'phone',
    },
  },

  agnes: {
    'an event': {
      ...formOf('an event'),
      // Besides the title, the switch is turned, so the event is sent with another state than the
      // form started with.
      change: async (form) => {
        await form.getByLabel('Title (English)', { exact: true }).fill(TYPED);
        await form.getByRole('switch', { name: 'Published' }).click();
      },
      call: agencyEventApi.create,
    },
    'a template': {
      address: '/agency/townway/none/email-template-grid',
      press: ['New template'],
      field: 'Template name',
      change: fill({ 'Template name': TYPED, 'Subject (English)': 'Trains' }),
      call: agencyEmailTemplateApi.create,
    },
    'a sample of an e-mail': {
      address: '/agency/townway/none/email-template-grid',
      press: ['New template'],
      ...button('Send me a sample'),
      call: orgEmailApi.sendSample,
      staysOpen: true,
      ...unsure('Sample sent to agnes@sample.test'),
    },
    'an edit link': {
      address: '/agency/townway/none/events-overview',
      ...inRow('Harbour Summit'),
      call: agencyEventApi.sendForm,
      send: ['Send them an edit link', /^Send$/],
      ...unsure('The organisers have been sent the edit link'),
    },
  },

  anna: {
    'a report': {
      ...formOf('a report'),
      change: (form) => form.getByRole('radio', { name: 'Spam' }).check(),
      call: contentReportApi.add,
      send: ['Send'],
      ...unsure('Thank you. We will look into it.'),
    },
    'a shared message': { ...formOf('the people to share with'), call: chatApi.copyBlurb, send: ['Share'], ...unsure('Message shared') },
    'a proposed session': { ...formOf('a proposed session'), call: lectureApi.createScheduled, send: ['Propose'] },
    'a discussion': { ...formOf('a new discussion'), call: lectureApi.createImmediate, send: ['OK'] },
    'a bug report': {
      ...formOf('a bug report'),
      call: bugApi.report,
      send: ['Report issue'],
      ...unsure('Your bug report has been sent, thank you.'),
    },
    'another address': {
      ...formOf('another email address'),
      change: fill({ 'Add another email address': 'anna@home.test' }),
      call: accountApi.sendEmailAliasLink,
      send: [/^Add$/],
      ...unsure(/We have sent a link to anna@home.test/),
    },
    'a plan': {
      ...formOf('the plan'),
      call: accountApi.updateSubscription,
      send: ['Change plan', 'Change plan'],
      shows: [/Team Mivora Until/],
    },
    'the end of the account': {
      address: '/settings/account',
      ...button('Delete account permanently'),
      call: accountApi.sendDeleteAccountVerificationEmail,
      ...unsure(/^We sent you an email to confirm your request/),
    },
    'a new password': {
      ...formOf('a new password'),
      change: fill({ 'Old password': 'sample-password', 'New password': 'elderberry-9', 'Repeat the new password': 'elderberry-9' }),
      call: accountApi.changePassword,
      send: ['Change password'],
      shows: ['Your password has been changed'],
    },
  },

  sam: {
    'a message with a declined vote': {
      ...formOf('a message with a declined vote'),
      call: ballotApi.reject,
      send: ['Decline'],
      shows: ['Change my votes'],
    },
    'a credit card': {
      ...formOf('a credit card'),
      change: fill({ 'Card number': '4242 4242 4242 5556' }),
      call: accountApi.updateBilling,
      send: [/^Add$/],
      shows: ['Card ending in 5556'],
    },
  },

  vera: {
    'a product': {
      address: '/org/expo/vendor/exhibitor/exhibitor0',
      ...button('Add to “Products”'),
      call: productApi.vendorCreate,
      shows: [productName],
    },
  },

  nobody: {
    'a link to log in': {
      address: '/ngx-signin/login/email',
      change: fill({ 'Email address': 'anna@sample.test' }),
      call: authApi.sendLoginLink,
      send: [/^Login by email/],
      ...unsure(mailSent),
    },
    'a link to register': {
      address: '/ngx-signin/anon/register/expo/visitors',
      change: fill({ 'Email address or ticket number': 'bea@sample.test' }),
      call: authApi.sendRegistrationLink,
      send: ['Continue'],
      ...unsure(mailSent),
    },
    'the same link again': {
      address: '/ngx-signin/email-validation/send/nina@sample.test',
      ...button(/^Resend/),
      call: authApi.sendValidationEmail,
      ...unsure(),
    },
    'the proof of a ticket again': {
      address: `/ngx-signin/ticket/email/validate/${toBase64Url('expo-MIVORA-T1006')}`,
      ...button(/^Resend/),
      call: ticketAccessApi.sendValidationEmail,
      ...unsure(),
    },
    'a link to a new password': {
      address: '/ngx-signin/login-link/send',
      change: fill({ 'Email address': 'anna@sample.test' }),
      call: authApi.sendPasswordReset,
      send: ['Change password'],
      ...unsure(mailSent),
    },
    'the list of tickets': {
      address: '/ngx-signin/ticket/email',
      change: (form) => form.getByRole('textbox').fill('nina@sample.test'),
      call: ticketAccessApi.sendListEmail,
      send: ['Search invitations'],
      ...unsure('We have found your ticket, and sent you an email!'),
    },
    'an account': {
      address: '/ngx-signin/register/password',
      change: fill({ 'Email address': 'ada@sample.test', Password: 'elderberry-9' }),
      call: authApi.register,
      send: ['Sign up'],
      shows: [mailSent],
    },
    'a ticket': {
      address: '/ngx-shop/expo?students=1',
      field: 'Email address',
      // The form is the scope for the text fields only; the checkbox is looked for on the whole
      // page, and there must be just one, as a locator with several matches would fail.
      change: async (form, page) => {
        const buyer = { 'Email address': 'kim@sample.test', 'First name': 'Kim', 'Last name': 'Okafor' };
        await fill({ ...buyer, 'Job title': 'Planner', 'Company or organisation': 'Quayline' })(form);
        await page.getByRole('checkbox').check();
      },
      call: ticketShopApi.order,
      send: [/^Order/],
      shows: ['Thank you for your order'],
    },
  },
};

/** Calls with a `progressId`, which the backend carries out once. */
const drafts: Readonly<Record<string, Readonly<Record<string, Action>>>> = {
  anna: {
    'a group': {
      ...formOf('a new group'),
      // The group's name is on the second page of the form, so a person has to be chosen and Next
      // pressed before it can be filled in.
      change: async (form, page) => {
        await form.getByRole('checkbox', { name: /^Elena/ }).click();
        await page.getByRole('button', { name: 'Next' }).click();
        await page.getByLabel('Group name').fill(TYPED);
      },
      call: groupApi.create,
      send: ['Create'],
    },
    'a meeting': { ...formOf('a new meeting'), call: eventApi.createGeneric, send: ['Send'] },
  },
  olga: {
    'a session': {
      ...formOf('a session'),
      address: `${console}/lecture/list`,
      call: lectureApi.create,
      send: [/^Save$/, 'Publish and Save'],
    },
  },
};

/**
 * The last item of the list is the one rated. Opening, changing and sending all go through this
 * one locator.
 */
const twoStars = (scope: Locator) => scope.getByRole('listitem').last().getByLabel('2 of 5 stars');

/** Changes that may be sent again, and whose end shows elsewhere or leads on. */
const changes: Readonly<Record<string, Readonly<Record<string, Action>>>> = {
  olga: {
    'an attendee': {
      ...formOf("a session's attendees"),
      call: enrollmentApi.add,
      send: ['Apply'],
      shows: [(page) => page.getByRole('region', { name: 'Attendees' }).getByText('Ben Adeyami')],
    },
    'a check-in to a session': {
      address: '/org/expo/program/lecture/session1',
      press: ['Attendees'],
      ...button('Check in Anna Wintermoor'),
      call: enrollmentApi.checkIn,
      shows: [(page) => page.getByRole('region', { name: 'Attendees' }).getByText('Checked in')],
    },
    'a session of a speaker': {
      address: `${console}/people/speakers`,
      ...inRow('Kilbride', async (form, page) => {
        // The text narrows the list, but only choosing the option assigns the session. The row has
        // no `send` of its own, so the default Save follows.
        await form.getByRole('combobox', { name: 'Assign existing session' }).fill('Shift plans people keep');
        await page.getByRole('option', { name: 'Shift plans people keep' }).click();
      }),
      call: lectureApi.update,
      shows: [],
    },
    "a link's name": {
      address: `${console}/general/access`,
      // Row 0 is the head of the table, so `nth(1)` is the first link.
      field: (scope) => scope.getByRole('row').nth(1).getByRole('textbox'),
      call: anonConfigApi.update,
      shows: [(page) => page.getByRole('main').getByText('Saved', { exact: true })],
    },
    'invitations that wait': {
      address: `${console}/invite/basic`,
      field: (scope) => scope.getByRole('switch', { name: 'Send invitations automatically' }),
      // The switch only brings up a question; the call is sent by the OK that follows.
      change: (scope) => scope.getByRole('switch', { name: 'Send invitations automatically' }).click(),
      call: inviteConfigApi.update,
      send: ['OK'],
      shows: [sendingMails],
    },
    'other days for an event': {
      address: '/org/summit/admin/general/settings',
      field: (scope) => scope.locator('mv-settings-card', { has: scope.page().getByRole('heading', { name: 'Time and date' }) }),
      // Moves the event without changing how many days it has: three are added, then the first
      // three removed. Adding comes first so that the list can't run empty on the way, whatever
      // its length.
      change: async (scope, page) => {
        const card = scope.locator('mv-settings-card', { has: page.getByRole('heading', { name: 'Time and date' }) });
        for (let day = 1; day <= 3; day++) await card.getByRole('button', { name: 'Add' }).click();
        for (let day = 1; day <= 3; day++)
          await card
            .getByRole('button', { name: /^Remove/ })
            .first()
            .click();
        // The card's own Save asks first, and only the Save in that question sends the call. Each
        // is looked for in its own scope because both have the same name.
        await card.getByRole('button', { name: 'Save' }).click();
        await page.getByRole('dialog', { name: 'Save this change?' }).getByRole('button', { name: 'Save' }).click();
      },
      call: organizationApi.update,
      send: [],
      shows: [(page) => page.getByRole('dialog', { name: 'Take the sessions along?' })],
    },
  },
  'olga in the settings': {
    'invitations that wait': {
      address: `${console}/invite/basic`,
      field: (scope) => scope.getByRole('combobox', { name: 'Sending' }),
      // The same setting as the switch of the other user's row, but reached through a list that
      // has to be saved. It therefore needs Save before the OK of the question.
      change: async (scope, page) => {
        await scope.getByRole('combobox', { name: 'Sending' }).click();
        await page.getByRole('option', { name: 'Automatically' }).click();
      },
      call: inviteConfigApi.update,
      send: ['Save', 'OK'],
      shows: [sendingMails],
    },
  },
  anna: {
    'stars for a speaker': {
      address: '/org/expo/program/lecture/session0',
      press: ['Rate speakers'],
      field: twoStars,
      // The click on the stars is itself the sending, so `send` is empty and the dialog stays
      // open.
      change: (scope) => twoStars(scope).click(),
      call: orgProfileApi.rate,
      send: [],
      staysOpen: true,
      shows: [(page) => page.getByRole('radio', { name: '2 of 5 stars', checked: true })],
    },
    'a way into an event': {
      address: '/onboarding?orgId=expo',
      field: (scope) => scope.getByRole('button', { name: 'Skip' }),
      // Skips every question but the last, because only the last Skip joins the event and belongs
      // to `send`. With a maximum of 5 on the progress bar, the loop clicks 4 times and leaves the
      // fifth.
      change: async (scope, page) => {
        const questions = Number(await page.locator('progress').getAttribute('max'));
        for (let question = 1; question < questions; question++) await scope.getByRole('button', { name: 'Skip' }).click();
      },
      call: orgProfileApi.join,
      send: ['Skip'],
      shows: [(page) => page.getByRole('heading', { name: 'Programme' })],
    },
  },
  nobody: {
    "the proof of a ticket's address": {
      address: `/ngx-signin/ticket/result/${toBase64Url('T1006')}`,
      ...button('Verify ticket email'),
      call: ticketAccessApi.sendValidationEmail,
      shows: [/your ticket email address/],
    },
  },
};

/**
 * Spreading an absent entry adds nothing, so a user may be missing from some of the tables. If two
 * tables had the same name for a user, the later one would win, so names have to differ.
 */
const rowsOf = (who: string) => ({ ...actions[who], ...drafts[who], ...changes[who] });

/**
 * Only what the tests read from a request's body. It is optional because calls from `actions` are
 * counted here as well.
 */
interface NewJson {
  readonly progressId?: string;
}

/**
 * Must differ from `TYPED`: the tests check that the one is on the screen and the other has gone.
 */
const CORRECTED = 'Day trains to the hills';

/** The field in which the user corrects a new record after the first attempt, and what is typed there. */
const corrections: Readonly<Record<string, Readonly<Record<string, string | readonly [label: string, text: string]>>>> = {
  'olga adds to her event': {
    'a room': 'Name (English)',
    'a format': 'Name (English)',
    'a meeting spot': 'Name (English)',
    'a ticket category': ['Quantity', '667'],
    'a page': 'Title (English)',
    'a speaker': 'Last name',
    'an exhibitor': 'Name (English)',
    'an e-mail': 'Template name',
    'an invitation': 'Last name',
    'a post': 'Title',
  },
  olga: { 'a session': 'Title (English)' },
  agnes: { 'an event': 'Title (English)', 'a template': 'Template name' },
  anna: { 'a group': 'Group name', 'a meeting': 'Subject' },
};

/**
 * What a trouble gets from the test: it decides when to send, correct and wait, while the test
 * knows the form, its buttons and the field.
 */
interface Attempt {
  readonly page: Page;
  readonly call: Action['call'];
  readonly send: () => Promise<unknown>;
  /** Waits until the user has read that it has failed. */
  readonly failed: (message?: RegExp) => Promise<void>;
  /**
   * 'NEARLY' leaves out the last character, so 667 becomes 66. The text then differs both from the
   * first version and from the final one.
   */
  readonly correct: (isNearly?: 'NEARLY') => Promise<void>;
  /** Waits until the backend has made the record. */
  readonly made: () => Promise<void>;
}

/** How a record is sent, and then corrected. */
const troubles: Readonly<Record<string, (attempt: Attempt) => Promise<unknown>>> = {
  'a failure and a lost answer': async ({ page, call: { url }, send, failed, correct }) => {
    // The first attempt never reaches the backend; it is simply answered with an error.
    await page.route(`**${url}`, (route) => route.fulfill({ status: 500 }));
    await send();
    await failed(/internal error|We could not confirm whether|Network connection failed/);
    await page.unrouteAll();
    // The second attempt is stored although its answer is lost, so it must carry a text of its
    // own. Only then does the final check show that the third attempt has replaced it and not just
    // found it there.
    await correct('NEARLY');
    // The call arrives, and after that nothing gets an answer. Reads are not repeated after a 500, so nobody waits for them.
    let isAway = false;
    await page.route('**/api/**', async (route) => {
      // Other calls fail too, so the app can't look up whether the record was made and has to stay
      // in doubt.
      if (!route.request().url().endsWith(url)) return route.fulfill({ status: 500 });
      // Only the first arrival is passed on to the backend. Whatever the app repeats by itself
      // afterwards is cut off without being carried out.
      if (!isAway) await route.fetch();
      isAway = true;
      return route.abort();
    });
    await send();
    await failed();
    // Whoever gives up now reads that the record may be there.
    const question = page.getByRole('dialog', { name: 'You have changed content of this form' });
    // Going back with unsaved content brings up the question, whose words must mention the attempt
    // without an answer and not only the changed form.
    await page.goBack();
    await expect(question).toContainText('has not been answered, so it may have worked');
    await question.getByRole('button', { name: 'Close' }).click();
    // `correct` fills a field in the last dialog on the page, so the question must have gone
    // before the form can be corrected again.
    await expect(question).toBeHidden();
    await page.unrouteAll();
    await correct();
    await send();
  },
  'an answer that comes after the next attempt': async (attempt) => {
    // The second attempt is made while the backend has not yet begun with the first. The route is
    // still in place, so a request sent in the meantime waits for the same release.
    const answer = await sendSlowly(attempt);
    await attempt.correct();
    await attempt.send();
    answer();
  },
  'an answer that comes while it was corrected': async (attempt) => {
    const answer = await sendSlowly(attempt);
    await attempt.correct();
    answer();
    // Here the record exists before the next press, but with the old text. Sending must change
    // that record and not add a second one.
    await attempt.made();
    await attempt.send();
  },
};

/** The backend works on it until the returned function is called. */
async function sendSlowly({ page, call, send, failed }: Pick<Attempt, 'page' | 'call' | 'send' | 'failed'>): Promise<() => void> {
  // Some calls are allowed more time than others, so the waiting below follows the call's own
  // deadline. The test must have installed the page's clock beforehand.
  const { url, deadline = DEADLINE } = call;
  let answer = () => {};
  const held = new Promise<void>((resolve) => (answer = resolve));
  // Held before the fetch, so nothing is done in the backend until the release. The route stays in
  // place after this function returns, and the caller has to remove it.
  await page.route(`**${url}`, (route) => held.then(async () => route.fulfill({ response: await route.fetch() })));
  // Listens from before the press, and the clock is moved only when the request is out: moved
  // earlier, it would run past the deadline before that had started.
  const sent = page.waitForRequest(`**${url}`);
  await send();
  await sent;
  // Longer than the user waits, also while the app looks for what was done, and not as long as it listens.
  await page.clock.fastForward(deadline);
  // Unlike the jump before it, this runs through the time and fires timers as often as they are
  // due, so checks that the app repeats do take place.
  await page.clock.runFor(10 * SECOND);
  await failed();
  return answer;
}

// The backend needs it for its first preview. On a busy machine it loads for longer than the app waits for an answer.
test.beforeAll(() => import('mjml'));

// Three troubles for each of the four entries, so twelve tests. Each has its own page, while the
// records of one entry are made one after the other.
for (const [trouble, attempt] of Object.entries(troubles))
  for (const [who, fields] of Object.entries(corrections))
    test(`${who}: what was corrected after ${trouble} is stored`, async ({ app, backend, page }) => {
      await page.clock.install();
      // The first word of the key is the user: 'olga adds to her event' signs in olga.
      await app.signIn(who.split(' ')[0]!);

      for (const [name, field] of Object.entries(fields))
        await test.step(name, async () => {
          // A plain string names the field and gets the common text. A pair brings its own text,
          // for a field such as a quantity that can't take words.
          const [label, text] = typeof field === 'string' ? [field, CORRECTED] : field;
          const { call, send = ['Save'], ...row } = rowsOf(who)[name]!;
          /** The backend makes one record for each `progressId`. */
          const made = async () =>
            new Set((await backend.calls(call)).flatMap(({ isDone, body }, i) => (isDone ? ((body as NewJson).progressId ?? i) : []))).size;
          // Repetitions with the same `progressId` count as one record, a finished call without
          // one counts by its position, and unfinished calls not at all. Three finished calls with
          // the ids p, p and none give the set of p and 2, so two records.
          const before = await made();
          const form = await openForm(app, row);
          await form.change();
          let names = send;
          await attempt({
            page,
            call,
            send: async () => {
              // The first time, all buttons are pressed in turn. For a speaker that is Save and
              // then the question about publishing; later attempts press only Save.
              await press(page, names);
              names = send.slice(0, 1); // whether to publish it was asked before
            },
            // Without an argument it waits for the texts of a missing answer. A trouble that fails
            // in another way passes its own pattern.
            failed: async (text = /We could not confirm whether|Network connection failed/) => {
              await expect(page.getByText(text).first(), name).toBeVisible();
              const message = page.getByRole('dialog', { name: /something went wrong|not reachable/ });
              // Such a message lies over the form and would keep the correction from reaching the
              // field. It does not come with every failure, so it is closed only if it is there.
              if (await message.isVisible()) await message.getByRole('button', { name: 'OK' }).click();
            },
            made: () => expect.poll(made).toBe(before + 1),
            correct: (isNearly) =>
              page
                .getByRole('dialog')
                .or(page.getByRole('main'))
                .last()
                .getByLabel(label, { exact: true })
                .first()
                .fill(isNearly ? text.slice(0, -1) : text),
          });
          if (form.dialog) await expect(form.dialog, `${name}: the form has closed`).toHaveCount(0);
          await expect(page.getByText(text).filter({ visible: true }).first(), name).toBeVisible();
          // Where the corrected field held the first text, that text must be gone. For the ticket
          // category only the quantity was corrected, from 666 to 667, so its name has to be there
          // still, exactly once.
          await expect(page.getByText(TYPED).filter({ visible: true }), `${name}: the first version`).toHaveCount(
            text === CORRECTED ? 0 : 1,
          );
          // However many attempts were made, there must be one new record: none would mean a lost
          // correction, two a duplicate.
          expect((await made()) - before, `${name}: how many there are`).toBe(1);
          // Handlers that are still busy with a request may fail when they are removed, and that
          // must not fail the test.
          await page.unrouteAll({ behavior: 'ignoreErrors' });
        });
    });

/**
 * What has no form to correct, and that a press too many would do twice while the backend is slow: above all, what reaches other people. A new
 * product is not among it: its form is open already, without a button to press again, and fills itself when the product is there.
 */
const presses: Readonly<Record<string, readonly string[]>> = {
  'olga writes to people': Object.keys(actions['olga writes to people']!).filter((name) => name !== 'the form of a speaker'),
  'olga decides': ['an accepted purchase'],
  agnes: ['an edit link'],
  anna: ['a report', 'a shared message', 'another address', 'the end of the account'],
  sam: ['a message with a declined vote'],
  nobody: ['a link to log in', 'a link to register', 'a link to a new password', 'the list of tickets', 'a ticket'],
};

// The whole set is declared once for each device, and `here` then picks the rows that belong to
// it.
for (const [device, options] of Object.entries({ desktop: {}, phone }))
  test.describe(`on a ${device}`, () => {
    test.use(options);
    // A row without `only` belongs to the desktop, whereas 'an entry' names the phone. The empty
    // default is for users who have no rows in a table.
    const here = (rows: Readonly<Record<string, Action>> = {}) =>
      Object.entries(rows).filter(([, { only = 'desktop' }]) => only === device);

    // Users can be in more than one table, as anna is in all three; the set keeps their tests from
    // being declared twice under the same title.
    for (const who of new Set([actions, drafts, changes].flatMap((it) => Object.keys(it)))) {
      // Only the rows of `actions` are tried with a lost answer. Those of `drafts` and `changes`
      // take part in the slow tests below.
      const sentOnce = here(actions[who]);
      if (sentOnce.length)
        test(`${who}: all is done once although the answer is lost, and the screen says what is true`, async ({ app, backend, page }) => {
          await begin(app, who);
          for (const [name, { call, send = ['Save'], shows, isUnsure, ...row }] of sentOnce)
            await test.step(name, async () => {
              const count = async () => (await backend.calls(call)).filter(({ isDone }) => isDone).length;
              const before = await count();
              const form = await openForm(app, row);
              // The backend carries the call out but answers with an error. This is set up before
              // the form is changed, because in rows with an empty `send` the change already sends
              // the call.
              await backend.control('fail', { path: call.url, status: 504, isCarriedOut: true, delay: 300 });
              await form.change();
              await press(page, send);
              if (!isUnsure && form.dialog) await expect(form.dialog, `${name}: the form has closed`).toHaveCount(0);
              // What can't be checked by the app must be shown as doubt. Everything else must be
              // shown as done, even though the answer never said so.
              for (const it of isUnsure ? [doubtOn(page)] : shownOn(page, shows)) await expect(it.first(), name).toBeVisible();
              // `press` clicks the last button twice unless it is in a menu, so this also proves
              // that a double click does not do it twice.
              expect((await count()) - before, `${name}: how often it was done`).toBe(1);
              const popup = page.getByRole('dialog', { name: 'something went wrong' });
              // Left open, this message would cover the screen of the next row.
              if (await popup.isVisible()) await popup.getByRole('button', { name: 'OK' }).click();
            });
        });

      // Whoever only waits is told as well.
      for (const isPressedAgain of [false, true]) {
        // Without a second press, the rows of all three tables are tried. With it, only the names
        // listed in `presses` remain, and a user without a list has none.
        const slow = here(rowsOf(who)).filter(([name]) => !isPressedAgain || presses[who]?.includes(name));
        if (!slow.length) continue;
        test(`${who}: what is slow is done once${isPressedAgain ? ', also if it is pressed again' : ''}, and the screen then says so`, async ({
          app,
          backend,
          page,
        }) => {
          await page.clock.install();
          // Starts before the login, so that no request of the page is missed when the test later
          // waits for the answers.
          const pending = pendingRequests(page);
          await begin(app, who);
          for (const [name, { call, send = ['Save'], shows, staysOpen, ...row }] of slow)
            await test.step(name, async () => {
              const count = async () => (await backend.calls(call)).filter(({ isDone }) => isDone).length;
              const before = await count();
              const form = await openForm(app, row);
              const requests: string[] = [];
              // Kept in a variable because the same function has to be handed over again to stop
              // listening. Otherwise it would go on collecting while the next rows run.
              const listen = (request: Request) => request.url().endsWith(call.url) && requests.push(request.url());
              page.on('request', listen);
              const answer = await sendSlowly({
                page,
                call,
                // The form is changed here and not before, since the change alone can send the
                // call. By now the route that holds it is in place.
                send: async () => {
                  await form.change();
                  await press(page, send);
                },
                failed: () => expect(doubtOn(page).first(), name).toBeVisible(),
              });
              const shown = shownOn(page, shows);
              // Makes sure that the sign of success means something: had it been there all along,
              // seeing it at the end would prove nothing. It also catches a screen that claims
              // success too early.
              for (const it of shown) await expect(it, `${name}: before it is done`).toHaveCount(0);
              if (isPressedAgain) {
                // What an action begins with takes longer than the answer to the first press.
                const answered = page.waitForResponse(`**${call.url}`).then((it) => it.finished());
                // Later routes are asked first, so this one delays every other call until the
                // first press is answered. `fallback` then hands the request on to the route that
                // holds the call itself, where `continue` would go round it.
                await page.route('**/api/**', async (route) => {
                  if (!route.request().url().endsWith(call.url)) await answered;
                  return route.fallback();
                });
                // Only the last button, as the earlier ones have already led here. Being the only
                // name, it is looked for on the whole page and not just in a dialog.
                await press(page, send.slice(-1));
              }
              answer();
              await answersShown(page, pending);
              // The late answer must clear the doubt without anybody pressing anything, or the
              // screen would contradict itself.
              await expect(doubtOn(page), name).toHaveCount(0);
              for (const it of shown) await expect(it.first(), name).toBeVisible();
              if (form.dialog && !staysOpen) await expect(form.dialog, `${name}: the form has closed`).toHaveCount(0);
              // Polled, as the backend starts only after the release and may finish a little later
              // than the screen.
              await expect.poll(async () => (await count()) - before, `${name}: how often it was done`).toBe(1);
              // The count above comes from the backend, this one from the page. A repeated request
              // that the backend recognises by its `progressId` or does not finish would show only
              // here.
              expect(requests, `${name}: how often it was sent`).toHaveLength(1);
              page.off('request', listen);
              await page.unrouteAll({ behavior: 'ignoreErrors' });
              // Some dialogs stay open after the action, and the next row needs a free screen.
              if (await page.getByRole('dialog').isVisible()) await page.keyboard.press('Escape');
            });
        });
      }
    }
  });

/** Logs in, and leaves what a form still keeps when the next one is opened. */
async function begin(app: App, who: string): Promise<void> {
  const { page } = app;
  const question = page.getByRole('dialog', { name: 'You have changed content of this form' });
  // The handler steps in whenever the question gets in the way of a later action, so no step has
  // to expect it. Tests of corrected records do without this function, as the question is part of
  // what they check.
  await page.addLocatorHandler(question, () => question.getByRole('button', { name: 'Discard' }).click());
  const [user] = who.split(' ');
  // The rows of 'nobody' are screens for people who are not logged in, so nothing is done for them
  // here.
  if (user !== 'nobody') await app.signIn(user!);
}

const doubtOn = (page: Page) => page.getByText(doubt).filter({ visible: true });

/** The form can name the record as well. */
const newRecord = (page: Page) => page.getByRole('main').getByText(TYPED, { exact: true });

/**
 * Only a missing `shows` means the new record. An empty list stays empty, so nothing is looked for
 * then, and the test relies on its other checks.
 */
function shownOn(page: Page, shows: readonly Shown[] = [newRecord]): readonly Locator[] {
  // `exact` has no effect on a regular expression, so such rows set their own limits. Hidden
  // matches are dropped, because a text may be in the page without being seen.
  return shows.map((it) => (typeof it === 'function' ? it(page) : page.getByText(it, { exact: true })).filter({ visible: true }));
}

/** Presses the buttons in turn, the last one twice. All but the first are in a question or a menu. */
async function press(page: Page, names: readonly (string | RegExp)[]): Promise<void> {
  for (const [i, name] of names.entries()) {
    // For ['Send reminders', 'OK'] the first is looked for on the whole page and the second only
    // in a dialog or menu. This keeps a button of the same name behind the question from being
    // pressed instead.
    const scope = i ? page.getByRole('dialog').or(page.getByRole('menu')) : page;
    const item = scope.getByRole('menuitem', { name });
    // The last visible match is taken, which among several open dialogs is the one that comes last
    // in the document.
    const control = scope.getByRole('button', { name }).or(item).filter({ visible: true }).last();
    // Two clicks in a row imitate an impatient user. A menu item gets only one even at the end,
    // since a menu usually closes on the first click and the second would hit whatever lies
    // beneath.
    await control.click({ clickCount: i < names.length - 1 || (await item.count()) ? 1 : 2 });
  }
}
