import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aCard, findHotels } from '../../../testing/hotels';
import { nameGuests } from '../../../testing/name-guests';
import { sellTrip } from '../../../testing/sell-trip';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { FeatureFlag } from '../../core/model/feature-flag';
import { CardType } from '../../core/model/forms/card-types';
import { HotelStorageKey } from '../../core/model/hotels/hotel-search';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { PlatformService } from '../../platform/device/platform-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { StorageService } from '../../platform/storage/storage-service';
import { ExpediaService } from './expedia-service';

function open(flags = new TestFlags({ [FeatureFlag.HotelsMain]: true }), airline = new TestAirline()) {
  airline.environment.kvqConfig.bookingCommitPollSettings = {
    maxPollDurationMilliseconds: 5000,
    startPollDelayMilliseconds: 0,
    pollIntervalMilliseconds: 20,
  };
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      flags.provider,
      { provide: PlatformService, useValue: { isMobile: () => true } },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: { showSticky: () => Promise.resolve({ toastId: 1 }), dismiss: vi.fn() } },
    ],
  });
  const [service, store] = [TestBed.inject(ExpediaService), TestBed.inject(StoreService)];
  return { airline, service, store, flags };
}

/** A traveller with a flight who has chosen the cheapest room of a hotel. */
async function start(name = 'The Juniper', flags?: TestFlags) {
  const opened = open(flags);
  await signIn(opened.airline);
  await sellTrip();
  await nameGuests();
  const hotel = (await findHotels())(name);
  const room = hotel.rooms[0]!;
  opened.service.selectHotelAndRoom(hotel, room);
  const { service } = opened;
  const check = () => firstValueFrom(service.checkPrice(service.selectedHotel()!.selectedRoom!.priceCheckLink));
  return { ...opened, hotel, room, check };
}

/** Pays for the flight, because a room can be booked only after that. */
async function commit() {
  const { breakdown } = TestBed.inject(StoreService).snapshot().booking!;
  const paymentFields = { ACCTNO: '4111111111111111' };
  const payment = { paymentMethodCode: 'VI', amount: breakdown!.balanceDue, currencyCode: 'USD', installments: 1, paymentFields };
  const { recordLocator } = await firstValueFrom(TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([payment]));
  return recordLocator!;
}

it('books the room at the checked price in the first adult’s name, and records it', async () => {
  const { airline, service, room, check } = await start();
  const total = room.totalInclusivePrice;
  expect(total).toBeGreaterThan(0);
  expect(await check()).toMatchObject({ isAvailable: true });
  const recordLocator = await commit();
  const result = await firstValueFrom(service.bookHotel(aCard(), recordLocator));
  expect(result).toMatchObject({ confirmationNumber: expect.stringMatching(/^EXP/) as string });
  const [booked] = await airline.calls('book');
  expect(booked!.body).toMatchObject({
    BookingKey: expect.any(String) as string,
    Email: 'ada@example.com',
    Phone: '12015550123',
    Rooms: [{ GivenName: 'Ada', FamilyName: 'Kline' }],
    Payments: [{ CardNumber: '4111111111111111', CardExpirationMonth: '04', CardExpirationYear: '2031', CardSecurityCode: '987' }],
  });
  const [recorded] = await airline.calls('record_booking');
  expect(recorded!.body).toMatchObject({ HotelPrice: total, DepartureFlightDate: null, FlightAdults: 2, HotelOccupancy: ['2'] });
  const answers = [1, 2, 3].map(() => () => firstValueFrom(service.checkBookingConfirmed()));
  expect([await answers[0]!(), await answers[1]!(), await answers[2]!()]).toEqual([false, false, true]);
  const details = await firstValueFrom(service.getBookingDetails((booked!.body as { BookingKey: string }).BookingKey));
  expect(details!.itinerary!.rooms![0]!.rate!.pricing!.totals!.inclusive!.billable_currency!.value).toBe(total.toFixed(2));
});

it('updates the total with a new price, even when the first rate isn’t the cheapest', async () => {
  const { service, room, check } = await start('The Rising Tide');
  expect(room.data.rates![0]).not.toBe(room.rate);
  const result = await check();
  if (result.isAvailable || 'message' in result) throw new Error('The price should have changed.');
  expect(result).toMatchObject({ oldPrice: room.totalInclusivePrice });
  expect(result.newPrice).toBeGreaterThan(result.oldPrice);
  expect(service.bookingLink()).toBeUndefined();
  const changed = vi.fn();
  service.selectedHotelChanged$.subscribe(changed);
  service.updateWithPriceCheckData(result.data);
  expect(service.selectedHotel()!.selectedRoom!.totalInclusivePrice).toBe(result.newPrice);
  expect(service.bookingLink()).toBe(result.data.links!.book!.href);
  expect(changed).toHaveBeenCalledOnce();
});

it('keeps the link of the last good price while a room is sold out', async () => {
  const { service, check } = await start('Last Key Lodge');
  service.bookingLink.set('before');
  expect(await check()).toMatchObject({ isAvailable: false, status: 'sold_out' });
  expect(service.bookingLink()).toBe('before');
});

it('clears the previous room’s link and cards when another is chosen, and reports that no room was booked without a link', async () => {
  const { airline, service, hotel, room, check } = await start();
  await check();
  const cards = await firstValueFrom(service.getPaymentOptions(room));
  expect(cards.slice(0, 3)).toEqual([CardType.Visa, CardType.Barclays, CardType.MasterCard]);
  expect([service.bookingLink(), service.paymentOptions(), service.paymentProcessingCountry()]).toEqual([expect.any(String), cards, 'US']);
  service.selectHotelAndRoom(hotel, hotel.rooms[1]!);
  expect([service.bookingLink(), service.paymentOptions(), service.paymentProcessingCountry()]).toEqual([undefined, undefined, undefined]);
  await firstValueFrom(service.bookHotel(aCard(), await commit()));
  expect(service.isBookingError()).toBe(true);
  expect(await airline.calls('book')).toEqual([]);
});

it('reports that a refused room was not booked, and leaves the card out of error reports', async () => {
  const { airline, service, check } = await start();
  await check();
  const recordLocator = await commit();
  await firstValueFrom(service.bookHotel(aCard('4000000000000044'), recordLocator));
  expect(service.isBookingError()).toBe(true);
  await airline.trouble({ operation: 'book', status: 400, message: 'No.' });
  await firstValueFrom(service.bookHotel(aCard(), recordLocator));
  expect(service.isBookingError()).toBe(true);
  expect(airline.reports.length).toBeGreaterThan(1);
  expect(airline.reportsText).not.toMatch(/4000000000000044|4111111111111111|987|2031/);
});

it('leaves it to the confirmation whether a room was booked when the answer is lost', async () => {
  const { airline, service, check } = await start();
  await check();
  const recordLocator = await commit();
  await airline.trouble({ operation: 'book', lost: true });
  await firstValueFrom(service.bookHotel(aCard(), recordLocator));
  expect(service.isBookingError()).toBe(false);
  const isConfirmed = () => firstValueFrom(service.checkBookingConfirmed());
  expect([await isConfirmed(), await isConfirmed(), await isConfirmed()]).toEqual([false, false, true]);
});

it('books the room even if the store has missed the flight’s commit', async () => {
  const { airline, service, store, check } = await start();
  await check();
  const { booking: uncommitted } = store.snapshot();
  const recordLocator = await commit();
  store.bookingSubject.next(uncommitted);
  expect(await firstValueFrom(service.bookHotel(aCard(), recordLocator))).toHaveProperty('confirmationNumber');
  expect((await airline.calls('book'))[0]!.body).toMatchObject({ BookingKey: expect.stringMatching(/./) as string });
});

it('counts a room as booked even if the airline fails three times to record it', async () => {
  const { airline, service, check } = await start();
  await check();
  const recordLocator = await commit();
  await airline.trouble({ operation: 'record_booking', status: 503, times: 3 });
  const result = await firstValueFrom(service.bookHotel(aCard(), recordLocator));
  expect(result).toEqual({ error: true, message: 'Failed to record the booking.' });
  expect(service.isBookingError()).toBe(false);
  expect(await airline.calls('record_booking')).toHaveLength(3);
});

describe('after a restart', () => {
  const restart = (flags?: TestFlags) => {
    TestBed.resetTestingModule();
    return open(flags);
  };
  const stored = () => firstValueFrom(TestBed.inject(StorageService).getItem(HotelStorageKey.SELECTED_HOTEL));

  it('restores the room for the same trip, with its price, its terms and the booker', async () => {
    const before = await start();
    before.service.bookerDetails = { ...before.service.bookerDetails, given_name: 'Zoe' };
    const { booking } = before.store.snapshot();
    const { selectedRoom } = before.service.selectedHotel()!;
    const { service, store } = restart();
    const restored = firstValueFrom(service.initSelectedHotel());
    store.bookingSubject.next(booking);
    await restored;
    const room = service.selectedHotel()!.selectedRoom!;
    expect([room.totalInclusivePrice, room.cancellationPolicy]).toEqual([
      selectedRoom!.totalInclusivePrice,
      selectedRoom!.cancellationPolicy,
    ]);
    expect(service.bookerDetails.given_name).toBe('Zoe');
  });

  it.each(['another trip', 'the same trip once it is booked'])('forgets the room for %s', async (which) => {
    const before = await start();
    const booking = before.store.snapshot().booking!;
    const journeys = booking.journeys.map((journey) => ({ ...journey, journeyKey: 'another' }));
    const { service, store } = restart();
    store.bookingSubject.next(which === 'another trip' ? { ...booking, journeys } : { ...booking, recordLocator: 'BOOKED' });
    await firstValueFrom(service.initSelectedHotel());
    expect([service.selectedHotel(), await stored()]).toEqual([null, null]);
  });

  it('doesn’t restore a room that is removed while it is being read', async () => {
    const before = await start();
    const { booking } = before.store.snapshot();
    const { service, store } = restart();
    store.bookingSubject.next(booking);
    const restored = firstValueFrom(service.initSelectedHotel());
    service.clearSelectedHotel();
    await restored;
    expect(service.selectedHotel()).toBeNull();
  });

  it('waits a moment for the flags, and restores nothing while hotels are not sold', async () => {
    const before = await start();
    const { booking } = before.store.snapshot();
    const { service, store } = restart(new TestFlags());
    store.bookingSubject.next(booking);
    await firstValueFrom(service.initSelectedHotel());
    expect([service.selectedHotel(), service.hasSelectedHotel()]).toEqual([null, false]);
  });
});

it('books the room for the guest under a corrected name, even with another phone number, unless somebody else checks in', async () => {
  const { service } = await start();
  service.bookerDetails = { ...service.bookerDetails, phone: '(201) 555-0199' };
  await nameGuests('Klein');
  expect(service.bookerDetails).toMatchObject({ given_name: 'Ada', family_name: 'Klein', phone: '2015550199' });
  service.bookerDetails = { ...service.bookerDetails, given_name: 'Zoe' };
  await nameGuests('Kline');
  expect(service.bookerDetails).toMatchObject({ given_name: 'Zoe', family_name: 'Klein', email: 'ada@example.com' });
});

it('drops the room when the session ends or the flights change, but not while the traveller pays', async () => {
  const { service, store, hotel, room } = await start();
  service.bookerDetails = { ...service.bookerDetails, given_name: 'Zoe', phone: '(201) 555-0199' };
  expect(service.bookerDetails).toMatchObject({ given_name: 'Zoe', phone: '2015550199' });
  store.commitUnderWay.next(true);
  store.tokenExpiredSubject.next();
  expect(service.hasSelectedHotel()).toBe(true);
  store.commitUnderWay.next(false);
  store.tokenExpiredSubject.next();
  expect(service.hasSelectedHotel()).toBe(false);
  expect(service.bookerDetails.given_name).toBe('Ada');
  service.selectHotelAndRoom(hotel, room);
  const booking = store.snapshot().booking!;
  store.bookingSubject.next({ ...booking, journeys: booking.journeys.map((each) => ({ ...each, journeyKey: 'another' })) });
  expect(service.hasSelectedHotel()).toBe(false);
});
