import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import type { StoredPayment } from '../../core/model/account';
import { cardExpirationValidators } from '../../core/model/forms/card-expiry';
import { cardNumberMask, expirationMask } from '../../core/model/forms/card-masks';
import { CARD_NAME_VALIDATORS, displayCardName } from '../../core/model/forms/card-name';
import { creditCard } from '../../core/model/forms/card-rules';
import { setRules } from '../../payment/card/set-rules';
import { failureMessage } from '../../platform/notifications/failure-message';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { CheckboxInput } from '../../ui/checkbox/checkbox-input';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { TextInput } from '../../ui/form-field/text-input';
import { Modal } from '../../ui/modal/modal';
import { OOPS, savesOneByOne } from '../../ui/saving';
import { StillWhile } from '../../ui/still-while';
import { TrackClick } from '../../ui/track-click/track-click';
import { isReadyToSave } from '../form-state';
import { RemoveFooter } from '../remove-footer';
import { maskedNumber, typedMonth } from './card-change';
import { getCardTitle } from './card-names';
import { WalletChanges } from './wallet-changes';

const NUMBER_RULES = [Validators.required, creditCard];
const SAVED = 'Payment Details Saved!';

/** Adds a card or changes a saved one. */
@Component({
  selector: 'shared-saved-payment-dialog',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ButtonsSecondary,
    CheckboxInput,
    FieldLabel,
    FormField,
    MaskitoDirective,
    Modal,
    ReactiveFormsModule,
    RemoveFooter,
    StillWhile,
    TextInput,
    TrackClick,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './saved-payment-dialog.html',
})
export class SavedPaymentDialog {
  private readonly dialog = inject<DialogRef>(DialogRef);
  private readonly changes = inject(WalletChanges);
  /** Outlives this dialog. */
  private readonly leftover = failureMessage();
  /** The card to change; undefined for a new one. */
  protected readonly existingCard = inject<{ existingCard?: StoredPayment }>(DIALOG_DATA).existingCard;

  protected readonly form = inject(NonNullableFormBuilder).group({
    name: ['', CARD_NAME_VALIDATORS],
    cardNumber: ['', NUMBER_RULES],
    expirationDate: ['', cardExpirationValidators()],
    default: false,
  });
  protected readonly isReady = isReadyToSave(this.form);
  protected readonly saving = savesOneByOne();

  protected readonly title = getCardTitle(this.existingCard?.paymentMethodCode);
  protected readonly lastDigits = this.existingCard?.accountNumber?.slice(-4);
  protected readonly nameErrors = { pattern: 'Invalid card holder name' };
  protected readonly numberMask = cardNumberMask();
  protected readonly expirationMask = expirationMask;

  constructor() {
    const card = this.existingCard;
    if (!card) return;
    this.form.setValue({
      name: displayCardName(card.accountName),
      cardNumber: maskedNumber(card),
      expirationDate: typedMonth(card.expiration),
      default: !!card.default,
    });
    setRules(this.form.controls.cardNumber, []);
    // Shows at once if the card has expired.
    this.form.controls.expirationDate.markAsTouched();
  }

  /** The masked number can't be edited, so the field is cleared for a complete new one. */
  protected cardNumberFocused() {
    const { cardNumber } = this.form.controls;
    if (!this.existingCard || cardNumber.dirty) return;
    cardNumber.setValue('');
    setRules(cardNumber, NUMBER_RULES);
  }

  protected cardNumberBlurred() {
    const { cardNumber } = this.form.controls;
    if (!this.existingCard || cardNumber.value) return;
    setRules(cardNumber, []);
    cardNumber.reset(maskedNumber(this.existingCard));
  }

  protected submitChanges() {
    if (this.form.invalid) return this.form.markAllAsTouched();
    const fields = this.form.getRawValue();
    if (!this.existingCard) return this.saving.run(this.changes.add(fields), { saved: SAVED, done: () => this.dialog.close() });
    this.saving.run(this.changes.change(this.existingCard, fields), {
      saved: (isOldGone) => (isOldGone ? SAVED : null),
      done: (isOldGone) => {
        this.dialog.close();
        // The new card is saved, but the old one could not be removed.
        if (!isOldGone) this.leftover.tell(OOPS, { timeout: 6000 });
      },
    });
  }

  protected removeCard() {
    this.saving.run(this.changes.remove(this.existingCard!), { saved: 'Payment Method Removed!', done: () => this.dialog.close() });
  }

  protected cancel() {
    this.dialog.close();
  }
}
