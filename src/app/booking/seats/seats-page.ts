import { CurrencyPipe, Location, NgTemplateOutlet, TitleCasePipe } from '@angular/common';
import type { EffectCleanupRegisterFn } from '@angular/core';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  Injector,
  linkedSignal,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { NgIcon } from '@ng-icons/core';
import { heroCheckCircleSolid } from '@ng-icons/heroicons/solid';
import { defer, filter, tap } from 'rxjs';
import { CartEvents } from '../../core/analytics/cart/cart-events';
import { Flows } from '../../core/model/booking/booking-codes';
import { FeatureFlag } from '../../core/model/feature-flag';
import { CarrierCodesMap } from '../../core/navigation/carrier-codes';
import { flowOf, isInTheMaking, wayOutOf } from '../../core/navigation/flow';
import { isReplacedOffline } from '../../core/navigation/offline-routes';
import type { SeatClass } from '../../core/seats/seat-class';
import type { SeatSelection } from '../../core/seats/seat-selection';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { TripSum } from '../../travel-commerce/trip-sum';
import { afterPaint } from '../../ui/after-paint';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Chevron } from '../../ui/icons/chevron';
import { DialogService } from '../../ui/modal/dialog-service';
import { onceAnswered } from '../../ui/once-answered';
import { frozenWhile } from '../../ui/page/frozen-while';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadFailure } from '../../ui/page/load-failure';
import { pageVisits } from '../../ui/page/page-visits';
import type { WayOn } from '../../ui/page/page-writes';
import { pageWrites } from '../../ui/page/page-writes';
import { Select } from '../../ui/select/select';
import { SelectOption } from '../../ui/select/select-option';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { InternationalGovBanner } from '../../widgets/hero/international-gov-banner';
import { CabinView } from '../../widgets/seat-map/cabin-view';
import { SeatLegend } from '../../widgets/seat-map/seat-legend';
import { TotalBar } from '../../widgets/total-bar/total-bar';
import { EditSearchService } from '../results/edit-search-service';
import { InternationalService } from '../results/international-service';
import { ModifySearchContainer } from '../search/modify/modify-search-container';
import { searchInHeader } from '../search/modify/search-in-header';
import { reportAgencyCart } from './agency-cart';
import type { FlightSeats } from './flight-seats';
import { buildGuestSelectItems } from './guest-labels';
import { MobileSeatSelectionService } from './mobile-seat-selection-service';
import { formatSeatClassNotification } from './options/seat-class-notification';
import { SeatOptionsDialog } from './options/seat-options-dialog';
import { SeatClassPipe, SeatSpotPipe } from './options/seat-pipes';
import { autoAssignTexts } from './prompts/confirm-auto-assign-modal';
import { SeatSegmentHeader } from './seat-segment-header';
import { SeatSelectionService } from './seat-selection-service';
import type { SeatVisit } from './seat-visit';
import { SeatsHeader } from './seats-header';

/** How often the page mentions that a bundle includes a better seat. */
const MAX_NOTIFY_COUNT = 2;
/** In milliseconds. By then, the cabin on screen is complete. */
const DRAW_AHEAD_AFTER = 1000;

const keyOf = (flight: FlightSeats | null) => flight?.segment.segmentKey ?? null;

interface SeatStep {
  text: string;
  go: () => void;
  id?: string;
  saves?: boolean;
}

/** Lets guests choose their seats: in a new booking, on a booked trip, after a flight change and at check-in. */
@Component({
  selector: 'app-seats',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ButtonsSecondary,
    CabinView,
    Chevron,
    CurrencyPipe,
    InternationalGovBanner,
    IonContent,
    LoadFailure,
    ModifySearchContainer,
    NgIcon,
    NgTemplateOutlet,
    ReactiveFormsModule,
    SeatClassPipe,
    SeatLegend,
    SeatSpotPipe,
    SeatSegmentHeader,
    SeatsHeader,
    Select,
    SelectOption,
    Skeleton,
    Sky,
    TitleCasePipe,
    TopNavbar,
    TotalBar,
  ],
  providers: [{ provide: SeatSelectionService, useExisting: MobileSeatSelectionService }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './seats-page.html',
  styleUrl: './seats-page.css',
})
export class SeatsPage {
  protected readonly seats = inject(SeatSelectionService);
  protected readonly searchForm = inject(EditSearchService);
  private readonly cart = inject(CartEvents);
  private readonly store = inject(StoreService);
  private readonly notifications = inject(NotificationService);
  private readonly message = failureMessage();
  private readonly dialogs = inject(DialogService);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly navigation = inject(NavController);
  private readonly injector = inject(Injector);

  /** Includes the query. It changes between visits, because the outlet keeps the page. */
  protected readonly url = signal(this.router.url);
  protected readonly flow = computed(() => flowOf(this.url()));
  private readonly visits = pageVisits();
  private readonly isShown = this.visits.isShown;
  protected readonly load = loadEachVisit(() => {
    this.url.set(this.router.url);
    return this.seats.initialize(this.url()).pipe(tap((visit) => this.begin(visit)));
  });
  private readonly writes = pageWrites({ exist: () => this.isUnsaved() });
  protected readonly isBusy = computed(() => this.writes.isBusy() || this.seats.processing());

  private readonly hasSearchInHeader = searchInHeader();
  protected readonly showModifySearch = computed(() => this.hasSearchInHeader() && this.flow() === Flows.NewBooking);
  private readonly headerRedesignEnabled = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.HeaderRedesign);
  protected readonly isInTheMaking = computed(() => isInTheMaking(this.flow()));
  protected readonly sum = inject(TripSum);
  protected readonly total = frozenWhile(
    this.writes.isBusy,
    computed(() => this.sum.soFar(this.seats.unsavedTotal(), this.isInTheMaking() ? null : this.seats.committed())),
  );
  protected readonly showSeatsHeader = computed(() => this.headerRedesignEnabled() && this.isInTheMaking());
  protected readonly needsApproval = inject(InternationalService).doesBookingRequireGovBanner;

  private readonly currentFlight = computed(() => keyOf(this.seats.currentFlight()));
  /** The flight whose cabin is on screen. It changes only after the browser has painted the answer to the tap. */
  protected readonly shownFlight = onceAnswered(
    computed(() => (this.load.state() === 'ready' && !this.seats.processing() ? this.currentFlight() : null)),
    null,
  );
  /** The guest who is choosing. Until another cabin slides in, this one stays as it is, because a change would delay the answer to the tap. */
  protected readonly cabinGuest = frozenWhile(
    computed(() => this.shownFlight() !== this.currentFlight()),
    this.seats.currentPassenger,
  );
  /** The flights whose cabins are drawn. They stay drawn until the page loads or saves. */
  private readonly drawnFlights = linkedSignal<string | null, ReadonlySet<string>>({
    source: this.shownFlight,
    computation: (shown, before) => new Set(shown ? [...(before?.value ?? []), shown] : []),
  });
  /** The cabins in the order of travel. The one on screen has the others beside it, so that they can slide in. */
  protected readonly cabins = computed(() => {
    const flights = this.seats.flights().filter(({ canView }) => canView);
    const shown = flights.findIndex((flight) => keyOf(flight) === this.shownFlight());
    return flights.map((flight, i) => ({
      flight,
      place: i === shown ? '' : i < shown ? 'before' : 'after',
      isDrawn: this.drawnFlights().has(flight.segment.segmentKey),
    }));
  });
  protected readonly guestLabels = computed(() => buildGuestSelectItems(this.seats.passengers()));
  /** Tells screen readers whose seat it is after "Next Guest" and "Next Flight". */
  protected readonly seatFor = computed(() => {
    const { origin, destination } = this.seats.currentFlight()?.segment.designator ?? {};
    return `Seat for ${this.guestLabels()[this.seats.passengerIndex()]}, ${origin} to ${destination}`;
  });
  protected readonly heldIcon = heroCheckCircleSolid;
  protected readonly guest = new FormControl('', { nonNullable: true });
  protected readonly isUnchanged = computed(() => this.flow() === Flows.ModifyBooking && !this.seats.hasChanges());
  /** Only some flows let guests leave the seats to the airline and continue. */
  protected readonly goOnText = computed(() =>
    [Flows.NewBooking, Flows.CheckIn].includes(this.flow()) ? autoAssignTexts(this.flow()).goOn : '',
  );

  private readonly saveStep = computed((): SeatStep => ({
    text: this.seats.continueButtonText(),
    go: () => this.reserveSeat(),
    saves: true,
  }));
  /** Leads to the next guest, then to the next flight, then to the next page. */
  protected readonly forward = computed((): SeatStep => {
    const { canViewNextGuestCTA, canViewNextFlightCTA } = this.seats.buttons();
    if (canViewNextGuestCTA) return { text: 'Next Guest', id: 'next-guest-btn', go: () => this.turn(() => this.seats.selectNextPax()) };
    return canViewNextFlightCTA ? { text: 'Next Flight', go: () => this.turn(() => this.seats.selectNextSeatMap()) } : this.saveStep();
  });
  /** Leads back the same way. At the very first step, it continues to the next page instead. */
  protected readonly back = computed((): SeatStep | null => {
    const { canViewFirstContinueToBagsCTA, canViewPreviousGuestCTA, canViewPreviousFlightCTA } = this.seats.buttons();
    if (canViewFirstContinueToBagsCTA) return this.saveStep();
    if (canViewPreviousGuestCTA) return { text: 'Previous Guest', go: () => this.turn(() => this.seats.selectPreviousPax()) };
    return canViewPreviousFlightCTA ? { text: 'Previous Flight', go: () => this.turn(() => this.seats.selectPreviousSeatMap()) } : null;
  });

  private pressedButton: EventTarget | null = null;
  private alreadyNotifiedCount = 0;
  /** The seats that were chosen when the network was lost. */
  private interrupted: readonly SeatSelection[] | null = null;

  constructor() {
    reportAgencyCart(this.visits);
    this.seats.inferiorSeatSelected$.pipe(takeUntilDestroyed()).subscribe((seatClass) => this.tellOfBetterClass(seatClass));
    effect((onCleanup) => this.drawAhead(onCleanup));
    effect(() => this.guest.setValue(this.seats.currentPassenger()?.passengerKey ?? '', { emitEvent: false }));
    this.visits.left$.pipe(takeUntilDestroyed()).subscribe(() => {
      if (!isReplacedOffline(this.url(), this.router, this.location)) this.interrupted = null;
      else if (this.load.state() === 'ready') this.interrupted = this.seats.selectedSeats();
    });
    this.guest.valueChanges.pipe(takeUntilDestroyed()).subscribe((passengerKey) => this.seats.selectPassenger(passengerKey));
  }

  protected reserveSeat() {
    if (this.isBusy()) return;
    const { booking } = this.store.snapshot();
    this.save();
    if (booking) this.cart.sendSeatsAddToCartEvent(booking, this.seats.selectedSeats());
  }

  protected readonly beforeLogin = (logIn: WayOn) => {
    if (!this.isUnsaved()) void logIn();
    else this.save(logIn);
  };

  /** Ignores the rest of a double tap if another button has taken the place of the pressed one in the meantime. */
  protected press(step: SeatStep, { detail, currentTarget }: MouseEvent) {
    if (detail > 1 && currentTarget !== this.pressedButton) return;
    this.pressedButton = currentTarget;
    step.go();
  }

  protected goOnWithoutSeats() {
    this.writes.run(
      defer(() => Promise.resolve(true)),
      { done: () => this.seats.goOnWithoutSeats(), failed: null },
    );
  }

  protected equipmentOf({ seatMap, segment }: FlightSeats) {
    return seatMap?.seatMap.equipmentType ?? segment.legs[0]?.legInfo?.equipmentType;
  }

  protected operatorOf({ segment }: FlightSeats) {
    return CarrierCodesMap[segment.identifier?.carrierCode ?? ''];
  }

  protected viewSeatDescriptions() {
    const data = {
      units: this.seats.getSeatMapUnitsForCurrentSegment(),
      equipmentType: this.seats.currentEquipment(),
      isNonVelmarA220: this.seats.isNonVelmarA220(),
    };
    this.dialogs.open(SeatOptionsDialog, { title: 'seatOptionsModal', data });
  }

  /** Where Back leads when there is no page behind this one, and where travellers go whose seats can't be shown. */
  protected wayOut() {
    return wayOutOf(this.url(), this.store.snapshot().booking);
  }

  private isUnsaved() {
    return this.load.state() === 'ready' && !this.seats.isSaved();
  }

  private save(logIn?: WayOn) {
    const way$ = defer(() => this.seats.reserveSeat(this.isShown, logIn)).pipe(filter((way): way is WayOn => !!way));
    this.writes.run(way$, { done: (goOn) => goOn(), failed: null });
  }

  /** Draws the other cabins one by one while the traveller looks at the first, so that they can slide in without delay. */
  private drawAhead(onCleanup: EffectCleanupRegisterFn) {
    const next = this.cabins().find(({ isDrawn }) => !isDrawn);
    if (!next || !this.shownFlight()) return;
    const timer = setTimeout(
      () => this.drawnFlights.update((drawn) => new Set([...drawn, next.flight.segment.segmentKey])),
      DRAW_AHEAD_AFTER,
    );
    onCleanup(() => clearTimeout(timer));
  }

  /** Goes to another guest or flight. The button in the place of the pressed one gets the focus, or the one beside it if that is disabled. */
  private turn(select: () => void) {
    const pressed = document.activeElement;
    const steps = pressed?.closest('.steps');
    const place = pressed === steps?.lastElementChild ? -1 : 0;
    select();
    const keepFocus = () => {
      if (pressed?.isConnected && !pressed.matches(':disabled')) return;
      [...(steps?.querySelectorAll<HTMLElement>('button:enabled') ?? [])].at(place)?.focus();
    };
    afterNextRender(keepFocus, { injector: this.injector });
  }

  private tellOfBetterClass(seatClass: SeatClass) {
    // The seat page of another trip may still exist in the history.
    if (!this.isShown() || this.alreadyNotifiedCount++ >= MAX_NOTIFY_COUNT) return;
    void this.notifications.showNotification(formatSeatClassNotification(seatClass), { type: NotificationType.Info, timeout: 7000 });
  }

  private begin(visit: SeatVisit | null) {
    // By now, a travel agency's link has lost its parameters. After a login, they would sell the trip again, without its seats.
    this.url.set(this.router.url);
    if (!visit?.flights.some(({ canView }) => canView)) {
      if (visit) this.message.tell("We couldn't find this flight.", { timeout: 5000 });
      return void this.navigation.navigateRoot(this.wayOut());
    }
    if (this.interrupted) this.seats.chooseAgain(this.interrupted);
    this.interrupted = null;
    // Waits two frames: the first responds to the tap that led here, the second renders the cabin.
    afterPaint(() => afterPaint(() => this.isShown() && void this.showFirstPrompts()));
  }

  private async showFirstPrompts() {
    if (await this.seats.showFirstPrompts(this.isShown)) this.reserveSeat();
  }
}
