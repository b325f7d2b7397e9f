import { inject, Injectable } from '@angular/core';
import { NativeReadyService } from './native-ready.service';

/** The phone shell's browsers. Rejects outside of the shell. */
@Injectable({ providedIn: 'root' })
export class NativeInAppBrowserService {
  private readonly native = inject(NativeReadyService);

  /** The device's own browser; the app stays as it is. */
  async openInSystemBrowser(url: string): Promise<void> {
    const { browser } = await this.native.shell();
    return browser.openInSystemBrowser(url);
  }

  /** A browser tab over the app. */
  async openInBrowserTab(url: string): Promise<void> {
    const { browser } = await this.native.shell();
    return browser.openInBrowserTab(url);
  }

  async closeBrowserTab(): Promise<void> {
    const { browser } = await this.native.shell();
    return browser.closeBrowserTab();
  }
}
