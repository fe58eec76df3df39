/*
 * Shows a fixed promotion for car rental through the shared offer card. Only the click action and
 * the track label come from the parent.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { OfferCard } from './offer-card';
import { OFFER_IMAGE } from './offer-card';
import { SharedOfferCard } from './shared-offer-card';

/** A card that offers rental cars in general. */
@Component({
  selector: 'shared-rent-a-car-offer-card',
  imports: [SharedOfferCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `<shared-offer-card [offerCard]="offerCard()" />`,
})
export class RentACarOfferCard {
  readonly trackLabel = input('promocard_rentalcar');
  readonly rentCarAction = input.required<() => void>();

  /**
   * `OFFER_IMAGE` is spread first so that the image source set here wins. Calling
   * `rentCarAction()` reads the input and yields the parent's callback; it doesn't run it.
   */
  protected readonly offerCard = computed((): OfferCard => ({
    ...OFFER_IMAGE,
    imageSrc: '/assets/images/car-rental.svg',
    label: 'CAR RENTAL',
    title: 'Get some wheels',
    body: 'Discover low prices and incredible value with our car rentals. Book today to enjoy an adventure on the road.',
    ctaText: 'Browse Rentals',
    trackLabel: this.trackLabel(),
    action: this.rentCarAction(),
  }));
}
