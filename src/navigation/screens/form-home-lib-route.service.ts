import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';

/** Opens what exhibitors see of an event who do not take part in it: the form of their page. */
@Injectable({ providedIn: 'root' })
export class FormHomeLibRouteService {
  private readonly router = inject(Router);

  /** If the account may edit several exhibitors of the event, the user chooses one. */
  async formInitialRoute(orgId: string, accountId: string): Promise<void> {
    await this.router.navigate(['/ngx-form/exhibitors', orgId, accountId]);
  }
}
