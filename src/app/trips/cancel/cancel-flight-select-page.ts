import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { wayOutOf } from '../../core/navigation/flow';
import { MobileCancelRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadFailure } from '../../ui/page/load-failure';
import { pageWrites } from '../../ui/page/page-writes';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { FlightChoiceCard } from '../flight-choice/flight-choice-card';
import { CancelService } from './cancel-service';
import { NOT_CANCELED } from './cancellation-commit';

/** Lets the traveller choose which flights of a trip are cancelled. */
@Component({
  selector: 'booking-mobile-cancel-flight-select',
  imports: [ButtonsLoading, ButtonsPrimary, FlightChoiceCard, IonContent, LoadFailure, Skeleton, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky>
          <booking-mobile-top-navbar
            headerTitle="Select which flights to cancel"
            showBackButton
            [showLogin]="false"
            [defaultHref]="wayOut()"
          />
        </app-sky>
        <div class="page-column flex flex-col gap-3" [inert]="writes.isBusy()" [class.opacity-60]="writes.isBusy()">
          @switch (load.state()) {
            @case ('ready') {
              <p class="card py-3! text-center text-sm font-semibold tracking-wider text-primary-dark" aria-live="polite">
                {{ cancel.numberOfSelectedFlights() }} {{ cancel.numberOfSelectedFlights() === 1 ? 'FLIGHT' : 'FLIGHTS' }} SELECTED
              </p>
              @if (load.value(); as trip) {
                @for (flight of cancel.flights(); track $index) {
                  @if (flight.isAdjustable) {
                    <app-flight-choice-card
                      [journey]="trip.booking.journeys[$index]!"
                      [flightStatusResult]="trip.flightStatusResults[$index]"
                      [stationInformation]="stations() ?? {}"
                      [selected]="flight.isSelected"
                      [showStatus]="!!trip.flags.journeyCanceledFlags[$index] || !!trip.flags.journeyChangedFlags[$index]"
                      (toggled)="cancel.selectJourney($index)"
                    />
                  }
                }
              }
            }
            @case ('loading') {
              <app-skeleton class="rounded-card!" height="44px" label="Loading your flights" />
              <app-skeleton class="rounded-card!" height="260px" />
              <app-skeleton class="rounded-card!" height="260px" />
            }
            @default {
              <app-load-failure text="Could not load booking at this time." (again)="load.again()" />
            }
          }
        </div>
        <div class="page-bar">
          <button
            type="button"
            sharedButtonsPrimary
            class="w-full"
            [disabled]="load.state() !== 'ready' || !cancel.numberOfSelectedFlights()"
            [sharedButtonsLoading]="writes.isBusy()"
            (click)="cancelJourneys()"
          >
            Continue
          </button>
        </div>
      </div>
    </ion-content>
  `,
})
export class CancelFlightSelectPage {
  protected readonly cancel = inject(CancelService);
  private readonly store = inject(StoreService);
  private readonly navigation = inject(NavController);
  private readonly router = inject(Router);

  readonly recordLocator = input('');
  readonly journeyKey = input<string>();

  protected readonly stations = toSignal(this.store.stationInformationNullable$);
  protected readonly load = loadEachVisit(() => this.cancel.initializeService(this.journeyKey()));
  protected readonly writes = pageWrites();

  protected wayOut() {
    return wayOutOf(this.router.url, this.store.snapshot().booking);
  }

  protected cancelJourneys() {
    this.writes.run(this.cancel.cancelJourneys(), {
      done: () =>
        this.navigation.navigateForward([MobileCancelRoutes.NewFlights, this.recordLocator()], { queryParamsHandling: 'preserve' }),
      failed: NOT_CANCELED,
      afterFailure: () => this.load.again(),
    });
  }
}
