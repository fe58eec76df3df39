import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { NavApiService } from '../api/nav-api-service';
import type { BookingReply } from '../booking/booking-data-service';
import { LegService } from '../flight-status/leg-service';
import { LegStatus } from '../model/wire-enums';
import { StoreService } from '../state/store-service';
import { AdditionalInfoService } from './additional-info-service';
import { SeatService } from './seat-service';

const request = { recordLocator: 'ABC123', lastName: 'Kline' };

function start(reply: BookingReply) {
  const legs = { getLegInformationForBooking: () => of({ own: { equipmentType: '223' } }) } satisfies Partial<LegService>;
  const seats = { getSeatInformationForBooking: () => of({ 'unit 7A': { propertyList: [{ key: 'WINDOW', value: 'TRUE' }] } }) };
  TestBed.configureTestingModule({
    providers: [
      { provide: NavApiService, useValue: { graph: () => of(reply) } },
      { provide: LegService, useValue: legs },
      { provide: SeatService, useValue: seats },
    ],
  });
  const store = TestBed.inject(StoreService);
  const before = aBooking();
  store.bookingSubject.next(before);
  return { service: TestBed.inject(AdditionalInfoService), store, before };
}

it('reads a committed booking with details of its legs and seats, and does not change the store', async () => {
  const seats = ['7A', '8B'].map((unitDesignator) => ({ unitKey: `unit ${unitDesignator}`, unitDesignator, seatInformation: {} }));
  const flown = aSegment({ legs: [aLeg({ legKey: 'own', legInfo: { status: LegStatus.Normal } })], passengerSegment: aboard({ seats }) });
  const byPartner = aSegment({ legs: [aLeg({ legKey: 'partner', legInfo: { status: LegStatus.Closed } })] });
  const { service, store, before } = start({
    data: { booking: aBooking({ journeys: [aJourney({ segments: [flown] }), aJourney({ segments: [byPartner] })] }) },
  });
  const booking = await firstValueFrom(service.getBookingWithAdditionalInfo(request));
  expect(booking.journeys.map(({ segments }) => segments[0]!.legs[0]!.legInfo)).toEqual([
    { status: LegStatus.Normal, equipmentType: '223' },
    { status: LegStatus.Closed },
  ]);
  expect(seats.map(({ seatInformation }) => seatInformation)).toEqual([{ propertyList: [{ key: 'WINDOW', value: 'TRUE' }] }, undefined]);
  expect(store.bookingSubject.value).toBe(before);
});

it('fails when the booking does not exist', async () => {
  const { service } = start({ data: null, errors: [{ message: 'Not there' }], error: { errors: [{ message: 'Not there' }] } });
  await expect(firstValueFrom(service.getBookingWithAdditionalInfo(request))).rejects.toThrow('Not there');
});
