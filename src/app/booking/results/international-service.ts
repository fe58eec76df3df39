import { inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Availability } from '../../core/model/flights/availability';
import { journeysOf } from '../../core/model/flights/offered-journeys';
import { StoreService } from '../../core/state/store-service';
import { StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';

/** Whether a government has yet to approve one of the flights. */
export const isSubjectToGovtApproval = (availability: Availability | null | undefined) =>
  journeysOf(availability).some(({ segments }) =>
    segments.some(({ legs }) => legs.some(({ legInfo }) => legInfo?.subjectToGovtApproval === true)),
  );

/** Knows whether the booking in hand must say that a government has yet to approve it, also after the app was closed. */
@Injectable({ providedIn: 'root' })
export class InternationalService {
  private readonly storage = inject(StorageService);

  private readonly required = signal(false);
  readonly doesBookingRequireGovBanner = this.required.asReadonly();

  constructor() {
    this.storage.getItem(StorageKey.GovtApprovalRequired).subscribe((stored) => {
      if (stored === true) this.required.set(true);
    });
    inject(StoreService)
      .bookingReset$.pipe(takeUntilDestroyed())
      .subscribe(() => this.clearGovtApproval());
  }

  syncGovtApprovalFromAvailability(availability: Availability | null) {
    this.setGovtApprovalRequired(isSubjectToGovtApproval(availability));
  }

  setGovtApprovalRequired(isRequired: boolean) {
    if (isRequired === this.required()) return;
    this.required.set(isRequired);
    this.storage.setItem(StorageKey.GovtApprovalRequired, isRequired);
  }

  clearGovtApproval() {
    this.required.set(false);
    this.storage.removeItem(StorageKey.GovtApprovalRequired);
  }
}
