import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { requestOf } from '../../core/booking/booking-data-service';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { inDollars } from '../../core/model/money/whole-prices';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { pageVisits } from '../../ui/page/page-visits';
import { Sky } from '../../ui/sky/sky';
import { GoneFlight } from '../cancel/gone-flight';
import { HotelStays } from '../warnings/hotel-stays';
import { RefundPicture } from './refund-picture';
import type { Reimbursement } from './reimburse-service';
import { ReimburseService } from './reimburse-service';
import { creditName, worthOf } from './reimburse-words';

/** Confirms the reimbursement, and invites the traveller to book again. */
@Component({
  selector: 'booking-mobile-reimburse-success',
  imports: [ButtonsPrimary, ButtonsSecondary, GoneFlight, HotelStays, IonContent, RefundPicture, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky>
          <booking-mobile-top-navbar [headerTitle]="isRefund() ? 'Booking Refund Confirmed' : credit() + ' Confirmed'" />
        </app-sky>
        @if (reimbursement(); as done) {
          <div class="page-column flex flex-col gap-3">
            <section class="card">
              <div class="flex items-center gap-3.5">
                <app-refund-picture class="h-16 w-[120px] flex-none max-[22.4375rem]:hidden" />
                <div>
                  <h2 class="font-sans text-xs leading-4 font-semibold tracking-widest text-primary-dark uppercase">
                    {{ isRefund() ? 'Booking Refunded' : 'Booking Credited' }}
                  </h2>
                  <p class="text-sm">{{ isRefund() ? 'Total Refund Amount' : 'Total ' + credit() }}</p>
                  <b class="font-heading text-2xl leading-8 font-semibold text-ink-navy">{{ worthOf(done.points, done.dollars) }}</b>
                </div>
              </div>
              @if (done.paymentsUsed) {
                <p class="mt-2 text-sm font-semibold">{{ done.paymentsUsed }}</p>
              }
              <p class="mt-1 text-sm text-muted">{{ subtext() }}</p>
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
            @for (journey of done.booking.journeys; track journey.journeyKey) {
              @if (done.isReimbursed[$index]) {
                <app-gone-flight [journey]="journey" [booking]="done.booking" [stationInformation]="done.stationInformation" />
              }
            }
            @if (isPartial()) {
              <button type="button" class="w-full" sharedButtonsSecondary (click)="viewTrip()">View Your Trip</button>
            } @else {
              <app-hotel-stays [booking]="done.booking" />
            }
            <p class="mt-3 text-center font-heading font-semibold text-ink-navy">Ready to book your next flight?</p>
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
  private readonly openTrip = inject(OPEN_TRIP);

  /** A copy, because leaving the page clears the service. */
  protected readonly reimbursement = signal<Reimbursement | null>(null);
  protected readonly isRefund = computed(() => this.reimbursement()?.method === 'refund');
  /** Whether other flights of the trip are still booked. */
  protected readonly isPartial = computed(() => !!this.reimbursement()?.isReimbursed.includes(false));
  protected readonly credit = computed(() => {
    const { points = 0, dollars = 0 } = this.reimbursement() ?? {};
    return creditName(points, dollars);
  });
  protected readonly subtext = computed(() => {
    if (this.isRefund()) return 'Please allow 7-10 business days to see total refunded onto your original form of payment.';
    return `Please allow up to 24 hours for the ${this.credit() === LOYALTY_REWARD_NAME ? LOYALTY_REWARD_NAME : 'flight credit'} to appear.`;
  });
  protected readonly inDollars = inDollars;
  protected readonly worthOf = worthOf;

  constructor() {
    const { entered$, left$ } = pageVisits();
    entered$.pipe(takeUntilDestroyed()).subscribe(() => this.reimbursement.update((last) => this.reimburse.reimbursement() ?? last));
    left$.pipe(takeUntilDestroyed()).subscribe(() => this.reimburse.end());
  }

  protected viewTrip() {
    void this.openTrip(requestOf(this.reimbursement()!.booking));
  }

  protected toBooking() {
    void this.router.navigateByUrl(MobileBookingRoutes.Base);
  }
}
