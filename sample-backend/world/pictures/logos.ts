import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { pick } from '../words';
import { eventColors } from './covers';
import { box, circle, svg } from './svg';

/** Outlines in a square of 32. Where two parts overlap, there is a hole. */
const signs = {
  q: 'M16 3a13 13 0 1 0 7 24l4 4 4-4-4-4A13 13 0 0 0 16 3Zm0 6a7 7 0 1 1 0 14 7 7 0 0 1 0-14Z',
  h: 'M4 6h6v8h12V6h6v20h-6v-7H10v7H4Z',
  n: 'M2 27V5l12 13V5h6v22L8 14v13Zm21-5h5v5h-5Z',
  b: 'M5 5h11a6 6 0 0 1 4 10.5A6.5 6.5 0 0 1 17 28H5Zm6 5v4h4a2 2 0 0 0 0-4Zm0 8.5v4.5h5a2.2 2.2 0 0 0 0-4.5Z',
  tiles: box(4, 4, 11, 11) + box(17, 4, 11, 11) + box(4, 17, 11, 11) + circle(22.5, 22.5, 5.5),
  sunrise: `${circle(16, 16, 13)}M16 8a8 8 0 0 0-8 8h16a8 8 0 0 0-8-8Z`,
  pine: 'M16 3l9 11h-5l7 9H5l7-9H7Zm-2 21h4v5h-4Z',
  star: 'M16 2l3 9 9-3-6 8 6 8-9-3-3 9-3-9-9 3 6-8-6-8 9 3Z',
  kerb: 'M3 28V16a13 13 0 0 1 13-13h12v7H16a6 6 0 0 0-6 6v12Zm13-12h12v12H16Z',
  lantern: `M12 2h8v4l6 6-3 18H9L6 12l6-6Z${circle(16, 18, 4)}`,
  nest: `M2 15h28a14 14 0 0 1-28 0Z${box(11, 3, 10, 10)}`,
  waves: 'M2 8q7-6 14 0t14 0v6q-7 6-14 0T2 14Zm0 11q7-6 14 0t14 0v6q-7 6-14 0T2 25Z',
  pin: `M16 30 7 19a11 11 0 1 1 18 0Z${circle(16, 13, 4)}`,
  bolt: 'M19 2 5 18h9l-2 12 15-17h-9Z',
  arrows: 'M2 5h7l9 11-9 11H2l9-11Zm12 0h7l9 11-9 11h-7l9-11Z',
  cube: 'M16 2l12 6-12 6L4 8ZM3 10l12 6v14L3 24Zm26 0v14l-12 6V16Z',
  wheel: circle(16, 16, 13) + circle(16, 16, 8) + circle(16, 16, 4),
  gate: 'M4 28V15a12 12 0 0 1 24 0v13h-7V16a5 5 0 0 0-10 0v12Z',
  leaf: 'M4 28C3 12 12 4 28 4c0 16-8 25-24 24Zm5-4 13-14-14 12Z',
  bars: box(3, 18, 7, 10) + box(12.5, 11, 7, 17) + box(22, 4, 7, 24),
  sail: 'M17 2v19H5Zm3 7 8 12h-8ZM3 24h26l-4 6H7Z',
  diamond: 'M16 2l14 14-14 14L2 16Zm0 9-5 5 5 5 5-5Z',
  peaks: 'M1 27 12 6l6 11 4-6 9 16Z',
  moon: 'M15 3a13 13 0 1 0 14 14A11 11 0 0 1 15 3Z',
};
export type Sign = keyof typeof signs;

const sign = (name: Sign, color: string) => `<path d="${signs[name]}" fill="${color}" fill-rule="evenodd"/>`;

/** An SVG image cannot use the fonts of its page, so the font is embedded. */
const fontFile = createRequire(import.meta.url).resolve('@fontsource-variable/figtree/files/figtree-latin-wght-normal.woff2');
const font = `@font-face{font-family:Mark;font-weight:300 900;src:url(data:font/woff2;base64,${readFileSync(fontFile, 'base64')})}`;

/** The logo of an event or agency. */
export function eventLogo(number: number): string {
  const color = pick(eventColors, number);
  if (number) return svg('-2 -2 36 36', sign(pick(['sail', 'gate', 'kerb'], number - 1), color));
  return svg(
    '0 0 32 32',
    `<path d="M17 3v12H5A12 12 0 0 1 17 3Z" fill="${color}"/><path d="M15 29V17h12a12 12 0 0 1-12 12Z" fill="#e0912f"/>`,
  );
}

/** A company's symbol alone. */
export function companySign(signName: Sign, color: string): string {
  return svg('-10 -10 52 52', sign(signName, color));
}

/** A company's symbol and name, which fill their box. A square, or a box that is too small for the name, shows the symbol alone. */
export function wordMark(name: string, signName: Sign, color: string): string {
  const width = 32 + textWidth(name);
  const room = Math.max(140, width + 8);
  return `<svg xmlns="http://www.w3.org/2000/svg">
    <style>${font} #sign{display:none} @media (max-width:90px),(max-aspect-ratio:1/1){#sign{display:inline} #mark{display:none}}</style>
    <svg id="sign" viewBox="-10 -10 52 52">${sign(signName, color)}</svg>
    <svg id="mark" viewBox="${(width - room) / 2} 0 ${room} 24">
      <g transform="scale(.75)">${sign(signName, color)}</g>
      <text x="32" y="18" fill="${color}" font-family="Mark,sans-serif" font-size="17" font-weight="700" letter-spacing="-.3">${name.replaceAll('&', '&amp;')}</text>
    </svg>
  </svg>`;
}

/** An estimate, to centre the mark. */
function textWidth(text: string): number {
  return [...text].reduce((sum, letter) => sum + (/[ ijlIftr]/.test(letter) ? 5 : /[mwA-Z]/.test(letter) ? 12.5 : 9.3), 0);
}
