import { Provider } from '@angular/core';
import { APP_CONFIG } from '../config/config.service';
import { DevicePlatform, PHONE_SHELL, PhoneShell } from './phone-shell';

/** A phone shell for tests: `providers` put the app into it, and `ready()` lets the app use its plugins. */
export function fakePhoneShell(platform: DevicePlatform = 'android') {
  const done = () => vi.fn(() => Promise.resolve());
  const shell = {
    platform,
    browser: { openInSystemBrowser: done(), openInBrowserTab: done(), closeBrowserTab: done() },
    customUrlScheme: { listen: vi.fn(), markAsHandled: done() },
    universalLink: { listen: vi.fn() },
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
