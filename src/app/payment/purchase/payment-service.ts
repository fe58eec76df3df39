import { computed, inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { of, Subject } from 'rxjs';
import type { User } from '../../core/model/account';
import type { AncillaryDifferences } from '../../core/model/booking/ancillary-differences';
import type { Booking, ServiceCharge } from '../../core/model/booking/booking';
import type { TravelCommerceOrder } from '../../core/model/booking/purchase';
import type { BuddyDiscount } from '../../core/model/money/buddy-discount';
import type { BookingPoints } from '../../core/model/money/points-earned';
import type { StationInformationMap } from '../../core/model/resources';
import { StoreService } from '../../core/state/store-service';
import type { JourneyDisplayInfo } from '../changes/journey-display-info';
import type { PaymentBreakdownData } from './breakdown-data';
import type { PaymentMeans } from './payment-means';

const NO_CHANGES: AncillaryDifferences = {
  addedAncillaryDetails: [],
  addedCount: 0,
  removedAncillaryDetails: [],
  removedCount: 0,
  totalCount: 0,
};

/** Knows what is owed and with what it is paid, for every payment page; all amounts are dollars but those called points. */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  private readonly store = inject(StoreService);

  // Who pays for what
  readonly booking = signal<Booking | null>(null);
  /** The booking as the airline holds it, before the change that is paid for. */
  readonly originalBooking = signal<Booking | null>(null);
  /** Decided once, when the page opens: the commit gives a new booking its record locator. */
  readonly isNewBooking = signal(true);
  readonly currentUser = signal<User | null>(null);
  readonly order = signal<TravelCommerceOrder | null>(null);
  readonly stationInformation = signal<StationInformationMap>({});
  readonly passengerCount = signal(1);
  readonly infantCount = signal(0);

  // What is owed
  readonly totalAmount = signal(0);
  readonly totalDue = signal(0);
  readonly subtotal = signal(0);
  readonly paymentRequired = computed(() => (this.booking()?.breakdown?.balanceDue ?? 0) > 0);
  readonly isPurchasingInsurance = signal(false);
  readonly insurancePrice = signal(0);
  readonly buddyDiscount = signal<BuddyDiscount | null>(null);
  readonly discountAmount = signal(0);
  readonly discountedTotal = signal(0);
  readonly baseFareAmount = signal(0);
  readonly bundlePrices = signal({ price: 0, points: 0 });
  readonly bundleFees = signal(0);
  readonly bookingAncillariesAmount = signal({ price: 0, points: 0 });
  readonly noFlexPartialCredit = signal(0);
  readonly journeyDisplayInfo = signal<readonly JourneyDisplayInfo[]>([]);
  readonly repriceInfo = signal<readonly { repriceAmount: number; description: string }[]>([]);
  readonly seatChangesTotal = signal(0);
  readonly bagChangesTotal = signal(0);
  readonly extrasChangesTotal = signal(0);
  readonly seatChangesDetails = signal(NO_CHANGES);
  readonly bagChangesDetails = signal(NO_CHANGES);
  readonly extrasChangesDetails = signal(NO_CHANGES);
  readonly taxesAndFeesTotal = signal(0);
  readonly regPaxTaxesAndFeesCharges = signal<readonly ServiceCharge[]>([]);
  readonly infantTaxesAndFeesCharges = signal<readonly ServiceCharge[]>([]);
  readonly carTaxesAndFeesCharges = signal<readonly ServiceCharge[]>([]);
  readonly breakdownData = signal<PaymentBreakdownData | null>(null);
  readonly isFareRefundable = signal(false);
  readonly DOT24hourRefundable = signal(false);
  readonly submitButtonText = signal('');
  readonly showPromoCodeForm = signal(true);

  // What comes back
  readonly refundsAndCredits = signal<readonly unknown[]>([]);
  readonly receivingRefund = signal(false);
  readonly receivingCredit = signal(false);
  readonly refundAmount = signal(0);
  readonly creditAmount = signal(0);
  readonly pointsRefundAmount = signal(0);

  // With what it is paid
  readonly means = signal<PaymentMeans>({ by: 'nothing' });
  /** Trip protection or a hotel is bought with it: no wallet, no stored card. */
  readonly needsTypedCard = signal(false);
  readonly pointBalance = signal(0);
  readonly creditBalance = signal(0);
  readonly maxPoints = signal(0);
  readonly maxCredits = signal(0);
  readonly appliedPoints = signal(0);
  readonly appliedPointsMonetized = computed(() => this.appliedPoints() * 0.01);
  readonly appliedFlightCredits = signal(0);
  readonly bookingRewards = signal<BookingPoints | null>(null);
  readonly creditErrorMessage = signal<string | null>(null);
  readonly pointLoadingError$ = new Subject<void>();
  readonly pointRebalance$ = new Subject<void>();

  /** Reads all that the page shows. Ends with an error that the page shows with a retry. */
  initialize(_checkWifi = false, _showExistingCharges = false, _showFareDiff = false): Observable<true> {
    const { booking } = this.store.snapshot();
    const due = booking?.breakdown?.balanceDue ?? 0;
    this.booking.set(booking);
    this.totalAmount.set(due);
    this.totalDue.set(due);
    return of(true);
  }

  /** The page that was the last to initialise the service has gone. */
  destroy(): void {
    this.means.set({ by: 'nothing' });
  }

  updatePointsAndTotal(points: number): void {
    this.appliedPoints.set(points);
  }

  updateFlightCreditsAndTotal(dollars: number): void {
    this.appliedFlightCredits.set(dollars);
  }
}
