import { HashLocationStrategy, type LocationChangeListener, PlatformLocation } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { DefaultUrlSerializer, type UrlHandlingStrategy, type UrlTree } from '@angular/router';

/** A path of the URL router where it shows nothing. */
export const EMPTY_URL_ROUTER_STATE = 'ngx-signin/empty-url-router-while-using-state-router';

/** Whether an address belongs to the URL router. All others belong to the state router, which also opens the links below "ngx-signin". */
export function isNgUrl(url: string): boolean {
  return /^\/(ngx-signin(?!\/hyperlink\/)|ngx-shop|ngx-form|ngx-debug)/.test(url);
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
  private readonly listeners: LocationChangeListener[] = [];

  /** The browser sends no event when the app itself navigates. This one makes the CDK close the overlays of the screen that is left. */
  announceScreenChange(): void {
    for (const listener of this.listeners) listener({ type: 'hashchange', state: null });
  }

  override onPopState(listener: LocationChangeListener): void {
    this.listeners.push(listener);
    super.onPopState((event) => {
      if (event.type === 'hashchange' || isNgUrl(this.path())) listener(event);
    });
  }

  override replaceState(state: unknown, title: string, path: string, query: string): void {
    if (!path.endsWith(EMPTY_URL_ROUTER_STATE)) super.replaceState(state, title, path, query);
  }
}

/** Reads a malformed address as its first segment alone, as "/ngx-signin", where the routes for unknown addresses take over. */
export class TolerantUrlSerializer extends DefaultUrlSerializer {
  override parse(url: string): UrlTree {
    const firstSegment = /^\/?[\w-]*/.exec(url)![0];
    try {
      // Parentheses would name an outlet, and the app has none. The router escapes those in the addresses that it writes.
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
