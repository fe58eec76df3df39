/** A reported position of a plane, or a point of its route. */
export interface FlightPosition {
  lat: number;
  lon: number;
  /** In feet. */
  alt: number;
  /** Over the ground, in knots. */
  gspeed: number;
  /** When the plane was there; missing if nothing was reported. */
  recordedAt?: string;
  /** The plane's heading, in degrees clockwise from north. */
  track: number;
  vspeed: number;
}
