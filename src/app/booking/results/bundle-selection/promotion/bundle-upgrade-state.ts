/*
 * Follows the signed-in account and keeps a name and a count of upgrades in signals. Login and
 * logout run through one stream, in which a logout counts as an account of null. Each new account
 * replaces the name at once and restarts the count.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, map, merge, of, startWith, switchMap, take } from 'rxjs';
import type { Profile } from '../../../../core/model/account';
import { firstNameOf } from '../../../../core/model/first-name';
import { StoreService } from '../../../../core/state/store-service';
import { LoyaltyBenefitsService } from '../../../../loyalty/loyalty-benefits-service';

/** Knows how many bundle upgrades the signed-in member has, and the name to greet them by. */
@Injectable({ providedIn: 'root' })
export class BundleUpgradeState {
  private readonly benefits = inject(LoyaltyBenefitsService);

  readonly guestName = signal('');
  readonly upgradeCount = signal(0);
  /**
   * Needs both values, because the reminder greets by name.
   */
  readonly showReminder = computed(() => this.upgradeCount() > 0 && !!this.guestName());

  constructor() {
    const { user$, onLogOut$ } = inject(StoreService);
    // With logout in the same stream, switchMap drops a count still under way, so it can't arrive
    // after the member has left.
    merge(user$, onLogOut$.pipe(map(() => null)))
      .pipe(
        switchMap((user) => {
          // The account may arrive before its profile.
          const profile: Profile | undefined = user?.profile;
          this.guestName.set(firstNameOf(profile));
          return profile ? this.countUpgrades() : of(0);
        }),
        takeUntilDestroyed(),
      )
      .subscribe((count) => this.upgradeCount.set(count));
  }

  /**
   * Starts with 0 so that the previous count doesn't stay while the request runs. A failure also
   * counts as 0 and is caught here, which keeps the outer stream alive for the next account.
   */
  private countUpgrades() {
    return this.benefits.getBundleUpgrades().pipe(
      take(1),
      map(({ bundleUpgrades }) => bundleUpgrades?.length ?? 0),
      catchError(() => of(0)),
      startWith(0),
    );
  }
}
