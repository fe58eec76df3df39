/*
 * Adds a preload link to the document's head for each picture, so that the browser fetches it
 * before a page shows it. The tabs page calls this after each navigation within the booking flow.
 * The service remembers what it has requested, so repeated calls add nothing.
 */
import { DOCUMENT, inject, Injectable } from '@angular/core';
import { FeatureFlag } from '../../core/model/feature-flag';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';

/** The pictures between the search and the payment, in the order in which the traveller sees them. */
const PICTURES = [
  '/assets/images/carry-on-with-dimensions.svg',
  '/assets/images/checked-bags-with-annotations.svg',
  '/assets/images/personal-item.svg',
  '/assets/images/bags-page-marketing.svg',
  '/assets/images/standard-seat.svg',
  '/assets/images/extra-legroom-seat.svg',
  '/assets/images/tavro-velmar-seat.svg',
  '/assets/images/qirer-seats.svg',
  '/assets/images/window-baggage-compartment.svg',
  '/assets/images/tavro-bday-candle.svg',
  '/assets/images/visa_card.svg',
  '/assets/images/master_card.svg',
  '/assets/images/amex_card.svg',
  '/assets/images/discover_card.svg',
  '/assets/images/barclays_card.svg',
  '/assets/images/Priority-Boarding.svg',
  '/assets/images/pet-in-cabin.svg',
  '/assets/images/refund.svg',
  '/assets/icons/Hotel-building.svg',
  '/assets/icons/Hotel-bed.svg',
  '/assets/icons/Hotel-sleeps.svg',
  '/assets/images/car-driving-through-mountains.svg',
];

/** Loads the pictures of the booking flow before they are needed. */
@Injectable({ providedIn: 'root' })
export class ImagePreloadService {
  private readonly document = inject(DOCUMENT);
  private readonly isEnabled = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.BookingFlowPerformance);
  private readonly requested = new Set<string>();

  /** Requests each picture once. */
  preload() {
    // Returns before anything is marked as requested, so a later call still requests the whole
    // list once the flag is on.
    if (!this.isEnabled()) return;
    for (const path of PICTURES.filter((each) => !this.requested.has(each))) {
      // Marked on request, not on arrival, so a picture that fails to load isn't requested again.
      this.requested.add(path);
      const attributes = { rel: 'preload', as: 'image', href: path, fetchPriority: 'auto' };
      // These are set as properties, hence the spelling `fetchPriority`. The link is complete
      // before it enters the document, where the browser acts on it.
      this.document.head.append(Object.assign(this.document.createElement('link'), attributes));
    }
  }
}
