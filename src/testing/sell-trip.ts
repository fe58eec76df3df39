import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { NavApiService } from '../app/core/api/nav-api-service';
import { VexaApiService } from '../app/core/api/vexa-api-service';
import { VexaServiceName } from '../app/core/api/vexa-service-name';
import { SIMPLE_AVAILABILITY } from '../app/core/availability/availability-documents';
import { SELL_TRIP } from '../app/core/booking/booking-documents';
import type { BookingOutcome } from '../app/core/booking/changed-booking';
import type { Availability, AvailabilityJourney } from '../app/core/model/flights/availability';
import { StoreService } from '../app/core/state/store-service';

const { AvailabilityService, BookingService } = VexaServiceName;

interface Wish {
  /** The default route has sixty flights a day. */
  origin?: string;
  destination?: string;
  /** The first day to search, counted from today. */
  firstDay?: number;
  /** Whether a journey is suitable. */
  fits?: (journey: AvailabilityJourney) => boolean;
  /** The number of lap infants. */
  infantCount?: number;
  /** The journeys to sell, if they have been found already. */
  journeys?: readonly AvailabilityJourney[];
}

const passengers = { types: [{ type: 'ADT', count: 2 }] };

/** Whether every fare of the journey still has seats for two. */
export const hasSeats = ({ fares }: AvailabilityJourney) =>
  fares.every(({ details }) => details.every(({ availableCount }) => availableCount! >= 2));

/** Finds the first day from next month on that has a suitable journey. The flights on sale, and their free seats, change with the date. */
export async function findJourney({ origin = 'DEN', destination = 'LAS', firstDay = 30, fits = () => true }: Wish) {
  for (let days = firstDay; days < 90; days++) {
    const beginDate = new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);
    const search = { ...SIMPLE_AVAILABILITY, variables: { searchCriteria: { origin, destination, beginDate, passengers } } };
    const found = await firstValueFrom(
      TestBed.inject(VexaApiService).graphQuery<{ simpleAvailability: { availability: Availability } }>(search, AvailabilityService, {
        withAuth: false,
        isPublic: true,
      }),
    );
    const [direction] = found.data!.simpleAvailability.availability.results;
    const journey = direction!.trips[0]!.journeysAvailableByMarket.journey.find((each) => hasSeats(each) && fits(each));
    if (journey) return journey;
  }
  throw new Error('There is no such journey.');
}

/** Starts a session in which two guests have chosen their flight, and puts the booking into the store. */
export async function sellTrip(wish: Wish = {}) {
  const store = TestBed.inject(StoreService);
  const { data: session } = await firstValueFrom(TestBed.inject(NavApiService).getNewToken());
  store.tokenSubject.next(session!);
  const journeys = wish.journeys ?? [await findJourney(wish)];
  const trip = {
    keys: journeys.map(({ journeyKey, fares }) => ({ journeyKey, fareAvailabilityKey: fares.at(-1)!.fareAvailabilityKey })),
    passengers,
    infantCount: wish.infantCount,
  };
  const sale = { ...SELL_TRIP, variables: { input: { dotrezToken: session!.token, trip } } };
  const sold = await firstValueFrom(
    TestBed.inject(VexaApiService).graphMutation<{ sellTripV2: BookingOutcome }>(sale, BookingService, { withAuth: false, isPublic: true }),
  );
  const booking = sold.data!.sellTripV2.booking!.fullBooking!;
  store.bookingSubject.next(booking);
  return { booking, token: session!.token };
}
