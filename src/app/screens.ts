import { Routes } from '@angular/router';
import { agendaViews } from '@features/agenda/agenda.views';
import { boothMeetingsViews } from '@features/booth-meetings/booth-meetings.views';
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
import { signinRoutes } from '@features/signin/signin.routes';
import { speedDateViews } from '@features/speed-date/speed-date.views';
import { unconferenceViews } from '@features/unconference/unconference.views';
import { layoutStates } from '@navigation/layouts/layout.states';
import { screenStates, type ScreenViews } from '@navigation/screens/screen';
import { StateDeclaration } from '@navigation/states/state-declaration';

const views: readonly ScreenViews[] = [
  ...agendaViews,
  ...boothMeetingsViews,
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
  ...settingsViews,
  ...speedDateViews,
  ...unconferenceViews,
];

const loadConsole = () => import('@admin/frame/console.states').then((m) => m.consoleStates);
const loadAgency = () => import('@admin/agency/frame/agency.states').then((m) => m.agencyStates);

/** Every screen of the state router; those of the console and of agencies are loaded when somebody opens them. */
export const states: readonly StateDeclaration[] = [
  ...layoutStates,
  ...homeStates,
  ...onboardingStates,
  ...screenStates(views),
  { name: 'ngx-org-admin-layout.**', parent: 'ngx-org-layout', url: '/admin', loadStates: loadConsole },
  { name: 'mobile-ngx-org-admin-layout.**', parent: 'mobile-ngx-org-layout', url: '/admin', loadStates: loadConsole },
  { name: 'ngx-agency-layout.**', parent: 'ngx-layout', url: '/agency', loadStates: loadAgency },
  { name: 'mobile-ngx-agency-layout.**', parent: 'mobile-ngx-layout', url: '/agency', loadStates: loadAgency },
];

/** The route groups of the URL router. The sign-in routes are included at the start; the others are loaded when first entered. */
export const urlRoutes: Routes = [
  { path: 'ngx-signin', children: signinRoutes },
  { path: 'ngx-form', loadChildren: () => import('@features/exhibitors/edit/edit.routes').then((m) => m.editRoutes) },
  { path: 'ngx-shop', loadChildren: () => import('@features/ticket-shop/ticket-shop.routes').then((m) => m.ticketShopRoutes) },
  { path: 'ngx-debug', loadChildren: () => import('@debug/debug.routes').then((m) => m.debugRoutes) },
];
