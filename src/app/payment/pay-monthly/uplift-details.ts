import { afterNextRender, ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ModalController } from '../../ui/modal/modal-controller';
import { ModalLayout } from '../../ui/modal/modal-layout';
import { UpliftService } from './uplift-service';

/**
 * A dialog with the pay-monthly provider's steps. It closes with "uplift" once the traveller has a plan. The provider issues its card after
 * that.
 */
@Component({
  selector: 'booking-mobile-uplift-details',
  imports: [ButtonsPrimary, ModalLayout],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout (modalCancelled)="uplift.deselect('')">
      <h2 header-content class="mb-4 text-xl">Pay Monthly</h2>
      <div body-content class="px-4 pb-4">
        <div class="card"><div id="up-pay-monthly-container"></div></div>
      </div>
      <div footer-content class="p-4">
        <button
          sharedButtonsPrimary
          type="button"
          class="w-full"
          data-ga="confirm_pay_monthly"
          [disabled]="!uplift.tokenAvailable()"
          (click)="applyUpliftPayment()"
        >
          Confirm Booking
        </button>
      </div>
    </booking-mobile-modal-layout>
  `,
})
export class UpliftDetails {
  private readonly modals = inject(ModalController);
  protected readonly uplift = inject(UpliftService);

  constructor() {
    afterNextRender(() => this.uplift.select());
  }

  /** Leaves it to the payment handler to request the card, because nobody would receive it here. */
  protected applyUpliftPayment() {
    void this.modals.dismiss('uplift');
  }
}
