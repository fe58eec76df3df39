/*
 * Exercises the assistance service against a simulated airline, from loading the offers to the
 * writes that reach the booking. `open` sells a trip and returns helpers that share one service
 * and one store: a load must finish before `want` can pick from the offers, and `save` writes the
 * wishes and refreshes the booking that `codes` reads. The tests cover which writes are sent, how
 * requests spread over the flights, and what happens when the offers come late or not at all.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { findJourney, sellTrip } from '../../../testing/sell-trip';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { getPassengerKeysFromBooking } from '../../core/model/booking/booking-keys';
import { getSsrs } from '../../core/requests/booked-ssrs';
import { StoreService } from '../../core/state/store-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { SpecialAssistanceService } from './special-assistance-service';

async function open({ isRoundTrip = false } = {}) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers, { provide: NotificationService, useValue: {} }] });
  const back = isRoundTrip ? [await findJourney({ origin: 'LAS', destination: 'DEN', firstDay: 60 })] : [];
  const { booking } = await sellTrip({ journeys: [await findJourney({}), ...back] });
  const [service, store] = [TestBed.inject(SpecialAssistanceService), TestBed.inject(StoreService)];
  const [ann, bo] = getPassengerKeysFromBooking(booking) as [string, string];
  // Also returns when the load has failed, which the failure tests rely on. `init` sets the state
  // to "loading" at once, so the wait can't end on the state of an earlier load.
  const load = async (restrictToEditable = false) => {
    service.init(restrictToEditable);
    await vi.waitFor(() => expect(service.state()).not.toBe('loading'));
  };
  // Requests the code on each journey that offers it. Throws if the guest has no such offer, so it
  // needs a successful load first.
  const want = (guest: string, code: string, note?: string) =>
    service.addSpecialAssistanceSsr(
      guest,
      service.ssrsAvailableByPassenger()[guest]![code]!.map((ssr) => ({ ...ssr, note })),
    );
  const save = async () => {
    const saved = await firstValueFrom(service.saveAssistanceSsrs(store.snapshot().booking!));
    // Notes are saved in parallel with the rest, so the last answer may not be the latest booking.
    await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
    return saved;
  };
  // A service booked on two flights with the same note counts once. The note is part of the entry,
  // as in "MEDA Insulin".
  const codes = (guest: string) => [
    ...new Set(getSsrs(store.snapshot().booking, { passengerKeys: [guest] }).map(({ ssrCode, note }) => `${ssrCode} ${note ?? ''}`.trim())),
  ];
  const writes = async () =>
    (await airline.calls()).map(({ operation }) => operation).filter((name) => /^(addSsrs|removeSsrs|ssrSet)$/.test(name));
  return { airline, service, store, ann, bo, load, want, save, codes, writes };
}

it('writes the assistance guests want, updates it, and sends nothing when nothing has changed', async () => {
  const { service, store, ann, bo, load, want, save, codes, writes } = await open();
  await load();
  want(ann, 'WCHR');
  want(bo, 'MEDA', 'Insulin');
  await save();
  expect([codes(ann), codes(bo)]).toEqual([['WCHR'], ['MEDA Insulin']]);
  expect(await firstValueFrom(service.specialAssistanceTitlesByPassenger$)).toEqual({
    [ann]: ['Mobility Support'],
    [bo]: ['Other Medical Disability'],
  });

  await load();
  // Nothing differs, but the save still emits `[null]`, so `firstValueFrom` resolves.
  expect(await save()).toBeDefined();
  expect(await writes()).toEqual(['addSsrs']);

  // Swapping one wheelchair code for another and editing a note makes the next save need each of
  // the three kinds of write.
  service.removeSpecialAssistanceSsr(ann, [{ ssrCode: 'WCHR' }]);
  want(ann, 'WCHS');
  service.updateOtherDisabilityNote(
    bo,
    service.ssrsToSave()[bo]!.map(({ ssrKey }) => ssrKey),
    'Insulin, cooled',
  );
  expect(service.hasUnsavedChanges(store.snapshot().booking!)).toBe(true);
  await save();
  await load();
  expect(Object.values(service.ssrsToSave()).flatMap((ssrs) => ssrs!.map(({ ssrCode, note }) => [ssrCode, note ?? null]))).toEqual(
    expect.arrayContaining([
      ['WCHS', null],
      ['MEDA', 'Insulin, cooled'],
    ]),
  );
  // The first write belongs to the first save. The rest are sorted because the note is sent in
  // parallel with the removal and the addition.
  expect((await writes()).slice(1).sort()).toEqual(['addSsrs', 'removeSsrs', 'ssrSet']);
});

it('requests for all flights what is booked for one, but keeps each flight’s own note and kind of wheelchair', async () => {
  const { service, store, ann, bo, load, save } = await open({ isRoundTrip: true });
  await load();
  const [out, back] = store.snapshot().booking!.journeys.map(({ journeyKey }) => journeyKey);
  // Books a single flight directly, bypassing the wishes, which a load would extend to the other
  // flight.
  const book = async (guest: string, ssrCode: string, journeyKey: string | undefined, note?: string) => {
    const offer = service.getRequests(guest, ssrCode).find((each) => each.journeyKey === journeyKey)!;
    await firstValueFrom(service.addSsrsToBooking([{ ...offer, note }]));
  };
  await book(ann, 'WCHR', out);
  await book(ann, 'MEDA', out, 'Insulin');
  await book(ann, 'MEDA', back, 'Insulin and a brace');
  await load();
  // The load has added the missing WCHR for the flight back to the wishes, although the booking
  // gets it only with the save.
  expect(service.isForAllFlights()).toBe(true);
  await save();
  await book(bo, 'WCHR', out);
  await book(bo, 'WCHC', back);
  await load();
  // `bo` has WCHR on one flight and WCHC on the other, so `withoutSplitWheelchairs` leaves both
  // out and neither is copied.
  expect(service.isForAllFlights()).toBe(false);
  await save();
  const { booking } = store.snapshot();
  const on = (journeyKey?: string) =>
    [ann, bo].map((guest) =>
      getSsrs(booking, { journeyKeys: [journeyKey!], passengerKeys: [guest] })
        .map(({ ssrCode, note }) => `${ssrCode} ${note ?? ''}`.trim())
        .sort()
        .join(', '),
    );
  expect([on(out), on(back)]).toEqual([
    ['MEDA Insulin, WCHR', 'WCHR'],
    ['MEDA Insulin and a brace, WCHR', 'WCHC'],
  ]);
});

it('never removes a wheelchair because the load failed or because an earlier trip had none', async () => {
  const { airline, service, ann, load, want, save, codes } = await open();
  await load();
  want(ann, 'WCHC');
  await save();
  await airline.trouble({ operation: 'ssrAvailability', status: 503 });
  await load();
  expect(service.state()).toBe('failed');
  // The failed load has left the wishes empty. Comparing them with the booking would remove the
  // wheelchair, so the save has to end without writing.
  await save();
  expect(codes(ann)).toEqual(['WCHC']);
  service.again();
  await vi.waitFor(() => expect(service.state()).toBe('ready'));
  expect(service.ssrsToSave()[ann]).toHaveLength(1);
});

it('keeps the booked assistance of a guest who stays, and drops it when another person takes the guest’s place', async () => {
  const { service, ann, bo, load, want, save, codes } = await open();
  await load();
  want(ann, 'DEAF');
  want(bo, 'DEAF');
  await save();
  // Not awaited through `load`, because the removal below must happen while the offers are still
  // loading.
  service.init();
  // Another person is picked before the load has finished.
  service.removeAllSpecialAssistanceSsrs(ann);
  // The empty list set for `ann` during the load replaces the booked requests, so the save removes
  // them. `bo` has no such entry and keeps what is booked.
  await vi.waitFor(() => expect(service.state()).toBe('ready'));
  await save();
  expect([codes(ann), codes(bo)]).toEqual([[], ['DEAF']]);
});

it('requests the assistance chosen on an earlier visit, even if the traveller saves before the offers have loaded', async () => {
  const { airline, service, store, ann, save, codes } = await open();
  const { journeyKey } = store.snapshot().booking!.journeys[0]!;
  await airline.trouble({ operation: 'ssrAvailability', late: 300 });
  // The key matches no offer and needn't: `renew` uses the code and the note of a kept request and
  // takes the key from the current offers.
  service.init(false, { [ann]: [{ ssrCode: 'WCHR', ssrKey: 'of that visit', journeyKey }] });
  await save();
  expect(codes(ann)).toEqual(['WCHR']);
});

it('requests a wheelchair from an earlier visit although the load has failed, or refuses to save without it', async () => {
  const { airline, service, store, ann, save, codes } = await open();
  const { journeyKey } = store.snapshot().booking!.journeys[0]!;
  const fail = () => airline.trouble({ operation: 'ssrAvailability', status: 503 });
  await fail();
  service.init(false, { [ann]: [{ ssrCode: 'WCHR', ssrKey: 'of that visit', journeyKey }] });
  await vi.waitFor(() => expect(service.state()).toBe('failed'));
  // Makes the retry inside the next save fail as well.
  await fail();
  await expect(save()).rejects.toThrow();
  expect(codes(ann)).toEqual([]);
  // The kept request has survived both failures. This save tries the load again, gets the offers
  // and adds the wheelchair.
  await save();
  expect(codes(ann)).toEqual(['WCHR']);
});

it('requires guests who need help getting around to say which help', async () => {
  const { service, ann, bo, load, want } = await open();
  await load();
  expect(service.validateSubOptions()).toBe(true);
  // Two ways to be incomplete: `ann` needs help getting around but has no code for it, and `bo`
  // has ticked a box without the choice below it.
  service.setMobilitySsr(ann, true);
  service.setIncompleteSelection(bo, true);
  expect(service.validateSubOptions()).toBe(false);
  expect(service.mobilitySsrPax()).toEqual({ [ann]: false, [bo]: false });
  want(ann, 'WCBW');
  service.setIncompleteSelection(bo, false);
  // The failed validation has put `bo` into `mobilitySsrPax` too. Without this step the next one
  // would still expect a mobility code from that guest and fail.
  service.setMobilitySsr(bo, false);
  expect(service.validateSubOptions()).toBe(true);
  expect(service.mobilitySsrPax()).toEqual({ [ann]: true });
});
