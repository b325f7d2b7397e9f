import { CSP_NONCE, inject, Injectable } from '@angular/core';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { log } from '@core/log/logger';
import { isHexColor } from '@core/values/colors';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { decideDark } from './dark-mode';
import { DarkThemeModeStorageService } from './dark-theme-mode-storage.service';
import { Theme } from './theme';

/** Recolours the whole application: for the event that the user is in, else for the edition. */
@Injectable({ providedIn: 'root' })
export class ThemeLibService {
  private readonly whitelabel = inject(WhitelabelConfigService).whitelabel;
  private readonly style = document.createElement('style');
  private edition?: Theme;
  private event?: Theme;

  constructor() {
    inject(DarkThemeModeStorageService); // injecting it applies the user's choice
    this.style.nonce = inject(CSP_NONCE) ?? '';
    document.head.append(this.style);
  }

  /** Called once, at the start of the app. */
  async showEdition(): Promise<void> {
    const color = this.whitelabel?.primaryColor;
    if (!color) return;
    try {
      await this.overridePrimaryColorPaletteWith(color);
      log.debug('theme overridden with primary color', color);
    } catch (error) {
      log.error('Could not override theme palette:', error);
    }
  }

  /** Shows the theme of an event. Without one, the colours of the edition come back, or Mivora's own. */
  override(theme?: Theme): Promise<void> {
    this.event = theme;
    return this.show();
  }

  /** For developers. */
  randomize(): Promise<void> {
    const color = Math.floor(Math.random() * 0x1000000);
    return this.override({ color: `#${color.toString(16).padStart(6, '0')}`, isDark: Math.random() < 0.5 });
  }

  /** Takes the hex colour of a brand. Without one, Mivora's own colours come back. */
  async overridePrimaryColorPaletteWith(color = ''): Promise<void> {
    if (color && !isHexColor(color)) throw new Error(`Not a hex colour: "${color}"`);
    this.edition = color ? { color } : undefined;
    await this.show();
  }

  private async show(): Promise<void> {
    const theme = this.event ?? this.edition;
    // Imported lazily, because it includes the colour library.
    const css = theme ? (await importWhenConnected(() => import('./color-roles'))).colorRoles(theme.color) : '';
    if (theme !== (this.event ?? this.edition)) return;
    this.style.textContent = css;
    decideDark('event', theme?.isDark);
  }
}
