/*
 * Builds the two requests for a trip's receipt: a plain read from the booking service, and a
 * GraphQL mutation that has the notifications service send an email.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { VexaApiService } from '../../../core/api/vexa-api-service';
import { VexaServiceName } from '../../../core/api/vexa-service-name';
import type { BookingRequest } from '../../../core/booking/booking-data-service';
import { refuseErrors } from '../../../core/booking/changed-booking';
import type { TripReceiptData } from '../../receipt/receipt-lines';

/**
 * Selects nothing but the error fields, so a successful answer carries no receipt.
 */
const ITIN_EMAIL_RECEIPT = {
  operationName: 'itinEmailReceipt',
  query: `
    mutation itinEmailReceipt($input: ItinEmailReceiptInput!) {
      itinEmailReceipt(input: $input) { errorCode errorMessage }
    }`,
};

/** Requests a trip's receipt from the gateway, for printing or by email. */
@Injectable({ providedIn: 'root' })
export class ReceiptRequests {
  private readonly api = inject(VexaApiService);

  /**
   * The locator is encoded so that it stays one segment of the path: "A/B" would become "A%2FB".
   * The last name goes along as a query parameter.
   */
  readReceipt({ recordLocator, lastName }: BookingRequest): Observable<{ data?: TripReceiptData | null }> {
    const path = `trip-receipts/${encodeURIComponent(recordLocator)}`;
    return this.api.getRequest(path, VexaServiceName.BookingService, { params: { lastName } });
  }

  emailItinerary(emailAddress: string, recordLocator: string): Observable<unknown> {
    const request = { ...ITIN_EMAIL_RECEIPT, variables: { input: { emailAddress, recordLocator } } };
    // Sends the mutation without the member's authentication, unlike a request that needs an
    // account.
    const forEverybody = { withAuth: false, isPublic: true, graphPath: true };
    return this.api.graphMutation(request, VexaServiceName.NotificationsService, forEverybody).pipe(refuseErrors());
  }
}
