import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { map, merge, of, startWith, switchMap, tap } from 'rxjs';
import { CheckInEvents } from '../../core/analytics/check-in/check-in-events';
import { TripInHand } from '../../core/booking/trip-in-hand';
import type { Booking } from '../../core/model/booking/booking';
import { isMemberOfBooking } from '../../core/model/booking/booking-predicates';
import { FeatureFlag } from '../../core/model/feature-flag';
import { addressOf, wayOut } from '../../core/navigation/flow';
import { MobileCheckInRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { ownWayBack } from '../../ui/page/own-way-back';
import { pageWrites } from '../../ui/page/page-writes';
import { Sky } from '../../ui/sky/sky';
import { CheckInTripInHand } from '../flow/check-in-trip';
import { guestInfoOf } from './guest-info';
import { GuestInfoForm } from './guest-info-form';
import { GuestInfoSave } from './guest-info-save';

const NOT_SAVED = 'Could not save your changes at this time. Please try again later.';

/** The first step of a check-in, where guests fill in what the booking lacks. */
@Component({
  selector: 'booking-mobile-check-in-guest-info',
  imports: [ButtonsLoading, ButtonsPrimary, GuestInfoForm, IonContent, LoadState, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './check-in-guest-info-page.html',
})
export class CheckInGuestInfoPage {
  private readonly trips = inject(TripInHand);
  private readonly checkInTrip = inject(CheckInTripInHand);
  private readonly guestInfo = inject(GuestInfoSave);
  private readonly events = inject(CheckInEvents);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly navigation = inject(NavController);

  protected readonly perPaxContactInfo = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.PerPaxContactInfo);
  protected readonly load = loadEachVisit(() => {
    const { booking } = this.store.snapshot();
    return (booking ? of(booking) : this.trips.read()).pipe(
      map((read) => {
        const isTheirs = isMemberOfBooking(read, this.store.customerNumberSubject.value);
        return read && { booking: read, guests: read.passengers.map(({ value }) => guestInfoOf(value, isTheirs)) };
      }),
      tap((loaded) => {
        if (loaded) this.events.sendCheckInStartEvent(loaded.booking, this.journeyOf(loaded.booking));
        else this.navigateBack();
      }),
    );
  });
  private readonly writes = pageWrites();
  protected readonly isSaving = this.writes.isBusy;

  private readonly isComplete$ = toObservable(computed(() => this.load.value()?.guests ?? [])).pipe(
    switchMap((guests) => {
      const isComplete = () => guests.length > 0 && guests.every(({ group }) => group.valid);
      return merge(...guests.map(({ group }) => group.statusChanges)).pipe(map(isComplete), startWith(isComplete()));
    }),
  );
  protected readonly isComplete = toSignal(this.isComplete$, { initialValue: false });

  constructor() {
    ownWayBack(() => this.navigateBack());
  }

  protected navigateBack() {
    // Has a guest's new name before the booking does.
    const { trip } = this.checkInTrip;
    void this.navigation.navigateBack(addressOf(wayOut(this.router.url, trip, trip?.flowOrigin)));
  }

  protected onContinue() {
    const loaded = this.load.value();
    if (!loaded) return;
    this.writes.run(this.guestInfo.save(loaded.booking, loaded.guests), {
      done: ({ booking, emails, phones }) => {
        this.events.sendCheckInContactUpdateEvent(booking, this.journeyOf(booking), emails, phones);
        return this.router.navigate([MobileCheckInRoutes.Acknowledge], { queryParamsHandling: 'preserve' });
      },
      failed: NOT_SAVED,
    });
  }

  private journeyOf({ journeys }: Booking) {
    const { journeyKey } = this.router.parseUrl(this.router.url).queryParams as { journeyKey?: string };
    return journeys.find((each) => each.journeyKey === journeyKey);
  }
}
