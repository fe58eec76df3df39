/*
 * Takes a payment for wifi and then gets the device online. Each visit starts with empty forms and
 * prepares the payment service. A press on the pay button first checks that the aircraft still
 * answers, and only then hands over to the submission, whose outcome comes back as a stream. A
 * booked outcome leads on to the request for access and to the success or start page, while the
 * others take back the card and report an error. Leaving releases the trip, unless the outcome is
 * still unknown; then a service that outlives the page keeps asking.
 */
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import type { Observable } from 'rxjs';
import {
  catchError,
  defer,
  filter,
  firstValueFrom,
  lastValueFrom,
  map,
  retry,
  switchMap,
  take,
  takeUntil,
  tap,
  throwError,
  throwIfEmpty,
  timeout,
  timer,
} from 'rxjs';
import { PurchaseEvents } from '../../core/analytics/purchase/purchase-events';
import { AfterChange } from '../../core/booking/after-change';
import { BookingVisits } from '../../core/booking/booking-visits';
import { PendingCommit } from '../../core/booking/pending-commit';
import { ApiErrorCode } from '../../core/model/api-errors';
import { WifiAccessState } from '../../core/model/wifi-access-state';
import { openOutcome } from '../../core/navigation/open-outcome';
import { MobileOnboardExperienceRoutes } from '../../core/navigation/routes';
import { duringCommit } from '../../core/state/during-commit';
import { StoreService } from '../../core/state/store-service';
import { PaymentService } from '../../payment/purchase/payment-service';
import { DO_NOT_PAY_AGAIN_ON_BOARD } from '../../payment/submission/failure-words';
import type { Outcome } from '../../payment/submission/payment-handler';
import { PaymentSubmission } from '../../payment/submission/payment-submission';
import { ErrorService } from '../../platform/errors/error-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Loading } from '../../ui/buttons/loading';
import { TopNavbar } from '../../ui/header/top-navbar';
import { ChevronIcon } from '../../ui/icons/chevron-icon';
import { DialogService } from '../../ui/modal/dialog-service';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { pageVisits } from '../../ui/page/page-visits';
import { pageWrites } from '../../ui/page/page-writes';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { AppDrawer } from '../../widgets/drawer/app-drawer';
import { WifiService } from '../access/wifi-service';
import { OnboardNetworkService } from '../portal/onboard-network-service';
import { DeleteOutlineBlueGray } from './delete-outline-blue-gray';
import { OnboardCardForm } from './onboard-card-form';
import { OnboardChargesContainer } from './onboard-charges';
import { OnboardPaymentSummary } from './onboard-payment-summary';
import { UnsettledPayment } from './unsettled-payment';
import { WifiAlreadyPurchasedModal } from './wifi-already-purchased-modal';

const NOT_READY = 'We couldn’t open your payment, and nothing was charged. Please try again.';
const NOT_CONNECTED = "You aren't connected to the aircraft's WiFi. Nothing was charged.";
/**
 * Limits both the opening of the page and the wait for access after the payment.
 */
const LONGEST_WAIT_MILLIS = 30_000;
/**
 * The pause between two tries to open the page. At 3 seconds each, no more than ten pauses fit
 * into the longest wait.
 */
const PAUSE_MILLIS = 3000;

/**
 * The payment page for wifi on board. It also requests access after the payment, and nobody may leave until that has succeeded, failed or
 * taken half a minute.
 */
@Component({
  selector: 'booking-mobile-onboard-payment',
  imports: [
    AppDrawer,
    ButtonsLoading,
    ButtonsPrimary,
    ChevronIcon,
    CurrencyPipe,
    DeleteOutlineBlueGray,
    IonContent,
    Loading,
    OnboardChargesContainer,
    OnboardCardForm,
    OnboardPaymentSummary,
    Skeleton,
    Sky,
    TopNavbar,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './onboard-payment-page.html',
})
export class OnboardPaymentPage {
  protected readonly payment = inject(PaymentService);
  private readonly submission = inject(PaymentSubmission);
  private readonly wifi = inject(WifiService);
  private readonly portal = inject(OnboardNetworkService);
  private readonly sessions = inject(BookingVisits);
  private readonly pending = inject(PendingCommit);
  private readonly unsettled = inject(UnsettledPayment);
  private readonly store = inject(StoreService);
  private readonly events = inject(PurchaseEvents);
  private readonly orders = inject(TravelCommerceService);
  private readonly afterChange = inject(AfterChange);
  private readonly dialogs = inject(DialogService);
  private readonly message = failureMessage();
  private readonly errors = inject(ErrorService);
  private readonly router = inject(Router);

  private readonly drawer = viewChild(AppDrawer);
  private readonly card = viewChild(OnboardCardForm);

  /** Each visit begins with empty forms. */
  protected readonly visit = signal(0);
  /**
   * Handed back to the payment service on leaving. A retry calls the initialization again and
   * replaces this, so it belongs to the latest try.
   */
  private visit$?: Observable<true>;
  /**
   * The background question is stopped first, because from here on the page asks for the outcome
   * itself. An initialization that ends without a value counts as a failure. It is repeated only
   * while a payment from this page is open, and fails at once otherwise. The time limit stands
   * after the retry and so covers all tries together, not each one.
   */
  protected readonly load = loadEachVisit(() => {
    this.unsettled.takeUp();
    this.visit.update((count) => count + 1);
    this.cardNumber.set('');
    this.isCutOff.set(false);
    return defer(() => (this.visit$ = this.payment.initialize(true))).pipe(
      throwIfEmpty(),
      // After a reload in the middle of a payment, this page finds out how it went.
      retry({ delay: (failure: unknown) => (this.isOutcomeOpen() ? timer(PAUSE_MILLIS) : throwError(() => failure)) }),
      timeout(LONGEST_WAIT_MILLIS),
      tap(() => this.submission.enter()),
      catchError((failure: unknown) => {
        // Reached after a time-out as well. The failure is thrown again, so that the loader
        // doesn't take the visit for a loaded one.
        this.leaveUnready();
        return throwError(() => failure);
      }),
    );
  });

  protected readonly phase = this.submission.phase;
  protected readonly doNotPayAgain = DO_NOT_PAY_AGAIN_ON_BOARD;
  /** Paid, and waiting for the aircraft to grant the device access. */
  protected readonly isConnecting = signal(false);
  /** Paid, but the aircraft doesn't answer. Only devices in its network can be granted access. */
  protected readonly isCutOff = signal(false);
  /**
   * Being cut off wins over everything else. The phase can still be booked then, but the traveller
   * has to be able to press the button that connects. An unknown outcome doesn't count as paying
   * either.
   */
  protected readonly isPaying = computed(
    () => !this.isCutOff() && (this.isConnecting() || ['checking', 'paying', 'booked'].includes(this.phase())),
  );

  /** Fixed before the drawer exists, because new stops would open it. */
  protected readonly drawerStops = [Math.round(innerHeight * 0.85)];
  /** The masked number of the card that pays. */
  protected readonly cardNumber = signal('');

  private readonly added = computed(() => this.payment.extrasChangesDetails().addedAncillaryDetails);
  /** The trip may not be paid for yet, and the airline may have charged only a part of the price. */
  private readonly others = computed(() =>
    [
      { title: 'Not Paid Yet', total: this.payment.owedBefore(), subtitle: '' },
      { title: 'Paid', total: -this.payment.amountPaid(), subtitle: '' },
    ].filter(({ total }) => total),
  );
  /**
   * A single product with no other charge gives the total its own name. As soon as something was
   * paid or is still owed, the sum is no longer the price of that product.
   */
  protected readonly totalTitle = computed(() =>
    this.added().length === 1 && !this.others().length ? this.added()[0]!.title : 'Total Due',
  );
  protected readonly outstandingCharges = computed(() => [
    ...this.added().map(({ title }) => ({ title, total: this.payment.extrasChangesTotal(), subtitle: '' })),
    ...this.others(),
  ]);

  private isModalOpen = false;
  private readonly visits = pageVisits();
  protected readonly writes = pageWrites();

  constructor() {
    // The card was applied to the amount that the traveller saw at the time.
    effect(() => {
      // Read only so that the effect runs again when the total changes. Applying points can change
      // it too, and then the card has to be applied once more.
      this.payment.totalDue();
      untracked(() => this.cardNumber.set(''));
    });
    const { left$, isShown } = this.visits;
    left$.pipe(takeUntilDestroyed()).subscribe(() => {
      this.payment.destroy(this.visit$);
      // An unknown outcome must not release the trip, or the traveller could buy and pay for the
      // same thing again. In every other phase the trip is let go at once.
      if (this.phase() === 'unknown') this.unsettled.follow();
      else this.sessions.letGo();
    });
    // The subscription lasts as long as the component, which may be longer than a visit, so
    // outcomes that arrive while the page isn't shown are skipped.
    this.submission.outcome$.pipe(filter(isShown), takeUntilDestroyed()).subscribe((outcome) => this.follow(outcome));
  }

  /**
   * Opening takes back the applied card. Closing the drawer without applying again therefore
   * leaves no card to pay with.
   */
  protected openDrawer() {
    this.cardNumber.set('');
    this.drawer()?.openDrawer();
  }

  protected closeDrawer() {
    this.drawer()?.closeDrawer();
  }

  protected handleApplyPayment() {
    const number = this.card()?.apply();
    // Without a number nothing was applied, and the drawer stays open for corrections.
    if (number === undefined) return;
    this.cardNumber.set(number);
    this.drawer()?.closeDrawer();
  }

  protected submitPayment() {
    // Stops a second submission while one is under way, and also after an unknown outcome.
    if (this.phase() !== 'idle') return;
    // A card is only needed if something is due. With a total of 0 the payment goes through with
    // no means at all.
    if (this.payment.totalDue() > 0 && !this.cardNumber()) {
      this.openDrawer();
      this.card()?.showMissing();
      return;
    }
    if (!this.payment.totalDue()) this.payment.means.set({ by: 'nothing' });
    // Access can only be granted in the aircraft's network. A traveller who has left the page no longer wants to pay.
    const flight$ = this.portal.findFlightAgain().pipe(
      tap((flight) => {
        if (!flight) throw new Error('The aircraft does not answer.');
      }),
      takeUntil(this.visits.left$),
    );
    // Nothing is submitted before the check has succeeded, so the failure text can say that
    // nothing was charged.
    this.writes.run(flight$, { done: () => this.submission.onSubmit(false), failed: NOT_CONNECTED });
  }

  /**
   * The wifi tasks start again after any outcome. Only a booked one keeps the applied card; after
   * the others the card and its code have to be entered anew. The dialog opens only for a refusal
   * because the booking has changed.
   */
  private follow(outcome: Outcome) {
    this.wifi.startAsyncTasks();
    if (outcome.is === 'booked') {
      this.report(outcome);
      return void this.connect();
    }
    this.cardNumber.set('');
    this.card()?.forgetCodes();
    this.errors.processError(new Error('Sorry, we could not process your payment at this time'));
    if (outcome.is === 'refused' && outcome.code === ApiErrorCode.BookingChanged) void this.openWifiAlreadyPurchasedModal();
  }

  private report({ booking }: Outcome & { is: 'booked' }) {
    const before = this.payment.originalBooking();
    // The purchase is reported as a difference between two bookings, so nothing is sent if either
    // is missing.
    if (!booking || !before) return;
    // The means of payment are forgotten if the outcome was learned late.
    const selectedPaymentMethod = this.pending.last?.purchase?.method;
    void this.events.sendSuccessfulPostBookingPurchase(booking, before, { selectedPaymentMethod });
    this.afterChange.follow(before, booking);
  }

  /** Requests access for the device, which is paid for. */
  protected async connect() {
    this.isCutOff.set(false);
    this.isConnecting.set(true);
    // Failing to clear the order data must not cost the traveller the access, so the error is
    // replaced by one value that lets the request go ahead. An answer to the request isn't enough:
    // the device counts as connected only if the access state is full afterwards.
    const granted$ = this.orders.clearOrderData().pipe(
      take(1),
      catchError(() => [null]),
      switchMap(() => this.wifi.upgradeAccess(true)),
      // The request goes on without this page, and the start page shows how it ends.
      timeout(LONGEST_WAIT_MILLIS),
      map(() => this.wifi.wifiAccess() === WifiAccessState.FULL_ACCESS),
    );
    const connect = async () => {
      // A failure, a time-out and an empty stream all mean not connected. The aircraft is only
      // asked whether it answers if that is the case, since a granted request has already shown
      // it.
      const isConnected = await firstValueFrom(granted$, { defaultValue: false }).catch(() => false);
      const isAnswering = isConnected || !!(await firstValueFrom(this.portal.getOnboardProgressInfo(), { defaultValue: null }));
      return { isConnected, isAnswering };
    };
    // A traveller who left now would have paid for nothing.
    const { isConnected, isAnswering } = await firstValueFrom(duringCommit(this.store, connect));
    // The start page tries again, and says what is wrong. It only opens if the aircraft answers.
    const { Success, Base } = MobileOnboardExperienceRoutes;
    const open = () => this.router.navigateByUrl(isConnected ? Success : Base, { replaceUrl: true });
    // Connected and opened gives false. Not connected and no answer gives true without any
    // navigation, and so does a page that fails to open. The traveller then stays here and can try
    // to connect again.
    this.isCutOff.set(!(isAnswering && (await openOutcome(this.router, open).catch(() => false))));
    this.isConnecting.set(false);
  }

  private async openWifiAlreadyPurchasedModal() {
    if (this.isModalOpen) return;
    this.isModalOpen = true;
    const { closed } = this.dialogs.open(WifiAlreadyPurchasedModal, { title: 'alreadyAddedModal', disableClose: true });
    // The default keeps this from failing if the dialog ends without a result. The flag above
    // prevents a second dialog until then.
    await lastValueFrom(closed, { defaultValue: null });
    this.isModalOpen = false;
    await this.router.navigateByUrl(MobileOnboardExperienceRoutes.Base, { replaceUrl: true });
  }

  private isOutcomeOpen() {
    // A pending payment that began on another page doesn't count.
    return this.pending.last?.url === MobileOnboardExperienceRoutes.Payment;
  }

  private leaveUnready() {
    // While an outcome is open, it would be wrong to say that nothing was charged. The message has
    // to outlive the page, because the navigation follows at once.
    this.message.tell(this.isOutcomeOpen() ? DO_NOT_PAY_AGAIN_ON_BOARD : NOT_READY, { timeout: 5000, outlivesPage: true });
    void this.router.navigateByUrl(MobileOnboardExperienceRoutes.Base, { replaceUrl: true });
  }
}
