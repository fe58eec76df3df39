import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { Booking, Passenger } from '../../../core/model/booking/booking';
import { includedPriorityBoarding } from '../../../core/model/booking/booking-predicates';
import { hasPriorityBoarding } from '../../../core/model/booking/bundles';
import { ExtraCard } from '../extra-card';
import type { TqbyChanges } from './tqby-service';

/** Offers priority boarding to all guests at once. */
@Component({
  selector: 'shared-tqby-card',
  imports: [ExtraCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <app-extra-card
      label="TavroBy Priority Boarding"
      heading="Get on board before general boarding begins"
      picture="Priority-Boarding.svg"
      pictureAlt="Priority Boarding"
      [price]="price()"
      [priceNote]="tqbyJourneyContent()"
      [chosen]="isTqbyinBooking()"
      addText="Add TavroBy"
      product="TavroBy Priority Boarding"
      (toggled)="toggleTqby()"
    >
      <p description>
        TavroBy Priority Boarding allows you, and everyone on your reservation, to skip the boarding line and get settled in before Zones 1
        - 5.
      </p>
    </app-extra-card>
  `,
})
export class TqbyCard {
  readonly booking = input.required<Booking>();
  readonly passengers = input<readonly Pick<Passenger, 'passengerKey'>[]>([]);
  /** For all guests on all journeys that don't already include it. */
  readonly price = input.required<number>();
  readonly isTqbyinBooking = input.required({ transform: booleanAttribute });

  readonly tqbyChanged = output<TqbyChanges>();

  /** The journeys the price is for. */
  protected readonly tqbyJourneyContent = computed(() => {
    const { journeys, passengers } = this.booking();
    if (includedPriorityBoarding(this.booking()) === 'none')
      return `${journeys.length > 1 ? 'round trip' : 'one way'}${passengers.length > 1 ? ' - Includes all Guests' : ''}`;
    const without = journeys.find(({ segments }) =>
      segments.some(({ passengerSegment }) => passengerSegment.some(({ value }) => !hasPriorityBoarding(value.bundleCode))),
    );
    return without ? `${without.designator.origin} - ${without.designator.destination}` : '';
  });

  protected toggleTqby() {
    const guests = this.passengers().map(({ passengerKey }) => ({ paxKey: passengerKey, initial: true, original: false }));
    this.tqbyChanged.emit(this.isTqbyinBooking() ? { add: [], remove: guests } : { add: guests, remove: [] });
  }
}
