import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { BehaviorSubject } from 'rxjs';
import { aBooking } from '../../../../testing/bookings';
import { provideConfig } from '../../config/provide-config';
import { sandboxEnvironment } from '../../config/sandbox-environment';
import { StoreService } from '../../state/store-service';
import { CurrentSpoilageService } from './current-spoilage-service';

function start() {
  const query = new BehaviorSubject(convertToParamMap({}));
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideConfig(sandboxEnvironment('https://airline')),
      CurrentSpoilageService,
      { provide: ActivatedRoute, useValue: { queryParamMap: query } },
    ],
  });
  const store = TestBed.inject(StoreService);
  store.bookingSubject.next(aBooking({ recordLocator: 'ABC123' }));
  const http = TestBed.inject(HttpTestingController);
  const next = () => http.expectOne('https://airline/gateway/booking/graph/public/spoilageRate');
  const answer = (...rates: [string, number][]) =>
    next().flush({
      data: { spoilageRateV2: { spoilageRates: rates.map(([journeyKey, spoilageRate]) => ({ journeyKey, spoilageRate })) } },
    });
  return { service: TestBed.inject(CurrentSpoilageService), store, http, next, answer, query };
}

it('knows whether the journey in the address is refunded only in part, and sends one request per trip', () => {
  const { service, answer, query, http } = start();
  const [told, factors] = [vi.fn(), vi.fn()];
  service.journeyHasSpoilage().subscribe(told);
  for (const journeyKey of ['out', 'back', 'unknown']) query.next(convertToParamMap({ journeyKey }));
  answer(['out', 0], ['back', 0.4]);
  for (const journeyKey of ['out', 'back']) query.next(convertToParamMap({ journeyKey }));
  expect(told.mock.calls.flat()).toEqual([false, false, false, true]);
  service.spoilageForBooking().subscribe(factors);
  expect(factors).toHaveBeenCalledExactlyOnceWith({ out: 1, back: 0.6 });
  http.verify();
});

it('asks again after a failure, and for the next trip', () => {
  const { service, store, next, answer } = start();
  const [failed, factors] = [vi.fn(), vi.fn()];
  service.spoilageForBooking().subscribe({ error: failed });
  next().flush('', { status: 503, statusText: 'Unavailable' });
  expect(failed).toHaveBeenCalledOnce();
  service.spoilageForBooking().subscribe(factors);
  answer(['out', 0.25]);
  store.bookingSubject.next(aBooking({ recordLocator: 'XYZ789' }));
  service.spoilageForBooking().subscribe(factors);
  answer(['out', 0]);
  expect(factors.mock.calls.flat()).toEqual([{ out: 0.75 }, { out: 1 }]);
});
