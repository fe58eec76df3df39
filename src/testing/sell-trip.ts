import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { SIMPLE_AVAILABILITY } from '../app/core/api/availability-documents';
import { SELL_TRIP } from '../app/core/api/booking-documents';
import type { BookingOutcome } from '../app/core/api/changed-booking';
import { NavApiService } from '../app/core/api/nav-api-service';
import { VexaApiService } from '../app/core/api/vexa-api-service';
import { VexaServiceName } from '../app/core/api/vexa-service-name';
import type { Availability, AvailabilityJourney } from '../app/core/model/availability';
import type { Booking } from '../app/core/model/booking';
import { StoreService } from '../app/core/state/store-service';

interface Wish {
  origin?: string;
  destination?: string;
  guests?: number;
  /** Picks among the journeys on sale. */
  fits?: (journey: AvailabilityJourney) => boolean;
}

/** Begins a session with a journey next month in it, as it is after the flights were chosen. */
export async function sellTrip({ origin = 'BOS', destination = 'SEA', guests = 2, fits = () => true }: Wish = {}) {
  const [api, store] = [TestBed.inject(VexaApiService), TestBed.inject(StoreService)];
  const { data: session } = await firstValueFrom(TestBed.inject(NavApiService).getNewToken());
  store.tokenSubject.next(session!);
  const passengers = { types: [{ type: 'ADT', count: guests }] };
  const beginDate = new Date(Date.now() + 30 * 86_400_000).toISOString().slice(0, 10);
  const search = { ...SIMPLE_AVAILABILITY, variables: { searchCriteria: { origin, destination, beginDate, passengers } } };
  const found = await firstValueFrom(
    api.graphQuery<{ simpleAvailability: { availability: Availability } }>(search, VexaServiceName.AvailabilityService, {
      withAuth: false,
    }),
  );
  const journeys = found.data!.simpleAvailability.availability.results[0]!.trips[0]!.journeysAvailableByMarket.journey;
  const { journeyKey, fares } = journeys.find(fits)!;
  const trip = { keys: [{ journeyKey, fareAvailabilityKey: fares.at(-1)!.fareAvailabilityKey }], passengers };
  const sale = { ...SELL_TRIP, variables: { input: { dotrezToken: session!.token, trip } } };
  const sold = await firstValueFrom(
    api.graphMutation<{ sellTripV2: BookingOutcome }>(sale, VexaServiceName.BookingService, { withAuth: false, isPublic: true }),
  );
  const booking: Booking = sold.data!.sellTripV2.booking!.fullBooking!;
  store.bookingSubject.next(booking);
  return { booking, token: session!.token };
}
