import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, map, tap } from 'rxjs';
import { ADD_PASSENGER_DETAILS, ADD_PAX, REMOVE_PAX, SET_PASSENGER } from '../api/booking-documents';
import { BookingInitService } from '../api/booking-init-service';
import { errorEntryOf } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import {
  ADD_INFANT,
  ADD_PASSENGER_ADDRESS,
  REMOVE_INFANT,
  UPDATE_PASSENGER_ADDRESS,
  UPSERT_PASSENGER_ADDRESS,
} from '../api/my-trips-documents';
import { NavApiService } from '../api/nav-api-service';
import type { GraphqlOptions, GraphqlRequest } from '../api/vexa-api-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import type { Booking, Passenger } from '../model/booking';
import { StoreService } from '../state/store-service';
import type { AddPaxEntry, AddressDetails, InfantDetails, InfantEntry, PassengerDetails } from './guest-writes';
import {
  ADD_CONTACT_MUTATION,
  buildRemoveInfantsMutation,
  buildUpdateInfantsMutation,
  PASSENGERS_SET_BATCH_MUTATION,
  UPDATE_CONTACT_MUTATION,
  UPDATE_PASSENGER_MUTATION,
} from './passenger-documents';

interface Outcome {
  errorCode?: string | null;
  errorMessage?: string | null;
}
type BookingOutcome = Outcome & { booking?: { fullBooking?: Booking | null } | null };
interface SessionBooking {
  bookingFromState?: { booking?: Booking | null } | null;
}
const PUBLIC: GraphqlOptions = { withAuth: false, isPublic: true, graphPath: true };

/** Writes guests, lap infants, contacts and addresses. What comes back as a booking becomes the store's. */
@Injectable({ providedIn: 'root' })
export class PassengerService {
  private readonly vexaApi = inject(VexaApiService);
  private readonly navApi = inject(NavApiService);
  private readonly store = inject(StoreService);
  private readonly session = inject(BookingInitService);

  /** Writes all guests and the booking's contact at once. */
  vexaPassengersSetBatchGraph(passengers: readonly AddPaxEntry[], isPublic = false) {
    return this.mutate<{ addPax?: BookingOutcome | null }>(
      ADD_PAX,
      VexaServiceName.BookingService,
      () => ({ navToken: this.session.navToken, passengers }),
      { withAuth: !isPublic, isPublic },
    ).pipe(tap((answer) => this.storeBookingOf(answer, answer.data?.addPax)));
  }

  addPassengerDetails(details: PassengerDetails) {
    return this.mutate<{ addPassengerDetails?: Outcome | null }>(
      ADD_PASSENGER_DETAILS,
      VexaServiceName.BookingService,
      () => ({ dotrezToken: this.session.navToken, ...details }),
      { withAuth: false, isPublic: true },
    );
  }

  /** The answer tells what is refunded; nothing is committed yet. */
  removePassengers(passengerKeys: readonly string[]) {
    return this.mutate<{ removePaxV2?: (BookingOutcome & { refundsBreakdown?: { fullBreakdown?: unknown } | null }) | null }>(
      REMOVE_PAX,
      VexaServiceName.BookingService,
      () => ({ dotrezToken: this.session.navToken, passengerKeys }),
      PUBLIC,
    ).pipe(tap((answer) => this.storeBookingOf(answer, answer.data?.removePaxV2, false)));
  }

  /** Above 0, the answer's `balanceDue` is still to be paid. */
  addInfantMutation(passengerInfant: InfantDetails, passengerKey: string) {
    return this.mutate<{ addInfant?: (Outcome & { balanceDue?: number | null }) | null }>(
      ADD_INFANT,
      VexaServiceName.MyTripsService,
      () => ({ dotrezToken: this.session.navToken, passengerInfant, passengerKey }),
      PUBLIC,
    );
  }

  /** Below 0, the answer's `balanceDue` is refunded. */
  removeInfantMutation(passengerKey: string) {
    return this.mutate<{ removeInfant?: (Outcome & { balanceDue?: number | null }) | null }>(
      REMOVE_INFANT,
      VexaServiceName.MyTripsService,
      () => ({ dotrezToken: this.session.navToken, passengerKey }),
      PUBLIC,
    );
  }

  addPassengerAddress(input: { passengerKey: string; recordLocator: string; addressDetails: AddressDetails }) {
    return this.mutate<{ addPassengerAddress?: Outcome | null }>(
      ADD_PASSENGER_ADDRESS,
      VexaServiceName.MyTripsService,
      () => input,
      PUBLIC,
    );
  }

  updatePassengerAddress(input: { passengerKey: string; recordLocator: string; addressKey: string; addressDetails: AddressDetails }) {
    return this.mutate<{ updatePassengerAddress?: Outcome | null }>(
      UPDATE_PASSENGER_ADDRESS,
      VexaServiceName.MyTripsService,
      () => input,
      PUBLIC,
    );
  }

  /** Creates or changes the address of that status for each of the guests. */
  upsertPassengerAddress(input: { passengerKeys: string[]; recordLocator: string; addressDetails: AddressDetails }) {
    return this.mutate<{ upsertPassengerAddress?: Outcome | null }>(
      UPSERT_PASSENGER_ADDRESS,
      VexaServiceName.MyTripsService,
      () => input,
      PUBLIC,
    );
  }

  /** Puts infants on the laps of the guests that they name. */
  passengerInfantsSetBatchGraph(infants: readonly InfantEntry[]) {
    const { names, batchRequest, variables } = buildUpdateInfantsMutation(
      infants.map(({ passengerKey, ...request }) => ({ passengerKey, request })),
    );
    return this.navApi.graph<SessionBooking>({ name: 'updateInfants', query: batchRequest, variables }).pipe(
      tap((answer) => this.storeSessionBooking(answer)),
      map((answer) => ({ ...answer, data: { addInfant: infantsOf(answer, names), bookingFromState: answer.data?.bookingFromState } })),
    );
  }

  removeInfantsBatchGraph(passengerKeys: readonly string[]) {
    const { names, batchRequest, variables } = buildRemoveInfantsMutation(passengerKeys);
    return this.navApi.graph<SessionBooking>({ name: 'removeInfants', query: batchRequest, variables }).pipe(
      tap((answer) => this.storeSessionBooking(answer)),
      map((answer) => ({ ...answer, data: { removeInfant: infantsOf(answer, names), bookingFromState: answer.data?.bookingFromState } })),
    );
  }

  setPassenger(passenger: Partial<Passenger>) {
    return this.mutate<{ setPassenger?: BookingOutcome | null }>(SET_PASSENGER, VexaServiceName.BookingService, () => ({
      dotrezToken: this.session.navToken,
      passenger,
    })).pipe(tap((answer) => this.storeBookingOf(answer, answer.data?.setPassenger)));
  }

  passengersSetBatchGraph(requests: readonly object[]) {
    return this.writeToSession('passengersSetBatch', PASSENGERS_SET_BATCH_MUTATION, { requests });
  }

  updatePassengerGraph(request: object, passengerKey: string) {
    return this.writeToSession('updatePassenger', UPDATE_PASSENGER_MUTATION, { request, passengerKey });
  }

  addContactGraph(request: object) {
    return this.writeToSession('addContact', ADD_CONTACT_MUTATION, { request });
  }

  updateContactGraph(request: object, contactTypeCode: string) {
    return this.writeToSession('updateContact', UPDATE_CONTACT_MUTATION, { request, contactTypeCode });
  }

  private mutate<T>(
    document: Omit<GraphqlRequest, 'variables'>,
    service: VexaServiceName,
    input: () => object,
    options?: GraphqlOptions,
  ): Observable<GraphqlResult<T>> {
    // The session may have got a new token by the time the request is made.
    return defer(() => this.vexaApi.graphMutation<T>({ ...document, variables: { input: input() } }, service, options));
  }

  private writeToSession(name: string, query: string, variables: object) {
    return this.navApi.graph<SessionBooking>({ name, query, variables }).pipe(tap((answer) => this.storeSessionBooking(answer)));
  }

  /** A refusal without a code comes as an answer: it must not pass for done. */
  private storeBookingOf(answer: GraphqlResult<unknown>, outcome: BookingOutcome | null | undefined, isRequired = true) {
    const booking = outcome?.booking?.fullBooking;
    const message = answer.error ? errorEntryOf(answer).message : outcome?.errorMessage;
    if (message || answer.error || (isRequired && !booking)) throw new Error(message ?? 'The answer holds no booking.');
    if (booking) this.store.bookingSubject.next(booking);
  }

  private storeSessionBooking({ data, errors }: GraphqlResult<SessionBooking>) {
    const booking = data?.bookingFromState?.booking;
    if (booking && !errors) this.store.bookingSubject.next(booking);
  }
}

/** What each numbered operation answered; nothing where one failed. */
const infantsOf = ({ data }: GraphqlResult<object>, names: readonly string[]) => ({
  infant: names.map((name) => (data as Partial<Record<string, { infant?: unknown }>> | undefined)?.[name]?.infant),
});
