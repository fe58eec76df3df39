import type { Provider } from '@angular/core';
import { computed, signal } from '@angular/core';
import { of } from 'rxjs';
import type { FeatureFlag } from '../app/core/model/feature-flag';
import { FeatureFlagService } from '../app/platform/flags/feature-flag-service';

type Values = Partial<Record<FeatureFlag, unknown>>;

/** Feature flags that a test sets itself, without the flag service. */
export class TestFlags implements Pick<
  FeatureFlagService,
  | 'addAttributes'
  | 'isEnabled'
  | 'isEnabledSync'
  | 'isEnabledSignal'
  | 'getFeatureFlagValue'
  | 'getFeatureFlagValueSync'
  | 'getFeatureFlagValueSignal'
> {
  private readonly values = signal<Values>({});
  readonly provider: Provider = { provide: FeatureFlagService, useValue: this };

  constructor(values: Values = {}) {
    this.values.set(values);
  }

  switch(values: Values) {
    this.values.update((before) => ({ ...before, ...values }));
  }

  /** Does nothing, because tests set each flag by hand. */
  addAttributes = () => undefined;
  /** Emits the value at the time of the call. */
  isEnabled = (flag: FeatureFlag) => of(this.isEnabledSync(flag));
  isEnabledSync = (flag: FeatureFlag) => !!this.values()[flag];
  isEnabledSignal = (flag: FeatureFlag) => computed(() => this.isEnabledSync(flag));
  getFeatureFlagValue = <T>(flag: FeatureFlag) => of(this.getFeatureFlagValueSync<T>(flag));
  getFeatureFlagValueSync = <T>(flag: FeatureFlag) => (this.values()[flag] ?? null) as T | null;
  getFeatureFlagValueSignal = <T>(flag: FeatureFlag) => computed(() => this.getFeatureFlagValueSync<T>(flag));
}
