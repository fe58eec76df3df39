import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UiCarIcon } from '../../travel-commerce/cars/booked/ui-car-icon';
import { HOTEL_SUPPORT_PHONE } from '../../travel-commerce/hotels/support-phones';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { HotelBedIcon } from '../../ui/icons/hotel-bed-icon';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';
import { ModalIcon } from '../../ui/modal/modal-icon';
import { CancelCarIcon } from './cancel-car-icon';

/** What the booking contains besides its flights. */
export type AffectedExtras = 'HOTEL_AND_CAR' | 'HOTEL_ONLY' | 'CAR_ONLY';

/** What only some callers say. */
export interface CancellationWords {
  /** The caller's own texts about the car. */
  title?: string;
  /** One entry for each paragraph. Only callers that change flights, rather than cancelling them, have a text of their own. */
  text?: readonly string[];
  /** Whether the car stays booked. */
  keepsCar?: boolean;
  /** Whether the traveller gives up a No Flex fare, and gets only a part of it back as a credit. */
  shouldRefundPartially?: boolean;
}

export interface FlightCancellationModalData extends CancellationWords {
  extras: AffectedExtras;
}

/** Explains what happens to the car and the hotel when flights are cancelled. It closes with `true` if the traveller continues. */
@Component({
  selector: 'shared-flight-cancellation-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, CancelCarIcon, HotelBedIcon, Modal, ModalAction, ModalIcon, UiCarIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @switch (data.extras) {
      @case ('CAR_ONLY') {
        <shared-modal [title]="data.title ?? 'Making changes will cancel your rental car.'">
          @if (data.keepsCar) {
            <shared-ui-car-icon sharedModalIcon width="40" height="40" color="var(--color-primary)" />
          } @else {
            <shared-cancel-car-icon sharedModalIcon class="text-primary" />
          }
          <div class="flex flex-col gap-3">
            @for (paragraph of data.text ?? ['Canceled rental cars are refunded to the original form of payment.']; track paragraph) {
              <p>{{ paragraph }}</p>
            }
            @if (data.shouldRefundPartially) {
              <p>{{ partialCredit }}</p>
            }
          </div>
          <button type="button" sharedModalAction sharedButtonsPrimary (click)="dialog.close(true)">Continue with Changes</button>
          <button type="button" sharedModalAction sharedButtonsSecondary (click)="dialog.close()">Nevermind</button>
        </shared-modal>
      }
      @case ('HOTEL_ONLY') {
        <shared-modal title="What about your hotel booking?">
          <shared-hotel-bed-icon sharedModalIcon class="text-primary" />
          <div class="flex flex-col gap-3">
            <p>
              Changing your flight booking won't adjust your hotel booking.<br />
              To change your hotel stay, call the hotel support team at <b class="whitespace-nowrap">{{ hotelSupportPhone }}</b> (available
              24/7).
            </p>
            @if (data.shouldRefundPartially) {
              <p>{{ partialCredit }}</p>
            }
            <p>{{ managedByPartners }}</p>
          </div>
          <button type="button" sharedModalAction sharedButtonsPrimary (click)="dialog.close(true)">Continue with Changes</button>
        </shared-modal>
      }
      @case ('HOTEL_AND_CAR') {
        <shared-modal title="What about your car rental and hotel booking?">
          <div class="flex flex-col gap-3 text-start">
            <h4 class="text-base">Car Rental</h4>
            <ul class="-mt-2 list-disc pl-5">
              @for (line of data.text ?? carGoes; track line) {
                <li>{{ line }}</li>
              }
              @if (data.shouldRefundPartially) {
                <li>{{ partialCredit }}</li>
              }
            </ul>
            <h4 class="text-base">Hotel Booking</h4>
            <ul class="-mt-2 list-disc pl-5">
              <li>Your hotel booking won't update with flight changes or cancellations.</li>
              <li>
                To change or cancel your hotel, call <b class="whitespace-nowrap">{{ hotelSupportPhone }}</b> (available 24/7).
              </li>
            </ul>
            <p>{{ managedByPartners }}</p>
          </div>
          <button type="button" sharedModalAction sharedButtonsPrimary (click)="dialog.close(true)">
            {{ data.text ? 'Continue with Changes' : 'Continue with Cancellation' }}
          </button>
        </shared-modal>
      }
    }
  `,
})
export class FlightCancellationModal {
  protected readonly data = inject<FlightCancellationModalData>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef<boolean>>(DialogRef);
  protected readonly hotelSupportPhone = HOTEL_SUPPORT_PHONE;
  protected readonly carGoes = [
    'Cancelling this flight will also cancel your car rental.',
    'Canceled rentals are refunded to your original form of payment.',
  ];
  protected readonly partialCredit =
    'A partial flight credit will be issued for the canceled No Flex Fare to use towards a future booking.';
  protected readonly managedByPartners = 'Hotels are managed by our partners and must be updated separately.';
}
