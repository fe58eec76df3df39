/*
 * Builds the records that OnboardNetworkService returns instead of asking the portal while a
 * flight is simulated. Airports and flight number come from the setting and the other flight
 * values are fixed, apart from the current time; isUpgraded chooses a device's category and policy
 * together.
 */
import type { OnboardFlightInfo, OnboardSimulationSetting, PortalDevice, PortalDeviceList } from './portal-records';
import { TEST_DEVICE } from './portal-records';

/**
 * Of the 71 planned minutes 23 have passed, so readFlight gives floor((1 - 48 / 71) * 100) = 32
 * percent.
 */
const MINUTES_TO_GO = 48;
const LAN_ADDRESS = '127.0.0.1';
const AIRCRAFT = 'N001TQ';

const now = () => new Date().toISOString();

/** A flight for test builds, 48 minutes before landing. */
export const simulatedFlight = ({ origin = '', destination = '', flightNumber = '' }: OnboardSimulationSetting): OnboardFlightInfo => ({
  timestamp: now(),
  flightDuration: 71,
  flightNumber,
  origin,
  destination,
  vehicleId: AIRCRAFT,
  flightId: `${AIRCRAFT}-simulated`,
  altitude: 35_629,
  distanceToGo: 290,
  groundspeed: 398,
  timeToGo: MINUTES_TO_GO,
  wheelWeightState: 'Off',
});

export const simulatedDevice = (isUpgraded: boolean): PortalDevice => ({
  timestamp: now(),
  deviceLanIp: LAN_ADDRESS,
  deviceGuid: '00000000-0000-4000-8000-000000000001',
  deviceMac: 'null',
  ...(isUpgraded
    ? { deviceCategory: TEST_DEVICE, devicePolicy: 'QzvPedPremium' }
    : { deviceCategory: 'STANDARD', devicePolicy: 'QzvPedDefault' }),
});

export const simulatedDevices = (isUpgraded: boolean): PortalDeviceList => ({
  timestamp: now(),
  deviceList: [{ href: `/devices/${LAN_ADDRESS}`, ...simulatedDevice(isUpgraded) }],
});
