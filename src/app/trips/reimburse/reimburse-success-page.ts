import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { MobileJourneyCardInfo } from '../../flight-status/flight-details/mobile-journey-card-info';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { pageVisits } from '../../ui/page/page-visits';
import { Sky } from '../../ui/sky/sky';
import { SuccessJourneyHeader } from '../../widgets/journey/success-journey-header';
import { RefundPicture } from './refund-picture';
import type { Reimbursement } from './reimburse-service';
import { ReimburseService } from './reimburse-service';
import { inDollars, worthOf } from './reimburse-words';

/** Confirms the reimbursement, and invites the traveller to book again. */
@Component({
  selector: 'booking-mobile-reimburse-success',
  imports: [ButtonsPrimary, IonContent, MobileJourneyCardInfo, RefundPicture, Sky, SuccessJourneyHeader, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky>
          <booking-mobile-top-navbar [headerTitle]="isRefund() ? 'Booking Refund Confirmed' : 'Flight Credit Confirmed'" />
          <p class="py-1 text-center text-sm text-white lg:text-start">{{ subtext() }}</p>
        </app-sky>
        @if (reimbursement(); as done) {
          <div class="page-column flex flex-col gap-3">
            <app-refund-picture class="mx-auto h-[150px] w-[280px]" />
            <h2 class="text-center text-lg">{{ isRefund() ? 'Booking Refunded' : 'Booking Credited' }}</h2>
            @for (journey of done.booking.journeys; track journey.journeyKey) {
              @if (done.isReimbursed[$index]) {
                <section class="card overflow-hidden p-0!">
                  <shared-success-journey-header label="Departing On" [journey]="journey" [booking]="done.booking" />
                  <booking-mobile-journey-card-info
                    class="block p-4"
                    infoType="detailed"
                    hideBoardingTime
                    hideBundle
                    [journey]="journey"
                    [stationInformation]="done.stationInformation"
                  />
                </section>
              }
            }
            <section class="card flex items-center justify-between gap-4">
              <div>
                <h2 class="text-base">{{ isRefund() ? 'Total Refund Amount' : 'Total Flight Credit' }}</h2>
                <p class="text-sm text-muted">{{ done.paymentsUsed }}</p>
              </div>
              <b class="text-end font-heading text-2xl font-semibold text-ink-navy">{{ worthOf(done.points, done.dollars) }}</b>
            </section>
            @if (done.carRefund) {
              <section class="card flex items-center justify-between gap-4">
                <div>
                  <h2 class="text-base">Rental Car</h2>
                  <p class="text-sm text-muted">Refunded to your original form of payment</p>
                </div>
                <b class="font-heading text-2xl font-semibold text-ink-navy">{{ inDollars(done.carRefund) }}</b>
              </section>
            }
            <p class="mt-3 text-center">Ready to book your next flight?</p>
            <button type="button" id="ti-book-flights-button" class="w-full" sharedButtonsPrimary (click)="toBooking()">
              Book Flights
            </button>
          </div>
        }
      </div>
    </ion-content>
  `,
})
export class ReimburseSuccessPage {
  private readonly reimburse = inject(ReimburseService);
  private readonly router = inject(Router);

  /** A copy, because leaving the page clears the service. */
  protected readonly reimbursement = signal<Reimbursement | null>(null);
  protected readonly isRefund = computed(() => this.reimbursement()?.method === 'refund');
  protected readonly subtext = computed(() =>
    this.isRefund()
      ? 'Please allow 7-10 business days to see total refunded onto your original form of payment.'
      : `Please allow up to 24 hours for your flight credit to appear on account ${this.reimbursement()?.flightCreditAccount}.`,
  );
  protected readonly inDollars = inDollars;
  protected readonly worthOf = worthOf;

  constructor() {
    const { entered$, left$ } = pageVisits();
    entered$.pipe(takeUntilDestroyed()).subscribe(() => this.reimbursement.update((last) => this.reimburse.reimbursement() ?? last));
    left$.pipe(takeUntilDestroyed()).subscribe(() => this.reimburse.end());
  }

  protected toBooking() {
    void this.router.navigateByUrl(MobileBookingRoutes.Base);
  }
}
