import type { Provider, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '../config/config.service';
import type { DeviceCalendar, DeviceCalendarEntry } from './calendar-plugin';
import type { FileEntry } from './file-plugin';
import { type DeviceContact, type DevicePlatform, PHONE_SHELL, type PhoneShell } from './phone-shell';

/** A phone shell for tests: `providers` put the app into it, and `ready()` lets the app use its plugins. */
export function fakePhoneShell(platform: DevicePlatform = 'android') {
  const done = () => vi.fn(() => Promise.resolve());
  const answers = <T>(answer: T) => vi.fn(() => Promise.resolve(answer));
  const shell = {
    platform,
    appStore: { requestReview: done() },
    browser: { openInSystemBrowser: done(), openInBrowserTab: done(), closeBrowserTab: done() },
    calendar: {
      listCalendars: answers<readonly DeviceCalendar[]>([]),
      listEventsInRange: answers<readonly DeviceCalendarEntry[]>([]),
    },
    clipboard: { copy: done() },
    contacts: { findAll: answers<readonly DeviceContact[]>([]) },
    customUrlScheme: { listen: vi.fn(), markAsHandled: done() },
    universalLink: { listen: vi.fn() },
    diagnostic: {
      requestCamera: answers('GRANTED'),
      locationStatus: answers('NOT_REQUESTED'),
      requestLocation: answers('GRANTED_WHEN_IN_USE'),
      permissionStatus: answers('NOT_REQUESTED'),
      requestPermission: answers('GRANTED'),
      remoteNotificationStatus: answers('NOT_REQUESTED'),
      requestRemoteNotifications: answers('GRANTED'),
      switchToSettings: done(),
    },
    files: fakeFiles(),
    fileOpener: { open: vi.fn<PhoneShell['fileOpener']['open']>(async () => undefined) },
    fileTransfer: { download: vi.fn<PhoneShell['fileTransfer']['download']>(async () => undefined) },
    jitsi: { create: vi.fn<PhoneShell['jitsi']['create']>(), destroy: done(), note: done() },
    keyboard: { hideFormAccessoryBar: done() },
    messenger: { hideMessenger: done() },
    push: {
      onNotification: vi.fn<PhoneShell['push']['onNotification']>(),
      getInitialPushPayload: vi.fn<PhoneShell['push']['getInitialPushPayload']>(async () => undefined),
      getToken: vi.fn(async () => 'phone-token'),
      clearAllNotifications: done(),
    },
    statusBar: { show: done(), hide: done(), styleDefault: done(), styleLightContent: done() },
  } satisfies PhoneShell;
  const providers: Provider[] = [
    { provide: PHONE_SHELL, useValue: shell },
    { provide: APP_CONFIG, useValue: { isNativeShell: true, target: platform } },
  ];
  return { ...shell, providers, ready: () => document.dispatchEvent(new Event('deviceready')) };
}

/** Returns a service injected in a ready fake shell, together with the shell's plugins. */
export function inFakePhoneShell<T>(type: Type<T>, platform?: DevicePlatform) {
  const shell = fakePhoneShell(platform);
  TestBed.configureTestingModule({ providers: shell.providers });
  const service = TestBed.inject(type);
  shell.ready();
  return { ...shell, service };
}

/** Keeps files in `contents`, by URL. */
function fakeFiles() {
  const contents = new Map<string, Blob>();
  const directory = (address: string) => ({
    getFile: async (name: string): Promise<FileEntry> => {
      const { href: nativeURL } = new URL(name, address);
      contents.set(nativeURL, contents.get(nativeURL) ?? new Blob());
      return { nativeURL, write: async (data) => void contents.set(nativeURL, data) };
    },
  });
  return { contents, requestFileSystem: vi.fn(async (kind: string) => ({ root: directory(`file:///${kind}/`) })) };
}

/** The blobs of the tests' DOM have no `arrayBuffer()`. */
export function bytesOf(blob: Blob): Promise<ArrayBuffer> {
  const reader = new FileReader();
  reader.readAsArrayBuffer(blob);
  return new Promise((resolve) => (reader.onload = () => resolve(reader.result as ArrayBuffer)));
}
