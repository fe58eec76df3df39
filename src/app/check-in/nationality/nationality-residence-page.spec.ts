import { TestBed } from '@angular/core/testing';
import { lastValueFrom } from 'rxjs';
import { travelAbroad } from '../../../testing/travel-abroad';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { PassengerService } from '../../core/guests/passenger-service';
import { CheckInDataAccessService } from '../flow/check-in-data-access-service';
import { NationalityResidencePage } from './nationality-residence-page';

it('corrects only one guest’s nationality if the others have one, too', async () => {
  const { labelled, choose, press, shown, readCommitted } = await travelAbroad(
    NationalityResidencePage,
    '/nationality-residence?paxKey=P2&infant=false',
  );
  const info = { nationality: 'JP', residentCountry: 'US' };
  for (const passengerKey of ['P1', 'P2'])
    await lastValueFrom(TestBed.inject(PassengerService).addPassengerDetails({ passengerKey, isInfant: false, info }));
  await lastValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: 'ABROAD', lastName: 'Sato' }));
  await vi.waitFor(() => expect(labelled('Apply to all guests').checked).toBe(false));
  await choose('Nationality', 'China');
  await press('Save and Return');
  await vi.waitFor(() => expect(shown()).toBe('hub of the journey'));
  expect((await readCommitted()).passengers.map(({ value }) => value.info?.nationality)).toEqual(['JP', 'CN']);
});

it('withdraws the acknowledgement of the requirements before a guest’s nationality changes, because a visa may be needed', async () => {
  const { airline, journeyKey, choose, tick, press, shown } = await travelAbroad(
    NationalityResidencePage,
    '/nationality-residence?paxKey=P2&infant=false',
  );
  await lastValueFrom(TestBed.inject(CheckInDataAccessService).verifyDocument(journeyKey, 'P2', false, 'AD'));
  await choose('Nationality', 'China');
  await tick('Apply to all guests');
  const before = (await airline.calls()).length;
  await press('Save and Return');
  await vi.waitFor(() => expect(shown()).toBe('hub of the journey'));
  const sent = (await airline.calls()).slice(before).map(({ operation }) => operation);
  expect(sent).toEqual(['verifiedDocument', 'invalidateDocument', 'addPassengerDetails', 'bookingRetrieve']);
});
