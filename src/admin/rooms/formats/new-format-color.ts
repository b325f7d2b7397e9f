import { hexToRgb, isHexColor } from '@core/values/colors';
import { defaultColors } from '@ui-kit/theme/theme';
import type { EventSource } from '../../frame/console-page';

/** Equally strong, as they stand side by side in the programme. */
const palette = ['#c8502d', '#2f6fb5', '#7a9a1b', '#8e5bc0', '#d49a13', '#b83b74', '#2e8b57', '#0b6e75', '#8a5a3c', '#5c7391'];

/** The first format has the colour of the event, and each further one that which is least like those of the others. */
export function newFormatColor(
  { colorTheme, primaryColor }: Pick<EventSource, 'colorTheme' | 'primaryColor'>,
  others: readonly (string | undefined)[],
): string {
  const own = (colorTheme.isEnabled ? colorTheme.color.primary : primaryColor) || defaultColors.primary;
  const taken = others.filter((it) => it && isHexColor(it)) as string[];
  const difference = (color: string) => Math.min(...taken.map((it) => distance(color, it)));
  return [own, ...palette].reduce((best, color) => (difference(color) > difference(best) ? color : best));
}

function distance(a: string, b: string): number {
  const other = hexToRgb(b);
  return Math.hypot(...hexToRgb(a).map((channel, i) => channel - other[i]!));
}
