import { inject, Injectable } from '@angular/core';
import { AccountStorageService } from '@core/session/account-storage.service';

const KEY = 'vendorCardTickerPages';

/** Stores each event's ticker page on the device, so that short visits do not always show the same companies. */
@Injectable({ providedIn: 'root' })
export class VendorCardTickerService {
  private readonly storage = inject(AccountStorageService);
  private readonly sinceStart = new Map<string, number>();
  /** The user wants the logos to stand still, wherever they show. */
  isPaused = false;

  /** For a ticker that shows all companies: it begins with others at each start of the app, and stays as it is until then. */
  pageSinceStart(orgId: string): number {
    const known = this.sinceStart.get(orgId);
    if (known !== undefined) return known;
    const page = this.incrementPage(this.getPageFromLocalStorage(orgId) ?? -1);
    this.sinceStart.set(orgId, page);
    this.savePageToLocalStorage(orgId, page);
    return page;
  }

  getPageFromLocalStorage(orgId: string): number | undefined {
    const page = this.pages()[orgId];
    return typeof page === 'number' && Number.isSafeInteger(page) && page >= 0 ? page : undefined;
  }

  savePageToLocalStorage(orgId: string, page: number): void {
    this.storage.set(KEY, { ...this.pages(), [orgId]: page });
  }

  incrementPage(page: number): number {
    return page >= Number.MAX_SAFE_INTEGER ? 0 : page + 1;
  }

  private pages(): Readonly<Record<string, unknown>> {
    return this.storage.get(KEY) ?? {};
  }
}
