import { inject, Injectable } from '@angular/core';
import { AccountJwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { VendorQueryService } from '@repositories/search/vendor-query.service';
import { EMPTY, filter, map, type Observable, take, tap } from 'rxjs';

/** Exhibitors prepare their page before the event opens. */
@Injectable({ providedIn: 'root' })
export class OwnExhibitorService {
  private readonly login = inject(LoginService);
  private readonly search = inject(VendorQueryService);
  private readonly routes = inject(VendorLibRouteService);
  private wasOpened = false;

  /**
   * While subscribed, redirects an exhibitor's admin to the exhibitor's page. Only once, so that they can come back to see when the event
   * opens.
   */
  openOnce(orgId: string): Observable<unknown> {
    const { jwt } = this.login;
    if (this.wasOpened || !(jwt instanceof AccountJwt)) return EMPTY;
    return this.search.administeredBy(orgId, jwt.accountId).pipe(
      map(({ array }) => array[0]),
      filter((exhibitor) => !!exhibitor),
      take(1),
      tap((exhibitor) => {
        this.wasOpened = true;
        void this.routes.gotoDetail(exhibitor.orgVendorId, exhibitor.primaryRole);
      }),
    );
  }
}
