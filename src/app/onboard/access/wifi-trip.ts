import { computed, inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { ROUTE_PREFIX } from '../../core/config/config-tokens';
import type { Booking, Leg } from '../../core/model/booking/booking';
import { dateOf } from '../../core/model/time/calendar-day';
import { DAY } from '../../core/model/time/time-lengths';
import { OnboardExperiencePaths } from '../../core/navigation/paths';
import { StoreService } from '../../core/state/store-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import type { WifiBooking } from '../../ui/header/wifi-booking';
import { OnboardNetworkService } from '../portal/onboard-network-service';
import type { PortalFlight } from '../portal/portal-flight';
import { WifiLookupSource } from './wifi-documents';

/** The booking for which wifi is bought, and the flight on it that the traveller is on. */
export interface WifiTripInfo {
  wifiRetrieveBookingRequest: BookingRequest | null;
  journeyKey: string | null;
  legKey: string | null;
  booking?: Booking;
}

const NO_TRIP: WifiTripInfo = { wifiRetrieveBookingRequest: null, journeyKey: null, legKey: null };

/** Keeps the trip that wifi on board belongs to: the member's next one, or one that was looked up, which survives a reload. */
@Injectable({ providedIn: 'root' })
export class WifiTrip implements WifiBooking {
  private readonly router = inject(Router);
  private readonly prefix = inject(ROUTE_PREFIX);
  private readonly store = inject(StoreService);
  private readonly portal = inject(OnboardNetworkService);

  private readonly infoCell = signal(NO_TRIP);
  readonly info = this.infoCell.asReadonly();
  private readonly sourceCell = signal<WifiLookupSource | null>(null);
  readonly isLookedUp = computed(() => this.sourceCell() === WifiLookupSource.ManualLookup);
  /** The code of a looked-up trip while it is in use. Pages on board show it in their header. */
  readonly activeBookingPnr = computed(() => (this.isLookedUp() ? this.info().wifiRetrieveBookingRequest?.recordLocator : undefined));
  readonly journey = computed(() => {
    const { booking, journeyKey } = this.info();
    return booking?.journeys.find((each) => each.journeyKey === journeyKey);
  });

  constructor() {
    const lookup = readSession<BookingRequest>(StorageKey.WifiBookingLookup);
    if (lookup?.recordLocator && lookup.lastName) this.take(WifiLookupSource.ManualLookup, lookup);
    this.store.onLogOut$.subscribe(() => this.forget());
  }

  setManualBookingLookup(recordLocator: string, lastName: string, booking: Booking) {
    this.take(WifiLookupSource.ManualLookup, { recordLocator, lastName }, booking);
    writeSession(StorageKey.WifiBookingLookup, { recordLocator, lastName });
  }

  /** Forgets the looked-up trip, and lets the traveller look for another. */
  clearBooking() {
    // The traveller is paying for this trip's wifi.
    if (this.store.commitUnderWay.value) return;
    this.forget();
    void this.router.navigateByUrl(this.prefix + OnboardExperiencePaths.Search);
  }

  forget() {
    this.infoCell.set(NO_TRIP);
    this.sourceCell.set(null);
    removeSession(StorageKey.WifiBookingLookup);
  }

  /** Another traveller has a different next trip. A trip that was looked up before a login stays. */
  forgetNextTrip() {
    if (!this.isLookedUp()) this.infoCell.set(NO_TRIP);
  }

  /** Keeps only what is needed to read the booking again, because the booking or the flight may have changed. */
  forgetBooking() {
    const { wifiRetrieveBookingRequest } = this.info();
    this.infoCell.set(this.isLookedUp() ? { ...NO_TRIP, wifiRetrieveBookingRequest } : NO_TRIP);
  }

  /** The trip is still the same, but its booking has changed. */
  noteChange() {
    this.infoCell.update((info) => ({ ...info, booking: undefined }));
  }

  /** Uses the member's next trip from now on, and returns whether this flight is on it. */
  setNextTripInfo(booking: Booking, flight: PortalFlight): boolean {
    this.sourceCell.set(WifiLookupSource.NextTrip);
    return this.applyBookingLegKeys(booking, flight);
  }

  /** Finds this flight in the booking, and returns whether it is there. */
  applyBookingLegKeys(booking: Booking, flight: PortalFlight): boolean {
    const recordLocator = booking.recordLocator ?? '';
    const held = this.info().wifiRetrieveBookingRequest;
    // A last name that opened another booking may not belong to any guest on this one.
    const isSame = held?.recordLocator === recordLocator;
    const lastName = (isSame && held.lastName) || (booking.passengers[0]?.value.name?.last ?? '');
    const legs = booking.journeys.flatMap(({ journeyKey, segments }) =>
      segments.flatMap((segment) => segment.legs.map((leg) => ({ journeyKey, leg }))),
    );
    const found = legs.find(({ leg }) => isLegOf(flight, leg, this.portal.isSimulated));
    this.infoCell.set({
      wifiRetrieveBookingRequest: { recordLocator, lastName },
      journeyKey: found?.journeyKey ?? null,
      legKey: found?.leg.legKey ?? null,
      booking,
    });
    return !!found;
  }

  private take(source: WifiLookupSource, request: BookingRequest, booking?: Booking) {
    this.sourceCell.set(source);
    this.infoCell.set({ ...NO_TRIP, wifiRetrieveBookingRequest: request, booking });
  }
}

/**
 * The trip may have the same route on another day, and wifi for that day is of no use now. The dates at both ends may differ by one. The
 * simulated flight of a test build matches any day.
 */
function isLegOf({ origin, destination, day }: PortalFlight, { designator }: Leg, isOnAnyDay: boolean) {
  const apart = Math.abs(Date.parse(dateOf(designator.departure)) - Date.parse(day));
  return designator.origin === origin && designator.destination === destination && (isOnAnyDay || !(apart > DAY));
}
