import type { OnInit } from '@angular/core';
import { computed, DestroyRef, Directive, ElementRef, inject, input, output, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import {
  catchError,
  distinctUntilChanged,
  EMPTY,
  filter,
  finalize,
  fromEvent,
  map,
  merge,
  mergeMap,
  of,
  Subject,
  switchMap,
  takeUntil,
  tap,
} from 'rxjs';
import { PersonService } from '../../core/account/person-service';
import { BARCLAYS_CONFIG } from '../../core/config/config-tokens';
import type { Person } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import { AlertButtonRole } from '../../ui/modal/alert-button';
import { AlertService } from '../../ui/modal/alert-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { ModalService } from '../../ui/modal/modal-service';
import type { PaymentDetailsModalResult } from '../card/payment-details';
import { PaymentDetails } from '../card/payment-details';
import { BarclaysApplyService } from '../card-offer/barclays-apply-service';
import { InstantCreditUnavailableModal } from '../card-offer/instant-credit-unavailable-modal';
import { OfferStrategy, PostbackDecision, PrescreenAcceptanceCode } from '../card-offer/offer-model';
import { PaymentService } from '../purchase/payment-service';
import { PaymentSubmission } from '../submission/payment-submission';
import { CardApplication, personOf } from './card-application';
import type { PaymentPageBase } from './payment-page-base';

const PROTECTION_REMOVED =
  'Your virtual Tavro Easy® Visa card is set as your default payment. As a result, trip protection is removed from the booking at this time.';

/**
 * Offers the airline's card to a member who is about to pay. If the bank grants it, the member can pay with it at once. Each visit to the
 * page has its own offer. This belongs to the page's content, not to `CardOfferOnPage`, because an application goes on while that is
 * hidden.
 */
@Directive({ selector: '[appCardOfferVisit]', exportAs: 'cardOfferVisit' })
export class CardOfferVisit implements OnInit {
  /** The answer on trip protection, which a newly granted card can't pay for. */
  readonly insuranceForm = input.required<PaymentPageBase['insuranceForm']>();
  /** Emits once the traveller has been granted the card and has chosen what to pay with. */
  readonly cardChosen = output<PaymentDetailsModalResult>();

  private readonly card = inject(BarclaysApplyService);
  private readonly application = inject(CardApplication);
  private readonly config = inject(BARCLAYS_CONFIG);
  private readonly alerts = inject(AlertService);
  private readonly dialogs = inject(DialogService);
  private readonly errors = inject(ErrorService);
  private readonly insurance = inject(TcInsuranceService);
  private readonly modals = inject(ModalService);
  private readonly notifications = inject(NotificationService);
  private readonly payment = inject(PaymentService);
  private readonly persons = inject(PersonService);
  private readonly store = inject(StoreService);
  private readonly submission = inject(PaymentSubmission);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly lifetime = inject(DestroyRef);

  readonly placement = toSignal(this.card.checkoutPlacementState$);
  private readonly hasFailed = signal(false);
  /** A room can only be paid for with a typed card, and a card that has just been granted has no number yet. */
  readonly isShown = computed(() => !this.hasFailed() && !this.payment.hotel() && !!this.card.checkoutOffer.offerId);
  private readonly isLoading = toSignal(this.card.postInLoading$);
  private readonly isPrepared = signal(false);
  /** The application page can be opened. */
  readonly isReady = computed(() => this.isPrepared() && !this.isLoading());

  readonly isApproved = toSignal(this.card.postbackDecision$.pipe(map((decision) => decision === PostbackDecision.Approved)), {
    initialValue: false,
  });
  /** The new card is paying, which rules out trip protection. */
  readonly locksProtection = toSignal(this.card.cannotPurchaseTravelInsuranceWithInstantCredit$, { initialValue: false });

  readonly applied = new Subject<void>();
  readonly seen = new Subject<void>();
  private readonly isPaying$ = toObservable(this.submission.phase).pipe(filter((phase) => phase !== 'idle'));

  ngOnInit() {
    const destroyed$ = new Subject<void>();
    const { card } = this;
    this.lifetime.onDestroy(() => destroyed$.next());
    const page = this.page.closest('.ion-page');
    // The outlet keeps pages alive after the traveller has left them, and fires this event only on the page's own element.
    const left$ = page ? fromEvent(page, 'ionViewDidLeave') : EMPTY;

    const member$ = this.store.userNullable$.pipe(
      map((user) => user?.id),
      distinctUntilChanged(),
    );
    merge(
      member$.pipe(switchMap((id) => (id ? this.getBarclaysCheckoutOffer() : EMPTY))),
      this.seen.pipe(mergeMap(() => this.offerIsVisible())),
      merge(of(this.application.resume()), this.applied.pipe(map(() => this.application.begin()))).pipe(
        switchMap((person$) => this.waitForCard(person$)),
      ),
      card.postbackDecision$.pipe(
        distinctUntilChanged(),
        filter((decision) => decision === PostbackDecision.Approved),
        switchMap(() => this.application.addPerks()),
      ),
      card.instantCreditFailed$.pipe(
        filter(Boolean),
        tap(() => this.openInstantCreditErrorModal()),
      ),
      card.cannotPurchaseTravelInsuranceWithInstantCredit$.pipe(
        tap((isLocked) => this.lockProtection(isLocked)),
        finalize(() => this.lockProtection(false)),
      ),
      this.isPaying$.pipe(tap(() => card.cancelPolling())),
      this.submission.outcome$.pipe(tap(() => card.resetServiceProperties())),
    )
      .pipe(takeUntil(merge(left$, destroyed$)))
      .subscribe();
  }

  private offerIsVisible(): Observable<unknown> {
    const { card } = this;
    if (!card.checkoutOffer.values.isOfferVisible) card.checkoutOffer.change({ isOfferVisible: true });
    return card.sendPrescreenCapture(PrescreenAcceptanceCode.DECLINE, card.checkoutOffer).pipe(catchError(() => EMPTY));
  }

  /** If the issuer can't say in advance whether it would grant the card, the member makes a full application. */
  private getBarclaysCheckoutOffer(): Observable<unknown> {
    const { card } = this;
    const { checkoutOffer } = card;
    const settings = this.config.offers.CHECKOUT;
    this.isPrepared.set(false);
    return card.initCheckoutOffer().pipe(
      // An open application asks for the decision itself.
      switchMap(() => (this.application.isOpen ? of(null) : card.fetchPostbackStatus())),
      switchMap((status) => card.handlePostbackResponse(status)),
      switchMap(() => card.fetchOffer(settings)),
      switchMap(({ offerId }) => {
        checkoutOffer.change({ offerId: offerId ?? '' });
        return card.fetchPrescreen(checkoutOffer.offerId);
      }),
      catchError(() => card.fetchOffer({ ...settings, offerStrategy: OfferStrategy.FULL_APP })),
      switchMap((answer) => card.initPostInAttributes(answer, checkoutOffer)),
      switchMap((attributes) => card.fetchPostIn(attributes)),
      switchMap((result) => card.initPostInParams(result, checkoutOffer)),
      tap(() => this.isPrepared.set(true)),
      catchError((failure: unknown) => {
        this.errors.processError(failure);
        this.hasFailed.set(true);
        card.resetPostInLoading();
        return EMPTY;
      }),
    );
  }

  private waitForCard(person$: Observable<Person | null>): Observable<unknown> {
    return person$.pipe(
      tap((person) => void (person ? this.openPaymentDetailsModal(person) : this.askToLoadCards())),
      // A traveller who pays is no longer waiting for the issuer.
      takeUntil(this.isPaying$),
      catchError((failure: unknown) => {
        console.warn('Nobody can tell how the application for the card goes on.', failure);
        return EMPTY;
      }),
    );
  }

  private async openPaymentDetailsModal({ storedPayments }: Person) {
    this.dropProtection();
    const modal = await this.modals.createModalWithAnalyticsEvent({
      component: PaymentDetails,
      componentProps: { storedPayments: storedPayments ?? [] },
      modalName: 'payment-details-modal',
    });
    await modal.present();
    const { data } = await modal.onDidDismiss<PaymentDetailsModalResult | undefined>();
    if (data) this.cardChosen.emit(data);
  }

  /** The card was granted, but the person record with it could not be read. */
  private async askToLoadCards() {
    const answers: (Person | null)[] = [];
    const alert = await this.alerts.create({
      header: 'Your new card is approved',
      message: 'We couldn’t load it, so it can’t pay for this trip yet. Please try again, or use another card.',
      buttons: [
        { text: 'Not Now', role: AlertButtonRole.Cancel },
        {
          text: 'Load My Cards',
          role: AlertButtonRole.Confirm,
          callback: () => this.persons.getPerson().pipe(tap((reply) => answers.push(personOf(reply)))),
        },
      ],
      modalName: 'granted-card-not-loaded',
    });
    await alert.present();
    await alert.onDidDismiss();
    const [person] = answers;
    if (person) await this.openPaymentDetailsModal(person);
    else if (answers.length) await this.askToLoadCards();
  }

  private openInstantCreditErrorModal() {
    this.hasFailed.set(true);
    this.dialogs.open(InstantCreditUnavailableModal, { title: 'instantCreditUnavailableModal' });
  }

  /** Clears the answer, too: a Yes that buys nothing would leave the traveller without a policy. */
  private dropProtection() {
    if (!this.insurance.isPurchasingInsurance) return;
    this.insurance.isPurchasingInsurance = false;
    this.insuranceForm().reset();
    void this.notifications.showSticky(PROTECTION_REMOVED, { type: NotificationType.Warning });
  }

  private lockProtection(isLocked: boolean) {
    const form = this.insuranceForm();
    if (isLocked) {
      this.insurance.isPurchasingInsurance = false;
      form.reset();
      form.disable();
    } else if (form.disabled) form.enable();
  }
}
