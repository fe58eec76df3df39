import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { map, of, switchMap, tap } from 'rxjs';
import { SpecialAssistanceService } from '../../booking/assistance/special-assistance-service';
import { ExitRowNotice } from '../../booking/seats/prompts/exit-row-notice';
import { requestOf } from '../../core/booking/booking-data-service';
import { TripInHand } from '../../core/booking/trip-in-hand';
import { Flows } from '../../core/model/booking/booking-codes';
import { wayOutOf } from '../../core/navigation/flow';
import { MobileModifyRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadFailure } from '../../ui/page/load-failure';
import { pageWrites } from '../../ui/page/page-writes';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { EditBookingService, NOT_SAVED } from './edit-booking-service';
import { SpecialAssistanceEditComponent } from './special-assistance-edit';

/** Lets the guests of a booked trip request assistance or change their requests. */
@Component({
  selector: 'app-edit-assistance-ssrs',
  imports: [ButtonsLoading, ButtonsPrimary, IonContent, LoadFailure, Skeleton, Sky, SpecialAssistanceEditComponent, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky>
          <booking-mobile-top-navbar
            headerTitle="Add/Edit Special Assistance"
            showBackButton
            [defaultHref]="wayOut()"
            [showLogin]="false"
          />
        </app-sky>
        <div class="page-column flex flex-col gap-3">
          @switch (state()) {
            @case ('ready') {
              @if (assistance.editableJourneys().length > 1 && assistance.isForAllFlights()) {
                <p class="card py-3! text-sm">Your requests are for all flights of this trip.</p>
              }
              <shared-feature-special-assistance-edit [passengers]="passengers()" [guestToEdit]="guestToEdit()" (saveChanges)="save()" />
            }
            @case ('loading') {
              <app-skeleton class="rounded-card!" height="560px" label="Loading special assistance" />
            }
            @default {
              <app-load-failure text="We couldn't load your special assistance." (again)="load.again()" />
            }
          }
        </div>
        <aside class="page-aside page-bar" aria-label="Save">
          <button
            type="submit"
            form="assistance-form"
            sharedButtonsPrimary
            class="w-full"
            data-testid="save-changes"
            [disabled]="state() !== 'ready'"
            [sharedButtonsLoading]="isSaving()"
          >
            Save Changes
          </button>
        </aside>
      </div>
    </ion-content>
  `,
})
export class EditAssistanceSsrsPage {
  protected readonly assistance = inject(SpecialAssistanceService);
  private readonly edit = inject(EditBookingService);
  private readonly exitRows = inject(ExitRowNotice);
  private readonly trip = inject(TripInHand);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly navigation = inject(NavController);

  /** Includes the query. The outlet keeps the page alive, so it may show one trip after another. */
  protected readonly url = signal(this.router.url);
  protected readonly load = loadEachVisit(() => {
    this.url.set(this.router.url);
    return this.trip.read().pipe(
      switchMap((booking) =>
        booking?.recordLocator ? this.trip.readCommitted(booking).pipe(map((committed) => ({ booking, committed: committed! }))) : of(null),
      ),
      tap((trip) => (trip ? this.assistance.init(true) : void this.navigation.navigateRoot(this.wayOut()))),
    );
  });
  protected readonly state = computed(() => (this.load.state() === 'ready' ? this.assistance.state() : this.load.state()));
  protected readonly passengers = computed(() => this.load.value()?.booking.passengers.map(({ value }) => value) ?? []);
  protected readonly guestToEdit = computed(() => this.router.parseUrl(this.url()).queryParamMap.get('passengerKey'));
  private readonly writes = pageWrites({ exist: () => this.isUnsaved() });
  protected readonly isSaving = this.writes.isBusy;

  /** The address for the back button if there is no page before this one, and for a traveller whose trip isn't in the session. */
  protected wayOut() {
    return wayOutOf(this.url(), this.store.snapshot().booking);
  }

  private isUnsaved() {
    const { booking } = this.store.snapshot();
    return !!booking && this.assistance.hasUnsavedChanges(booking);
  }

  protected save() {
    const committed = this.load.value()?.committed;
    if (!committed) return;
    this.writes.run(this.edit.save(), {
      done: async (saved) => {
        const hasLed = await this.edit.handleSaveChanges(saved, committed);
        const queryParams = { flow: Flows.ModifyBooking, ...requestOf(saved) };
        if (hasLed) void this.exitRows.showFor(saved, MobileModifyRoutes.Seats, queryParams);
        return hasLed;
      },
      failed: NOT_SAVED,
    });
  }
}
