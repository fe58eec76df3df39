import { ChangeDetectionStrategy, Component, DestroyRef, inject, linkedSignal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IdentityTokens } from '../../core/api/identity-tokens';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { MobileCheckInRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { Collapse } from '../../ui/collapse/collapse';
import { ChevronIcon } from '../../ui/icons/chevron-icon';
import { pageWrites } from '../../ui/page/page-writes';
import { FindBooking } from '../../widgets/find-booking/find-booking';
import type { CheckInReadyResult } from '../flow/check-in-service';
import { CheckInService } from '../flow/check-in-service';

/** Finds the trip to check in by its code and a guest's name. Who isn't signed in is invited to do that first. */
@Component({
  selector: 'shared-check-in-form',
  imports: [ButtonsLoading, ButtonsPrimary, ChevronIcon, Collapse, FindBooking, Hyperlink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-4' },
  template: `
    @if (!isSignedIn()) {
      <section class="card flex flex-col items-center gap-4 text-center">
        <p>For the best experience, log in or sign up for your Tavry Rewards<sup>®</sup> account today.</p>
        <button type="button" class="w-full" sharedButtonsPrimary (click)="redirectToLogin()">Log In</button>
        <p class="text-sm">
          Don't have an account?
          <button type="button" sharedHyperlink class="font-semibold" (click)="redirectToLogin(true)">Sign up</button>
        </p>
      </section>
    }
    <section class="card" aria-label="Find your trip">
      <p class="text-center font-heading text-lg font-semibold text-ink-navy">Have a nice flight.</p>
      @if (!isSignedIn()) {
        <button
          type="button"
          class="mx-auto mt-1 flex min-h-11 items-center gap-1 text-sm font-semibold text-primary"
          aria-controls="check-in-without-account"
          [attr.aria-expanded]="!collapseCheckin()"
          (click)="toggleCheckinForm()"
        >
          Check in without an account
          <shared-chevron-icon variant="mini" [class]="collapseCheckin() ? 'rotate-90' : '-rotate-90'" />
        </button>
      }
      <shared-collapse id="check-in-without-account" [expanded]="!collapseCheckin()">
        <shared-find-booking class="pt-3" (bookingEntered)="onSubmit($event)">
          <button type="submit" class="mt-1 w-full" sharedButtonsPrimary [sharedButtonsLoading]="isBusy()">Check In</button>
        </shared-find-booking>
      </shared-collapse>
    </section>
  `,
})
export class CheckInForm {
  private readonly checkIn = inject(CheckInService);
  private readonly identity = inject(IdentityTokens, { optional: true });
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly isSignedIn = toSignal(inject(StoreService).authenticated$, { requireSync: true });
  protected readonly collapseCheckin = linkedSignal(() => !this.isSignedIn());
  private readonly writes = pageWrites();
  protected readonly isBusy = this.writes.isBusy;

  protected toggleCheckinForm() {
    this.collapseCheckin.update((isFolded) => !isFolded);
  }

  protected redirectToLogin(signup = false) {
    this.identity?.loginUser(undefined, signup).pipe(takeUntilDestroyed(this.destroyRef)).subscribe();
  }

  protected onSubmit(request: BookingRequest) {
    // What is wrong with the trip has been told.
    this.writes.run(this.checkIn.runCheckInReadyTest(request), { done: (result) => this.open(result), failed: null });
  }

  private open(result: CheckInReadyResult | null): void | Promise<boolean> {
    if (!result) return;
    if (!result.goToBoardingPasses) return this.checkIn.openGuestInfo(result);
    return this.router.navigate([MobileCheckInRoutes.BoardingPasses, result.journeyKey]);
  }
}
