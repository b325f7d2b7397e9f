import { Provider } from '@angular/core';
import { APP_CONFIG } from '../config/config.service';
import { DevicePlatform, PHONE_SHELL, PhoneShell } from './phone-shell';

/** A phone shell for tests: `providers` put the app into it, and `ready()` lets the app use its plugins. */
export function fakePhoneShell(platform: DevicePlatform = 'android') {
  const done = () => vi.fn(() => Promise.resolve());
  const answers = <T>(answer: T) => vi.fn(() => Promise.resolve(answer));
  const shell = {
    platform,
    appStore: { requestReview: done() },
    browser: { openInSystemBrowser: done(), openInBrowserTab: done(), closeBrowserTab: done() },
    customUrlScheme: { listen: vi.fn(), markAsHandled: done() },
    universalLink: { listen: vi.fn() },
    diagnostic: {
      apiLevel: answers(platform === 'android' ? 34 : undefined),
      cameraStatus: answers('NOT_REQUESTED'),
      requestCamera: answers('GRANTED'),
      locationStatus: answers('NOT_REQUESTED'),
      requestLocation: answers('GRANTED_WHEN_IN_USE'),
      permissionStatus: answers('NOT_REQUESTED'),
      requestPermission: answers('GRANTED'),
      remoteNotificationStatus: answers('NOT_REQUESTED'),
      requestRemoteNotifications: answers('GRANTED'),
      switchToSettings: done(),
    },
    keyboard: { hideFormAccessoryBar: done() },
    messenger: { hideMessenger: done(), hideKeyboard: done() },
    statusBar: { show: done(), hide: done(), styleDefault: done(), styleLightContent: done() },
  } satisfies PhoneShell;
  const providers: Provider[] = [
    { provide: PHONE_SHELL, useValue: shell },
    { provide: APP_CONFIG, useValue: { isNativeShell: true, target: platform } },
  ];
  return { ...shell, providers, ready: () => document.dispatchEvent(new Event('deviceready')) };
}
