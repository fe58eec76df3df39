/*
 * Offers to share a trip's itinerary and to print its receipt. Both buttons depend on
 * canRequestReceipt, and printing also on what the browser can do. The clicks go straight to
 * TripReceipts, which also reports whether printing is under way. With no button to show, the host
 * is empty and its empty:hidden class takes it out of the layout.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroShare } from '@ng-icons/heroicons/outline';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsTextLink } from '../../../ui/buttons/buttons-text-link';
import { TrackClick } from '../../../ui/track-click/track-click';
import { canPrint } from '../../receipt/html-printer';
import { ManageTripService } from '../manage-trip-service';
import { Printer } from './printer';
import { TripReceipts } from './trip-receipts';

/** The buttons that print or email a trip's receipt, if the airline has one. */
@Component({
  selector: 'app-receipt-actions',
  imports: [ButtonsLoading, ButtonsTextLink, NgIcon, Printer, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-wrap justify-center gap-x-8 empty:hidden' },
  template: `
    @if (canRequestReceipt()) {
      <button
        type="button"
        sharedButtonsTextLink
        size="medium"
        class="flex! min-h-11 items-center gap-2"
        sharedTrackClick="managetrip_share_itinerary"
        (click)="receipts.showShareItineraryReceipt()"
      >
        <ng-icon size="24" [svg]="share" />Share Itinerary
      </button>
      @if (canPrint) {
        <button
          type="button"
          sharedButtonsTextLink
          size="medium"
          class="relative flex! min-h-11 items-center gap-2"
          sharedTrackClick="managetrip_print_receipt"
          [sharedButtonsLoading]="receipts.isPrinting()"
          (click)="receipts.printReceipt()"
        >
          <shared-printer />Print Receipt
        </button>
      }
    }
  `,
})
export class ReceiptActions {
  protected readonly receipts = inject(TripReceipts);
  /**
   * The signal itself, not its value, so the buttons come and go as the trip changes.
   */
  protected readonly canRequestReceipt = inject(ManageTripService).canRequestReceipt;
  /**
   * Asked once, when the component is created. In the template this name is the result, not the
   * imported function.
   */
  protected readonly canPrint = canPrint();
  /**
   * A template can only reach members of its class, so the imported icon needs a field.
   */
  protected readonly share = heroShare;
}
