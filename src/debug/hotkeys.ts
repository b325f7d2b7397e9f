import { Location } from '@angular/common';
import type { Injector } from '@angular/core';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { SettingsLibRouteService } from '@navigation/screens/settings-lib-route.service';
import { LoginLocaleService } from '@navigation/signin/login-locale.service';
import { AccountService } from '@repositories/account/account.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ToastService } from '@ui-kit/toasts/toast.service';

/** What each letter does together with Ctrl and Alt. */
const hotkeys: Readonly<Record<string, (injector: Injector) => unknown>> = {
  s: toggleLanguage,
  h: (injector) => import('./menu/history.component').then((m) => m.openHistory(injector)),
  f: (injector) => injector.get(SettingsLibRouteService).gotoBetaFeatures(),
  d: (injector) => import('./menu/debug-menu.component').then((m) => m.openDebugMenu(injector)),
  c: (injector) => injector.get(ScreenService).goTo('ngx-debug.check', {}),
};

export function bindHotkeys(injector: Injector): void {
  document.addEventListener('keydown', (event) => {
    // On Windows, AltGr is Ctrl and Alt as well: with it people type letters such as "ś".
    if (!event.ctrlKey || !event.altKey || event.repeat || event.getModifierState('AltGraph')) return;
    // With Alt, a Mac types another sign.
    const letter = /^[a-z]$/i.test(event.key) ? event.key.toLowerCase() : event.code.replace('Key', '').toLowerCase();
    const run = Object.hasOwn(hotkeys, letter) ? hotkeys[letter] : undefined;
    if (!run) return;
    event.preventDefault();
    void run(injector);
  });
}

async function toggleLanguage(injector: Injector): Promise<void> {
  const locale = injector.get(LocaleService).isLocale(Locale.EN_US) ? Locale.DE_DE : Locale.EN_US;
  void injector.get(ToastService).simple(locale);
  if (injector.get(LoginService).isLoginFull()) {
    const change = injector.get(AccountService).update({ locale: Locale.toJson(locale) });
    if (!(await injector.get(ErrorNotificationService).follow(change))) return;
  }
  injector.get(LoginLocaleService).setLocale(locale, injector.get(Location).path());
}
