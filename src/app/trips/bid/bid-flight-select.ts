import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { map, tap } from 'rxjs';
import { Spinner } from '../../ui/buttons/spinner';
import { loadAtOnce } from '../../ui/page/load-each-visit';
import { LoadFailure } from '../../ui/page/load-failure';
import { AlternateFlight } from './alternate-flight';
import type { AlternateJourney } from './alternate-flights';
import { alternateFlightsByDate } from './alternate-flights';
import { BidIntro } from './bid-intro';
import { OvercapacityService } from './overcapacity-service';

/** Lists the flights that guests can take instead of theirs, by day. */
@Component({
  selector: 'shared-bid-flight-select-page',
  imports: [AlternateFlight, BidIntro, LoadFailure, ReactiveFormsModule, Spinner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-bid-intro [heading]="showTitle() && 'Select an Alternate Flight'" instruction="Please choose your preferred alternative flight." />
    <form class="mt-4 flex flex-col gap-4" [formGroup]="flightSelectForm">
      @for (group of alternateFlightsByDate(); track group[0]) {
        @for (journey of group[1]; track journey.journeyKey) {
          <shared-alternate-flight
            selectable
            [journey]="journey"
            [currentFlightDeparture]="currentDeparture"
            [isSelected]="journey.journeyKey === selected()?.journeyKey"
            [showDateInfo]="$first"
            (handleSelectFlight)="flightSelectForm.setValue({ selectedFlight: journey })"
          />
        }
      } @empty {
        @if (load.state() === 'loading') {
          <shared-spinner class="mx-auto my-8" size="40" color="medium" role="progressbar" aria-label="Loading flights" />
        } @else {
          <app-load-failure text="We couldn't find another flight for you right now." (again)="load.again()" />
        }
      }
    </form>
  `,
})
export class BidFlightSelect {
  private readonly bids = inject(OvercapacityService);

  readonly showTitle = input.required({ transform: booleanAttribute });

  protected readonly flightSelectForm = new FormGroup({
    selectedFlight: new FormControl<AlternateJourney | null>(null, Validators.required),
  });
  protected readonly selected = toSignal(this.flightSelectForm.valueChanges.pipe(map(({ selectedFlight }) => selectedFlight)));
  readonly canContinue = computed(() => !!this.selected());

  protected readonly currentDeparture = this.bids.overcapacityConfig?.currentFlight.designator.departure ?? '';
  protected readonly load = loadAtOnce(() => this.bids.getAlternateFlights().pipe(tap((journeys) => this.takeUpChoice(journeys))));
  protected readonly alternateFlightsByDate = computed(() => alternateFlightsByDate(this.load.value() ?? [], this.currentDeparture));

  continue() {
    const { selectedFlight } = this.flightSelectForm.getRawValue();
    if (selectedFlight) void this.bids.selectFlight(selectedFlight, this.load.value()!.length);
  }

  /** Restores the flight that was chosen before when the traveller comes back, if it is still available. */
  private takeUpChoice(journeys: readonly AlternateJourney[]) {
    const before = this.bids.overcapacityConfig?.alternateFlight?.journeyKey;
    this.flightSelectForm.setValue({ selectedFlight: journeys.find(({ journeyKey }) => journeyKey === before) ?? null });
  }
}
