import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { GraphqlClient } from '../../core/api/graphql-client';
import { withOwnWords } from '../../core/api/own-words';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';

/** A guest's message to the airline, with the details for the reply. Missing details are empty strings. */
export interface GuestFormInput {
  recordLocator: string;
  name: string;
  customer: { email: string; phoneNumber: string };
  customerMessage: { category: string; textBody: string };
}

const GUEST_FORM = `
  mutation GuestForm($input: GuestFormInput!) { guestForm(input: $input) { errorCode errorMessage } }`;

/** Sends messages to the airline's guest support team. */
@Injectable({ providedIn: 'root' })
export class CustomerContactService {
  private readonly graphql = inject(GraphqlClient);
  private readonly analytics = inject(GoogleAnalyticsService);

  guestGETContact(input: GuestFormInput): Observable<unknown> {
    const url = `${this.graphql.endpoints.CustomerContactDb}/public/guest_form`;
    return this.graphql.send(url, GUEST_FORM, { input }, {}, undefined, withOwnWords());
  }

  sendContactEventToGoogleAnalytics(isByText: boolean, hasFailed = false) {
    this.analytics.pushTag({ event: 'contact_support', contact_method: isByText ? 'sms' : 'email', has_error: hasFailed });
  }
}
