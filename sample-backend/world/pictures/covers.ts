/*
 * Draws event covers as SVG text, choosing scene, colour and position of the sun from a single
 * number. `coverUrl` packs a scene and a variant into that number, and `cover` unpacks it by
 * remainders, so both rely on the order of the keys in `scenes`. The helpers return pieces of
 * markup that are joined as they come: what is drawn later covers what was drawn before.
 */
import { list, pick } from '../words';
import { box, circle, line, path, shade, svg } from './svg';

/** The colours of the events, in their order. */
export const eventColors = ['#0B6E75', '#2F5AA8', '#8A5A2B', '#8A3B5C'];
/**
 * Seven colours against six scenes: with no common factor, a pairing returns only after 42
 * numbers.
 */
const colors = [...eventColors, '#3C6B45', '#4B4A8F', '#34566B'];

/**
 * `GROUND` is the height at which things stand. Since y grows downwards, 90 units of ground remain
 * below it.
 */
const [WIDTH, HEIGHT, GROUND] = [1200, 400, 310];
const LAMP = '#ffb870';

/** The shades of a cover's colour, from dark to light. */
interface Tones {
  readonly dark: string;
  readonly far: string;
  readonly near: string;
  readonly light: string;
}

const repeat = (count: number, draw: (i: number) => string) => list(count, draw).join('');

/** A row of gabled houses, in which a few windows are lit. */
function houses({ dark, far, near }: Tones, number: number): string {
  return repeat(13, (i) => {
    const [x, top] = [i * 96 - 20, pick([190, 150, 205, 170, 215], i * 3 + number)];
    // Each roof has to move exactly 90 to the right and end at the height where it began, or the
    // right wall would be out of place.
    const roof = pick(['l45-38 45 38', 'h15v-18h15v-18h30v18h15v18h15', 'a45 45 0 0 1 90 0'], i + number);
    // `k` runs through two columns and two rows. A window is lit when `i * 5 + k` divides by 7:
    // the first one of house 0, the third of house 1, none of house 2.
    const windows = repeat(4, (k) => path(box(x + 22 + (k % 2) * 32, top + 10 + (k >> 1) * 36, 14, 20), (i * 5 + k) % 7 ? dark : LAMP));
    return path(`M${x} ${GROUND}V${top}${roof}V${GROUND}Z`, i % 2 ? far : near) + windows;
  });
}

function wheels(color: string, ...places: readonly number[]): string {
  return places.map((x) => path(circle(x, GROUND - 6, 14), color) + path(circle(x, GROUND - 6, 5), '#fff')).join('');
}

function van(x: number, { dark, light }: Tones): string {
  const body = `M${x} ${GROUND - 8}v-66a8 8 0 0 1 8-8h104l32 40h10v34Z`;
  return path(body, light) + path(`M${x + 92} ${GROUND - 72}h16l24 30h-40Z`, dark) + wheels(dark, x + 32, x + 122);
}

/** The first four are those of the events, in their order. */
const scenes = {
  town: (tones: Tones, number: number) => houses(tones, number) + van(520, tones),

  // The containers stand in rows of seven, so 17 make two full rows and one of three, each 28
  // higher. The hull comes after them.
  harbour: ({ dark, far, near, light }: Tones) =>
    repeat(4, (i) => line(`M${70 + i * 320} ${GROUND}V130h56V${GROUND}m0-80h-56l56-100m-100 0h220l-148-44-28 44m150 0v44`, far, 9)) +
    repeat(17, (i) => path(box(410 + (i % 7) * 58, 240 - Math.floor(i / 7) * 28, 54, 24), pick([near, light, near, LAMP, far], i))) +
    path(`M340 268h490v-84h44v84h36l-30 ${GROUND - 268}H380Z`, light) +
    path(box(838, 196, 28, 10), dark),

  // Eight roof teeth of 135 span 1080, from 60 to 1140, and the gates use the same step to stay
  // beneath them.
  depot: (tones: Tones) =>
    path(`M60 ${GROUND}V190${'l135-50v50'.repeat(8)}V${GROUND}Z`, tones.far) +
    repeat(8, (i) => path(box(88 + i * 135, 222, 80, GROUND - 222), i % 3 === 2 ? LAMP : tones.near)) +
    van(480, tones) +
    van(900, tones),

  tram: (tones: Tones, number: number) =>
    houses(tones, number) +
    line('M0 176H1200M590 222l24-22-24-24', tones.light, 3) +
    wheels(tones.dark, 420, 460, 740, 780) +
    path('M370 300v-56a22 22 0 0 1 22-22h416a22 22 0 0 1 22 22v56Z', tones.light) +
    repeat(8, (i) => path(box(390 + i * 54, 238, 42, i % 3 === 1 ? 56 : 28), i % 3 === 1 ? LAMP : tones.dark)),

  // The counter is drawn last, so that it hides the lower edge of the fruit.
  market: ({ far, near, light }: Tones) =>
    repeat(5, (i) => {
      const x = 30 + i * 236;
      const awning = repeat(6, (k) => path(`M${x + k * 33} 170h33v36a16.5 16.5 0 0 1-33 0Z`, k % 2 ? near : light));
      const fruit = repeat(7, (k) => path(circle(x + 33 + k * 22, 268, 10), (i + (k >> 2)) % 2 ? LAMP : light));
      return line(`M${x + 10} ${GROUND}V180h178V${GROUND}`, far, 6) + awning + fruit + path(box(x + 10, 272, 178, GROUND - 272), near);
    }),

  wind: (tones: Tones) =>
    path(`M0 ${GROUND}V250q200-70 420 0t420-10 360 10V${GROUND}Z`, tones.far) +
    repeat(5, (i) => {
      const [x, y] = [110 + i * 245, pick([150, 180, 135], i)];
      // Three blades, 120 degrees apart. The 37 degrees per turbine keep neighbours from standing
      // alike.
      const blades = repeat(
        3,
        (k) => `<g transform="rotate(${i * 37 + k * 120} ${x} ${y})">${path(`M${x} ${y}q-14-20 0-66 6 40 0 66Z`, tones.light)}</g>`,
      );
      return line(`M${x} ${y}V${GROUND}`, tones.near, 6) + blades;
    }) +
    line('M690 270q-10 40-50 10', LAMP, 4) +
    path(box(690, 246, 26, GROUND - 246), LAMP) +
    van(490, tones),
};
export type Scene = keyof typeof scenes;

/** Each variant of a scene has another colour, and the sun in another place. */
export function coverUrl(scene: Scene, variant: number): string {
  const names = Object.keys(scenes);
  // `depot` has index 2, so variant 1 gives 2 + 6 = 8. `cover(8)` finds the depot again, as 8 % 6
  // is 2, but takes colour 1 instead of 2.
  return `/sample/pictures/${names.indexOf(scene) + names.length * variant}/cover.svg`;
}

export function cover(number: number): string {
  const color = pick(colors, number);
  const tones = { dark: shade(color, -0.5), far: shade(color, -0.05), near: shade(color, 0.14), light: shade(color, 0.72) };
  return svg(
    `0 0 ${WIDTH} ${HEIGHT}`,
    path(box(0, 0, WIDTH, HEIGHT), shade(color, -0.32)),
    path(circle(260 + ((number * 290) % 700), 122, 36), LAMP),
    path(box(0, GROUND, WIDTH, HEIGHT - GROUND), tones.dark),
    line(
      repeat(10, (i) => `M${30 + i * 124} ${GROUND + 44}h56`),
      tones.far,
      4,
    ),
    pick(Object.values(scenes), number)(tones, number),
  );
}
