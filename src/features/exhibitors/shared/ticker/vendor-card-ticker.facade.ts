/*
 * Turns the page counter of one event's ticker into the companies to show. The setters and tick
 * write to a single state subject, and categorized derives its lists from it in two stages: the
 * first loads companies when the event changes or room appears or goes, the second cuts the
 * current page from them whenever the state changes. As the facade is provided in root, its users
 * share one event, one page and one size.
 */
import { inject, Injectable } from '@angular/core';
import { OrganizationService } from '@repositories/organization/organization.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { BehaviorSubject, combineLatest, distinctUntilChanged, map, type Observable, of, switchMap } from 'rxjs';
import { type TickerCategory, tickerCompanies, type TickerMode, tickerPage } from './ticker-page';
import { VendorCardTickerService } from './vendor-card-ticker.service';

interface TickerState {
  readonly orgId?: string;
  readonly page: number;
  readonly itemsPerPage: number;
}

/** The sponsors and exhibitors whose turn it is to be shown. */
@Injectable({ providedIn: 'root' })
export class VendorCardTickerFacade {
  private readonly pages = inject(VendorCardTickerService);
  private readonly organizations = inject(OrganizationService);
  private readonly vendors = inject(VendorService);
  /**
   * With no event and 0 items per page, categorized gives an empty list until both are set.
   */
  private readonly state = new BehaviorSubject<TickerState>({ page: 0, itemsPerPage: 0 });

  categorized(mode: TickerMode): Observable<readonly TickerCategory[]> {
    return this.state.pipe(
      // A ticker without room loads nothing.
      map(({ orgId, itemsPerPage }) => (itemsPerPage ? orgId : undefined)),
      distinctUntilChanged(),
      switchMap((orgId) => (orgId ? this.companies(orgId, mode) : of(undefined))),
      switchMap((companies) =>
        companies ? this.state.pipe(map(({ page, itemsPerPage }) => tickerPage(companies, page, itemsPerPage))) : of([]),
      ),
    );
  }

  /**
   * An event without a usable stored page starts at 0.
   */
  setCardTickerOrg(orgId: string): void {
    this.change({ orgId, page: this.pages.getPageFromLocalStorage(orgId) ?? 0 });
  }

  setItemsPerPage(itemsPerPage: number): void {
    this.change({ itemsPerPage });
  }

  tick(): void {
    // Counted from what shows, which also works on a device that stores nothing.
    const { orgId, page: shown } = this.state.value;
    // Without an event there is no key to store the page under, so the count stands still.
    if (!orgId) return;
    const page = this.pages.incrementPage(shown);
    this.pages.savePageToLocalStorage(orgId, page);
    this.change({ page });
  }

  private companies(orgId: string, mode: TickerMode) {
    return combineLatest([this.organizations.organizationModel(orgId, true), this.vendors.list(orgId, true)]).pipe(
      map(([org, { array }]) => org && tickerCompanies(org, array, mode)),
    );
  }

  /**
   * Merges into the current state, so a new size keeps the event and its page.
   */
  private change(changes: Partial<TickerState>): void {
    this.state.next({ ...this.state.value, ...changes });
  }
}
