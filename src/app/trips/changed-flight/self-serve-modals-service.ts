import type { Type } from '@angular/core';
import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, defer, finalize, firstValueFrom, forkJoin, from, map, of, switchMap, tap, throwIfEmpty } from 'rxjs';
import { errorEntryOf } from '../../core/api/failure';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { newsOf, TRIP_CHANGED } from '../../core/booking/news-of';
import type { ChangedFlightInfo } from '../../core/booking/self-service/changed-flight-info';
import { NOT_ACCEPTED } from '../../core/booking/self-service/self-servable-info';
import { ApiErrorCode } from '../../core/model/api-errors';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { getJourneyDate } from '../../core/model/flights/journey-times';
import { MINUTE } from '../../core/model/time/time-lengths';
import { ErrorService } from '../../platform/errors/error-service';
import { lazily } from '../../platform/loading/lazily';
import { failureMessage } from '../../platform/notifications/failure-message';
import { carPriceOf } from '../../travel-commerce/cars/car-items';
import type { AcknowledgeChangesModalData } from './acknowledge-changes-modal';
import type { ChangedFlightModalData } from './changed-flight-modal';
import { cancelsCar, carOf, isSignificantChange } from './is-significant-change';
import { ResolutionHooks } from './resolution-hooks';
import type { ChangedFlightResult } from './resolution-options';

export const OPTIONS_NOT_SHOWN = 'Your options can’t be shown right now. Please try again.';

/** A few minutes more don't change what the traveller has decided. */
const TOLERATED_DELAY = 30 * MINUTE;

const ignore = () => undefined;
const loadAcceptance = () => lazily(() => import('../../core/booking/self-service/change-acceptance'));

/** Shows the options for a flight that the airline has changed, delayed or cancelled, and carries out the traveller's choice. */
@Injectable({ providedIn: 'root' })
export class SelfServeModalsService {
  private readonly message = failureMessage();
  private readonly errors = inject(ErrorService);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly bookings = inject(BookingDataService);
  private readonly page = inject(ResolutionHooks);
  private isOpen = false;

  /** Does nothing without a changed flight, or while the options are already open. */
  showChangedFlightOptions(changedFlightsInfo: readonly ChangedFlightInfo[], customerNumber: string | null) {
    if (this.isOpen || !changedFlightsInfo.length) return;
    this.isOpen = true;
    this.message.close();
    this.decide(changedFlightsInfo, customerNumber)
      .catch((failure: unknown) => {
        this.errors.processError(failure);
        this.message.tell(OPTIONS_NOT_SHOWN, { failure });
      })
      .finally(() => (this.isOpen = false));
  }

  /** Resolves with whether the change was accepted. */
  async openAcknowledgeChangesModal(info: ChangedFlightInfo, hasHotel = false): Promise<boolean> {
    const [{ AcknowledgeChangesModal }] = await Promise.all([lazily(() => import('./acknowledge-changes-modal')), loadAcceptance()]);
    const [car, autoCancelCar] = [carOf(info), cancelsCar(info)];
    const data: AcknowledgeChangesModalData = {
      autoCancelCar,
      carRentalPrice: carPriceOf(car),
      hasAddOns: !!car,
      hasHotel,
      selfServableReason: info.selfServableReason,
      handleAcceptChanges: () => (autoCancelCar ? this.handleAcknowledgeChangeWithCar(info) : this.handleAcknowledgeChange(info)),
    };
    return !!(await this.ask<boolean>(AcknowledgeChangesModal, 'acknowledgeChangesModal', data));
  }

  /**
   * Accepts the new times and shows the outcome. Fails if they weren't accepted. If the flights have changed again since the dialog was
   * opened, it closes without an acceptance, and the page reads them again.
   */
  handleAcknowledgeChange(info: ChangedFlightInfo): Observable<unknown> {
    return defer(() => {
      this.message.close();
      this.page.resolveStarted();
      return forkJoin([loadAcceptance(), this.bookings.readCommitted(info.retrieveBookingRequest), this.isPutOff(info)]);
    }).pipe(
      tap({ error: (failure) => this.message.tell(NOT_ACCEPTED, { failure }) }),
      switchMap(([{ ChangeAcceptance }, now, isPutOff]) => {
        const news = newsOf(info, now) || (isPutOff ? TRIP_CHANGED : '');
        if (!news) return this.injector.get(ChangeAcceptance).accept(info, info.selfServableReason!);
        this.message.tell(news);
        return of(true);
      }),
      finalize(() => this.page.resolveFinished()),
    );
  }

  /**
   * Cancels the rental car and opens the pages on which the traveller can choose another one. The new times are only accepted by the
   * payment there.
   */
  handleAcknowledgeChangeWithCar(info: ChangedFlightInfo): Observable<unknown> {
    return defer(() => {
      this.message.close();
      return from(lazily(() => import('./acknowledge-flow')));
    }).pipe(
      switchMap(({ AcknowledgeFlow }) => this.injector.get(AcknowledgeFlow).startAcknowledgeFlow(info)),
      throwIfEmpty(),
      catchError((failure: unknown) => {
        const { code, message = '' } = errorEntryOf(failure);
        if (code !== ApiErrorCode.BookingChanged) throw failure;
        // The dialog is about flights that have changed since, so it closes, and the page reads them again.
        this.message.tell(message);
        this.page.resolveFinished();
        return of(true);
      }),
      tap({
        error: (failure) => this.message.tell(NOT_ACCEPTED, { failure }),
      }),
    );
  }

  private async decide(changedFlightsInfo: readonly ChangedFlightInfo[], customerNumber: string | null): Promise<void> {
    const info = changedFlightsInfo[0]!;
    // Asks early, because the next dialog waits for the answer.
    const hasHotel = this.leavesHotelBehind(info).catch(() => false);
    const { ChangedFlightModal } = await lazily(() => import('./changed-flight-modal'));
    const data: ChangedFlightModalData = { changedFlightsInfo };
    const { url } = this.router;
    // Whatever comes next may take a while to load, and must not follow the traveller to another page.
    const hasLeft = () => this.router.url !== url;
    switch (await this.ask<ChangedFlightResult>(ChangedFlightModal, 'changedFlightModal', data)) {
      case 'acknowledgeChanges': {
        const leavesHotel = await hasHotel;
        if (hasLeft()) return;
        if (!(await this.openAcknowledgeChangesModal(info, leavesHotel))) await this.decide(changedFlightsInfo, customerNumber);
        break;
      }
      case 'partiallyFlown':
        this.resolvePartiallyFlown(info, customerNumber);
        break;
      case 'refundOptions':
      case 'credit': {
        const { ReimburseService } = await lazily(() => import('../reimburse/reimburse-service'));
        if (!hasLeft()) this.injector.get(ReimburseService).beginReimburse(info.retrieveBookingRequest);
      }
    }
  }

  /** Whether a flight now lands much later than the traveller was told. The booking itself doesn't contain a delay. */
  private isPutOff({ relevantFlightStatusResults: shown }: ChangedFlightInfo): Observable<boolean> {
    const landingOf = (status: FlightStatusResult) => Date.parse(getJourneyDate(false, status, status.journey));
    return from(lazily(() => import('../../core/flight-status/status-service'))).pipe(
      map(({ StatusService }) => this.injector.get(StatusService)),
      switchMap((statuses) => forkJoin(shown.map(({ journey }) => statuses.getTripInformationByJourney(journey)))),
      map((now) => now.some((status, i) => landingOf(status) - landingOf(shown[i]!) > TOLERATED_DELAY)),
      defaultIfEmpty(false),
    );
  }

  /** Whether the flights move to another day, while a hotel stays booked for the old one. */
  private async leavesHotelBehind(info: ChangedFlightInfo): Promise<boolean> {
    if (!isSignificantChange(info)) return false;
    const { FlightCancellationModalService } = await lazily(() => import('../warnings/flight-cancellation-modal-service'));
    return firstValueFrom(this.injector.get(FlightCancellationModalService).hasHotelReservation(info));
  }

  private resolvePartiallyFlown({ bookingKey }: ChangedFlightInfo, customerNumber: string | null) {
    this.page.resolveStarted();
    from(lazily(() => import('../../core/booking/self-service/self-serve-api-service')))
      .pipe(
        switchMap(({ SelfServeApiService }) =>
          this.injector.get(SelfServeApiService).resolvePartiallyFlown({ bookingKey, customerNumber: customerNumber ?? '' }),
        ),
        finalize(() => this.page.resolveFinished()),
      )
      // A failure doesn't matter to the guest, who has already asked for help and can't do anything about a case that stays open.
      .subscribe({ error: ignore });
  }

  private async ask<Result>(dialog: Type<unknown>, title: string, data: object): Promise<Result | undefined> {
    // Already loaded as part of the dialog.
    const { DialogService } = await import('../../ui/modal/dialog-service');
    return firstValueFrom(this.injector.get(DialogService).open<Result>(dialog, { title, data }).closed, { defaultValue: undefined });
  }
}
