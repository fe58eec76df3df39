import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { signIn } from '../../../../testing/sign-in';
import { dataOf } from '../../api/failure';
import { VexaApiService } from '../../api/vexa-api-service';
import { SelfServableChoice } from '../../model/booking/request-codes';
import { BookingDataService } from '../booking-data-service';
import type { UnresolvedFlights } from './self-servable-info';
import { getSelfServableChoices, SelfServableReason } from './self-servable-info';
import { SelfServeApiService } from './self-serve-api-service';

const { ACKNOWLEDGE, CREDIT, FARE_OVERRIDE, REFUND } = SelfServableChoice;
const { Delayed, Iroped, ScheduleChanged, ScheduleChangedCanceled } = SelfServableReason;
const own = (...options: SelfServableChoice[]) => ({ bookingKey: 'own', options });
const others = { bookingKey: 'other', options: [REFUND] };

it.each<[string, UnresolvedFlights, SelfServableReason | null, SelfServableChoice[]]>([
  ['ignores other bookings', { iropedFlights: [others], scheduleChangedFlights: null }, null, []],
  [
    'a cancellation comes first',
    { delayedFlights: [own(REFUND)], scheduleChangedFlights: [own(REFUND)], scheduleChangedCanceledFlights: [own(CREDIT)] },
    ScheduleChangedCanceled,
    [CREDIT],
  ],
  [
    'a change comes before a delay',
    { delayedFlights: [own(REFUND)], scheduleChangedFlights: [own(ACKNOWLEDGE)] },
    ScheduleChanged,
    [ACKNOWLEDGE],
  ],
  ['the first choices with a refund', { delayedFlights: [own(CREDIT), own(REFUND, CREDIT), own()] }, Delayed, [REFUND, CREDIT]],
  [
    'the last choices if there is no refund',
    { delayedFlights: [own(ACKNOWLEDGE, FARE_OVERRIDE), own(ACKNOWLEDGE)] },
    Delayed,
    [ACKNOWLEDGE],
  ],
  ['no choices if the airline sends none', { iropedFlights: [{ bookingKey: 'own' }] }, Iroped, []],
])('summarises the open decisions of a booking: %s', (_, open, reason, choices) => {
  const info = getSelfServableChoices(open, 'own');
  expect([info.selfServableReason, info.selfServableChoices]).toEqual([reason, choices]);
  expect(info.scheduleChanges).toEqual(reason ? (open.scheduleChangedFlights ?? []) : []);
});

it('sends one request for all bookings, and none without bookings', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  await signIn(airline, 'hana@tavro.example');
  const api = TestBed.inject(SelfServeApiService);
  const keyOf = (locator: string) => Buffer.from(locator).toString('hex');
  const keys = ['MOVEDX', 'GROUND', 'FAMILY'].map(keyOf);
  const infos = await firstValueFrom(api.getBookingSelfServableInfo(keys));
  expect(keys.map((key) => infos.get(key)?.selfServableReason)).toEqual([ScheduleChanged, Iroped, null]);
  expect(await airline.calls('unresolvedSelfServables')).toHaveLength(1);
  expect((await firstValueFrom(api.getBookingSelfServableInfo([]))).size).toBe(0);
  expect(await airline.calls('unresolvedSelfServables')).toHaveLength(1);
});

it.each([{ errors: [{ message: 'Out of order.' }] }, { data: { unresolvedFlights: null }, errors: [{ message: 'Out of order.' }] }])(
  'fails if the airline answers with an error, so that nobody takes it for “nothing is open” (%j)',
  async (answer) => {
    TestBed.configureTestingModule({ providers: [{ provide: VexaApiService, useValue: { graphQuery: () => of(answer) } }] });
    await expect(firstValueFrom(TestBed.inject(SelfServeApiService).getBookingSelfServableInfo(['own']))).rejects.toThrow('Out of order.');
  },
);

it('resolves a cancelled flight only with a choice that was offered, and refunds the booking', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  await signIn(airline, 'hana@tavro.example');
  const api = TestBed.inject(SelfServeApiService);
  const bookingKey = Buffer.from('GROUND').toString('hex');
  const resolve = (reason: SelfServableReason, choice: SelfServableChoice) => firstValueFrom(api.resolve(reason, { bookingKey, choice }));
  await expect(resolve(Iroped, CREDIT)).rejects.toThrow('not offered');
  await resolve(Iroped, REFUND);
  expect((await firstValueFrom(api.getBookingSelfServableInfo([bookingKey]))).get(bookingKey)?.selfServableReason).toBeNull();
  const { booking } = dataOf(
    await firstValueFrom(TestBed.inject(BookingDataService).getBooking({ recordLocator: 'GROUND', lastName: 'Sato' })),
  );
  expect([booking?.journeys, booking?.breakdown?.balanceDue]).toEqual([[], 0]);
});
