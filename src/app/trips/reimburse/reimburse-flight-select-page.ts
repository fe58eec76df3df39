import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { tap } from 'rxjs';
import { MobileMyTripsRoutes } from '../../core/navigation/routes';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { pageWrites } from '../../ui/page/page-writes';
import { Sky } from '../../ui/sky/sky';
import { FlightChoice } from '../flight-choice/flight-choice';
import { FlightCancellationModalService } from '../warnings/flight-cancellation-modal-service';
import { endsRefundOffer } from './ends-refund-offer';
import type { ReimburseTrip } from './reimburse-service';
import { ReimburseService } from './reimburse-service';

/** Preselects flights that the airline has cancelled or moved, because the traveller has probably come for those. */
const chosenFirst = ({ flags }: ReimburseTrip) =>
  flags.journeyReimbursableFlags.map((isOpen, i) => isOpen && (!!flags.journeyCanceledFlags[i] || !!flags.journeyChangedFlags[i]));

/** The page on which the traveller selects the flights to be reimbursed. */
@Component({
  selector: 'booking-mobile-reimburse-flight-select',
  imports: [ButtonsLoading, ButtonsPrimary, FlightChoice, IonContent, LoadState, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky>
          <booking-mobile-top-navbar headerTitle="Select which flights to reimburse" showBackButton [defaultHref]="base" />
        </app-sky>
        <div class="page-column flex flex-col gap-3">
          @if (load.value(); as trip) {
            <app-flight-choice
              [trip]="trip"
              [stationInformation]="trip.stationInformation"
              [shown]="trip.flags.journeyReimbursableFlags"
              [selected]="selectedStatus()"
              (toggled)="selectJourney($event)"
            />
          } @else {
            <app-load-state
              [load]="load"
              heights="48 290"
              label="Loading your flights"
              failed="We couldn't load what can be reimbursed on this trip."
            />
          }
        </div>
        <aside class="page-aside page-bar" aria-label="Continue">
          @if (endsOffer()) {
            <p class="mb-2 text-center text-[0.8125rem] leading-4.5">
              Your other flight is refundable only now. If you cancel it later, you may get back less, or only a credit.
            </p>
          }
          <button
            type="button"
            class="w-full"
            sharedButtonsPrimary
            [disabled]="load.state() !== 'ready' || !numberOfSelectedFlights()"
            [sharedButtonsLoading]="writes.isBusy()"
            (click)="reimburseJourneys()"
          >
            Continue
          </button>
        </aside>
      </div>
    </ion-content>
  `,
})
export class ReimburseFlightSelectPage {
  private readonly reimburse = inject(ReimburseService);
  private readonly warnings = inject(FlightCancellationModalService);
  protected readonly writes = pageWrites();
  protected readonly base = MobileMyTripsRoutes.Base;

  private readonly autoSelected = signal<readonly boolean[]>([]);
  protected readonly selectedStatus = signal<readonly boolean[]>([]);
  protected readonly numberOfSelectedFlights = computed(() => this.selectedStatus().filter(Boolean).length);
  protected readonly endsOffer = computed(() => !!this.load.value() && endsRefundOffer(this.load.value()!, this.selectedStatus()));
  protected readonly load = loadEachVisit(() =>
    this.reimburse.initializeService().pipe(
      tap((trip) => {
        this.autoSelected.set(chosenFirst(trip));
        // On the way back from the summary, the choice is still there.
        const chosen = this.reimburse.isReimbursingJourneyFlags();
        this.selectedStatus.set(chosen.length ? chosen : chosenFirst(trip));
      }),
    ),
  );

  protected selectJourney(index: number) {
    if (this.autoSelected()[index]) return;
    this.selectedStatus.update((selected) => selected.map((isSelected, i) => (i === index ? !isSelected : isSelected)));
  }

  /** Warns first that a car is cancelled with the flights and a hotel isn't. */
  protected reimburseJourneys() {
    const [selected, car] = [this.selectedStatus(), this.reimburse.decideCar(this.selectedStatus())];
    this.writes.run(this.warnings.confirm(this.load.value()!.booking, !!car), {
      done: () => this.reimburse.startReimburseJourneys(selected, car),
      failed: 'Something went wrong. Please try again.',
    });
  }
}
