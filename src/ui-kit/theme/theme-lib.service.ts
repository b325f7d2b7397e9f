import { inject, Injectable } from '@angular/core';
import { log } from '@core/log/logger';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { setThemeDark } from './dark-mode';
import { PrimaryPaletteService } from './primary-palette.service';
import { Theme } from './theme';

/** Recolours the whole application: for its edition, for an event, or at random. */
@Injectable({ providedIn: 'root' })
export class ThemeLibService {
  private readonly palette = inject(PrimaryPaletteService);
  private readonly edition = inject(WhitelabelConfigService).whitelabel;
  private theme?: Theme;

  /** Called once, at the start of the app. */
  async showEdition(): Promise<void> {
    const color = this.edition?.primaryColor;
    if (!color) return;
    try {
      await this.overridePrimaryColorPaletteWith(color);
      log.debug('theme overridden with primary color', color);
    } catch (error) {
      log.error('Could not override theme palette:', error);
    }
  }

  /** Shows the theme of an event. Without one, the application gets its own colours back. */
  async override(theme?: Theme): Promise<void> {
    this.theme = theme;
    const colors = theme ? (await import('./color-roles')).colorRoles(theme) : '';
    if (theme !== this.theme) return;
    document.body.style.cssText = colors;
    setThemeDark(theme?.isDark);
  }

  /** For developers. */
  async randomize(): Promise<void> {
    const { fromPrimaryColor } = await import('./color-roles');
    const color = Math.floor(Math.random() * 0x1000000);
    await this.override(fromPrimaryColor(`#${color.toString(16).padStart(6, '0')}`, Math.random() < 0.5));
  }

  /** Takes a hex colour, and rejects what is none. */
  overridePrimaryColorPaletteWith(color: string): Promise<void> {
    return this.palette.overridePrimaryColorPaletteWith(color);
  }
}
