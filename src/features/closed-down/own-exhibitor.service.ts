import { inject, Injectable } from '@angular/core';
import { AccountJwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { VendorQueryService } from '@repositories/search/vendor-query.service';
import type { VendorProjection } from '@repositories/vendor/vendor.service';
import { EMPTY, filter, map, type Observable, take, tap } from 'rxjs';

/** Exhibitors edit their page before the event opens, and whether or not they take part in it. */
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
    if (this.wasOpened) return EMPTY;
    return this.first(orgId).pipe(
      tap((exhibitor) => {
        this.wasOpened = true;
        void this.routes.gotoDetail(exhibitor.orgVendorId, exhibitor.primaryRole);
      }),
    );
  }

  /** Emits once if the user is the admin of an exhibitor of the event. */
  first(orgId: string): Observable<VendorProjection> {
    const { jwt } = this.login;
    if (!(jwt instanceof AccountJwt)) return EMPTY;
    return this.search.administeredBy(orgId, jwt.accountId).pipe(
      map(({ array }) => array[0]),
      filter((exhibitor) => !!exhibitor),
      take(1),
    );
  }
}
