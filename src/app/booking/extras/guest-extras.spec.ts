import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { sellTrip } from '../../../testing/sell-trip';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { getPassengerKeysFromBooking } from '../../core/model/booking/booking-keys';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { getSsrs } from '../../core/requests/booked-ssrs';
import { SsrService } from '../../core/requests/ssr-service';
import { StoreService } from '../../core/state/store-service';
import { joinPending } from './guest-extras';
import { comparePets, getPetcTotal, pendingPets } from './pets/petc-changes';
import { getBookingPetc } from './pets/petc-places';
import { TqbyService } from './priority/tqby-service';
import { OfopService } from './refundable/ofop-service';

it('sells extras once and at the displayed price even if the answer is lost, and returns them', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  const [store, ssrService] = [TestBed.inject(StoreService), TestBed.inject(SsrService)];
  const [tqby, ofop] = [TestBed.inject(TqbyService), TestBed.inject(OfopService)];
  const { booking, token: dotrezToken } = await sellTrip({
    origin: 'BOS',
    destination: 'SEA',
    fits: ({ segments }) => segments.length > 1,
  });
  const guests = getPassengerKeysFromBooking(booking);
  const answer = await firstValueFrom(ssrService.getSsrAvailability({ passengerKeys: guests }));
  const offers = answer.data!.ssrAvailability!;
  tqby.setOffers(offers, null);
  ofop.setOffers(offers, null);
  const inHand = () => store.bookingSubject.value!;
  const { journeyKey } = booking.journeys[0]!;

  const pets = comparePets([{ paxKey: guests[1]!, journeyPetcFlags: { [journeyKey]: true } }], [], []);
  const changes = guests.map((paxKey) => ({ paxKey, initial: true, original: false }));
  tqby.setTqbyChanges({ add: changes, remove: [] });
  ofop.addOfop();
  const pending = () => joinPending(pendingPets(pets, inHand(), null, offers), tqby.ssrs(), ofop.ssrs());
  const total = () => addAmounts(getPetcTotal(pets, inHand(), null, offers), tqby.total(), ofop.total());
  const shown = total();
  expect(pending().addSsrs).toHaveLength(5);

  await airline.trouble({ operation: 'addSsrs', lost: true });
  const sale = firstValueFrom(ssrService.vexaAddSsrsGraph({ dotrezToken, ssrKeys: { keys: pending().addSsrs } }));
  await expect(sale).rejects.toThrow();
  await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
  expect(pending()).toEqual({ removeSsrs: [], addSsrs: [] });
  expect(total()).toBe(shown);
  expect(subtractAmounts(inHand().breakdown!.totalAmount!, booking.breakdown!.totalAmount!)).toBe(shown);

  tqby.setTqbyChanges({ add: [], remove: changes });
  ofop.removeOfop();
  const noPets = comparePets([], getBookingPetc(inHand(), [journeyKey]), []);
  const { removeSsrs } = joinPending(pendingPets(noPets, inHand(), null, offers), tqby.ssrs(), ofop.ssrs());
  await firstValueFrom(ssrService.vexaRemoveSsrsGraph({ dotrezToken, ssrKeys: removeSsrs }));
  expect(getSsrs(inHand(), { ssrCodes: ['PETC', 'TQBY', 'OFOP'] })).toEqual([]);
  expect(inHand().breakdown!.totalAmount).toBe(booking.breakdown!.totalAmount);
});
