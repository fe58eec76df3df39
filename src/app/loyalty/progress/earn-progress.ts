/*
 * Shows the points gauge with a line of text below it that says how many points are missing. The
 * points come from the loyalty store, and the level with its limits is computed from them, so a
 * new value there changes the gauge and text together. This component requests nothing itself and
 * shows a placeholder until the store holds points.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LoyaltyStoreService } from '../../core/account/loyalty-store-service';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { LoyaltyTier } from '../../core/model/booking/booking-codes';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { earnBand } from './earn-band';
import { EarnTracker } from './earn-tracker';

/** Shows how close this year's points are to next year's level. */
@Component({
  selector: 'shared-earn-progress',
  imports: [DecimalPipe, EarnTracker, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <h2 class="mb-4 text-center text-lg">My {{ earningYear }} Progress</h2>
    @if (loading()) {
      <app-skeleton label="Loading loyalty tier benefits" height="413px" />
    } @else {
      <shared-earn-tracker
        [level]="band().level"
        [currentLevelMin]="band().currentLevelMin"
        [nextLevelMin]="band().nextLevelMin"
        [currentPoints]="points()"
        [isLoading]="loading()"
      />
      <div class="mt-4 text-center text-pretty">
        @if (isTavryClub()) {
          <p class="font-heading font-semibold text-ink-navy">Welcome to the Tavry Club</p>
          <p class="text-sm text-muted">Thank you for being one of our very best Guests!</p>
        } @else {
          <p class="font-heading font-semibold text-ink-navy">To reach {{ band().nextLevelName }}</p>
          <p class="text-sm text-muted">
            Earn {{ band().nextLevelMin - points() | number: '1.0-0' : 'en-US' }} more {{ pointsName }} by the end of this year.
          </p>
        }
      </div>
    }
  `,
})
export class EarnProgress {
  private readonly earn = toSignal(inject(LoyaltyStoreService).loyaltyEarnSubject, { requireSync: true });

  /** Below zero until the points are known. */
  protected readonly points = computed(() => this.earn()?.qualifyingPoints ?? -1);
  /**
   * Zero points are a valid result, so only a negative number means that there is nothing to show
   * yet.
   */
  protected readonly loading = computed(() => this.points() < 0);
  /**
   * The template reads this only after loading, so the placeholder of -1 isn't looked up as
   * points. With 20,000 points the next level begins at 30,000, and the text asks for 10,000 more.
   */
  protected readonly band = computed(() => earnBand(this.points()));
  /**
   * The highest level has nothing left to reach, so a welcome replaces the missing points.
   */
  protected readonly isTavryClub = computed(() => this.band().level === LoyaltyTier.TavryClub);
  /** The level reached this year is valid for the next one. */
  protected readonly earningYear = new Date().getFullYear() + 1;
  protected readonly pointsName = LOYALTY_REWARD_NAME;
}
