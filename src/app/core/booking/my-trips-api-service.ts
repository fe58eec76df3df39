/*
 * Turns each call into one GraphQL request to the my-trips service, by combining a document from
 * `my-trips-documents` with its variables and one of two sets of options. Requests for a member's
 * own trips use the login; the others leave it out and take the public path. `addBooking` also
 * checks the answer itself, whereas the other methods return what the API service gives them.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, tap } from 'rxjs';
import { dataOf, failureOf } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import type { GraphqlOptions } from '../api/vexa-api-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { StoreService } from '../state/store-service';
import type {
  AddBooking,
  LookupBooking,
  MyTrips,
  NextTrip,
  StandbyList,
  TavroTrips,
  TimaticBookingRequirements,
} from './my-trips-documents';
import {
  ADD_BOOKING,
  ADD_BOOKING_TO_LOYALTY_GUEST,
  ENROLL_ONE_TIME_TRAVEL_NOTIFICATION,
  LOOKUP_BOOKING,
  MY_TRIPS,
  NEXT_TRIP,
  STANDBY_LIST,
  TAVRO_TRIPS,
  TIMATIC_BOOKING_REQUIREMENTS,
} from './my-trips-documents';

const { MyTripsService: SERVICE } = VexaServiceName;

const FOR_MEMBERS: GraphqlOptions = { graphPath: true };
/**
 * The spec shows the effect: the path contains `/graph/public/`, and there is no authorization
 * header even if a member is signed in.
 */
const FOR_EVERYBODY: GraphqlOptions = { withAuth: false, isPublic: true, graphPath: true };

const LONGEST_RECORD_LOCATOR = 6;

/** Reads and changes trips through the gateway's my-trips service. Failures reach the caller. */
@Injectable({ providedIn: 'root' })
export class MyTripsApiService {
  private readonly api = inject(VexaApiService);
  private readonly store = inject(StoreService);

  /**
   * Adds a booking to the member's trips by its confirmation code or e-ticket number. Fails on every answer with errors, because the
   * gateway also refuses without a code.
   */
  addBooking(code: string): Observable<GraphqlResult<AddBooking>> {
    // Only the length decides: `ABC123` with six characters is a record locator, and a number with
    // 13 digits is a ticket.
    const isTicket = code.length > LONGEST_RECORD_LOCATOR;
    // One field has the code and the other is an explicit null, so exactly one of them identifies
    // the booking.
    const input = { eticketNumber: isTicket ? code : null, recordLocator: isTicket ? null : code };
    return this.api
      .graphMutation<AddBooking>({ ...ADD_BOOKING, variables: { input } }, SERVICE, { ...FOR_MEMBERS, hasOwnWords: true })
      .pipe(
        tap((reply) => {
          // An error thrown in `tap` becomes the failure of the observable. Even an empty list of
          // errors counts as a refusal, hence the fallback to an empty object.
          if (reply.errors) throw failureOf(reply.errors[0] ?? {});
          // The result is unused; the call is there to fail if the data contains an error code.
          dataOf(reply);
        }),
      );
  }

  getNextTrip(origin?: string, destination?: string, flightNumber?: string): Observable<GraphqlResult<NextTrip>> {
    // Waits for the subscription before reading the store, so each new subscription sends the
    // token that is current then.
    return defer(() => {
      const digitalApiToken = this.store.snapshot().token?.token ?? null;
      const variables = { origin, destination, flightNumber, digitalApiToken };
      return this.api.graphQuery<NextTrip>({ ...NEXT_TRIP, variables }, SERVICE, FOR_MEMBERS);
    });
  }

  getMyTrips(): Observable<GraphqlResult<MyTrips>> {
    return this.api.graphQuery(MY_TRIPS, SERVICE, FOR_MEMBERS);
  }

  getTavroTrips(): Observable<GraphqlResult<TavroTrips>> {
    return this.api.graphQuery(TAVRO_TRIPS, SERVICE, FOR_MEMBERS);
  }

  /** The guests waiting for a seat on a leg. */
  getStandbyList(legKey: string): Observable<GraphqlResult<StandbyList>> {
    return this.api.graphQuery({ ...STANDBY_LIST, variables: { legKey } }, SERVICE, FOR_EVERYBODY);
  }

  lookupBooking(pnr: string, lastName: string): Observable<GraphqlResult<LookupBooking>> {
    return this.api.graphQuery({ ...LOOKUP_BOOKING, variables: { pnr, lastName } }, SERVICE, FOR_EVERYBODY);
  }

  /**
   * Goes out without the login, so the input has to name the member by loyalty number.
   */
  linkLoyalGuestToBooking(loyaltyNumber: string, recordLocator: string): Observable<GraphqlResult<unknown>> {
    const variables = { input: { loyaltyNumber, recordLocator } };
    return this.api.graphMutation({ ...ADD_BOOKING_TO_LOYALTY_GUEST, variables }, SERVICE, FOR_EVERYBODY);
  }

  enrollOneTimeTravelNotification(input: object): Observable<GraphqlResult<unknown>> {
    return this.api.graphMutation({ ...ENROLL_ONE_TIME_TRAVEL_NOTIFICATION, variables: { input } }, SERVICE, FOR_EVERYBODY);
  }

  /** The travel documents that each guest needs for a journey. */
  getTimaticBookingRequirements(recordLocator: string, journeyKey: string): Observable<GraphqlResult<TimaticBookingRequirements>> {
    // The query declares both as required, because the answer is for one journey of one booking.
    const variables = { recordLocator, journeyKey };
    return this.api.graphQuery({ ...TIMATIC_BOOKING_REQUIREMENTS, variables }, SERVICE, FOR_EVERYBODY);
  }
}
