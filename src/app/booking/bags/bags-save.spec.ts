/*
 * Runs BagsSave together with the page's load and bag services against a test airline, and checks
 * which bags the booking ends up with. The setup sells a trip and returns small helpers that
 * follow the page's order: load fills BagsService, press changes the choice, save writes it, and
 * sold reads the result from the store. Two tests make single operations fail, to check what a
 * repeated save does and what a save does without a load.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { sellTrip } from '../../../testing/sell-trip';
import { CurrentSpoilageService } from '../../core/booking/spoilage/current-spoilage-service';
import { getSoldBagSsrsPerJourney } from '../../core/requests/sold-bags';
import { StoreService } from '../../core/state/store-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { BagsLoad } from './bags-load';
import { BagsSave } from './bags-save';
import { BagsService } from './bags-service';

async function open() {
  const airline = new TestAirline();
  const ofPage = [BagsLoad, BagsSave, BagsService, CurrentSpoilageService];
  TestBed.configureTestingModule({
    providers: [airline.providers, provideRouter([]), { provide: NotificationService, useValue: {} }, ...ofPage],
  });
  const { booking } = await sellTrip();
  const [{ journeyKey }, guests] = [booking.journeys[0]!, booking.passengers.map(({ value }) => value.passengerKey)];
  const bags = TestBed.inject(BagsService);
  const load = async () => bags.setupBags((await firstValueFrom(TestBed.inject(BagsLoad).read()))!);
  const press = (code: string, guest: number) => bags.pressBag(code, journeyKey, [guests[guest]!]);
  const save = () => firstValueFrom(TestBed.inject(BagsSave).save());
  // Lists the booked bag codes of each guest on the first journey. They are sorted so that the
  // expectations don't depend on the order of the writes.
  const sold = () =>
    Object.values(getSoldBagSsrsPerJourney(TestBed.inject(StoreService).snapshot().booking!)[journeyKey]!).map((codes) => codes.sort());
  return { airline, bags, load, press, save, sold };
}

it('sells and returns bags at the displayed price, for one guest only', async () => {
  const { bags, load, press, save, sold } = await open();
  await load();
  // One press on CB2 also chooses CB1, so two bags are sold.
  press('CB2', 1);
  const shown = bags.addedBagCost();
  const booking = await save();
  expect(sold()).toEqual([[], ['CB1', 'CB2']]);
  expect(booking.breakdown!.passengerTotals!.specialServices!.total).toBe(shown);
  expect(bags.addedBagCost()).toBe(shown);
  await load();
  expect(bags.addedBagCost()).toBe(shown);
  press('CB2', 1);
  press('COB', 0);
  await save();
  expect(sold()).toEqual([['COB'], ['CB1']]);
});

it('sells no bag twice when the answer is lost', async () => {
  const { airline, bags, load, press, save, sold } = await open();
  await load();
  press('CB1', 0);
  await airline.trouble({ operation: 'addSsrs', lost: true });
  // The read that follows the failed write fails too, so the next save has to read the booking
  // before it writes.
  await airline.trouble({ operation: 'bookingFromState', status: 503 });
  await expect(save()).rejects.toThrow();
  expect(bags.changes()!.keysToAdd).toHaveLength(1);
  await save();
  expect(sold()).toEqual([['CB1'], []]);
  expect(await airline.calls('addSsrs')).toHaveLength(1);
});

it('writes nothing after a failed load', async () => {
  const { airline, load, save } = await open();
  // Without offers nothing reaches setupBags, so save completes without a value and firstValueFrom
  // rejects.
  await airline.trouble({ operation: 'ssrAvailability', status: 503 });
  await expect(load()).rejects.toThrow();
  await expect(save()).rejects.toThrow();
  expect(await airline.calls('removeSsrs')).toEqual([]);
});
