import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { LateNextTripService } from './late-next-trip-service';
import { MobileNextTripService } from './mobile-next-trip-service';
import { NextTripService } from './next-trip-service';

it('repeats earlier calls in order once the service has loaded, and shows its data', async () => {
  const calls: string[] = [];
  // Notes the calls in one list, so that their order can be checked across methods.
  const working = {
    nextTripDisplayData$: of({ recordLocator: 'AHEADX' }),
    minutesAgo: () => 3,
    nextTripJourneyKey: 'next',
    deleteCachedNextTrip: () => calls.push('delete'),
    findNextTrip: (done?: () => void) => {
      calls.push('find');
      done?.();
    },
    followChange: () => calls.push('follow'),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: NextTripService, useExisting: LateNextTripService },
      { provide: MobileNextTripService, useValue: working },
      { provide: ErrorService, useValue: {} },
    ],
  });
  const service = TestBed.inject(NextTripService);
  const shown: unknown[] = [];
  service.nextTripDisplayData$.subscribe((data) => shown.push(data));
  service.deleteCachedNextTrip();
  service.followChange(null, null);
  const done = vi.fn();
  service.findNextTrip(done);
  // Nothing has been passed on yet, as even a quick import settles only after this synchronous
  // code. Until then the age is 0.
  expect([calls, shown, service.minutesAgo()]).toEqual([[], [], 0]);
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
  expect(calls).toEqual(['delete', 'follow', 'find']);
  expect([shown, service.minutesAgo(), service.nextTripJourneyKey]).toEqual([[{ recordLocator: 'AHEADX' }], 3, 'next']);
});

// The real `use` gets two chances here: the first load fails and the second succeeds.
it('calls back when the service can’t be loaded, and tries again at the next call', async () => {
  const processError = vi.fn();
  const findNextTrip = vi.fn((done?: () => void) => done?.());
  TestBed.configureTestingModule({
    providers: [
      { provide: MobileNextTripService, useValue: { findNextTrip } },
      { provide: ErrorService, useValue: { processError } },
    ],
  });
  const service = TestBed.inject(LateNextTripService);
  // Fails a single time, after the import but within the same `try`, so it counts as a failed
  // load. The next call reaches the real injector.
  vi.spyOn(TestBed.inject(Injector), 'get').mockImplementationOnce(() => {
    throw new Error('No script');
  });
  const done = vi.fn();
  service.findNextTrip(done);
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
  expect([processError.mock.calls.length > 0, findNextTrip.mock.calls.length]).toEqual([true, 0]);
  service.findNextTrip(done);
  await vi.waitFor(() => expect(findNextTrip).toHaveBeenCalledOnce());
});

// The factory runs when the injector is first asked for the service, so its calls show whether a
// load got that far.
it('loads the service only for a signed-in traveller', async () => {
  const begun = vi.fn(() => ({ nextTripDisplayData$: of({}) }));
  TestBed.configureTestingModule({
    providers: [
      { provide: MobileNextTripService, useFactory: begun },
      { provide: ErrorService, useValue: {} },
    ],
  });
  const store = TestBed.inject(StoreService);
  store.authenticatedSubject.next(false);
  TestBed.inject(LateNextTripService);
  // Waits as long as the service would take to load.
  await import('./mobile-next-trip-service');
  // A timer runs after the promise callbacks already queued, so a load begun by mistake would have
  // reached the factory by now.
  await new Promise((resolve) => setTimeout(resolve));
  expect(begun).not.toHaveBeenCalled();
  store.authenticatedSubject.next(true);
  await vi.waitFor(() => expect(begun).toHaveBeenCalledOnce());
});
