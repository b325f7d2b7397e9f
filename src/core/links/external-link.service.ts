import { inject, Injectable } from '@angular/core';
import { ConfigService } from '../config/config.service';
import { NativeInAppBrowserService } from '../phone-shell/native-in-app-browser.service';
import { ReloadService } from '../session/reload.service';
import { placeInApp } from './place-in-app';
import { linkAddress } from './safe-address';

/** A browser tab opened before its URL is known. There is no tab in the phone shell, or where the browser blocks new tabs. */
export interface PopupTab {
  readonly tab?: Window;
}

/** The browser opens no tab any more, as the press was too long ago. `LateLinkService` then asks for another one. */
export class BlockedTabError extends Error {}

/**
 * Opens URLs: those of the app inside it, all others in the phone shell's system browser or in a browser tab. The methods reject a URL
 * that `linkAddress` refuses.
 */
@Injectable({ providedIn: 'root' })
export class ExternalLinkService {
  private readonly config = inject(ConfigService);
  private readonly browser = inject(NativeInAppBrowserService);
  private readonly reload = inject(ReloadService);

  open(link: string): Promise<void> {
    return this.openIn(undefined, link);
  }

  /** Opens the URL in place of the app. */
  navigateTo(link: string): Promise<void> {
    return this.openIn(window, link);
  }

  /**
   * Browsers open tabs only during a click. A caller that must first request the URL from the backend opens the tab in advance: `const
   * popup = links.preparePopupBlocker();` and later `lateLinks.open(address, popup)`.
   */
  preparePopupBlocker(): PopupTab {
    const tab = this.config.isNativeShell ? null : window.open();
    if (!tab) return {};
    tab.opener = null;
    return { tab };
  }

  /** For `LateLinkService`. */
  openIndirect(link: string, { tab }: PopupTab): Promise<void> {
    return this.openIn(tab ?? 'LATE', link).catch((error) => {
      tab?.close();
      throw error;
    });
  }

  /** The absolute URL of a link, or undefined when it must not be opened. */
  addressOf(link: string): string | undefined {
    return linkAddress(link, this.config.frontendServer);
  }

  private async openIn(target: Window | 'LATE' | undefined, link: string): Promise<void> {
    const address = this.addressOf(link);
    if (!address) throw new Error('refused to open a link');
    const place = placeInApp(address, this.config);
    if (place) {
      if (typeof target === 'object' && target !== window) target.close();
      location.hash = place;
    } else if (this.config.isNativeShell) await this.browser.openInSystemBrowser(address);
    else if (target === window) this.reload.load(address);
    else if (target) {
      const tab = target === 'LATE' ? this.preparePopupBlocker().tab : target;
      if (!tab) throw new BlockedTabError();
      tab.location.href = address;
    } else openTab(address);
  }
}

/** By a link, as some tools that block pop-ups let `window.open` do nothing. */
function openTab(address: string): void {
  const link = document.createElement('a');
  link.href = address;
  link.target = '_blank';
  link.rel = 'noopener';
  link.click();
}
