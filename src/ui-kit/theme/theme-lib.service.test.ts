import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '@core/config/config.service';
import { log } from '@core/log/logger';
import { followDeviceTheme } from './dark-mode';
import { DarkThemeModeStorageService, MivoraColorThemeMode } from './dark-theme-mode-storage.service';
import { ThemeLibService } from './theme-lib.service';

/** The real library cannot be loaded in unit tests, so its colours can only be checked in a browser. */
vi.mock('@material/material-color-utilities', () => ({
  argbFromRgb: () => 0,
  hexFromArgb: () => '#123456',
  Hct: { from: () => ({ toInt: () => 0 }), fromInt: () => ({ hue: 0, chroma: 0 }) },
  TonalPalette: { fromHueAndChroma: () => ({ tone: () => 0 }) },
}));

describe('ThemeLibService', () => {
  const device = Object.assign(new EventTarget(), { matches: false });
  const turn = (isDark: boolean) => {
    device.matches = isDark;
    device.dispatchEvent(new Event('change'));
  };
  const isDark = () => document.body.classList.contains('kiv-dark-theme');
  const isColored = () => document.head.textContent.includes('--sys-primary:');
  const start = (whitelabel?: object) => {
    TestBed.configureTestingModule({ providers: [{ provide: APP_CONFIG, useValue: { whitelabel } }] });
    return TestBed.inject(ThemeLibService);
  };

  beforeEach(() => vi.stubGlobal('matchMedia', () => device));
  afterEach(() => {
    vi.unstubAllGlobals();
    document.head.replaceChildren();
    document.head.replaceChildren();
    localStorage.clear();
  });

  it('is dark when the event says so, else the user, else the device', async () => {
    followDeviceTheme();
    const themes = start();
    const user = TestBed.inject(DarkThemeModeStorageService);
    turn(true);
    expect(isDark()).toBe(true);
    user.save(MivoraColorThemeMode.LIGHT);
    expect(isDark()).toBe(false);
    await themes.override({ color: '#7a3e9d', isDark: true });
    expect(isDark()).toBe(true);
    await themes.override({ color: '#7a3e9d' });
    expect(isDark()).toBe(false);
    user.save(MivoraColorThemeMode.DEVICE);
    expect(isDark()).toBe(true);
    turn(false);
    expect(isDark()).toBe(false);
  });

  it('remembers what the user has chosen', () => {
    start();
    TestBed.inject(DarkThemeModeStorageService).save(MivoraColorThemeMode.DARK);
    document.body.className = '';
    TestBed.resetTestingModule();
    start();
    expect(isDark()).toBe(true);
  });

  it('shows the last theme that was asked for', async () => {
    const themes = start();
    await Promise.all([themes.override({ color: '#7a3e9d', isDark: true }), themes.override()]);
    expect([isDark(), isColored()]).toEqual([false, false]);
  });

  it('shows the colours of the last event at once when the app starts again', async () => {
    await start().override({ color: '#7a3e9d' });
    document.head.replaceChildren();
    TestBed.resetTestingModule();
    const themes = start();
    void themes.override({ color: '#0b6e75' });
    expect(isColored()).toBe(false);
    void themes.override({ color: '#7a3e9d' });
    expect(isColored()).toBe(true);
  });

  it('goes back to the colours of the edition', async () => {
    const themes = start({ agencyId: 'a', primaryColor: '#7a3e9d' });
    await themes.showEdition();
    await themes.override({ color: '#0b6e75', isDark: true });
    await themes.override();
    expect([isDark(), isColored()]).toEqual([false, true]);
  });

  it('keeps its colours when that of the edition is none', async () => {
    const error = vi.spyOn(log, 'error').mockReturnValue();
    await start({ agencyId: 'a', primaryColor: 'purple' }).showEdition();
    expect(error).toHaveBeenCalledWith('Could not override theme palette:', expect.any(Error));
    expect(isColored()).toBe(false);
  });
});
