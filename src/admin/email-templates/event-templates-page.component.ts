/*
 * Hands the e-mail template grid the organisation id of the admin console as its domain, and
 * leaves the rest to the grid.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { adminOrgId } from '../frame/admin-org-id';
import { EmailTemplatesComponent } from './email-templates.component';

/** The e-mail campaigns of an event. */
@Component({
  selector: 'kiv-email-template-grid-lib-event-view',
  imports: [EmailTemplatesComponent],
  template: '<kiv-email-template-grid-lib-email-template-grid-editor [domain]="domain" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventTemplatesPageComponent {
  /**
   * Built once, so the grid keeps getting the same object.
   */
  protected readonly domain = { orgId: adminOrgId() };
}
