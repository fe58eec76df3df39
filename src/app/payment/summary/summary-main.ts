import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Params } from '@angular/router';
import { Router } from '@angular/router';
import { catchError, combineLatest, firstValueFrom, map, of, switchMap } from 'rxjs';
import { SpecialAssistanceService } from '../../booking/assistance/special-assistance-service';
import { BarclaysPerksService } from '../../booking/extras/card-perks/barclays-perks-service';
import { PressedPlaces } from '../../core/booking/pressed-places';
import { CurrentSpoilageService } from '../../core/booking/spoilage/current-spoilage-service';
import { tickedCompanions } from '../../core/guests/ticked-companions';
import type { AncillaryDifferences } from '../../core/model/booking/ancillary-differences';
import { Flows, LoyaltyTier } from '../../core/model/booking/booking-codes';
import { changedPlaces } from '../../core/model/booking/changed-places';
import { StoreService } from '../../core/state/store-service';
import { BenefitSsrCategory } from '../../loyalty/benefit-ssrs';
import { BenefitsService } from '../../loyalty/benefits-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import type { HotelGuestDetailsData } from '../../travel-commerce/hotels/stay/hotel-guest-details-modal';
import { HotelGuestDetailsModalComponent } from '../../travel-commerce/hotels/stay/hotel-guest-details-modal';
import { CORRECTION } from '../../ui/header/page-history';
import { CircleWithPlusIcon } from '../../ui/icons/circle-with-plus-icon';
import { DialogService } from '../../ui/modal/dialog-service';
import { ModalService } from '../../ui/modal/modal-service';
import type { JourneyDisplayInfo } from '../changes/journey-display-info';
import { replacedJourneyFlags } from '../changes/replaced-journeys';
import { PaymentService } from '../purchase/payment-service';
import { BarclaysPerksCard } from './barclays-perks-card';
import { EditsSummaryCard } from './edits-summary-card';
import type { FareBreakdown } from './fare-charge';
import { FareCharge } from './fare-charge';
import { FoldLine } from './fold-line';
import { summarizeGuest } from './guest-summary';
import { GuestSummaryCard } from './guest-summary-card';
import { getInfantEdits } from './infant-edits';
import { ItemizedBagsModal } from './itemized-bags-modal';
import { ItemizedExtrasModal } from './itemized-extras-modal';
import { ItemizedSeatsModal } from './itemized-seats-modal';
import { LevelStatusCard } from './level-status-card';
import { openLine } from './open-lines';
import { OwedBeforeCard } from './owed-before-card';
import type { PurchaseKind } from './purchase-icon';
import { RemoveHotelModal } from './remove-hotel-modal';
import { canEdit, getEditableJourneys, quickEditAddress, summaryBlocks } from './summary-flow';
import { SummaryHotelCard } from './summary-hotel-card';
import { SummaryPurchaseCard } from './summary-purchase-card';

const lists = {
  bags: { component: ItemizedBagsModal, modalName: 'itemizedBagsModal' },
  seats: { component: ItemizedSeatsModal, modalName: 'itemizedSeatsModal' },
  extras: { component: ItemizedExtrasModal, modalName: 'itemizedExtrasModal' },
};

const purchaseOf = (kind: PurchaseKind, { totalCount: count, addedCount }: AncillaryDifferences, total: number) => {
  return { kind, count, total, isNowIncluded: total < 0 && addedCount === count };
};

/** Sums up what the trip includes and costs, and leads back to the pages on which that can be changed. */
@Component({
  selector: 'app-summary-main',
  imports: [
    BarclaysPerksCard,
    EditsSummaryCard,
    CircleWithPlusIcon,
    FareCharge,
    FoldLine,
    GuestSummaryCard,
    LevelStatusCard,
    NgTemplateOutlet,
    OwedBeforeCard,
    SummaryHotelCard,
    SummaryPurchaseCard,
  ],
  providers: [CurrentSpoilageService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-3' },
  templateUrl: './summary-main.html',
})
export class SummaryMain {
  protected readonly payment = inject(PaymentService);
  protected readonly expedia = inject(ExpediaService);
  private readonly pressed = inject(PressedPlaces);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly modals = inject(ModalService);
  private readonly dialogs = inject(DialogService);

  /** Shows everything that was bought, not only the changes. */
  readonly showAllUi = input(false, { transform: booleanAttribute });
  readonly showDifference = input(false, { transform: booleanAttribute });
  /** Shows the fares in every flow, and lets the traveller ask for a breakdown. */
  readonly showSummaryPageSummary = input(true, { transform: booleanAttribute });
  readonly flow = input(Flows.NewBooking);
  /** From the page's address. */
  readonly queryParams = input<Params>({});

  readonly breakdownClicked = output<FareBreakdown>();

  protected readonly blocks = computed(() => summaryBlocks(this.flow()));
  protected readonly isAdjustJourney = computed(() => this.flow() === Flows.AdjustJourney);
  /** The sum of a change is in the page's bar, so this only lists its parts, below the flights. */
  protected readonly isChange = computed(() => !!this.payment.originalBooking());

  protected readonly infantEdits = computed(() => {
    const [before, after] = [this.payment.originalBooking(), this.payment.booking()];
    return before && after && this.blocks().edits ? getInfantEdits(before, after) : [];
  });

  private readonly companions = tickedCompanions();
  protected readonly guests = computed(() =>
    (this.payment.booking()?.passengers ?? []).map(({ value }) => summarizeGuest(value, this.companions)),
  );
  protected readonly assistanceTitles = toSignal(inject(SpecialAssistanceService).specialAssistanceTitlesByPassenger$);

  protected readonly purchases = computed(() => {
    const { bagChangesDetails, bagChangesTotal, seatChangesDetails, seatChangesTotal, extrasChangesDetails, extrasChangesTotal } =
      this.payment;
    return [
      purchaseOf('bags', bagChangesDetails(), bagChangesTotal()),
      purchaseOf('seats', seatChangesDetails(), seatChangesTotal()),
      purchaseOf('extras', extrasChangesDetails(), extrasChangesTotal()),
    ];
  });
  protected readonly priced = computed(() => this.purchases().filter(({ total }) => total));
  protected readonly free = computed(() => this.purchases().filter(({ total }) => !total));
  protected readonly showsFree = openLine('free');
  protected readonly freeHeading = computed(() => {
    const isAdding = !this.isAdjustJourney() && !this.free().some(({ count }) => count);
    const names = this.free().map(({ kind }) => ({ bags: 'Bags', seats: 'Seats', extras: 'Trip Extras' })[kind]);
    return `${isAdding ? 'Add ' : ''}${names.join(', ').replace(/, ([^,]*)$/, ` ${isAdding ? 'or' : 'and'} $1`)}`;
  });
  /** Without an answer the prices are shown, because the payment page shows them, too. */
  private readonly hasSpoilage = toSignal(
    inject(CurrentSpoilageService)
      .journeyHasSpoilage()
      .pipe(catchError(() => of(false))),
  );
  protected readonly showsFlightPrices = computed(() => !this.isChange() || this.showSummaryPageSummary());
  /**
   * The payment page of a change breaks its price down into subtotal and taxes. The flights' prices are part of them, and the others wouldn't
   * add up to the total without those.
   */
  protected readonly isOnlyInSubtotal = computed(
    () => this.showDifference() && !this.showsFlightPrices() && this.payment.journeyDisplayInfo().some(({ totalPrice }) => totalPrice),
  );
  /** Travellers may get back only a part of the price of what they give up. */
  protected readonly hidesEditPrices = computed(() => !!this.hasSpoilage() || this.isOnlyInSubtotal());

  /** A hotel that was chosen for another trip isn't part of a change. */
  protected readonly hotel = computed(() => (this.payment.isNewBooking() ? this.expedia.getSelectedHotelIfEnabled() : null));
  protected readonly bookerName = computed(() => {
    const { given_name: first, family_name: last } = this.expedia.bookerDetails;
    return `${first} ${last}`;
  });

  private readonly benefits = toSignal(inject(BenefitsService).overallSsrCategory$);
  protected readonly hasLevelBenefits = computed(() => this.benefits() === BenefitSsrCategory.Loyalty);
  protected readonly memberLevelStatus = toSignal(this.store.loyaltyTierSubject.pipe(map((tier) => tier?.level ?? LoyaltyTier.Member)), {
    initialValue: LoyaltyTier.Member,
  });
  private readonly perks = inject(BarclaysPerksService);
  protected readonly hasCardPerks = toSignal(
    // The bank may grant the card while the summary is on screen.
    this.store.hasCard$.pipe(
      switchMap(() => combineLatest([this.perks.getBarclaysBookingStatus(), this.perks.bookingHasBarclaysPerks()])),
      map((all) => all.every(Boolean)),
    ),
  );

  /** False if all flights are being changed: the whole trip is then in view, and no single bundle represents it. */
  private readonly isAdjustingSome = computed(
    () => this.isAdjustJourney() && !replacedJourneyFlags(this.payment.booking(), this.payment.originalBooking()).every(Boolean),
  );

  private isOpening = false;

  /** A change shows the difference in points, like the one in dollars beside it. */
  protected pointsOf({ pointsPrice, fareAndBundleCost }: JourneyDisplayInfo) {
    return this.showDifference() ? fareAndBundleCost.farePoints + fareAndBundleCost.bundlePoints : pointsPrice;
  }

  protected async showItemized(kind: PurchaseKind) {
    // A second press while the list is loading would open it twice.
    if (this.isOpening) return;
    this.isOpening = true;
    const journeyKey = this.isAdjustingSome() ? this.namedJourney() : undefined;
    const componentProps =
      kind === 'extras'
        ? { adjustingJourney: !!journeyKey || !canEdit(kind, this.flow()) }
        : { adjustingJourneyKey: journeyKey, editableKeys: this.editableKeys(kind) };
    try {
      const modal = await this.modals.createModalWithAnalyticsEvent({ ...lists[kind], componentProps });
      await modal.present();
      void modal.onWillDismiss<string>().then(({ data }) => {
        if (data) this.quickEdit(kind, kind === 'extras' ? undefined : data);
      });
    } finally {
      this.isOpening = false;
    }
  }

  /** Without a journey, the page begins where something has changed, or else with the journey in this page's address. */
  protected quickEdit(step: Parameters<typeof quickEditAddress>[0], journeyKey = this.changedJourney(step)) {
    const { path, queryParams } = quickEditAddress(step, this.flow(), journeyKey);
    // The address of a change names the trip, which the next page needs too.
    const namesTrip = [Flows.ModifyBooking, Flows.CheckIn, Flows.AcknowledgeChange].includes(this.flow());
    const queryParamsHandling = namesTrip ? 'merge' : 'replace';
    void this.router.navigate([path], { queryParams, queryParamsHandling, state: CORRECTION });
  }

  private editableKeys(kind: PurchaseKind) {
    if (!canEdit(kind, this.flow())) return [];
    const first = this.changedJourney(kind);
    return this.openKeys().sort((a, b) => Number(b === first) - Number(a === first));
  }

  private openKeys() {
    const [booking, committed] = [this.payment.booking(), this.payment.originalBooking()];
    return booking ? getEditableJourneys(booking, committed, this.flow(), this.namedJourney()).map(({ journeyKey }) => journeyKey) : [];
  }

  private changedJourney(step: Parameters<typeof quickEditAddress>[0]) {
    const [booking, flow] = [this.payment.booking(), this.flow()];
    // Only the extras of a booked trip are chosen for a single journey.
    if (!booking || step === 'passengers' || step === 'hotels' || (step === 'extras' && flow !== Flows.ModifyBooking)) return undefined;
    const isUnpaid = !this.payment.originalBooking();
    const open = this.openKeys();
    const changed = changedPlaces(step, booking, this.payment.committedBooking(), isUnpaid).filter(({ journeyKey }) =>
      open.includes(journeyKey),
    );
    const first = this.pressed.lastOf(step, booking, changed) ?? changed.find(({ journeyKey }) => journeyKey === this.namedJourney());
    return (first ?? changed[0])?.journeyKey;
  }

  private namedJourney() {
    return this.queryParams()['journeyKey'] as string | undefined;
  }

  protected async onRemoveHotel() {
    const dialog = this.dialogs.open<boolean>(RemoveHotelModal, { title: 'removeHotelModal' });
    if (await firstValueFrom(dialog.closed)) this.expedia.clearSelectedHotel();
  }

  protected viewHotelBookerDetails() {
    const data: HotelGuestDetailsData = {
      booker: this.expedia.bookerDetails,
      onSave: (booker) => (this.expedia.bookerDetails = booker),
    };
    this.dialogs.open(HotelGuestDetailsModalComponent, { title: 'viewHotelBookerDetailsModal', data });
  }
}
