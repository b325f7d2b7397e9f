// Imports the large colour library: load this file with `import()`, when there is a colour to apply.
import { argbFromRgb, Hct, hexFromArgb, TonalPalette } from '@material/material-color-utilities';
import { hexToRgb } from '@core/values/colors';
import { defaultColors, type Theme, type ThemeColors } from './theme';

type Tones = readonly [light: number, dark: number];

/** Which tone of which palette a role has: 0 is black, 100 white. */
const tones: Readonly<Record<keyof ThemeColors | 'neutralVariant', Readonly<Record<string, Tones>>>> = {
  primary: {
    primary: [50, 70],
    'primary-container': [90, 30],
    'primary-fixed': [90, 90],
    'primary-fixed-dim': [80, 80],
    'on-primary-container': [10, 90],
    'on-primary-fixed': [10, 10],
    'on-primary-fixed-variant': [30, 30],
    'inverse-primary': [80, 40],
    'surface-tint': [40, 80],
  },
  secondary: {
    secondary: [50, 70],
    'secondary-container': [90, 30],
    'secondary-fixed': [90, 90],
    'secondary-fixed-dim': [80, 80],
    'on-secondary': [100, 20],
    'on-secondary-container': [10, 90],
    'on-secondary-fixed': [10, 10],
    'on-secondary-fixed-variant': [30, 30],
  },
  tertiary: {
    tertiary: [40, 80],
    'tertiary-container': [90, 30],
    'tertiary-fixed': [90, 90],
    'tertiary-fixed-dim': [80, 80],
    'on-tertiary': [100, 20],
    'on-tertiary-container': [10, 90],
    'on-tertiary-fixed': [10, 10],
    'on-tertiary-fixed-variant': [30, 30],
  },
  neutral: {
    background: [100, 13],
    surface: [99, 10],
    'surface-bright': [98, 24],
    'surface-dim': [87, 6],
    'surface-container-lowest': [100, 4],
    'surface-container-low': [96, 10],
    'surface-container': [97, 20],
    'surface-container-high': [92, 17],
    'surface-container-highest': [90, 22],
    'inverse-surface': [20, 90],
    'on-background': [13, 100],
    'on-surface': [29, 88],
    'on-primary': [100, 93],
    'inverse-on-surface': [95, 20],
    line: [88, 29],
    'line-dim': [82, 43],
    scrim: [0, 0],
    shadow: [0, 0],
  },
  neutralVariant: {
    'surface-variant': [90, 30],
    'on-surface-variant': [30, 80],
    outline: [50, 60],
    'outline-variant': [80, 30],
  },
  success: { success: [40, 60] },
  warning: { warning: [70, 80] },
  error: {
    error: [60, 70],
    'error-container': [90, 30],
    'on-error': [100, 20],
    'on-error-container': [10, 90],
  },
};

/** The colours of all roles, on light and on dark pages, as a style sheet. */
export function colorRoles(color: Theme['color']): string {
  const colors = typeof color === 'string' ? matching(color) : color;
  const vivid = (chroma: number) => Math.max(48, chroma);
  const palettes: Record<keyof typeof tones, TonalPalette> = {
    primary: palette(colors.primary, vivid),
    secondary: palette(colors.secondary, vivid),
    tertiary: palette(colors.tertiary, vivid),
    neutral: palette(colors.neutral, () => 4),
    neutralVariant: palette(colors.primary, () => 8),
    success: palette(colors.success),
    warning: palette(colors.warning),
    error: palette(colors.error, vivid),
  };
  const roles = (scheme: 0 | 1) =>
    Object.entries(palettes).flatMap(([name, colors]) =>
      Object.entries(tones[name as keyof typeof tones]).map(([role, tone]) => `--sys-${role}:${hexFromArgb(colors.tone(tone[scheme]))};`),
    );
  const transparent = '--sys-background-transparent:color-mix(in srgb, var(--sys-background) 50%, transparent);';
  return `body{${roles(0).join('')}${transparent}}body.kiv-dark-theme{${roles(1).join('')}}`;
}

function matching(primary: string): ThemeColors {
  const tertiary = hexFromArgb(Hct.from(toHct(primary).hue + 220, 56, 62).toInt());
  return { ...defaultColors, primary, secondary: primary, neutral: primary, tertiary };
}

/** All tones of a colour. Greys have no hue to strengthen: they stay grey. */
function palette(hex: string, strengthen = (chroma: number) => chroma): TonalPalette {
  const { hue, chroma } = toHct(hex);
  return TonalPalette.fromHueAndChroma(hue, chroma < 5 ? chroma : strengthen(chroma));
}

function toHct(hex: string): Hct {
  return Hct.fromInt(argbFromRgb(...hexToRgb(hex)));
}
