/*
 * Draws one row of a card list: the image, title, masked name and masked number of a card, or an
 * icon with "Add New Card" if there is none. The row only displays; choosing is left to the select
 * around it. Everything derives from the card input, so a new card object redraws the image, the
 * text and the expired mark together.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { StoredPayment } from '../../core/model/account';
import { isExpired } from '../../core/model/forms/card-expiry';
import { CardMaskPipe } from '../../core/model/forms/card-mask-pipe';
import { CardNameMaskPipe } from '../../core/model/forms/card-name-mask-pipe';
import { cardFaceOf } from './card-marks';

/** One of the traveller's cards in a list, or the row for a new one. */
@Component({
  selector: 'shared-stored-payment-option',
  imports: [CardMaskPipe, CardNameMaskPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-center gap-2.5 text-start' },
  template: `
    @if (storedPayment(); as card) {
      <img [class]="imageSize()" [src]="face().image" [alt]="face().title" />
      <!-- If there isn't enough room, the name is cut off: the digits identify the card. -->
      <span class="flex min-w-0 flex-1" [class.text-danger]="isExpired()">
        <span class="truncate">{{ face().title }} - {{ card.accountName | cardNameMask }}</span>
        <span class="flex-none whitespace-pre"
          >&nbsp;{{ card.accountNumber | cardMask }}
          @if (isExpired()) {
            <b class="font-semibold"> Expired</b>
          }
        </span>
      </span>
    } @else {
      <img alt="" [class]="imageSize()" [src]="smallIcon() ? '/assets/icons/CreditCardBlueV2.svg' : '/assets/icons/CreditCardBlue.svg'" />
      <span class="min-w-0 flex-1">Add New Card</span>
    }
    @if (showSelectedIcon()) {
      <img class="size-6 flex-none" src="/assets/icons/check-blue.svg" alt="" />
    }
  `,
})
export class StoredPaymentOption {
  /**
   * Null gives the row for a new card.
   */
  readonly storedPayment = input<StoredPayment | null>(null);
  readonly showSelectedIcon = input(false);
  /**
   * Also picks another icon file for the row of a new card.
   */
  readonly smallIcon = input(false);

  protected readonly face = computed(() => cardFaceOf(this.storedPayment()?.paymentMethodCode));
  /**
   * The template reads this and the title only when there is a card, and computed values are lazy,
   * so neither is worked out for the new card row.
   */
  protected readonly isExpired = computed(() => isExpired(this.storedPayment()?.expiration));
  /**
   * Both sizes have the same proportions: 8 by 5 and 12 by 7.5 are each 1.6 to 1. The flex-none
   * class keeps a long name from squeezing the image.
   */
  protected readonly imageSize = computed(() => `flex-none ${this.smallIcon() ? 'h-5 w-8' : 'h-7.5 w-12'}`);
}
