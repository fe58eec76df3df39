import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ModalController } from '../../ui/modal/modal-controller';
import { ModalLayout } from '../../ui/modal/modal-layout';
import { PaymentService } from '../purchase/payment-service';
import { ItemizedExtras } from './itemized-extras';
import { itemizedExtrasCtaText } from './itemized-extras-cta-text';

/** The result of the list when the traveller closes it to edit the extras. */
const EDIT = 'quickEdit';

/** A full-screen list of all extras on the trip. */
@Component({
  selector: 'booking-mobile-itemized-extras',
  imports: [ButtonsPrimary, ItemizedExtras, ModalLayout],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout>
      <h2 header-content class="mb-4 text-xl">Extras Cart</h2>
      <div body-content class="flex flex-col gap-3 px-4 pb-8">
        @if (changes().totalCount) {
          <shared-ui-itemized-extras [extrasChangesDetails]="changes()" />
        } @else {
          <p class="card">{{ isChange() ? 'No extras added or removed' : 'You have no extras yet' }}</p>
        }
        @if (!adjustingJourney()) {
          <button type="button" sharedButtonsPrimary class="mt-1" (click)="editExtras()">{{ buttonText() }}</button>
        }
      </div>
    </booking-mobile-modal-layout>
  `,
})
export class ItemizedExtrasModal {
  private readonly modals = inject(ModalController);
  private readonly payment = inject(PaymentService);

  readonly adjustingJourney = input(false, { transform: booleanAttribute });

  protected readonly changes = this.payment.extrasChangesDetails;
  /** The booked trip may have extras, which aren't listed. */
  protected readonly isChange = computed(() => !!this.payment.originalBooking());
  protected readonly buttonText = computed(() => itemizedExtrasCtaText(this.changes()));

  protected editExtras() {
    void this.modals.dismiss(EDIT);
  }
}
