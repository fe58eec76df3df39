/*
 * Shows what the traveller gets back for flights that are already removed from the session's
 * booking, and then sends the cancellation or leads to the payment. Most of what it displays is
 * computed from `PaymentService`, which holds the current booking next to the original one. Totals
 * there are changes of the price, so a negative total is money given back. Each visit first
 * initializes the payment, then reads whether the refund is partial, and only then tells of side
 * effects or leads away. Submitting checks the amounts and the airline's offers again before
 * anything is committed.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { NgIcon } from '@ng-icons/core';
import { heroBriefcase, heroKey, heroReceiptPercent, heroSparkles } from '@ng-icons/heroicons/outline';
import type { Observable } from 'rxjs';
import { catchError, map, of, switchMap, tap, throwIfEmpty } from 'rxjs';
import { isWorthPaying } from '../../core/booking/booking-balance-service';
import { lastSentCommit } from '../../core/booking/last-sent-commit';
import { OpenOffers } from '../../core/booking/self-service/open-offers';
import { CurrentSpoilageService } from '../../core/booking/spoilage/current-spoilage-service';
import type { Booking } from '../../core/model/booking/booking';
import { Flows, ProductClass } from '../../core/model/booking/booking-codes';
import { getBundleName, redeemedUpgradesOf } from '../../core/model/booking/booking-predicates';
import { OrderItemType } from '../../core/model/booking/purchase';
import { calculateGreatestFareType } from '../../core/model/flights/journey-fare-type';
import { subtractAmounts } from '../../core/model/money/amounts';
import { amountsDue } from '../../core/model/payment/uncharged-payments';
import { formatDateTime } from '../../core/model/time/station-time';
import { AddOnType } from '../../core/model/wire-enums';
import { wayOutOf } from '../../core/navigation/flow';
import { MobileCancelRoutes, MobileModifyRoutes } from '../../core/navigation/routes';
import { PaymentTimerService } from '../../core/session/payment-timer-service';
import { amountsGivenBack } from '../../payment/amounts/given-back';
import { Overview } from '../../payment/amounts/overview';
import type { JourneyDisplayInfo } from '../../payment/changes/journey-display-info';
import { leadOutWithoutTrip } from '../../payment/purchase/lead-out-without-trip';
import { PaymentService } from '../../payment/purchase/payment-service';
import { PaymentTimer } from '../../payment/summary/payment-timer';
import { ErrorService } from '../../platform/errors/error-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { carPriceOf, findActiveBookingAddOn, findPreCancelItems } from '../../travel-commerce/cars/car-items';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { ChevronIcon } from '../../ui/icons/chevron-icon';
import { SeatOutlineIcon } from '../../ui/icons/seat-outline-icon';
import { DialogService } from '../../ui/modal/dialog-service';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { pageVisits } from '../../ui/page/page-visits';
import { pageWrites } from '../../ui/page/page-writes';
import { Sky } from '../../ui/sky/sky';
import { UiPrice } from '../../widgets/price/ui-price';
import { cancelButtonText } from './cancel-button-text';
import { CancelRepriceModal } from './cancel-reprice-modal';
import { CancellationCommit } from './cancellation-commit';
import { infantTaxDifference } from './infant-tax-difference';
import { JourneyTicket } from './journey-ticket';

/** A part of the refund that isn't for a flight. */
interface Part {
  /** Undefined for seats, which have an icon of their own. */
  drawing?: string;
  title: string;
  text: string;
  /**
   * The change of the price: negative if the traveller gets it back, positive if it reduces the
   * refund.
   */
  total: number;
}

/** Shows the refund before the traveller confirms a cancellation. */
@Component({
  selector: 'app-summary',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ChevronIcon,
    IonContent,
    JourneyTicket,
    LoadState,
    NgIcon,
    NgTemplateOutlet,
    Overview,
    PaymentTimer,
    SeatOutlineIcon,
    Sky,
    TopNavbar,
    UiPrice,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [CurrentSpoilageService],
  templateUrl: './cancel-summary-page.html',
})
export class CancelSummaryPage {
  protected readonly payment = inject(PaymentService);
  protected readonly timeRemaining = inject(PaymentTimerService).timeRemaining;
  private readonly spoilage = inject(CurrentSpoilageService);
  private readonly offers = inject(OpenOffers);
  private readonly commits = inject(CancellationCommit);
  private readonly dialogs = inject(DialogService);
  private readonly tellOfCar = failureMessage().tell;
  private readonly errors = inject(ErrorService);
  private readonly navigation = inject(NavController);
  private readonly router = inject(Router);
  private readonly lifetime = inject(DestroyRef);
  /**
   * Handles a visit that can't start, as the last step of `load`.
   */
  private readonly leadOut = leadOutWithoutTrip();

  readonly recordLocator = input('');

  /** Whether the refund is only partial. The prices of the individual parts would then be misleading. */
  protected readonly hasSpoilage = signal(false);
  /**
   * Kept because `destroy` must get the same observable that `initialize` returned for this visit.
   * Undefined until the first visit.
   */
  private visit$?: Observable<true>;
  protected readonly load = loadEachVisit(() => {
    // The amounts must be there before `readSpoilage` runs, because it goes through the flights
    // that the payment displays. If the visit ends without a value, `throwIfEmpty` turns that into
    // an error, so `leadOut` handles it like a failure instead of leaving the page loading.
    this.visit$ = this.payment.initialize();
    return this.visit$.pipe(
      switchMap(() => this.readSpoilage()),
      tap((hasSpoilage) => {
        this.hasSpoilage.set(hasSpoilage);
        this.tellWhatElse();
      }),
      throwIfEmpty(),
      catchError(this.leadOut),
    );
  });
  /**
   * Public because `cancelSummaryLeaveGuard` asks it whether a write is running before it lets the
   * traveller go back.
   */
  readonly writes = pageWrites();

  /**
   * An amount that isn't worth paying counts as 0, so the page doesn't ask for a payment because
   * of it.
   */
  protected readonly due = computed(() => (isWorthPaying(this.payment.totalAmount()) ? this.payment.totalAmount() : 0));
  /** The flight that stays may cost more points than the canceled one gives back. */
  private readonly isDue = computed(() => !!this.due() || amountsDue(this.payment.booking(), this.payment.originalBooking()).points > 0);
  /**
   * Turns the sign around for display: a total of -80 becomes 80 given back.
   */
  protected readonly givenBack = computed(() => subtractAmounts(0, this.payment.totalAmount()));
  /** The rental car that is cancelled with the flights. */
  private readonly car = computed(() => {
    // A car counts as canceled if the original booking has an active one and the current booking
    // has none. If it is still there, or there never was one, this is undefined.
    const carOf = (booking: Booking | null) => findActiveBookingAddOn(booking?.addOns, AddOnType.Car);
    return carOf(this.payment.booking()) ? undefined : carOf(this.payment.originalBooking());
  });
  /** If the traveller has edited extras before, the session's order contains the car and the total of the extras includes it. */
  private readonly isCarAnExtra = computed(() => findPreCancelItems(this.payment.order()?.orderItemList, OrderItemType.CAR).length > 0);
  /** What the traveller gets back for the car on top of the extras. */
  protected readonly carCredit = computed(() => (this.isCarAnExtra() ? 0 : carPriceOf(this.car())));
  /** The flights that go, and those that stay at another price. */
  protected readonly flights = computed(() => {
    // Without a booking the set is empty, and every flight counts as canceled.
    const kept = new Set(this.payment.booking()?.journeys.map(({ journeyKey }) => journeyKey));
    const [stays, goes] = [true, false].map((isKept) =>
      this.payment.journeyDisplayInfo().filter(({ journey }) => kept.has(journey.journeyKey) === isKept),
    ) as [JourneyDisplayInfo[], JourneyDisplayInfo[]];
    // The canceled flights come first, even if there are none. `outcome` and `lostUpgrades` read
    // index 0 and rely on this order. The second group exists only if it has flights.
    return [{ title: 'What you cancel', flights: goes }, ...(stays.length ? [{ title: 'Fare price change', flights: stays }] : [])];
  });
  /** Says what the button does, because its label only names the money. */
  protected readonly outcome = computed(() => {
    const goes = this.flights()[0]!.flights.map(({ journey: { designator } }) => {
      return `${designator.origin} to ${designator.destination} on ${formatDateTime(designator.departure, 'MMM D')}`;
    });
    const guests = this.payment.passengerCount();
    // Empty if something is due, because the button then opens the payment and cancels nothing
    // yet. Two flights are joined into one sentence, as in "This cancels A to B on May 4 and B to
    // A on May 9 for 2 guests."
    return goes.length && !this.isDue() ? `This cancels ${goes.join(' and ')} for ${guests} ${guests === 1 ? 'guest' : 'guests'}.` : '';
  });
  /** Upgrades are single-use, so they don't come back with the flight. */
  protected readonly lostUpgrades = computed(() =>
    this.flights()[0]!.flights.flatMap(({ journey: { journeyKey, designator } }) =>
      redeemedUpgradesOf(this.payment.originalBooking(), journeyKey).map(({ name, bundleCode }) => {
        // A missing first or last name is left out, so no stray space or "undefined" appears.
        const guest = [name?.first, name?.last].filter(Boolean).join(' ');
        return `The bundle upgrade of ${guest} to ${getBundleName(bundleCode)} on the flight to ${designator.destination} is used up.`;
      }),
    ),
  );
  private readonly parts = computed((): Part[] => {
    const { payment } = this;
    // Negative, like everything that is given back.
    const car = subtractAmounts(0, carPriceOf(this.car()));
    // Avoids counting the car twice, as it has a row of its own below. If the extras come to -70
    // and include a car of -50, the row for extras shows -20. If the order has no car, the extras
    // stay as they are.
    const extrasTotal = subtractAmounts(payment.extrasChangesTotal(), this.isCarAnExtra() ? car : 0);
    const extras = [
      { drawing: heroBriefcase, title: 'Bags', text: 'Additional Luggage', total: payment.bagChangesTotal() },
      { title: 'Seats', text: 'Reserved Seats', total: payment.seatChangesTotal() },
      { drawing: heroSparkles, title: 'Extras', text: 'Added Extras', total: extrasTotal },
    ];
    // Each flight adds two amounts, its price and the difference in infant taxes. Flights that
    // stay at another price are included, because they change the total too.
    const flights = payment
      .journeyDisplayInfo()
      .flatMap((info) => [info.totalPrice, infantTaxDifference(info.journey.journeyKey, payment)]);
    const [kept, owed] = [payment.noFlexPartialCredit(), payment.owedBefore()];
    // The taxes aren't read anywhere but are what remains. With a total of -200, a car of -50,
    // flights of -100, bags of -20 and nothing kept or owed, they are -30. Whatever has a row must
    // be subtracted here, otherwise it is counted twice and the rows no longer add up to the
    // total.
    const taxes = subtractAmounts(payment.totalAmount(), car, kept, owed, ...flights, ...extras.map(({ total }) => total));
    // With these, the parts add up to the total.
    const rest = [
      { drawing: heroKey, title: 'Rental Car', text: 'Canceled With Your Flights', total: car },
      { drawing: heroReceiptPercent, title: 'Taxes and Carrier Fees', text: 'Of All Guests', total: taxes },
      { drawing: heroReceiptPercent, title: 'No Flex Fare', text: 'The Part That Isn’t Given Back', total: kept },
      { drawing: heroReceiptPercent, title: 'Not paid yet', text: 'The Part That You Still Owed', total: owed },
    ];
    // Bags, seats and extras stay in the list at 0, so that `noOthers` can name them. The other
    // rows disappear at 0.
    return [...extras, ...rest.filter(({ total }) => total)];
  });
  protected readonly others = computed(() => ({
    priced: this.parts().filter(({ total }) => total),
    free: this.parts().filter(({ total }) => !total),
  }));
  protected readonly noOthers = computed(() => {
    // Three names give "No Bags, Seats or Extras", and two give "No Bags or Seats". With a single
    // name the joined front part is empty and is filtered out, which leaves "No Bags".
    const names = this.others().free.map(({ title }) => title);
    return names.length ? `No ${[names.slice(0, -1).join(', '), names.at(-1)].filter(Boolean).join(' or ')}` : '';
  });
  protected readonly showsFree = signal(false);
  /** A No Flex fare is cancelled while another flight stays. The page then explains the credit line by line. */
  protected readonly isCancelNoFlexFlow = computed(() => {
    const kept = this.payment.booking()?.journeys.length ?? 0;
    const isNoFlex = this.payment.journeyDisplayInfo().some(({ fareType }) => fareType === (ProductClass.NO as string));
    // Both limits are strict. Of two flights, one must stay: with none left the whole trip is
    // canceled, and with two left nothing is. A missing booking counts as 0 flights, so the answer
    // is false.
    return isNoFlex && kept > 0 && kept < (this.payment.originalBooking()?.journeys.length ?? 0);
  });
  protected readonly color = computed(() => {
    const shown = this.payment.journeyDisplayInfo();
    // Both lists come from the same flights in the same order, so each journey stands at the index
    // of its fare type.
    const fareType = calculateGreatestFareType(
      shown.map(({ journey }) => journey),
      shown.map((info) => info.fareType),
    );
    return getBundleName(fareType).toLowerCase();
  });
  /**
   * Uses the same `isDue` as `onSubmit`, so the label and the action can't disagree. Points that
   * come back count as a refund, even if no money does.
   */
  protected readonly buttonText = computed(() =>
    cancelButtonText({
      isDue: this.isDue(),
      isCancelNoFlexFlow: this.isCancelNoFlexFlow(),
      receivingCredit: this.payment.receivingCredit(),
      receivingRefund: this.payment.receivingRefund() || !!this.payment.pointsRefundAmount(),
    }),
  );

  constructor() {
    // Cleans up when the page is left, not when it is destroyed, because Ionic can keep a page
    // alive in its stack and show it again. `takeUntilDestroyed` gets no argument here, which
    // works only in an injection context such as this constructor.
    pageVisits()
      .left$.pipe(takeUntilDestroyed())
      .subscribe(() => this.payment.destroy(this.visit$));
  }

  /**
   * A method instead of a computed signal, because `router.url` isn't a signal and a computed
   * value wouldn't notice when it changes.
   */
  protected wayOut() {
    return wayOutOf(this.router.url, this.payment.booking());
  }

  protected onSubmit() {
    // The checks and the commit all start from the trip as it was before the removal. Without it,
    // pressing the button does nothing.
    const before = this.payment.originalBooking();
    if (!before) return;
    if (this.isDue()) {
      // Nothing is canceled on this path. The payment page opens only if the check of the offers
      // agrees, otherwise the traveller stays here.
      this.writes.run(this.offers.confirmNone(before), {
        done: (mayCancel) => (mayCancel ? this.openPayment() : undefined),
        failed: null,
      });
    } else {
      // The order matters. First the amounts are confirmed: if they differ from what was shown,
      // `false` skips the rest, and the traveller can read the new ones and press again. Then the
      // offers are checked, and only then is the cancellation sent. `amountsGivenBack` is called
      // in the last step, so it reads the amounts after their confirmation and not those at the
      // time of the press.
      const canceled$ = this.payment.confirmRefunds().pipe(
        switchMap((isAsShown) => (isAsShown ? this.offers.confirmNone(before) : of(false))),
        switchMap((mayCancel) => (mayCancel ? this.commits.commit(before, { givenBack: amountsGivenBack(this.payment) }) : of(false))),
      );
      this.writes.run(canceled$, {
        // `false` from either check passes through here too, and then nothing was committed.
        done: (hasLeft) => Promise.resolve(hasLeft),
        failed: null,
      });
    }
  }

  private openPayment() {
    const queryParams = { flow: Flows.ModifyBooking, recordLocator: this.recordLocator() };
    // Merging keeps the other query parameters of the address, while `flow` and `recordLocator`
    // replace older values.
    return this.router.navigate([MobileModifyRoutes.Payment], { queryParams, queryParamsHandling: 'merge' });
  }

  /** If this can't be read, the refund counts as partial, so that the page doesn't promise prices for the parts. */
  private readSpoilage(): Observable<boolean> {
    // A factor is the share that is given back. One flight at 0.6 is enough to make the refund
    // partial. A flight without a factor counts as 1, so an empty answer means a full refund.
    return this.spoilage.spoilageForBooking().pipe(
      map((factors) => this.payment.journeyDisplayInfo().some(({ journey }) => (factors[journey.journeyKey] ?? 1) < 1)),
      catchError((failure: unknown) => {
        // The failure is caught here and not in `load`, where it would lead the traveller out. The
        // page still opens, only without the single prices.
        this.errors.processError(failure);
        return of(true);
      }),
    );
  }

  private tellWhatElse() {
    const [booking, before] = [this.payment.booking(), this.payment.originalBooking()];
    // As many flights as before means that none was removed, so there is nothing to summarize.
    // Both ways out of this branch also skip the notices below, which only make sense for a real
    // cancellation.
    if (booking?.journeys.length === before?.journeys.length) {
      // Tells a reload after a sent cancellation from a visit without any removed flight, since
      // the number of flights is the same in both. Only a commit that isn't left open stops the
      // way back.
      const sent = lastSentCommit();
      // The reload came after the cancellation, and the app is about to open the page that confirms it.
      if (sent && !sent.isLeftOpen) return;
      // The traveller has come through the browser's history, and no flights were removed.
      void this.navigation.navigateBack([MobileCancelRoutes.SelectFlights, this.recordLocator()], { queryParamsHandling: 'preserve' });
      return;
    }
    const text = 'Your rental car will be canceled';
    if (this.car()) this.tellOfCar(text);
    // Comes last, so the dialog about changed prices opens only when the traveller stays on this
    // page.
    this.checkForCancelReprice();
  }

  private checkForCancelReprice() {
    const repriced = this.payment.repriceInfo();
    if (!repriced.length) return;
    // Nothing has failed here. The error only records that the dialog was shown, and with which
    // prices.
    this.errors.processError(new Error('Cancel Reprice Modal Shown'), { recordLocator: this.recordLocator(), repriceInfo: repriced });
    const dialog = this.dialogs.open<'back'>(CancelRepriceModal, { title: 'cancel-reprice-modal', data: repriced });
    // Only the answer "back" leaves the page. Closing the dialog without an answer keeps the
    // traveller on the summary. The lifetime is passed explicitly, because this runs after loading
    // and outside an injection context.
    dialog.closed.pipe(takeUntilDestroyed(this.lifetime)).subscribe((answer) => answer && this.navigation.back());
  }
}
