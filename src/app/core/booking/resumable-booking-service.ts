import { inject, Injectable } from '@angular/core';
import { catchError, EMPTY } from 'rxjs';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { BookingInitService } from '../api/booking-init-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { FeatureFlag } from '../model/feature-flag';
import { StoreService } from '../state/store-service';
import { SAVE_RESUMABLE_BOOKING } from './booking-documents';

/** Saves a signed-in traveller's progress with a new booking at the airline, so that the booking can be offered again. */
@Injectable({ providedIn: 'root' })
export class ResumableBookingService {
  private readonly vexaApi = inject(VexaApiService);
  private readonly flags = inject(FeatureFlagService);
  private readonly session = inject(BookingInitService);
  private readonly store = inject(StoreService);

  get isAvailable() {
    return this.flags.isEnabledSync(FeatureFlag.ResumableBooking) && this.store.snapshot().authenticated;
  }

  /** Runs in the background and ignores failures. */
  saveProgress(lastStep: string, includedHotel = false) {
    const dotrezToken = this.session.navToken;
    if (!this.isAvailable || !dotrezToken) return;
    const variables = { input: { dotrezToken, lastStep, includedHotel } };
    this.vexaApi
      .graphMutation({ ...SAVE_RESUMABLE_BOOKING, variables }, VexaServiceName.BookingService)
      .pipe(catchError(() => EMPTY))
      .subscribe();
  }
}
