/*
 * Offers two ways out of the dialog: adding a bag, which is possible at once, and continuing
 * without one, which is possible only while the checkbox is ticked. Texts and both actions come
 * from whoever opens the dialog, so this component only relays the choice. Its single piece of
 * state is the checkbox signal.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { CheckboxInput } from '../../../ui/checkbox/checkbox-input';
import { CheckedBagIconPlain } from '../../../ui/icons/checked-bag-icon-plain';
import { Modal } from '../../../ui/modal/modal';
import { ModalIcon } from '../../../ui/modal/modal-icon';

export interface BagsModalData {
  title: string;
  /** The statement that the traveller must acknowledge. */
  subText: string;
  /**
   * Leaving it out counts as false, because the template converts it with `!!`.
   */
  closeButton?: boolean;
  /** Both callbacks must close the dialog themselves. */
  onContinueWithoutBags: () => unknown;
  /**
   * Runs when the traveller presses "Add Bag", so it means going back to choose bags.
   */
  onCloseModal: () => unknown;
}

/** Makes travellers without bags acknowledge that bags cost more later. */
@Component({
  selector: 'shared-bags-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, CheckboxInput, CheckedBagIconPlain, Modal, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal mobileFullScreen="full" [title]="data.title" [closeButton]="!!data.closeButton">
      <shared-checked-bag-icon sharedModalIcon class="mx-auto size-12! text-primary" />
      <p>You are permitted one under-seat item such as a small backpack or purse.</p>
      <p class="mt-3">Larger items such as carry-ons and checked bags must be added prior to your flight.</p>
      <button type="button" sharedButtonsPrimary class="mt-6 w-full" (click)="data.onCloseModal()">Add Bag</button>
      <hr class="my-6 border-line" />
      <label class="kit-choice-label">
        <input type="checkbox" sharedCheckbox [checked]="isOptingOutOfBags()" (change)="toggleBagsOptOut()" />
        {{ data.subText }}
      </label>
      <button
        type="button"
        sharedButtonsSecondary
        class="mt-4 w-full"
        [disabled]="!isOptingOutOfBags()"
        (click)="data.onContinueWithoutBags()"
      >
        Continue Without Bags
      </button>
    </shared-modal>
  `,
})
export class BagsModalComponent {
  /**
   * The type argument isn't checked against what the opener passes, so both must keep to the
   * interface.
   */
  protected readonly data = inject<BagsModalData>(DIALOG_DATA);

  protected readonly isOptingOutOfBags = signal(false);

  /**
   * Flips the signal instead of reading the input. The two agree because both start unticked and
   * every change event flips once.
   */
  protected toggleBagsOptOut() {
    this.isOptingOutOfBags.update((isOptingOut) => !isOptingOut);
  }
}
