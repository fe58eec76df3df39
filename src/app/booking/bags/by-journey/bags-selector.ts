import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import type { Passenger } from '../../../core/model/booking/booking';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { wholeDollars } from '../../../core/model/money/whole-prices';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { Counter } from '../../../ui/counter/counter';
import type { BagSlot } from '../bag-slots';
import { CHECKED_SLOTS } from '../bag-slots';
import { BagSwitch } from '../bag-switch';
import { BagsService } from '../bags-service';
import { areAllPaxBagsEqual } from '../match-bags';
import type { BagBlock, BagChoice } from './bag-block';
import { getBagBlock } from './bag-block';
import { GuestTitlePipe } from './guest-title-pipe';
import { OrdinalPipe } from './ordinal-pipe';

/** Lets travellers choose one kind of bag on one journey, for each guest or for all at once. */
@Component({
  selector: 'shared-bags-selector',
  imports: [BagSwitch, Counter, GuestTitlePipe, OrdinalPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './bags-selector.html',
})
export class BagsSelectorComponent {
  private readonly bags = inject(BagsService);

  readonly journeyKey = input.required<string>();
  readonly isCarryOn = input(false, { transform: booleanAttribute });
  readonly passengers = input.required<readonly Passenger[]>();

  readonly bagsChanged = output();

  private readonly variant = inject(FeatureFlagService).getFeatureFlagValueSignal<number>(FeatureFlag.BagsRedesign);
  protected readonly hasCounters = computed(() => this.variant() === 1);

  private readonly slots = computed((): readonly BagSlot[] => (this.isCarryOn() ? ['cob'] : CHECKED_SLOTS));
  private readonly guests = computed(() => this.bags.journeyPaxBags()[this.journeyKey()] ?? {});
  protected readonly paxKeys = computed(() => Object.keys(this.guests()));
  private readonly areEqual = computed(() => areAllPaxBagsEqual(this.bags.journeyPaxBags(), this.journeyKey(), this.slots()));
  /** Turns off by itself when the guests' bags differ. Only the switch turns it on again. */
  protected readonly applyToAllPax = linkedSignal<boolean, boolean>({
    source: this.areEqual,
    computation: (areEqual, before) => areEqual && (before?.value ?? true),
  });

  protected readonly blocks = computed(() =>
    (this.applyToAllPax() ? [this.paxKeys()] : this.paxKeys().map((key) => [key])).map((keys) =>
      getBagBlock(this.guests(), keys, this.slots()),
    ),
  );

  /** How many bags the fare includes for each guest, if they choose separately and it is the same for all. That is said once, above them. */
  protected readonly includedForEach = computed(() => {
    const [first, ...others] = this.blocks().map(({ includedCount }) => includedCount);
    return others.length && others.every((count) => count === first) ? first : 0;
  });

  /** Bags are added and removed in order: plus adds the bag at the new count, minus removes the one above it. */
  protected setCount(count: number, block: BagBlock) {
    this.press(block.choices[count > block.count ? count - 1 : count]!, block);
  }

  protected press({ ssrCode }: BagChoice, { passengerKeys }: BagBlock) {
    this.bags.pressBag(ssrCode, this.journeyKey(), passengerKeys);
    this.bagsChanged.emit();
  }

  protected toggleApplyToAll() {
    if (this.applyToAllPax()) return this.applyToAllPax.set(false);
    this.bags.matchSelections(this.journeyKey(), this.slots());
    this.bagsChanged.emit();
    // Stays off if some guest can't have the same bags as the others.
    this.applyToAllPax.set(this.areEqual());
  }

  protected priceOf({ availability, isMissing }: BagChoice) {
    return isMissing ? 'Not Available' : wholeDollars(availability.price);
  }
}
