import { HashLocationStrategy, type LocationChangeListener, PlatformLocation } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { DefaultUrlSerializer, type UrlHandlingStrategy, type UrlTree } from '@angular/router';
import { PageHistory } from '@core/leaving/page-history';

/** The path at which the URL router shows nothing. */
export const EMPTY_URL_ROUTER_STATE = 'ngx-signin/empty-url-router-while-using-state-router';

/** Whether a URL belongs to the URL router. All others belong to the state router, which also opens the links below "ngx-signin". */
export function isNgUrl(url: string): boolean {
  return /^\/(ngx-signin(?!\/hyperlink\/)|ngx-shop|ngx-form|ngx-debug)/.test(url);
}

/** Puts the page's own path before "#". A bare "#…" would navigate away if the page's path differs from its `<base>`. */
@Injectable()
export class PageHashLocationStrategy extends HashLocationStrategy {
  private readonly page = inject(PlatformLocation);
  private readonly history = inject(PageHistory);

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
    return this.page.pathname + (internal && `#${internal}`);
  }
}

/**
 * The location as the URL router sees it: the router is notified only of its own URLs, and its empty URL is never written. Code that only
 * needs to know about any navigation, such as open panels and sheets, gets a "hashchange" for every new screen.
 */
@Injectable()
export class NgUiLocationStrategy extends PageHashLocationStrategy {
  private readonly listeners: LocationChangeListener[] = [];

  /** This event makes the CDK close the overlays of the previous screen. */
  announceScreenChange(): void {
    for (const listener of this.listeners) listener({ type: 'hashchange', state: null });
  }

  override onPopState(listener: LocationChangeListener): void {
    this.listeners.push(listener);
    super.onPopState((event) => {
      if (isNgUrl(this.path())) listener(event);
    });
  }

  override replaceState(state: unknown, title: string, path: string, query: string): void {
    if (!path.endsWith(EMPTY_URL_ROUTER_STATE)) super.replaceState(state, title, path, query);
  }
}

/** Parses a malformed URL as its first segment only, such as "/ngx-signin", where the routes for unknown URLs handle it. */
export class TolerantUrlSerializer extends DefaultUrlSerializer {
  override parse(url: string): UrlTree {
    const firstSegment = /^\/?[\w-]*/.exec(url)![0];
    try {
      // Parentheses would name an outlet, and the app has none. The router escapes them in the URLs that it writes.
      return super.parse(/^[^?#]*[()]/.test(url) ? firstSegment : url);
    } catch {
      return super.parse(firstSegment);
    }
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
