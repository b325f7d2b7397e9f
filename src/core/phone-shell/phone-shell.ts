import { InjectionToken } from '@angular/core';
import type { CalendarPlugin } from './calendar-plugin';
import type { FilePlugin } from './file-plugin';

/**
 * What the phone shell gives the page: `window.mivoraShell`, there before the first script runs, and absent in a browser.
 * The plugins work from the document's event "deviceready" on, which comes once, however early: then `NativeReadyService` hands the shell out.
 *
 * When the page is led to another server, such as that of a bank, the shell shows that in the system's browser, and keeps the page.
 *
 * Whoever needs another plugin declares it here, and its fake in `phone-shell.testing.ts`.
 */
export interface PhoneShell {
  readonly platform: DevicePlatform;
  readonly appStore: {
    requestReview(): Promise<void>;
  };
  readonly browser: {
    openInSystemBrowser(url: string): Promise<void>;
    openInBrowserTab(url: string): Promise<void>;
    closeBrowserTab(): Promise<void>;
  };
  readonly calendar: CalendarPlugin;
  /** On Android. */
  readonly clipboard: {
    copy(text: string): Promise<void>;
  };
  readonly contacts: {
    /** Everybody in the phone's address book. The system asks the user first; it rejects if they refuse. */
    findAll(): Promise<readonly DeviceContact[]>;
  };
  /** Both plugins call their listener with every URL that opens the app, including the one that started it. */
  readonly customUrlScheme: {
    /** URLs of the app's own scheme. */
    listen(listener: (url: string) => void): void;
    /** Reports that the app has handled the last URL. */
    markAsHandled(): Promise<void>;
  };
  readonly universalLink: {
    /** The platform's web URLs. */
    listen(listener: (url: string) => void): void;
  };
  /** The permissions of the operating system. Their states are the names of `PermissionStatus`. */
  readonly diagnostic: {
    /** The camera alone, without access to the storage. */
    requestCamera(): Promise<string>;
    locationStatus(): Promise<string>;
    requestLocation(): Promise<string>;
    /** On Android. */
    permissionStatus(permission: 'POST_NOTIFICATIONS'): Promise<string>;
    requestPermission(permission: 'POST_NOTIFICATIONS'): Promise<string>;
    /** On iOS. */
    remoteNotificationStatus(): Promise<string>;
    requestRemoteNotifications(options: { readonly types: readonly string[]; readonly register: boolean }): Promise<string>;
    /** iOS has only the app's page. */
    switchToSettings(page: 'app' | 'notifications'): Promise<void>;
  };
  readonly files: FilePlugin;
  /** Shows a file of the device in another app. */
  readonly fileOpener: {
    /** Without a MIME type, the file's name decides which app that is. */
    open(fileUrl: string, mimeType?: string): Promise<void>;
  };
  readonly fileTransfer: {
    /** Replaces the content of a file of the device. Rejects when the server's answer is no file. */
    download(url: string, fileUrl: string, headers: Readonly<Record<string, string>>): Promise<void>;
  };
  /** Shows a video call over the page. */
  readonly jitsi: {
    /** Each event is an array whose first element is the event's name. */
    create(
      server: string,
      room: string,
      token: string,
      onEvent: (event: readonly unknown[]) => void,
      onError: (error: unknown) => void,
    ): void;
    destroy(): Promise<void>;
    note(text: string): Promise<void>;
  };
  /** Sends the window the events "keyboardWillShow", "keyboardDidShow", "keyboardWillHide" and "keyboardDidHide". */
  readonly keyboard: {
    hideFormAccessoryBar(hidden: boolean): Promise<void>;
  };
  readonly messenger: {
    hideMessenger(): Promise<void>;
  };
  readonly push: {
    /** Calls the listener for every notification that is tapped, or that arrives while the app is in the foreground. */
    onNotification(listener: (payload: PushPayload) => void): void;
    /** The payload of the notification that started the app. */
    getInitialPushPayload(): Promise<PushPayload | undefined>;
    getToken(): Promise<string>;
    clearAllNotifications(): Promise<void>;
  };
  readonly statusBar: {
    show(): Promise<void>;
    hide(): Promise<void>;
    /** Dark text. */
    styleDefault(): Promise<void>;
    styleLightContent(): Promise<void>;
  };
}

export interface PushPayload {
  readonly wasTapped: boolean;
  /** The token of the link that a tap opens. */
  readonly hyperlink?: string;
}

/** Whatever the entry lacks is missing or null. */
export interface DeviceContact {
  readonly name?: { readonly givenName?: string | null; readonly familyName?: string | null } | null;
  readonly emails?: readonly { readonly value: string }[] | null;
}

export type DevicePlatform = 'android' | 'ios';

declare global {
  interface Window {
    readonly mivoraShell?: PhoneShell;
  }
}

export const PHONE_SHELL = new InjectionToken<PhoneShell | undefined>('PHONE_SHELL', { factory: () => window.mivoraShell });
