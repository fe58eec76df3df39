/*
 * Congratulates the member on the accepted benefits and offers a next step. Unlike the review, it
 * gets plain values and works out its texts once at construction, because the outcome is settled
 * by the time it opens. The count of remaining choices decides whether the primary button invites
 * another choice or a look at the benefits, and the opener's callback has to lead to the matching
 * page.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { Gift } from '../../../ui/icons/gift';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { ModalIcon } from '../../../ui/modal/modal-icon';
import { benefitSentence } from '../benefit-names';
import type { SelectedBenefit } from '../selected-benefit';

export interface SuccessData {
  /**
   * Read during construction, so the list must be complete before the dialog opens. Later
   * additions wouldn't change the texts.
   */
  selectedBenefits: readonly SelectedBenefit[];
  /** The number of choices still to be made. */
  remainingBenefitCount: number;
  /**
   * The destination must agree with the button's label, which depends on whether
   * remainingBenefitCount is above 0.
   */
  onPrimaryClicked: () => void;
  onSecondaryClicked: () => void;
}

/** Says that the member now has the chosen benefits. */
@Component({
  selector: 'shared-select-benefits-success-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, Gift, Modal, ModalAction, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal [title]="title">
      <shared-gift sharedModalIcon class="text-primary" />
      <p>{{ sentence }}</p>
      <p class="mt-3 text-sm text-muted">Book a flight to use your benefit{{ s }} or learn more on your Rewards Dashboard.</p>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="data.onPrimaryClicked()">
        {{ data.remainingBenefitCount > 0 ? 'Choose My Next Benefit' : 'View My Benefits' }}
      </button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="data.onSecondaryClicked()">Book a Flight</button>
    </shared-modal>
  `,
})
export class SelectBenefitsSuccessModal {
  protected readonly data = inject<SuccessData>(DIALOG_DATA);
  /**
   * Must stay above title, which reads it while the fields are initialized in order. Two benefits
   * give "Benefits have been added", one gives "Benefit has been added".
   */
  protected readonly s = this.data.selectedBenefits.length > 1 ? 's' : '';
  protected readonly title = `Nicely done! Your Tavry Select Benefit${this.s ? 's have' : ' has'} been added to your account.`;
  protected readonly sentence = benefitSentence(this.data.selectedBenefits);
}
