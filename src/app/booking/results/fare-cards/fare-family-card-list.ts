/*
 * Lays out one card per fare as a radio group and reports the fare whose card was pressed. The
 * list doesn't remember the choice: the parent receives `fareSelected` and passes `selectedFare`
 * back in, and the card with the same bundle code is marked. Price settings come from the search
 * helper and the wording from a feature flag, and both reach the cards as plain inputs.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import type { AvailableFare } from '../fares/available-fares';
import type { SelectedFare } from '../fares/selected-fare';
import { FareFamilyCard } from './fare-family-card';

/**
 * Shared by all lists on the page and only ever increased, so a number isn't used twice.
 */
let lists = 0;

/** The bundles of one flight, to choose one from. */
@Component({
  selector: 'shared-fare-family-card-list',
  imports: [FareFamilyCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    role: 'radiogroup',
    'aria-label': 'Flight options',
    class: 'grid grid-cols-[repeat(auto-fit,minmax(min(100%,15.625rem),1fr))] gap-3 md:max-lg:grid-cols-2',
  },
  template: `
    @for (fare of availableFares(); track fare.bundleCode) {
      <shared-fare-family-card
        [availableFare]="fare"
        [selected]="selectedFare()?.bundleCode === fare.bundleCode"
        [group]="group"
        [isAdjustingJourney]="isAdjustingJourney()"
        [isForOne]="search.hasSeveralPayers()"
        [hasNonVelmarFrame]="hasNonVelmarFrame()"
        [hasWifi]="hasA220Segment() && !hasNonVelmarFrame()"
        [loyaltyType]="search.loyaltyType()"
        [displayBundlesAsPoints]="search.displayBundlesAsPoints()"
        [isLoading]="search.isLoading()"
        [variant]="variant() ?? 0"
        (chosen)="fareSelected.emit(fare)"
      />
    }
  `,
})
export class FareFamilyCardList {
  protected readonly search = inject(AvailabilityHelperService);

  readonly availableFares = input<readonly AvailableFare[]>([]);
  /**
   * Cards are matched by bundle code alone, so the fares of a list must have different codes.
   */
  readonly selectedFare = input<Pick<SelectedFare, 'bundleCode'> | null>();
  readonly isAdjustingJourney = input(false, { transform: booleanAttribute });
  readonly hasA220Segment = input(false, { transform: booleanAttribute });
  readonly hasNonVelmarFrame = input(false, { transform: booleanAttribute });

  readonly fareSelected = output<AvailableFare>();

  /**
   * Radio buttons with the same name exclude each other, so two lists sharing a name could clear
   * each other's choice. The cards also build their ids from it.
   */
  protected readonly group = `fare-families-${lists++}`;
  /**
   * The template reads a flag without a value as 0, the usual wording.
   */
  protected readonly variant = inject(FeatureFlagService).getFeatureFlagValueSignal<number>(FeatureFlag.FeatureBundleFlags);
}
