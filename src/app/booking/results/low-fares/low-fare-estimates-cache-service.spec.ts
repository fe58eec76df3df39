/*
 * Checks which day prices remain after a failed load, by loading three times in a row from a fake
 * LowFareService.
 */
import { TestBed } from '@angular/core/testing';
import { lastValueFrom, of, throwError } from 'rxjs';
import { ErrorService } from '../../../platform/errors/error-service';
import { LowFareEstimatesCacheService } from './low-fare-estimates-cache-service';
import { LowFareService } from './low-fare-service';

it("keeps the current prices when newer ones can't be loaded, but never shows dollars as points", async () => {
  const days = [{ date: '2030-03-05', price: 80, pointsPrice: 0 }];
  const getLowFaresEstimate = vi.fn((): unknown => of({ data: { lowfareEstimate: { lowFares: days } } }));
  TestBed.configureTestingModule({
    providers: [
      { provide: LowFareService, useValue: { getLowFaresEstimate } },
      { provide: ErrorService, useValue: { processError: vi.fn() } },
    ],
  });
  const estimates = TestBed.inject(LowFareEstimatesCacheService);
  const search = { origin: 'BOS', destination: 'DEN', beginDate: '2030-03-05', endDate: null, passengers: { types: [] } };
  await lastValueFrom(estimates.load(search, false));
  // The retry inside load subscribes to this same observable, so it fails as well.
  getLowFaresEstimate.mockReturnValue(throwError(() => new Error('offline')));
  // Resolves despite the failure, because load turns it into an empty result.
  await lastValueFrom(estimates.load(search, false));
  expect(estimates.outboundEstimates()).toEqual(days);
  // The switch to points clears the list before any new days are set, and the failed load brings
  // none to replace the dollar prices.
  await lastValueFrom(estimates.load(search, true));
  expect(estimates.outboundEstimates()).toEqual([]);
});
