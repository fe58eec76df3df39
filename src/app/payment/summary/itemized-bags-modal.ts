import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ModalLayout } from '../../ui/modal/modal-layout';
import { buildBagsByFlight } from './bags-by-flight';
import { ItemizedBags } from './itemized-bags';
import { JourneyChoice } from './journey-choice';
import { JourneyInView } from './journey-in-view';

/** A full-screen list of all bags on the trip. */
@Component({
  selector: 'app-itemized-bags',
  imports: [ButtonsPrimary, ItemizedBags, JourneyChoice, ModalLayout],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout>
      <h2 header-content class="mb-4 text-xl">Bag Selections</h2>
      <div body-content class="flex flex-col gap-3 px-4 pb-8">
        <app-journey-choice [journeys]="journeys()" [isReturn]="isReturn()" [stationInformation]="stationInformation()" [(index)]="index" />
        <shared-ui-itemized-bags [passengers]="passengers()" [passengerBags]="bags()" />
        @if (!adjustingJourneyKey()) {
          <!-- Stays in the DOM, because only the buttons that the list opens with are reported to analytics. -->
          <button type="button" sharedButtonsPrimary class="mt-1" [class.invisible]="!canEdit()" (click)="edit()">Edit Bags</button>
        }
      </div>
    </booking-mobile-modal-layout>
  `,
})
export class ItemizedBagsModal extends JourneyInView {
  private readonly bagsByFlight = computed(() => {
    const booking = this.booking();
    return booking ? buildBagsByFlight(booking) : {};
  });
  protected readonly bags = computed(() => this.bagsByFlight()[this.journey()?.segments[0]?.flightReference ?? ''] ?? {});
}
