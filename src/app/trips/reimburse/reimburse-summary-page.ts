import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { filter, firstValueFrom, switchMap, tap } from 'rxjs';
import { UNCONFIRMED } from '../../booking/free-commit/unconfirmed-change';
import { errorEntryOf } from '../../core/api/failure';
import { wasTold } from '../../core/api/refusal';
import { commitFailureOf, isOutdated } from '../../core/booking/commit-failure';
import { SharedLinks } from '../../core/config/shared-links';
import { subtractAmounts } from '../../core/model/money/amounts';
import { inDollars } from '../../core/model/money/whole-prices';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { MobileMyTripsRoutes } from '../../core/navigation/routes';
import { BrowserService } from '../../platform/browser/browser-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { carPriceOf } from '../../travel-commerce/cars/car-items';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { TopNavbar } from '../../ui/header/top-navbar';
import { DialogService } from '../../ui/modal/dialog-service';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { pageVisits } from '../../ui/page/page-visits';
import { pageWrites } from '../../ui/page/page-writes';
import { Sky } from '../../ui/sky/sky';
import { ChangedFlightReimbursement } from './changed-flight-reimbursement';
import { ReimburseJourneyCharge } from './reimburse-journey-charge';
import { ReimburseService } from './reimburse-service';
import type { ReimbursementMethod } from './reimburse-totals';
import { creditOf } from './reimburse-totals';
import { creditName, inPoints, refundMessageOf, worthOf } from './reimburse-words';

const tagged = (content: string) => ({
  utmTags: [
    { tag: 'utm_campaign', value: 'reimburse_summary' },
    { tag: 'utm_content', value: content },
  ],
});

/** Shows the price of the selected flights and lets the traveller choose between a refund and a credit. */
@Component({
  selector: 'booking-mobile-reimburse-summary',
  imports: [ButtonsLoading, ButtonsPrimary, ButtonsSecondary, Hyperlink, IonContent, LoadState, ReimburseJourneyCharge, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './reimburse-summary-page.html',
})
export class ReimburseSummaryPage {
  protected readonly reimburse = inject(ReimburseService);
  private readonly dialogs = inject(DialogService);
  private readonly notifications = inject(NotificationService);
  private readonly message = failureMessage();
  private readonly browser = inject(BrowserService);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly isShown = pageVisits().isShown;
  readonly writes = pageWrites();
  protected readonly base = MobileMyTripsRoutes.Base;

  protected readonly load = loadEachVisit(() =>
    this.reimburse.initializeService().pipe(
      tap(() => {
        if (this.reimburse.removedCar()) this.message.tell('Your rental car will be canceled.');
      }),
    ),
  );
  /** With a rental car, everything is refunded to the original payments if the airline offers that, so there is no credit to choose. */
  protected readonly offersCredit = computed(
    () => this.reimburse.allowCredit() && !(this.reimburse.allowRefund() && !!this.reimburse.removedCar()),
  );
  protected readonly allowsBoth = computed(() => this.reimburse.allowRefund() && this.offersCredit());
  protected readonly title = computed(() => (this.allowsBoth() ? 'Refund or Credit' : this.reimburse.allowRefund() ? 'Refund' : 'Credit'));
  /** If the flights become a credit, the car's price is still refunded to the original payment. */
  protected readonly refundingCars = computed(() => this.offersCredit() && !!this.reimburse.totals()?.carRefund);
  protected readonly refundMessage = computed(() => refundMessageOf(!!this.reimburse.trip()?.flags.journeyCanceledFlags.some(Boolean)));

  /** The parts of a credit, line by line. */
  protected readonly rows = computed(() => {
    const totals = this.reimburse.totals();
    if (!totals || !this.offersCredit()) return [];
    const { pointsTotal, carRefund } = totals;
    const credit = creditOf(totals);
    return [
      { name: 'TavroPoints', amount: pointsTotal ? inPoints(pointsTotal) : '' },
      { name: 'Flight Credit', amount: credit > 0 || !pointsTotal ? inDollars(credit) : '' },
      { name: 'Refund Original Payment', amount: carRefund ? inDollars(carRefund) : '' },
    ].filter(({ amount }) => amount);
  });
  protected readonly credit = computed(() => {
    const totals = this.reimburse.totals();
    return totals ? creditName(totals.pointsTotal, creditOf(totals)) : '';
  });
  protected readonly refund = computed(() => {
    const { total = 0, pointsTotal = 0, lyDollarTotal = 0 } = this.reimburse.totals() ?? {};
    return worthOf(pointsTotal, subtractAmounts(total, lyDollarTotal));
  });
  protected readonly inDollars = inDollars;
  protected readonly carPriceOf = carPriceOf;

  protected choose(method: ReimbursementMethod) {
    this.reimburse.reimbursementMethod.set(method);
    // The message would cover the dialog.
    this.message.close();
    const dialog = this.dialogs.open<boolean>(ChangedFlightReimbursement, { title: 'changedFlightReimbursement' });
    const confirmed$ = dialog.closed.pipe(filter((isConfirmed) => !!isConfirmed));
    this.writes.run(confirmed$.pipe(switchMap(() => this.reimburse.confirmReimbursement())), {
      done: () => this.reimburse.handleReimbursementSuccess(),
      failed: null,
      afterFailure: (failure) => this.explain(failure),
    });
  }

  protected openContract() {
    void this.browser.openPage(SharedLinks.ContractOfCarriageLink);
  }

  protected openTerms() {
    void this.browser.openPage(SharedLinks.BaseFlytavroLink + SharedLinks.TermsOfUseLink, tagged('Terms_of_Use'));
  }

  protected openFareRules() {
    void this.browser.openPage(SharedLinks.BaseFlytavroLink + SharedLinks.FareRulesLink, tagged('Fare_Rules'));
  }

  /** If the outcome is unknown, opens the trip, so that the traveller doesn't ask for the money twice. */
  private async explain(failure: unknown): Promise<boolean | undefined> {
    const meaning = commitFailureOf(failure);
    if (meaning === 'unknown') {
      void this.notifications.showSticky(UNCONFIRMED, { type: NotificationType.Warning });
      const trip = this.reimburse.getBookingRequest();
      this.reimburse.end();
      // After a log-out in another tab, the trip is gone.
      return trip ? this.openTrip(trip) : undefined;
    }
    const refused = meaning === 'refused' && this.reimburse.getBookingRequest();
    if (refused && isOutdated(failure)) return this.reimburse.leaveForTrip(refused, errorEntryOf(failure).message);
    // If the flights were already reimbursed on another device, the airline would refuse every other try, too.
    if (refused && (await firstValueFrom(this.reimburse.isDecided())) && this.isShown()) return this.reimburse.leaveForTrip(refused);
    // While the airline is working on the request, errors about tokens are not shown by themselves.
    if (meaning === 'unrelated' || !wasTold(failure))
      this.message.tell('Unable to reimburse your flight at this time. Please try again.', { timeout: 5000 });
    return undefined;
  }
}
