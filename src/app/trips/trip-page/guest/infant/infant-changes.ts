import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { catchError, concat, EMPTY, from, last, map, of, switchMap, tap, throwError } from 'rxjs';
import { reportUnsettled } from '../../../../booking/free-commit/report-unsettled';
import { UnconfirmedChange } from '../../../../booking/free-commit/unconfirmed-change';
import { errorCodeOf, failureOf } from '../../../../core/api/failure';
import { AfterChange } from '../../../../core/booking/after-change';
import { BookingCommitService } from '../../../../core/booking/booking-commit-service';
import { BookingDataService, wholeBookingOf } from '../../../../core/booking/booking-data-service';
import { commitFailureOf, refuseDuplicate } from '../../../../core/booking/commit-failure';
import { changeMemo, PendingCommit } from '../../../../core/booking/pending-commit';
import type { InfantDetails, InfantEntry } from '../../../../core/guests/guest-writes';
import { PassengerService } from '../../../../core/guests/passenger-service';
import { ApiErrorCode } from '../../../../core/model/api-errors';
import type { Booking } from '../../../../core/model/booking/booking';
import { Flows } from '../../../../core/model/booking/booking-codes';
import { amountsDue } from '../../../../core/model/payment/uncharged-payments';
import { MobileModifyRoutes } from '../../../../core/navigation/routes';
import { findFlightInExitRow } from '../../../../core/seats/exit-rows';
import { ErrorService } from '../../../../platform/errors/error-service';
import { EditTrip } from '../../edit-trip';
import type { Ending } from '../../manage-trip-service';
import { ManageTripService } from '../../manage-trip-service';

/** Changes of the trip's lap infants. */
export interface InfantChangeRequest {
  addRequests: { passengerKey: string; passengerInfant: InfantDetails }[];
  modifyRequests: InfantEntry[];
  /** The keys of the guests who carry the infants. */
  removeRequests: string[];
}

/**
 * The outcome of a change. "summary": there is a payment or a refund, and the page for it has opened. "unknown": the traveller was told
 * that the outcome is unknown. "full": the flight has no room for another lap infant. "exitRow": the guest sits in an exit row, where
 * infants aren't allowed, and nothing was sent. "outdated": the trip has changed in the meantime, so its page says so and nothing was sent.
 */
export type InfantOutcome = 'saved' | 'summary' | 'unknown' | 'refused' | 'full' | 'exitRow' | 'outdated';

const NOT_SAVED = 'Unable to save changes at this time';

function outcomeOf(ending: Ending<InfantOutcome>): InfantOutcome {
  if (ending.is === 'done') return ending.value;
  if (ending.is === 'outdated') return 'outdated';
  return errorCodeOf(ending.failure) === ApiErrorCode.NoRoomForInfant ? 'full' : 'refused';
}

/** Adds, changes and removes the lap infants of the trip's guests. */
@Injectable()
export class InfantChanges {
  private readonly manage = inject(ManageTripService);
  private readonly passengers = inject(PassengerService);
  private readonly bookings = inject(BookingDataService);
  private readonly commits = inject(BookingCommitService);
  private readonly pending = inject(PendingCommit);
  private readonly afterChange = inject(AfterChange);
  private readonly unconfirmed = inject(UnconfirmedChange);
  private readonly navigation = inject(NavController);
  private readonly edit = inject(EditTrip);
  private readonly errors = inject(ErrorService);
  private wasRefused = false;
  /** Opens the seats of the flight on which the guest sits in an exit row. */
  changeSeat: () => void = () => undefined;

  /**
   * Emits the outcome. If the airline refuses, the traveller has been told. After a commit, the trip is reloaded. `shown` is the trip for
   * which the dialog was opened.
   */
  saveInfantChanges(
    { addRequests, modifyRequests, removeRequests }: InfantChangeRequest,
    shown = this.manage.trip(),
  ): Observable<InfantOutcome> {
    const writes = [
      ...this.addInfantsToBooking(addRequests),
      ...this.modifyExistingInfants(modifyRequests),
      ...this.removeInfantsFromBooking(removeRequests),
    ];
    if (!writes.length) return EMPTY;
    const work = (before: Booking, keep: () => void): Observable<InfantOutcome> =>
      this.sitsInExitRow(before, addRequests[0]?.passengerKey) ? of('exitRow') : this.send(writes, before, keep);
    return this.manage.act(work, NOT_SAVED, { shown }).pipe(
      map(outcomeOf),
      tap((outcome) => {
        this.wasRefused = outcome === 'refused' || outcome === 'full';
        if (outcome === 'saved' || outcome === 'unknown') this.manage.refreshBooking();
      }),
    );
  }

  /** After a refusal, the traveller can try again in the same dialog, so the trip is reloaded only when that has closed. */
  reloadAfterRefusal() {
    if (this.wasRefused) this.manage.refreshBooking();
    this.wasRefused = false;
  }

  /** Needs the session's booking, because the trip's page doesn't know the exit rows. */
  private sitsInExitRow(booking: Booking, passengerKey: string | undefined) {
    const flight = findFlightInExitRow(booking, passengerKey);
    if (flight) this.changeSeat = () => this.edit.editBookingSeats(flight.journeyKey, passengerKey, flight.segmentKey);
    return !!flight;
  }

  private send(writes: Observable<unknown>[], before: Booking, keep: () => void): Observable<InfantOutcome> {
    return concat(...writes).pipe(
      last(),
      switchMap(() => this.finish(before, keep)),
    );
  }

  /** Only sends the first request, because the airline accepts one infant at a time. */
  private addInfantsToBooking([first]: InfantChangeRequest['addRequests']): Observable<unknown>[] {
    return first ? [this.passengers.addInfantMutation(first.passengerInfant, first.passengerKey)] : [];
  }

  private modifyExistingInfants(requests: InfantChangeRequest['modifyRequests']): Observable<unknown>[] {
    return requests.length ? [this.passengers.passengerInfantsSetBatchGraph(requests)] : [];
  }

  private removeInfantsFromBooking([first]: InfantChangeRequest['removeRequests']): Observable<unknown>[] {
    return first ? [this.passengers.removeInfantMutation(first)] : [];
  }

  private finish(before: Booking, keep: () => void): Observable<InfantOutcome> {
    return this.bookings.getBookingFromState().pipe(
      map(wholeBookingOf),
      switchMap((booking) => {
        const { dollars, points } = amountsDue(booking, before);
        return dollars || points ? this.settle(booking, keep) : this.commit(before, booking, keep);
      }),
    );
  }

  private settle({ recordLocator }: Booking, keep: () => void): Observable<InfantOutcome> {
    const queryParams = { flow: Flows.ModifyBooking, recordLocator, lastName: this.manage.lastName() };
    return from(this.navigation.navigateForward(MobileModifyRoutes.Summary, { queryParams })).pipe(
      map((hasLed) => {
        if (!hasLed) throw failureOf({ message: 'The summary of the change did not open.' });
        keep();
        return 'summary' as const;
      }),
    );
  }

  private commit(before: Booking, changed: Booking, keep: () => void): Observable<InfantOutcome> {
    const remember = changeMemo('freeChange', before, NOT_SAVED);
    return this.commits.commitBookingAndWaitUntilProcessed([], { sendReferral: false, remember }).pipe(
      map(refuseDuplicate),
      map(({ booking }) => {
        if (booking) reportUnsettled(this.errors, booking);
        this.pending.forget();
        this.afterChange.follow(before, booking ?? changed);
        return 'saved' as const;
      }),
      catchError((failure: unknown) => {
        const meaning = commitFailureOf(failure);
        if (meaning === 'unknown') {
          keep();
          this.unconfirmed.leaveOpen();
          return of('unknown' as const);
        }
        this.pending.forget();
        // Errors about tokens are not shown by themselves during a commit. Without their code, the page shows its own message.
        return throwError(() => (meaning === 'refused' ? failure : failureOf({ message: 'A token was refused.' })));
      }),
    );
  }
}
