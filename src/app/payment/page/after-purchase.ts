import { inject, Injectable } from '@angular/core';
import type { Params } from '@angular/router';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { LateCheckIn } from '../../check-in/flow/late-check-in';
import type { ChosenPayment } from '../../core/analytics/purchase/purchase-events';
import { PurchaseEvents } from '../../core/analytics/purchase/purchase-events';
import { CommittedBooking } from '../../core/booking/committed-booking';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { flowOf, nextStep } from '../../core/navigation/flow';
import { StoreService } from '../../core/state/store-service';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { AfterChange } from '../../core/booking/after-change';
import { FreeCommit } from '../../booking/free-commit/free-commit';
import { ChangeAcceptance } from '../../core/booking/self-service/change-acceptance';

/** What was paid for: the booking as it is now, and as it was before a change. */
export interface PaidBooking {
  recordLocator: string;
  booking: Booking | null;
  before: Booking | null;
  payment: ChosenPayment;
}

const OF_BOOKED_TRIPS = [Flows.ModifyBooking, Flows.CheckIn];

/** Reports a purchase once the airline has it, and leads on to where the flow of the page at `url` ends. */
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
    // What was still owed for a booked trip was bought before: compared with itself, nothing of it is reported a second time.
    const before = paid.before ?? (OF_BOOKED_TRIPS.includes(flow) ? booking : null);
    this.committed.keep(paid.recordLocator, booking);
    this.report(flow, { ...paid, before });
    if (before) this.afterChange.follow(before, booking);
    await firstValueFrom(this.cars.clearOrderData());
    const trip = booking ?? before;
    if (flow === Flows.CheckIn) return this.checkIn.checkInPaid(trip);
    if (flow === Flows.AcknowledgeChange && trip) {
      // The trip shows what stands, and that the airline still waits for an answer.
      if (!(await this.acceptChange(trip))) return this.commits.leave(trip);
      // Home tells of open answers, too.
      if (before) this.afterChange.follow(before, booking);
    }
    return this.open(url, queryParams);
  }

  /** Opens the page with which the flow of the page at `url` ends, and tells whether it did. */
  async open(url: string, queryParams: Params): Promise<boolean> {
    const step = nextStep(url, { balanceDue: 0 });
    if (typeof step === 'string') return false;
    return this.router.navigate([step.route], { queryParams, queryParamsHandling: step.keepQuery ? 'merge' : 'replace', replaceUrl: true });
  }

  /** What was paid for is the way to the flights' new times, which the traveller accepted with it: nobody leaves before that is done. */
  private async acceptChange({ bookingKey, recordLocator }: Booking): Promise<boolean> {
    const { commitUnderWay } = this.store;
    commitUnderWay.next(true);
    const accepted$ = this.acceptance.acceptOpenCase({ bookingKey: bookingKey ?? '', recordLocator: recordLocator ?? '' });
    const isAccepted = await firstValueFrom(accepted$).then(
      () => true,
      () => false,
    );
    commitUnderWay.next(false);
    return isAccepted;
  }

  /** Nothing is told of a booking that could not be read yet. */
  private report(flow: Flows, { booking, before, payment }: PaidBooking) {
    if (!booking || flow === Flows.AcknowledgeChange) return;
    if (!before) void this.events.sendSuccessfulPurchase(booking, payment);
    else if (flow === Flows.AdjustJourney) void this.events.sendCancellationEvent(booking, before, payment);
    else void this.events.sendSuccessfulPostBookingPurchase(booking, before, payment);
  }
}
