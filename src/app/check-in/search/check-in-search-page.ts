/*
 * Takes the details from the search form, tests whether that trip can be checked in, and opens the
 * step that fits the result. The check-in service sits in a script of its own, which is fetched
 * early and requested again on submit. Until a submitted request ends, the form shows that it is
 * busy.
 */
import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { defer, map, switchMap, takeUntil } from 'rxjs';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { MobileCheckInRoutes } from '../../core/navigation/routes';
import { firstUse } from '../../platform/loading/first-use';
import { lazily } from '../../platform/loading/lazily';
import { TopNavbar } from '../../ui/header/top-navbar';
import { pageVisits } from '../../ui/page/page-visits';
import { pageWrites } from '../../ui/page/page-writes';
import { Sky } from '../../ui/sky/sky';
import type { CheckInReadyResult, CheckInService } from '../flow/check-in-service';
import { CheckInForm } from './check-in-form';

/** Loaded while the traveller types, because it brings the dialogs. */
const loadCheckIn = () => lazily(() => import('../flow/check-in-service'));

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
  /**
   * Used to get CheckInService once its script has arrived. Injecting it in a field would need a
   * normal import, which would pull the dialogs into this page's script; the import above is for
   * types only.
   */
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly left$ = pageVisits().left$;
  private readonly writes = pageWrites();
  protected readonly isBusy = this.writes.isBusy;

  constructor() {
    // A failure stays silent here, because the traveller hasn't asked for anything yet. onSubmit
    // requests the script again and shows a message if that fails.
    void firstUse.then(loadCheckIn).catch(() => undefined);
  }

  /**
   * The result travels as a function that opens the next page, and is called only in done. Leaving
   * the page first ends the stream, so a late answer can't navigate away from wherever the
   * traveller has gone.
   */
  protected onSubmit(request: BookingRequest) {
    const ready$ = defer(loadCheckIn).pipe(
      switchMap(({ CheckInService }) => {
        // Can't be fetched any earlier, since the class itself comes with the loaded script.
        const checkIn = this.injector.get(CheckInService);
        return checkIn.runCheckInReadyTest(request).pipe(map((result) => () => this.open(checkIn, result)));
      }),
      // A traveller who leaves no longer wants the trip in the session.
      takeUntil(this.left$),
    );
    // The check-in reports its own failures, so only its script can be missing.
    this.writes.run(ready$, { done: (open) => open(), failed: 'Check-in can’t be opened right now. Please try again.' });
  }

  /**
   * Without a result the traveller stays on this page and can try again. Otherwise
   * goToBoardingPasses decides between the passes of the journey found and the guests' details,
   * where the check-in goes on.
   */
  private open(checkIn: CheckInService, result: CheckInReadyResult | null): void | Promise<boolean> {
    if (!result) return;
    if (!result.goToBoardingPasses) return checkIn.openGuestInfo(result);
    return this.router.navigate([MobileCheckInRoutes.BoardingPasses, result.journeyKey]);
  }
}
