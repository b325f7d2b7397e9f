import { Location } from '@angular/common';
import { Injector } from '@angular/core';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { SettingsLibRouteService } from '@navigation/screens/settings-lib-route.service';
import { LoginLocaleService } from '@navigation/signin/login-locale.service';
import { AccountService } from '@repositories/account/account.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { bindHotkeys } from './hotkeys';

describe('Hotkeys', () => {
  const [gotoBetaFeatures, setLocale, update, follow] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
  let isLoginFull = false;

  const press = (letter: string, init: KeyboardEventInit) => {
    const event = new KeyboardEvent('keydown', { key: letter, code: `Key${letter.toUpperCase()}`, cancelable: true, ...init });
    document.dispatchEvent(event);
    return event.defaultPrevented;
  };
  const ctrlAlt = { ctrlKey: true, altKey: true };

  beforeAll(() => {
    const injector = Injector.create({
      providers: [
        { provide: SettingsLibRouteService, useValue: { gotoBetaFeatures } },
        { provide: Location, useValue: { path: () => '/here' } },
        { provide: LocaleService, useValue: { isLocale: (it: Locale) => it === Locale.EN_US } },
        { provide: LoginLocaleService, useValue: { setLocale } },
        { provide: AccountService, useValue: { update } },
        { provide: ErrorNotificationService, useValue: { follow } },
        { provide: ToastService, useValue: { simple: vi.fn() } },
        { provide: LoginService, useValue: { isLoginFull: () => isLoginFull } },
      ],
    });
    bindHotkeys(injector);
  });
  beforeEach(() => void vi.clearAllMocks());

  it.each<[string, KeyboardEventInit, boolean]>([
    ['Ctrl+Alt', ctrlAlt, true],
    ['Ctrl+Alt on a Mac, which types another sign', { ...ctrlAlt, key: 'ƒ' }, true],
    ['AltGr on Windows', { ...ctrlAlt, modifierAltGraph: true }, false],
    ['Ctrl alone', { ctrlKey: true }, false],
  ])('%s', (_, init, isHotkey) => {
    expect([press('f', init), gotoBetaFeatures.mock.calls.length]).toEqual([isHotkey, Number(isHotkey)]);
  });

  it('switch the language at once, but with an account only once that is saved', async () => {
    press('s', ctrlAlt);
    expect([setLocale.mock.calls, update.mock.calls]).toEqual([[['Locale.DE_DE', '/here']], []]);
    isLoginFull = true;
    follow.mockResolvedValueOnce(false).mockResolvedValueOnce(true);
    press('s', ctrlAlt);
    await Promise.resolve();
    expect([setLocale.mock.calls.length, update.mock.calls]).toEqual([1, [[{ locale: 'DE_DE' }]]]);
    press('s', ctrlAlt);
    await vi.waitFor(() => expect(setLocale).toHaveBeenCalledTimes(2));
  });
});
