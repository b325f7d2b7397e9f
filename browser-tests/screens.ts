/*
 * Describes, as plain data, which address of the app shows which heading, and to which user. The
 * addresses are complete once the module is loaded, because links are signed and ids are encoded
 * while the screens literal is evaluated. The prepare functions run later, and change the sample
 * backend or the page that the rows of one user share. Hence the order of rows matters: a row that
 * alters an event, a feature setting or the page itself stands last in its user's list, or before
 * rows that do not depend on what it altered. Many headings repeat texts of the sample data, and
 * must change together with them.
 */
import { sampleLinks } from '../sample-backend/controls/sample-links';
import { Tokens } from '../sample-backend/server/tokens';
import { type HyperlinkAction, toBase64Url } from '../src/core/hyperlinks/hyperlink.api';
import { DAY } from '../src/core/time/time-units';
import { type App, clock, type SampleBackend } from './fixtures';

/**
 * Pairs one address with the heading that shows that the right screen was reached. A row without
 * "only" counts for both devices, and one without phoneTitle expects the same heading on both. The
 * ticket shop row, for instance, expects "Sample Expo" on a desktop but "Choose ticket" on a
 * phone. A regular expression serves a heading with a part that varies, as in the row for
 * selecting participants. A prepare function has to return its promise, since the address must not
 * be opened before the change is made. The promise may carry a result of whatever type, so that a
 * row can simply return its backend call.
 */
export interface ScreenRow {
  /** The URL after "#" on a desktop. A phone is redirected to its own URL. */
  readonly address: string;
  /** The text of its `h1`. */
  readonly title: string | RegExp;
  /** The title on a phone, if it differs. */
  readonly phoneTitle?: string | RegExp;
  /** For a screen that the other device does not have. */
  readonly only?: 'desktop' | 'phone';
  /** Runs before the URL is opened. Its changes also apply to the following rows. */
  readonly prepare?: (backend: SampleBackend, app: App) => Promise<unknown>;
}

/**
 * Signs an action with the same Tokens class that the sample server has, and returns the token
 * that a row puts into its address as one path segment. The backend can accept the token only if
 * it checks it with the same password, so the two must be changed together. The second argument is
 * passed by the TICKET_SEARCH row alone; in the other rows it stays undefined. A validly signed
 * link need not lead to success: the LOGIN link for an address without an account expects "This
 * link no longer works", whereas the unsigned text "unreadable" expects "Link invalid."
 */
const link = (action: HyperlinkAction, to?: string) => new Tokens('sample-password').signLink(action, { to });
/**
 * Both must stay equal to the addresses of the sample accounts, because the links and paths below
 * look up data by them. They are put into the path as they are, which works since "@" needs no
 * escaping there. Tessa stands for a ticket holder in the ticket rows, and Anna for an account in
 * the rows about passwords, login links and email validation. The key "anna" in the screens below
 * is a plain property name, and has nothing to do with this constant.
 */
const [anna, tessa] = ['anna@sample.test', 'tessa@sample.test'];
/**
 * Five rows expect this heading: four of a logged-out user, after a login link, a password reset,
 * an email validation and a ticket validation, and one of Anna, after she has chosen another
 * primary address. If the app words it differently, this is the one place to change for them. The
 * row with the list of tickets has a longer heading of its own, "We have found 2 tickets, and sent
 * you an email!", where the 2 comes from nTickets=2 in its address.
 */
const mailSent = 'We have sent you an email!';

/**
 * Every screen of the app, grouped by the user who opens it: `nobody` is logged out, the others are sample accounts. screens.test.ts opens
 * each user's rows in order, in one page, on both devices.
 */
export const screens: Readonly<Record<string, readonly ScreenRow[]>> = {
  nobody: [
    { address: '/ngx-signin/ticket/menu', title: 'Welcome' },
    { address: '/ngx-signin/login/email', title: 'Login' },
    { address: '/ngx-signin/register/email', title: 'Create your account' },
    { address: '/ngx-signin/login/password', title: 'Login' },
    { address: '/ngx-signin/register/password', title: 'Sign up with email' },
    { address: `/ngx-signin/login-link/resend/${anna}`, title: mailSent },
    { address: '/ngx-signin/login-link/send', title: "Can't remember your password?" },
    { address: `/ngx-signin/password-reset/resend/${anna}`, title: mailSent },
    { address: `/ngx-signin/password-reset/use/${link({ actionType: 'PASSWORD_RESET', email: anna })}`, title: 'New password' },
    { address: `/ngx-signin/email-validation/send/${anna}`, title: mailSent },
    { address: `/ngx-signin/link-expired/EMAIL_VALIDATION/${anna}`, title: 'This link has already been used or has expired' },
    { address: '/ngx-signin/whitelabel/login/quayside', title: 'Quayside Fairs' },
    { address: '/ngx-signin/scan', title: 'Scan QR code' },
    { address: '/ngx-signin/ticket/email', title: 'Join event or community' },
    { address: '/ngx-signin/ticket/email/select', title: 'Join event or community' },
    { address: '/ngx-signin/ticket/code', title: 'Enter join code manually' },
    { address: `/ngx-signin/ticket/result/${toBase64Url('T1007')}`, title: 'Your ticket was found' },
    { address: `/ngx-signin/ticket/email/validate/${toBase64Url('expo-MIVORA-T1006')}`, title: mailSent },
    { address: `/ngx-signin/ticket/result/${toBase64Url('nobody@sample.test')}`, title: 'No current or future ticket found' },
    { address: `/ngx-signin/ticket/email/list/${tessa}?nTickets=2`, title: 'We have found 2 tickets, and sent you an email!' },
    { address: '/ngx-signin/join-code', title: 'Join event or community' },
    { address: '/ngx-signin/anon/register/expo/visitors', title: 'Join Sample Expo' },
    {
      address: `/ngx-signin/subscriber/summit/${link({ actionType: 'ORG', orgId: 'summit', actionTarget: 'START' })}`,
      title: 'Join Harbour Summit',
    },
    { address: '/ngx-shop/expo?threeDays=2', title: 'Sample Expo', phoneTitle: 'Choose ticket' },
    { address: `/action/${link({ actionType: 'TICKET_SEARCH', email: tessa }, tessa)}`, title: 'Your tickets were found' },
    { address: `/action/${link({ actionType: 'ORG_INVITE', orgId: 'expo', interactive: false })}`, title: 'You are invited' },
    { address: `/action/${link({ actionType: 'LOGIN', email: 'nobody@sample.test' })}`, title: 'This link no longer works' },
    { address: '/action/unreadable', title: 'Link invalid.' },
    {
      address: '/nowhere',
      title: '404: Not Found',
      // Disables `setInterval`, so that the screen does not redirect home while it is checked.
      prepare: (_, { page }) => page.evaluate('void (setInterval = () => 0)'),
    },
  ],

  anna: [
    {
      address: `/oauth/${toBase64Url(JSON.stringify(sampleLinks.find((it) => it.actionType === 'OAUTH2_REQUEST')))}`,
      title: 'Parcel Atlas wants to access your mivora account',
    },
    { address: '/org/expo/program/list', title: 'Programme' },
    { address: '/org/expo/program/line-up', title: 'Programme', only: 'desktop' },
    { address: '/org/expo/program/table', title: 'Programme' },
    { address: '/org/expo/program/lecture/session0', title: 'Cold chains, warm cities' },
    { address: '/org/expo/program/chat/session0', title: 'Cold chains, warm cities', only: 'phone' },
    { address: '/org/expo/speed-date/session30', title: 'One minute, one new face' },
    { address: '/org/expo/program/now-live', title: 'Now live', phoneTitle: 'Programme' },
    { address: '/org/expo/unconference/now', title: 'Discussions' },
    { address: '/org/expo/unconference/schedule/meet-up', title: 'Meet-up' },
    { address: '/org/expo/home', title: 'Home' },
    { address: '/org/expo/participants/list/participants', title: 'Participants' },
    { address: '/org/expo/participants/list/favorites', title: 'Participants' },
    { address: '/org/expo/participants/list/speakers', title: 'Participants' },
    { address: '/org/expo/participants/participant/person0Prf', title: 'Amara Lindqvist' },
    { address: '/org/expo/participants/participant/annaPrf', title: 'Anna Wintermoor' },
    { address: '/org/expo/vendor/exibitors', title: 'Exhibitors' },
    { address: '/org/expo/vendor/sponsors', title: 'Sponsors' },
    { address: '/org/expo/networking-tables/list', title: 'Networking tables' },
    { address: '/org/expo/proposals', title: 'Proposals' },
    { address: '/org/expo/proposal/proposal1', title: 'Bread at four: a bakery without a van' },
    { address: '/org/expo/proposal/unknown', title: 'Proposals' },
    { address: '/org/expo/vendor/exhibitor/exhibitor1', title: 'Halvoro' },
    { address: '/org/expo/vendor/sponsor/exhibitor40', title: 'Hobbinfold' },
    { address: '/org/expo/vendor/exhibitor/unknown', title: 'Exhibitors' },
    { address: '/org/expo/products/innovations', title: 'Products' },
    { address: '/org/expo/products/innovations/product0', title: 'Cargo bike with a cold box' },
    { address: '/org/expo/products/innovations/unknown', title: 'Products' },
    { address: '/org/expo/map/ground', title: 'Ground floor' },
    { address: '/org/expo/map/ground?map=active-vendor!exhibitor1_features!booth-B11_flyTo!booth-B11!1', title: 'Ground floor' },
    { address: '/org/expo/map/ground?map=active-room!room2_features!forum_flyTo!forum!1', title: 'Upper floor' },
    { address: '/org/expo/map/site', title: 'Getting here' },
    { address: '/org/expo/map/unknown', title: 'Venue map' },
    { address: '/org/expo/news', title: 'Ride before you buy', phoneTitle: 'News' },
    { address: '/org/expo/news/common', title: 'Ride before you buy', phoneTitle: 'Posts' },
    { address: '/org/expo/news/post/post6', title: 'Four in the morning, in eight seconds' },
    { address: '/org/expo/news/post/unknown', title: 'News' },
    { address: '/org/expo/info/info', title: 'Getting here', phoneTitle: 'Practical info' },
    { address: '/org/expo/info/info/help', title: 'Help on site' },
    { address: '/org/expo/info/info/quiz', title: 'Guess your street' },
    { address: '/org/expo/info/info/unknown', title: 'Info' },
    { address: '/org-select', title: 'Select network', only: 'phone' },
    { address: '/inbox/list', title: 'Inbox', phoneTitle: 'Chats' },
    { address: '/inbox/chat/PAIR-anna-person2', title: 'Ingrid Solheim' },
    { address: '/inbox/search/PAIR-anna-ben/message5', title: 'Ben Adeyami' },
    { address: '/inbox/profile/PAIR-anna-person2', title: 'Ingrid Solheim' },
    { address: '/inbox/profile/GROUP-nightTable', title: 'Night logistics table' },
    { address: '/inbox/profile/GROUP-elmsund', title: 'Elmsund delegation' },
    { address: '/inbox/edit-group/elmsund', title: 'Group name & description', only: 'phone' },
    { address: '/create-chat', title: 'New chat', only: 'phone' },
    { address: '/share/message/PAIR-anna-ben/message5', title: 'Share with contacts', only: 'phone' },
    { address: '/create-group/members', title: 'New group', only: 'phone' },
    { address: '/create-group/edit/elmsund', title: 'Edit group members', only: 'phone' },
    { address: '/agenda/all', title: 'Calendar' },
    { address: '/agenda/confirmed', title: 'Calendar' },
    { address: '/agenda/arranged', title: 'Calendar' },
    { address: '/agenda/event/meeting0', title: 'Coffee at the loading dock' },
    { address: '/agenda/event/meeting2', title: 'Dinner by the harbour' },
    { address: '/agenda/event/unknown', title: 'Meeting invitation' },
    { address: '/org/expo/agenda/lecture/session0', title: 'Cold chains, warm cities' },
    { address: '/agenda/edit/meeting4/PERIOD', title: 'Change time', only: 'phone' },
    { address: '/agenda/edit/meeting2/OPTIONS', title: 'Edit Poll', only: 'phone' },
    { address: '/agenda/invite/meeting4', title: 'Add participants', only: 'phone' },
    { address: '/agenda/poll/meeting6', title: 'Answer time poll', only: 'phone' },
    { address: '/org/expo/pair-finder/participant/benPrf/SPOT', title: 'Pick meeting time', only: 'phone' },
    { address: '/org/expo/pair-finder/booth/exhibitor0/PHONE_BOOTH', title: 'Pick video call time', only: 'phone' },
    { address: '/create-event/chat/GROUP-elmsund', title: 'Set up meeting', only: 'phone' },
    { address: '/video/PAIR-anna-ben', title: 'Ben Adeyami' },
    { address: '/video-test', title: 'Test Video Call' },
    { address: '/directory/list', title: 'Contacts' },
    { address: '/directory/create', title: 'New contact', only: 'phone' },
    { address: '/profile-connect/code', title: 'QR Code' },
    { address: '/profile-connect/scan', title: 'Scan Mode' },
    { address: '/report/message/PAIR-anna-person2/message0', title: 'Report', only: 'phone' },
    { address: '/org/expo/report/post/post0', title: 'Report', only: 'phone' },
    { address: '/org/expo/report/profile/benPrf', title: 'Report', only: 'phone' },
    { address: '/settings/list', title: 'Account', phoneTitle: 'Settings' },
    { address: '/settings/account', title: 'Account' },
    { address: '/settings/organization', title: 'Networks' },
    { address: '/settings/security', title: 'Security' },
    { address: '/settings/notification', title: 'Notifications' },
    { address: '/settings/color-theme', title: 'Color Theme' },
    { address: '/settings/language', title: 'Language' },
    { address: '/settings/permission', title: 'Permissions' },
    { address: '/settings/beta-features', title: 'Beta features' },
    { address: '/settings/bug-report', title: 'Bug Report' },
    { address: '/settings/bot', title: 'Bot' },
    { address: '/ngx-signin/primary-email/select', title: 'Primary email address' },
    { address: '/ngx-signin/primary-email/sent/anna@work.test', title: mailSent },
    { address: '/org/unknown/home', title: 'This event does not exist.' },
    { address: '/org/closed/home', title: 'This network has been disabled' },
    {
      address: '/org/summit/home',
      title: 'This event has not opened yet',
      // Moves the opening of the summit to one day after the present, so that Anna, who is a
      // member, meets the notice instead of the home page. The date is computed when the row runs,
      // not when the module is loaded, and from the clock of the fixtures rather than from Date,
      // so that it lies ahead in the time that the tests go by. The row is Anna's last: a later
      // row of hers that opened the summit would find it closed as well.
      prepare: (backend) =>
        backend.control('change', { kind: 'event', id: 'summit', fields: { openingDate: { general: clock.now() + DAY } } }),
    },
  ],

  olga: [
    { address: '/org/expo/home', title: 'Home' },
    { address: '/org/expo/program/lecture/session0', title: 'Cold chains, warm cities' },
    { address: '/org/expo/vendor/exhibitor/exhibitor1', title: 'Halvoro' },
    { address: '/org/expo/proposal/proposal1/ratings', title: 'Bread at four: a bakery without a van' },
    { address: '/ngx-form/exhibitor/expo/exhibitor0', title: 'Quayline' },
    { address: '/org/expo/booth-meetings/list/exhibitor0', title: 'Partner meetings', only: 'phone' },
    { address: '/org/expo/booth-meetings/settings/exhibitor0', title: 'Settings', only: 'phone' },
    { address: '/org/expo/booth-meetings/edit/meeting3', title: 'A ride in the small van', only: 'phone' },
    { address: '/org/expo/news/create/TEXT', title: 'Create Post', only: 'phone' },
    { address: '/org/expo/news/edit/post4', title: 'Update Post', only: 'phone' },
    { address: '/org/expo/participants/select/expo/session1/local', title: /^Choose .* participants$/, only: 'phone' },
    { address: '/org/expo/admin/start', title: 'Event Administration', only: 'phone' },
    { address: '/m/org/expo/admin/check-in', title: 'On-site check-in', only: 'phone' },
    { address: '/m/org/expo/admin/check-in/list', title: 'Manual check-in', only: 'phone' },
    { address: '/m/org/expo/admin/check-in/session/session0', title: 'Check in', only: 'phone' },
    { address: '/org/expo/admin/general/settings', title: 'General' },
    { address: '/org/expo/admin/general/access', title: 'General' },
    { address: '/org/expo/admin/general/language', title: 'General' },
    { address: '/org/expo/admin/general/connections', title: 'General' },
    { address: '/org/expo/admin/general/menu', title: 'General' },
    { address: '/org/expo/admin/graphics/assets', title: 'Branding' },
    { address: '/org/summit/admin/graphics/colors', title: 'Branding' },
    { address: '/org/expo/admin/taxonomy/speakers', title: 'Classification tags' },
    { address: '/org/expo/admin/taxonomy/vendors', title: 'Classification tags' },
    { address: '/org/expo/admin/people/list', title: 'People' },
    { address: '/org/expo/admin/people/speakers', title: 'Speakers' },
    { address: '/org/expo/admin/participants/classification', title: 'Participants' },
    { address: '/org/expo/admin/lecture/list', title: 'Schedule' },
    { address: '/org/expo/admin/lecture/table', title: 'Schedule' },
    { address: '/org/expo/admin/lecture/classification', title: 'Schedule' },
    { address: '/org/expo/admin/lecture/proposals', title: 'Schedule' },
    { address: '/org/expo/admin/lecture/settings', title: 'Schedule' },
    { address: '/org/expo/admin/room/rooms', title: 'Rooms & Formats' },
    { address: '/org/expo/admin/room/formats', title: 'Rooms & Formats' },
    { address: '/org/expo/admin/meeting-spot', title: 'Meeting spots' },
    { address: '/org/expo/admin/meeting-spot/networking', title: 'Meeting spots' },
    { address: '/org/expo/admin/spot/on-site-meeting-reservations', title: 'Partner meetings' },
    { address: '/org/expo/admin/spot/virtual-meeting-reservations', title: 'Partner meetings' },
    { address: '/org/expo/admin/spot/partner-meeting-settings', title: 'Partner meetings' },
    { address: '/org/expo/admin/spot/reservations', title: 'Participant meetings' },
    { address: '/org/expo/admin/spot/settings', title: 'Participant meetings' },
    { address: '/org/expo/admin/vendor/list', title: 'Sponsors & Exhibitors' },
    { address: '/org/expo/admin/vendor/settings', title: 'Sponsors & Exhibitors' },
    { address: '/org/expo/admin/product/list', title: 'Products' },
    { address: '/org/expo/admin/product/settings', title: 'Products' },
    { address: '/org/expo/admin/pages', title: 'Custom tabs' },
    { address: '/org/expo/admin/booking/list', title: 'Bookings' },
    { address: '/org/expo/admin/booking/ticket', title: 'Bookings' },
    { address: '/org/expo/admin/booking/session-booking', title: 'Bookings' },
    { address: '/org/expo/admin/booking/partner-booking', title: 'Bookings' },
    { address: '/org/expo/admin/booking/email', title: 'Bookings' },
    { address: '/org/expo/admin/booking/settings', title: 'Bookings' },
    { address: '/org/expo/admin/email-configurations/emails', title: 'Email templates' },
    { address: '/org/expo/admin/email-configurations/branding', title: 'Email templates' },
    { address: '/org/expo/admin/email-campaigns/list', title: 'Email campaigns' },
    { address: '/org/expo/admin/email-campaigns/layout', title: 'Email campaigns' },
    { address: '/org/expo/admin/ticketing/config', title: 'Ticketing' },
    { address: '/org/expo/admin/ticketing/list', title: 'Ticketing' },
    { address: '/org/expo/admin/invite/list', title: 'Invitations' },
    { address: '/org/expo/admin/invite/basic', title: 'Invitations' },
    { address: '/org/expo/admin/announce', title: 'Announcements' },
    { address: '/org/expo/admin/groups', title: 'Announcements' },
    {
      address: '/org/expo/admin/menu-configuration',
      title: 'Menu configuration',
      // Switches on a feature for this screen, in an order that matters: first the entry is
      // stored, then the running app is left, and after that the row's address is opened. That
      // address differs from the one of the row before it only after the "#", so the browser would
      // merely change the hash, and the app would go on with the features that it knew at its
      // start. As the entry stays in the browser's storage, the row comes last, and no other
      // screen of Olga is checked with the feature on.
      prepare: async (_, { page }) => {
        // The function runs inside the page, so the entry lands in the storage of the origin that
        // the page shows at that moment. This needs a page that is already at the app, which the
        // rows before have seen to; on a blank page, the access to localStorage would throw.
        // setItem replaces an earlier value of this key, so this feature is the one that remains
        // listed.
        await page.evaluate(() => localStorage.setItem('Mivora-features', 'newOrgMenuPage'));
        // An image of the same origin is enough here: it ends the app's document without starting
        // the app again, and the stored entry is kept, because localStorage belongs to the origin
        // and not to the document. Opening the row's address from here is then a full page load.
        await page.goto('/favicon.svg'); // the app reads it when it starts
      },
    },
  ],

  agnes: [
    { address: '/agency/townway/none/company', title: 'General' },
    { address: '/agency/townway/none/language-support', title: 'General' },
    { address: '/agency/townway/none/event-formats', title: 'Event classification' },
    { address: '/agency/townway/none/events-overview', title: 'Events' },
    { address: '/agency/townway/none/email-template-grid', title: 'Email templates' },
  ],

  paula: [{ address: '/org/expo/admin/options', title: 'Event configuration' }],

  nina: [
    { address: '/onboarding', title: 'What is your name?' },
    { address: '/onboarding?orgId=expo', title: 'What is your name?' },
    {
      address: '/ngx-form/exhibitors/expo/nina',
      title: 'Edit company profile',
      // Makes Nina an administrator of two exhibitors, because the form in this row is addressed
      // by a user and not by a single company. Compare Olga's row for the form of exhibitor0,
      // whose address has the singular "exhibitor" and ends with the id of the company. The
      // function is async and awaits its calls, so its promise is fulfilled after the second
      // change, and the form cannot open while just one company is hers.
      prepare: async (backend) => {
        // Each control call names one id, hence one call per exhibitor, one after the other. If a
        // call fails, the loop stops there, and the rejected promise makes the preparation fail
        // instead of leading to a puzzling heading. The rows of the other users open exhibitor0,
        // exhibitor1 and exhibitor40, so these two can be changed without touching what those rows
        // expect.
        for (const id of ['exhibitor2', 'exhibitor3'])
          await backend.control('change', { kind: 'exhibitor', id, fields: { admins: ['nina'] } });
      },
    },
    {
      address: '/org/summit/home',
      title: 'You are not a member of this network',
      // The same address as in Anna's last row, but another reason for being kept out: here it is
      // the missing membership that counts, and the event has to be non-public for that notice to
      // be expected. Anna's row changes the opening date, this one the visibility, and each sets
      // just the field that its heading depends on. The arrow function returns the promise of the
      // call, so the address is opened after the event has changed. Nothing follows in Nina's list
      // that would need a public summit.
      prepare: (backend) => backend.control('change', { kind: 'event', id: 'summit', fields: { isPublic: false } }),
    },
  ],
};
