/*
 * Derives the whole ladder from one number, the member's qualifying points. The points come from
 * the store's earn subject, and the current level, the line's length and the text are computed
 * from them again whenever they change. Until points arrive, the number is -1, which counts as
 * loading.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { StoreService } from '../../core/state/store-service';
import { ButtonsTertiary } from '../../ui/buttons/buttons-tertiary';
import { DialogService } from '../../ui/modal/dialog-service';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { CheckmarkIcon } from '../icons/checkmark-icon';
import { currentLevelIndex, LADDER_HEIGHT, levelInfo, motivationalText, progressLineHeight } from './level-ladder';
import { LevelsModal } from './levels-modal';

const REACHED = '#030712';

/** Shows the levels as a ladder, with the member's position marked. */
@Component({
  selector: 'shared-loyalty-program-tracker',
  imports: [ButtonsTertiary, CheckmarkIcon, DecimalPipe, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './loyalty-program-tracker.html',
})
export class LoyaltyProgramTracker {
  private readonly dialogs = inject(DialogService);
  /**
   * With requireSync, the subject must emit as soon as it is subscribed to; otherwise toSignal
   * throws.
   */
  private readonly earn = toSignal(inject(StoreService).loyaltyEarnSubject, { requireSync: true });

  /** Once the points are known, they stay even if a later request fails. */
  protected readonly currentPoints = linkedSignal<number, number>({
    source: () => this.earn()?.qualifyingPoints ?? -1,
    computation: (points, previous) => (points < 0 ? (previous?.value ?? -1) : points),
  });
  protected readonly isLoading = computed(() => this.currentPoints() < 0);
  protected readonly currentIndex = computed(() => currentLevelIndex(this.currentPoints()));
  /**
   * A percentage lets the line grow with a ladder that is higher than LADDER_HEIGHT. For 22,500
   * points, the line is 69 + 0.5 * 44 = 91 of 345 pixels, or about 26.4%.
   */
  protected readonly lineHeight = computed(() => (100 * progressLineHeight(this.currentPoints())) / LADDER_HEIGHT);
  protected readonly text = computed(() => motivationalText(this.currentPoints()));
  protected readonly levels = levelInfo;

  /**
   * Levels below the current one are dark, and those above it white. While the points are unknown,
   * the current index is -1, so all are white.
   */
  protected levelColor(index: number) {
    if (index === this.currentIndex()) return levelInfo[index]!.backgroundColor;
    return index < this.currentIndex() ? REACHED : '#fff';
  }

  protected openLevelsModal() {
    this.dialogs.open(LevelsModal, { title: 'levelsModal', autoFocus: 'dialog' });
  }
}
