import type { FlightStatusResult, StatusPack } from '../app/core/model/flights/flight-status';
import { FlightStatus } from '../app/core/model/flights/flight-status';
import type { LoadedTrip } from '../app/trips/trip/trip-service';
import { aBooking } from './bookings';

const asPlanned: StatusPack = { status: FlightStatus.OnTime, description: '', statuses: [] };
const untold = { departureDisplayTimes: {}, actualDepartureDateTimes: {}, actualArrivalDateTimes: {} };

/** A trip as its page has loaded it. By default it is still ahead, on schedule and can be changed. */
export function aLoadedTrip({ booking = aBooking(), ...trip }: Partial<LoadedTrip> = {}): LoadedTrip {
  const each = <T>(value: T) => booking.journeys.map(() => value);
  return {
    booking,
    flightStatusResults: booking.journeys.map((journey) => ({ journey, ...untold }) as Partial<FlightStatusResult> as FlightStatusResult),
    selfServableInfo: { selfServableReason: null, selfServableChoices: [], scheduleChanges: [] },
    flags: {
      journeyChangedFlags: each(false),
      journeyChanges: [],
      journeyCanceledFlags: each(false),
      journeyAdjustableFlags: each(true),
      journeyReimbursableFlags: each(true),
      journeyClosedFlags: each(false),
      journeyDelayedFlags: each(false),
    },
    specialBooking: false,
    nonrevBooking: false,
    groupBooking: false,
    interlineBooking: false,
    gdsBooking: false,
    journeyStatusPacks: each(asPlanned),
    firstJourneyHasFlown: false,
    eligibleForCheckIn: each(false),
    hasBoardingPass: each(false),
    mappedFutureSegments: booking.journeys.map(({ segments }) => segments.map(() => true)),
    canEditJourneyFlags: each(true),
    editRestrictionMessages: each(''),
    canRemoveFromJourneyFlags: each(true),
    removeRestrictionMessages: each(''),
    canAdjustJourneyFlags: each(true),
    adjustRestrictionMessages: each(''),
    recordLocator: 'K7QM2X',
    originalPnr: 'K7QM2X',
    isExternalPnrBooking: false,
    retrieveBookingRequest: { recordLocator: 'K7QM2X', lastName: 'Kim' },
    offlineView: false,
    hotelBooking: null,
    activeCarOnBooking: null,
    stationInformation: {},
    savedContacts: [],
    ...trip,
  };
}
