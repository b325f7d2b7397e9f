import { inject, Injectable, InjectionToken } from '@angular/core';
import { ConfigService } from '../config/config.service';
import { NativeInAppBrowserService } from '../phone-shell/native-in-app-browser.service';
import { linkAddress } from './safe-address';

/** Opens links itself: it knows which of them lead to a place in the app. */
export interface ExternalLinkImplementation {
  /** Opens the address in the given window, or else in a new tab. */
  openImpl(address: string, target?: Window): unknown;
}
export const EXTERNAL_LINK_IMPLEMENTATION_SERVICE = new InjectionToken<ExternalLinkImplementation>('EXTERNAL_LINK_IMPLEMENTATION_SERVICE');

/** A browser tab that waits for its address. It has none in the phone shell, nor where the browser blocks new tabs. */
export interface PopupTab {
  readonly tab?: Window;
}

/**
 * Opens addresses outside of the app: in the phone shell's system browser, or in a browser tab. All of them reject an address
 * that is no web page, e-mail address or phone number.
 */
@Injectable({ providedIn: 'root' })
export class ExternalLinkService {
  private readonly config = inject(ConfigService);
  private readonly browser = inject(NativeInAppBrowserService);
  private readonly implementation = inject(EXTERNAL_LINK_IMPLEMENTATION_SERVICE, { optional: true });

  open(link: string): Promise<void> {
    return this.openIn(undefined, link);
  }

  /** Leaves the app. */
  navigateTo(link: string): Promise<void> {
    return this.openIn(window, link);
  }

  /**
   * Browsers open tabs only during a click. Who must first ask the backend for the address prepares the tab in time:
   * `const popup = links.preparePopupBlocker();` and later `links.openIndirect(address, popup)`.
   */
  preparePopupBlocker(): PopupTab {
    const tab = this.config.isNativeShell ? null : window.open();
    if (!tab) return {};
    tab.opener = null;
    return { tab };
  }

  openIndirect(link: string, { tab }: PopupTab): Promise<void> {
    return this.openIn(tab, link).catch((error) => {
      tab?.close();
      throw error;
    });
  }

  /** The whole address to which a link leads, or nothing when it must not be opened. */
  addressOf(link: string): string | undefined {
    return linkAddress(link, this.config.frontendServer);
  }

  private async openIn(target: Window | undefined, link: string): Promise<void> {
    const address = this.addressOf(link);
    if (!address) throw new Error('refused to open a link');
    if (this.implementation) await this.implementation.openImpl(address, target);
    else if (this.config.isNativeShell) await this.browser.openInSystemBrowser(address);
    else if (target) target.location.href = address;
    else window.open(address, '_blank', 'noopener');
  }
}
