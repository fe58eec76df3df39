/*
 * Checks against a simulated airline how bookings, open cases and live flight statuses are
 * combined into one entry per readable trip, and how few requests that takes. Each test signs in
 * through start, then compares the emitted entries or counts the calls that the airline has
 * recorded.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import { SelfServeApiService } from '../../core/booking/self-service/self-serve-api-service';
import { addAmounts } from '../../core/model/money/amounts';
import { CollectType } from '../../core/model/wire-enums';
import { SelfServeService } from './self-serve-service';

async function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  await signIn(airline, 'hana@tavro.example');
  return { airline, service: TestBed.inject(SelfServeService) };
}

const ofHana = (recordLocator: string) => ({ recordLocator, lastName: 'Sato' });

it('reads the changes of each booking with an open case, and leaves out groups and what no longer exists', async () => {
  const { service } = await start();
  // Only these two get a case.
  const keys = ['MOVEDX', 'GROUND'].map((locator) => Buffer.from(locator).toString('hex'));
  const cases = await firstValueFrom(TestBed.inject(SelfServeApiService).getBookingSelfServableInfo(keys));
  const ofGroup = { recordLocator: 'GROUPS', lastName: 'Berg' };
  // Four requests lead to two entries: the group is filtered out, the unknown locator has no
  // booking, and the rest keep their order.
  const infos = await firstValueFrom(service.readChangedTrips([ofGroup, ...['MOVEDX', 'NOSUCH', 'GROUND'].map(ofHana)], cases));
  expect(infos).toMatchObject([
    { recordLocator: 'MOVEDX', selfServableReason: SelfServableReason.ScheduleChanged, retrieveBookingRequest: ofHana('MOVEDX') },
    { recordLocator: 'GROUND', selfServableReason: SelfServableReason.Iroped, flightChanges: [] },
  ]);
  expect(infos.map(({ relevantFlightStatusResults }) => relevantFlightStatusResults.length)).toEqual([1, 1]);
  expect(infos[0]!.flightChanges).toEqual(cases.get(keys[0]!)!.scheduleChanges);
});

it('reads the charges for a car, which tell how much of its price the airline gives back', async () => {
  const { service } = await start();
  const [booking] = await firstValueFrom(service.getBookingsLite([ofHana('FAMILY')]));
  const { charges, summary } = booking!.addOns![0]!.value;
  expect(charges!.map(({ collection }) => collection)).toContain(CollectType.SellerChargeable);
  // The sum only matches the total if the query reads every charge, not just those collected by
  // the seller.
  expect(addAmounts(...charges!.map(({ amount }) => amount!))).toBe(summary!.total);
});

it('reads at most twelve bookings in one request, and requests shared data only once', async () => {
  const { airline, service } = await start();
  // Thirteen requests, one more than fits, so they go out as twelve and one. The repeated locator
  // also shows that duplicates keep their own entries.
  const locators = [...Array<string>(12).fill('MOVEDX'), 'FAMILY'];
  // With no cases at all, each booking falls back to NOTHING_OPEN and is still listed.
  const infos = await firstValueFrom(service.readChangedTrips(locators.map(ofHana), new Map()));
  expect(infos.map(({ recordLocator }) => recordLocator)).toEqual(locators);
  expect(await airline.calls('bookings')).toHaveLength(2);
  const [asked, ...others] = await airline.calls('tripInformationStatusv2Batch');
  const { variables } = asked!.body as { variables: object };
  expect(others).toEqual([]);
  // Twelve copies of one booking share their legs, so a repeated value would show that a leg was
  // asked for twice.
  expect(new Set(Object.values(variables)).size).toBe(Object.values(variables).length);
});
