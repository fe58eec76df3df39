import { inject, provideAppInitializer } from '@angular/core';
import { FeatureFlagService } from './feature-flag-service';

/** Loads the flags before the first screen, which would otherwise change in front of the traveller. */
export const provideFlags = () => provideAppInitializer(() => inject(FeatureFlagService).initialize());
