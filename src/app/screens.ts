/*
 * Joins what the features declare into one list of router states. Features contribute either
 * views, which go through `screenStates` in a single call, or finished states, which are spread in
 * as they are; home does both. The admin console, the agency pages, the exhibitor forms, the
 * ticket shop and the debug pages stand here with just a name, a parent, a URL and a function that
 * imports their states. The modules imported at the top, in contrast, are loaded together with
 * this one.
 */
import { agendaViews } from '@features/agenda/agenda.views';
import { boothMeetingsViews } from '@features/booth-meetings/booth-meetings.views';
import { callsViews } from '@features/calls/calls.views';
import { chatViews } from '@features/chat/chat.views';
import { closedDownViews } from '@features/closed-down/closed-down.views';
import { contactsViews } from '@features/contacts/contacts.views';
import { contentReportViews } from '@features/content-report/content-report.views';
import { exhibitorsViews } from '@features/exhibitors/exhibitors.views';
import { groupsViews } from '@features/groups/groups.views';
import { homeStates } from '@features/home/home.states';
import { homeViews } from '@features/home/home.views';
import { inboxViews } from '@features/inbox/inbox.views';
import { infoPagesViews } from '@features/info-pages/info-pages.views';
import { mapViews } from '@features/map/map.views';
import { newsViews } from '@features/news/news.views';
import { oauthConsentViews } from '@features/oauth-consent/oauth-consent.views';
import { onboardingStates } from '@features/onboarding/onboarding.states';
import { orgSelectViews } from '@features/org-select/org-select.views';
import { participantsViews } from '@features/participants/participants.views';
import { productsViews } from '@features/products/products.views';
import { programmeViews } from '@features/programme/programme.views';
import { settingsViews } from '@features/settings/settings.views';
import { signinStates } from '@features/signin/signin.states';
import { speedDateViews } from '@features/speed-date/speed-date.views';
import { proposalsViews } from '@features/proposals/proposals.views';
import { unconferenceViews } from '@features/unconference/unconference.views';
import { layoutStates } from '@navigation/layouts/layout.states';
import { screenStates, type ScreenViews } from '@navigation/screens/screen';
import type { StateDeclaration } from '@navigation/states/state-declaration';

/**
 * Importing a feature's views does nothing by itself: `screenStates` gets what is spread here, so
 * a new feature needs both lines.
 */
const views: readonly ScreenViews[] = [
  ...agendaViews,
  ...boothMeetingsViews,
  ...callsViews,
  ...chatViews,
  ...closedDownViews,
  ...contactsViews,
  ...contentReportViews,
  ...exhibitorsViews,
  ...groupsViews,
  ...homeViews,
  ...inboxViews,
  ...infoPagesViews,
  ...mapViews,
  ...newsViews,
  ...oauthConsentViews,
  ...orgSelectViews,
  ...participantsViews,
  ...productsViews,
  ...programmeViews,
  ...proposalsViews,
  ...settingsViews,
  ...speedDateViews,
  ...unconferenceViews,
];

/**
 * Shared by the desktop and the mobile entry. A module is evaluated once however often it is
 * imported, so both get the same array.
 */
const loadConsole = () => import('@admin/frame/console.states').then((m) => m.consoleStates);
/**
 * The `then` picks the array out of the module, because `loadStates` promises states and not a
 * module's exports.
 */
const loadAgency = () => import('@admin/agency/frame/agency.states').then((m) => m.agencyStates);

/** Every screen; those with `loadStates` are loaded when somebody opens one of them. */
export const states: readonly StateDeclaration[] = [
  ...layoutStates,
  ...homeStates,
  ...onboardingStates,
  ...signinStates,
  ...screenStates(views),
  { name: 'ngx-org-admin-layout.**', parent: 'ngx-org-layout', url: '/admin', loadStates: loadConsole },
  { name: 'mobile-ngx-org-admin-layout.**', parent: 'mobile-ngx-org-layout', url: '/admin', loadStates: loadConsole },
  { name: 'ngx-agency-layout.**', parent: 'ngx-layout', url: '/agency', loadStates: loadAgency },
  { name: 'mobile-ngx-agency-layout.**', parent: 'mobile-ngx-layout', url: '/agency', loadStates: loadAgency },
  plain('ngx-form', () => import('@features/exhibitors/edit/edit.states').then((m) => m.editStates)),
  plain('ngx-shop', () => import('@features/ticket-shop/ticket-shop.states').then((m) => m.ticketShopStates)),
  plain('ngx-debug', () => import('@debug/debug.states').then((m) => m.debugStates)),
];

/**
 * `plain('ngx-shop', …)` gives the name `ngx-shop.**` and the URL `/ngx-shop`. In UI-Router the
 * `.**` stands for all states below that name and all URLs that begin with that one. It has to
 * stay a function declaration: `states` calls it further up, where a `const` would not be
 * initialized yet.
 */
function plain(name: string, loadStates: () => Promise<readonly StateDeclaration[]>): StateDeclaration {
  return { name: `${name}.**`, parent: 'ngx-plain-layout', url: `/${name}`, loadStates };
}
