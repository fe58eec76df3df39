import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { AlertIcon } from '../../ui/icons/alert-icon';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';
import { ModalIcon } from '../../ui/modal/modal-icon';

export interface RepricedFlight {
  repriceAmount: number;
  /** For example "DEN to LAS". */
  description: string;
}

/** Says that the price of a remaining flight changes without the cancelled one. Closes with "back" if the traveller changes their mind. */
@Component({
  selector: 'booking-mobile-cancel-reprice-modal',
  imports: [AlertIcon, ButtonsPrimary, ButtonsSecondary, CurrencyPipe, Modal, ModalAction, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Fare price change">
      <ui-alert-icon sharedModalIcon class="mx-auto" [width]="48" [height]="48" />
      <div class="flex flex-col gap-3">
        <p>
          Canceling a portion of your booking has changed your remaining {{ repriced.length > 1 ? 'fares' : 'fare' }}.
          @if (repriced.length > 1) {
            Your fares have changed:
          } @else {
            Your fare from {{ told(repriced[0]!) }} {{ abs(repriced[0]!.repriceAmount) | currency }}.
          }
        </p>
        @if (repriced.length > 1) {
          <ul class="list-disc pl-5">
            @for (flight of repriced; track $index) {
              <li>{{ told(flight) }} {{ abs(flight.repriceAmount) | currency }}</li>
            }
          </ul>
        }
        <p>Would you like to continue?</p>
      </div>
      <button type="button" sharedModalAction sharedButtonsPrimary (click)="dialog.close()">Continue</button>
      <button type="button" sharedModalAction sharedButtonsSecondary (click)="dialog.close('back')">Go Back</button>
    </shared-modal>
  `,
})
export class CancelRepriceModal {
  protected readonly repriced = inject<readonly RepricedFlight[]>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef<'back'>>(DialogRef);
  protected readonly abs = Math.abs;

  protected told({ description, repriceAmount }: RepricedFlight) {
    return `${description} has ${repriceAmount > 0 ? 'increased' : 'decreased'} by`;
  }
}
