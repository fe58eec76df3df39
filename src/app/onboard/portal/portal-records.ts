/** What the aircraft's portal tells of its flight, as far as the app reads it. */
export interface OnboardFlightInfo {
  /** When the portal took the record, ISO 8601. */
  timestamp: string;
  /** In minutes, as planned. */
  flightDuration: number;
  /** Minutes to the arrival. */
  timeToGo: number;
  /** With or without the airline's code. */
  flightNumber: string;
  /** ICAO codes. */
  origin: string;
  destination: string;
  /** The aircraft's registration. */
  vehicleId?: string;
  /** Another one for each flight. */
  flightId: string;
  /** In feet. */
  altitude?: number;
  /** In miles an hour. */
  groundspeed?: number;
  /** In miles. */
  distanceToGo?: number;
  /** "On" while the aircraft stands on its wheels, "Off" in the air. */
  wheelWeightState?: string;
}

/** One phone or computer in the cabin. */
export interface PortalDevice {
  timestamp?: string;
  /** Its address in the cabin's network. */
  deviceLanIp?: string;
  /** By which everybody else names it. */
  deviceGuid?: string;
  deviceMac?: string;
  deviceCategory?: string;
  /** What the portal lets it do. */
  devicePolicy?: string;
}

/** This phone comes first. */
export interface PortalDeviceList {
  timestamp?: string;
  deviceList: (PortalDevice & { href?: string })[];
}

/** The category of a device that counts as connected. */
export const TEST_DEVICE = 'TEST_DEVICE';

/** The flight that a test build pretends to be on. */
export interface OnboardSimulationSetting {
  origin?: string;
  destination?: string;
  flightNumber?: string;
}
