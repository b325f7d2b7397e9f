/*
 * Describes the areas and their pages as plain data, from which both the menu and the router
 * states are built. An entry here therefore gives a page its place in the menu, its title, its
 * state and its address at once. Order matters beyond the sidebar: an area's first page is the one
 * opened for the area, and the first page of the whole list is opened when an id is unknown.
 */
import type { FeatureService } from '@core/features/feature.service';
import { AgencyMenuItem } from '@navigation/states/route-enums';
import type { ConsoleArea } from '../../frame/console-page';

/** What decides which areas the user sees. */
export interface AgencyRights {
  /**
   * Handed over as a service and not as single flags, so that each isShown reads the current value
   * whenever the menu is built.
   */
  readonly features: FeatureService;
}

/** The areas of an agency's back office, in the order of the sidebar. Pages get the agency from `adminAgencyId()` and `adminAgency()`. */
export const agencyAreas: readonly ConsoleArea<AgencyMenuItem, AgencyRights>[] = [
  {
    item: AgencyMenuItem.AGENCY_GENERAL,
    label: $localize`:@@agency_sidebar_menu.general:General`,
    icon: 'kiv-org-admin-general',
    pages: [
      {
        item: AgencyMenuItem.AGENCY_COMPANY,
        label: $localize`:@@agency_lib.submenu.company:Company`,
        state: 'agency-lib.company',
        url: '/company',
        // A dynamic import keeps the component out of the code loaded with this list; it is
        // fetched when the page is opened.
        load: () => import('../general/company-page.component').then((m) => m.CompanyPageComponent),
      },
      {
        item: AgencyMenuItem.AGENCY_LANGUAGE_SUPPORT,
        label: $localize`:@@agency_lib.submenu.language_support:Language support`,
        state: 'agency-lib.language-support',
        url: '/language-support',
        load: () => import('../general/language-support-page.component').then((m) => m.LanguageSupportPageComponent),
      },
    ],
  },
  {
    item: AgencyMenuItem.AGENCY_EVENT_CLASSIFICATION,
    label: $localize`:@@agency_sidebar_menu.event_classification:Event classification`,
    icon: 'kiv-org-admin-onboard',
    pages: [
      {
        item: AgencyMenuItem.AGENCY_EVENT_FORMATS,
        label: $localize`:@@agency_lib.submenu.event_formats:Event formats`,
        state: 'agency-lib.event-formats',
        url: '/event-formats',
        // The single page of its area, so the ids of the page and of the area lead to the same
        // place.
        load: () => import('../tags/event-formats-page.component').then((m) => m.EventFormatsPageComponent),
      },
    ],
  },
  {
    item: AgencyMenuItem.AGENCY_EVENTS,
    label: $localize`:@@agency_sidebar_menu.events:Events`,
    icon: 'kiv-org-admin-booking',
    pages: [
      {
        item: AgencyMenuItem.AGENCY_EVENTS_OVERVIEW,
        label: $localize`:@@agency_lib.submenu.events_overview:Overview`,
        state: 'agency-lib.events-overview',
        url: '/events-overview',
        load: () => import('../events/events-page.component').then((m) => m.EventsPageComponent),
      },
    ],
  },
  {
    item: AgencyMenuItem.EMAIL_TEMPLATE,
    label: $localize`:@@agency_sidebar_menu.email_template:Email templates`,
    icon: 'kiv-org-admin-email-configurations',
    // Asked when the menu is built. The router states are made from the list without asking it.
    isShown: ({ features }) => features.emailTemplateView.isEnabled,
    pages: [
      {
        item: AgencyMenuItem.EMAIL_TEMPLATE_GRID,
        label: $localize`:@@agency_lib.submenu.email_templates:Templates`,
        state: 'agency-lib.email-template-grid',
        url: '/email-template-grid',
        load: () => import('../../email-templates/email-templates.component').then((m) => m.EmailTemplatesComponent),
      },
    ],
  },
];
