import { CSP_NONCE, inject, Injectable } from '@angular/core';
import { isHexColor } from '@core/values/colors';

/**
 * Gives the whole application the colour of a brand, on light and on dark devices.
 * Colours that are written onto `<body>` itself, as those of an event, win over it.
 */
@Injectable({ providedIn: 'root' })
export class PrimaryPaletteService {
  private readonly style = document.createElement('style');
  private color = '';

  constructor() {
    this.style.nonce = inject(CSP_NONCE) ?? '';
    document.head.append(this.style);
  }

  /** Takes a hex colour. Without one, Mivora's own colours come back. */
  async overridePrimaryColorPaletteWith(color = ''): Promise<void> {
    if (color && !isHexColor(color)) throw new Error(`Not a hex colour: "${color}"`);
    this.color = color;
    const css = color && (await brandStyle(color));
    if (color === this.color) this.style.textContent = css;
  }
}

async function brandStyle(color: string): Promise<string> {
  const { colorRoles, fromPrimaryColor } = await import('./color-roles');
  return `body{${colorRoles(fromPrimaryColor(color))}}body.kiv-dark-theme{${colorRoles(fromPrimaryColor(color, true))}}`;
}
