import { inject, Injectable } from '@angular/core';
import type { MonoTypeOperatorFunction, Observable } from 'rxjs';
import { catchError, defaultIfEmpty, defer, map, of, share, switchMap, take, tap, timeout } from 'rxjs';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { errorCodeOf, failureOf, isOutcomeUnknown } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { NavApiService } from '../api/nav-api-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import type { Person, StoredPayment } from '../model/account';
import { PaymentMethodType } from '../model/wire-enums';
import { StoreService } from '../state/store-service';
import { noteRead } from './note-read';
import { DELETE_STORED_PAYMENT, EDIT_STORED_PAYMENT, PERSON_KEY_QUERY, PERSON_QUERY } from './person-documents';
import { ADD_STORED_PAYMENT, CardTypeCode } from './stored-payment-documents';
import { writeWhileSignedIn } from './write-while-signed-in';

/** A card to store, with its whole number. */
export type NewStoredPayment = Omit<StoredPayment, 'storedPaymentKey'>;

export interface StoredPaymentChange {
  personStoredPaymentKey: string;
  /** The reservation system's own change request; `json` contains the changed fields as text. */
  request: { json?: string };
}

export type PersonReply = GraphqlResult<{ person?: Person | null }>;
/** The person after a change. If there are `errors` too, the change was refused. */
export type ChangedPersonReply = GraphqlResult<{ getPerson?: { person?: Person | null } | null }>;

interface AddedStoredPayment {
  addStoredPayment?: { storedPaymentResponse?: { person?: Person | null } | null; errorCode?: string | null } | null;
}

/** The longest wait for the user, whom only the session's upgrade brings. */
const PATIENCE_MILLIS = 5000;

const memberOf = <T extends string>(codes: Record<string, T>, code: string | null | undefined) =>
  Object.values(codes).find((each) => each === code);

/** Loads the signed-in traveller's person from the reservation system, and manages the stored cards. */
@Injectable({ providedIn: 'root' })
export class PersonService {
  private readonly api = inject(VexaApiService);
  private readonly navApi = inject(NavApiService);
  private readonly store = inject(StoreService);
  private readonly analytics = inject(GoogleAnalyticsService);
  /** The last token seen. While a session is being renewed, a new card is still sent with this one, which is then replaced. */
  private dotrezToken = '';
  /** One read for everybody who misses the person at the same time. */
  private readonly readAgain$ = defer(() => this.getPerson()).pipe(share());

  constructor() {
    this.store.token$.subscribe(({ token }) => (this.dotrezToken = token));
  }

  getCurrentPersonKey(): string {
    return this.store.snapshot().person?.personKey ?? '';
  }

  /**
   * Reads the person again. Always emits one value: null if the traveller has no person, or if it could not be read. In the second case the
   * store keeps the last person.
   */
  getPerson(): Observable<PersonReply | null> {
    return defer(() => {
      const { user } = this.store.snapshot();
      return (user?.pssId ? this.readPerson(user.pssId) : of(null)).pipe(
        catchError(() => of(null)),
        defaultIfEmpty(null),
        writeWhileSignedIn(this.store, (reply) => {
          if (!user) return;
          // A member with a key has a person, so a missing answer is a failure and not an empty account.
          const isKnown = !user.pssId || (!!reply && !reply.errors);
          if (isKnown) this.keep(reply?.data?.person ?? null);
          else noteRead(this.store, 'person', false);
        }),
      );
    });
  }

  /**
   * The person to whom cards, credits and addresses belong, read again if the last read failed. Null if the reservation system doesn't know
   * the traveller. Fails if no person could ever be read.
   */
  knownPerson(): Observable<Person | null> {
    return defer(() => {
      const { person } = this.store.snapshot();
      if (person && !this.isPersonStale) return of(person);
      return this.store.user$.pipe(
        take(1),
        timeout({ first: PATIENCE_MILLIS }),
        switchMap(({ pssId }) => (pssId && this.store.accountKnowledgeSubject.value.person !== 'known' ? this.readAgain$ : of(null))),
        map(() => {
          const { person: latest } = this.store.snapshot();
          if (!latest && this.isPersonStale) throw failureOf({ message: 'The person could not be read.' });
          return latest;
        }),
      );
    });
  }

  private get isPersonStale() {
    return this.store.accountKnowledgeSubject.value.person === 'failed';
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
      this.doubtWithoutAnswer(),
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
      writeWhileSignedIn(this.store, (person) => person && this.keep(person)),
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

  private readPerson(userKey: string): Observable<PersonReply | null> {
    const request = { name: 'personKey', query: PERSON_KEY_QUERY, variables: { userKey } };
    return this.navApi.graph<{ user?: { personKey?: string | null } | null }>(request).pipe(
      map(({ data }) => data?.user?.personKey),
      switchMap((personKey) =>
        personKey
          ? this.navApi.graph<{ person?: Person | null }>({ name: 'getPerson', query: PERSON_QUERY, variables: { personKey } })
          : of(null),
      ),
    );
  }

  private change(name: string, query: string, variables: () => object): Observable<ChangedPersonReply> {
    return defer(() => this.navApi.graph<{ getPerson?: { person?: Person | null } | null }>({ name, query, variables: variables() })).pipe(
      this.doubtWithoutAnswer(),
      writeWhileSignedIn(this.store, ({ data, errors }) => {
        const person = data?.getPerson?.person;
        if (person && !errors) this.keep(person);
      }),
    );
  }

  private keep(person: Person | null) {
    this.store.personSubject.next(person);
    noteRead(this.store, 'person', true);
  }

  /** A change whose answer was lost may have been made, so the person is read again before the next use. */
  private doubtWithoutAnswer<T>(): MonoTypeOperatorFunction<T> {
    return tap({
      error: (failure) => {
        if (isOutcomeUnknown(failure) && this.store.snapshot().authenticated) noteRead(this.store, 'person', false);
      },
    });
  }
}
