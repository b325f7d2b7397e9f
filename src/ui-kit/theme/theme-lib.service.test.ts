import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '@core/config/config.service';
import { log } from '@core/log/logger';
import { fromPrimaryColor } from './color-roles';
import { followDeviceTheme } from './dark-mode';
import { ThemeLibService } from './theme-lib.service';

/** The tests cannot load the real one: browsers show its colours. */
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
  const { style, classList } = document.body;
  const isDark = () => classList.contains('kiv-dark-theme');
  const start = (whitelabel?: object) => {
    TestBed.configureTestingModule({ providers: [{ provide: APP_CONFIG, useValue: { whitelabel } }] });
    return TestBed.inject(ThemeLibService);
  };

  beforeEach(() => vi.stubGlobal('matchMedia', () => device));
  afterEach(() => vi.unstubAllGlobals());

  it('lets an event decide whether it is dark, and the device again after it', async () => {
    followDeviceTheme();
    const themes = start();
    await themes.override(fromPrimaryColor('#7a3e9d', true));
    expect([isDark(), !!style.getPropertyValue('--sys-primary')]).toEqual([true, true]);
    await themes.override(fromPrimaryColor('#7a3e9d'));
    turn(true);
    expect(isDark()).toBe(false);
    await themes.override();
    expect([isDark(), style.cssText]).toEqual([true, '']);
    turn(false);
    expect(isDark()).toBe(false);
  });

  it('shows the last theme that was asked for', async () => {
    const themes = start();
    await Promise.all([themes.override(fromPrimaryColor('#7a3e9d', true)), themes.override()]);
    expect([isDark(), style.cssText]).toEqual([false, '']);
  });

  it('keeps its colours when that of the edition is none', async () => {
    const error = vi.spyOn(log, 'error').mockReturnValue();
    await start({ agencyId: 'a', primaryColor: 'purple' }).showEdition();
    expect(error).toHaveBeenCalledWith('Could not override theme palette:', expect.any(Error));
  });
});
