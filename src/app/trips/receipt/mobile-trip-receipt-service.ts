/*
 * Replaces the way a receipt is printed, while the inherited methods still build its blocks. Both
 * overrides end in `print`, which turns the elements into one HTML string for the plugin. Neither
 * waits for the dialog, so callers don't learn how it ended.
 */
import { Injectable } from '@angular/core';
import type { Booking } from '../../core/model/booking/booking';
import type { StationInformationMap } from '../../core/model/resources';
import { failureMessage } from '../../platform/notifications/failure-message';
import { canPrint, HtmlPrinter } from './html-printer';
import type { TripReceiptData } from './receipt-lines';
import type { ReceiptSources } from './trip-receipt-service';
import { TripReceiptService } from './trip-receipt-service';

const JOB_NAME = 'Print Receipt \u2014 Manage Trip';

/** Prints with the phone's print dialog, or with the browser's on the web. */
@Injectable()
export class MobileTripReceiptService extends TripReceiptService {
  private readonly message = failureMessage();

  override printReceipt(sources: ReceiptSources) {
    this.print(this.receiptElements(sources));
  }

  override printReceiptFromApi(booking: Booking | null, stations: StationInformationMap, receipt: TripReceiptData) {
    this.print(this.receiptElementsFromApi(booking, stations, receipt));
  }

  private print(blocks: readonly HTMLElement[]) {
    // Checked first, because a failure of the plugin call is swallowed below and the traveller
    // would see nothing.
    if (!canPrint()) {
      this.message.tell("This phone can't print.");
      return;
    }
    // `outerHTML` keeps the inline styles and escapes the text within the elements.
    const body = blocks.map(({ outerHTML }) => outerHTML).join('');
    // Removes the browser's default margins of paragraphs, which the blocks don't set themselves.
    const style = '<style>p { margin-block-start: 0; margin-block-end: 0; }</style>';
    const html = `<!doctype html><html lang="en"><head><meta charset="utf-8">${style}</head><body>${body}</body></html>`;
    // The print dialog itself shows a failure.
    HtmlPrinter.print({ html, jobName: JOB_NAME }).catch(() => undefined);
  }
}
