import { TestBed } from '@angular/core/testing';
import { firstValueFrom, lastValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { recordEvents } from '../../../testing/recorded-events';
import { TestFlags } from '../../../testing/test-flags';
import { BookingDataService, wholeBookingOf } from '../../core/booking/booking-data-service';
import type { Passenger } from '../../core/model/booking/booking';
import { TokenRefreshService } from '../../core/session/token-refresh-service';
import { StoreService } from '../../core/state/store-service';
import { CheckInTripInHand } from '../flow/check-in-trip';
import { changesOf, guestInfoOf } from './guest-info';
import { GuestInfoSave } from './guest-info-save';

const ada: Passenger = {
  passengerKey: 'P1',
  name: { first: 'Ada', last: 'Kline' },
  info: { dateOfBirth: '1990-02-01T00:00:00', gender: 'Female' },
  addresses: [{ status: 'Contact', phone: '+1 2015550123', emailAddress: 'ada@tavro.example' }],
  travelDocuments: [{ documentTypeCode: 'K', number: 'TT1234567' }],
};

it.each<[string, Partial<Passenger>, string[], boolean]>([
  ['nothing when the booking has everything', {}, [], true],
  ['a name instead of a placeholder', { name: { first: 'Adult', last: 'Guest' } }, ['firstName', 'lastName'], false],
  ['birthday and gender', { info: {} }, ['dateOfBirth', 'gender'], false],
  ['nothing when only the booked email address is invalid', { addresses: [{ status: 'Contact', emailAddress: 'ada@' }] }, [], true],
])('asks for %s', (_, change, asked, isComplete) => {
  const guest = guestInfoOf({ ...ada, ...change });
  expect([Object.keys(guest.asked), guest.group.valid]).toEqual([asked, isComplete]);
});

it.each<[string, object, object]>([
  ['nothing when nothing has changed', {}, { details: undefined, contact: undefined, changesEmail: false, changesPhone: false }],
  [
    'a new email address together with the unchanged phone number',
    { email: 'a@tavro.example' },
    {
      details: undefined,
      contact: { passengerKeys: ['P1'], addressDetails: { status: 'Contact', phone: '+1 2015550123', emailAddress: 'a@tavro.example' } },
      changesEmail: true,
      changesPhone: false,
    },
  ],
  [
    'a birthday in the airline’s format, and a removed traveller number',
    { dateOfBirth: '02/03/1990', knownTravelerNumber: '' },
    {
      details: {
        passengerKey: 'P1',
        isInfant: false,
        dateOfBirth: '1990-02-03',
        travelDocuments: [{ documentTypeCode: 'K', number: null }],
      },
      contact: undefined,
    },
  ],
])('writes %s', (_, typed, changes) => {
  const guest = guestInfoOf(ada);
  guest.group.patchValue(typed);
  expect(changesOf(guest)).toMatchObject(changes);
});

it('shows only the end of a stored traveller number, except to members of the booking', () => {
  const { group } = guestInfoOf(ada);
  const { knownTravelerNumber } = group.controls;
  expect([knownTravelerNumber.value, group.valid]).toEqual(['••••••567', true]);
  knownTravelerNumber.setValue('••••••568');
  expect(group.valid).toBe(false);
  expect(guestInfoOf(ada, true).group.value.knownTravelerNumber).toBe('TT1234567');
});

/** A trip whose guests can be saved, but not read again afterwards. */
async function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers, recordEvents().provider, new TestFlags().provider] });
  const request = { recordLocator: 'CHECKN', lastName: 'Kline' };
  const trip = TestBed.inject(CheckInTripInHand);
  trip.keep({ ...request, flowOrigin: 'my-trips' });
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  const read = async () => wholeBookingOf(await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking(request)));
  const booking = await read();
  const guests = booking.passengers.map(({ value }) => guestInfoOf(value));
  await airline.trouble({ operation: 'bookingRetrieve', status: 503, times: 9 });
  const save = () => lastValueFrom(TestBed.inject(GuestInfoSave).save(booking, guests));
  return { airline, trip, read, fields: guests[0]!.group.controls, save };
}

it('opens the booking by the first guest’s new name, even when the first attempt failed after changing it', async () => {
  const { airline, trip, fields, save } = await start();
  fields.lastName.setValue('Berg');
  await expect(save()).rejects.toThrow();
  expect(trip.trip).toEqual({ recordLocator: 'CHECKN', lastName: 'Berg', flowOrigin: 'my-trips' });
  await airline.endTrouble();
  await save();
  expect(TestBed.inject(StoreService).snapshot().booking?.passengers[0]?.value.name?.last).toBe('Berg');
});

it('removes a traveler number again that a failed attempt has left in the booking', async () => {
  const { airline, fields, save, read } = await start();
  fields.knownTravelerNumber.setValue('TT7654321');
  await expect(save()).rejects.toThrow();
  await airline.endTrouble();
  fields.knownTravelerNumber.setValue('');
  await save();
  const documents = (await read()).passengers[0]!.value.travelDocuments ?? [];
  expect(documents.filter(({ number }) => number)).toEqual([]);
});

it('sends the whole booked traveler number, not its covered form, when the guest returns to it after a failed attempt', () => {
  const guest = guestInfoOf(ada);
  guest.sent.push({ ...guest.group.getRawValue(), knownTravelerNumber: 'TT7654321' });
  expect(changesOf(guest).details?.travelDocuments).toEqual([{ documentTypeCode: 'K', number: 'TT1234567' }]);
});
