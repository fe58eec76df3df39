import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { NEVER, of, throwError } from 'rxjs';
import { SessionEnd, SessionLife } from '../../core/session/session-life';
import { SessionRecoveryService } from '../../core/session/session-recovery-service';
import { SessionService } from '../../core/session/session-service';
import { TokenRefreshService } from '../../core/session/token-refresh-service';
import { PrimaryResourcesService } from '../../core/stations/primary-resources-service';
import { NetworkService } from '../../platform/network/network-service';
import { NetworkCalls } from './network-calls';

afterEach(() => vi.useRealTimers());

it('requests the cities again when the first request gets no answer', () => {
  vi.useFakeTimers();
  const getPrimaryResources = vi.fn<() => Observable<never>>(() => NEVER);
  TestBed.configureTestingModule({
    providers: [
      { provide: PrimaryResourcesService, useValue: { getCachedPrimaryResources: () => of(null), getPrimaryResources } },
      { provide: NetworkService, useValue: { networkConnection$: of({ connected: true }), offlineToOnline$: NEVER } },
      ...[SessionService, SessionRecoveryService, TokenRefreshService].map((provide) => ({ provide, useValue: {} })),
    ],
  });
  TestBed.inject(NetworkCalls).initializePrimaryResources();
  expect(getPrimaryResources).toHaveBeenCalledOnce();
  vi.advanceTimersByTime(61_000);
  expect(getPrimaryResources).toHaveBeenCalledTimes(2);
  // Keeps trying, because nothing can be booked without the cities.
  getPrimaryResources.mockImplementation(() => throwError(() => new Error('503')));
  vi.advanceTimersByTime(600_000);
  expect(getPrimaryResources.mock.calls.length).toBeGreaterThan(20);
});

it('keeps trying to prolong the session until it ends', () => {
  vi.useFakeTimers();
  const refreshSession = vi.fn<() => Observable<never>>(() => throwError(() => new Error('503')));
  TestBed.configureTestingModule({
    providers: [
      { provide: NetworkService, useValue: { networkConnection$: of({ connected: true }), offlineToOnline$: NEVER } },
      { provide: SessionService, useValue: { isTokenExpired: false } },
      { provide: SessionRecoveryService, useValue: { refreshSession } },
      ...[PrimaryResourcesService, TokenRefreshService].map((provide) => ({ provide, useValue: {} })),
    ],
  });
  TestBed.inject(NetworkCalls).refreshNavTokenNetworkCalls();
  vi.advanceTimersByTime(60_000);
  const { length } = refreshSession.mock.calls;
  expect(length).toBeGreaterThan(3);
  TestBed.inject(SessionLife).end(SessionEnd.TimeOver);
  vi.advanceTimersByTime(600_000);
  expect(refreshSession).toHaveBeenCalledTimes(length);
});
