/** A place on a layer of the map: longitude and latitude on a geographic one, pixels on the picture of a plan, with y upwards. */
export interface MapPoint {
  readonly x: number;
  readonly y: number;
}

/** The radius of the earth in Web Mercator (EPSG:3857), in metres. */
const RADIUS = 6_378_137;
const DEGREE = Math.PI / 180;

/**
 * The shapes on a plan have longitudes and latitudes, too: one pixel of its picture is one metre of Web Mercator, counted from (0, 0).
 * These two convert between them.
 */
export function toPixels({ x, y }: MapPoint): MapPoint {
  return { x: x * DEGREE * RADIUS, y: Math.log(Math.tan(Math.PI / 4 + (y * DEGREE) / 2)) * RADIUS };
}

export function toDegrees({ x, y }: MapPoint): MapPoint {
  return { x: x / RADIUS / DEGREE, y: (2 * Math.atan(Math.exp(y / RADIUS)) - Math.PI / 2) / DEGREE };
}
