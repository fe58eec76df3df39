import { inject, Injectable } from '@angular/core';
import type { Params } from '@angular/router';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { FreeCommit } from '../../booking/free-commit/free-commit';
import { paidSince } from '../../booking/success/paid-lines';
import { LateCheckIn } from '../../check-in/flow/late-check-in';
import type { BoughtExtras } from '../../core/analytics/purchase/purchase-events';
import { PurchaseEvents } from '../../core/analytics/purchase/purchase-events';
import { AfterChange } from '../../core/booking/after-change';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { priceIfBought } from '../../core/booking/purchase-record';
import { ChangeAcceptance } from '../../core/booking/self-service/change-acceptance';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { flowOf, nextStep } from '../../core/navigation/flow';
import { openOutcome } from '../../core/navigation/open-outcome';
import { duringCommit } from '../../core/state/during-commit';
import { StoreService } from '../../core/state/store-service';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { HotelProperty } from '../../travel-commerce/hotels/hotel-property';

/** What was paid for: the booking as it is now, and as it was before a change. */
export interface PaidBooking {
  recordLocator: string;
  /** For opening the trip if the booking couldn't be read. */
  lastName?: string;
  booking: Booking | null;
  before: Booking | null;
  /** The keys of the payments that a booked trip had before this one. */
  earlierPayments?: readonly string[];
  isPaidLater?: boolean;
}

const OF_BOOKED_TRIPS = [Flows.ModifyBooking, Flows.CheckIn];

/** Reports a purchase that the airline has confirmed, and leads to the page on which the flow at `url` ends. */
@Injectable({ providedIn: 'root' })
export class AfterPurchase {
  private readonly events = inject(PurchaseEvents);
  private readonly cars = inject(TravelCommerceService);
  private readonly committed = inject(CommittedBooking);
  private readonly checkIn = inject(LateCheckIn);
  private readonly router = inject(Router);
  private readonly store = inject(StoreService);
  private readonly afterChange = inject(AfterChange);
  private readonly acceptance = inject(ChangeAcceptance);
  private readonly commits = inject(FreeCommit);

  async goOn(url: string, paid: PaidBooking, queryParams: Params = {}): Promise<boolean> {
    const flow = flowOf(url);
    const { booking } = paid;
    // What was still owed for a booked trip belongs to an earlier purchase. Comparing the booking with itself keeps it from being reported
    // again.
    const before = paid.before ?? (OF_BOOKED_TRIPS.includes(flow) ? booking : null);
    this.committed.keep(paid.recordLocator, booking, paid.lastName, paid.isPaidLater);
    const { earlierPayments } = paid;
    if (earlierPayments && booking) this.committed.keepPaid(paidSince(earlierPayments, booking));
    else if (earlierPayments) this.committed.keepEarlierPayments(earlierPayments);
    this.report(flow, { ...paid, before });
    if (before) this.afterChange.follow(before, booking);
    await firstValueFrom(this.cars.clearOrderData());
    const trip = booking ?? before;
    if (flow === Flows.CheckIn) return this.checkIn.checkInPaid(trip, url);
    if (flow === Flows.AcknowledgeChange && trip) {
      // The trip's page shows its current state, and that the airline is still waiting for an answer.
      if (!(await this.acceptChange(trip))) return this.commits.leave(trip);
      // The home page also shows changes that are waiting for an answer.
      if (before) this.afterChange.follow(before, booking);
    }
    return this.open(url, queryParams);
  }

  /** Opens the page on which the flow at `url` ends, and returns whether that worked. */
  async open(url: string, queryParams: Params): Promise<boolean> {
    const step = nextStep(url, { balanceDue: 0 });
    if (typeof step === 'string') return false;
    const queryParamsHandling = step.keepQuery ? 'merge' : 'replace';
    return openOutcome(this.router, () => this.router.navigate([step.route], { queryParams, queryParamsHandling, replaceUrl: true }));
  }

  /** The traveller accepted the flights' new times together with this purchase, so nobody may leave before the airline has the answer. */
  private async acceptChange({ bookingKey, recordLocator }: Booking): Promise<boolean> {
    const request = { bookingKey: bookingKey ?? '', recordLocator: recordLocator ?? '' };
    return firstValueFrom(duringCommit(this.store, () => this.acceptance.acceptOpenCase(request))).then(
      () => true,
      () => false,
    );
  }

  /** A booking that couldn't be read yet isn't reported. */
  private report(flow: Flows, { booking, before }: PaidBooking) {
    if (!booking || flow === Flows.AcknowledgeChange) return;
    // Only the record of the press still has the method when the outcome was learned late.
    const payment = { selectedPaymentMethod: this.committed.trip?.purchase?.method };
    if (!before) void this.events.sendSuccessfulPurchase(booking, payment, this.boughtWithTrip());
    else if (flow === Flows.AdjustJourney) void this.events.sendCancellationEvent(booking, before, payment);
    else void this.events.sendSuccessfulPostBookingPurchase(booking, before, payment);
  }

  private boughtWithTrip(): BoughtExtras {
    const { protection, room, car } = this.committed.trip?.purchase ?? {};
    return {
      car,
      insurancePremium: priceIfBought(protection) || undefined,
      hotel: room?.state === 'bought' && room.stay ? HotelProperty.fromStorage(room.stay.hotel) : undefined,
    };
  }
}
