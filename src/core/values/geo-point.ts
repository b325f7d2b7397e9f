/** A place on the earth in degrees, as it also travels. */
export interface GeoPoint {
  readonly lat: number;
  readonly lon: number;
}
