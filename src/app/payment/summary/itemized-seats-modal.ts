import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ModalLayout } from '../../ui/modal/modal-layout';
import { ItemizedSeats } from './itemized-seats';
import { JourneyChoice } from './journey-choice';
import { JourneyInView } from './journey-in-view';

/** A full-screen list of all seats on the trip. */
@Component({
  selector: 'app-itemized-seats',
  imports: [ButtonsPrimary, ItemizedSeats, JourneyChoice, ModalLayout],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout>
      <h2 header-content class="mb-4 text-xl">Seat Selections</h2>
      <div body-content class="flex flex-col gap-3 px-4 pb-8">
        <app-journey-choice [journeys]="journeys()" [isReturn]="isReturn()" [stationInformation]="stationInformation()" [(index)]="index" />
        @if (journey(); as shown) {
          <shared-ui-itemized-seats [booking]="booking()!" [journey]="shown" [passengers]="passengers()" />
        }
        @if (!adjustingJourneyKey()) {
          <!-- Stays in the DOM, because only the buttons that the list opens with are reported to analytics. -->
          <button type="button" sharedButtonsPrimary class="mt-1" [class.invisible]="!canEdit()" (click)="edit()">Edit Seats</button>
        }
      </div>
    </booking-mobile-modal-layout>
  `,
})
export class ItemizedSeatsModal extends JourneyInView {}
