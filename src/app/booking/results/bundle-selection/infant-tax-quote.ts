import { inject, Injectable, signal } from '@angular/core';
import { finalize, map, retry, Subscription } from 'rxjs';
import { dataOf } from '../../../core/api/failure';
import { AvailabilityService } from '../../../core/availability/availability-service';
import type { JourneyFareKey } from '../../../core/booking/trip-to-sell';
import { PAXTypes } from '../../../core/model/booking/booking-codes';
import { paxTypeFareTotal } from '../../../core/model/money/fares';
import { AvailabilityHelperService } from '../availability/availability-helper-service';

/** Requests the taxes on lap infants for the chosen flights, for as long as the search results don't include them. */
@Injectable({ providedIn: 'root' })
export class InfantTaxQuote {
  private readonly search = inject(AvailabilityHelperService);
  private readonly availability = inject(AvailabilityService);

  private readonly loading = signal(false);
  readonly isLoading = this.loading.asReadonly();
  /** The flights of the current request. */
  private quotedJourneys = '';
  private running = Subscription.EMPTY;

  /** The taxes don't depend on the fare, so they are requested once per flight, and again after a failure. */
  update() {
    const chosen = [this.search.outbound, this.search.inbound].filter(({ selectedFare }) => selectedFare());
    if (!chosen.some(({ lacksInfantTaxes }) => lacksInfantTaxes())) return;
    const keys = chosen.flatMap(({ fare }) => fare() ?? []);
    const journeys = keys.map(({ journeyKey }) => journeyKey).join();
    if (this.isLoading() && journeys === this.quotedJourneys) return;
    this.quotedJourneys = journeys;
    this.ask(keys);
  }

  private ask(keys: readonly JourneyFareKey[]) {
    const { passengers, infantCount = 0 } = this.search.availabilityRequest()!;
    const guests = { residentCountry: 'US', types: passengers.types.map(({ count, type }) => ({ count, type })) };
    this.running.unsubscribe();
    this.loading.set(true);
    this.running = this.availability
      .getBookingQuote(keys, guests, infantCount)
      .pipe(
        map((answer) => {
          const journeys = dataOf(answer).bookingQuote?.quote?.journeys;
          if (!journeys?.length) throw new Error('The trip has no quote.');
          return journeys.map((journey) => paxTypeFareTotal(journey, PAXTypes.INFT));
        }),
        retry(1),
        finalize(() => this.loading.set(false)),
      )
      .subscribe({
        // A single quote is for the flight chosen last.
        next: (taxes) => keys.slice(-taxes.length).forEach(({ journeyKey }, i) => this.search.keepInfantTaxes(journeyKey, taxes[i]!)),
        error: (error: unknown) => console.warn('Error getting booking quote:', error),
      });
  }
}
