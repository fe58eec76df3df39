import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, NEVER, throwError } from 'rxjs';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { wayOutOf } from '../../core/navigation/flow';
import { MobileCancelRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { pageWrites } from '../../ui/page/page-writes';
import { Sky } from '../../ui/sky/sky';
import { FlightChoice } from '../flight-choice/flight-choice';
import { freeChoiceText } from '../trip/lost-flights';
import { CancelService } from './cancel-service';
import { NOT_CANCELED } from './cancellation-commit';

/** Lets the traveller choose which flights of a trip to cancel. */
@Component({
  selector: 'booking-mobile-cancel-flight-select',
  imports: [ButtonsLoading, ButtonsPrimary, FlightChoice, IonContent, LoadState, Sky, TopNavbar],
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
        <div class="page-column flex flex-col gap-3" [class.opacity-60]="writes.isBusy()">
          @if (load.state() === 'ready') {
            <app-flight-choice
              [trip]="load.value()!"
              [stationInformation]="stations() ?? {}"
              [shown]="load.value()!.flags.journeyAdjustableFlags"
              [selected]="selected()"
              [refusals]="refusals()"
              (toggled)="cancel.selectJourney($event)"
            />
          } @else {
            <app-load-state [load]="load" heights="44 260 260" label="Loading your flights" failed="Could not load booking at this time." />
          }
        </div>
        <aside class="page-aside page-bar" aria-label="Continue">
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
        </aside>
      </div>
    </ion-content>
  `,
})
export class CancelFlightSelectPage {
  protected readonly cancel = inject(CancelService);
  private readonly resets = inject(BookingResetService);
  private readonly store = inject(StoreService);
  private readonly navigation = inject(NavController);
  private readonly router = inject(Router);

  readonly recordLocator = input('');
  readonly journeyKey = input<string>();

  protected readonly stations = toSignal(this.store.stationInformationNullable$);
  protected readonly load = loadEachVisit(() =>
    this.cancel.initializeService(this.journeyKey()).pipe(
      catchError((failure: unknown) => {
        if (this.store.snapshot().booking?.journeys.length !== 0) return throwError(() => failure);
        this.leaveEmptyTrip();
        return NEVER;
      }),
    ),
  );
  protected readonly writes = pageWrites();
  protected readonly selected = computed(() => this.cancel.flights().map(({ isSelected }) => isSelected));

  /** Otherwise guests could get only a credit for a flight that the airline refunds. */
  protected readonly refusals = computed(() => {
    const trip = this.load.value();
    return (trip?.booking.journeys ?? []).map((_, i) => freeChoiceText(trip!, i));
  });

  protected wayOut() {
    return wayOutOf(this.router.url, this.store.snapshot().booking);
  }

  /** All flights are cancelled already, for example just before a reload. Another try can't help, but the trip's page says so. */
  private leaveEmptyTrip() {
    const tripPage = this.wayOut();
    // Otherwise the navigation would ask whether to discard the booking.
    this.resets.forget();
    void this.navigation.navigateRoot(tripPage, { replaceUrl: true });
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
