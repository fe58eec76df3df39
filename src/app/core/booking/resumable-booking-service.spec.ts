import { TestBed } from '@angular/core/testing';
import { throwError } from 'rxjs';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { VexaApiService } from '../api/vexa-api-service';
import { provideConfig } from '../config/provide-config';
import { sandboxEnvironment } from '../config/sandbox-environment';
import { StoreService } from '../state/store-service';
import { ResumableBookingService } from './resumable-booking-service';

it.each([
  ['a signed-in traveller', true, true, 'session', 1],
  ['nobody signed in', true, false, 'session', 0],
  ['the feature is off', false, true, 'session', 0],
  ['no session', true, true, null, 0],
])('saves progress only for a signed-in traveller with a session while the feature is on: %s', (_, isOn, authenticated, token, times) => {
  const graphMutation = vi.fn(() => throwError(() => new Error('offline')));
  TestBed.configureTestingModule({
    providers: [
      provideConfig(sandboxEnvironment('https://airline')),
      { provide: FeatureFlagService, useValue: { isEnabledSync: () => isOn } },
      { provide: VexaApiService, useValue: { graphMutation } },
    ],
  });
  const store = TestBed.inject(StoreService);
  store.authenticatedSubject.next(authenticated);
  store.tokenSubject.next(token ? { token, expires: '' } : null);
  TestBed.inject(ResumableBookingService).saveProgress('seats');
  expect(graphMutation).toHaveBeenCalledTimes(times);
  if (!times) return;
  const variables = { input: { dotrezToken: 'session', lastStep: 'seats', includedHotel: false } };
  expect(graphMutation).toHaveBeenCalledWith(expect.objectContaining({ operationName: 'saveResumableBooking', variables }), 'booking');
});
