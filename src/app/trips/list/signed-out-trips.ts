import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { IdentityTokens } from '../../core/api/identity-tokens';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { MobileMyTripsRoutes } from '../../core/navigation/routes';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { FindBooking } from '../../widgets/find-booking/find-booking';
import { Postcards } from './postcards';

/** Shown in place of the trips if nobody is signed in. Offers the sign-in, and a search for a single trip. */
@Component({
  selector: 'app-signed-out-trips',
  imports: [ButtonsPrimary, ButtonsSecondary, FindBooking, Hyperlink, Postcards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-4 lg:grid-cols-2 lg:gap-6' },
  template: `
    <div class="min-w-0">
      <section class="card flex flex-col items-center gap-4 text-center">
        <p>For the best experience, log in or sign up for your Tavry Rewards® account today.</p>
        <button type="button" class="w-full" sharedButtonsPrimary (click)="redirectToLogin()">Log In</button>
        <p class="text-sm">
          Don't have an account?
          <button type="button" sharedHyperlink class="font-semibold" (click)="redirectToLogin(true)">Sign Up</button>
        </p>
      </section>
      <p
        class="my-3 flex items-center gap-3 text-sm text-muted before:h-px before:flex-1 before:bg-field after:h-px after:flex-1 after:bg-field"
      >
        OR
      </p>
      <section class="card">
        <h2 class="mb-3 text-base">View Trip Details Without An Account</h2>
        @if (recordLocator()) {
          <p class="mb-3 text-sm">Enter your last name to open trip {{ recordLocator() }}.</p>
        }
        <shared-find-booking [recordLocator]="recordLocator()" (bookingEntered)="viewMyTrip($event)">
          <button type="submit" class="mt-1 w-full" sharedButtonsSecondary>View My Trip</button>
        </shared-find-booking>
      </section>
    </div>
    <app-postcards />
  `,
})
export class SignedOutTrips {
  private readonly identity = inject(IdentityTokens, { optional: true });
  private readonly navigation = inject(NavController);
  private readonly destroyRef = inject(DestroyRef);
  /** The trip that a link named without the last name. */
  protected readonly recordLocator = toSignal(inject(ActivatedRoute).queryParamMap.pipe(map((query) => query.get('recordLocator') ?? '')), {
    initialValue: '',
  });

  protected redirectToLogin(signup = false) {
    const path = this.recordLocator() ? `${MobileMyTripsRoutes.Booking}/${this.recordLocator()}` : undefined;
    this.identity?.loginUser(path, signup).pipe(takeUntilDestroyed(this.destroyRef)).subscribe();
  }

  /** The trip's own page checks whether the code and the last name match. */
  protected viewMyTrip({ recordLocator, lastName }: BookingRequest) {
    void this.navigation.navigateForward([MobileMyTripsRoutes.Booking, recordLocator.toUpperCase()], { queryParams: { lastName } });
  }
}
