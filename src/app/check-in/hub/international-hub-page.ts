import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { StoreService } from '../../core/state/store-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { ExclamationCircleIcon } from '../../ui/icons/exclamation-circle-icon';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { ownWayBack } from '../../ui/page/own-way-back';
import { pageVisits } from '../../ui/page/page-visits';
import { pageWrites } from '../../ui/page/page-writes';
import { Sky } from '../../ui/sky/sky';
import { TrackClick } from '../../ui/track-click/track-click';
import { AdditionalDocumentsService } from '../requirements/additional-documents-service';
import { HubBooking } from '../travel-info/hub-booking';
import { InternationalHubService } from '../travel-info/international-hub-service';
import type { TravelTarget } from '../travel-info/next-travel-step';
import type { HubQueryParams } from '../travel-info/travel-info';
import { isComplete } from '../travel-info/travel-info';
import { InternationalHub } from './international-hub';

/** Shows which details each guest of an international journey still has to enter. A check-in continues only once all are complete. */
@Component({
  selector: 'app-international-hub',
  imports: [ButtonsLoading, ButtonsPrimary, ExclamationCircleIcon, InternationalHub, IonContent, LoadState, Sky, TopNavbar, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky>
          <booking-mobile-top-navbar headerTitle="Prepare For International Travel" showBackButton (backAction)="hub.backFromHub()" />
        </app-sky>
        <div class="page-column flex flex-col gap-3">
          <p class="card text-sm">
            Enter the necessary information for your international flight to proceed with Check-In. International documentation will be
            verified at the airport.
          </p>
          @if (guests(); as guests) {
            <shared-international-hub [guests]="guests" [showMissing]="showMissing()" (opened)="openStep($event)" />
          } @else {
            <app-load-state [load]="load" heights="270" label="Loading your guests" />
          }
        </div>
        <aside class="page-aside page-bar" aria-label="Continue">
          @if (showMissing() && !allComplete()) {
            <p class="mb-3 flex items-start gap-2 text-sm text-danger" role="alert">
              <shared-exclamation-circle-icon variant="mini" />Please enter the required information for all guests to proceed with
              Check-In.
            </p>
          }
          <button
            type="button"
            sharedButtonsPrimary
            class="w-full"
            [sharedTrackClick]="isCheckIn ? 'intl_hub_continue' : 'intl_hub_submit'"
            [disabled]="!guests()"
            [sharedButtonsLoading]="writes.isBusy()"
            (click)="continue()"
          >
            {{ isCheckIn ? 'Continue' : allComplete() ? 'Submit' : 'Complete Later' }}
          </button>
        </aside>
      </div>
    </ion-content>
  `,
})
export class InternationalHubPage {
  protected readonly hub = inject(InternationalHubService);
  private readonly documents = inject(AdditionalDocumentsService);
  private readonly store = inject(StoreService);
  private readonly query = toSignal<HubQueryParams, HubQueryParams>(inject(ActivatedRoute).queryParams, { initialValue: {} });
  private readonly bookings = inject(HubBooking);
  /** Keeps showing the last booking while the traveller leaves the page. */
  private readonly booking = toSignal(this.store.booking$);

  protected readonly load = loadEachVisit(() => this.bookings.readUpToDate());
  protected readonly writes = pageWrites();
  /** The check-in and the trip each have a route to this page. An instance stays on the route that opened it. */
  protected readonly isCheckIn = inject(Router).url.includes('/check-in/');
  protected readonly guests = computed(() => {
    const booking = this.booking();
    return booking && this.hub.getInternationalInfo(booking, this.query());
  });
  protected readonly allComplete = computed(() => !!this.guests()?.every(isComplete));
  /** Set when the traveller tries to continue too early. */
  protected readonly showMissing = signal(false);

  constructor() {
    ownWayBack(() => this.hub.backFromHub());
    pageVisits()
      .left$.pipe(takeUntilDestroyed())
      .subscribe(() => this.showMissing.set(false));
  }

  protected openStep({ step, ...guest }: TravelTarget) {
    if (!this.writes.isBusy()) void this.hub.goToAddTravelInfo(step, guest);
  }

  protected continue() {
    const { booking } = this.store.snapshot();
    if (!booking) return;
    if (this.isCheckIn && !this.allComplete()) return this.showMissing.set(true);
    this.documents.clear();
    this.writes.run(this.documents.populateCards(booking, this.query()), {
      done: (hasCards) => (hasCards ? this.hub.goToAdditionalDocuments() : this.documents.skipToNextStep(booking)),
      failed: null,
    });
  }
}
