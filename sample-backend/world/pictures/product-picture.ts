import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { box, circle, path, shade, svg } from './svg';

const { resolve } = createRequire(import.meta.url);
const [WIDTH, HEIGHT, GROUND] = [1200, 400, 322];

/** The outline of a symbol, in a square of 960 that begins at [0, -960]. */
function outlineOf(symbol: string): string {
  const file = readFileSync(resolve(`@material-symbols/svg-400/rounded/${symbol}-fill.svg`), 'utf8');
  return / d="([^"]+)"/.exec(file)?.[1] ?? '';
}

/** A product on a stage, with two more behind it. What matters is in the middle, because cards show only that. */
export function productPicture(symbol: string, color: string): string {
  const outline = outlineOf(symbol);
  const stand = (x: number, size: number, fill: string) =>
    `<g transform="translate(${x - size / 2} ${GROUND + size * 0.1}) scale(${size / 960})">${path(outline, fill)}</g>`;
  return svg(
    `0 0 ${WIDTH} ${HEIGHT}`,
    path(box(0, 0, WIDTH, HEIGHT), shade(color, 0.84)),
    path(circle(WIDTH / 2, 186, 168), shade(color, 0.68)),
    path(box(0, GROUND, WIDTH, HEIGHT - GROUND), shade(color, 0.52)),
    stand(112, 170, shade(color, 0.6)),
    stand(WIDTH - 112, 170, shade(color, 0.6)),
    stand(WIDTH / 2, 270, color),
  );
}
