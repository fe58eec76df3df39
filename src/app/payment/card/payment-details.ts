/*
 * Collects a stored or typed card with its billing address in a dialog and hands the page live
 * form controls plus the texts and image to show. The chosen card decides which parts of the forms
 * are in use: storedCard feeds usesStoredCard, that feeds parts, and an effect passes the parts on
 * to the forms. An earlier result is copied into the new forms once, after the first render. On
 * submit, the forms and the stored card's expiration are checked before the address is saved, the
 * store updated and the dialog dismissed with the result.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  untracked,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { ReactiveFormsModule } from '@angular/forms';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import type { StoredPayment } from '../../core/model/account';
import { FeatureFlag } from '../../core/model/feature-flag';
import { isExpired } from '../../core/model/forms/card-expiry';
import { maskCardNumber } from '../../core/model/forms/card-masks';
import { CardType } from '../../core/model/forms/card-types';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { findFirstMistake, leadToMistake } from '../../ui/form-field/lead-to-mistake';
import { ModalController } from '../../ui/modal/modal-controller';
import { ModalLayout } from '../../ui/modal/modal-layout';
import { CardApplicationStatus } from '../card-offer/card-application-status';
import { PostbackDecision } from '../card-offer/offer-model';
import { PaymentService } from '../purchase/payment-service';
import { CardApprovalNote } from './card-approval-note';
import { CardForms, cardParts } from './card-forms';
import { cardFaceOf } from './card-marks';
import type { TypedCard } from './card-payment-info';
import { CardSection } from './card-section';
import { usualCard } from './usual-card';

/** The chosen card. Its forms outlive the dialog, and are read when the traveller pays. */
export interface PaymentDetailsModalResult {
  /** Set for a typed card. */
  paymentForm?: AbstractControl;
  /**
   * Set instead of paymentForm. When the dialog opens again, a result without it counts as a typed
   * card, so no stored card is preselected.
   */
  selectedStoredPayment?: StoredPayment;
  /** Contains the security code of the stored card. */
  storedPaymentForm?: AbstractControl;
  /**
   * The control itself, not a copy of its values, so whoever holds this result reads what the
   * control contains at that moment.
   */
  addressForm: AbstractControl;
  /** How the page shows the card. */
  cardNumber: string;
  /**
   * The payment method code, not a text for the traveller, who gets cardTitle.
   */
  cardType: string;
  imageUrl: string;
  cardTitle: string;
}

/** A dialog in which the traveller chooses or types a card, for pages without a card form. Returns nothing if it is cancelled. */
@Component({
  selector: 'app-payment-details',
  imports: [ButtonsPrimary, CardApprovalNote, CardSection, ModalLayout, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout>
      <div header-content class="pb-3">
        <h2 class="text-xl">Payment Details</h2>
        <p class="font-sans text-sm font-normal">Add Credit Card Information</p>
      </div>
      <form body-content id="payment-details" class="px-4 pb-4" [formGroup]="forms" (ngSubmit)="applyPayment()">
        @if (isGranted()) {
          <app-card-approval-note class="card mb-3">
            <b class="block text-base font-semibold text-ink">Congratulations, you're approved!</b>
          </app-card-approval-note>
        }
        <app-card-section
          class="card"
          [code]="forms.code"
          [isSignedIn]="!!isSignedIn()"
          [parentForm]="forms"
          [parts]="parts()"
          [showBillingAddress]="true"
          [storedCard]="storedCard()"
          [storedCards]="storedPayments()"
          (storedCardChange)="storedCard.set($event)"
        />
      </form>
      <div footer-content class="p-4">
        <button
          sharedButtonsPrimary
          class="w-full"
          data-ga="apply_credit_card"
          form="payment-details"
          (mousedown)="$event.preventDefault()"
        >
          Apply Payment Method
        </button>
      </div>
    </booking-mobile-modal-layout>
  `,
})
export class PaymentDetails {
  readonly storedPayments = input<readonly StoredPayment[]>([]);
  /** The previous result of this dialog, to start from. The security code has to be typed again. */
  readonly earlier = input<PaymentDetailsModalResult | null>(null);

  /**
   * The page learns the chosen stored card in two ways: through selectedStoredPayment in this
   * store, and through the result of the dialog.
   */
  private readonly store = inject(StoreService);
  private readonly modals = inject(ModalController);
  /**
   * Read inside usesStoredCard, so a change while the dialog is open switches the parts of the
   * form at once.
   */
  private readonly needsTypedCard = inject(PaymentService).needsTypedCard;
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';
  /**
   * Read once, when the dialog is created. A later change of the flag doesn't alter the
   * preselected card.
   */
  private readonly prefersOwnCard = inject(FeatureFlagService).isEnabledSync(FeatureFlag.DefaultStoredPayments);
  /**
   * Can't be read before the first render, as a required query throws until then. Only
   * applyPayment reads it, after a submit.
   */
  private readonly section = viewChild.required(CardSection);
  /**
   * Undefined until the status emits, which leaves isGranted false.
   */
  private readonly decision = toSignal(inject(CardApplicationStatus).postbackDecision$);

  protected readonly isSignedIn = toSignal(this.store.authenticated$);
  /**
   * Can be changed by hand, but starts again when its sources change. With an earlier result only
   * that result is a source, so newly loaded storedPayments don't undo the traveller's choice.
   * Without one, new storedPayments pick the usual card again.
   */
  protected readonly storedCard = linkedSignal(() => {
    const earlier = this.earlier();
    return earlier ? (earlier.selectedStoredPayment ?? null) : usualCard(this.storedPayments(), this.prefersOwnCard);
  });
  /** The traveller has just been granted the chosen card. */
  protected readonly isGranted = computed(
    () => this.decision() === PostbackDecision.Approved && this.storedCard()?.paymentMethodCode === (CardType.Barclays as string),
  );
  /**
   * False even with a chosen card while the payment needs a typed one. The parts, the expiration
   * check and the result all follow this, not storedCard alone.
   */
  private readonly usesStoredCard = computed(() => !!this.storedCard() && !this.needsTypedCard());
  protected readonly parts = computed(() => cardParts(this.usesStoredCard()));
  protected readonly forms = new CardForms();

  constructor() {
    effect(() => this.forms.use(this.parts()));
    // Depends on the card alone. Without untracked, any signal that beginCard reads would also
    // start the card again, perhaps in the middle of typing.
    effect(() => {
      const card = this.storedCard();
      untracked(() => this.forms.beginCard(card));
    });
    // Inputs have no values yet in the constructor. After the first render they do, and both
    // effects have run once, so the earlier values go into forms that are already set up for the
    // right card.
    afterNextRender(() => this.fillIn(this.earlier()));
  }

  private fillIn(earlier: PaymentDetailsModalResult | null) {
    if (!earlier) return;
    // Takes the security code out, so that it isn't filled in again. After a stored card there is
    // no paymentForm: the values are then an empty object, and the patch changes nothing.
    const { cvv: _, ...typed } = (earlier.paymentForm?.getRawValue() ?? {}) as Partial<TypedCard>;
    this.forms.get('creditCardForm')!.patchValue(typed);
    const address = this.forms.get('billingAddressForm')!;
    // The raw value also contains disabled fields, which the plain value would omit.
    address.patchValue(earlier.addressForm.getRawValue() as object);
    // Keeps the member's usual address, which may still be loading, from replacing this one.
    address.markAsDirty();
  }

  protected applyPayment() {
    this.forms.markAllAsTouched();
    // Valid forms aren't enough for a stored card, whose expiration comes from the account and not
    // from a field. A mistake ends the method here, so nothing is saved and the dialog stays open.
    if (this.forms.invalid || (this.usesStoredCard() && isExpired(this.storedCard()!.expiration)))
      return leadToMistake(() => findFirstMistake(this.element), this.behavior);
    // Comes before the dismissal, while the section is still there to be asked. Without a billing
    // address part there is nothing to save.
    this.section().billingAddress()?.saveIfAsked();
    this.store.selectedStoredPayment.next(this.storedCard());
    void this.modals.dismiss(this.result());
  }

  /**
   * Returns exactly one of two pairs: the stored card with its security code form, or the form of
   * the typed card. The display texts follow the same choice.
   */
  private result(): PaymentDetailsModalResult {
    const addressForm = this.forms.get('billingAddressForm')!;
    const card = this.usesStoredCard() ? this.storedCard()! : null;
    const typed = this.forms.typedCard;
    // A stored card without a code falls back to the code of the typed card.
    const cardType = card?.paymentMethodCode ?? typed.paymentMethodCode;
    const { image, title } = cardFaceOf(cardType);
    // A typed number ending in 1111 is shown as ****1111. The title is fixed for the
    // CardType.Barclays code; other codes use the title of their card face, or "Credit Card" if
    // that is empty.
    return {
      ...(card
        ? { selectedStoredPayment: card, storedPaymentForm: this.forms.get('storedPaymentForm')! }
        : { paymentForm: this.forms.get('creditCardForm')! }),
      addressForm,
      cardNumber: card ? maskCardNumber(card.accountNumber) : `****${typed.accountNumber.slice(-4)}`,
      cardType,
      imageUrl: image,
      cardTitle: cardType === (CardType.Barclays as string) ? 'Tavro Easy® Visa Card' : title || 'Credit Card',
    };
  }
}
