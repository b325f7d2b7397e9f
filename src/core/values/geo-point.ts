/** A location in degrees; also the wire format. */
export interface GeoPoint {
  readonly lat: number;
  readonly lon: number;
}
