import { computed, inject, Injectable, linkedSignal, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { defer, distinctUntilChanged, filter, map, merge, of, skip, switchMap } from 'rxjs';
import { addAncillaryDetail } from '../../core/model/booking/ancillary-differences';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { countInfants, isTravelProBooking } from '../../core/model/booking/booking-predicates';
import { FeeCode } from '../../core/model/booking/fee-codes';
import { flightCreditHelp } from '../../core/model/booking/flight-credit-help';
import { getDueAtDesk } from '../../core/model/booking/order-item-price';
import { OrderItemType } from '../../core/model/booking/purchase';
import { FeatureFlag } from '../../core/model/feature-flag';
import { DOT24hourRefund } from '../../core/model/flights/journey-restrictions';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { getBookingBuddyDiscount } from '../../core/model/money/buddy-discount';
import { journeyServiceCharges } from '../../core/model/money/fares';
import { calculateBookingPointsEarned } from '../../core/model/money/points-earned';
import { isPromoOnBooking } from '../../core/model/money/promotion';
import { sumServiceCharges } from '../../core/model/money/service-charges';
import { amountsDue } from '../../core/model/payment/uncharged-payments';
import { ServiceChargeType } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import { MonetaryCardholderService } from '../../loyalty/monetary-cardholder-service';
import { ErrorService } from '../../platform/errors/error-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { findPreCommitItems, getActiveCarItemFromOrder } from '../../travel-commerce/cars/car-items';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import { getAncillaryTotals } from '../changes/ancillary-totals';
import type { JourneyLines } from '../changes/journey-display-info';
import { listJourneys, listJourneysOfSummary, withSummary } from '../changes/journey-display-info';
import { calculateLapInfantFees } from '../changes/lap-infant-fees';
import { summarizeRefundsAndCredits } from '../changes/refund-summary';
import { getTaxesAndFees } from '../changes/taxes-and-fees';
import { Balances } from './balances';
import type { PaymentBreakdownData } from './breakdown-data';
import { calculateDiscountAmount } from './discounts';
import type { PaymentMeans } from './payment-means';
import { PaymentPass } from './payment-pass';
import { pointsAndCredits } from './points-and-credits';
import { takesPromoCode } from './promo-code-offer';
import { submitButtonText } from './submit-labels';

const NOTHING: PaymentMeans = { by: 'nothing' };
const NO_JOURNEYS: JourneyLines = { journeys: [], bundlePrices: { price: 0, points: 0 }, bundleFees: 0 };
/** Used until there is a booking. */
const NO_BOOKING: Booking = { journeys: [], passengers: [] };
const NO_REFUNDS = summarizeRefundsAndCredits([], [], NO_BOOKING);

/**
 * Knows what is owed and what pays for it, for every payment page. All amounts are dollars except those called points. What is owed is
 * always derived from the booking in hand, the booking before the change and what is bought with it; nothing sets it.
 */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  private readonly store = inject(StoreService);
  private readonly pass = inject(PaymentPass);
  private readonly balances = inject(Balances);
  private readonly insurance = inject(TcInsuranceService);
  private readonly hotels = inject(ExpediaService);
  private readonly errors = inject(ErrorService);
  private readonly pointsEarned = inject(MonetaryCardholderService);
  private readonly flags = inject(FeatureFlagService);

  private readonly facts = this.pass.facts;
  private readonly options = this.pass.options;

  // The booking and the guests
  readonly booking = toSignal(this.store.bookingNullable$, { requireSync: true });
  /** The trip that the airline has booked on this page, although it has charged only a part of the price. */
  readonly halfPaid = computed(() => this.facts()?.halfPaid ?? null);
  /** The booking as the airline has it, which shows what has been charged. */
  readonly committedBooking = computed(() => this.halfPaid() ?? this.facts()?.committed ?? null);
  /** The booking before the change that is being paid for; null if everything that is still owed is paid. */
  readonly originalBooking = computed(() =>
    this.options().comparesNothing || this.isNewBooking() ? null : (this.facts()?.committed ?? null),
  );
  /** Decided once, when the page opens, because the commit gives a new booking its record locator. */
  readonly isNewBooking = computed(() => !(this.facts() ?? this.booking())?.recordLocator);
  readonly currentUser = toSignal(this.store.userNullable$, { requireSync: true });
  readonly order = toSignal(this.store.travelCommerceOrderNullable$, { requireSync: true });
  private readonly stations = toSignal(this.store.stationInformationNullable$);
  readonly stationInformation = computed(() => this.stations() ?? {});
  readonly passengerCount = computed(() => this.booking()?.passengers.length || 1);
  readonly infantCount = computed(() => countInfants(this.booking()?.passengers));

  /** For the booking alone, in dollars and in points. Payments that were made but not charged are still owed. */
  readonly due = computed(() => amountsDue(this.booking(), this.committedBooking()));
  private readonly balanceDue = computed(() => this.due().dollars);

  /** What the traveller owed for the booked trip before the change. The airline charges it together with the change. */
  readonly owedBefore = computed(() => Math.max(this.originalBooking()?.breakdown?.balanceDue ?? 0, 0));

  // Bought with a new booking, never with a change
  private readonly premium = computed(() => (this.isNewBooking() && this.insurance.isUSState() ? this.insurance.totalPremium() : 0));
  readonly isPurchasingInsurance = computed(() => !!this.premium() && this.insurance.isPurchasingInsurance);
  /** The last premium that was offered. */
  readonly insurancePrice = linkedSignal<number | undefined, number>({
    source: this.premium,
    computation: (premium, before) => premium || (before?.value ?? 0),
  }).asReadonly();
  private readonly insuranceDue = computed(() => (this.isPurchasingInsurance() ? this.insurancePrice() : 0));
  /** A hotel that was chosen for another trip isn't part of a change. */
  readonly hotel = computed(() => (this.isNewBooking() ? this.hotels.getSelectedHotelIfEnabled() : null));
  /** Trip protection and hotels can't be paid with a wallet or a stored card. */
  readonly needsTypedCard = computed(() => this.isPurchasingInsurance() || !!this.hotel());

  // The price line by line; for a change, the difference to the price before
  readonly displayBundlesAsPoints = this.flags.isEnabledSignal(FeatureFlag.BundlePoints);
  readonly infantTaxesEnabled = this.flags.isEnabledSignal(FeatureFlag.InfantTaxes);
  private readonly journeys = computed((): JourneyLines => {
    const [booking, committed, { showFareDiff }] = [this.booking(), this.originalBooking(), this.options()];
    if (!booking) return NO_JOURNEYS;
    const [summary, bundlesInPoints] = [committed && this.facts()?.summary, this.displayBundlesAsPoints()];
    if (committed && summary && booking.journeys.length < committed.journeys.length)
      return listJourneysOfSummary(summary, booking, committed, bundlesInPoints);
    const lines = listJourneys(booking, { committed, showFareDiff, bundlesInPoints });
    return summary ? withSummary(lines, summary) : lines;
  });
  readonly journeyDisplayInfo = computed(() => this.journeys().journeys);
  readonly repriceInfo = computed(() =>
    this.journeyDisplayInfo()
      .filter(({ repriced }) => repriced && !!this.originalBooking())
      .map(({ totalPrice, journey: { designator } }) => ({
        repriceAmount: totalPrice,
        description: `${designator.origin} to ${designator.destination}`,
      })),
  );
  readonly baseFareAmount = computed(() => addAmounts(...this.journeyDisplayInfo().map(({ baseFare }) => baseFare)));
  readonly bundlePrices = computed(() => this.journeys().bundlePrices);
  readonly buddyDiscount = computed(() => getBookingBuddyDiscount(this.booking()));
  readonly discountAmount = computed(() =>
    subtractAmounts(calculateDiscountAmount(this.booking()), this.buddyDiscount()?.discounts.fare ?? 0),
  );

  private readonly ancillaries = computed(() => {
    const [booking, { checkWifi, flow }] = [this.booking(), this.options()];
    const circumstances = { order: this.order(), withWifi: checkWifi, isAdjustingFlights: flow === Flows.AdjustJourney };
    return getAncillaryTotals(booking ?? NO_BOOKING, this.originalBooking(), circumstances);
  });
  readonly seatChangesTotal = computed(() => this.ancillaries().seats.total);
  readonly seatChangesDetails = computed(() => this.ancillaries().seats.details);
  readonly bagChangesTotal = computed(() => this.ancillaries().bags.total);
  readonly bagChangesDetails = computed(() => this.ancillaries().bags.details);
  readonly extrasChangesTotal = computed(() => addAmounts(this.ancillaries().extras.total, this.insuranceDue()));
  readonly extrasChangesDetails = computed(() => {
    const { details } = this.ancillaries().extras;
    if (!this.isPurchasingInsurance()) return details;
    const withProtection = structuredClone(details);
    addAncillaryDetail(withProtection, true, { title: 'Travel Guard® Trip Protection', details: [] });
    return withProtection;
  });

  private readonly taxes = computed(() =>
    getTaxesAndFees(this.originalBooking(), this.booking() ?? NO_BOOKING, {
      order: this.order(),
      infantTaxesEnabled: this.infantTaxesEnabled(),
      bundlesInPoints: !!this.bundlePrices().points,
    }),
  );
  readonly regPaxTaxesAndFeesCharges = computed(() => this.taxes().regularGuests.charges);
  readonly infantTaxesAndFeesCharges = computed(() => this.taxes().infants.charges);
  readonly carTaxesAndFeesCharges = computed(() => this.taxes().car.charges);
  readonly taxesAndFeesTotal = computed(() => {
    const { regularGuests, infants, car } = this.taxes();
    return addAmounts(regularGuests.total, infants.total, car.total);
  });
  /** What the traveller pays at the rental desk, for the car that is being paid for here. */
  readonly dueAtDesk = computed(() => {
    const order = this.order();
    const [added] = findPreCommitItems(order?.orderItemList, OrderItemType.CAR);
    return getDueAtDesk(added ?? (this.originalBooking() ? null : getActiveCarItemFromOrder(order)));
  });
  /** Bundles and everything that was added, without the taxes included in them. */
  readonly bookingAncillariesAmount = computed(() => {
    const { bundlePrices, bundleFees } = this.journeys();
    const added = [this.bagChangesTotal(), this.seatChangesTotal(), this.extrasChangesTotal(), bundlePrices.price];
    return { price: subtractAmounts(addAmounts(...added), bundleFees, this.taxes().car.total), points: bundlePrices.points };
  });
  readonly noFlexPartialCredit = computed(() => {
    const fees = this.booking()?.passengers[0]?.value.fees;
    return sumServiceCharges(fees?.find(({ code }) => code === FeeCode.NoFlexPartialCredit)?.serviceCharges);
  });

  // What pays for it
  readonly means = signal(NOTHING);
  private readonly rewards = pointsAndCredits({
    booking: this.booking,
    due: this.due,
    extras: computed(() => {
      const { seats, bags, extras } = this.ancillaries();
      return addAmounts(seats.total, bags.total, extras.total);
    }),
    pointsOfBundles: computed(() => Math.max(this.bundlePrices().points, 0)),
  });
  readonly pointBalance = this.rewards.pointBalance;
  readonly creditBalance = this.rewards.creditBalance;
  readonly maxPoints = this.rewards.maxPoints;
  readonly maxCredits = this.rewards.maxCredits;
  readonly appliedPoints = this.rewards.appliedPoints;
  readonly appliedPointsMonetized = this.rewards.appliedPointsMonetized;
  readonly appliedFlightCredits = this.rewards.appliedFlightCredits;
  readonly pointLoadingError$ = this.balances.missing$.asObservable();
  /** Points or credits could not be read, and count as zero until they are. */
  readonly areBalancesMissing = this.balances.areMissing;
  readonly areBalancesLoading = this.balances.isReading;
  /** The applied points or credits exceeded the new price or the new balance, so fewer of them count now. */
  readonly pointRebalance$ = this.rewards.pointRebalance$.asObservable();
  readonly bookingRewards = computed(() =>
    calculateBookingPointsEarned(this.booking(), this.appliedPointsMonetized(), (error) =>
      untracked(() => this.errors.processError(error)),
    ),
  );

  // The totals
  readonly paymentRequired = computed(() => this.balanceDue() > 0);
  /** Points and credits can't pay for a travel agency's fare. */
  readonly takesRewards = computed(() => this.paymentRequired() && !isTravelProBooking(this.booking()));
  /** With trip protection and the hotel, before points and credits. */
  readonly totalAmount = computed(() =>
    addAmounts(this.balanceDue(), this.insuranceDue(), this.hotel()?.selectedRoom?.totalInclusivePrice ?? 0),
  );
  /** The part of the price, or of a change's price, that was charged earlier, if the airline took only a part. */
  readonly amountPaid = computed(() => {
    const [booking, before] = [this.booking(), this.originalBooking()];
    const price = before ? amountsDue(booking, before).dollars : (booking?.breakdown?.totalAmount ?? 0);
    return Math.max(subtractAmounts(price, this.balanceDue()), 0);
  });
  /** The total with the part that was charged earlier. */
  readonly wholePrice = computed(() => addAmounts(this.totalAmount(), this.amountPaid()));
  /** What is left after points and credits; never below 0. */
  readonly totalDue = computed(() =>
    Math.max(subtractAmounts(this.totalAmount(), this.appliedPointsMonetized(), this.appliedFlightCredits()), 0),
  );
  readonly isAnythingDue = computed(() => this.totalDue() > 0 || this.due().points > 0);
  /** Without what was owed before, which the page shows beside it. */
  readonly subtotal = computed(() => subtractAmounts(this.wholePrice(), this.taxesAndFeesTotal(), this.owedBefore()));
  readonly breakdownData = computed((): PaymentBreakdownData | null => {
    const booking = this.booking();
    return (
      booking && {
        booking,
        journeyDisplayInfo: this.journeyDisplayInfo(),
        taxCharges: this.regPaxTaxesAndFeesCharges(),
        infantTaxCharges: this.infantTaxesAndFeesCharges(),
        totalDue: this.totalDue(),
        amountPaid: this.amountPaid(),
        baseFareAmount: this.baseFareAmount(),
        appliedPoints: this.appliedPoints(),
        appliedFlightCredits: this.appliedFlightCredits(),
        buddyDiscount: this.buddyDiscount(),
      }
    );
  });

  // Refunds and credits
  private readonly refunds = computed(() => this.facts()?.refunds ?? NO_REFUNDS);
  readonly refundsAndCredits = computed(() => this.refunds().refundsAndCredits);
  readonly receivingRefund = computed(() => this.refunds().receivingRefund);
  readonly receivingCredit = computed(() => this.refunds().receivingCredit);
  readonly refundAmount = computed(() => this.refunds().refundAmount);
  /** Where to ask about the credit; empty if there is none, or if it goes to a member's account. */
  readonly creditHelp = computed(() => (this.receivingCredit() ? flightCreditHelp(this.originalBooking()) : ''));
  readonly creditAmount = computed(() => this.refunds().creditAmount);
  readonly creditAccount = computed(() => this.refunds().creditAccount);
  readonly pointsRefundAmount = computed(() => this.refunds().pointsRefundAmount);
  readonly pointsAccount = computed(() => this.refunds().pointsAccount);
  /** The full price is refundable, because the booking is less than a day old. */
  readonly DOT24hourRefundable = computed(() => {
    const committed = this.originalBooking();
    return !!committed?.journeys[0] && DOT24hourRefund(committed, committed.journeys[0]);
  });

  // The button's label
  readonly submitButtonText = computed(() =>
    submitButtonText({
      isNewBooking: this.isNewBooking(),
      balanceDue: this.balanceDue(),
      pointsDue: this.due().points,
      totalDue: this.totalDue(),
      receivingCredit: this.receivingCredit(),
      receivingRefund: this.receivingRefund() || !!this.pointsRefundAmount(),
    }),
  );

  // Which parts the pages show
  /** A code that a booked trip has redeemed is used up, and another one would replace its discount. */
  readonly showPromoCodeForm = computed(
    () => !this.originalBooking() && !isPromoOnBooking(this.committedBooking()) && takesPromoCode(this.booking() ?? NO_BOOKING),
  );
  readonly farePointsInServiceChargesNewBooking = computed(() =>
    (this.booking()?.journeys ?? []).flatMap(journeyServiceCharges).some(({ type }) => type === ServiceChargeType.FarePoints),
  );
  /** The price of the fares, if it is in points. */
  readonly calculateFarePointsNewBooking = computed(() =>
    this.farePointsInServiceChargesNewBooking() ? (this.booking()?.breakdown?.journeyTotals?.totalPoints ?? 0) : 0,
  );

  constructor() {
    const { booking$, onLogOut$ } = this.store;
    merge(this.pass.cleared$, onLogOut$).subscribe(() => {
      this.means.set(NOTHING);
      this.rewards.clear();
    });
    onLogOut$.subscribe(() => this.store.selectedPaymentMethod.next(null));
    // Bundles priced in points are paid with points from the start.
    this.pass.began$.subscribe(() => this.rewards.begin());
    // A promo code may replace the fares with a travel agency's, which points and credits can't pay for, or the other way round.
    booking$
      .pipe(
        map(isTravelProBooking),
        distinctUntilChanged(),
        skip(1),
        filter(() => !!this.facts()),
        switchMap(() => this.balances.read()),
      )
      .subscribe();
    booking$
      .pipe(
        map(({ breakdown }) => breakdown?.totalAmount),
        distinctUntilChanged(),
        skip(1),
      )
      .subscribe(() => this.pointsEarned.clearTavroPointCache());
  }

  /**
   * Reads everything that the page shows. Fails if that is impossible; the page then offers another try. Pass the stream to `destroy` when
   * the page is left.
   */
  initialize(checkWifi = false, showExistingCharges = false, showFareDiff = false): Observable<true> {
    return this.pass.initialize({ checkWifi, showExistingCharges, showFareDiff });
  }

  /** Call this when the page that got this stream from `initialize` closes. Does nothing if another page has called `initialize` since. */
  destroy(visit$: Observable<true> | undefined) {
    this.pass.destroy(visit$);
  }

  /** Call this when a commit has made the booking or its change but left money open. */
  takeOver(halfPaid: Booking) {
    this.pass.takeOver(halfPaid);
  }

  /**
   * Call this before a change is sent. Emits whether it may be: if the airline now gives back something else than the page has shown, the
   * traveller has to check that first. If something is due, it answers at once, because a wallet only opens its sheet during the press.
   */
  confirmRefunds(): Observable<boolean> {
    return defer(() => (this.isAnythingDue() ? of(true) : this.pass.confirmRefunds(this.committedBooking())));
  }

  /** Applies this many points, or as many as can be used. */
  updatePointsAndTotal(points: number) {
    this.rewards.updatePoints(points);
  }

  /** Applies this amount of flight credits, or as much as can be used. */
  updateFlightCreditsAndTotal(dollars: number) {
    this.rewards.updateCredits(dollars);
  }

  /** Applies the points and credits from the traveller's last visit again, or as much of them as can be used now. */
  restoreRewards() {
    this.rewards.restore();
  }

  readBalances() {
    this.balances.read().subscribe(() => this.restoreRewards());
  }

  /** The taxes and fees for lap infants on a journey; with `showDifference`, how much more they are than before the change. */
  getLapInfantFees(journeyKey: string, showDifference = false): number {
    const committed = showDifference ? this.originalBooking() : null;
    return calculateLapInfantFees(journeyKey, this.booking(), committed, { infantTaxesEnabled: this.infantTaxesEnabled() });
  }
}
