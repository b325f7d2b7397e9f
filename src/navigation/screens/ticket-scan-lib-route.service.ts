import { inject, Injectable } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { ScreenService } from './screen.service';

/** Opens the screens on which organisers let people in. Only phones have them. They are part of the console, and load with it. */
@Injectable({ providedIn: 'root' })
export class TicketScanLibRouteService {
  private readonly screens = inject(ScreenService);

  /** The tickets of the event, to find one without its code. */
  gotoList(orgId: string): Promise<void> {
    return this.screens.goTo('mobile-ngx-org-admin-layout.check-in-list', { orgId });
  }

  /** The scanner at the entrance of the event. */
  gotoDetail(orgId: string): Promise<void> {
    return this.screens.goTo('mobile-ngx-org-admin-layout.check-in', { orgId });
  }

  /** The scanner at the door of a session. */
  gotoSession({ orgId, eventId }: OrgEventId): Promise<void> {
    return this.screens.goTo('mobile-ngx-org-admin-layout.check-in-session', { orgId, eventId });
  }
}
