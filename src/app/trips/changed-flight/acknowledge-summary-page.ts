import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import type { Observable } from 'rxjs';
import { catchError, concatMap, filter, forkJoin, from, map, of, switchMap, throwIfEmpty, timeout, toArray } from 'rxjs';
import { StatusService } from '../../core/flight-status/status-service';
import type { Journey } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { getJourneyDate } from '../../core/model/flights/journey-times';
import { nextStep, wayOutOf } from '../../core/navigation/flow';
import { PaymentTimerService } from '../../core/session/payment-timer-service';
import { Overview } from '../../payment/amounts/overview';
import { leadOutWithoutTrip } from '../../payment/purchase/lead-out-without-trip';
import { PaymentService } from '../../payment/purchase/payment-service';
import { EditsSummaryCard } from '../../payment/summary/edits-summary-card';
import { FareCharge } from '../../payment/summary/fare-charge';
import { ItemizedExtrasModal } from '../../payment/summary/itemized-extras-modal';
import { PaymentTimer } from '../../payment/summary/payment-timer';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { ModalService } from '../../ui/modal/modal-service';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { pageVisits } from '../../ui/page/page-visits';
import { Sky } from '../../ui/sky/sky';

const NO_CHANGE = { fareCost: 0, farePoints: 0, bundleCost: 0, bundlePoints: 0 };

/** How long, in milliseconds, the page waits for a flight's status. */
const PATIENCE = 5000;

/** The journey with the new times that the traveller accepts. The booking itself doesn't contain a delay. */
const asExpected = (status: FlightStatusResult): Journey => {
  const { journey } = status;
  const [departure, arrival] = [getJourneyDate(true, status, journey), getJourneyDate(false, status, journey)];
  return { ...journey, designator: { ...journey.designator, departure, arrival } };
};

/** Shows the flights whose new times are being accepted, and the price difference between the cancelled rental car and the new one. */
@Component({
  selector: 'booking-mobile-acknowledge-change-summary',
  imports: [ButtonsPrimary, EditsSummaryCard, FareCharge, IonContent, LoadState, Overview, PaymentTimer, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky>
          <booking-mobile-top-navbar headerTitle="Acknowledge Changes" showBackButton [defaultHref]="wayOut()" />
        </app-sky>
        <div class="page-column flex flex-col gap-3">
          @if (load.state() === 'ready') {
            <booking-mobile-payment-timer [timeRemaining]="timeRemaining()" />
            @if (journeyDisplayInfo().length) {
              <section class="card py-1!">
                @for (info of journeyDisplayInfo(); track info.journey.journeyKey) {
                  <booking-mobile-fare-charge
                    showDifference
                    class="border-dashed border-line"
                    [class.border-t]="!$first"
                    [journey]="info.journey"
                    [journeyIndex]="info.journeyIndex"
                    [fareAndBundleCost]="noChange"
                    [hasBreakdown]="false"
                    [passengerCount]="payment.passengerCount()"
                    [infantCount]="payment.infantCount()"
                    [isLast]="$last"
                  />
                }
              </section>
            }
            <app-edits-summary-card
              kind="extras"
              [changesCount]="payment.extrasChangesDetails().totalCount"
              [price]="payment.extrasChangesTotal()"
              (showModalClicked)="showExtras()"
            />
            <app-overview class="card" headerText="Subtotal" [amount]="payment.totalAmount()" />
          } @else {
            <app-load-state
              [load]="load"
              heights="150 130 90"
              label="Loading your changes"
              failed="Unable to retrieve your changes. Please try again later."
            />
          }
        </div>
        <aside class="page-aside page-bar" aria-label="Continue">
          <button
            type="button"
            id="ti-summary-continue-button"
            sharedButtonsPrimary
            class="w-full"
            [disabled]="load.state() !== 'ready'"
            (click)="onSubmit()"
          >
            Continue To Payment
          </button>
        </aside>
      </div>
    </ion-content>
  `,
})
export class AcknowledgeChangeSummaryPage {
  protected readonly payment = inject(PaymentService);
  protected readonly timeRemaining = inject(PaymentTimerService).timeRemaining;
  private readonly flights = inject(StatusService);
  private readonly storage = inject(StorageService);
  private readonly modals = inject(ModalService);
  private readonly router = inject(Router);
  private readonly leadOut = leadOutWithoutTrip();

  /** Accepting new times is free of charge. */
  protected readonly noChange = NO_CHANGE;
  /** In the order in which the dialog has listed them. */
  protected readonly journeyDisplayInfo = signal<readonly { journey: Journey; journeyIndex: number }[]>([]);

  private visit$?: Observable<true>;
  protected readonly load = loadEachVisit(() => {
    this.visit$ = this.payment.initialize();
    return forkJoin([this.visit$, this.storage.getItem<string[]>(AppStorageKey.ScAcknowledgeData)]).pipe(
      switchMap(([, keys]) => this.readJourneys(keys ?? [])),
      map((journeys) => this.journeyDisplayInfo.set(journeys)),
      throwIfEmpty(),
      catchError(this.leadOut),
    );
  });
  private isOpening = false;

  constructor() {
    pageVisits()
      .left$.pipe(takeUntilDestroyed())
      .subscribe(() => this.payment.destroy(this.visit$));
  }

  private readJourneys(keys: readonly string[]) {
    const journeys = this.payment.booking()?.journeys ?? [];
    return from(keys).pipe(
      map((key) => journeys.findIndex(({ journeyKey }) => journeyKey === key)),
      filter((journeyIndex) => journeyIndex >= 0),
      concatMap((journeyIndex) =>
        this.flights.getTripInformationByJourney(journeys[journeyIndex]!).pipe(
          timeout(PATIENCE),
          map(asExpected),
          catchError(() => of(journeys[journeyIndex]!)),
          map((journey) => ({ journey, journeyIndex })),
        ),
      ),
      toArray(),
    );
  }

  protected wayOut() {
    return wayOutOf(this.router.url, this.payment.booking());
  }

  protected async showExtras() {
    // Prevents a second press from opening the list twice while it loads.
    if (this.isOpening) return;
    this.isOpening = true;
    try {
      const settings = { component: ItemizedExtrasModal, modalName: 'itemizedExtrasModal', componentProps: { adjustingJourney: true } };
      await (await this.modals.createModalWithAnalyticsEvent(settings)).present();
    } finally {
      this.isOpening = false;
    }
  }

  protected onSubmit() {
    const step = nextStep(this.router.url, { balanceDue: this.payment.totalAmount() });
    if (typeof step === 'object') void this.router.navigate([step.route], { queryParamsHandling: 'preserve' });
  }
}
