import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { NavigationStart, Router } from '@angular/router';
import { filter, merge, of } from 'rxjs';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { FeatureFlag } from '../../core/model/feature-flag';
import { isExpired } from '../../core/model/forms/card-expiry';
import { PaymentType } from '../../core/model/payment/payment-type';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { taskAfterPaint } from '../../ui/after-paint';
import { findFirstMistake, isShown, leadToMistake } from '../../ui/form-field/lead-to-mistake';
import { Tab } from '../../ui/tab-group/tab';
import { TabGroup } from '../../ui/tab-group/tab-group';
import { TabLabel } from '../../ui/tab-group/tab-label';
import { CardForms } from '../card/card-forms';
import { CardSection } from '../card/card-section';
import type { PaymentDetailsModalResult } from '../card/payment-details';
import { CountrySelector } from '../consent/country-selector';
import { InternationalConsentService } from '../consent/international-consent-service';
import { PaymentService } from '../purchase/payment-service';
import { OutcomeNotice } from '../submission/outcome-notice';
import { canPayAgain } from '../submission/payment-handler';
import { PaymentSubmission } from '../submission/payment-submission';
import { BeforePaying } from './before-paying';
import type { FilledForm } from './form-payment-handler';
import { FormPaymentHandler } from './form-payment-handler';
import { methodInUse, payLabel } from './method-rules';
import { PaymentMethodSelector } from './payment-method-selector';
import type { InsuranceForm } from './protection-answer';
import { protectionAnswer } from './protection-answer';
import { storedCardChoice } from './stored-card-choice';
import type { CardValues } from './typed-before-edit';
import { isEditBeforePaying, TypedBeforeEdit } from './typed-before-edit';
import type { MethodOption, OwnHandler } from './ways-to-pay';
import { isWallet } from './ways-to-pay';

/**
 * Lets the traveller choose a payment method, and starts the payment when they press the pay button, which is elsewhere on the page.
 * `onOffer` lists the methods to offer, and content marked `payMonthly` or `payMonthlyPrice` is shown in its place.
 */
@Component({
  selector: 'shared-payment-methods-v2',
  imports: [
    BeforePaying,
    CardSection,
    CountrySelector,
    NgTemplateOutlet,
    PaymentMethodSelector,
    ReactiveFormsModule,
    Tab,
    TabGroup,
    TabLabel,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './payment-methods-v2.html',
})
export class PaymentMethodsV2 implements FilledForm {
  /**
   * The answer on trip protection, if the page asks for one. The page resets it at each visit; if the traveller ignores the question once,
   * that means no.
   */
  readonly insuranceForm = input<InsuranceForm>();
  readonly showCardApprovalMessage = input(false);
  readonly onOffer = input<readonly MethodOption[]>([]);

  readonly insuranceScrollRequested = output<void>();

  private readonly store = inject(StoreService);
  private readonly payment = inject(PaymentService);
  private readonly submission = inject(PaymentSubmission);
  private readonly notice = inject(OutcomeNotice);
  private readonly consent = inject(InternationalConsentService);
  private readonly view = inject(ChangeDetectorRef);
  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';
  private readonly later = taskAfterPaint();
  private readonly cardSection = viewChild(CardSection);

  readonly forms = new CardForms();
  protected readonly isSignedIn = toSignal(this.store.authenticated$);
  protected readonly storedCards = storedCardChoice(() => this.forms.isCardTyped);
  readonly storedCard = this.storedCards.chosen;
  protected readonly isFormFocused = signal(false);
  /** Each purchase gets a new form. */
  protected readonly purchases = signal([{ number: 1 }]);

  protected readonly picked = signal<MethodOption>('credit-card');
  private neededTypedCard = false;
  readonly method = computed(() =>
    methodInUse({
      option: this.picked(),
      onOffer: this.onOffer(),
      hasStoredCard: !!this.storedCard(),
      needsTypedCard: this.payment.needsTypedCard(),
      totalAmount: this.payment.totalAmount(),
      totalDue: this.payment.totalDue(),
    }),
  );
  protected readonly paysWithPoints = computed(() => this.method().type === PaymentType.Rewards);
  readonly label = computed(() =>
    this.paysWithPoints() ? this.payment.submitButtonText() : payLabel(this.method(), this.payment.totalDue()),
  );
  /** Wallets and the pay-monthly provider have buttons of their own. */
  readonly hasOwnButton = computed(() => this.method().option !== 'credit-card');
  readonly payId = computed(() => (this.paysWithPoints() ? 'ti-submit-payment' : 'submit-payment'));
  readonly formId = 'payment-form';
  protected readonly hasWallet = computed(() => this.method().onOffer.some(isWallet));
  protected readonly isMonthlyProminent = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.FlexPayProminence);
  protected readonly pointsName = LOYALTY_REWARD_NAME;

  private readonly protection = protectionAnswer(this.insuranceForm);
  protected readonly asksForCountry = this.consent.shouldShowTavroPointsCountrySelect;
  protected readonly pointsCountry = new FormControl<string | null>(null, Validators.required);

  constructor() {
    effect(() => this.follow());
    const card = computed(() => this.storedCard()?.storedPaymentKey);
    effect(() => {
      card();
      untracked(() => this.forms.beginCard(this.storedCard()));
    });
    effect(() => this.pointsCountry.setValue(this.consent.tavroPointsCountry(), { emitEvent: false }));
    this.pointsCountry.valueChanges.pipe(takeUntilDestroyed()).subscribe((country) => this.consent.tavroPointsCountry.set(country));
    // Without points there may be more to pay than the monthly plan covers.
    this.payment.pointLoadingError$
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.picked.update((option) => (option === 'pay-later' ? 'credit-card' : option)));
    merge(this.store.bookingReset$, this.store.onLogOut$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.startAnew());
    const edits = inject(TypedBeforeEdit);
    const typed = edits.take();
    if (typed?.creditCardForm) this.storedCards.choose(null);
    if (typed) this.fillIn(typed);
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationStart && isEditBeforePaying(event.url)),
        takeUntilDestroyed(),
      )
      .subscribe(() => edits.keep(this.forms));
  }

  /** The billing address lists all countries, which takes a while to draw, so the tap into the first field is answered first. */
  protected begin() {
    if (!this.isFormFocused()) this.later(() => this.isFormFocused.set(true));
  }

  protected pick(option: MethodOption) {
    this.picked.set(option);
    // The notice about a refused payment asks for another method, which the traveller has just chosen.
    if (this.submission.phase() === 'idle') void this.notice.dismiss();
  }

  /** Pays with the values of the form. */
  onSubmit() {
    this.submission.press(new FormPaymentHandler(this));
  }

  /** For a wallet or provider with a button of its own. Checks the form before it pays. */
  payWith(way: OwnHandler) {
    this.submission.press({
      showMissing: () => this.showMissing(),
      authorise: () => way.authorise(),
      finish: (outcome) => {
        way.finish?.(outcome);
        if (outcome?.is === 'booked') this.startAnew();
        if (canPayAgain(outcome)) this.leadToMethod();
      },
    });
  }

  protected onSubmitWithoutPayment() {
    this.submission.press({ showMissing: () => false, authorise: () => of({ by: 'later' }) });
  }

  showMissing() {
    // The traveller may press before the page has caught up with the last change.
    this.follow();
    const isProtectionOpen = this.protection.isOpen();
    const lacksConsent = this.consent.isMissing();
    if (lacksConsent) this.consent.attemptedToContinueWithoutConsent.set(true);
    this.showBillingAddress();
    this.forms.markAllAsTouched();
    this.pointsCountry.markAsTouched();
    const isStoredCardExpired = this.method().parts.includes('storedPaymentForm') && isExpired(this.storedCard()?.expiration);
    const hasMistake = lacksConsent || isStoredCardExpired || this.forms.invalid;
    if (isProtectionOpen) this.insuranceScrollRequested.emit();
    else if (hasMistake) leadToMistake(() => findFirstMistake(this.element), this.behavior);
    const isMissing = isProtectionOpen || hasMistake;
    // From here on the typed card pays, even if the hotel that required it turns out to be sold out.
    if (!isMissing && this.method().parts.includes('creditCardForm')) this.storedCards.choose(null);
    return isMissing;
  }

  /** Fills in a card that was chosen in a dialog, as if it had been chosen here. */
  takeCard({ selectedStoredPayment, storedPaymentForm, paymentForm, addressForm }: PaymentDetailsModalResult) {
    this.picked.set('credit-card');
    this.storedCards.choose(selectedStoredPayment ?? null);
    this.fillIn({
      storedPaymentForm: storedPaymentForm?.getRawValue() as object | undefined,
      creditCardForm: paymentForm?.getRawValue() as object | undefined,
      billingAddressForm: addressForm.getRawValue() as object,
    });
  }

  askForCode() {
    const codes = this.element.querySelectorAll<HTMLElement>('[autocomplete=cc-csc]');
    leadToMistake(() => [...codes].find(isShown), this.behavior);
  }

  saveAddress() {
    this.cardSection()?.billingAddress()?.saveIfAsked();
  }

  startAnew() {
    this.forms.reset();
    this.isFormFocused.set(false);
    this.picked.set('credit-card');
    this.purchases.update(([last]) => [{ number: last!.number + 1 }]);
    this.storedCards.chooseAnew();
  }

  private fillIn(values: CardValues) {
    this.isFormFocused.set(true);
    const fillIn = () => {
      for (const [name, value] of Object.entries(values)) {
        const part = value && this.forms.get(name);
        if (!part) continue;
        part.patchValue(value);
        // Keeps the member's usual card and address, which may still be loading, from replacing these.
        part.markAsDirty();
      }
    };
    // Waits for the form to update, because another card clears the security code.
    afterNextRender({ write: fillIn }, { injector: this.injector });
  }

  /** Applies everything that depends on the method in one place, because effects that trigger each other could loop. */
  private follow() {
    this.keepTypedCard(this.payment.needsTypedCard());
    const { type, option, parts } = this.method();
    untracked(() => {
      this.picked.set(option);
      this.forms.use(parts);
      this.store.selectedPaymentMethod.next(type);
      this.consent.paymentMethod.set(type);
      this.protection.followWallet(isWallet(option));
    });
  }

  /**
   * While trip protection or a hotel is paid for as well, a stored card has to be typed again, and travellers may type another one instead.
   * That one still pays if they then do without the protection or the hotel.
   */
  private keepTypedCard(isNeeded: boolean) {
    const wasNeeded = this.neededTypedCard;
    this.neededTypedCard = isNeeded;
    untracked(() => {
      if (wasNeeded && !isNeeded && this.forms.get('creditCardForm')?.valid) this.storedCards.choose(null);
    });
  }

  /** The address appears once the traveller has begun to type, and only then joins the form. */
  private showBillingAddress() {
    if (!this.method().parts.includes('billingAddressForm') || this.forms.contains('billingAddressForm')) return;
    this.isFormFocused.set(true);
    this.view.detectChanges();
  }

  private leadToMethod() {
    leadToMistake(() => this.element.querySelector<HTMLElement>('[role=tab][aria-selected=true], :checked') ?? undefined, this.behavior);
  }
}
