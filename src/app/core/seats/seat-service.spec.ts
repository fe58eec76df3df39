import { TestBed } from '@angular/core/testing';
import { concat, firstValueFrom, lastValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { sellTrip } from '../../../testing/sell-trip';
import { errorCodeOf } from '../api/failure';
import type { Booking } from '../model/booking/booking';
import { getPassengerKeysFromBooking } from '../model/booking/booking-keys';
import type { AvailabilityJourney } from '../model/flights/availability';
import { getSsrs } from '../requests/booked-ssrs';
import type { SsrAvailability } from '../requests/ssr-availability';
import { SsrService } from '../requests/ssr-service';
import { StoreService } from '../state/store-service';
import { getMatchingSeats } from './booked-seats';
import type { SeatPlan } from './seat-changes';
import { seatSsrCodes } from './seat-changes';
import type { AddSeatInput } from './seat-inputs';
import type { SeatMapUnit } from './seat-map';
import { getPassengerGroupFee, unitsOfSeatMap } from './seat-map';
import type { SeatSelection, SeatSsrOffer } from './seat-selection';
import { SeatService } from './seat-service';
import { UnitAvailability } from './unit-codes';

const hasOpenSeats = ({ segments }: AvailabilityJourney, legs: number, seatSsr: string, count: number) =>
  segments.length === 1 &&
  segments[0]!.legs.length === legs &&
  segments[0]!.legs.every(({ ssrs }) => ssrs?.some(({ ssrNestCode, available }) => ssrNestCode === seatSsr && available! >= count));
const hasFirstClass = (journey: AvailabilityJourney) => hasOpenSeats(journey, 1, 'FRST', 2) && hasOpenSeats(journey, 1, 'PECO', 1);

/** The seat services available to the guests of a booking with one segment. */
const offersOf = ({ segmentSsrs }: SsrAvailability, code: string, seatMapReference: string): SeatSsrOffer[] =>
  segmentSsrs[0]!.ssrs
    .filter(({ ssrCode }) => ssrCode === code)
    .flatMap(({ ssrCode, passengersAvailability }) =>
      passengersAvailability.map(({ value: { passengerKey, ssrKey } }) => ({ passengerKey, ssrKey, ssrCode, seatMapReference })),
    );

/** Sells a trip on one flight, which has a first class by default, and reads its seat map. Returns functions to seat its guests. */
async function board(wish: Parameters<typeof sellTrip>[0] = { fits: hasFirstClass }) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  const [service, store] = [TestBed.inject(SeatService), TestBed.inject(StoreService)];
  const { booking, token } = await sellTrip(wish);
  const guests = getPassengerKeysFromBooking(booking);
  const [seatMap] = await firstValueFrom(service.getSeatMapsGraph(token, guests));
  const { seatmapReference, departureStation, arrivalStation } = seatMap!.seatMap;
  const offers = await firstValueFrom(TestBed.inject(SsrService).getSsrAvailability({ passengerKeys: guests }));

  const open = (code: string | null) =>
    unitsOfSeatMap(seatMap!.seatMap).filter(
      ({ availability, properties }) =>
        availability === UnitAvailability.Open &&
        (code ? properties.some((each) => each.code === code) : !properties.some((each) => ['BUSINESS', 'PREMIUM'].includes(each.code))),
    );
  const { segmentKey } = booking.journeys[0]!.segments[0]!;
  const sitting = (passengerKey: string, unit: SeatMapUnit): SeatSelection => ({
    passengerKey,
    unit,
    segmentKey,
    seatMapIndex: 0,
    seatmapReference,
    departureStation,
    arrivalStation,
  });
  const planFor = (held: SeatSelection[], chosen: SeatSelection[]): SeatPlan => ({
    booking: store.bookingSubject.value!,
    journeys: store.bookingSubject.value!.journeys,
    held,
    chosen,
    firstClassSsrs: offersOf(offers.data!.ssrAvailability!, 'FRST', seatmapReference),
    premiumEconomySsrs: offersOf(offers.data!.ssrAvailability!, 'PECO', seatmapReference),
  });
  const reseat = async (held: SeatSelection[], chosen: SeatSelection[]) => {
    const before = (await airline.calls()).length;
    await lastValueFrom(concat(...service.buildReserveSeatCalls(planFor(held, chosen), token)), { defaultValue: null });
    return (await airline.calls()).slice(before).map(({ operation }) => operation);
  };
  return { airline, service, store, token, booking, guests, seatMap: seatMap!, open, sitting, planFor, reseat };
}

const held = ({ journeys }: Booking) => getMatchingSeats(journeys[0]!.segments[0]!).map(({ seat }) => seat.unitDesignator);

it('seats guests, moves them, and adds and removes the services of the more expensive seats', async () => {
  const { store, guests, open, sitting, reseat } = await board();
  const [first, otherFirst] = open('BUSINESS').map((unit) => sitting(guests[0]!, unit));
  const [standard] = open(null).map((unit) => sitting(guests[0]!, unit));
  const services = () => getSsrs(store.bookingSubject.value, { ssrCodes: seatSsrCodes }).map(({ ssrCode }) => ssrCode);

  expect(await reseat([], [standard!])).toEqual(['addSeat']);
  expect(await reseat([standard!], [first!])).toEqual(['removeSeat', 'addSeat', 'addSsrs']);
  expect(services()).toEqual(['FRST']);
  expect(await reseat([first!], [otherFirst!])).toEqual(['removeSeat', 'addSeat']);
  expect(held(store.bookingSubject.value!)).toEqual([otherFirst!.unit.designator]);
  expect(await reseat([otherFirst!], [standard!])).toEqual(['removeSeat', 'addSeat', 'removeSsrs']);
  expect(services()).toEqual([]);
  expect(await reseat([standard!], [standard!])).toEqual([]);
});

it('replaces the service of a guest who had it without a seat', async () => {
  const { store, token, guests, open, sitting, planFor, reseat } = await board();
  const [offer] = planFor([], []).firstClassSsrs;
  const ssrKeys = { keys: [{ ssrKey: offer!.ssrKey, count: 1 }] };
  await firstValueFrom(TestBed.inject(SsrService).vexaAddSsrsGraph({ dotrezToken: token, ssrKeys }));
  expect(await reseat([], [sitting(guests[0]!, open('BUSINESS')[0]!)])).toEqual(['addSeat', 'removeSsrs', 'addSsrs']);
  expect(getSsrs(store.bookingSubject.value, { ssrCodes: seatSsrCodes })).toHaveLength(1);
});

it('charges the price shown on the seat map', async () => {
  const { store, guests, open, sitting, seatMap, reseat } = await board();
  const [unit] = open('PREMIUM');
  const price = getPassengerGroupFee(seatMap, guests[0]!, unit!.group);
  await reseat([], [sitting(guests[0]!, unit!)]);
  expect(price).toBeGreaterThan(0);
  expect(store.bookingSubject.value!.breakdown!.passengerTotals!.seats!.total).toBe(price);
});

it('seats guests on a flight with a stop', async () => {
  const throughDenver = { origin: 'BOS', destination: 'SEA', fits: (journey: AvailabilityJourney) => hasOpenSeats(journey, 2, 'PECO', 20) };
  const { airline, service, store, booking, guests, seatMap, open, sitting, reseat } = await board(throughDenver);
  expect(booking.journeys[0]!.segments[0]!.legs[0]!.seatmapReference).toBe(seatMap.seatMap.seatmapReference);
  const [aisle, window] = ['AISLE', 'WINDOW'].map((code) => open(code).find(({ properties }) => properties.length === 1)!);
  const [before, after] = [aisle!, window!].map((unit) => sitting(guests[1]!, unit));
  await reseat([], [before!]);
  await reseat([before!], [after!]);
  expect(held(store.bookingSubject.value!)).toEqual([window!.designator]);
  const sent = (await airline.calls('addSeat')).map(({ body }) => body as { variables: { input: AddSeatInput } });
  expect(sent.map(({ variables }) => variables.input.addSeat.journeyKey)).toEqual(Array(2).fill(booking.journeys[0]!.journeyKey));
  const information = await firstValueFrom(service.getSeatInformationForBooking(store.bookingSubject.value!));
  expect(information).toHaveProperty([window!.unitKey]);
  // One for each part of the flight.
  expect(Object.values(information)).toEqual(Array(2).fill({ propertyList: [{ key: 'WINDOW', value: 'TRUE' }] }));
});

it('stops at a seat that another traveller has taken', async () => {
  const { airline, store, booking, guests, open, sitting, reseat } = await board();
  await airline.trouble({ operation: 'addSeat', code: 'NV8' });
  const failure: unknown = await reseat([], [sitting(guests[0]!, open('BUSINESS')[0]!)]).catch((error: unknown) => error);
  expect(errorCodeOf(failure)).toBe('NV8');
  expect(await airline.calls('addSsrs')).toEqual([]);
  expect(store.bookingSubject.value).toBe(booking);
});

it('requests the service that a seat lacks because another one was taken, but only for seats that aren’t committed yet', async () => {
  const { airline, service, store, token, guests, open, sitting, planFor, reseat } = await board();
  const [mine, taken, other] = open('BUSINESS').map((unit, i) => sitting(guests[i ? 1 : 0]!, unit)) as [
    SeatSelection,
    SeatSelection,
    SeatSelection,
  ];
  const services = () => getSsrs(store.bookingSubject.value, { ssrCodes: seatSsrCodes }).map(({ passengerKey }) => passengerKey);
  await airline.trouble({ operation: 'addSeat', code: 'NV8', after: 1 });
  await expect(reseat([], [mine, taken])).rejects.toThrow();
  expect(services()).toEqual([]);
  expect(service.buildReserveSeatCalls({ ...planFor([mine], [mine]), committed: [mine] }, token)).toEqual([]);

  await airline.trouble({ operation: 'addSsrs', status: 503 });
  // On a flight with a stop, the record may have the same seat for each part.
  expect(await reseat([mine, mine], [mine, mine])).toEqual(['addSsrs']);
  const [sent] = (await airline.calls('addSsrs')).map(({ body }) => body as { variables: { input: { ssrKeys: { keys: object[] } } } });
  expect(sent!.variables.input.ssrKeys.keys).toHaveLength(1);
  expect(await reseat([mine], [mine, other])).toEqual(['addSeat', 'addSsrs', 'addSsrs']);
  expect(services()).toEqual(guests);
  expect(await reseat([mine, other], [mine, other])).toEqual([]);
});

it('requests the service for a more expensive seat in place of one that never had it', async () => {
  const { airline, store, guests, open, sitting, reseat } = await board();
  const [first, second] = open('BUSINESS').map((unit) => sitting(guests[0]!, unit)) as [SeatSelection, SeatSelection];
  await airline.trouble({ operation: 'addSsrs', status: 503 });
  await expect(reseat([], [first])).rejects.toThrow();
  expect(await reseat([first], [second])).toEqual(['removeSeat', 'addSeat', 'addSsrs']);
  expect(getSsrs(store.bookingSubject.value, { ssrCodes: seatSsrCodes })).toHaveLength(1);
});

it('changes nothing when the service for a more expensive seat is not available', async () => {
  const { service, token, guests, open, sitting, planFor } = await board();
  const plan = { ...planFor([], [sitting(guests[0]!, open('PREMIUM')[0]!)]), premiumEconomySsrs: [] };
  expect(() => service.buildReserveSeatCalls(plan, token)).toThrow('Seat ssr unavailable.');
});

it('sends no request for a booking without seats', async () => {
  const { airline, service, booking } = await board();
  expect(await firstValueFrom(service.getSeatInformationForBooking(booking))).toEqual({});
  expect(await airline.calls('seatMapStatelessBatch')).toEqual([]);
});
