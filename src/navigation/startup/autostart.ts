/*
 * Sets the page going in two stages: watchers that do not depend on a login start synchronously,
 * and the services of a session follow from a module that is imported on demand. A token or an
 * e-mail address on the device decides whether the second stage runs; without either, the boot
 * lock is released at once. The entry function needs an injection context, because it calls
 * `inject` throughout. The helpers that go on after an asynchronous step are handed the `Injector`
 * instead.
 */
import { inject, InjectionToken, Injector } from '@angular/core';
import { AppStartupCountAnalyticsService } from '@core/analytics/app-startup-count-analytics.service';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { PageHistory } from '@core/leaving/page-history';
import { FontSizeService } from '@core/phone-shell/font-size.service';
import { InputFocusScrollService } from '@core/phone-shell/input-focus-scroll.service';
import { NativeKeyboardService } from '@core/phone-shell/native-keyboard.service';
import { NativeMessengerService } from '@core/phone-shell/native-messenger.service';
import { NetworkConnectionStatusChangeService, OnlineFacade } from '@core/requests/online.facade';
import { ignoreDoublePresses } from '@ui-kit/dialogs/double-press';
import { followMissingPictures } from '@ui-kit/images/missing-pictures';
import { ThemeLibService } from '@ui-kit/theme/theme-lib.service';
import { LoginService } from '@core/session/login.service';
import { combineLatest, fromEvent, map, merge, scan, switchMap, take } from 'rxjs';
import { UnauthorizedAccessRedirectService } from '../guards/unauthorized-access-redirect.service';
import { NotificationClickActionService } from '../notifications/notification-click-action.service';
import { LoginWayService } from '../signin/login-way.service';
import { BootLockService } from './boot-lock.service';
import { CustomUrlStartupWatchService } from './custom-url-startup-watch.service';
import { EndedSessionService } from './ended-session.service';
import { LoginChangePopupService } from './login-change-popup.service';
import { UniversalLinkStartupWatchService } from './universal-link-startup-watch.service';

/** Starts the features' background work that runs on every screen of a session. */
export const START_SESSION_FEATURES = new InjectionToken<() => void>('START_SESSION_FEATURES');

/** Starts the services that run for the lifetime of the page, in this order. No line waits for the previous one to finish. */
export function autostart(): void {
  const login = inject(LoginService);

  ignoreDoublePresses();
  inject(DeviceDetectService); // maintains the page's class `is-phone`
  void inject(ThemeLibService).showEdition();
  inject(FontSizeService).watchForSettingsChange();
  inject(LoginChangePopupService).watchForLoginChange();
  inject(EndedSessionService).watch();
  inject(NetworkConnectionStatusChangeService).subscribe();
  followMissingPictures(inject(OnlineFacade).connectedAt);
  inject(NativeKeyboardService).registerEventListener();
  inject(InputFocusScrollService).registerEventListener();
  inject(UniversalLinkStartupWatchService).watchForUniversalLinks();
  inject(CustomUrlStartupWatchService).watchForCustomUrls();
  inject(NotificationClickActionService).installEventListeners();
  inject(LoginWayService).watch();
  inject(UnauthorizedAccessRedirectService).enableGuard();
  inject(NativeMessengerService).hideMessenger();
  inject(AppStartupCountAnalyticsService).countStartup();
  followFocus(inject(Injector));
  // An e-mail address is enough, because `BootstrapService` can ask for a token with it. That
  // service also releases the boot lock on this path; on the other one nobody else would, and
  // whoever awaits the lock would hang.
  if (login.jwt || login.hasEmail()) void startSession(inject(Injector));
  else inject(BootLockService).finishBootstrap();
}

/** Its code is only needed once the user does something. Safari does not focus what is clicked. */
function followFocus(injector: Injector): void {
  const history = injector.get(PageHistory);
  // The capture phase sees a click even if a handler further down stops it from bubbling. The path
  // has to be read while the event is being dispatched, as `composedPath()` is empty afterwards.
  // The filter drops the document, the window and SVG elements from it.
  const pressed = merge(fromEvent(document, 'focusin'), fromEvent(document, 'click', { capture: true })).pipe(
    map((event) => ({
      heading: document.querySelector('h1'),
      path: event.composedPath().filter((it) => it instanceof HTMLElement),
      position: history.position,
    })),
  );
  // The first press starts the import, and `take(1)` keeps further presses from starting it again.
  const code = pressed.pipe(
    take(1),
    switchMap(() => importWhenConnected(() => import('../layouts/screen-focus'))),
  );
  // What they press last on the first screen may lead them on while the code is loading.
  const last = pressed.pipe(scan((before, next) => (next.position === before.position ? next : before)));
  // Fires when the code has arrived, with the last press made at the history position of the first
  // one. After presses at positions 3, 3 and 4 it passes on the second, since the one at 4 belongs
  // to the next screen. `take(1)` then removes the listeners.
  combineLatest([last, code])
    .pipe(take(1))
    .subscribe(([{ heading, path, position }, { ScreenFocus }]) => injector.get(ScreenFocus).start(heading, path, position));
}

async function startSession(injector: Injector): Promise<void> {
  injector.get(DeviceDetectService).followWindow(take(1)); // until `DeviceChangeRouteService` does it
  // Whatever follows this line runs outside the injection context, so `inject` would throw here.
  const services = await importWhenConnected(() => import('./session-services'));
  // Getting the service creates it, and nothing more is called on it. The same goes for
  // `IncomingNotificationMessageService` below.
  injector.get(services.OpenOverlays);
  void injector.get(services.BootstrapService).start();
  // The token has no default factory, so the app must provide it: otherwise this throws, and the
  // lines below do not run.
  injector.get(START_SESSION_FEATURES)();
  injector.get(services.LiveMessagesService).listen();
  injector.get(services.VersionUpdateAlertService).waitForUpdates();
  injector.get(services.IncomingNotificationMessageService);
  injector.get(services.NotificationClearService).watchForResume();
  injector.get(services.OrgRouteGuardService).watchForChanges();
  injector.get(services.ApplyOrgThemeService).watchOrgId();
  injector.get(services.CurrentNetworkService).followIcon();
  injector.get(services.DeviceChangeRouteService).watchForChanges();
  // Waits for the boot lock by itself, so its place after the bootstrap call does not matter.
  void injector.get(services.BackgroundStartService).start();
  injector.get(services.ViewAnalyticsService).startPeriodicFlush();
}
