import type { MapArea, MapLayerJson, RangeJson } from '@repositories/map/map.api';

/** How much is searched around what is visible, as a share of it, so that a small move needs no new search. */
const MARGIN = 0.5;
/** After zooming in this much, the backend may have more to show in the same place. */
const CLOSER = 4;

/** The part of the layer to load features for. Returns `searched` itself while that is enough. */
export function searchedArea(searched: MapArea | undefined, visible: MapArea): MapArea {
  const isEnough = searched && (['x', 'y'] as const).every((axis) => contains(searched[axis], visible[axis]));
  const isClose = searched && size(searched.x) > CLOSER * (1 + 2 * MARGIN) * size(visible.x);
  return isEnough && !isClose ? searched : { x: widen(visible.x), y: widen(visible.y), zoom: visible.zoom };
}

/** There is nothing beyond the edges of a layer. */
export function onLayer({ x, y, zoom }: MapArea, { xBound, yBound }: Pick<MapLayerJson, 'xBound' | 'yBound'>): MapArea {
  return { x: clip(x, xBound), y: clip(y, yBound), zoom };
}

const size = ({ min, max }: RangeJson) => max - min;
const contains = (outer: RangeJson, inner: RangeJson) => outer.min <= inner.min && outer.max >= inner.max;
const clip = (value: RangeJson, { min, max }: RangeJson) => ({
  min: Math.min(Math.max(value.min, min), max),
  max: Math.max(Math.min(value.max, max), min),
});

function widen(range: RangeJson): RangeJson {
  const margin = size(range) * MARGIN;
  return { min: range.min - margin, max: range.max + margin };
}
