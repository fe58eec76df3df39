/*
 * Renders components of the payment pages one after the other, with fixed data in place of a live
 * booking. An entry in `samples` names a component, its inputs and the providers it reads from.
 * When the page is created, the class turns these providers into an injector per entry, and the
 * template hands component, inputs and injector to `ngComponentOutlet`. Two entries can therefore
 * show the same component with different totals. The constants before the list are built once,
 * when the module loads, and some are shared by several entries.
 */
import { NgComponentOutlet } from '@angular/common';
import type { Provider, Type } from '@angular/core';
import { ChangeDetectionStrategy, Component, inject, Injector, input, signal } from '@angular/core';
import { NEVER } from 'rxjs';
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { aPayment, anAccount, aPromotion } from '../../../testing/payments';
import { aHotelInTheTotal, aTripTotal } from '../../../testing/trip-totals';
import { LoyaltyTier } from '../../core/model/booking/booking-codes';
import { MonetaryCardholderService } from '../../loyalty/monetary-cardholder-service';
import { BookingCharge } from '../../payment/amounts/booking-charge';
import { HotelBreakdown } from '../../payment/amounts/hotel-breakdown';
import { Overview } from '../../payment/amounts/overview';
import { PaymentAmountBreakdownCard } from '../../payment/amounts/payment-amount-breakdown-card';
import { PaymentMethodsCard } from '../../payment/amounts/payment-methods-card';
import { PaymentPromoCodeCard } from '../../payment/amounts/payment-promo-code-card';
import { PaymentTermsAndConditions } from '../../payment/amounts/payment-terms-and-conditions';
import { PaymentTicketSummary } from '../../payment/amounts/payment-ticket-summary';
import { PaymentTotalDueCard } from '../../payment/amounts/payment-total-due-card';
import { PriceBreakdown } from '../../payment/amounts/price-breakdown';
import { TavroPointEarnBreakdown } from '../../payment/amounts/tavro-point-earn-breakdown';
import { TaxesAndFeesBreakdown } from '../../payment/amounts/taxes-and-fees-breakdown';
import { BarclaysPerksCard } from '../../payment/summary/barclays-perks-card';
import { BarclaysVisaCard } from '../../payment/summary/barclays-visa-card';
import { EditsSummaryCard } from '../../payment/summary/edits-summary-card';
import { LevelStatusCard } from '../../payment/summary/level-status-card';
import { PaymentTimer } from '../../payment/summary/payment-timer';
import { TotalBreakdownDrawer } from '../../payment/trip-total/total-breakdown-drawer';
import { TripTotalV2 } from '../../payment/trip-total/trip-total-v2';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { Sample } from './sample';

/**
 * The compiler doesn't compare the keys of `inputs` with the inputs of `content`, so a renamed
 * input goes unnoticed until the page is opened. `providers` is required even when empty, because
 * an injector is made from it for each entry. `name` is also the tracking key in the template and
 * has to be unique.
 */
interface TotalsSample {
  name: string;
  content: Type<unknown>;
  inputs?: Record<string, unknown>;
  providers: Provider[];
}

/**
 * The total is the sum of the three parts: 436 + 137 + 61.2 = 634.2. Nothing here computes it, so
 * a changed part needs a new total, also as `totalDue` in the entry for a new trip. The entry with
 * a promotion overrides `totalAmount`, which works only because it comes after the spread.
 */
const trip = { baseFareAmount: 436, bookingAncillariesAmount: { price: 137, points: 0 }, taxesAndFeesTotal: 61.2, totalAmount: 634.2 };
/**
 * Shared by the two entries about a member; its points and credits have to agree with `limits`.
 */
const member = anAccount({ points: 12_480, credits: 75.5, isCardHolder: true });
/**
 * The limits equal the whole balance of `member`. The entry with a promotion spends 5000 of the
 * 12,480 points and all of the 75.5 in credits.
 */
const limits = { maxPoints: 12_480, maxCredits: 75.5 };
const toSanDiego = aLeg({ designator: { origin: 'BOS', destination: 'SAN' } });
/**
 * The way out is spelled out down to its leg, so that its airports are fixed here; the way back
 * takes the defaults of `aJourney`.
 */
const roundtrip = aBooking({ journeys: [aJourney({ segments: [aSegment({ legs: [toSanDiego] })] }), aJourney()] });
/**
 * Covers just the two airports of `toSanDiego`. `as never` makes this fragment fit whatever type
 * is expected, at the price that the compiler no longer checks its shape.
 */
const stations = { BOS: { locationName: 'Boston' }, SAN: { locationName: 'San Diego' } } as never;
/**
 * The total of 450 is 388 for the room plus 62 in taxes and fees; the 25 in property fees is not
 * part of it.
 */
const aHotel = {
  numberOfNights: 3,
  selectedRoom: { totalExclusivePrice: 388, totalTaxesAndFees: 62, propertyFees: 25, pricing: { total: 450 } },
};
/**
 * The points are null and stay so: the estimate in the last entry is `NEVER`, which neither emits
 * nor completes, so that sample holds the state before an estimate arrives.
 */
const earned = [
  { categoryName: 'Qira - 2x:', points: null },
  { categoryName: 'Add-Ons - 5x:', points: null },
];
/**
 * A negative balance is money that goes back to the traveller. The entry that uses it splits the
 * 120.5 into $40.00 of credit and $80.50 for a card, so these have to change together.
 */
const back = aBooking({ breakdown: { balanceDue: -120.5 } });

/**
 * The parts add up to the total, 1000 + 1270 = 2270, and the entry for a new trip passes the same
 * 2270 as a plain number.
 */
const earnedPoints = {
  totalPoints: 2270,
  breakdown: [
    { label: 'Qira - 2x:', points: 1000 },
    { label: 'Add-Ons - 5x:', points: 1270 },
  ],
};
/**
 * Taken out first, so that the overrides that follow can copy the default flights and add to them.
 */
const { flights } = aTripTotal();
/**
 * Discounts are given for the trip and per flight, and the figures fit two flights: 29.5 / 2 =
 * 14.75 for the companion and 20 / 2 = 10 for the code. The map copies a flight before it adds
 * `farePromoAmount`, so the default objects are left as they were. `addOnsSummaryText` and
 * `addOnsSubtotal` are literals, which a change to the list of add-ons doesn't update.
 */
const discounted = aTripTotal({
  tavroPointsEarned: earnedPoints,
  buddyDiscount: {
    discountLabel: 'Buddy Discount 25% Off',
    discountAmount: 29.5,
    level: 'tavry2',
    tooltipText: 'Tavry 2 Buddy Discount: 25% off base fare on one additional Guest',
    originalTotal: 564.7,
  },
  flightPromo: { promoLabel: 'SUN10', discountAmount: 20, originalTotal: 564.7 },
  flights: { ...flights, flights: flights.flights.map((each) => ({ ...each, farePromoAmount: 10 })), buddyDiscountPerFlight: 14.75 },
  addOns: [aHotelInTheTotal, ...aTripTotal().addOns, { category: 'insurance', label: 'Travel Insurance', amount: 39 }],
  addOnsSummaryText: 'Bags, Extras, Hotel, Seats',
  addOnsSubtotal: 308,
});

/** A fare as the summaries of a trip show it. */
@Component({
  selector: 'app-charge-sample',
  imports: [BookingCharge, PriceBreakdown],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-booking-charge chargeIdentifier="Outbound Journey Details" [isMobile]="isMobile()">
      <span charge-identifier>Outbound</span>
      <p charge-description>Q3214</p>
      <p charge-qualifier>Nonstop, 7:05 am to 9:57 am</p>
      <app-price-breakdown charge-amount priceLabel="Total price" showPlusNegativeSign [price]="-42.5" />
    </shared-booking-charge>
  `,
})
class ChargeSample {
  /**
   * One entry leaves this at false and another sets it to true through `inputs`, so one class
   * serves both layouts.
   */
  readonly isMobile = input(false);
}

/**
 * The amounts within an entry are written out and have to agree with each other. With the
 * promotion, 634.2 - 43.6 = 590.6, and after 50 for points and 75.5 in credits 465.1 is due. The
 * change costs 35 + 4.1 = 39.1. The cancelled part gives back 154.3 + 35 + 61.2 = 250.5, hence its
 * negative figures. The taxes come to 32.7 + 9.6 + 11.2 + 5.6 = 59.1, with the infant's share
 * included.
 */
const samples: TotalsSample[] = [
  { name: 'The trip total, closed', content: TripTotalV2, inputs: { data: discounted, showContinueButton: true }, providers: [] },
  { name: 'What is due at the lower edge of the screen', content: TotalBreakdownDrawer, inputs: { data: discounted }, providers: [] },
  { name: 'The trip total in a drawer', content: TripTotalV2, inputs: { data: discounted, mobileApp: true }, providers: [] },
  {
    name: 'The trip that is paid for',
    content: PaymentTicketSummary,
    inputs: { tripFares: 'Qira Bundle &<br> Qirer Bundle' },
    providers: [aPayment({ booking: roundtrip, passengerCount: 2, stationInformation: stations }).provider],
  },
  {
    name: 'What a new trip costs, for a member with points and credits',
    content: PaymentAmountBreakdownCard,
    inputs: { showReward: true, totalTavroPointEarn: 2270 },
    providers: [aPayment({ ...trip, ...limits, totalDue: 634.2 }).provider, aPromotion(), member],
  },
  {
    name: 'A promotion, and a part paid with points and credits',
    content: PaymentAmountBreakdownCard,
    inputs: { showReward: true },
    providers: [
      aPayment({
        ...trip,
        ...limits,
        totalAmount: 590.6,
        totalDue: 465.1,
        appliedPoints: 5000,
        appliedPointsMonetized: 50,
        appliedFlightCredits: 75.5,
        isPurchasingInsurance: true,
      }).provider,
      aPromotion({ code: 'SUN10', total: 43.6, baseFare: 43.6 }),
      member,
    ],
  },
  {
    name: 'A change',
    content: PaymentAmountBreakdownCard,
    providers: [
      aPayment({ originalBooking: aBooking(), isNewBooking: false, subtotal: 35, taxesAndFeesTotal: 4.1, totalAmount: 39.1 }).provider,
      aPromotion(),
      anAccount(),
    ],
  },
  { name: "A promotion's code in the page", content: PaymentPromoCodeCard, providers: [aPayment().provider, aPromotion()] },
  {
    name: 'One that counts for a part of the trip',
    content: PaymentPromoCodeCard,
    inputs: { hasPromoDiscount: true },
    providers: [
      aPayment({ discountAmount: 43.6 }).provider,
      aPromotion({ code: 'SUN10', partial: 'The discount was applied to BOS-SAN, but SAN-BOS is not eligible for this promotion.' }),
    ],
  },
  {
    name: 'With what is paid',
    content: PaymentMethodsCard,
    inputs: { cardNumber: '****1111', cardTitle: 'Visa', cardImageUrl: '/assets/images/visa_card.svg' },
    providers: [],
  },
  { name: 'Nothing chosen to pay with', content: PaymentMethodsCard, inputs: { missingPaymentMethod: true }, providers: [] },
  { name: 'What is due in the end', content: PaymentTotalDueCard, providers: [aPayment({ totalDue: 634.2 }).provider] },
  {
    name: 'What comes back',
    content: PaymentTotalDueCard,
    providers: [
      aPayment({
        booking: back,
        receivingRefund: true,
        receivingCredit: true,
        refundsAndCredits: [
          { description: 'Flight Credit to your Tavry Rewards® account', amount: '$40.00' },
          { description: 'Refund to card x1111', amount: '$80.50' },
        ],
      }).provider,
    ],
  },
  { name: 'One charge', content: ChargeSample, providers: [] },
  { name: 'One charge, as on a phone', content: ChargeSample, inputs: { isMobile: true }, providers: [] },
  {
    name: 'An overview of what comes back',
    content: Overview,
    inputs: { headerText: 'Subtotal', color: 'qirer' },
    providers: [
      aPayment({
        booking: roundtrip,
        refundsAndCredits: [{ description: 'Flight Credit', amount: '$40.00' }],
        receivingCredit: true,
        creditAmount: 40,
        receivingRefund: true,
        refundAmount: 80.5,
        pointsRefundAmount: 12_000,
      }).provider,
    ],
  },
  {
    name: 'An overview of a fare that is cancelled for a part',
    content: Overview,
    inputs: { isCancelNoFlexFlow: true },
    providers: [
      aPayment({
        baseFareAmount: -154.3,
        bookingAncillariesAmount: { price: -35, points: 0 },
        taxesAndFeesTotal: -61.2,
        totalAmount: -250.5,
        refundsAndCredits: [{ description: 'Flight Credit', amount: '$250.50' }],
      }).provider,
    ],
  },
  { name: 'How long the fare is held', content: PaymentTimer, inputs: { timeRemaining: '14:52', isNewBooking: true }, providers: [] },
  { name: 'What the member’s level brings', content: LevelStatusCard, inputs: { memberLevelStatus: LoyaltyTier.Tavry3 }, providers: [] },
  { name: 'What the credit card brings', content: BarclaysPerksCard, providers: [] },
  { name: 'The credit card', content: BarclaysVisaCard, providers: [] },
  { name: 'What is changed on a trip', content: EditsSummaryCard, inputs: { kind: 'bags', changesCount: 2, price: -35 }, providers: [] },
  {
    name: 'The terms',
    content: PaymentTermsAndConditions,
    inputs: { submitButtonText: 'Pay Now', isNewBooking: false, paymentProcessingCountry: 'Mexico' },
    providers: [],
  },
  {
    name: 'What the taxes are made of',
    content: TaxesAndFeesBreakdown,
    providers: [
      aPayment({
        regPaxTaxesAndFeesCharges: [
          { code: 'US', amount: 32.7 },
          { code: 'ZP', amount: 9.6 },
          { code: 'AY', amount: 11.2 },
        ],
        infantTaxesAndFeesCharges: [{ code: 'AY', amount: 5.6 }],
        taxesAndFeesTotal: 59.1,
      }).provider,
    ],
  },
  {
    name: 'What the hotel costs',
    content: HotelBreakdown,
    providers: [{ provide: ExpediaService, useValue: { selectedHotel: signal(aHotel) } }],
  },
  {
    name: 'What the points are earned with',
    content: TavroPointEarnBreakdown,
    providers: [
      aPayment({ booking: roundtrip }).provider,
      {
        provide: MonetaryCardholderService,
        useValue: { getFormattedRewardCategoriesFromBooking: () => earned, getAccrualBreakdownEstimate: () => NEVER },
      },
    ],
  },
];

/** Totals in the states that the payment pages show. */
@Component({
  selector: 'app-totals-samples',
  imports: [NgComponentOutlet, Sample],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (each of samples; track each.name) {
      <app-sample [name]="each.name">
        <ng-container *ngComponentOutlet="each.content; inputs: each.inputs; injector: each.injector" />
      </app-sample>
    }
  `,
})
export class TotalsSamples {
  /**
   * Has to stand before `samples`: fields are initialised from top to bottom, and the map reads
   * this one for each entry.
   */
  private readonly injector = inject(Injector);
  /**
   * On the right, `samples` is the module's list and not this field, which can only be reached
   * through `this`. An injector looks in the entry's own providers first and then asks the page's
   * injector, so an entry with an empty list gets the services of the app. The injectors are made
   * once here, because a new one at each check would make the outlet build its component again.
   */
  protected readonly samples = samples.map(({ providers, ...sample }) => ({
    ...sample,
    injector: Injector.create({ providers, parent: this.injector }),
  }));
}
