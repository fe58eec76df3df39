import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, Subject, throwError } from 'rxjs';
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { StatusService } from '../../core/flight-status/status-service';
import type { AddOn, Booking } from '../../core/model/booking/booking';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import { AddOnStatus, AddOnType } from '../../core/model/wire-enums';
import { dropBooking } from '../../core/state/booking-in-hand';
import { StoreService } from '../../core/state/store-service';
import { TravelCommerceAction } from '../api/order-codes';
import { TcOrderService } from '../api/tc-order-service';
import { CancelCarService } from './cancel-car-service';
import { findCancelEligibleCar } from './cancel-eligible-car';
import { CarCancelService } from './car-cancel-service';

const paid = {
  key: 'paid',
  itemId: 'ZD|ECAR',
  itemTypeCode: 'CAR',
  orderItemCommitAction: TravelCommerceAction.None,
  discountedListPrice: 100.1,
  taxTotal: 12.34,
  feeTotal: 5,
};

function start() {
  const getOrder = vi.fn(() => of({ data: { orderItemList: [paid] } }));
  const cancelTravelCommerceCar = vi.fn(() => of({}));
  TestBed.configureTestingModule({
    providers: [
      { provide: TcOrderService, useValue: { getOrder } },
      { provide: CancelCarService, useValue: { cancelTravelCommerceCar } },
      { provide: StatusService, useValue: { getTripInformationByJourney: () => of({ statusPacks: {} }) } },
    ],
  });
  return { cancel: TestBed.inject(CarCancelService), store: TestBed.inject(StoreService), getOrder, cancelTravelCommerceCar };
}

/** A trip with a car, leaving in the given number of minutes. */
function trip(minutes: number, car: AddOn | null = { status: AddOnStatus.Active }): Booking {
  const departure = new Date(Date.now() + minutes * 60_000).toISOString().slice(0, 19);
  const leg = aLeg({
    designator: { departure, arrival: departure },
    legInfo: { departureTimeVariant: 0, arrivalTimeVariant: 0, departureTimeUtc: departure, arrivalTimeUtc: departure },
  });
  const addOns = car ? [{ value: { type: AddOnType.Car, ...car } }] : [];
  return aBooking({ recordLocator: 'ABC123', journeys: [aJourney({ segments: [aSegment({ legs: [leg] })] })], addOns });
}

/** The status of a flight that leaves in the given number of minutes. */
const leavingIn = (minutes: number): KnownStatus => ({
  departureDisplayTimes: { leg: { type: 'Estimated', time: new Date(Date.now() + minutes * 60_000).toISOString().slice(0, 19) } },
});

it.each([
  ['in an hour', trip(60), null, false, true],
  ['in ten minutes', trip(10), null, false, false],
  ['three hours late', trip(-10), leavingIn(170), false, true],
  ['in ten minutes and is being cancelled too', trip(10), null, true, true],
  ['in an hour, with a car that is already being cancelled', trip(60, { status: AddOnStatus.CancelPending }), null, true, false],
])('decides whether a car can be cancelled when the flight leaves %s', (_, booking, status, forced, isEligible) => {
  expect(!!findCancelEligibleCar(booking, status, forced)).toBe(isEligible);
});

it.each([
  ['cancels the car that the traveller was told about, although its flight should have left', trip(-10), true, 1],
  ['keeps the car that nobody was told about, although its flight is far away', trip(600), false, 0],
])('%s', async (_, booking, wasTold, sent) => {
  const { cancel, cancelTravelCommerceCar } = start();
  cancel.decide(wasTold ? booking : trip(-10), null, wasTold);
  // After a reload
  const again = TestBed.runInInjectionContext(() => new CarCancelService());
  await firstValueFrom(again.cancelExistingCarRental(booking));
  expect([again.goesWithFlights(booking), cancelTravelCommerceCar.mock.calls.length]).toEqual([wasTold, sent]);
});

it('cancels a car that the traveller has removed by itself, whatever was decided about its flights', async () => {
  const { cancel, cancelTravelCommerceCar } = start();
  const booking = trip(600);
  cancel.decide(trip(-10), null);
  await firstValueFrom(cancel.initializeService(booking));
  await firstValueFrom(cancel.markToCancel(paid, []));
  await firstValueFrom(cancel.cancelExistingCarRental(booking));
  expect(cancelTravelCommerceCar).toHaveBeenCalledOnce();
});

it('keeps the car marked for the same trip, and after a failed cancellation', async () => {
  const { cancel, cancelTravelCommerceCar } = start();
  const booking = trip(600);
  await firstValueFrom(cancel.initializeService(booking));
  await firstValueFrom(cancel.markToCancel(paid, []));
  expect([cancel.carToCancel?.key, cancel.carPrice]).toEqual(['paid', -117.44]);
  await firstValueFrom(cancel.initializeService(booking));
  cancelTravelCommerceCar.mockReturnValueOnce(throwError(() => new Error('offline')));
  await expect(firstValueFrom(cancel.cancelExistingCarRental(booking))).rejects.toThrow('offline');
  expect(cancel.carToCancel?.key).toBe('paid');
  await firstValueFrom(cancel.cancelExistingCarRental(booking));
  expect([cancel.carToCancel, cancel.carPrice, sessionStorage.length]).toEqual([null, 0, 0]);
});

it('requests an order again after it could not be read', async () => {
  const { cancel, getOrder } = start();
  getOrder.mockReturnValueOnce(throwError(() => new Error('offline')));
  await expect(firstValueFrom(cancel.initializeService(trip(600)))).rejects.toThrow('offline');
  await firstValueFrom(cancel.initializeService(trip(600)));
  expect(cancel.order?.orderItemList).toEqual([paid]);
});

it('judges the car of the next trip by that trip’s flight, even if the order of the former one arrives late', async () => {
  const { cancel, store, getOrder } = start();
  const late = new Subject<{ data: { orderItemList: (typeof paid)[] } }>();
  getOrder.mockReturnValueOnce(late);
  cancel.initializeService(trip(10)).subscribe();
  dropBooking(store);
  await firstValueFrom(cancel.initializeService({ ...trip(600), recordLocator: 'DEF456' }));
  late.next({ data: { orderItemList: [] } });
  late.complete();
  expect([cancel.isTooLate, cancel.order?.orderItemList]).toEqual([false, [paid]]);
});

it('removes the driver’s details from the device at sign-out', async () => {
  const { cancel, store } = start();
  await firstValueFrom(cancel.initializeService(trip(600)));
  await firstValueFrom(cancel.markToCancel(paid, []));
  expect(sessionStorage).toHaveLength(1);
  store.onLogOutSubject.next();
  expect([cancel.carToCancel, sessionStorage.length]).toEqual([null, 0]);
});
