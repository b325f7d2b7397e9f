import { CSP_NONCE, inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { log } from '@core/log/logger';
import { AccountStorageService } from '@core/session/account-storage.service';
import { isHexColor } from '@core/values/colors';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { decideDark } from './dark-mode';
import { DarkThemeModeStorageService } from './dark-theme-mode-storage.service';
import { PageSizeService } from './page-size.service';
import type { Theme } from './theme';

/** Recolours the whole application: for the event that the user is in, else for the edition. */
@Injectable({ providedIn: 'root' })
export class ThemeLibService {
  private readonly whitelabel = inject(WhitelabelConfigService).whitelabel;
  private readonly storage = inject(AccountStorageService);
  private readonly version = inject(ConfigService).version;
  private readonly style = document.createElement('style');
  private edition?: Theme;
  private event?: Theme;
  private random?: Theme;

  constructor() {
    // Injecting them applies the user's choices.
    inject(DarkThemeModeStorageService);
    inject(PageSizeService);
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

  /** For developers: any colours, in place of those that would show. */
  randomize(isOn = true): Promise<void> {
    const color = Math.floor(Math.random() * 0x1000000);
    this.random = isOn ? { color: `#${color.toString(16).padStart(6, '0')}`, isDark: Math.random() < 0.5 } : undefined;
    return this.show();
  }

  /** Takes the hex colour of a brand. Without one, Mivora's own colours come back. */
  async overridePrimaryColorPaletteWith(color = ''): Promise<void> {
    if (color && !isHexColor(color)) throw new Error(`Not a hex colour: "${color}"`);
    this.edition = color ? { color } : undefined;
    await this.show();
  }

  private get shown(): Theme | undefined {
    return this.random ?? this.event ?? this.edition;
  }

  private async show(): Promise<void> {
    const theme = this.shown;
    const css = theme ? (this.last(theme) ?? (await this.derive(theme))) : '';
    if (theme !== this.shown) return;
    this.style.textContent = css;
    decideDark('event', theme?.isDark);
  }

  /** The next start shows the same colours at once. */
  private last(theme: Theme): string | undefined {
    const [made, css] = this.storage.get<readonly [string, string]>(this.keyOf(theme)) ?? [];
    return made === this.nameOf(theme) ? css : undefined;
  }

  /** Loads the colour library. */
  private async derive(theme: Theme): Promise<string> {
    const { colorRoles } = await importWhenConnected(() => import('./color-roles'));
    const css = colorRoles(theme.color);
    this.storage.set(this.keyOf(theme), [this.nameOf(theme), css]);
    return css;
  }

  private keyOf(theme: Theme) {
    return theme === this.event ? 'Mivora-event-colors' : 'Mivora-edition-colors';
  }

  /** Another version of the app may derive other colours. */
  private nameOf({ color }: Theme): string {
    return JSON.stringify([this.version, color]);
  }
}
