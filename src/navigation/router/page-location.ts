import { HashLocationStrategy, type LocationChangeListener, PlatformLocation } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { PageHistory } from '@core/leaving/page-history';

/** Puts the page's own path before "#". A bare "#…" would navigate away if the page's path differs from its `<base>`. */
@Injectable()
export class PageHashLocationStrategy extends HashLocationStrategy {
  private readonly page = inject(PlatformLocation);
  private readonly history = inject(PageHistory);

  /** A malformed URL is read as its first part only, such as "/ngx-signin", so that it is treated like an unknown one. */
  override path(includeHash?: boolean): string {
    const path = super.path(includeHash);
    try {
      decodeURIComponent(path);
      return path;
    } catch {
      return /^\/?[\w-]*/.exec(path)![0];
    }
  }

  override onPopState(listener: LocationChangeListener): void {
    this.history.onArrival(listener as Parameters<PageHistory['onArrival']>[0]);
  }

  override pushState(state: unknown, title: string, path: string, query: string): void {
    super.pushState(this.history.next(state), title, path, query);
  }

  override replaceState(state: unknown, title: string, path: string, query: string): void {
    super.replaceState(this.history.same(state), title, path, query);
  }

  override prepareExternalUrl(internal: string): string {
    const { pathname, search } = this.page;
    const language = search.startsWith('?locale=') ? search : ''; // see `LoginLocaleService`
    return pathname + language + (internal && `#${internal.replaceAll('%40', '@')}`);
  }
}

/**
 * The location as all code but the router sees it: open panels and sheets only need to know of new screens, and get a "hashchange" for each.
 */
@Injectable()
export class ScreenLocationStrategy extends PageHashLocationStrategy {
  private readonly listeners: LocationChangeListener[] = [];

  /** This event makes the CDK close the overlays of the previous screen. */
  announceScreenChange(): void {
    for (const listener of this.listeners) listener({ type: 'hashchange', state: null });
  }

  override onPopState(listener: LocationChangeListener): void {
    this.listeners.push(listener);
  }
}
