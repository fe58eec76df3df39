import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { takeUntil } from 'rxjs';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { MobileCheckInRoutes } from '../../core/navigation/routes';
import { TopNavbar } from '../../ui/header/top-navbar';
import { pageVisits } from '../../ui/page/page-visits';
import { pageWrites } from '../../ui/page/page-writes';
import { Sky } from '../../ui/sky/sky';
import type { CheckInReadyResult } from '../flow/check-in-service';
import { CheckInService } from '../flow/check-in-service';
import { CheckInForm } from './check-in-form';

/** The start of a check-in when no trip is at hand. */
@Component({
  selector: 'app-check-in-search',
  imports: [CheckInForm, IonContent, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky><booking-mobile-top-navbar headerTitle="Check In" showBackButton defaultHref="/tabs/more" /></app-sky>
        <div class="page-column"><shared-check-in-form [isBusy]="isBusy()" (bookingEntered)="onSubmit($event)" /></div>
      </div>
    </ion-content>
  `,
})
export class CheckInSearchPage {
  private readonly checkIn = inject(CheckInService);
  private readonly router = inject(Router);
  private readonly left$ = pageVisits().left$;
  private readonly writes = pageWrites();
  protected readonly isBusy = this.writes.isBusy;

  protected onSubmit(request: BookingRequest) {
    // A traveller who leaves no longer wants the trip in the session. Failures have already been reported.
    const ready$ = this.checkIn.runCheckInReadyTest(request).pipe(takeUntil(this.left$));
    this.writes.run(ready$, { done: (result) => this.open(result), failed: null });
  }

  private open(result: CheckInReadyResult | null): void | Promise<boolean> {
    if (!result) return;
    if (!result.goToBoardingPasses) return this.checkIn.openGuestInfo(result);
    return this.router.navigate([MobileCheckInRoutes.BoardingPasses, result.journeyKey]);
  }
}
