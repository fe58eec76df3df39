/*
 * Checks on which phones the service offers Google Pay, by faking what Capacitor reports about the
 * device.
 */
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { TestAirline } from '../../../testing/airline';
import { TestFlags } from '../../../testing/test-flags';
import { FeatureFlag } from '../../core/model/feature-flag';
import { GooglePayService } from './google-pay-service';

afterEach(() => vi.restoreAllMocks());

// The mobile flag is on in each case, so the answer depends on platform and plugin alone. On iOS
// even an available plugin doesn't count.
it.each([
  ['android', true, true],
  ['android', false, false],
  ['ios', true, false],
])('offers Google Pay on %s if the plugin is there: %s', (platform, hasPlugin, isOffered) => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue(platform);
  vi.spyOn(Capacitor, 'isPluginAvailable').mockReturnValue(hasPlugin);
  const flags = new TestFlags({ [FeatureFlag.GooglePayMobile]: true });
  TestBed.configureTestingModule({ providers: [new TestAirline().providers, flags.provider] });
  // The service decides while it is being constructed, so the spies and flags must be in place
  // before this inject.
  expect(TestBed.inject(GooglePayService).canAttemptGooglePay()).toBe(isOffered);
});
