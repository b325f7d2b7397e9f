import { box, line, path, svg } from '../../world/pictures/svg';

export interface Rect {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** The exhibition grounds, in metres; y grows to the north. */
export const grounds: Rect = { x: 0, y: 0, width: 160, height: 80 };
export const halls = { hall1: { x: 6, y: 22, width: 70, height: 54 }, hall2: { x: 84, y: 22, width: 70, height: 54 } };
const foyer: Rect = { x: 6, y: 4, width: 148, height: 14 };

/** The part of the grounds that each layer of the map shows. */
export const planOf = { ground: grounds, upper: foyer, ...halls };
export type LayerId = keyof typeof planOf;

/** The picture behind a layer: floors, walls and doors. The booths and rooms are drawn by the map. */
export function plan(layerId: LayerId): string {
  const { x, y, width, height } = planOf[layerId];
  const floors = layerId === 'upper' ? [foyer] : [...Object.values(halls), foyer];
  const outline = (it: Rect) => box(it.x, grounds.height - it.y - it.height, it.width, it.height);
  return svg(
    `${x} ${grounds.height - y - height} ${width} ${height}`,
    path(outline(grounds), '#dfe6dc'),
    ...floors.map((it) => path(outline(it), '#f7f5f0') + line(outline(it), '#8b9390', 0.5)),
    // The doors between the foyer and the halls, and the main entrance.
    ...(layerId === 'upper' ? [] : ['M36 58h10', 'M36 62h10', 'M114 58h10', 'M114 62h10', 'M74 76h12'].map((d) => line(d, '#f7f5f0', 1.2))),
  );
}
