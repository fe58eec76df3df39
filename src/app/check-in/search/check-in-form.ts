/*
 * Offers the search for a trip, and above it a card for logging in or signing up while nobody is
 * signed in. The sign-in state decides whether the search starts folded, and a button lets
 * signed-out travellers open it. The form looks nothing up itself: it passes the entered details
 * to its parent, which reports back through isBusy.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, linkedSignal, output } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { IdentityTokens } from '../../core/api/identity-tokens';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { StoreService } from '../../core/state/store-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { Collapse } from '../../ui/collapse/collapse';
import { ChevronIcon } from '../../ui/icons/chevron-icon';
import { FindBooking } from '../../widgets/find-booking/find-booking';

/** Finds the trip to check in by its code and a guest's name. Invites travellers who aren't signed in to do that first. */
@Component({
  selector: 'shared-check-in-form',
  imports: [ButtonsLoading, ButtonsPrimary, ChevronIcon, Collapse, FindBooking, Hyperlink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-4' },
  template: `
    @if (!isSignedIn()) {
      <section class="card flex flex-col items-center gap-4 text-center">
        <p class="text-balance">For the best experience, log in or sign up for your Tavry Rewards<sup>®</sup> account today.</p>
        <button type="button" class="w-full" sharedButtonsPrimary [isOutlined]="!collapseCheckin()" (click)="redirectToLogin()">
          Log In
        </button>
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
        <shared-find-booking class="pt-3" (bookingEntered)="bookingEntered.emit($event)">
          <button type="submit" class="mt-1 w-full" sharedButtonsPrimary [sharedButtonsLoading]="isBusy()">Check In</button>
        </shared-find-booking>
      </shared-collapse>
    </section>
  `,
})
export class CheckInForm {
  /**
   * Null where no provider is set up. The buttons for logging in then do nothing.
   */
  private readonly identity = inject(IdentityTokens, { optional: true });
  /**
   * Kept in a field because takeUntilDestroyed can't inject it by itself inside a click handler.
   */
  private readonly destroyRef = inject(DestroyRef);

  /** Whether the app is looking for the entered trip. */
  readonly isBusy = input(false);
  /**
   * Hands on what the inner form has collected. The parent starts the search and should set isBusy
   * until it ends.
   */
  readonly bookingEntered = output<BookingRequest>();

  /** Counts as signed out until the app knows, so that a late answer doesn't collapse a form that the traveller has opened. */
  protected readonly isSignedIn = toSignal(inject(StoreService).authenticated$.pipe(map(Boolean)), { requireSync: true });
  /**
   * Follows the sign-in state, but can be overwritten by a click until that state changes. Signed
   * out it starts as true, and a click makes it false. Another signed-out answer changes nothing,
   * while signing in sets it to false, which matters because members get no button to unfold the
   * form.
   */
  protected readonly collapseCheckin = linkedSignal(() => !this.isSignedIn());

  /**
   * Needed only while signed out, since the button is not rendered otherwise. A later change of
   * the sign-in state replaces the value set here.
   */
  protected toggleCheckinForm() {
    this.collapseCheckin.update((isFolded) => !isFolded);
  }

  /**
   * Both buttons end here, and only "Sign up" passes true. The subscription ends with the form, so
   * an answer after that is ignored.
   */
  protected redirectToLogin(signup = false) {
    this.identity?.loginUser(undefined, signup).pipe(takeUntilDestroyed(this.destroyRef)).subscribe();
  }
}
