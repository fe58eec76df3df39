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

/** Asks the airline for a traveller's consent, and puts a new one on record. */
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

  /** A refusal inside the answer fails as any other does. */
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
