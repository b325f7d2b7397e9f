/*
 * Puts the table of e-mail templates on a page of its own. The page has no logic: listing, editing
 * and deleting are the work of EmailTemplatesComponent.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { adminAgencyId } from '../frame/admin-agency';
import { EmailTemplatesComponent } from './email-templates.component';

/** The e-mail templates of an agency. */
@Component({
  selector: 'kiv-email-template-grid-lib-grid-view',
  imports: [EmailTemplatesComponent],
  template: '<kiv-email-template-grid-lib-email-template-grid-editor [domain]="domain" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AgencyTemplatesPageComponent {
  protected readonly domain = { agencyId: adminAgencyId() };
}
