import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { tap } from 'rxjs';
import { isUnpurchasedUpgradeBundle } from '../../../core/model/booking/booking-predicates';
import { MobileMyTripsRoutes } from '../../../core/navigation/routes';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../../ui/header/top-navbar';
import { DialogService } from '../../../ui/modal/dialog-service';
import { loadEachVisit } from '../../../ui/page/load-each-visit';
import { LoadState } from '../../../ui/page/load-state';
import { pageWrites } from '../../../ui/page/page-writes';
import { Sky } from '../../../ui/sky/sky';
import { FlightChoice } from '../../flight-choice/flight-choice';
import { freeChoiceText } from '../../trip/lost-flights';
import { AdjustJourneyService } from '../adjust-journey-service';
import { isFreeToChange } from '../changeable-trips';
import { isDisturbed, isSelectable } from '../disturbed-flight';
import { UNABLE_TO_EDIT, UnableToEditJourneyModal } from '../new-flight/unable-to-edit-journey-modal';
import { AdjustJourneyModalService } from './adjust-journey-modal-service';

const UPGRADED =
  "You can't change this flight, because a bundle upgrade was redeemed for it. If you cancel the flight, the upgrade is used up.";

/** Only the outbound and the return flight have a page for choosing another flight. */
const WAYS = 2;

/** The page on which the traveller selects the flights to change. */
@Component({
  selector: 'app-adjust-journey-flight-selector',
  imports: [ButtonsLoading, ButtonsPrimary, FlightChoice, IonContent, LoadState, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky>
          <booking-mobile-top-navbar headerTitle="Your Trip" showBackButton [defaultHref]="base" />
          <p class="text-center text-sm">Select which flights you'd like to change</p>
        </app-sky>
        <div class="page-column flex flex-col gap-3">
          @if (load.value(); as trip) {
            @if (shown().includes(true)) {
              <app-flight-choice
                unit="TRIP"
                [trip]="trip"
                [stationInformation]="trip.stationInformation"
                [shown]="shown()"
                [selected]="selectedStatus()"
                [refusals]="refusals()"
                (toggled)="selectJourney($event)"
              />
            } @else {
              <p class="card">{{ unableToEdit }}</p>
            }
          } @else {
            <app-load-state [load]="load" heights="48 290" label="Loading your flights" failed="Could not load booking at this time." />
          }
        </div>
        <aside class="page-aside page-bar" aria-label="Continue">
          @if (endsOffer()) {
            <p class="mb-2 text-center text-[0.8125rem] leading-4.5">
              Your other flight is free to change only now. If you change it later, you may have to pay for it.
            </p>
          }
          <button
            type="button"
            class="w-full"
            sharedButtonsPrimary
            [disabled]="!canSelect()"
            [sharedButtonsLoading]="writes.isBusy()"
            (click)="continue()"
          >
            Continue
          </button>
        </aside>
      </div>
    </ion-content>
  `,
})
export class AdjustJourneyFlightSelectorPage {
  private readonly adjust = inject(AdjustJourneyService);
  private readonly modals = inject(AdjustJourneyModalService);
  private readonly dialogs = inject(DialogService);
  private readonly navigation = inject(NavController);

  protected readonly base = MobileMyTripsRoutes.Base;
  protected readonly unableToEdit = UNABLE_TO_EDIT;
  protected readonly writes = pageWrites();
  protected readonly selectedStatus = signal<readonly boolean[]>([]);

  protected readonly load = loadEachVisit(() =>
    this.adjust.initializeService().pipe(
      tap((trip) => {
        // The flights that the traveller chose before going on. At first, those that the airline has disturbed.
        const chosen = this.adjust.adjustJourneyConfig()?.isAdjustingJourneyFlags;
        const isWanted = (i: number) => i < WAYS && (chosen?.[i] ?? isDisturbed(trip, i));
        this.selectedStatus.set(trip.booking.journeys.map((_, i) => isWanted(i) && isSelectable(trip, i) && !this.refusals()[i]));
      }),
    ),
  );

  protected readonly shown = computed(() => {
    const trip = this.load.value();
    return (trip?.booking.journeys ?? []).map((_, i) => isSelectable(trip!, i));
  });

  /** An upgrade doesn't move to a flight that has to be bought. It only stays if the airline moves the guests free of charge. */
  protected readonly refusals = computed(() => {
    const trip = this.adjust.allowFareOverride() ? null : this.adjust.trip();
    return (trip?.booking.journeys ?? []).map(
      ({ journeyKey }, i) => freeChoiceText(trip!, i) || (isUnpurchasedUpgradeBundle(trip!.booking, journeyKey) ? UPGRADED : ''),
    );
  });
  protected readonly canSelect = computed(() => this.shown().some((isShown, i) => isShown && !this.refusals()[i]));
  /**
   * Whether a flight that stays is free to change only until the selected ones are changed. A waiver can be used once. The airline's own
   * offer goes on as long as the trip has a flight that the airline has disturbed.
   */
  protected readonly endsOffer = computed(() => {
    const [trip, selected] = [this.load.value(), this.selectedStatus()];
    if (!trip || !this.adjust.allowFareOverride() || !selected.includes(true)) return false;
    const goesOn = isFreeToChange(trip) && selected.some((isSelected, i) => !isSelected && isDisturbed(trip, i));
    return !goesOn && selected.some((isSelected, i) => !isSelected && i < WAYS && this.shown()[i]);
  });

  protected selectJourney(index: number) {
    if (index >= WAYS) this.dialogs.open(UnableToEditJourneyModal, { title: 'unableToEditJourneyModal' });
    else this.selectedStatus.update((selected) => selected.map((isSelected, i) => (i === index ? !isSelected : isSelected)));
  }

  protected continue() {
    this.writes.run(this.modals.setAdjustJourneys(this.selectedStatus()), {
      done: (route) => this.navigation.navigateForward(route),
      failed: 'Something went wrong. Please try again.',
    });
  }
}
