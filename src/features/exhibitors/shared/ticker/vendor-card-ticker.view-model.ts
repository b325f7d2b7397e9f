/*
 * Keeps one ticker's page, size and pause in a local state and combines them with the loaded
 * companies into the view. Companies load for the current params while there is room; after that,
 * resizing, paging and pausing only cut and describe the same companies anew. The page number
 * outlives the view model through VendorCardTickerService, which also carries the pause over to
 * tickers created later.
 */
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { type TickerCategory, tickerCompanies, type TickerItem, type TickerMode, tickerPage } from './ticker-page';
import { VendorCardTickerService } from './vendor-card-ticker.service';

export interface VendorCardTickerView {
  readonly categories: readonly TickerCategory[];
  /** Identifies the page. When it changes, the new page fades in while the old one fades out. */
  readonly key: string;
  /** Not all companies fit on a page. */
  readonly hasMore: boolean;
  /** The user has stopped the rotation. */
  readonly isPaused: boolean;
}

export type VendorCardTickerEvent =
  | { readonly type: 'RESIZE'; readonly itemsPerPage: number }
  | { readonly type: 'NEXT_PAGE' }
  | { readonly type: 'PAUSE'; readonly isPaused: boolean }
  | { readonly type: 'OPEN'; readonly item: TickerItem };

/** The sponsors and exhibitors on the ticker's current page. */
@Injectable()
export class VendorCardTickerViewModel {
  private readonly pages = inject(VendorCardTickerService);
  private readonly organizations = inject(OrganizationService);
  private readonly vendors = inject(VendorService);
  private readonly routes = inject(VendorLibRouteService);
  /**
   * The pause is taken from the shared service once, at creation, so a ticker that opens after the
   * user paused another stands still from the start.
   */
  private readonly state = new ViewState({ page: 0, itemsPerPage: 0, isPaused: this.pages.isPaused });
  /**
   * Going from 4 to 6 items per page stays true and so does not load again; going from 6 to 0
   * turns it false and drops the companies.
   */
  private readonly hasRoom = this.state.pipe(
    map(({ itemsPerPage }) => itemsPerPage > 0),
    distinctUntilChanged(),
  );

  readonly params = new WidgetParams<{ readonly orgId: string; readonly mode: TickerMode }>();
  /**
   * The view starts with empty lists, since startWith gives undefined and the default parameter
   * replaces it. The same default covers a ticker without room and an organization that is absent.
   * With 3 sponsors, 5 exhibitors and 6 items per page, hasMore is true, as 8 is more than 6.
   */
  readonly view: Observable<VendorCardTickerView> = combineLatest([this.params.changes, this.hasRoom]).pipe(
    // Loads nothing while the ticker has no space.
    switchMap(([{ orgId, mode }, hasRoom]) => (hasRoom ? this.companies(orgId, mode) : of(undefined))),
    startWith(undefined),
    switchMap((companies = { sponsors: [], exhibitors: [] }) =>
      this.state.pipe(
        map(({ page, itemsPerPage, isPaused }) => {
          // The key is built from the companies and not from the page number, so a higher page
          // that shows the same companies in the same order keeps its key and does not fade.
          const categories = tickerPage(companies, page, itemsPerPage);
          return {
            categories,
            key: categories.flatMap(({ items }) => items.map(({ orgVendorId }) => orgVendorId.vendorId)).join(),
            hasMore: companies.sponsors.length + companies.exhibitors.length > itemsPerPage,
            isPaused,
          };
        }),
      ),
    ),
  );

  /**
   * Reads the stored page for the event in the params, and starts at 0 if there is none. The
   * subscription ends with the view model.
   */
  constructor() {
    this.params
      .select('orgId')
      .pipe(takeUntilDestroyed())
      .subscribe((orgId) => this.state.update({ page: this.pages.getPageFromLocalStorage(orgId) ?? 0 }));
  }

  handle(event: VendorCardTickerEvent): void {
    switch (event.type) {
      case 'RESIZE':
        return this.state.update({ itemsPerPage: event.itemsPerPage });
      case 'NEXT_PAGE':
        return this.nextPage();
      case 'PAUSE':
        // The service remembers the pause for later tickers, while the local state is what makes
        // this view emit again.
        this.pages.isPaused = event.isPaused;
        return this.state.update({ isPaused: event.isPaused });
      case 'OPEN':
        return void this.routes.gotoDetail(event.item.orgVendorId, event.item.role);
    }
  }

  /** Counts from the page shown, not from the stored one, so that it also works without local storage. */
  private nextPage(): void {
    const page = this.pages.incrementPage(this.state.value.page);
    // Stored under the event in the params, so these must be set before NEXT_PAGE is handled.
    this.pages.savePageToLocalStorage(this.params.value.orgId, page);
    this.state.update({ page });
  }

  /**
   * Gives its first result once both the organization and the vendor list have arrived, and a new
   * one when either changes.
   */
  private companies(orgId: string, mode: TickerMode) {
    return combineLatest([this.organizations.organizationModel(orgId, true), this.vendors.list(orgId, true)]).pipe(
      map(([org, { array }]) => org && tickerCompanies(org, array, mode)),
    );
  }
}
