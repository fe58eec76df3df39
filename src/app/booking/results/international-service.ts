import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { AvailabilityJourney } from '../../core/model/flights/availability';
import { StoreService } from '../../core/state/store-service';
import { StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';

/** Whether one of the flights still needs a government's approval. */
export const isSubjectToGovtApproval = (journeys: readonly (AvailabilityJourney | undefined)[]) =>
  journeys.some((journey) => journey?.segments.some(({ legs }) => legs.some(({ legInfo }) => legInfo?.subjectToGovtApproval === true)));

/** Remembers, even after the app was closed, whether the booking needs the banner about a pending government approval. */
@Injectable({ providedIn: 'root' })
export class InternationalService {
  private readonly storage = inject(StorageService);

  /** Undefined until the stored value is loaded or a newer one is set. */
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
