import { inject, provideAppInitializer } from '@angular/core';
import { FeatureFlagService } from './feature-flag-service';

/** Has the flags there before the first screen, which would change under the traveller's eyes otherwise. */
export const provideFlags = () => provideAppInitializer(() => inject(FeatureFlagService).initialize());
