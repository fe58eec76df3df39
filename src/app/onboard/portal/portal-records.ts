/** The flight data from the aircraft's portal, reduced to what the app reads. */
export interface OnboardFlightInfo {
  /** When the portal recorded the data, in ISO 8601. */
  timestamp: string;
  /** The planned duration in minutes. */
  flightDuration: number;
  /** Minutes until the arrival. */
  timeToGo: number;
  /** With or without the airline's code. */
  flightNumber: string;
  /** ICAO codes. */
  origin: string;
  destination: string;
  /** The aircraft's registration. */
  vehicleId?: string;
  /** Different for each flight. */
  flightId: string;
  /** In feet. */
  altitude?: number;
  /** In miles an hour. */
  groundspeed?: number;
  /** In miles. */
  distanceToGo?: number;
  /** "On" while the aircraft is on the ground, "Off" in the air. */
  wheelWeightState?: string;
}

/** One phone or computer in the cabin. */
export interface PortalDevice {
  timestamp?: string;
  /** Its address in the cabin's network. */
  deviceLanIp?: string;
  /** The id by which all other services know the device. */
  deviceGuid?: string;
  deviceMac?: string;
  deviceCategory?: string;
  /** Determines what the portal lets the device do. */
  devicePolicy?: string;
}

/** This phone is the first in the list. */
export interface PortalDeviceList {
  timestamp?: string;
  deviceList: (PortalDevice & { href?: string })[];
}

/** The category of a test device, which always counts as connected. */
export const TEST_DEVICE = 'TEST_DEVICE';

/** The simulated flight of a test build. */
export interface OnboardSimulationSetting {
  origin?: string;
  destination?: string;
  flightNumber?: string;
}
