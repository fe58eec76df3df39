/*
 * Connects the card form with the traveller's stored cards and with the payment. The chosen card
 * and the amount due decide which parts the form asks for, and effects pass these on to the form
 * and the choice to PaymentFormService. `apply` then checks the form, hands it over and returns
 * the masked number. A parent calls `forgetCodes` when a payment hasn't gone through.
 */
import { ChangeDetectionStrategy, Component, computed, effect, ElementRef, inject, untracked, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import { maskCardNumber } from '../../core/model/forms/card-masks';
import { StoreService } from '../../core/state/store-service';
import { CardForms, cardParts } from '../../payment/card/card-forms';
import { CardSection } from '../../payment/card/card-section';
import { PaymentFormService } from '../../payment/card/payment-form-service';
import { storedCardChoice } from '../../payment/method/stored-card-choice';
import { PaymentService } from '../../payment/purchase/payment-service';
import { findFirstMistake, leadToMistake } from '../../ui/form-field/lead-to-mistake';

/** Takes a card and its billing address: a stored card or a new one. */
@Component({
  selector: 'shared-payment-info',
  imports: [CardSection, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <form [formGroup]="forms" (ngSubmit)="$event.preventDefault()">
      <app-card-section
        class="[&>h3]:hidden"
        [code]="forms.code"
        [isSignedIn]="!!isSignedIn()"
        [parentForm]="forms"
        [parts]="parts()"
        [showBillingAddress]="true"
        [storedCard]="choice.chosen()"
        [storedCards]="choice.cards()"
        (storedCardChange)="choice.choose($event)"
      />
    </form>
  `,
})
export class OnboardCardForm {
  private readonly payment = inject(PaymentService);
  private readonly cards = inject(PaymentFormService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Read once, when the form is created.
   */
  private readonly behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';
  private readonly section = viewChild.required(CardSection);

  protected readonly isSignedIn = toSignal(inject(StoreService).authenticated$);
  protected readonly forms = new CardForms();
  protected readonly choice = storedCardChoice(() => this.forms.isCardTyped);
  /**
   * With nothing due, no parts are asked for. Otherwise they depend on whether a stored card is
   * chosen.
   */
  protected readonly parts = computed(() => (this.payment.totalDue() ? cardParts(!!this.choice.chosen()) : []));

  constructor() {
    effect(() => this.forms.use(this.parts()));
    effect(() => this.cards.selectedStoredPayment.set(this.choice.chosen()));
    // The cards may be read again while the traveller types the security code.
    const card = computed(() => this.choice.chosen()?.storedPaymentKey);
    // Depends on the key alone. If the cards are read again and the same one comes back as a new
    // object, the key is equal and the form doesn't begin anew. Without `untracked`, reading the
    // choice would make each new object count as a change.
    effect(() => {
      card();
      untracked(() => this.forms.beginCard(this.choice.chosen()));
    });
  }

  /** Chooses the card in this form for the payment, and returns its masked number; undefined if something is missing. */
  apply(): string | undefined {
    // Comes first so that a failed attempt also shows the traveller what is missing.
    this.showMissing();
    // The form is only handed over when it is valid, and the service can still refuse it. The
    // address is saved after both checks, so a refused card leaves none behind.
    if (this.forms.invalid || !this.cards.handleParentForm(this.forms)) return undefined;
    this.section().billingAddress()?.saveIfAsked();
    // A stored card brings its own number. Of a typed one, only the last four digits go into the
    // mask: a number ending in 1234 is passed on as '****1234'.
    return maskCardNumber(this.choice.chosen()?.accountNumber ?? `****${this.forms.typedCard.accountNumber.slice(-4)}`);
  }

  showMissing() {
    // Fields that were never visited count as touched from here on, so their mistakes can show as
    // well.
    this.forms.markAllAsTouched();
    if (this.forms.invalid) leadToMistake(() => findFirstMistake(this.element), this.behavior);
  }

  /** The security code of a card that hasn't paid must not be kept. */
  forgetCodes() {
    this.forms.forgetCodes();
  }
}
