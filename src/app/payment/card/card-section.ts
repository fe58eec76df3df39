import { ChangeDetectionStrategy, Component, computed, inject, input, output, viewChild } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { FormControl, FormGroup } from '@angular/forms';
import { catchError, of, switchMap } from 'rxjs';
import type { StoredPayment } from '../../core/model/account';
import { isExpired } from '../../core/model/forms/card-expiry';
import { CardType } from '../../core/model/forms/card-types';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { ErrorMessages } from '../../ui/form-field/error-messages';
import { PaymentService } from '../purchase/payment-service';
import { BillingAddressFormV2 } from './billing-address-form-v2';
import type { CardPart } from './card-forms';
import { CreditCardFormV2 } from './credit-card-form-v2';
import { StoredPaymentSelectV2 } from './stored-payment-select-v2';

/** Takes a stored or a new card, and its billing address. Typed values are kept while a part is hidden, until a stored card is chosen. */
@Component({
  selector: 'app-card-section',
  imports: [BillingAddressFormV2, CreditCardFormV2, ErrorMessages, StoredPaymentSelectV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: '@container grid grid-cols-1 gap-3' },
  template: `
    <h3 class="sr-only">Credit Card</h3>
    <div class="grid grid-cols-1 items-start gap-3 @lg:grid-cols-2">
      @if (isSignedIn()) {
        <div [class]="choosesNew() ? '' : '@lg:col-span-2'" [attr.data-mistake]="expired().length || null">
          <shared-stored-payment-select-v2
            [class]="asksForCode() ? '@lg:grid-cols-[minmax(0,1fr)_12rem]' : ''"
            [acceptedPaymentOptions]="acceptedCardTypes()"
            [cvvControl]="code()"
            [selectedPayment]="storedCard()"
            [showCardApprovalMessage]="showCardApprovalMessage()"
            [showCvv]="asksForCode()"
            [storedPayments]="storedCards()"
            (selectedPaymentChange)="storedCardChange.emit($event ?? null)"
          />
          <app-error-messages [messages]="expired()" />
        </div>
      }
      <shared-credit-card-form-v2
        [class]="choosesNew() ? '@lg:contents' : '@lg:col-span-2'"
        [hidden]="!typesCard()"
        [acceptedPaymentOptions]="acceptedCardTypes()"
        [allowSave]="isSignedIn() && !storedCard()"
        [confirmSavedCard]="!!storedCard()"
        [continuesRow]="choosesNew()"
        [isHotelSelected]="isHotelSelected()"
        [parentForm]="parentForm()"
        [selectedStoredPayment]="storedCard()"
        [showCardForm]="typesCard()"
      />
    </div>
    @if (showBillingAddress()) {
      <div id="billing-address-container-v2" class="mt-2 grid grid-cols-1 gap-3">
        <h3 class="text-sm">Billing Address</h3>
        <shared-billing-address-form-v2 [parentForm]="parentForm()" />
      </div>
    }
  `,
})
export class CardSection {
  readonly parentForm = input.required<FormGroup>();
  /** The parts of the form that are in use. */
  readonly parts = input.required<readonly CardPart[]>();
  readonly isSignedIn = input(false);
  readonly storedCards = input<readonly StoredPayment[]>([]);
  readonly storedCard = input<StoredPayment | null>(null);
  /** The security code of the stored card. */
  readonly code = input.required<FormControl<string>>();
  readonly showCardApprovalMessage = input(false);
  readonly showBillingAddress = input(false);

  readonly storedCardChange = output<StoredPayment | null>();

  readonly billingAddress = viewChild(BillingAddressFormV2);

  private readonly expedia = inject(ExpediaService);
  private readonly isNewBooking = inject(PaymentService).isNewBooking;
  /** Only a hotel that is paid for together with the flight. */
  private readonly hotelRoom = computed(() => (this.isNewBooking() ? this.expedia.getSelectedHotelIfEnabled()?.selectedRoom : null));
  protected readonly isHotelSelected = computed(() => !!this.hotelRoom());
  /** Null accepts every card. That is also the case if the accepted cards can't be read: the hotel checks the card itself. */
  protected readonly acceptedCardTypes = toSignal<readonly CardType[] | null>(
    toObservable(this.hotelRoom).pipe(
      switchMap((room) => (room ? this.expedia.getPaymentOptions(room).pipe(catchError(() => of(null))) : of(null))),
    ),
    { initialValue: null },
  );

  protected readonly typesCard = computed(() => this.parts().includes('creditCardForm'));
  protected readonly usesStoredCard = computed(() => this.parts().includes('storedPaymentForm'));
  /** A member has chosen to add a card, and types it beside that choice. */
  protected readonly choosesNew = computed(() => this.isSignedIn() && this.typesCard() && !this.storedCard());
  protected readonly expired = computed(() =>
    this.usesStoredCard() && isExpired(this.storedCard()?.expiration)
      ? ['The saved payment selected has expired. Please select another method of payment.']
      : [],
  );
  /** The airline's own card needs no security code. */
  protected readonly asksForCode = computed(
    () => this.usesStoredCard() && !this.expired().length && this.storedCard()?.paymentMethodCode !== (CardType.Barclays as string),
  );
}
