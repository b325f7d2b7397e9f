import { pick } from '../words';
import { circle, line, path, shade, svg } from './svg';

/** The outlines of the hair behind the head, and in front of it. */
const hairstyles = {
  afro: [
    'M100 24c16-4 32 5 39 16 14 5 21 20 18 34 6 14 0 30-10 38-6 12-20 18-30 14H82c-12 3-25-3-30-15-10-8-15-24-9-37-3-15 6-29 19-34 8-12 23-20 38-16Z',
    'M63 98c2-14 12-24 38-24s36 10 38 24c6-28-8-44-38-44S57 70 63 98Z',
  ],
  waves: [
    'M54 102C50 56 76 40 102 41c28 1 50 20 47 60 0 12 12 20 10 36-1 10-8 12-6 24 2 10-8 18-20 19H68c-14-1-23-10-20-22 2-9-6-12-6-22 1-14 13-20 12-34Z',
    'M62 106c0-20 10-28 36-46 10 14 26 22 40 26 2 6 3 12 3 20 8-30-4-60-40-60-37 0-47 30-39 60Z',
  ],
  long: [
    'M52 108C48 58 74 42 101 42s52 18 49 66c-1 26 6 52 9 74-18 8-99 8-117 0 4-22 12-48 10-74Z',
    'M62 104c-2-22 6-34 20-42 8 12 34 22 56 20 3 6 4 14 3 22 8-28-2-58-41-59-36 0-47 30-38 59Z',
  ],
  bob: [
    'M50 112C46 58 74 42 101 42s54 17 51 70c0 16 1 30-5 44-14 5-77 6-92 0-5-14-5-28-5-44Z',
    'M61 108c-1-14 1-22 5-30 22 4 52 1 68-8 6 10 8 24 7 38 10-34-2-63-41-63-38 0-49 30-39 63Z',
  ],
  braids: [
    'M55 104C50 56 77 40 101 41s52 15 47 63c2 18 5 34 3 50l-9 2-4-24H64l-5 24-9-2c-2-16 3-32 5-50Z',
    'M62 102c0-18 8-28 18-34 16 4 42 4 56 8 4 8 5 16 5 26 6-32-4-57-40-57S55 70 62 102Z',
  ],
  bun: [
    `M58 104C54 62 78 46 101 46s46 15 43 58l-6 14H64Z${circle(101, 32, 16)}`,
    'M62 100c2-18 14-30 39-31 25 1 37 13 39 31 6-32-8-54-39-54s-45 22-39 54Z',
  ],
  scarf: [
    'M46 116C42 58 72 36 101 36s60 20 55 80c-1 28 14 52 20 78H26c6-26 21-50 20-78Z',
    'M46 116C42 58 72 36 101 36s60 20 55 80c-2 32-22 58-55 58s-53-26-55-58Zm18-8c0 26 17 46 37 46s37-20 37-46c0-24-13-40-37-40s-37 16-37 40Z',
  ],
  curls: [
    '',
    'M61 98c0-9 3-17 9-22 8 5 14-3 22 1 8 4 16-4 24 0 7 3 12-1 17-1 5 6 7 13 7 22 6-14 5-30-2-38 0-12-14-20-24-17-10-8-26-5-31 2-12-1-21 8-21 18-7 8-7 22-1 35Z',
  ],
  parting: ['', 'M62 98c0-12 4-20 10-24 18 4 42-2 52-10 10 6 16 18 16 34 8-30-2-55-37-56-34-1-50 24-41 56Z'],
  quiff: ['', 'M61 100c0-12 2-18 8-26 24 2 52-4 62-6 6 8 9 18 9 32 9-28 2-48-18-54-12-8-44-6-56 12-8 10-10 26-5 42Z'],
  crop: ['', 'M62 98c2-6 1-14 6-20 10-5 56-5 66 0 5 6 4 14 6 20 4-30-7-48-39-48S58 68 62 98Z'],
  bald: ['', ''],
} as const;

/** The last two are for scarves. */
const hairColors = {
  black: '#231b19',
  brown: '#5c3d28',
  red: '#96502e',
  blond: '#d2aa66',
  grey: '#a3a7a9',
  teal: '#3f7c85',
  plum: '#7d4a6b',
};
const skins = { fair: '#f2d0b9', light: '#e9c09f', olive: '#dcaa85', tan: '#bc8660', brown: '#93674c', dark: '#74513c' };

/** Hairstyle, hair colour, skin, and what else there is to see: "bob blond fair glasses". */
export type Look = `${keyof typeof hairstyles} ${keyof typeof hairColors} ${keyof typeof skins}${'' | ' beard'}${'' | ' glasses'}`;

const clothes = ['#e6a23c', '#5b7f6b', '#1f5d6b', '#b5533c', '#6b5b95', '#39424e', '#d98e73', '#3f6a9a', '#8c2f4b', '#2f7d6e', '#7a6a55'];
const walls = ['#cde3df', '#f4e6d3', '#e7ece4', '#dce6ee', '#ece7f0', '#ecd8c0', '#d8e4e8'];

/** A polo neck, a shirt collar, a jacket and a round neck. */
const collars: readonly ((color: string) => string)[] = [
  (color) => path('M76 160c14 8 36 8 50 0l2 24c-14 10-40 10-54 0Z', shade(color, 0.08)),
  () => path('M76 176l25 26 25-26 10 8-22 34-13-14-13 14-22-34Z', '#f5f1ea'),
  (color) =>
    path('M74 176l27 64 27-64-8-6H82Z', '#fff') +
    path('M74 174l-14 12 14 20-8 6 35 28-27-66Zm54 0 14 12-14 20 8 6-35 28 27-66Z', shade(color, -0.2)),
  (color) => path('M78 178c6 14 40 14 46 0l-2-8H80Z', shade(color, -0.18)),
];

const BEARD = 'M62 104c2 8 4 14 8 18 8-6 18-8 31-8s23 2 31 8c4-4 6-10 8-18 0 33-16 53-39 53s-39-20-39-53Z';
const GLASSES =
  'M80 95h8a9 9 0 0 1 0 20h-8a9 9 0 0 1 0-20ZM114 95h8a9 9 0 0 1 0 20h-8a9 9 0 0 1 0-20ZM98 103c2-2 4-2 6 0M70 102l-8-2M132 102l8-2';

/** The number chooses clothes, background and smile, so that two people of the same look differ. */
export function portrait(look: Look, number: number): string {
  const [style, hairColor, skinColor, ...extras] = look.split(' ') as [
    keyof typeof hairstyles,
    keyof typeof hairColors,
    keyof typeof skins,
    ...string[],
  ];
  const [[behind, inFront], hair, skin] = [hairstyles[style], hairColors[hairColor], skins[skinColor]];
  const [cloth, wall] = [pick(clothes, number), pick(walls, number)];
  const [hasBeard, hasScarf, smile] = [extras.includes('beard'), style === 'scarf', 'M89 130c7 7 17 7 24 0'];
  return svg(
    '10 12 182 218',
    gradient('wall', wall),
    gradient('skin', skin),
    path('M0 0h200v240H0Z', 'url(#wall)'),
    path(behind, shade(hair, -0.18)),
    path('M83 138h36v40c0 14-36 14-36 0Z', shade(skin, -0.16)),
    path('M83 146c10 12 27 12 36 0v12c-10 8-26 8-36 0Z', shade(skin, -0.24)),
    path('M14 246c2-40 22-58 66-72 8 12 34 12 42 0 44 14 62 32 64 72Z', cloth),
    hasScarf ? '' : pick(collars, number)(cloth) + path(circle(63, 108, 8) + circle(139, 108, 8), shade(skin, -0.16)),
    path('M62 98c0-30 14-44 39-44s39 14 39 44c0 34-16 58-39 58S62 132 62 98Z', 'url(#skin)'),
    hasBeard ? path(BEARD, hair) : '',
    line('M76 93c5-4 11-4 16-1M110 92c5-3 11-3 16 1', hasScarf ? hairColors.black : shade(hair, -0.2), 3.4),
    path(circle(85, 104, 3.5) + circle(117, 104, 3.5), '#2b2320'),
    line('M101 106c-2 6-4 10-3 12 1 1 4 1 6 0', shade(skin, -0.3), 2.6),
    hasBeard || number % 3 === 1 ? path('M88 129c6 11 20 11 26 0Z', '#fff') : line(smile, shade(skin, -0.48), 2.8),
    path(inFront, hair),
    extras.includes('glasses') ? line(GLASSES, '#33302f', 2.6) : '',
  );
}

function gradient(id: string, color: string): string {
  return `<linearGradient id="${id}" y2=".6"><stop stop-color="${color}"/><stop offset="1" stop-color="${shade(color, -0.09)}"/></linearGradient>`;
}
