import { HashLocationStrategy, type LocationChangeListener, PlatformLocation } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import type { UrlHandlingStrategy, UrlTree } from '@angular/router';

/** A path of the URL router where it shows nothing. */
export const EMPTY_URL_ROUTER_STATE = 'ngx-signin/empty-url-router-while-using-state-router';

/** Whether an address belongs to the URL router; all others belong to the state router. */
export function isNgUrl(url: string): boolean {
  return /^\/(ngx-signin|ngx-shop|ngx-form|ngx-debug)/.test(url);
}

/** Addresses after "#" on the page's own path. A bare "#…" would leave a page that does not lie at its `<base>`. */
@Injectable()
export class PageHashLocationStrategy extends HashLocationStrategy {
  private readonly page = inject(PlatformLocation);

  override prepareExternalUrl(internal: string): string {
    return this.page.pathname + (internal && `#${internal}`);
  }
}

/**
 * The address bar as the URL router sees it: it hears only of its own addresses, and never writes the empty one.
 * What only has to know that the user goes elsewhere, as open panels and sheets do, hears of every address by its "hashchange".
 */
@Injectable()
export class NgUiLocationStrategy extends PageHashLocationStrategy {
  override onPopState(listener: LocationChangeListener): void {
    super.onPopState((event) => {
      if (event.type === 'hashchange' || isNgUrl(this.path())) listener(event);
    });
  }

  override replaceState(state: unknown, title: string, path: string, query: string): void {
    if (!path.endsWith(EMPTY_URL_ROUTER_STATE)) super.replaceState(state, title, path, query);
  }
}

export class NgUrlHandlingStrategy implements UrlHandlingStrategy {
  shouldProcessUrl(url: UrlTree): boolean {
    return isNgUrl(url.toString());
  }

  extract(url: UrlTree): UrlTree {
    return url;
  }

  merge(url: UrlTree): UrlTree {
    return url;
  }
}
