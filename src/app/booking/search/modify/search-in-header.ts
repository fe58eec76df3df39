import type { Signal } from '@angular/core';
import { computed, inject } from '@angular/core';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';

/** Whether page headers show the search and open a dialog to change it. */
export function searchInHeader(): Signal<boolean> {
  const variant = inject(FeatureFlagService).getFeatureFlagValueSignal(FeatureFlag.DynamicNav);
  return computed(() => variant() === 1);
}
