/*
 * Swaps booked journeys for new ones inside the session, one request after another, and then reads
 * the session's booking back. A change takes one of two paths: a moved journey is replaced by a
 * single request, while another one is deleted, sold again for the same guests and given its
 * bundle and extras. Both paths check each GraphQL answer for a refusal and load the booking again
 * before they touch the guests' requests. The booking as it was before the changes is passed along
 * unchanged, so the steps can still look up guests and extras that the session may already have
 * lost.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { concat, defer, ignoreElements, last, map, switchMap, tap } from 'rxjs';
import { dataOf } from '../../core/api/failure';
import type { GraphqlResult } from '../../core/api/graphql-client';
import { AvailabilityService } from '../../core/availability/availability-service';
import { BookingDataService, wholeBookingOf } from '../../core/booking/booking-data-service';
import { BookingService } from '../../core/booking/booking-service';
import type { BookingOutcome } from '../../core/booking/changed-booking';
import { changedBooking, refuseErrors } from '../../core/booking/changed-booking';
import { tripForGuestsOf } from '../../core/booking/trip-to-sell';
import { LOYALTY_BENEFIT_NOTE } from '../../core/config/shared-texts';
import type { Booking } from '../../core/model/booking/booking';
import { getSsrs } from '../../core/requests/booked-ssrs';
import { JourneyRequestsService } from '../../core/requests/journey-requests-service';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import { BenefitsService } from '../../loyalty/benefits-service';
import type { AdjustedFare } from './adjusted-journey';

/** A booked journey and its replacement. */
export interface JourneyChange {
  oldJourneyKey: string;
  newJourneyKey: string;
  /**
   * Supplies the fare key and bundle code for a new sale. A move passes the whole fare on.
   */
  fare: AdjustedFare;
  /** Whether the airline moves the journey, including the guests' extras. */
  isMoved: boolean;
}

/** Replaces journeys in the session's booking. Nothing is final before a commit. */
@Injectable({ providedIn: 'root' })
export class SessionJourneys {
  private readonly journeys = inject(BookingService);
  private readonly bundles = inject(AvailabilityService);
  private readonly bookings = inject(BookingDataService);
  private readonly requests = inject(JourneyRequestsService);
  private readonly benefits = inject(BenefitsService);
  private readonly stations = inject(StationDataAccessService);

  /**
   * Makes the changes one after the other, because they all affect the same booking, and stops at the first failure. Emits the changed
   * booking.
   */
  adjustJourneys(committed: Booking, changes: readonly JourneyChange[]): Observable<Booking> {
    // Builds one step per change, in the order of the list. The trips to sell are worked out here,
    // from the committed booking, before the first step is subscribed to.
    const steps = changes.map((change) => (change.isMoved ? this.moveTrip(committed, change) : this.adjustJourney(committed, change)));
    const hasBenefits = getSsrs(committed).some(({ note }) => note === LOYALTY_BENEFIT_NOTE);
    // Comes last, so that the benefits are added to a booking that already has its new journeys.
    // Without the defer, the call would be made while the list is being built.
    if (hasBenefits) steps.push(defer(() => this.benefits.addBenefitsSsrs(true)));
    // With two changes and benefits, three steps run and then the read. The steps' own values are
    // dropped, so the one value that comes out is the booking. An error in any step skips the
    // rest, including the read.
    return concat(...steps.map((step) => step.pipe(ignoreElements())), this.readBooking()).pipe(last());
  }

  /**
   * The seat requests are removed under the new key, because the journey has already been replaced
   * by then.
   */
  private moveTrip({ recordLocator }: Booking, { oldJourneyKey, newJourneyKey, fare }: JourneyChange): Observable<unknown> {
    return this.journeys.moveTrip(recordLocator ?? '', oldJourneyKey, newJourneyKey, fare).pipe(
      refuseOutcome('moveTrip'),
      switchMap(() => this.bookings.getBookingFromState()),
      tap(wholeBookingOf),
      switchMap(() => this.requests.removeSeatSsrsOnJourney(newJourneyKey)),
    );
  }

  /**
   * The old journey goes first, then the new one is sold, and the bundle and extras follow because
   * they need the new journey's key. The names given to refuseOutcome are the fields of the
   * answer's data, which is why sellTrip is checked under 'sellTripV2'.
   */
  private adjustJourney(committed: Booking, { oldJourneyKey, newJourneyKey, fare }: JourneyChange): Observable<unknown> {
    const trip = tripForGuestsOf(committed, [{ journeyKey: newJourneyKey, fareAvailabilityKey: fare.fareKey }]);
    return this.journeys.deleteJourneys([oldJourneyKey]).pipe(
      refuseOutcome('deleteJourneys'),
      switchMap(() => this.journeys.sellTrip(trip)),
      refuseOutcome('sellTripV2'),
      switchMap(() => this.bundles.sellBundleHelper(newJourneyKey, committed.passengers, fare.bundleCode)),
      switchMap(() => this.bookings.getBookingFromState()),
      tap(wholeBookingOf),
      switchMap(() => this.requests.resellSsrsOnJourney(oldJourneyKey, newJourneyKey)),
    );
  }

  /**
   * The defer delays the read until the steps before it are complete. The booking is passed on
   * after its station information has arrived.
   */
  private readBooking(): Observable<Booking> {
    return defer(() => this.bookings.getBookingFromState()).pipe(
      map(wholeBookingOf),
      switchMap((booking) => this.stations.getBookingStationInformation(booking, true).pipe(map(() => booking))),
    );
  }
}

/** The gateway can also refuse a request within a successful response. */
const refuseOutcome =
  (operation: string) =>
  <T>(answer$: Observable<GraphqlResult<T>>) =>
    answer$.pipe(
      refuseErrors(),
      tap((answer) => changedBooking((dataOf(answer) as Partial<Record<string, BookingOutcome | null>>)[operation])),
    );
