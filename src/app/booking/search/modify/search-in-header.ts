import type { Signal } from '@angular/core';
import { computed, inject } from '@angular/core';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';

/** Whether headers show the search, to be changed in a dialog over the page. */
export function searchInHeader(): Signal<boolean> {
  const variant = inject(FeatureFlagService).getFeatureFlagValueSignal(FeatureFlag.DynamicNav);
  return computed(() => variant() === 1);
}
