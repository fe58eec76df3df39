import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import type { Observable } from 'rxjs';
import { catchError, throwIfEmpty } from 'rxjs';
import { Flows } from '../../core/model/booking/booking-codes';
import { inDollars } from '../../core/model/money/whole-prices';
import { nextStep, wayOutOf } from '../../core/navigation/flow';
import { newBundlesOf, paidSeatsNote } from '../../core/seats/paid-seats';
import { PaymentTimerService } from '../../core/session/payment-timer-service';
import { StoreService } from '../../core/state/store-service';
import { flightChangeHeading, replacedJourneyFlags } from '../../payment/changes/replaced-journeys';
import { summaryOnShow } from '../../payment/page/on-show';
import { leadOutWithoutTrip } from '../../payment/purchase/lead-out-without-trip';
import { PaymentService } from '../../payment/purchase/payment-service';
import type { FareBreakdown } from '../../payment/summary/fare-charge';
import { PaymentTimer } from '../../payment/summary/payment-timer';
import { SummaryMain } from '../../payment/summary/summary-main';
import { TripSum } from '../../travel-commerce/trip-sum';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { pageVisits } from '../../ui/page/page-visits';
import { Sky } from '../../ui/sky/sky';
import { Callout } from '../../widgets/callout/callout';
import { TotalBar } from '../../widgets/total-bar/total-bar';
import { SummaryFareBreakdownDrawer } from './summary-fare-breakdown-drawer';

/** Shows what a change of a booked trip costs or refunds, before the payment. */
@Component({
  selector: 'app-summary',
  imports: [
    ButtonsPrimary,
    Callout,
    IonContent,
    LoadState,
    PaymentTimer,
    Sky,
    SummaryFareBreakdownDrawer,
    SummaryMain,
    TopNavbar,
    TotalBar,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky>
          <booking-mobile-top-navbar
            showBackButton
            [headerTitle]="summary().showAllUi ? 'Your Flight Details' : 'Edit Summary'"
            [defaultHref]="wayOut()"
            [redirectUri]="url()"
          />
        </app-sky>
        <div class="page-column flex flex-col gap-3">
          @if (load.state() === 'ready') {
            <booking-mobile-payment-timer [timeRemaining]="timeRemaining()" />
            @if (changeHeading(); as text) {
              <h2 class="text-sm tracking-wide text-primary-dark">{{ text }}</h2>
            }
            <app-summary-main
              [flow]="summary().flow"
              [showAllUi]="summary().showAllUi"
              [showDifference]="summary().showDifference"
              [showSummaryPageSummary]="summary().showAllUi || summary().showDifference"
              [queryParams]="query()"
              (breakdownClicked)="showBreakdown($event)"
            />
            @if (paidSeats(); as text) {
              <shared-callout>{{ text }}</shared-callout>
            }
          } @else {
            <app-load-state
              [load]="load"
              heights="64 240"
              label="Loading your changes"
              failed="Unable to retrieve your changes. Please try again later."
            />
          }
        </div>
        <aside class="page-aside page-bar" aria-label="Continue">
          <app-total-bar
            [label]="change() ? '' : 'Total Due'"
            [isChange]="!!change()"
            [isUnpaid]="!!change()?.isUnpaid"
            [guests]="sum.guests()"
            [dollars]="load.state() === 'failed' ? null : shown().dollars"
            [points]="shown().points"
            [note]="note()"
            [isLoading]="load.state() === 'loading'"
          >
            <button
              type="button"
              id="ti-summary-continue-button"
              sharedButtonsPrimary
              [disabled]="load.state() !== 'ready'"
              (click)="onSubmit()"
            >
              Continue To Payment
            </button>
          </app-total-bar>
        </aside>
      </div>
    </ion-content>
    @let price = breakdown();
    <booking-mobile-summary-fare-breakdown-drawer
      [baseFare]="price?.fareAndBundleCost?.fareCost ?? 0"
      [farePoints]="price?.fareAndBundleCost?.farePoints ?? 0"
      [bundlePrice]="price?.fareAndBundleCost?.bundleCost ?? 0"
      [bundlePoints]="price?.fareAndBundleCost?.bundlePoints ?? 0"
      [fareType]="price?.fareType ?? ''"
      [showDifference]="summary().showDifference"
    />
  `,
})
export class SummaryPage {
  private readonly payment = inject(PaymentService);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly leadOut = leadOutWithoutTrip();
  private readonly drawer = viewChild.required(SummaryFareBreakdownDrawer);
  protected readonly timeRemaining = inject(PaymentTimerService).timeRemaining;

  /** Includes the query. The outlet keeps the page alive, so it may show one change after another. */
  protected readonly url = signal(this.router.url);
  protected readonly query = computed(() => this.router.parseUrl(this.url()).queryParams as Partial<Record<string, string>>);
  protected readonly summary = computed(() => summaryOnShow(this.url()));
  protected readonly changeHeading = computed(() => {
    if (this.summary().flow !== Flows.AdjustJourney) return '';
    return flightChangeHeading(replacedJourneyFlags(this.payment.booking(), this.payment.originalBooking()));
  });
  protected readonly paidSeats = computed(() => {
    const [before, after] = [this.payment.originalBooking(), this.payment.booking()];
    return before && after ? paidSeatsNote(before, newBundlesOf(before, after), after) : '';
  });
  protected readonly breakdown = signal<FareBreakdown | null>(null);

  protected readonly sum = inject(TripSum);
  /** Null if the traveller only pays what was owed before. */
  protected readonly change = computed(() => {
    const before = this.payment.originalBooking();
    return before && this.sum.ofChange(before);
  });
  protected readonly shown = computed(() => this.change() ?? { dollars: this.payment.totalAmount(), points: this.sum.points() });
  /** The next page also asks for what was owed before, so that amount is announced here. */
  protected readonly note = computed(() => {
    const due = this.payment.totalAmount();
    if (!this.change()) return '';
    return due > 0 && due !== this.change()!.dollars ? `Total Due: ${inDollars(due)}` : 'Subtotal';
  });

  private visit$?: Observable<true>;
  protected readonly load = loadEachVisit(() => {
    this.url.set(this.router.url);
    const { showExistingCharges, showFareDiff } = this.query();
    this.visit$ = this.payment.initialize(false, showExistingCharges === 'true', showFareDiff === 'true');
    return this.visit$.pipe(throwIfEmpty(), catchError(this.leadOut));
  });

  constructor() {
    pageVisits()
      .left$.pipe(takeUntilDestroyed())
      .subscribe(() => this.payment.destroy(this.visit$));
  }

  protected wayOut() {
    return wayOutOf(this.url(), this.store.snapshot().booking);
  }

  protected showBreakdown(price: FareBreakdown) {
    this.breakdown.set(price);
    this.drawer().openDrawer();
  }

  protected onSubmit() {
    const step = nextStep(this.url(), { balanceDue: this.payment.totalAmount() });
    if (typeof step === 'object') void this.router.navigate([step.route], { queryParamsHandling: 'preserve' });
  }
}
