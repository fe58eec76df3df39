import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { AvailabilityJourney } from '../../core/model/flights/availability';
import { StoreService } from '../../core/state/store-service';
import { StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';

/** Whether a government has yet to approve one of the flights. */
export const isSubjectToGovtApproval = (journeys: readonly (AvailabilityJourney | undefined)[]) =>
  journeys.some((journey) => journey?.segments.some(({ legs }) => legs.some(({ legInfo }) => legInfo?.subjectToGovtApproval === true)));

/** Knows whether the booking in hand must say that a government has yet to approve it, also after the app was closed. */
@Injectable({ providedIn: 'root' })
export class InternationalService {
  private readonly storage = inject(StorageService);

  /** Nothing until the device has told, or something newer is known. */
  private readonly required = signal<boolean | undefined>(undefined);
  readonly doesBookingRequireGovBanner = computed(() => !!this.required());

  constructor() {
    this.storage.getItem(StorageKey.GovtApprovalRequired).subscribe((stored) => this.required.update((known) => known ?? stored === true));
    inject(StoreService)
      .bookingReset$.pipe(takeUntilDestroyed())
      .subscribe(() => this.clearGovtApproval());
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
