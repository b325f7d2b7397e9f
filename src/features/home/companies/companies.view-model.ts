import { inject, Injectable } from '@angular/core';
import { WidgetParams } from '@core/view-model/widget-params';
import { allCompanies, type TickerCategory, tickerCompanies, type TickerItem } from '@features/exhibitors/shared/ticker/ticker-page';
import { VendorCardTickerService } from '@features/exhibitors/shared/ticker/vendor-card-ticker.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, map, type Observable, switchMap } from 'rxjs';

@Injectable()
export class CompaniesViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly vendors = inject(VendorService);
  private readonly pages = inject(VendorCardTickerService);
  private readonly routes = inject(VendorLibRouteService);

  readonly params = new WidgetParams<{ readonly orgId: string }>();
  readonly view: Observable<readonly TickerCategory[]> = this.params.changes.pipe(
    switchMap(({ orgId }) =>
      combineLatest([this.organizations.organizationModel(orgId, true), this.vendors.list(orgId, true)]).pipe(
        map(([org, { array }]) =>
          org?.isNormal() ? allCompanies(tickerCompanies(org, array, 'sponsorsAndExhibitors'), this.pages.pageSinceStart(orgId)) : [],
        ),
      ),
    ),
  );

  handle({ orgVendorId, role }: TickerItem): Promise<void> {
    return this.routes.gotoDetail(orgVendorId, role);
  }
}
