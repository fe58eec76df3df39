import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, switchMap } from 'rxjs';
import { BookingInitService } from '../api/booking-init-service';
import { failureOf } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { NavApiService } from '../api/nav-api-service';
import type { GraphqlRequest } from '../api/vexa-api-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { ADD_PASSENGER_DETAILS, ADD_PAX, REMOVE_PAX, SET_PASSENGER } from '../booking/booking-documents';
import { BookingGateway, BY_SESSION, BY_SESSION_ON_GRAPH_PATH } from '../booking/booking-gateway';
import type { BookingOutcome } from '../booking/changed-booking';
import { bookingFromState, changedBooking, refuseErrors, storeBooking } from '../booking/changed-booking';
import {
  ADD_INFANT,
  ADD_PASSENGER_ADDRESS,
  REMOVE_INFANT,
  UPDATE_PASSENGER_ADDRESS,
  UPSERT_PASSENGER_ADDRESS,
} from '../booking/my-trips-documents';
import type { Booking, Passenger } from '../model/booking/booking';
import type { BookingFromState } from '../model/booking/booking-from-state';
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
type InfantOutcome = Outcome & { balanceDue?: number | null };

/** Writes guests, lap infants, contacts and addresses. Returned bookings go into the store, and refusals are errors. */
@Injectable({ providedIn: 'root' })
export class PassengerService {
  private readonly gateway = inject(BookingGateway);
  private readonly vexaApi = inject(VexaApiService);
  private readonly navApi = inject(NavApiService);
  private readonly store = inject(StoreService);
  private readonly session = inject(BookingInitService);

  /** Writes all guests and the booking's contact at once. */
  vexaPassengersSetBatchGraph(passengers: readonly AddPaxEntry[], isPublic = false) {
    return this.session.waitForToken().pipe(
      switchMap((navToken) => {
        const request = { ...ADD_PAX, variables: { input: { navToken, passengers } } };
        const options = { withAuth: !isPublic, isPublic };
        return this.vexaApi.graphMutation<{ addPax?: BookingOutcome | null }>(request, VexaServiceName.BookingService, options);
      }),
      storeBooking(this.store, ({ addPax }) => wholeBooking(addPax)),
    );
  }

  addPassengerDetails(details: PassengerDetails) {
    return this.gateway.mutate<{ addPassengerDetails?: Outcome | null }>(ADD_PASSENGER_DETAILS, details, BY_SESSION);
  }

  /** The answer contains the refunds. Nothing is final before the commit. */
  removePassengers(passengerKeys: readonly string[]) {
    type Removal = BookingOutcome & { refundsBreakdown?: { fullBreakdown?: unknown } | null };
    return this.gateway
      .mutate<{ removePaxV2?: Removal | null }>(REMOVE_PAX, { passengerKeys }, BY_SESSION_ON_GRAPH_PATH)
      .pipe(storeBooking(this.store, ({ removePaxV2 }) => changedBooking(removePaxV2)));
  }

  /** If the answer's `balanceDue` is above 0, it must still be paid. */
  addInfantMutation(passengerInfant: InfantDetails, passengerKey: string) {
    const input = { passengerInfant, passengerKey };
    return this.gateway.mutate<{ addInfant?: InfantOutcome | null }>(
      ADD_INFANT,
      input,
      BY_SESSION_ON_GRAPH_PATH,
      VexaServiceName.MyTripsService,
    );
  }

  /** If the answer's `balanceDue` is below 0, it is refunded. */
  removeInfantMutation(passengerKey: string) {
    return this.gateway.mutate<{ removeInfant?: InfantOutcome | null }>(
      REMOVE_INFANT,
      { passengerKey },
      BY_SESSION_ON_GRAPH_PATH,
      VexaServiceName.MyTripsService,
    );
  }

  addPassengerAddress(input: { passengerKey: string; recordLocator: string; addressDetails: AddressDetails }) {
    return this.writeAddress<{ addPassengerAddress?: Outcome | null }>(ADD_PASSENGER_ADDRESS, input);
  }

  updatePassengerAddress(input: { passengerKey: string; recordLocator: string; addressKey: string; addressDetails: AddressDetails }) {
    return this.writeAddress<{ updatePassengerAddress?: Outcome | null }>(UPDATE_PASSENGER_ADDRESS, input);
  }

  /** Creates or changes the address with the given status for each guest. */
  upsertPassengerAddress(input: { passengerKeys: string[]; recordLocator: string; addressDetails: AddressDetails }) {
    return this.writeAddress<{ upsertPassengerAddress?: Outcome | null }>(UPSERT_PASSENGER_ADDRESS, input);
  }

  /** Adds each infant to the guest with its `passengerKey`. */
  passengerInfantsSetBatchGraph(infants: readonly InfantEntry[]) {
    const { names, batchRequest, variables } = buildUpdateInfantsMutation(
      infants.map(({ passengerKey, ...request }) => ({ passengerKey, request })),
    );
    return this.navApi.graph<BookingFromState>({ name: 'updateInfants', query: batchRequest, variables }).pipe(
      storeBooking(this.store, bookingFromState),
      map((answer) => ({ ...answer, data: { addInfant: infantsOf(answer, names), bookingFromState: answer.data?.bookingFromState } })),
    );
  }

  removeInfantsBatchGraph(passengerKeys: readonly string[]) {
    const { names, batchRequest, variables } = buildRemoveInfantsMutation(passengerKeys);
    return this.navApi.graph<BookingFromState>({ name: 'removeInfants', query: batchRequest, variables }).pipe(
      storeBooking(this.store, bookingFromState),
      map((answer) => ({ ...answer, data: { removeInfant: infantsOf(answer, names), bookingFromState: answer.data?.bookingFromState } })),
    );
  }

  setPassenger(passenger: Partial<Passenger>) {
    return this.gateway
      .mutate<{ setPassenger?: BookingOutcome | null }>(SET_PASSENGER, { passenger }, {})
      .pipe(storeBooking(this.store, ({ setPassenger }) => wholeBooking(setPassenger)));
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

  private writeAddress<T>(document: GraphqlRequest, input: object): Observable<GraphqlResult<T>> {
    return this.vexaApi
      .graphMutation<T>({ ...document, variables: { input } }, VexaServiceName.MyTripsService, BY_SESSION_ON_GRAPH_PATH)
      .pipe(refuseErrors());
  }

  private writeToSession(name: string, query: string, variables: object) {
    return this.navApi.graph<BookingFromState>({ name, query, variables }).pipe(storeBooking(this.store, bookingFromState));
  }
}

/** Without the booking, the answer doesn't show whether the guests were written. */
function wholeBooking(outcome: BookingOutcome | null | undefined): Booking {
  const booking = changedBooking(outcome);
  if (!booking) throw failureOf({ message: 'The answer holds no booking.' });
  return booking;
}

/** The answer to each numbered operation, or undefined if it failed. */
const infantsOf = ({ data }: GraphqlResult<object>, names: readonly string[]) => ({
  infant: names.map((name) => (data as Partial<Record<string, { infant?: unknown }>> | undefined)?.[name]?.infant),
});
