import { inject, Injectable } from '@angular/core';
import { PrimaryPaletteService } from './primary-palette.service';
import { Theme } from './theme';

/** Recolours the whole application: for an event, for an edition, or at random. */
@Injectable({ providedIn: 'root' })
export class ThemeLibService {
  private readonly palette = inject(PrimaryPaletteService);

  /** Without a theme, the application gets its own back. */
  async override(theme?: Theme): Promise<void> {
    const { colorRoles } = await import('./color-roles');
    document.body.style.cssText = theme ? colorRoles(theme) : '';
  }

  /** For developers. */
  async randomize(): Promise<void> {
    const { fromPrimaryColor } = await import('./color-roles');
    const color = Math.floor(Math.random() * 0x1000000);
    await this.override(fromPrimaryColor(`#${color.toString(16).padStart(6, '0')}`, Math.random() < 0.5));
  }

  overridePrimaryColorPaletteWith(color: string): Promise<void> {
    return this.palette.overridePrimaryColorPaletteWith(color);
  }
}
