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
  ['a guest', true, false, 'session', 0],
  ['anybody while it is switched off', false, true, 'session', 0],
  ['anybody without a session', true, true, null, 0],
])('keeps the progress of %s: %#', (_, isOn, authenticated, token, times) => {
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
