import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, filter, forkJoin, map, tap } from 'rxjs';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import type { ChangedFlightInfo } from '../../core/booking/self-service/changed-flight-info';
import type { SelfServableInfo } from '../../core/booking/self-service/self-servable-info';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { lazily } from '../../platform/loading/lazily';
import { isPageCovered } from '../../ui/modal/overlay-order';
import { SelfServeModalsService } from './self-serve-modals-service';
import { SelfServeService } from './self-serve-service';

/** A booking with a flight change that its guest has to decide about. */
export interface OpenCase {
  bookingKey: string;
  request: BookingRequest;
  info: SelfServableInfo;
}

const nameOf = ({ bookingKey, info }: OpenCase) => `${bookingKey} ${info.selfServableReason}`;

/** Opens the options for changed flights without being asked, once for each case while the app runs. */
@Injectable({ providedIn: 'root' })
export class ChangedTripsNotice {
  private readonly reader = inject(SelfServeService);
  private readonly modals = inject(SelfServeModalsService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);
  private readonly told = new Set<string>();

  /**
   * Opens the options once the flights' status is known. Doesn't open them if the caller has unsubscribed, the status can't be read or the
   * traveller is busy with something that covers the page, and tries again at the next call.
   */
  handleChangedTrips(openCases: readonly OpenCase[]): Observable<ChangedFlightInfo[]> {
    return defer(() => {
      const news = openCases.filter((each) => !this.told.has(nameOf(each)));
      if (!news.length) return EMPTY;
      const requests = news.map(({ request }) => request);
      return forkJoin([
        this.reader.readChangedTrips(requests, new Map(news.map(({ bookingKey, info }) => [bookingKey, info]))),
        // On a slow network the traveller may leave the page in the meantime. Nothing may cover the next one.
        lazily(() => import('./changed-flight-modal')),
      ]).pipe(
        map(([infos]) => infos),
        filter(() => !isPageCovered()),
        tap((infos) => {
          for (const each of news) this.told.add(nameOf(each));
          this.modals.showChangedFlightOptions(infos, this.store.customerNumberSubject.value);
        }),
        catchError((failure: unknown) => {
          this.errors.processError(failure);
          return EMPTY;
        }),
      );
    });
  }

  /** Called when the traveller reloads the trips, so that the options open again. */
  forget() {
    this.told.clear();
  }
}
