import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, throwError } from 'rxjs';
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { StatusService } from '../../core/flight-status/status-service';
import type { AddOn, Booking } from '../../core/model/booking/booking';
import { AddOnStatus, AddOnType } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import { TravelCommerceAction } from '../api/order-codes';
import { TcOrderService } from '../api/tc-order-service';
import { CancelCarService } from './cancel-car-service';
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

it.each([
  ['in an hour', trip(60), false, true],
  ['in ten minutes', trip(10), false, false],
  ['in ten minutes and is being cancelled too', trip(10), true, true],
  ['in an hour, with a car that is already being cancelled', trip(60, { status: AddOnStatus.CancelPending }), true, false],
])('decides whether a car can be cancelled when the flight leaves %s', (_, booking, forced, isEligible) => {
  expect(!!start().cancel.findCancelEligibleCar(booking, forced)).toBe(isEligible);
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

it('removes the driver’s details from the device at sign-out', async () => {
  const { cancel, store } = start();
  await firstValueFrom(cancel.initializeService(trip(600)));
  await firstValueFrom(cancel.markToCancel(paid, []));
  expect(sessionStorage).toHaveLength(1);
  store.onLogOutSubject.next();
  expect([cancel.carToCancel, sessionStorage.length]).toEqual([null, 0]);
});
