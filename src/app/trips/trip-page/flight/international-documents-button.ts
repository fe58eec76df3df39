import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { of, switchMap, takeUntil } from 'rxjs';
import { AdditionalDocumentsService } from '../../../check-in/requirements/additional-documents-service';
import { InternationalHubService } from '../../../check-in/travel-info/international-hub-service';
import { getLastLegKey } from '../../../core/flight-status/next-day-delays';
import { isJourneyInternational } from '../../../core/model/booking/booking-predicates';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { GlobeAltIcon } from '../../../ui/icons/globe-alt-icon';
import { lostTextOf } from '../../trip/lost-flights';
import type { LoadedTrip } from '../../trip/trip-service';
import { EditTrip } from '../edit-trip';
import { ManageTripService } from '../manage-trip-service';

const ADD_INTL = 'Add International Travel Info';
const COMPLETE_INTL = 'Complete International Travel Info';

/** Whether guests can enter their travel information from the trip's page. Once the check-in opens, they do so there. */
export function isToPrepareFor(trip: LoadedTrip, index: number, withPartners: boolean): boolean {
  const journey = trip.booking.journeys[index];
  if (!journey || trip.offlineView || lostTextOf(trip, index) || !isJourneyInternational(journey, withPartners)) return false;
  const hasLanded = !!trip.flightStatusResults[index]?.actualArrivalDateTimes[getLastLegKey(journey)];
  return !trip.eligibleForCheckIn[index] && !trip.hasBoardingPass[index] && !hasLanded;
}

/** Opens the travel information that guests still have to enter or acknowledge before an international flight. */
@Component({
  selector: 'shared-manage-trip-international-documents-button',
  imports: [ButtonsPrimary, GlobeAltIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block empty:hidden' },
  template: `
    @if (ctaText(); as text) {
      <button
        type="button"
        id="my-trips-international-documents-button"
        sharedButtonsPrimary
        class="w-full"
        [isOutlined]="isOutlined()"
        (click)="open()"
      >
        <shared-globe-alt-icon variant="mini" />{{ text }}
      </button>
    }
  `,
})
export class InternationalDocumentsButton {
  private readonly manage = inject(ManageTripService);
  private readonly edit = inject(EditTrip);
  private readonly hub = inject(InternationalHubService);
  private readonly documents = inject(AdditionalDocumentsService);

  readonly journeyIndex = input.required<number>();
  readonly isOutlined = input(false);

  private readonly withPartners = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.IATCI);
  /** The trip, or null if there is nothing to prepare. */
  private readonly prepared = computed(() => {
    const trip = this.manage.trip();
    if (!trip || !isToPrepareFor(trip, this.journeyIndex(), this.withPartners())) return null;
    const { booking } = trip;
    const query = { journeyKey: booking.journeys[this.journeyIndex()]!.journeyKey };
    return { booking, query, isMissing: this.hub.missingInternationalInfo(booking, query) };
  });
  /**
   * The destination's additional requirements only matter once the guests' information is complete. Reading them takes the trip into the
   * session, so it stops when the traveller leaves the page, because the session then belongs to another one.
   */
  private readonly hasOpenRequirements = toSignal(
    toObservable(this.prepared).pipe(
      switchMap((trip) =>
        trip && !trip.isMissing && !this.manage.isLeft()
          ? this.documents.hasOpenRequirements(trip.booking, trip.query).pipe(takeUntil(this.manage.left$))
          : of(false),
      ),
    ),
    { initialValue: false },
  );
  /** Null if there is nothing to do. */
  readonly ctaText = computed(() => {
    const trip = this.prepared();
    if (trip?.isMissing) return this.hub.hasAddedSomeInternationalInfo(trip.booking, trip.query) ? COMPLETE_INTL : ADD_INTL;
    return trip && this.hasOpenRequirements() ? COMPLETE_INTL : null;
  });

  protected open() {
    const { query, isMissing } = this.prepared()!;
    this.edit.leadOn(
      () => (isMissing ? this.hub.goToHub(query, 'my-trips') : this.hub.goToAdditionalDocuments(query, 'my-trips')),
      'Could not load booking at this time.',
    );
  }
}
