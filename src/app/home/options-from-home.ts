import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom, of, switchMap } from 'rxjs';
import { SelfServeApiService } from '../core/booking/self-service/self-serve-api-service';
import { StoreService } from '../core/state/store-service';
import type { NextTripDisplayData } from '../flight-status/next-trip/next-trip-data';
import { sessionReady } from '../flight-status/session-ready';
import { lazily } from '../platform/loading/lazily';
import { SelfServeModalsService } from '../trips/changed-flight/self-serve-modals-service';
import { SelfServeService } from '../trips/changed-flight/self-serve-service';

/** Shows what the airline offers for the flights of the next trip that it has changed, including those that home doesn't show. */
@Injectable({ providedIn: 'root' })
export class OptionsFromHome {
  private readonly cases = inject(SelfServeApiService);
  private readonly trips = inject(SelfServeService);
  private readonly modals = inject(SelfServeModalsService);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);

  /** Resolves with false if the airline offers nothing any more. Opens nothing if the traveller has moved on in the meantime. */
  async show({ bookingKey, retrieveBookingRequest }: NextTripDisplayData): Promise<boolean> {
    const { url } = this.router;
    const infos$ = sessionReady(this.store).pipe(
      switchMap(() => this.cases.getBookingSelfServableInfo([bookingKey])),
      switchMap((cases) =>
        cases.get(bookingKey)?.selfServableChoices.length ? this.trips.readChangedTrips([retrieveBookingRequest], cases) : of(null),
      ),
    );
    // The dialog's script loads in the meantime, so that the dialog opens as soon as the trip is known.
    const [infos] = await Promise.all([firstValueFrom(infos$), lazily(() => import('../trips/changed-flight/changed-flight-modal'))]);
    if (!infos) return false;
    if (!infos.length) throw new Error('The changed trip could not be read.');
    if (this.router.url === url) this.modals.showChangedFlightOptions(infos, this.store.customerNumberSubject.value);
    return true;
  }
}
