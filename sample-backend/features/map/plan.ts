import { box, circle, line, path } from '../../world/pictures/svg';

export interface Rect {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** The exhibition centre, in metres from its south-western corner; y grows to the north. */
export const grounds: Rect = { x: 0, y: 0, width: 160, height: 80 };
export const halls = { hall1: { x: 6, y: 22, width: 70, height: 54 }, hall2: { x: 84, y: 22, width: 70, height: 54 } };
export const foyer: Rect = { x: 6, y: 4, width: 148, height: 14 };

/** The pixels of a metre on the pictures of the plans. */
export const SCALE = 10;

/** The part of the centre that each plan shows. Both floors have the same, so that the view stays when the floor changes. */
export const planOf = { ground: grounds, upper: grounds, hall1: around(halls.hall1), hall2: around(halls.hall2) };
export type PlanId = keyof typeof planOf;

function around({ x, y, width, height }: Rect): Rect {
  return { x: x - 3, y: y - 3, width: width + 6, height: height + 6 };
}

/** A hall's northern or southern half, without the aisles along its walls. */
export function boothArea(hall: keyof typeof halls, half: 'NORTH' | 'SOUTH'): Rect {
  const { x, y, width } = halls[hall];
  return { x: x + 4, y: y + (half === 'NORTH' ? 28 : 5), width: width - 8, height: 19 };
}

const AISLE = 2.5;
const MAX_DEPTH = 7;

/**
 * Places booths in islands of two rows, back to back, with aisles between the islands. There are as many islands as give the best shapes.
 * `shares` says how wide each booth is, compared with the others.
 */
export function placeBooths(area: Rect, shares: readonly number[]): readonly Rect[] {
  const count = shares.length;
  const layouts = [1, 2, 3, 4, 5, 6].map((islands) => {
    const inRow = Math.ceil(count / islands / 2);
    const depth = Math.min(MAX_DEPTH, (area.height - AISLE * (islands - 1)) / islands / 2);
    const margin = (area.height - 2 * islands * depth - AISLE * (islands - 1)) / 2;
    return { inRow, depth, margin, width: area.width / inRow };
  });
  const shape = ({ width, depth }: (typeof layouts)[number]) => Math.abs(Math.log(width / depth / 1.4));
  const { inRow, depth, margin } = layouts.reduce((best, it) => (shape(it) < shape(best) ? it : best));
  const rows = Array.from({ length: Math.ceil(count / inRow) }, (_, row) => shares.slice(row * inRow, (row + 1) * inRow));
  const sum = (values: readonly number[]) => values.reduce((total, it) => total + it, 0);
  const unit = area.width / Math.max(...rows.map(sum));
  return rows.flatMap((row, i) => {
    const y = area.y + margin + i * depth + Math.floor(i / 2) * AISLE;
    return row.map((share, k) => ({
      ...{ x: area.x + sum(row.slice(0, k)) * unit, y },
      ...{ width: (share - 0.03) * unit, height: depth * 0.97 },
    }));
  });
}

const colors = {
  outside: '#e3ebe0',
  path: '#f2efe7',
  floor: '#fbfaf6',
  carpet: '#f1ede3',
  void: '#dfe3e2',
  wall: '#7f8987',
  mark: '#c9cfcc',
};

/** The picture behind a layer: floors, walls, doors and stairs. The booths and rooms are drawn by the map. */
export function plan(id: PlanId): string {
  const { x, y, width, height } = planOf[id];
  const outline = (it: Rect) => box(it.x, grounds.height - it.y - it.height, it.width, it.height);
  const { hall1, hall2 } = halls;
  const carpets = (['hall1', 'hall2'] as const)
    .flatMap((hall) => [boothArea(hall, 'NORTH'), boothArea(hall, 'SOUTH')])
    .map((it) => ({ x: it.x - 1, y: it.y - 1, width: it.width + 2, height: it.height + 2 }));
  // Between the foyer and the halls, to the alley and the yard, and the main entrance.
  const gates = ['M36 58h10', 'M36 62h10', 'M114 58h10', 'M114 62h10', 'M76 28v8', 'M84 28v8', 'M114 4h10', 'M112 76h14'];
  const walls = [hall1, hall2, foyer].map((it) => line(outline(it), colors.wall, 0.6));
  const shapes = [
    path(outline(grounds), colors.outside),
    path(outline({ x: 4, y: 0, width: 152, height: 78 }), colors.path),
    path(outline(foyer), colors.floor),
    ...(id === 'upper'
      ? // The halls are open up to the roof.
        [...[hall1, hall2].map((it) => path(outline(it), colors.void) + line(diagonals(it), colors.mark, 0.3)), ...walls]
      : [
          ...[hall1, hall2].map((it) => path(outline(it), colors.floor)),
          ...carpets.map((it) => path(outline(it), colors.carpet)),
          ...walls,
          ...gates.map((it) => line(it, colors.path, 1.4)),
        ]),
    // The stairs and the lift.
    ...Array.from({ length: 8 }, (_, i) => line(`M${140 + i} 63.500v4`, colors.wall, 0.25)),
    line(box(149.5, 63.5, 3.5, 4), colors.wall, 0.35),
    ...(id === 'ground' ? trees() : []),
  ];
  const size = `width="${width * 2 * SCALE}" height="${height * 2 * SCALE}"`;
  return `<svg xmlns="http://www.w3.org/2000/svg" ${size} viewBox="${x} ${grounds.height - y - height} ${width} ${height}">${shapes.join('')}</svg>`;
}

function diagonals({ x, y, width, height }: Rect): string {
  const top = grounds.height - y - height;
  return `M${x} ${top}l${width} ${height}M${x + width} ${top}l${-width} ${height}`;
}

function trees(): readonly string[] {
  return [2, 18, 34, 50, 110, 126, 142, 158].map((x) => path(circle(x, 79, 1.1), '#b9cfb4'));
}
