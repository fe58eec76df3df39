/** Where a plane was reported, or a point of its way. */
export interface FlightPosition {
  lat: number;
  lon: number;
  /** In feet. */
  alt: number;
  /** Over the ground, in knots. */
  gspeed: number;
  /** When it was there; empty where nobody reported it. */
  recordedAt?: string;
  /** Where the nose points, in degrees clockwise from north. */
  track: number;
  vspeed: number;
}
