import { inject, Injector, Type } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { listenToPush } from '@core/messages/incoming-message.service';
import { FontSizeService } from '@core/phone-shell/font-size.service';
import { InputFocusScrollService } from '@core/phone-shell/input-focus-scroll.service';
import { NativeKeyboardService } from '@core/phone-shell/native-keyboard.service';
import { NativeMessengerService } from '@core/phone-shell/native-messenger.service';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { ThemeLibService } from '@ui-kit/theme/theme-lib.service';
import { LoginService } from '@core/session/login.service';
import { UnauthorizedAccessRedirectService } from '../guards/unauthorized-access-redirect.service';
import { BootLockService } from './boot-lock.service';
import { LoginChangePopupService } from './login-change-popup.service';

/**
 * What runs for as long as the page lives, in the order in which it starts. Each line only starts something, and waits for
 * nothing. `withSession` loads what others do not need, so that their start screen is there sooner.
 */
export function autostart(): void {
  const withSession = sessionStarter();

  inject(DeviceDetectService); // keeps the page's class `is-phone`
  void inject(ThemeLibService).showEdition();
  inject(FontSizeService).watchForSettingsChange();
  inject(LoginChangePopupService).watchForLoginChange();
  inject(NetworkConnectionStatusChangeService).subscribe();
  inject(NativeKeyboardService).registerEventListener();
  inject(InputFocusScrollService).registerEventListener();
  listenToPush();
  inject(UnauthorizedAccessRedirectService).enableGuard();
  inject(NativeMessengerService).hideMessenger();
  withSession('start', () => import('./bootstrap.service').then((m) => m.BootstrapService));
  withSession('watchForChanges', () => import('../guards/org-route-guard.service').then((m) => m.OrgRouteGuardService));
  withSession('watchForChanges', () => import('./device-change-route.service').then((m) => m.DeviceChangeRouteService));
}

function sessionStarter() {
  const injector = inject(Injector);
  const login = inject(LoginService);
  const hasSession = !!login.jwt || login.hasEmail();
  if (!hasSession) inject(BootLockService).finishBootstrap();
  return <M extends string>(method: M, load: () => Promise<Type<Record<M, () => unknown>>>): void => {
    if (hasSession) void load().then((service) => injector.get(service)[method]());
  };
}
