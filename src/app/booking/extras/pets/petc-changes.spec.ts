import { aTripWith, offersOf } from '../../../../testing/extras';
import { Flows } from '../../../core/model/booking/booking-codes';
import type { PetcAssignment, PetcChanges } from './petc-changes';
import { arePetsAboard, comparePets, getPetcTotal, pendingPets, petsAfter } from './petc-changes';
import { getBookingPetc, getPaidPetc } from './petc-places';
import { getPetcScope } from './petc-scope';

const pet = (paxKey: string, ...journeyKeys: string[]): PetcAssignment => ({
  paxKey,
  journeyPetcFlags: Object.fromEntries(journeyKeys.map((key) => [key, true] as const)),
});
const adaOut = pet('guest 0', 'out');
const benOut = pet('guest 1', 'out');
const adaOnOut = { paxKey: 'guest 0', journeyKey: 'out' };

it.each<[string, PetcAssignment[], PetcAssignment[], PetcAssignment[], Partial<PetcChanges>]>([
  ['chosen for a new booking', [adaOut], [], [], { add: [{ ...adaOnOut, initial: true, original: true }] }],
  ['only in the session, and kept', [adaOut], [adaOut], [], { add: [{ ...adaOnOut, initial: false, original: true }] }],
  ['paid for, and kept', [adaOut], [adaOut], [adaOut], {}],
  ['paid for, removed and added back', [adaOut], [], [adaOut], { add: [{ ...adaOnOut, initial: true, original: false }] }],
  ['paid for and removed', [], [adaOut], [adaOut], { remove: [{ ...adaOnOut, initial: true, original: true }] }],
  ['paid for on a flight that was replaced', [], [], [adaOut], { remove: [{ ...adaOnOut, initial: false, original: true }] }],
])('compares a pet %s with both bookings', (_, wanted, initial, original, { add = [], remove = [] }) => {
  const changes = comparePets(wanted, initial, original);
  expect(changes).toEqual({ add, remove });
  expect(petsAfter(initial, changes)).toEqual(wanted);
});

it('compares the pets of new flights with those of the flights they replace', () => {
  const [booking, committed] = [aTripWith(), aTripWith()];
  committed.journeys[0]!.journeyKey = 'old';
  const scopeOf = (flow: Flows) => getPetcScope(flow, booking, committed, 'back');
  expect(scopeOf(Flows.AdjustJourney)).toEqual({ journeyKeys: ['out'], committedKeys: ['old'] });
  expect(scopeOf(Flows.ModifyBooking)).toEqual({ journeyKeys: ['back'], committedKeys: ['back'] });
  expect(scopeOf(Flows.CheckIn)).toEqual({ journeyKeys: ['out', 'back'], committedKeys: ['old', 'back'] });
});

it('notices a pet that is missing on one of the flights', () => {
  const changes = comparePets([adaOut], [], []);
  const booking = aTripWith([['guest 0', 'out', 'PETC', 80]]);
  expect(arePetsAboard(changes, booking)).toBe(true);
  booking.journeys[0]!.segments[1]!.passengerSegment[0]!.value.ssrs = [];
  expect(arePetsAboard(changes, booking)).toBe(false);
});

describe('changes still to be sent', () => {
  const offers = offersOf('PETC', 80, 4);
  const [none, ada, ben] = [aTripWith(), aTripWith([['guest 0', 'out', 'PETC', 80]]), aTripWith([['guest 1', 'out', 'PETC', 80]])];
  const adaForBen = comparePets([benOut], [adaOut], [adaOut]);

  it('sell a pet only once, even if the save fails after it was written', () => {
    const changes = comparePets([adaOut], [], []);
    expect(pendingPets(changes, none, null, offers)).toEqual({
      removeSsrs: [],
      addSsrs: [{ ssrKey: 'new PETC guest 0 out', count: 1 }],
    });
    expect(pendingPets(changes, ada, null, offers)).toEqual({ removeSsrs: [], addSsrs: [] });
    expect([none, ada].map((booking) => getPetcTotal(changes, booking, null, offers))).toEqual([80, 80]);
  });

  it('leave out pets that are no longer on the booking, and offers without a key', () => {
    expect(pendingPets(adaForBen, ada, ada, offers).removeSsrs).toEqual(['PETC guest 0 out 1', 'PETC guest 0 out 2']);
    expect(pendingPets(adaForBen, ben, ada, offers)).toEqual({ removeSsrs: [], addSsrs: [] });
    expect(pendingPets(adaForBen, none, ada, { journeySsrs: [], segmentSsrs: [] })).toEqual({ removeSsrs: [], addSsrs: [] });
  });

  it('restore a paid pet under its old keys at no charge', () => {
    const takenBack = comparePets([adaOut], [], [adaOut]);
    expect(pendingPets(takenBack, none, ada, offers).addSsrs.map(({ ssrKey }) => ssrKey)).toEqual([
      'PETC guest 0 out 1',
      'PETC guest 0 out 2',
    ]);
    expect(getPetcTotal(takenBack, none, ada, offers)).toBe(0);
  });

  const boughtAnew = structuredClone(ada);
  boughtAnew.passengers[0]!.value.fees![0]!.createdDate = '2027-02-09T12:00:00Z';
  it.each([
    ['nothing for a paid pet that has moved to another flight', ada, [adaOut], 0],
    ['its refund once it is given up', ada, [], -40],
    ['its new price, less the refund, if it is taken along after all', none, [adaOut], 40],
    ['the same if it was already bought for the new flight', boughtAnew, [adaOut], 40],
    ['only the refund once it is given up there again', boughtAnew, [], -40],
  ])('cost %s', (_, booking, wanted, total) => {
    const before = JSON.parse(JSON.stringify(ada).replaceAll('out', 'old')) as typeof ada;
    const changes = comparePets(wanted, getBookingPetc(booking, ['out']), getPaidPetc(booking, before, ['out']));
    expect(getPetcTotal(changes, booking, before, offers, { old: 0.5 })).toBe(total);
  });

  it.each([
    [1, 0],
    [0.5, 40],
    [0.333, 53.36],
  ])('cost the difference when a share of %d of a paid pet is refunded', (factor, total) => {
    expect(getPetcTotal(adaForBen, ada, ada, offers, { out: factor })).toBe(total);
  });
});
