import { inject } from '@angular/core';
import type { AddOn, Booking } from '../../core/model/booking/booking';
import { FeatureFlag } from '../../core/model/feature-flag';
import type { HotelBookingDetails } from '../../core/model/hotels/hotel-record';
import type { StationInformationMap } from '../../core/model/resources';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import type { FeeResource } from './booking-charges';
import { chargesOf, totalPaid } from './booking-charges';
import type { PaymentMethodResource } from './booking-transactions';
import { bookingTransactions } from './booking-transactions';
import {
  createBookingInfo,
  createBookingTransactions,
  createFlights,
  createFooter,
  createMainHeader,
  createPaymentSummary,
} from './receipt-blocks';
import type { TripReceiptData } from './receipt-lines';

/** The trip and everything sold with it, for a receipt that the app calculates. */
export interface ReceiptSources {
  booking: Booking | null;
  hotel?: HotelBookingDetails;
  car?: AddOn | null;
  stations: StationInformationMap;
  fees: readonly FeeResource[];
  paymentMethods: readonly PaymentMethodResource[];
}

/** Creates a trip's receipt. Printing depends on the device, so subclasses implement it. Provided by the pages that print. */
export abstract class TripReceiptService {
  private readonly flags = inject(FeatureFlagService);

  /** Prints a receipt that the app calculates. No page calls this, because the airline's own lines are printed. */
  abstract printReceipt(sources: ReceiptSources): void;
  /** Prints a receipt that the airline has calculated. */
  abstract printReceiptFromApi(booking: Booking | null, stations: StationInformationMap, receipt: TripReceiptData): void;

  receiptElements(sources: ReceiptSources): HTMLElement[] {
    const { booking, stations, hotel, paymentMethods } = sources;
    if (!booking) return [];
    const flags = {
      bundlePoints: this.flags.isEnabledSync(FeatureFlag.BundlePoints),
      infantTaxes: this.flags.isEnabledSync(FeatureFlag.InfantTaxes),
    };
    return [
      ...this.head(booking, stations),
      createPaymentSummary(chargesOf({ ...sources, booking }, flags), totalPaid(booking, hotel, flags)),
      createBookingTransactions(bookingTransactions(booking, hotel, paymentMethods)),
      createFooter(),
    ];
  }

  receiptElementsFromApi(booking: Booking | null, stations: StationInformationMap, receipt: TripReceiptData): HTMLElement[] {
    if (!booking) return [];
    const { paymentBreakdown, totalPaid: total, transactions } = receipt;
    return [
      ...this.head(booking, stations),
      createPaymentSummary(paymentBreakdown ?? [], total),
      ...(transactions?.length ? [createBookingTransactions(transactions)] : []),
      createFooter(),
    ];
  }

  private head(booking: Booking, stations: StationInformationMap) {
    return [createMainHeader(), createBookingInfo(booking), createFlights(booking, stations)];
  }
}
