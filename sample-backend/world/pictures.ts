/*
 * Draws covers, logos and portraits as SVG text, with nothing random, so the same input gives the
 * same picture. `cover` and `logo` read `colors` directly, without wrapping round, and so need a
 * number from 0 to 3. `companyLogo` spreads its number over hues and positions by remainders, and
 * `avatar` first turns an id into a number and does the same.
 */
import { company } from '../features/exhibitors/exhibitors.data';
import { pick } from './words';

/** Of the events, in their order. */
export const colors = ['#0B6E75', '#2F5AA8', '#8A5A2B', '#8A3B5C'];

const [WIDTH, HEIGHT] = [1200, 480];

/** The cover of an event: arches in shades of its colour, and a low sun. */
export function cover(number: number): string {
  const radii = [74, 118, 92, 138, 66, 104, 126, 84];
  const arches = radii.map((_, i) => {
    // Steps of 3 through eight radii use each one once, as 3 and 8 share no factor. Number 1
    // begins with 118, 66 and 84.
    const radius = radii[(i * 3 + number) % radii.length]!;
    const [left, top] = [i * 150 - 40, HEIGHT - radius * 1.9];
    const d = `M${left} ${HEIGHT}V${top}a${radius} ${radius} 0 0 1 ${2 * radius} 0V${HEIGHT}Z`;
    return `<path d="${d}" fill="#fff" fill-opacity="${i % 2 ? 0.16 : 0.09}"/>`;
  });
  const sun = `<circle cx="${260 + ((number * 290) % 760)}" cy="150" r="44" fill="#FFB870"/>`;
  // The second path has no fill and is therefore black, which darkens the colour by 28 percent.
  const ground = `<path d="M0 0H${WIDTH}V${HEIGHT}H0Z" fill="${colors[number]}"/><path d="M0 0H${WIDTH}V${HEIGHT}H0Z" fill-opacity=".28"/>`;
  // Order is depth: four arches lie behind the sun and four in front.
  const drawing = [ground, ...arches.slice(0, 4), sun, ...arches.slice(4)].join('');
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${WIDTH} ${HEIGHT}">${drawing}</svg>`;
}

/** Its logo: two doors, one behind the other. */
export function logo(number: number): string {
  const door = (left: number, opacity: number) =>
    `<path d="M${left} 84V46a20 20 0 0 1 40 0V84Z" fill="${colors[number]}" fill-opacity="${opacity}"/>`;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">${door(42, 0.5)}${door(18, 1)}</svg>`;
}

/** The logo of an exhibitor: its initial, in front of a sun. */
export function companyLogo(number: number): string {
  const color = `hsl(${(number * 47) % 360} 45% 36%)`;
  const sun = `<circle cx="${24 + ((number * 29) % 52)}" cy="38" r="24" fill="#FFB870" fill-opacity=".75"/>`;
  const initial = `<text x="50" y="72" text-anchor="middle" font-family="sans-serif" font-size="62" font-weight="700" fill="#fff">${company(number)[0]}</text>`;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><path d="M0 0H100V100H0Z" fill="${color}"/>${sun}${initial}</svg>`;
}

/** Stands in for somebody's photo, and is always the same for the same account. */
export function avatar(accountId: string): string {
  // The remainder keeps the sum small enough for exact integers. The id `a` gives 7 * 5171 + 97 *
  // 37 = 39786.
  const number = [...accountId].reduce((sum, letter) => (sum * 5_171 + letter.charCodeAt(0) * 37) % 99_991, 7);
  const [skin, hair] = pick(
    [
      ['#f1ccb3', '#5a3a24'],
      ['#f1ccb3', '#d9a441'],
      ['#e6b78f', '#2b2320'],
      ['#dba97f', '#8d8a88'],
      ['#a8744f', '#2b2320'],
      ['#7a4d33', '#1c1716'],
    ] as const,
    number,
  );
  // The remainder by 6 chose skin and hair, so the quotient is used here to vary the shape
  // independently. For 39786 those are pair 0 and, from 6631 % 4, shape 3.
  const back = pick(['', 'M24 96V44a26 26 0 0 1 52 0v52Z', '', 'M28 64V40a22 22 0 0 1 44 0v24Z'], Math.floor(number / 6));
  const shapes = [
    `<path d="M0 0H100V100H0Z" fill="hsl(${(number * 47) % 360} 38% 84%)"/><path d="${back}" fill="${hair}"/>`,
    `<path d="M14 100a36 30 0 0 1 72 0Z" fill="hsl(${(number * 83) % 360} 40% 40%)"/><path d="M42 58h16v14a8 6 0 0 1-16 0Z" fill="${skin}"/>`,
    `<ellipse cx="50" cy="46" rx="17" ry="20" fill="${skin}"/><path d="M32 44a18 19 0 0 1 36 0q-20-2-26-10-2 8-10 10Z" fill="${hair}"/>`,
  ];
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">${shapes.join('')}</svg>`;
}
