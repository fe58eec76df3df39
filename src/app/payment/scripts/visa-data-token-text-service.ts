/*
 * Splits the value of one feature flag into two text streams, so both texts follow that flag.
 */
import { inject, Injectable } from '@angular/core';
import { map } from 'rxjs';
import { FeatureFlag } from '../../core/model/feature-flag';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';

/**
 * Either text may be absent from the flag's value.
 */
type Copy = Partial<Record<'checkbox-copy' | 'tooltip-copy', string>>;

/** The texts for the card network's question about the use of data. */
@Injectable({ providedIn: 'root' })
export class VisaDataTokenTextService {
  private readonly copy$ = inject(FeatureFlagService).getFeatureFlagValue<Copy>(FeatureFlag.VisaDataTokenCopy);
  /**
   * If the value or this key is missing, subscribers get an empty text instead of undefined.
   */
  readonly checkboxText$ = this.copy$.pipe(map((copy) => copy?.['checkbox-copy'] ?? ''));
  readonly tooltipText$ = this.copy$.pipe(map((copy) => copy?.['tooltip-copy'] ?? ''));
}
