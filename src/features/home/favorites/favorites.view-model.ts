import { inject, Injectable } from '@angular/core';
import { WidgetParams } from '@core/view-model/widget-params';
import { ParticipantLibRouteService } from '@navigation/screens/participant-lib-route.service';
import { ProductLibRouteService } from '@navigation/screens/product-lib-route.service';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { combineLatest, map, type Observable, startWith, switchMap } from 'rxjs';
import { type FavoriteEvent, favoriteSources, type FavoriteView } from './favorite-sources';

@Injectable()
export class FavoritesViewModel {
  private readonly participants = inject(ParticipantLibRouteService);
  private readonly program = inject(ProgramLibRouteService);
  private readonly products = inject(ProductLibRouteService);
  private readonly vendors = inject(VendorLibRouteService);
  private readonly sources = favoriteSources();

  readonly params = new WidgetParams<{ readonly orgId: string }>();
  /** Each kind shows as soon as it is loaded. */
  readonly view: Observable<readonly FavoriteView[]> = this.params.changes.pipe(
    switchMap(({ orgId }) => combineLatest(this.sources.map((source) => source(orgId).pipe(startWith([]))))),
    map((kinds) => kinds.flat()),
  );

  handle(event: FavoriteEvent): Promise<void> {
    switch (event.type) {
      case 'PROFILE_CLICK':
        return this.participants.gotoDetail(event.orgProfileId);
      case 'LECTURE_CLICK':
        return this.program.gotoDetail(event.orgEventId);
      case 'PRODUCT_CLICK':
        return this.products.gotoDetail(event.orgProductId);
      case 'VENDOR_CLICK':
        return this.vendors.gotoDetail(event.orgVendorId, event.vendorRole);
    }
  }
}
