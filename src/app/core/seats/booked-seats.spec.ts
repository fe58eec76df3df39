import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { BookedSeat, PassengerSegment } from '../model/booking/booking';
import { checkPetRestriction, getMatchingSeats, getSeatTypes } from './booked-seats';
import { SeatClass } from './seat-class';
import { getSeatDifferences } from './seat-differences';
import { buildSeatsByJourney } from './seats-by-journey';

const aSeat = (unitDesignator: string, ...codes: string[]): BookedSeat => ({
  unitKey: `unit ${unitDesignator}`,
  unitDesignator,
  departureStation: 'DEN',
  arrivalStation: 'TPA',
  seatInformation: { propertyList: codes.map((key) => ({ key, value: 'TRUE' })) },
});

const bookingWith = (...guests: Partial<PassengerSegment>[]) =>
  aBooking({ guests: guests.map(() => ({})), journeys: [aJourney({ segments: [aSegment({ passengerSegment: aboard(...guests) })] })] });

describe('seats by journey', () => {
  it('have the last price paid and the type that the guest is entitled to', () => {
    const fee = (code: string, amount: number, discount = 0) => {
      const serviceCharges = [{ amount }, { type: 'PromotionDiscount', amount: discount }];
      return { code, flightReference: 'flight', serviceCharges };
    };
    const booking = bookingWith({ seats: [aSeat('1A')], ssrs: [{ ssrCode: 'FRST', ssrKey: '' }] }, {});
    booking.passengers[0]!.value.fees = [fee('SEAT', 20), fee('SEAT', 42.1, 7), fee('CB1', 40)];
    expect(buildSeatsByJourney(booking)).toEqual({
      journey: {
        'guest 0': { flight: { price: 35.1, unitType: 'Tavro Velmar', unitDesignator: '1A' } },
        'guest 1': { flight: { price: 0, unitType: '', unitDesignator: '' } },
      },
    });
  });
});

describe('seat differences', () => {
  it('list what was added on a flight, by type of seat', () => {
    const seats = [{ seats: [aSeat('20A')] }, { seats: [aSeat('1A', 'BUSINESS')] }, { seats: [aSeat('20B')] }];
    expect(getSeatDifferences(bookingWith(...seats), bookingWith({}, {}, {}))).toEqual({
      totalCount: 3,
      addedCount: 3,
      removedCount: 0,
      addedAncillaryDetails: [{ title: 'DEN - TPA: 3 seats added', details: ['2 standard seats', '1 tavro velmar seat'] }],
      removedAncillaryDetails: [],
    });
  });

  it('list all seats of a replaced journey as removed', () => {
    const before = bookingWith({ seats: [aSeat('9A', 'PREMIUM')] });
    const after = structuredClone(before);
    after.journeys[0]!.journeyKey = 'another';
    const { addedAncillaryDetails, removedAncillaryDetails } = getSeatDifferences(after, before);
    expect(removedAncillaryDetails).toEqual([{ title: 'DEN - TPA: 1 seat removed', details: ['1 extra legroom seat'] }]);
    expect(addedAncillaryDetails).toHaveLength(1);
  });
});

it('finds the seats of a flight with a stop, where each seat belongs to one leg', () => {
  const legs = [aLeg(), aLeg({ legKey: 'onward', designator: { origin: 'TPA', destination: 'MIA' } })];
  const elsewhere = { ...aSeat('8C'), departureStation: 'BOS' };
  const segment = aSegment({ legs, passengerSegment: aboard({ seats: [elsewhere, aSeat('7A', 'WINDOW')] }, {}) });
  expect(getMatchingSeats(segment).map(({ passengerKey, seat }) => [passengerKey, seat.unitDesignator])).toEqual([['guest 0', '7A']]);
  expect(getSeatTypes(segment)).toEqual(['window']);
});

it.each([
  ['Velmar', SeatClass.BUSINESS, [], false],
  ['exit-row', SeatClass.ECONOMY, ['EXITROW'], false],
  ['legroom', SeatClass.PREMIUM, ['PREMIUM'], true],
])('lets a guest with a pet take a %s seat: %s', (_, seatClass, codes, isAllowed) => {
  const unit = { unitKey: '', group: 1, x: 1, y: 1, seatClass, properties: codes.map((code) => ({ code, value: 'True' })) };
  const place = { segmentKey: 'segment', seatmapReference: '', departureStation: 'DEN', arrivalStation: 'TPA', unit };
  const booking = bookingWith({ ssrs: [{ ssrCode: 'PETC', ssrKey: '' }] }, {});
  expect(checkPetRestriction(booking, { ...place, passengerKey: 'guest 0' }, 'segment')).toBe(isAllowed);
  expect(checkPetRestriction(booking, { ...place, passengerKey: 'guest 1' }, 'segment')).toBe(true);
});
