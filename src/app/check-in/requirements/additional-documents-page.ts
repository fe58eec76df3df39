import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import type { Observable } from 'rxjs';
import { defer, map, NEVER, of, switchMap, throwError } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { ownWayBack } from '../../ui/page/own-way-back';
import { pageWrites } from '../../ui/page/page-writes';
import { Sky } from '../../ui/sky/sky';
import { HubBooking } from '../travel-info/hub-booking';
import { InternationalHubService } from '../travel-info/international-hub-service';
import type { HubQueryParams } from '../travel-info/travel-info';
import { AdditionalDocuments } from './additional-documents';
import { AdditionalDocumentsService } from './additional-documents-service';
import { allCardsAcknowledged, isAcknowledgedByAll } from './requirement-cards';

/** Lets the traveller acknowledge the destination's requirements. Pressing the button records that for everybody. */
@Component({
  selector: 'app-additional-documents',
  imports: [AdditionalDocuments, ButtonsLoading, ButtonsPrimary, IonContent, LoadState, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky>
          <booking-mobile-top-navbar
            headerTitle="Prepare For International Travel"
            titleDetail="Additional Travel Requirements"
            showBackButton
            (backAction)="goToHub()"
          />
        </app-sky>
        <div class="page-column">
          @if (load.state() === 'ready') {
            <shared-additional-documents
              [destinationCountry]="documents.destinationCountry()"
              [cards]="displayCards()"
              (acknowledged)="documents.acknowledgeCard($event)"
            />
          } @else {
            <app-load-state [load]="load" heights="480" label="Loading the travel requirements" />
          }
        </div>
        <aside class="page-aside page-bar" aria-label="Continue">
          <button
            type="button"
            sharedButtonsPrimary
            class="w-full"
            [disabled]="load.state() !== 'ready' || (isCheckIn && !allAcknowledged())"
            [sharedButtonsLoading]="writes.isBusy()"
            (click)="endStep()"
          >
            {{ isCheckIn ? 'Continue' : allAcknowledged() ? 'Submit' : 'Complete Later' }}
          </button>
        </aside>
      </div>
    </ion-content>
  `,
})
export class AdditionalDocumentsPage {
  protected readonly documents = inject(AdditionalDocumentsService);
  private readonly hub = inject(InternationalHubService);
  private readonly bookings = inject(HubBooking);
  private readonly router = inject(Router);
  private readonly query = toSignal<HubQueryParams, HubQueryParams>(inject(ActivatedRoute).queryParams, { initialValue: {} });

  protected readonly load = loadEachVisit(() => this.bookings.readUpToDate().pipe(switchMap((booking) => this.prepare(booking))));
  protected readonly writes = pageWrites();
  /** The check-in and the trip each have a route to this page. An instance stays on the route that opened it. */
  protected readonly isCheckIn = this.router.url.includes('/check-in/');
  protected readonly displayCards = computed(() => {
    const isPrevious = !!this.load.value()?.previouslyAcknowledged;
    return this.documents.cards().map((card) => ({ ...card, isAcknowledged: isPrevious || card.isAcknowledged }));
  });
  protected readonly allAcknowledged = computed(() => allCardsAcknowledged(this.displayCards()));

  constructor() {
    ownWayBack(() => this.goToHub());
  }

  protected goToHub() {
    void this.hub.goToHub(this.query());
  }

  protected endStep() {
    const { booking, previouslyAcknowledged } = this.load.value()!;
    const isToRecord = this.allAcknowledged() && !previouslyAcknowledged;
    const recorded$ = isToRecord ? this.documents.acknowledgeForAll(booking, this.query()) : of(null);
    this.writes.run(recorded$, { done: () => this.documents.skipToNextStep(booking), failed: null });
  }

  /** Shows the cards that the hub has just loaded as they are. If there are none, moves on at once. */
  private prepare(booking: Booking) {
    const hasCards$ = this.documents.hasCardsFor(booking, this.query()) ? of(true) : this.documents.populateCards(booking, this.query());
    return hasCards$.pipe(
      switchMap((hasCards) => (hasCards ? this.hub.loadAdditionalDocumentsStatus(booking) : this.leave(booking))),
      map((status) => ({ booking, previouslyAcknowledged: isAcknowledgedByAll(status) })),
    );
  }

  private leave(booking: Booking): Observable<never> {
    return defer(() => this.documents.skipToNextStep(booking)).pipe(
      switchMap((hasLed) => (hasLed ? NEVER : throwError(() => new Error('The next page did not open.')))),
    );
  }
}
