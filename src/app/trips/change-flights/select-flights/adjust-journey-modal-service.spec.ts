import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { aBooking } from '../../../../testing/bookings';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import { AddOnStatus, AddOnType } from '../../../core/model/wire-enums';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { CarCancelService } from '../../../travel-commerce/cars/car-cancel-service';
import { FlightCancellationModalService } from '../../warnings/flight-cancellation-modal-service';
import { AdjustJourneyService } from '../adjust-journey-service';
import { AdjustJourneyModalService } from './adjust-journey-modal-service';

it.each([
  ['is still out', '2027-01-27T16:30:00', ['Your rental car is still due back on Jan 27. To keep it longer, call the rental company.']],
  ['has been returned', '2027-01-24T16:30:00', null],
])('tells guests who change only the flight home about a car that %s', async (_, endDate, text) => {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2027-01-25T12:00:00Z') });
  const car = { type: AddOnType.Car, status: AddOnStatus.Active, summary: { endDate, endLocation: 'MIA' } };
  const trip = aLoadedTrip({ booking: aBooking({ addOns: [{ key: 'car', value: car }] }), flightStatusResults: [] });
  const confirm = vi.fn<FlightCancellationModalService['confirm']>(() => of(true));
  const adjust = { trip: () => trip, setAdjustingJourneys: vi.fn(), initialAdjustJourneyRoute: () => 'return' };
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      { provide: AdjustJourneyService, useValue: adjust },
      { provide: CarCancelService, useValue: { decide: () => undefined } },
      { provide: FlightCancellationModalService, useValue: { confirm } },
      { provide: NotificationService, useValue: {} },
    ],
  });
  expect(await firstValueFrom(TestBed.inject(AdjustJourneyModalService).setAdjustJourneys([false, true]))).toBe('return');
  const [, hasCar, words] = confirm.mock.lastCall!;
  expect([hasCar, hasCar ? words!.text : null]).toEqual([!!text, text]);
});
