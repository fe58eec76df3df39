import { NgOptimizedImage, NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import type { Journey, Passenger } from '../../../core/model/booking/booking';
import type { StationInformationMap } from '../../../core/model/resources';
import { PlaneComponent } from '../../../ui/icons/plane-component';
import { BagSwitch } from '../bag-switch';
import { BagsService } from '../bags-service';
import { haveSameFare } from '../match-bags';
import { BaggageCardComponent } from './baggage-card';
import { BagsSelectorComponent } from './bags-selector';

/** Shows the bags of all guests, journey by journey. */
@Component({
  selector: 'shared-baggage-select-v2',
  imports: [BaggageCardComponent, BagsSelectorComponent, BagSwitch, NgOptimizedImage, NgTemplateOutlet, PlaneComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-3' },
  templateUrl: './baggage-select-v2.html',
})
export class BaggageSelectV2Component {
  protected readonly bags = inject(BagsService);

  readonly journeys = input.required<readonly Journey[]>();
  readonly passengers = input.required<readonly Passenger[]>();
  readonly stationInformation = input<StationInformationMap>({});

  protected readonly applyToAllJourneys = signal(false);
  protected readonly canShowToggle = computed(() => haveSameFare(this.journeys()));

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
