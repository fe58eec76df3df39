import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, map, tap } from 'rxjs';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { errorCodeOf } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { NavApiService } from '../api/nav-api-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import type { Person, StoredPayment } from '../model/account';
import { PaymentMethodType } from '../model/wire-enums';
import { StoreService } from '../state/store-service';
import { DELETE_STORED_PAYMENT, EDIT_STORED_PAYMENT } from './person-documents';
import type { PersonReply } from './person-reader';
import { PersonReader } from './person-reader';
import { ADD_STORED_PAYMENT, CardTypeCode } from './stored-payment-documents';
import { writeWhileSignedIn } from './write-while-signed-in';

export type { PersonReply } from './person-reader';

/** A card to store, with its whole number. */
export type NewStoredPayment = Omit<StoredPayment, 'storedPaymentKey'>;

export interface StoredPaymentChange {
  personStoredPaymentKey: string;
  /** The reservation system's own change request; `json` contains the changed fields as text. */
  request: { json?: string };
}

/** The person after a change. If there are `errors` too, the change was refused. */
export type ChangedPersonReply = GraphqlResult<{ getPerson?: { person?: Person | null } | null }>;

interface AddedStoredPayment {
  addStoredPayment?: { storedPaymentResponse?: { person?: Person | null } | null; errorCode?: string | null } | null;
}

const memberOf = <T extends string>(codes: Record<string, T>, code: string | null | undefined) =>
  Object.values(codes).find((each) => each === code);

/** Loads the signed-in traveller's person from the reservation system, and manages the stored cards. */
@Injectable({ providedIn: 'root' })
export class PersonService {
  private readonly api = inject(VexaApiService);
  private readonly navApi = inject(NavApiService);
  private readonly store = inject(StoreService);
  private readonly reader = inject(PersonReader);
  private readonly analytics = inject(GoogleAnalyticsService);
  /** The last token seen. While a session is being renewed, a new card is still sent with this one, and the interceptor replaces it. */
  private dotrezToken = '';

  constructor() {
    this.store.token$.subscribe(({ token }) => (this.dotrezToken = token));
  }

  getCurrentPersonKey(): string {
    return this.store.snapshot().person?.personKey ?? '';
  }

  /** Reads the person again. Always emits one value: null if the traveller has no person, or if it could not be read. */
  getPerson(): Observable<PersonReply | null> {
    return this.reader.read();
  }

  /** Stores a card, and emits the person with it; null if the card was refused. */
  addStoredPayment(card: NewStoredPayment): Observable<Person | null> {
    return defer(() => {
      const payment = {
        accountName: card.accountName,
        accountNumber: card.accountNumber,
        default: card.default,
        expiration: card.expiration,
        paymentMethodCode: memberOf(CardTypeCode, card.paymentMethodCode),
        paymentMethodType: memberOf(PaymentMethodType, card.paymentMethodType),
      };
      const input = { dotrezToken: this.dotrezToken, personKey: this.getCurrentPersonKey(), payment };
      const request = { ...ADD_STORED_PAYMENT, variables: { input } };
      return this.api.graphMutation<AddedStoredPayment>(request, VexaServiceName.PCIPaymentService, { graphPath: true });
    }).pipe(
      this.reader.doubtWithoutAnswer(),
      // The failure may contain the card number; its code doesn't.
      tap({
        error: (failure) =>
          this.analytics.pushTag({
            event: 'tavro_error',
            error_type: 'save_payment_method_failed',
            error_details: errorCodeOf(failure),
          }),
      }),
      map(({ data }) => (!data?.addStoredPayment?.errorCode && data?.addStoredPayment?.storedPaymentResponse?.person) || null),
      writeWhileSignedIn(this.store, (person) => person && this.reader.keep(person)),
    );
  }

  editStoredPayment({ personStoredPaymentKey, request }: StoredPaymentChange): Observable<ChangedPersonReply> {
    return this.change('editStoredPayment', EDIT_STORED_PAYMENT, () => {
      return { request, personStoredPaymentKey, personKey: this.getCurrentPersonKey() };
    });
  }

  removeStoredPayment(storedPaymentKey: string, personKey?: string): Observable<ChangedPersonReply> {
    return this.change('removeStoredPayment', DELETE_STORED_PAYMENT, () => {
      return { personStoredPaymentKey: storedPaymentKey, personKey: personKey ?? this.getCurrentPersonKey() };
    });
  }

  private change(name: string, query: string, variables: () => object): Observable<ChangedPersonReply> {
    return defer(() => this.navApi.graph<{ getPerson?: { person?: Person | null } | null }>({ name, query, variables: variables() })).pipe(
      this.reader.doubtWithoutAnswer(),
      writeWhileSignedIn(this.store, ({ data, errors }) => {
        const person = data?.getPerson?.person;
        if (person && !errors) this.reader.keep(person);
      }),
    );
  }
}
