/*
 * Opens one of two dialogs, depending on the flow, and turns the way it was closed into a boolean.
 * Check-in gets the dialog with the checkbox, all other flows get a plain question. The callbacks
 * built in `ask` record the answer and close the dialog, and `ask` resumes once it is closed.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Flows } from '../../../core/model/booking/booking-codes';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { afterPaint } from '../../../ui/after-paint';
import type { ConfirmationData } from '../../../ui/modal/confirmation-modal';
import { ConfirmationModal } from '../../../ui/modal/confirmation-modal';
import { DialogService } from '../../../ui/modal/dialog-service';
import type { BagsModalData } from './bags-modal';
import { BagsModalComponent } from './bags-modal';

const DEFAULT_BAG_UPSELL_COPY = 'Save up to $40 per bag by purchasing now. Bag prices increase after your flight purchase.';

/** Asks travellers who have chosen no bags whether they are sure. */
@Injectable({ providedIn: 'root' })
export class NoBagsAlert {
  private readonly dialogs = inject(DialogService);
  private readonly flags = inject(FeatureFlagService);

  /** Returns whether the traveller wants to continue without bags. */
  async ask(flow: Flows): Promise<boolean> {
    await new Promise<void>(afterPaint);
    // Stays false unless `goOn` runs, so closing the dialog in another way counts as not
    // continuing.
    let isSure = false;
    const close = () => this.dialogs.closeAll();
    // Records the answer before closing, so that it is in place when the wait for `closed` ends.
    const goOn = () => {
      isSure = true;
      close();
    };
    // Both helpers take `close` first and `goOn` second. The two have the same type, so swapping
    // them would compile but reverse the answer.
    const dialog =
      flow === Flows.CheckIn
        ? this.dialogs.open(BagsModalComponent, { title: 'noBagsModal', data: this.acknowledgement(close, goOn) })
        : this.dialogs.open(ConfirmationModal, { title: 'noBagsModal', data: this.question(flow, close, goOn) });
    await firstValueFrom(dialog.closed);
    return isSure;
  }

  private acknowledgement(onCloseModal: () => void, onContinueWithoutBags: () => void): BagsModalData {
    return {
      title: 'There are no bags on your reservation',
      subText: 'I acknowledge I will be charged a higher rate at the airport for any bags not included on my reservation.',
      closeButton: true,
      onCloseModal,
      onContinueWithoutBags,
    };
  }

  /**
   * Confirming means wanting bags: "I Need Bags" runs `close` and `ask` returns false, while "I
   * Don't Need Bags" runs `goOn` and it returns true.
   */
  private question(flow: Flows, onConfirm: () => void, onCancel: () => void): ConfirmationData {
    // The flag can replace the text; any falsy value falls back to the default.
    if (flow === Flows.NewBooking) {
      return {
        title: 'Hold on!',
        text: this.flags.getFeatureFlagValueSync<string>(FeatureFlag.BoldBagCost) || DEFAULT_BAG_UPSELL_COPY,
        confirmText: 'I Need Bags',
        cancelText: "I Don't Need Bags",
        onConfirm,
        onCancel,
      };
    }
    return {
      title: 'Additional Bags',
      text:
        'You are permitted one personal item free of charge such as a backpack or purse. ' +
        'Would you like to add any carry-on or checked bags to your reservation before continuing?',
      confirmText: 'Yes, Add Bags',
      cancelText: 'Continue Without Bags',
      onConfirm,
      onCancel,
    };
  }
}
