import { inject, Injectable } from '@angular/core';
import { catchError, EMPTY } from 'rxjs';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { BookingInitService } from '../api/booking-init-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { FeatureFlag } from '../model/feature-flag';
import { StoreService } from '../state/store-service';
import { SAVE_RESUMABLE_BOOKING } from './booking-documents';

/** Notes at the airline how far a signed-in traveller got with a new booking, so that it can be offered again. */
@Injectable({ providedIn: 'root' })
export class ResumableBookingService {
  private readonly vexaApi = inject(VexaApiService);
  private readonly flags = inject(FeatureFlagService);
  private readonly session = inject(BookingInitService);
  private readonly store = inject(StoreService);

  get isAvailable() {
    return this.flags.isEnabledSync(FeatureFlag.ResumableBooking) && this.store.snapshot().authenticated;
  }

  /** Nobody waits for it, and the traveller goes on without it. */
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
