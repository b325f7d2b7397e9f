import { TestBed } from '@angular/core/testing';
import { Locale } from './locale.api';
import { currentLocaleInfo, readStoredLocale, setLocaleInfo } from './locale-info';
import { LocaleService } from './locale.service';
import { LocaleSwitchService } from './locale-switch.service';

describe('LocaleSwitchService', () => {
  const atStart = currentLocaleInfo();
  afterEach(() => {
    vi.restoreAllMocks();
    setLocaleInfo(atStart);
    localStorage.clear();
  });

  it('switches the locale at once, and keeps it for the next load if asked to', () => {
    const localeSwitch = TestBed.inject(LocaleSwitchService);
    localeSwitch.switchWithoutReload(Locale.FR_FR, false);
    expect(TestBed.inject(LocaleService).locale).toBe(Locale.FR_FR);
    expect(readStoredLocale()).toBeUndefined();

    localeSwitch.switchWithoutReload(atStart.locale, true);
    expect(readStoredLocale()).toBe(atStart.locale);
  });

  it('tells when the device cannot keep the locale, so that nobody reloads for it', () => {
    const localeSwitch = TestBed.inject(LocaleSwitchService);
    expect(localeSwitch.saveForNextLoad(Locale.DE_DE)).toBe(true);
    vi.spyOn(console, 'warn').mockReturnValue();
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('full', 'QuotaExceededError');
    });
    expect(localeSwitch.saveForNextLoad(Locale.FR_FR)).toBe(false);
  });
});
