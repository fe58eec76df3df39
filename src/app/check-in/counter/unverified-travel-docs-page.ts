/*
 * Sends guests to the airport counter for a check of their documents, and offers ways to the list
 * of requirements and back to their trip. On entry the page works out which booking it is about,
 * from the store or else from its own address, and keeps the result in a signal. The button back
 * to the trip relies on that signal alone.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { requestOf } from '../../core/booking/booking-data-service';
import { SharedLinks } from '../../core/config/shared-links';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { MobileMyTripsRoutes } from '../../core/navigation/routes';
import { lastNameFor } from '../../core/state/last-names';
import { StoreService } from '../../core/state/store-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { TopNavbar } from '../../ui/header/top-navbar';
import { InformationCircle } from '../../ui/icons/information-circle';
import { pageVisits } from '../../ui/page/page-visits';
import { Sky } from '../../ui/sky/sky';

/** For guests who must show their passports at the airport before they get a boarding pass. */
@Component({
  selector: 'app-unverified-travel-docs',
  imports: [ButtonsPrimary, Hyperlink, InformationCircle, IonContent, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky><booking-mobile-top-navbar headerTitle="Boarding Pass" showBackButton defaultHref="/tabs/more" /></app-sky>
        <div class="page-column page-column-wide">
          <section class="card grid items-center gap-6 md:grid-cols-2 md:p-8!">
            <div class="grid justify-items-start gap-4">
              <h2 class="text-xl text-pretty md:text-2xl">Your documents need to be verified at the airport</h2>
              <p>
                Please visit our check-in counter upon arrival to verify your passport and required travel documents and receive your
                boarding pass.
              </p>
              <button type="button" sharedHyperlink (click)="openRequirementsPage()">Check out requirements here.</button>
              <p class="flex gap-3 rounded-xl bg-tint p-4 text-sm">
                <shared-information-circle class="size-5 shrink-0 text-primary" aria-hidden="true" />
                Please arrive 3 hours before departure. Checked bags must be dropped off 1 hour before your flight.
              </p>
              <button type="button" class="w-full md:w-auto" sharedButtonsPrimary (click)="goToMyTrips()">Return to Trip Details</button>
            </div>
            <img class="w-full" src="/assets/images/agent_at_counter.svg" width="480" height="320" alt="See tavro agent at counter" />
          </section>
        </div>
      </div>
    </ion-content>
  `,
})
export class UnverifiedTravelDocsPage {
  private readonly store = inject(StoreService);
  private readonly browser = inject(BrowserService);
  private readonly router = inject(Router);
  private readonly openTrip = inject(OPEN_TRIP);

  /**
   * The booking as it was known on the last entry. It is null before the first entry, and when
   * neither the store nor the address names one.
   */
  private readonly trip = signal<BookingRequest | null>(null);

  constructor() {
    // Reads again on every entry and not just once in the constructor, because Ionic can keep a
    // page alive in its stack and show it again later, when another booking may be in hand.
    pageVisits()
      .entered$.pipe(takeUntilDestroyed())
      .subscribe(() => this.trip.set(this.readTrip()));
  }

  /**
   * Uses the trip noted on entry, so the button still works if the store has lost its booking
   * since. With no trip noted it goes to the trips page.
   */
  protected goToMyTrips() {
    const trip = this.trip();
    void (trip ? this.openTrip(trip) : this.router.navigateByUrl(MobileMyTripsRoutes.Base));
  }

  protected openRequirementsPage() {
    void this.browser.openPage(SharedLinks.BaseFlytavroLink + SharedLinks.IdentifyingDocumentsLink);
  }

  /** After a refused check-in there is no booking in hand any more, but the address names it. */
  private readTrip(): BookingRequest | null {
    const { booking } = this.store.snapshot();
    // A booking that has no record locator can't be requested again, so it is passed over and the
    // address is tried instead.
    if (booking?.recordLocator) return requestOf(booking);
    const { recordLocator } = this.router.parseUrl(this.router.url).queryParams as Partial<Record<string, string>>;
    // The address holds only the locator, so the last name has to be looked up. With
    // ?recordLocator=ABC123 the request is for ABC123, and without a locator, or with an empty
    // one, the result is null.
    return recordLocator ? { recordLocator, lastName: lastNameFor(recordLocator) } : null;
  }
}
