import { inject, Injectable } from '@angular/core';
import type { AnalyticsService } from '../../platform/analytics/analytics-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';

/** The details that a traveller entered to complete an account. */
export interface AccountSetup {
  phone_added: boolean;
  ktn_added: boolean;
  age_range: '0to13' | '13to18' | 'over18';
  sms_optin: boolean;
  email_optin: boolean;
  sms_marketing_optin?: boolean;
}

/** Reports what travellers press, see and apply for. The folders next to this file report searches, purchases and check-ins. */
@Injectable({ providedIn: 'root' })
export class GoogleAnalyticsSendService implements AnalyticsService {
  private readonly analytics = inject(GoogleAnalyticsService);

  sendModalViewEvent(modalId: string) {
    this.analytics.pushTag({ event: 'modal_view', modal_id: modalId });
  }

  sendClickEvent(text: string, detail: string) {
    this.analytics.pushTag({ event: 'track_click', clicked_element: text, event_detail: detail });
  }

  /** For an application for the airline's credit card. */
  sendBarclaysApplicationEvent(applicationType: string, prescreenApproved: string, offerId: string, applicationStatus: string) {
    this.analytics.pushTag({
      event: 'barclays_application',
      application_type: applicationType,
      prescreen_approved: prescreenApproved,
      offer_ID: offerId,
      application_status: applicationStatus,
    });
  }

  sendAccountSetupCompletedEvent(setup: AccountSetup) {
    this.analytics.pushTag({ event: 'account_setup_completed', ...setup });
  }
}
