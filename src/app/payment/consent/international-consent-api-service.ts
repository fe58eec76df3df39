import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, map } from 'rxjs';
import { DOCUMENT_GUEST_CONSENT, GUEST_CONSENT } from '../../core/account/user-documents';
import { dataOf, failureOf } from '../../core/api/failure';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import { StoreService } from '../../core/state/store-service';

interface ConsentOnRecord {
  consentText?: string | null;
  consentGiven?: boolean | null;
  recordLocator?: string | null;
}

interface DocumentedConsent {
  documentGuestConsent?: { consent?: ConsentOnRecord | null; errorCode?: string | null; errorMessage?: string | null } | null;
}

const OPTIONS = { graphPath: true };

/** Reads from the airline whether a traveller has given consent, and records a new one. */
@Injectable({ providedIn: 'root' })
export class InternationalConsentApiService {
  private readonly api = inject(VexaApiService);
  private readonly store = inject(StoreService);

  getGuestConsent(customerNumber: string): Observable<boolean> {
    return this.api
      .graphQuery<{
        guestConsent?: { consentGiven?: boolean | null } | null;
      }>({ ...GUEST_CONSENT, variables: { customerNumber } }, VexaServiceName.UserService, OPTIONS)
      .pipe(map(({ data }) => !!data?.guestConsent?.consentGiven));
  }

  /** An error inside the answer fails like any other. */
  documentGuestConsent(consentText: string): Observable<ConsentOnRecord> {
    return defer(() => {
      const recordLocator = this.store.snapshot().booking?.recordLocator ?? '';
      const input = { consent: { consentText, consentGiven: true, recordLocator } };
      return this.api.graphMutation<DocumentedConsent>(
        { ...DOCUMENT_GUEST_CONSENT, variables: { input } },
        VexaServiceName.UserService,
        OPTIONS,
      );
    }).pipe(
      map((answer) => {
        const { consent, errorCode, errorMessage } = dataOf(answer).documentGuestConsent ?? {};
        if (!consent || errorCode) throw failureOf({ code: errorCode ?? undefined, message: errorMessage ?? undefined });
        return consent;
      }),
    );
  }
}
