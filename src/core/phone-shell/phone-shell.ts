import { InjectionToken } from '@angular/core';

/**
 * What the phone shell gives the page: `window.mivoraShell`, there before the first script runs, and absent in a browser.
 * The plugins work from the document's event "deviceready" on, which is when `NativeReadyService` hands the shell out.
 *
 * Whoever needs another plugin declares it here, and its fake in `phone-shell.testing.ts`.
 */
export interface PhoneShell {
  readonly platform: DevicePlatform;
  readonly browser: {
    openInSystemBrowser(url: string): Promise<void>;
    openInBrowserTab(url: string): Promise<void>;
    closeBrowserTab(): Promise<void>;
  };
  /** Sends the window the events "keyboardWillShow", "keyboardDidShow", "keyboardWillHide" and "keyboardDidHide". */
  readonly keyboard: {
    hideFormAccessoryBar(hidden: boolean): Promise<void>;
  };
  readonly messenger: {
    hideMessenger(): Promise<void>;
    hideKeyboard(): Promise<void>;
  };
  readonly statusBar: {
    show(): Promise<void>;
    hide(): Promise<void>;
    /** Dark text. */
    styleDefault(): Promise<void>;
    styleLightContent(): Promise<void>;
  };
}

export type DevicePlatform = 'android' | 'ios';

declare global {
  interface Window {
    readonly mivoraShell?: PhoneShell;
  }
}

export const PHONE_SHELL = new InjectionToken<PhoneShell | undefined>('PHONE_SHELL', { factory: () => window.mivoraShell });
