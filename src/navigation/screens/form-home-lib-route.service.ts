import { inject, Injectable } from '@angular/core';
import { ScreenService } from './screen.service';

/** Opens what exhibitors see of an event who do not take part in it: the form of their page. */
@Injectable({ providedIn: 'root' })
export class FormHomeLibRouteService {
  private readonly screens = inject(ScreenService);

  /** If the account may edit several exhibitors of the event, the user chooses one. */
  formInitialRoute(orgId: string, accountId: string): Promise<void> {
    return this.screens.goTo('ngx-form.exhibitors', { orgId, accountId });
  }
}
