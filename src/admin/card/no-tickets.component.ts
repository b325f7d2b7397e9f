import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { adminEvent } from '../frame/admin-event';
import { PageLinkDirective } from '../frame/page-link.directive';

/** Stands where a kind of ticket would be chosen, in an event that has none. */
@Component({
  selector: 'mv-no-tickets',
  imports: [PageLinkDirective],
  template: `
    <ng-container i18n="@@org_admin.no_tickets"
      >This event has no tags under “Access by ticket” yet. <a [mvPageLink]="page()">Add some</a></ng-container
    >
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NoTicketsComponent {
  private readonly event = adminEvent();
  protected readonly page = computed(() =>
    this.event()?.ticketingConfig.isEnabled ? 'TICKETING_CONFIGURATION' : 'OLD_PARTICIPANTS_CLASSIFICATION',
  );
}
