import { DIALOG_DATA } from '@angular/cdk/dialog';
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ExclamationTriangle } from '../../../ui/icons/exclamation-triangle';
import { InformationCircle } from '../../../ui/icons/information-circle';
import { Modal } from '../../../ui/modal/modal';
import { ModalIcon } from '../../../ui/modal/modal-icon';

/** The result of a price check, and what each button does. The actions close the dialog themselves. */
export interface HotelPriceCheckModalData {
  /** The price of the whole stay in dollars, now and when the room was chosen. Both are missing when it is sold out. */
  new_price?: number;
  old_price?: number;
  sold_out: boolean;
  hotel_name: string;
  /** Whether the traveller is about to pay. */
  checkout?: boolean;
  /** Keeps the room at its new price. */
  confirmPriceChange: () => void;
  /** Gives the room up to choose another hotel. */
  cancelPriceChange: () => void;
  /** Continues without a hotel. */
  cancelAndContinue: () => void;
}

/** The dialog's texts and buttons. The first button is the prominent one. An unchanged price has the text of a lower one, as agreed. */
function newsOf(data: HotelPriceCheckModalData) {
  const { new_price: price = 0, old_price: before = 0, checkout } = data;
  const otherHotel = { text: 'Choose a different hotel', run: data.cancelPriceChange };
  const noHotel = { text: `Remove hotel and checkout${checkout ? ' now' : ''}`, run: data.cancelAndContinue };
  if (data.sold_out) {
    return {
      title: 'This Room is No Longer Available',
      isBad: true,
      text: 'has just sold out.',
      reason: 'Hotel availability can change fast when rooms are in high demand.',
      buttons: [otherHotel, noHotel],
    };
  }
  if (price > before) {
    const confirm = { text: checkout ? 'Checkout now with new price' : 'Continue with new price', run: data.confirmPriceChange };
    return {
      title: 'Your Room Price Has Changed',
      isBad: true,
      text: 'is still available, but the price has recently increased.',
      reason: 'Hotel prices can change quickly based on demand and availability.',
      buttons: [confirm, otherHotel, noHotel],
    };
  }
  return {
    title: price < before ? 'Great News—This Room Now Costs Less' : 'Your Room Price Has Changed',
    isBad: false,
    text: "now has a lower price. We've updated your total with the lower price.",
    reason: '',
    buttons: [{ text: 'Continue', run: data.confirmPriceChange }],
  };
}

/** Tells the traveller that the chosen room's price has changed, or that it is sold out. A tap outside only closes the dialog. */
@Component({
  selector: 'shared-hotel-price-check-modal',
  imports: [ButtonsPrimary, CurrencyPipe, ExclamationTriangle, InformationCircle, Modal, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal [title]="news.title" [closeButton]="false">
      @if (news.isBad) {
        <shared-exclamation-triangle sharedModalIcon class="size-12! text-primary" />
      } @else {
        <shared-information-circle sharedModalIcon class="text-primary" />
      }
      <div class="grid gap-3">
        <p>The room you selected at {{ data.hotel_name }} {{ news.text }}</p>
        @if (news.reason) {
          <p>{{ news.reason }}</p>
        }
        @if (!data.sold_out) {
          <p>
            Previous Price: {{ data.old_price | currency }}<br />
            New Price: <b>{{ data.new_price | currency }}</b>
          </p>
        }
      </div>
      <div class="mt-6 grid gap-2">
        @for (button of news.buttons; track button.text) {
          <button type="button" sharedButtonsPrimary [isOutlined]="!$first" (click)="button.run()">{{ button.text }}</button>
        }
      </div>
    </shared-modal>
  `,
})
export class PriceCheckModal {
  protected readonly data = inject<HotelPriceCheckModalData>(DIALOG_DATA);
  protected readonly news = newsOf(this.data);
}
