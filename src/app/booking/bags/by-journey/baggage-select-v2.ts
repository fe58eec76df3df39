import { NgOptimizedImage } from '@angular/common';
import type { ElementRef } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, inject, input, signal, viewChildren } from '@angular/core';
import { PREFERS_REDUCED_MOTION } from '../../../core/config/prefers-reduced-motion';
import type { Booking, Journey, Passenger } from '../../../core/model/booking/booking';
import { wholeDollars } from '../../../core/model/money/whole-prices';
import type { StationInformationMap } from '../../../core/model/resources';
import { PlaneComponent } from '../../../ui/icons/plane-component';
import { BagLine } from '../bag-line';
import { BagSwitch } from '../bag-switch';
import { BagsService } from '../bags-service';
import { haveSameFare } from '../match-bags';
import { BaggageCardComponent } from './baggage-card';
import { alsoFree } from './free-bags';

const SIZES = [
  { src: 'assets/images/personal-item.svg', width: 72, height: 72, alt: '', rule: 'Often a small purse or backpack.' },
  {
    src: 'assets/images/carry-on-with-dimensions.svg',
    width: 120,
    height: 120,
    alt: 'Carry-on Bag Dimensions',
    rule: 'Must fit in the overhead bin.',
  },
  {
    src: 'assets/images/checked-bags-with-annotations.svg',
    width: 154,
    height: 120,
    alt: 'Checked Bags Dimensions',
    rule: 'Length + Width + Depth ≤ 62”',
  },
];

/** The heights in pixels of the cards for a booking whose fares include the carry-on: its journeys, and the switch between them. */
export function getCardHeights(booking: Booking | null) {
  const { journeys, passengers } = booking ?? { journeys: [], passengers: [] };
  const height = (journeys.length > 1 ? 289 : 244) + (passengers.length > 1 ? 45 : 0);
  return haveSameFare(journeys) ? [height, 48, height] : [height, height].slice(0, journeys.length || 1);
}

/** Shows the bags of all guests, journey by journey, and below them how large bags may be. */
@Component({
  selector: 'shared-baggage-select-v2',
  imports: [BaggageCardComponent, BagLine, BagSwitch, NgOptimizedImage, PlaneComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-3' },
  templateUrl: './baggage-select-v2.html',
})
export class BaggageSelectV2Component {
  protected readonly bags = inject(BagsService);

  readonly journeys = input.required<readonly Journey[]>();
  readonly passengers = input.required<readonly Passenger[]>();
  readonly stationInformation = input<StationInformationMap>({});

  private readonly cards = viewChildren<ElementRef<HTMLElement>>('card');
  private readonly behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';
  protected readonly sizes = SIZES;
  protected readonly priceOf = wholeDollars;
  protected readonly alsoFree = alsoFree;
  protected readonly isOneWay = computed(() => this.journeys().length < 2);
  protected readonly applyToAllJourneys = signal(false);
  protected readonly canShowToggle = computed(() => haveSameFare(this.journeys()));

  /** Scrolls to a journey, unless it is the first one, which is on screen anyway. */
  show(journeyKey: string | null) {
    const index = this.journeys().findIndex((journey) => journey.journeyKey === journeyKey);
    if (index > 0) this.cards()[index]!.nativeElement.scrollIntoView({ behavior: this.behavior, block: 'start' });
  }

  protected onToggleChange() {
    this.applyToAllJourneys.update((isOn) => !isOn);
    this.onBagsChanged(0);
  }

  /** The return journey copies the outbound bags, but not the other way round. */
  protected onBagsChanged(journeyIndex: number) {
    if (!journeyIndex && this.applyToAllJourneys()) this.bags.matchJourneys(this.passengers().map(({ passengerKey }) => passengerKey));
  }

  protected placeOf(station: string) {
    return this.stationInformation()[station]?.locationName ?? '';
  }
}
