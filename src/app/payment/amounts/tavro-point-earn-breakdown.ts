import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MonetaryCardholderService } from '../../loyalty/monetary-cardholder-service';
import { ModalLayout } from '../../ui/modal/modal-layout';
import { LoadFailure } from '../../ui/page/load-failure';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { PaymentService } from '../purchase/payment-service';
import { PointsPipe } from '../trip-total/points-pipe';
import { PriceRow } from '../trip-total/price-row';

/** A full-screen breakdown of what earns the booking's points. */
@Component({
  selector: 'app-tavro-point-earn-breakdown',
  imports: [LoadFailure, ModalLayout, PointsPipe, PriceRow, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout>
      <h2 header-content class="mb-4 text-xl">Tavro Point Breakdown</h2>
      <div body-content class="px-4 pb-8">
        @if (hasFailed()) {
          <app-load-failure text="We couldn't work out your points." (again)="estimate()" />
        } @else {
          <div class="card">
            @for (line of tavropointsBreakdown(); track line.categoryName) {
              <app-price-row class="py-1.5!">
                {{ line.categoryName }}
                <ng-container ngProjectAs="[amount]">
                  @if (line.points === null) {
                    <app-skeleton label="Loading points" width="56px" height="16px" />
                  } @else {
                    <b class="font-semibold text-ink">{{ line.points | points }}</b>
                  }
                </ng-container>
              </app-price-row>
            }
          </div>
        }
      </div>
    </booking-mobile-modal-layout>
  `,
})
export class TavroPointEarnBreakdown {
  private readonly payment = inject(PaymentService);
  private readonly cardholder = inject(MonetaryCardholderService);
  private readonly lifetime = inject(DestroyRef);

  protected readonly tavropointsBreakdown = signal(this.getEmptyBreakdown());
  protected readonly hasFailed = signal(false);

  constructor() {
    this.estimate();
  }

  protected estimate() {
    this.hasFailed.set(false);
    this.cardholder
      .getAccrualBreakdownEstimate(this.payment.booking(), this.payment.appliedPointsMonetized())
      .pipe(takeUntilDestroyed(this.lifetime))
      .subscribe({ next: (lines) => this.tavropointsBreakdown.set(lines), error: () => this.hasFailed.set(true) });
  }

  /** The lines to show until their points are known. */
  private getEmptyBreakdown(): { categoryName: string; points: number | null }[] {
    const booking = this.payment.booking();
    return booking ? this.cardholder.getFormattedRewardCategoriesFromBooking(booking) : [];
  }
}
