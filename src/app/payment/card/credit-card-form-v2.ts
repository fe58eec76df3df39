/*
 * Collects a new card in its own form group and keeps the validators in step with the kind of
 * card, the hotel and the traveller's role. Each change of the number sets the detected kind, from
 * which the payment code, the masks, the placeholders and the rules of the security code follow.
 * An effect renews all rules when an input they depend on changes. On init the group joins the
 * parent form, and it leaves again when the component is destroyed.
 */
import type { OnInit } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, DestroyRef, effect, inject, input, signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { FormGroup } from '@angular/forms';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { map } from 'rxjs';
import { TravelProService } from '../../core/booking/travel-pro-service';
import type { StoredPayment } from '../../core/model/account';
import { cardExpirationValidators } from '../../core/model/forms/card-expiry';
import { cardNumberMask, cvvMask, cvvPlaceholder, expirationMask, formatCreditCardNumber } from '../../core/model/forms/card-masks';
import { CARD_NAME_VALIDATORS } from '../../core/model/forms/card-name';
import { creditCard, isAcceptedCardType } from '../../core/model/forms/card-rules';
import { CardType, getCreditCardType } from '../../core/model/forms/card-types';
import { CheckboxInput } from '../../ui/checkbox/checkbox-input';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { TextInput } from '../../ui/form-field/text-input';
import { AcceptedCardsV2 } from './accepted-cards-v2';
import { cvvErrorTexts, cvvRules } from './cvv-rules';
import { joinForm } from './join-form';
import { setRules } from './set-rules';

/** The form for a new card, as a part of the surrounding payment form. */
@Component({
  selector: 'shared-credit-card-form-v2',
  imports: [AcceptedCardsV2, CheckboxInput, FieldLabel, FormField, MaskitoDirective, ReactiveFormsModule, TextInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', '[class.@container]': '!continuesRow()' },
  templateUrl: './credit-card-form-v2.html',
})
export class CreditCardFormV2 implements OnInit {
  readonly showCardForm = input(true);
  readonly disableAccountNumber = input(false);
  readonly acceptedPaymentOptions = input<readonly CardType[] | null>();
  /** Whether the card also pays for a hotel, which may accept fewer kinds of card than the airline. */
  readonly isHotelSelected = input(false);
  /** A stored card that the traveller confirms by typing it again. */
  readonly selectedStoredPayment = input<StoredPayment | null>();
  /**
   * Read once on init: a parent that is set later isn't joined.
   */
  readonly parentForm = input<FormGroup | null>();
  readonly parentFormName = input('creditCardForm');
  /**
   * Drops the rules for name, number and expiry date, so that validity depends on the security
   * code.
   */
  readonly onlyCvv = input(false);
  readonly confirmSavedCard = input(false);
  readonly allowSave = input(true);
  /** The form continues a row of the page's own grid, which has two columns. */
  readonly continuesRow = input(false);

  private readonly lifetime = inject(DestroyRef);
  /**
   * With requireSync the stream must emit on subscription; in return the value is never undefined.
   */
  private readonly isTravelPro = toSignal(inject(TravelProService).isTravelPro$, { requireSync: true });

  readonly creditCardForm = inject(NonNullableFormBuilder).group({
    accountName: '',
    accountNumber: '',
    expiration: '',
    cvv: '',
    savePayment: false,
    paymentMethodCode: '',
  });
  /**
   * Status changes don't replay the current status, so the signal starts with a value of its own.
   */
  protected readonly isInvalid = toSignal(this.creditCardForm.statusChanges.pipe(map(() => this.creditCardForm.invalid)), {
    initialValue: true,
  });

  /**
   * Null for an empty number and also for an unrecognised one, so that the kind of the stored card
   * applies again in both cases.
   */
  private readonly detectedType = signal<CardType | null>(null);
  /** Until the typed number shows what kind of card it is, this is the kind of the stored card. */
  protected readonly cardType = computed(() => this.detectedType() ?? this.selectedStoredPayment()?.paymentMethodCode);
  protected readonly isCvvOptional = computed(() => this.cardType() === CardType.Barclays || this.isTravelPro());

  protected readonly numberMask = cardNumberMask();
  /**
   * A stored 'XXXXXXXXXXXX0005' is shown as 'XXXX XXXX XXXX 0005'.
   */
  protected readonly numberPlaceholder = computed(() =>
    formatCreditCardNumber(this.selectedStoredPayment()?.accountNumber ?? 'X'.repeat(16)),
  );
  protected readonly expirationMask = expirationMask;
  /**
   * Takes a function rather than a value, so that the mask can ask for the current kind of card
   * later on.
   */
  protected readonly cvvMask = cvvMask(() => this.cardType());
  protected readonly cvvPlaceholder = computed(() => cvvPlaceholder(this.cardType()));

  protected readonly nameErrors = { pattern: 'Invalid card holder name' };
  protected readonly numberErrors = { isAcceptedCardType: 'This card type is not accepted for this purchase.' };
  protected readonly cvvErrors = computed(() => cvvErrorTexts(this.cardType()));

  constructor() {
    const { accountNumber, paymentMethodCode } = this.creditCardForm.controls;
    accountNumber.valueChanges.pipe(takeUntilDestroyed()).subscribe((number) => {
      // Writing to a control while the form is being disabled would enable the form again, with all of its fields still disabled.
      if (this.creditCardForm.disabled) return;
      // '378282246310005' gives 'AX' with a four-digit code, and '1' gives 'TP' with three digits.
      // An empty number clears the payment code.
      const type = getCreditCardType(number);
      this.detectedType.set(type === CardType.Other ? null : type);
      paymentMethodCode.setValue(this.detectedType() ?? '');
      // Done here and not left to the effect, which runs later: the security code is then judged
      // by the right length as soon as the number has changed.
      this.updateCvvRules();
    });
    // Tracks every signal that is read on the way, among them the hotel, the accepted cards and
    // the kind of card, so a new rule that depends on another signal needs no extra wiring.
    effect(() => this.updateRules());
    // Enabling or disabling the control emits its value at once, and the handler above reads
    // signals. Untracked keeps those from becoming dependencies, so that only disableAccountNumber
    // triggers this effect.
    effect(() => {
      const isDisabled = this.disableAccountNumber();
      untracked(() => {
        if (isDisabled) accountNumber.disable();
        // If the whole form is disabled, it stays disabled.
        else if (this.creditCardForm.enabled) accountNumber.enable();
      });
    });
  }

  ngOnInit() {
    // The inputs are available from here on. Setting the rules before joining means that the
    // parent receives a form with its validators in place, without waiting for the effect.
    this.updateRules();
    const parent = this.parentForm();
    // joinForm returns the function that removes the form, which therefore runs on destruction.
    if (parent) this.lifetime.onDestroy(joinForm(parent, this.parentFormName(), this.creditCardForm));
  }

  updateAccountNumberValidators() {
    // False without a hotel, and null or undefined without a list: both leave out the rule. An
    // empty list still adds it, since an array is truthy.
    const accepted = this.isHotelSelected() && this.acceptedPaymentOptions();
    const ofPurchase = accepted ? [isAcceptedCardType(accepted)] : [];
    setRules(this.creditCardForm.controls.accountNumber, [Validators.required, creditCard, ...ofPurchase]);
  }

  private updateRules() {
    const { accountName, accountNumber, expiration } = this.creditCardForm.controls;
    if (this.onlyCvv()) {
      [accountName, accountNumber, expiration].forEach((control) => setRules(control, []));
    } else {
      setRules(accountName, CARD_NAME_VALIDATORS);
      this.updateAccountNumberValidators();
      setRules(expiration, cardExpirationValidators());
    }
    this.updateCvvRules();
  }

  /**
   * Called both after each typed number and with the other rules. The pattern asks for exactly
   * four digits for 'AX' and three for 'VI', and an optional code may also be empty.
   */
  private updateCvvRules() {
    setRules(this.creditCardForm.controls.cvv, cvvRules(this.cardType(), this.isCvvOptional()));
  }
}
