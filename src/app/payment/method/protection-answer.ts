import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { FormControl, FormGroup } from '@angular/forms';
import { InsuranceSelectionEnum } from '../../core/model/forms/choice-rules';
import { TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import { PaymentService } from '../purchase/payment-service';

export type InsuranceForm = FormGroup<{ insuranceSelection: FormControl<InsuranceSelectionEnum> }>;

/** Checks the answer on trip protection when the traveller presses Pay, if the page asks for one. */
export function protectionAnswer(form: () => InsuranceForm | undefined) {
  const { isNewBooking } = inject(PaymentService);
  const isOffered = toSignal(inject(TcInsuranceService).insuranceIsAvailable$, { initialValue: false });

  const replace = (former: InsuranceSelectionEnum, next: InsuranceSelectionEnum) => {
    const answer = form()?.controls.insuranceSelection;
    if (answer?.value !== former) return false;
    answer.setValue(next);
    return true;
  };
  const decline = () => replace(InsuranceSelectionEnum.None, InsuranceSelectionEnum.No);

  let isDeclinedForWallet = false;
  /** No wallet can pay for trip protection, so the answer is no. With another method the traveller is asked again. */
  const followWallet = (isWallet: boolean) => {
    if (isWallet) isDeclinedForWallet = decline() || isDeclinedForWallet;
    else if (isDeclinedForWallet) {
      isDeclinedForWallet = false;
      replace(InsuranceSelectionEnum.No, InsuranceSelectionEnum.None);
    }
  };
  /** The first press asks for the missing answer. From then on, no answer means no. */
  const isOpen = () => {
    const asked = form();
    if (!asked || asked.disabled || asked.value.insuranceSelection !== InsuranceSelectionEnum.None) return false;
    if (!isNewBooking() || !isOffered()) return false;
    if (asked.dirty) {
      decline();
      return false;
    }
    asked.markAllAsTouched();
    asked.markAsDirty();
    return true;
  };
  return { followWallet, isOpen };
}
