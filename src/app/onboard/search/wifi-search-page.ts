/*
 * Passes the submitted record locator and last name to the lookup service, hands the booking that
 * comes back to WifiService and goes on to the onboard base page. Signing in or up is a separate
 * way out of the page. Whether the traveller is signed in doesn't affect the lookup; it only
 * decides if the form is open at first.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, linkedSignal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { AuthService } from '../../core/identity/auth-service';
import { MobileOnboardExperienceRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Chevron } from '../../ui/icons/chevron';
import { pageWrites } from '../../ui/page/page-writes';
import { Sky } from '../../ui/sky/sky';
import { FindBooking } from '../../widgets/find-booking/find-booking';
import { BOOKING_NOT_FOUND, WifiLookupService } from '../access/wifi-lookup-service';
import { WifiService } from '../access/wifi-service';

/** Lets a traveller on board look up the trip for which they want to buy wifi. They don't need an account for that. */
@Component({
  selector: 'booking-mobile-wifi-search',
  imports: [ButtonsLoading, ButtonsPrimary, Chevron, FindBooking, Hyperlink, IonContent, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './wifi-search-page.html',
})
export class WifiSearchPage {
  private readonly lookups = inject(WifiLookupService);
  private readonly wifi = inject(WifiService);
  private readonly auth = inject(AuthService);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly writes = pageWrites();
  /**
   * With requireSync, toSignal throws if authenticated$ has no value at the moment of subscribing,
   * and in return the signal is never undefined.
   */
  protected readonly isSignedIn = toSignal(inject(StoreService).authenticated$, { requireSync: true });
  /** Reset to the default when the traveller signs in or out. */
  protected readonly isFormOpen = linkedSignal(() => !!this.isSignedIn());

  protected redirectToLogin(signup = false) {
    this.auth.loginUser(this.router.url, signup).pipe(takeUntilDestroyed(this.destroyRef)).subscribe();
  }

  protected toggleForm() {
    // The traveller's choice holds until isSignedIn changes. Then the linked signal computes its
    // default again: open when signed in, closed when not.
    this.isFormOpen.update((isOpen) => !isOpen);
  }

  protected onSubmit({ recordLocator, lastName }: BookingRequest) {
    this.writes.run(this.lookups.lookup(recordLocator, lastName), {
      done: (found) => {
        // Stores what the lookup returned, not what was typed, and does so before navigating, so
        // that WifiService already holds the booking when the next page starts.
        this.wifi.setManualBookingLookup(found.recordLocator, found.lastName, found.booking);
        return this.router.navigateByUrl(MobileOnboardExperienceRoutes.Base);
      },
      failed: BOOKING_NOT_FOUND,
    });
  }
}
