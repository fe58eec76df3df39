import { computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { BehaviorSubject, catchError, defer, first, firstValueFrom, of, Subject, switchMap, tap } from 'rxjs';
import { PressedPlaces } from '../../core/booking/pressed-places';
import { ResumableBookingService } from '../../core/booking/resumable-booking-service';
import { getFlightDurationFromSegment } from '../../core/flight-status/flight-durations';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import { Flows, PAXTypes } from '../../core/model/booking/booking-codes';
import { isOwnCarrierSegment, isQirestBooking } from '../../core/model/booking/booking-predicates';
import { FeatureFlag } from '../../core/model/feature-flag';
import { isNonVelmarA220 } from '../../core/model/flights/equipment';
import { subtractAmounts } from '../../core/model/money/amounts';
import { balancesOf, leadsToSummary, nextStep } from '../../core/navigation/flow';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import type { SeatClass } from '../../core/seats/seat-class';
import type { SeatMapUnit } from '../../core/seats/seat-map';
import { getUnitFromSeatMap, unitsOfSeatMap } from '../../core/seats/seat-map';
import type { SeatSelection, SeatTap } from '../../core/seats/seat-selection';
import { isSameSeat, noSeatChange } from '../../core/seats/seat-selection';
import { UnitAvailability } from '../../core/seats/unit-codes';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import type { WayOn } from '../../ui/page/page-writes';
import type { FirstSeat } from './flight-seats';
import { findSeatMap, findUnitsAndSetSelectedSeats, firstSeatOf, selectionOf } from './flight-seats';
import { buildShortNames } from './guest-labels';
import { lostSeatsText } from './lost-seats';
import {
  displayFlightIndices,
  findFlightWithoutSeats,
  findGuestsWithoutBundleSeat,
  getReserveSeatNotificationMessage,
} from './reserve-checks';
import { judgeSeat, upgradedSeatClasses } from './seat-rules';
import { SeatSaving } from './seat-saving';
import { defineCTAFlags, familySeatingMessage, generateMissingSeatMessage, getContinueButtonText, getSeatsPageTitle } from './seat-texts';
import { getPaymentTotal, getReplacedSeats } from './seat-total';
import type { SeatVisit } from './seat-visit';
import { SeatVisits } from './seat-visit';

/**
 * The state of the seat page: the traveller's choice, kept separate from the seats the airline has booked. It decides when to ask or warn;
 * `MobileSeatSelectionService` adds the dialogs and the way to the next page.
 */
export abstract class SeatSelectionService {
  private readonly visits = inject(SeatVisits);
  private readonly saving = inject(SeatSaving);
  private readonly progress = inject(ResumableBookingService);
  private readonly pressed = inject(PressedPlaces);
  private readonly notifications = inject(NotificationService);
  private readonly message = failureMessage();
  private readonly errors = inject(ErrorService);
  private readonly flags = inject(FeatureFlagService);
  protected readonly store = inject(StoreService);

  private readonly savingSubject = new BehaviorSubject(false);
  private readonly inferiorSeatSubject = new Subject<SeatClass>();
  /** Emits the better class that the bundle includes when a guest takes a seat in a lower one. */
  readonly inferiorSeatSelected$ = this.inferiorSeatSubject.asObservable();

  /** Everything loaded for this visit. Its booking is the airline's current one. */
  protected readonly visit = signal<SeatVisit | null>(null);
  private readonly isLoading = signal(true);
  private readonly isSaving = toSignal(this.savingSubject, { requireSync: true });
  readonly processing = computed(() => this.isLoading() || this.isSaving());
  private isReserving = false;
  private confirmedAutoAssign = false;
  private hasShownFamilySeatingMessage = false;

  readonly flow = computed(() => this.visit()?.flow ?? Flows.NewBooking);
  readonly booking = computed(() => this.visit()?.booking ?? null);
  readonly committed = computed(() => this.visit()?.originalBooking ?? null);
  /** All flights of the booking in chronological order. `seatMapIndex` is a position in this list. */
  readonly flights = computed(() => this.visit()?.flights ?? []);
  readonly passengers = computed(() => this.visit()?.passengers ?? []);
  readonly displayFlightIndices = computed(() => displayFlightIndices(this.flights()));
  /** One for each flight, such as "2h 5m". */
  readonly flightDurations = computed(() => this.flights().map(({ segment }) => getFlightDurationFromSegment(segment, true)));
  private readonly viewable = computed(() => this.flights().flatMap(({ canView }, i) => (canView ? [i] : [])));

  readonly seatMapIndex = signal(0);
  readonly passengerIndex = signal(0);
  readonly selectedSeats = signal<readonly SeatSelection[]>([]);
  /** The seats already paid for. */
  readonly originalSeats = computed(() => {
    const visit = this.visit();
    return visit?.originalBooking
      ? findUnitsAndSetSelectedSeats(visit.originalBooking, visit.flights, visit.passengers)
      : ([] as SeatSelection[]);
  });
  /** The guests' current seats on the airline's booking. */
  readonly selectedSeatsState = computed(() => {
    const visit = this.visit();
    return visit ? findUnitsAndSetSelectedSeats(visit.booking, visit.flights, visit.passengers) : [];
  });

  readonly currentFlight = computed(() => this.flights()[this.seatMapIndex()] ?? null);
  readonly currentPassenger = computed(() => this.passengers()[this.passengerIndex()] ?? null);
  /** The current guest's seat on the current flight. */
  readonly currentlySelectedSeat = computed(() => this.seatOf(this.currentPassenger()?.passengerKey) ?? null);
  readonly currentEquipment = computed(() => {
    const flight = this.currentFlight();
    return flight?.seatMap?.seatMap.equipmentType ?? flight?.segment.legs[0]?.legInfo?.equipmentType ?? '';
  });
  readonly isNonVelmarA220 = computed(() => isNonVelmarA220({ legInfo: this.currentFlight()?.seatMap?.seatMap ?? {} }));
  /** Null for a flight of another airline. */
  readonly getSeatMapUnitsForCurrentSegment = computed(() => {
    const flight = this.currentFlight();
    return flight?.seatMap && isOwnCarrierSegment(flight.segment) ? unitsOfSeatMap(flight.seatMap.seatMap) : null;
  });

  readonly isSaved = computed(() => noSeatChange(this.selectedSeatsState(), this.selectedSeats()));
  /** Also true if only the session has a change: a traveller who returns from the summary and undoes it must be able to save. */
  readonly hasChanges = computed(() => !this.isSaved() || !noSeatChange(this.originalSeats(), this.selectedSeats()));
  readonly paymentTotal = computed(() => getPaymentTotal(this.selectedSeats(), this.originalSeats()));
  private readonly replacedSeats = computed(() => {
    const visit = this.visit();
    return visit ? getReplacedSeats(visit.booking, visit.originalBooking) : [];
  });
  /** `paymentTotal`, less what was paid for the seats on flights that are being replaced. */
  readonly difference = computed(() => subtractAmounts(this.paymentTotal(), ...this.replacedSeats().map(({ price }) => price)));
  /** Whether the guest already has the current seat, perhaps moved from the flight before, or gets it with the bundle. */
  readonly isSeatHeld = computed(() => {
    const seat = this.currentlySelectedSeat();
    if (!seat) return false;
    const { designator, price = 0 } = seat.unit;
    const isMoved = this.replacedSeats().some(
      (old) => old.passengerKey === seat.passengerKey && old.unitDesignator === designator && old.price >= price,
    );
    return !price || isMoved || this.originalSeats().some((other) => isSameSeat(seat, other));
  });
  /** The part of the price which the session's booking doesn't have yet. */
  readonly unsavedTotal = computed(() =>
    subtractAmounts(this.paymentTotal(), getPaymentTotal(this.selectedSeatsState(), this.originalSeats())),
  );
  private readonly getPassengersMissingSeats = computed(() => this.passengers().filter(({ passengerKey }) => !this.seatOf(passengerKey)));
  private readonly isSkippingBags = this.flags.isEnabledSignal(FeatureFlag.SkipBagsTest);
  private readonly skipBags = computed(() => this.skipsBagsOf(this.booking()));
  readonly buttons = computed(() =>
    defineCTAFlags({
      flow: this.flow(),
      passengerIndex: this.passengerIndex(),
      guestCount: this.passengers().length,
      seatMapIndex: this.seatMapIndex(),
      viewable: this.viewable(),
    }),
  );
  readonly continueButtonText = computed(() =>
    getContinueButtonText({
      flow: this.flow(),
      hasChanges: this.hasChanges(),
      paymentTotal: this.paymentTotal(),
      missing: this.getPassengersMissingSeats(),
      needsBags: this.visit()?.query.needsBags === 'true',
      toSummary: leadsToSummary(this.visit()?.url ?? ''),
      skipsBags: this.skipBags(),
      next: this.nextStep(),
    }),
  );
  readonly seatsPageTitle = computed(() => getSeatsPageTitle({ flow: this.flow(), missing: this.getPassengersMissingSeats() }));
  /** The guests who still need a seat at check-in. Families get a dialog instead. */
  readonly seatHeaderMessage = computed(() =>
    this.flow() === Flows.CheckIn ? generateMissingSeatMessage(this.getPassengersMissingSeats()) : '',
  );
  private readonly isForFamilies = computed(
    () =>
      !!this.booking()?.passengers.some(({ value }) => value.passengerTypeCode === PAXTypes.ADC) &&
      !this.currentFlight()?.bundleCodes.some((code) => upgradedSeatClasses[code]),
  );

  // Dialogs. Each promise resolves when its dialog is closed.
  protected abstract showPetcWarning(): Promise<unknown>;
  protected abstract showBundleMissingSeatsWarning(message: string): Promise<unknown>;
  /** Resolves with whether the traveller wants to continue without the seat, if that can be offered. */
  protected abstract showSeatAlreadySelectedWarning(offersToGoOn: boolean): Promise<boolean>;
  /** `lost` says as HTML which seats are meant. */
  protected abstract showNoSeatCarryOver(lost: string): Promise<unknown>;
  /** Resolves with whether the guest can help at the exit. */
  protected abstract showExitRowModal(): Promise<boolean>;
  /** Resolves with whether the guests want to continue without seats. */
  protected abstract showConfirmAutoAssign(): Promise<boolean>;
  protected abstract showFamilySeatingMessage(message: string): Promise<unknown>;
  /** Opens the next page. Resolves with whether the app left this one. */
  protected abstract goToNextPage(): Promise<boolean>;
  protected abstract askToLogIn(): Promise<boolean>;

  /** Starts a visit. Emits null if there is no current trip, and emits again if another trip is sold on the page. */
  initialize(url: string): Observable<SeatVisit | null> {
    return defer(() => {
      this.isLoading.set(true);
      // Waits until the last visit has saved its changes; otherwise the booking would be half changed.
      return this.savingSubject.pipe(first((isSaving) => !isSaving));
    }).pipe(
      switchMap(() => this.visits.read(url)),
      tap({ next: (visit) => visit && this.begin(visit), error: () => this.isLoading.set(false) }),
    );
  }

  /**
   * Shows the initial dialogs one after the other, once the seats are displayed. Returns whether the traveller wants to continue without a
   * seat that was taken.
   */
  async showFirstPrompts(isShown: () => boolean): Promise<boolean> {
    const { flow, query } = this.visit()!;
    if (this.saving.takePendingWarning()) {
      this.errors.processError(new Error('The seats were not properly added.'));
      this.confirmedAutoAssign = await this.showSeatAlreadySelectedWarning(this.mayGoOnWithoutSeats());
      if (this.confirmedAutoAssign) return true;
    }
    const lost = flow === Flows.AdjustJourney && query.moveTrip === 'true' && this.lostSeats();
    if (isShown() && lost) await this.showNoSeatCarryOver(lost);
    if (isShown() && flow === Flows.CheckIn && query.showExitRowMessage === 'true') await this.showExitRowModal();
    if (isShown()) this.showFamilySeating();
    return false;
  }

  /** Shows another flight and selects the first guest without a seat. When booked seats are being changed, the guest stays the same. */
  selectSeatMap(index: number) {
    this.showFlight(index);
    this.showFamilySeating();
  }

  selectNextSeatMap() {
    const next = this.viewable().find((i) => i > this.seatMapIndex());
    if (next !== undefined) this.selectSeatMap(next);
  }

  selectPreviousSeatMap() {
    const previous = this.viewable().findLast((i) => i < this.seatMapIndex());
    if (previous !== undefined) this.selectSeatMap(previous);
  }

  selectPassenger(passengerKey: string) {
    const index = this.passengers().findIndex((guest) => guest.passengerKey === passengerKey);
    if (index >= 0) this.passengerIndex.set(index);
  }

  selectNextPax() {
    this.passengerIndex.update((index) => Math.min(index + 1, this.passengers().length - 1));
  }

  selectPreviousPax() {
    this.passengerIndex.update((index) => Math.max(index - 1, 0));
  }

  selectSeat(tap: SeatTap) {
    this.addSelectedSeat(tap);
  }

  /** For seats that were chosen before the seat maps were loaded anew. Guests whose seat is gone keep the one they have booked. */
  chooseAgain(chosen: readonly SeatSelection[]) {
    const booked = this.selectedSeatsState();
    const seats = chosen.flatMap((seat) => {
      const guest = this.passengers().find(({ passengerKey }) => passengerKey === seat.passengerKey);
      const { seatMap } = this.flights()[seat.seatMapIndex] ?? {};
      const unit = seatMap && getUnitFromSeatMap(seatMap, seat.unit.unitKey);
      const isFree = unit?.availability === UnitAvailability.Open || booked.some((own) => isSameSeat(own, seat));
      if (guest && unit && isFree) return this.choiceOf(guest, seat.seatMapIndex, unit);
      return booked.filter((own) => own.passengerKey === seat.passengerKey && own.seatMapIndex === seat.seatMapIndex);
    });
    this.selectedSeats.set(seats);
  }

  /**
   * Saves the chosen seats and returns the function that continues to the next page. Returns null if a choice is missing or another call is
   * still running. With `logIn`, the choice may still be incomplete, and it continues with the login instead.
   */
  async reserveSeat(isShown: () => boolean = () => true, logIn?: WayOn): Promise<WayOn | null> {
    if (this.processing() || this.isReserving) return null;
    this.isReserving = true;
    try {
      return await this.reserve(isShown, logIn);
    } finally {
      this.isReserving = false;
      this.savingSubject.next(false);
    }
  }

  /** Continues if the seats can't be loaded. The guests keep their current seats, and nothing is saved. */
  goOnWithoutSeats(): Promise<boolean> {
    return this.goToNextPage();
  }

  protected nextStep(url = this.visit()?.url ?? MobileBookingRoutes.Seats) {
    const booking = this.store.snapshot().booking ?? this.booking();
    return nextStep(url, { ...balancesOf(booking), skipBags: this.skipsBagsOf(booking) });
  }

  private lostSeats() {
    const { booking, originalBooking, passengers } = this.visit()!;
    const names = buildShortNames(passengers);
    return lostSeatsText(originalBooking, booking, new Map(passengers.map(({ passengerKey }, i) => [passengerKey, names[i]!])));
  }

  private skipsBagsOf(booking: Booking | null) {
    return this.isSkippingBags() && isQirestBooking(booking);
  }

  private begin(visit: SeatVisit) {
    this.visit.set(visit);
    this.confirmedAutoAssign = this.hasShownFamilySeatingMessage = false;
    this.startOver(firstSeatOf(visit, visit.flights, visit.query, (places) => this.pressed.lastOf('seats', visit.booking, places)));
    this.isLoading.set(false);
  }

  /** Shows the guests' current seats, starting with `first`. */
  private startOver(first: FirstSeat) {
    this.selectedSeats.set(this.selectedSeatsState());
    this.seatMapIndex.set(first.seatMapIndex);
    this.passengerIndex.set(0);
    this.selectPassenger(first.passengerKey ?? '');
  }

  private showFlight(index: number) {
    this.seatMapIndex.set(index);
    if (this.flow() !== Flows.ModifyBooking)
      this.passengerIndex.set(Math.max(0, this.passengers().indexOf(this.getPassengersMissingSeats()[0]!)));
  }

  private seatOf(passengerKey: string | undefined) {
    return this.selectedSeats().find((seat) => seat.seatMapIndex === this.seatMapIndex() && seat.passengerKey === passengerKey);
  }

  /** A seat that the guest already has keeps its price, even if the traveller gives it up and takes it again. It may cost more today. */
  private choiceOf(guest: Passenger, seatMapIndex: number, unit: SeatMapUnit): SeatSelection {
    const chosen = selectionOf(this.flights(), seatMapIndex, guest, unit);
    return this.selectedSeatsState().find((held) => isSameSeat(held, chosen)) ?? chosen;
  }

  private addSelectedSeat(tap: SeatTap, exitRowConfirmed = false) {
    const [booking, flight, seatMapIndex] = [this.booking(), this.currentFlight(), this.seatMapIndex()];
    const guest = this.passengers().find(({ passengerKey }) => passengerKey === tap.passengerKey);
    const unit = flight?.seatMap && getUnitFromSeatMap(flight.seatMap, tap.unit.unitKey);
    // A tap may still have been meant for the cabin of the flight before.
    const isMeant = tap.seatmapReference === flight?.seatMap?.seatMap.seatmapReference;
    if (!booking || !flight || !guest || !unit || !isMeant || this.processing()) return;
    const cabin = { booking, flight, seatMapIndex, selectedSeats: this.selectedSeats(), originalSeats: this.originalSeats() };
    this.message.close();
    const verdict = judgeSeat(this.choiceOf(guest, seatMapIndex, unit), cabin, exitRowConfirmed);
    switch (verdict.is) {
      case 'pet':
        return void this.showPetcWarning();
      case 'exitRow':
        return void this.showExitRowModal().then((isConfirmed) => isConfirmed && this.addSelectedSeat(tap, true));
      case 'refused': {
        const { text, type } = verdict;
        if (type === NotificationType.Error) return this.message.tell(text, { timeout: 3000 });
        return void this.notifications.showNotification(text, { type, timeout: 4000 });
      }
      default:
        this.selectedSeats.set(verdict.selectedSeats);
        this.pressed.add('seats', booking, { segmentKey: flight.segment.segmentKey, passengerKey: guest.passengerKey });
        if (verdict.inferiorTo) this.inferiorSeatSubject.next(verdict.inferiorTo);
        if (verdict.is !== 'moved') this.showFamilySeating();
    }
  }

  private showFamilySeating() {
    if (!this.isForFamilies() || this.hasShownFamilySeatingMessage) return;
    this.hasShownFamilySeatingMessage = true;
    void this.showFamilySeatingMessage(familySeatingMessage);
  }

  private async reserve(isShown: () => boolean, logIn?: WayOn): Promise<WayOn | null> {
    const visit = this.visit();
    if (!visit || !(logIn || (await this.passReserveSeatChecks()))) return null;
    const isNewBooking = visit.flow === Flows.NewBooking;
    const saveProgress = () => isNewBooking && this.progress.saveProgress('seats');
    const mustLogIn = isNewBooking && this.skipBags() && !this.store.snapshot().authenticated;
    const plan = {
      booking: visit.booking,
      journeys: visit.booking.journeys,
      held: this.selectedSeatsState(),
      chosen: this.selectedSeats(),
      firstClassSsrs: visit.firstClassSsrs,
      premiumEconomySsrs: visit.premiumEconomySsrs,
      committed: [...this.originalSeats(), ...this.movedSeats()],
      segmentKeys: this.segmentKeysToApplyChanges(),
    };
    const next = this.nextStep();
    if (isNewBooking && !mustLogIn && !logIn && typeof next === 'object' && this.flags.isEnabledSync(FeatureFlag.OptimisticLoading)) {
      return () => this.saving.saveInBackground(plan, next.route, saveProgress);
    }
    this.savingSubject.next(true);
    const outcome = await this.saving.save(plan);
    this.readHeldSeats();
    if (outcome === 'taken') return this.processSeatTakenError(plan.chosen, isShown, logIn);
    if (outcome === 'failed') return null;
    saveProgress();
    return logIn ?? (() => (mustLogIn ? this.askToLogIn() : this.goToNextPage()));
  }

  /** The paid seats that have moved along to the new flights. */
  private movedSeats() {
    const isReplaced = ({ passengerKey, unit }: SeatSelection) =>
      this.replacedSeats().some((old) => old.passengerKey === passengerKey && old.unitDesignator === unit.designator);
    return this.selectedSeatsState().filter(isReplaced);
  }

  /** After every save, successful or not, the airline's booking has the actual seats. */
  private readHeldSeats() {
    const { booking } = this.store.snapshot();
    this.visit.update((visit) => visit && { ...visit, booking: booking ?? visit.booking });
    this.selectedSeats.set(this.selectedSeatsState());
  }

  private readonly segmentKeysToApplyChanges = computed(() =>
    this.flights().flatMap(({ canView, canEdit, segment }) => (canView && canEdit ? [segment.segmentKey] : [])),
  );

  private async passReserveSeatChecks(): Promise<boolean> {
    const [flights, seats] = [this.flights(), this.selectedSeats()];
    const missing = this.guestsWithoutBundleSeat();
    const first = missing.findIndex((guests) => guests.length);
    if (first >= 0) {
      this.showFlight(first);
      this.selectPassenger(missing[first]![0]!.passengerKey);
      const names = buildShortNames(this.passengers());
      const missingNames = missing.map((guests) => guests.map((guest) => names[this.passengers().indexOf(guest)]!));
      await this.showBundleMissingSeatsWarning(getReserveSeatNotificationMessage(flights, missingNames, names.length));
      return false;
    }
    const index = findFlightWithoutSeats(flights, seats, this.passengers().length, this.flow());
    if (index < 0 || this.confirmedAutoAssign) return true;
    this.showFlight(index);
    return (this.confirmedAutoAssign = await this.showConfirmAutoAssign());
  }

  private guestsWithoutBundleSeat() {
    const [selectedSeats, originalSeats] = [this.selectedSeats(), this.originalSeats()];
    const ownSeats = [...this.selectedSeatsState(), ...originalSeats];
    const seated = { booking: this.booking()!, guests: this.passengers(), selectedSeats, originalSeats, ownSeats };
    return findGuestsWithoutBundleSeat(this.flights(), seated);
  }

  /** Somebody else has taken the seat. Updates the free and the current seats before it asks how to continue. */
  private async processSeatTakenError(chosen: readonly SeatSelection[], isShown: () => boolean, logIn?: WayOn): Promise<WayOn | null> {
    this.errors.processError(new Error('The seats were not properly added.'));
    const seatMaps = await firstValueFrom(this.visits.readSeatMaps(this.booking()!).pipe(catchError(() => of([]))));
    this.visit.update(
      (visit) =>
        visit && {
          ...visit,
          flights: visit.flights.map((flight) => ({ ...flight, seatMap: findSeatMap(seatMaps, flight.segment) ?? flight.seatMap })),
        },
    );
    this.confirmedAutoAssign = this.hasShownFamilySeatingMessage = false;
    // The seats are saved flight by flight, and the first one that the guests don't have is the one that was taken.
    const [taken] = chosen
      .filter((seat) => !this.selectedSeatsState().some((held) => isSameSeat(held, seat)))
      .sort((a, b) => a.seatMapIndex - b.seatMapIndex);
    this.startOver(taken ?? firstSeatOf(this.visit()!, this.flights()));
    this.savingSubject.next(false);
    if (!isShown()) {
      this.saving.warnLater();
      return null;
    }
    if (!(await this.showSeatAlreadySelectedWarning(this.mayGoOnWithoutSeats()))) return null;
    this.confirmedAutoAssign = true;
    return this.reserve(isShown, logIn);
  }

  /** False if a bundle includes the missing seat, or if the traveller would unknowingly lose a paid seat. */
  private mayGoOnWithoutSeats() {
    const bundleRequiresSeats = this.guestsWithoutBundleSeat().some((guests) => guests.length);
    const isHeld = (paid: SeatSelection) =>
      this.selectedSeats().some((seat) => seat.passengerKey === paid.passengerKey && seat.segmentKey === paid.segmentKey);
    return !bundleRequiresSeats && this.originalSeats().every(isHeld);
  }
}
