/*
 * Turns an agency's link into a sold booking without showing the traveller a results page. The
 * link becomes a search request, the search results are matched to the link's flight numbers, and
 * the matches become fare keys for the sale. Before selling, it also stores what a later upgrade
 * offer needs, as the search results are at hand then. Bundles are sold after the trip, since they
 * need the new booking, and the booking is read last so that the reply includes them.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, forkJoin, of, switchMap, tap } from 'rxjs';
import { BookingInitService } from '../../../core/api/booking-init-service';
import { AvailabilityService } from '../../../core/availability/availability-service';
import type { BookingReply } from '../../../core/booking/booking-data-service';
import { BookingDataService } from '../../../core/booking/booking-data-service';
import { ProductClass } from '../../../core/model/booking/booking-codes';
import type { Availability, AvailabilityJourney } from '../../../core/model/flights/availability';
import { StoreService } from '../../../core/state/store-service';
import { StationDataAccessService } from '../../../core/stations/station-data-access-service';
import { InternationalService, isSubjectToGovtApproval } from '../../results/international-service';
import { TripSaleService } from '../../results/sale/trip-sale-service';
import { buildFareKeys, computeNoFlexUpgradePrice, matchJourneysByFlightNumbers } from './agency-flights';
import type { AgencyLink, Way } from './agency-link';
import { availabilityRequestOf, bundleOf, countSearchGuests, flightsOf, parsePassengerInfo, productClassOf } from './agency-link';
import { OtaSeatsUpsellService } from './ota-seats-upsell-service';

/**
 * Position 0 is the outbound journey and any later one the return, which is the order in which
 * sell passes the two lists of flights to the matching.
 */
const wayOf = (index: number): Way => (index ? 'return' : 'outbound');

/** Books the flights that a traveller has chosen on a travel agency's site. */
@Injectable({ providedIn: 'root' })
export class OtaService {
  private readonly session = inject(BookingInitService);
  private readonly availability = inject(AvailabilityService);
  private readonly sale = inject(TripSaleService);
  private readonly bookings = inject(BookingDataService);
  private readonly stations = inject(StationDataAccessService);
  private readonly international = inject(InternationalService);
  private readonly upsell = inject(OtaSeatsUpsellService);
  private readonly store = inject(StoreService);

  /** Finds the link's flights, sells them in place of the current booking, and returns the new one. */
  startOTABooking(link: AgencyLink): Observable<BookingReply> {
    // Runs anew for each subscriber, and turns an exception from a malformed link into an error of
    // the observable. A guest list such as '{"types"' thus fails before any search is sent.
    return defer(() => {
      const request = availabilityRequestOf(link);
      return this.session.waitForToken().pipe(
        switchMap(() => this.availability.getAvailability(request)),
        switchMap((availability) => this.sell(availability, link)),
      );
    });
  }

  /**
   * An undefined entry stands for a direction without a match. It keeps its place in the list,
   * because the position decides which direction's product applies.
   */
  findFareKeys(availability: Availability, journeys: readonly (AvailabilityJourney | undefined)[], link: AgencyLink) {
    const guests = countSearchGuests(parsePassengerInfo(link.passengers));
    return buildFareKeys(availability, journeys, (i) => productClassOf(link, wayOf(i)), guests);
  }

  private sell(availability: Availability, link: AgencyLink) {
    // Runs inside switchMap, so the exceptions in this method reach the subscriber as errors.
    if (!availability.results?.length) throw new Error('Flights Not Found');
    const journeys = matchJourneysByFlightNumbers(availability, flightsOf(link.outbound), flightsOf(link.return));
    const keys = this.findFareKeys(availability, journeys, link);
    // A round trip must be sold whole: if only the outbound flight matches, there is one key, and
    // the link is rejected. Without returnFlight, that one key is enough.
    if (!keys.length || (link.returnFlight && keys.length < 2)) throw new Error('Flights not found for provided parameters.');

    const { passengers, infantCount } = availabilityRequestOf(link);
    const { sourceOrganization } = link;
    // The same journeys and guests as in the sale, but with class G in both directions whatever
    // the link's product is.
    const upgradeKeys = buildFareKeys(availability, journeys, () => ProductClass.G, countSearchGuests(passengers));
    // The upgrade keys and the price are in place before the sale can publish a booking, so the
    // offer needn't search again.
    this.upsell.setQiraUpgradeKeys(upgradeKeys, sourceOrganization, keys);
    this.store.noFlexUpgradePriceSubject.next(computeNoFlexUpgradePrice(availability, journeys, passengers));

    // A failed bundle sale fails the whole flow, but a failed station lookup doesn't. If the final
    // read fails, the observable completes without a value, so callers can't rely on getting one.
    return this.sale
      .sellAnew({
        preventOverlap: true,
        keys,
        suppressPassengerAgeValidation: true,
        passengers: { ...passengers, residentCountry: 'US' },
        currencyCode: 'USD',
        infantCount: infantCount ?? 0,
        sourceOrganization,
      })
      .pipe(
        // The traveller skipped the results page, which normally sets this.
        tap(() => this.international.setGovtApprovalRequired(isSubjectToGovtApproval(journeys))),
        switchMap((booking) =>
          forkJoin([
            this.sale.sellBundles(booking, (i) => bundleOf(link, wayOf(i))),
            this.stations.getBookingStationInformation(booking, true).pipe(catchError(() => of({}))),
          ]),
        ),
        // The trip is sold. The next page reads the booking again, and shows an error if that fails.
        switchMap(() => this.bookings.getBookingFromState().pipe(catchError(() => EMPTY))),
      );
  }
}
