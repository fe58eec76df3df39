import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { BookingLookupService } from './booking-lookup-service';
import { MyTripsApiService } from './my-trips-api-service';

it.each([
  ['isn’t found', {}, 'MT26'],
  ['can’t be looked up, which doesn’t mean that there is none', { errors: [{ message: 'Out of order.' }] }, 'MT0'],
])('tells when a booking %s', async (_, more, errorCode) => {
  const lookupBooking = () => of({ data: { lookupBooking: null }, ...more });
  TestBed.configureTestingModule({ providers: [{ provide: MyTripsApiService, useValue: { lookupBooking } }] });
  expect(await firstValueFrom(TestBed.inject(BookingLookupService).lookupBooking('MOVEDX', 'Sato'))).toMatchObject({ errorCode });
});
