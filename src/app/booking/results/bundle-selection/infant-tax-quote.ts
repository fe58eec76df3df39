import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Subscription } from 'rxjs';
import { catchError, finalize, map, of, retry } from 'rxjs';
import { dataOf } from '../../../core/api/failure';
import { AvailabilityService } from '../../../core/availability/availability-service';
import { PAXTypes } from '../../../core/model/booking/booking-codes';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { roundAmount } from '../../../core/model/money/amounts';
import { paxTypeFareTotal } from '../../../core/model/money/fares';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { AvailabilityHelperService } from '../availability/availability-helper-service';

/** Requests the taxes on lap infants for the chosen flight, for as long as the search results don't include them. */
@Injectable()
export class InfantTaxQuote {
  private readonly search = inject(AvailabilityHelperService);
  private readonly availability = inject(AvailabilityService);
  private readonly flags = inject(FeatureFlagService);
  private readonly destroyRef = inject(DestroyRef);

  readonly isLoading = signal(false);
  private quotedJourney = '';
  private running?: Subscription;

  /** The taxes don't depend on the fare, so they are requested once per flight, and again after a failure. */
  update(isOutbound: boolean) {
    if (this.flags.isEnabledSync(FeatureFlag.InfantTaxes)) return;
    const direction = this.search.direction(isOutbound);
    const infants = this.search.availabilityRequest()?.infantCount ?? 0;
    if (!infants || !this.search.isInternationalAvailability()) {
      this.search.outbound.addInfantTaxes(0);
      this.search.inbound.addInfantTaxes(0);
      return;
    }
    const journeyKey = direction.fare()?.journeyKey ?? '';
    if (journeyKey === this.quotedJourney && (direction.infantTaxesAmount() || this.isLoading())) return;
    this.quotedJourney = journeyKey;
    this.ask(isOutbound, infants);
  }

  private ask(isOutbound: boolean, infants: number) {
    const keys = (isOutbound ? [this.search.outbound] : [this.search.outbound, this.search.inbound]).flatMap(({ fare }) => fare() ?? []);
    const { types } = this.search.availabilityRequest()!.passengers;
    const guests = { residentCountry: 'US', types: types.map(({ count, type }) => ({ count, type })) };
    const direction = this.search.direction(isOutbound);
    this.running?.unsubscribe();
    this.isLoading.set(true);
    this.running = this.availability
      .getBookingQuote(keys, guests, infants)
      .pipe(
        map((answer) => {
          const journey = dataOf(answer).bookingQuote?.quote?.journeys.at(-1);
          if (!journey) throw new Error('The trip has no quote.');
          return roundAmount(paxTypeFareTotal(journey, PAXTypes.INFT) * infants);
        }),
        retry(1),
        catchError((error: unknown) => {
          console.warn('Error getting booking quote:', error);
          return of(null);
        }),
        finalize(() => this.isLoading.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((taxes) => direction.addInfantTaxes(taxes));
  }
}
