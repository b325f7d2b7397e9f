import { inject, Injectable } from '@angular/core';
import { AgencyMenuItem } from '../states/route-enums';
import { AgencyRouteState } from '../states/route-states';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

const screen = (agencyMenuItem: AgencyMenuItem, page: string, title: string) =>
  new Screen(AgencyRouteState, `agency-lib.${page}`, `/agency/:agencyId/:orgId/${page}`, { ...inOrg, agencyMenuItem, title });

/** The back office of an agency. */
export const agencyScreens = {
  general: screen(AgencyMenuItem.AGENCY_GENERAL, 'general', $localize`:@@agency_sidebar_menu.general:General`),
  company: screen(AgencyMenuItem.AGENCY_COMPANY, 'company', $localize`:@@agency_lib.submenu.company:Company`),
  languageSupport: screen(
    AgencyMenuItem.AGENCY_LANGUAGE_SUPPORT,
    'language-support',
    $localize`:@@agency_lib.submenu.language_support:Language support`,
  ),
  eventClassification: screen(
    AgencyMenuItem.AGENCY_EVENT_CLASSIFICATION,
    'event-classification',
    $localize`:@@agency_sidebar_menu.event_classification:Event classification`,
  ),
  eventFormats: screen(AgencyMenuItem.AGENCY_EVENT_FORMATS, 'event-formats', $localize`:@@agency_lib.submenu.event_formats:Event formats`),
  events: screen(AgencyMenuItem.AGENCY_EVENTS, 'events', $localize`:@@agency_sidebar_menu.events:Events`),
  eventsOverview: screen(
    AgencyMenuItem.AGENCY_EVENTS_OVERVIEW,
    'events-overview',
    $localize`:@@agency_lib.submenu.events_overview:Overview`,
  ),
  emailTemplates: screen(
    AgencyMenuItem.EMAIL_TEMPLATE,
    'email-templates',
    $localize`:@@agency_sidebar_menu.email_template:Email templates`,
  ),
  emailTemplateGrid: screen(
    AgencyMenuItem.EMAIL_TEMPLATE_GRID,
    'email-template-grid',
    $localize`:@@agency_lib.submenu.email_templates:Templates`,
  ),
};

@Injectable({ providedIn: 'root' })
export class AgencyAdminMenuLibRouteService {
  private readonly screens = inject(ScreenService);

  /** Without `orgId` the item is about the whole agency. */
  gotoAdmin(agencyId: string, orgId: string | undefined, item: AgencyMenuItem): Promise<void> {
    const screen = Object.values(agencyScreens).find(({ desktop }) => desktop.config.agencyMenuItem === item)!;
    return this.screens.open(screen, agencyId, orgId);
  }
}
