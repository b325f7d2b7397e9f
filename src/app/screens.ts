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
import { screenStates } from '@navigation/screens/screen';
import { screens } from '@navigation/screens/screens';
import { StateDeclaration } from '@navigation/states/state-declaration';

/** The components that the features provide for screens; all other screens show the plain page. */
const views = [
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
  ...orgSelectViews,
  ...participantsViews,
  ...productsViews,
  ...programmeViews,
  ...settingsViews,
  ...speedDateViews,
  ...unconferenceViews,
];
const plainPage = () => import('@features/home/plain/plain-page.component').then((m) => m.PlainPageComponent);

const loadConsole = () => import('@admin/frame/console.states').then((m) => m.consoleStates);

/** Every screen of the state router; those of the console are loaded when somebody opens it. */
export const states: readonly StateDeclaration[] = [
  ...layoutStates,
  ...homeStates,
  ...onboardingStates,
  ...screenStates(screens, views, plainPage),
  { name: 'ngx-org-admin-layout.**', parent: 'ngx-org-layout', url: '/admin', loadStates: loadConsole },
  { name: 'mobile-ngx-org-admin-layout.**', parent: 'mobile-ngx-org-layout', url: '/admin', loadStates: loadConsole },
];

/** The route groups of the URL router. The sign-in routes are included at the start; the others are loaded when first entered. */
export const urlRoutes: Routes = [
  { path: 'ngx-signin', children: signinRoutes },
  { path: 'ngx-form', loadChildren: () => import('@features/exhibitors/edit/edit.routes').then((m) => m.editRoutes) },
  { path: 'ngx-shop', loadChildren: () => import('@features/ticket-shop/ticket-shop.routes').then((m) => m.ticketShopRoutes) },
  { path: 'ngx-debug', loadChildren: () => import('@debug/debug.routes').then((m) => m.debugRoutes) },
];
