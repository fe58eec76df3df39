/*
 * Lists the picks and asks for the final confirmation, then stays open to show progress and
 * failure. Its data holds signals instead of values for that reason: while the opener's request
 * runs, the list can shrink, the confirm button shows that it is loading, and an error line can
 * appear. Both buttons merely call back, so sending the request and closing the dialog are up to
 * the opener.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import type { Signal } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { ExclamationCircle } from '../../../ui/icons/exclamation-circle';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { ModalIcon } from '../../../ui/modal/modal-icon';
import type { SelectedBenefit } from '../selected-benefit';
import { BenefitRow } from './benefit-row';

export interface ReviewData {
  /** The benefits still to be confirmed. There are fewer of them once the airline has accepted some. */
  selectedBenefits: Signal<readonly SelectedBenefit[]>;
  /**
   * While true, the return button is disabled and the confirm button is in its loading state.
   */
  confirmingSelections: Signal<boolean>;
  /**
   * Shows a message that invites another try, so the opener keeps the dialog open and lowers this
   * again when a new attempt starts.
   */
  error: Signal<boolean>;
  /**
   * Can be called repeatedly, since confirming doesn't close the dialog. The opener has to ignore
   * calls during a running request.
   */
  onConfirmClicked: () => void;
  onCancelClicked: () => void;
}

/** Shows the picks once more before they become final. */
@Component({
  selector: 'shared-select-benefits-review-modal',
  imports: [BenefitRow, ButtonsLoading, ButtonsPrimary, ButtonsSecondary, ExclamationCircle, Modal, ModalAction, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal [title]="'Review and Confirm Your Tavry Select Benefit' + s()">
      <shared-exclamation-circle sharedModalIcon class="text-warning" />
      <p>You have selected the following benefit{{ s() }}:</p>
      <div class="my-4 grid gap-3">
        @for (benefit of data.selectedBenefits(); track benefit.id) {
          <app-benefit-row [benefit]="benefit" />
        }
      </div>
      <p class="text-sm">
        Please note <b class="font-semibold">you will not be able to change your benefit{{ s() }}</b> once you have pressed confirm.
      </p>
      <button
        type="button"
        sharedModalAction
        sharedButtonsPrimary
        [sharedButtonsLoading]="data.confirmingSelections()"
        (click)="data.onConfirmClicked()"
      >
        Confirm My Selection
      </button>
      <button
        type="button"
        sharedModalAction
        sharedButtonsSecondary
        [disabled]="data.confirmingSelections()"
        (click)="data.onCancelClicked()"
      >
        Return to Previous Page
      </button>
      <p sharedModalHelper class="mt-3 text-sm text-danger empty:hidden" role="alert">
        {{ data.error() ? 'An error occurred while confirming your selection. Please try again.' : '' }}
      </p>
    </shared-modal>
  `,
})
export class SelectBenefitsReviewModal {
  protected readonly data = inject<ReviewData>(DIALOG_DATA);
  /**
   * Follows the live list: with two picks the texts say "benefits", and once one of them has been
   * accepted they switch to "benefit".
   */
  protected readonly s = computed(() => (this.data.selectedBenefits().length > 1 ? 's' : ''));
}
