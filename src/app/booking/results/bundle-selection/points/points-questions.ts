/*
 * Turns two dialogs into promises of the traveller's answer. Each method builds the texts and
 * callbacks, opens its dialog with them and waits for the dialog to close. The callbacks close the
 * dialog with the answer as its result, which is what the promise resolves to. Nothing is changed
 * here, so the caller has to act on the answer.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { StoreService } from '../../../../core/state/store-service';
import { DialogService } from '../../../../ui/modal/dialog-service';
import type { ContinueToLoginData } from './continue-to-login-qp-modal';
import { ContinueToLoginQpModal } from './continue-to-login-qp-modal';
import type { InsufficientPointsData } from './insufficient-qp-modal';
import { InsufficientQpModal } from './insufficient-qp-modal';

/** How a traveller who can't pay with points yet wants to continue. */
export type PointsAnswer = 'log in' | 'dollars' | 'other flights' | undefined;

/** Explains why the traveller can't pay with points, and asks how to continue. */
@Injectable({ providedIn: 'root' })
export class PointsQuestions {
  private readonly dialogs = inject(DialogService);
  private readonly store = inject(StoreService);

  askToLogIn(): Promise<PointsAnswer> {
    const data: ContinueToLoginData = {
      title: 'Continue Using TavroPoints',
      subTitle: 'Please log in to book fares using TavroPoints or switch to view in dollars.',
      // Uses ref before its declaration below. That works because the callback only runs on a
      // click, when open has already returned.
      onLogIn: () => ref.close('log in'),
      onSwitchToDollars: () => ref.close('dollars'),
    };
    const ref = this.dialogs.open<PointsAnswer>(ContinueToLoginQpModal, { title: 'tavroPointsLoginModal', data });
    // Takes the first value that closed emits. An undefined answer means that the dialog was
    // closed without a choice.
    return firstValueFrom(ref.closed);
  }

  tellOfTooFewPoints(): Promise<PointsAnswer> {
    // Read once, when the question is asked, so an open dialog keeps the old balance. A balance of
    // 12500 becomes "12,500", which holds no characters that matter in the HTML text below.
    const balance = this.store.loyaltyPointsSubject.value.toLocaleString('en-US');
    const data: InsufficientPointsData = {
      title: 'TavroPoints Balance',
      subTitle: `Your balance of <b>${balance} TavroPoints</b> isn't enough for the flights you selected. You can search for a different option or switch to view in dollars.`,
      onSwitchToDollars: () => ref.close('dollars'),
      onCancel: () => ref.close('other flights'),
    };
    const ref = this.dialogs.open<PointsAnswer>(InsufficientQpModal, { title: 'insufficientTavroPointsModal', data });
    return firstValueFrom(ref.closed);
  }
}
