import { aTripWith, offersOf } from '../../../../testing/extras';
import type { PetcAssignment } from './petc-changes';
import type { PetcOffer, PetRow } from './petc-limits';
import { DisabledReason, getPetcLimits, giveTo, guestsOffered, resizeRows, rowsOfPets, whyNotOnFlight } from './petc-limits';
import { getBookingPetc, getPetInCabinMaxAvailablePax, getVelmarOrExitRowFlags, isPetcRestricted } from './petc-places';

const { None, PetcUnavailable, SeatRestriction } = DisabledReason;
const places = (withoutCommitted: number, ...holders: string[]) => ({
  withoutCommitted,
  withCommitted: withoutCommitted + holders.length,
  holders,
});
const pet = (paxKey: string, ...journeyKeys: string[]): PetcAssignment => ({
  paxKey,
  journeyPetcFlags: Object.fromEntries(journeyKeys.map((key) => [key, true] as const)),
});
const limitsOf = (offer: Partial<PetcOffer> = {}) =>
  getPetcLimits({
    passengerKeys: ['ada', 'ben', 'cleo'],
    journeyKeys: ['out', 'back'],
    originalPetc: [],
    availableCount: { out: places(4), back: places(4) },
    velmarOrExitRowFlags: {},
    ...offer,
  });
const row = (paxKey: string, ...journeyKeys: string[]): PetRow => ({ paxKey, journeyKeys });

it.each<[string, Partial<PetcOffer>, number]>([
  ['each of them can have one', {}, 3],
  ['the flight with the most places has two', { availableCount: { out: places(1), back: places(2) } }, 2],
  ['nothing is left', { availableCount: { out: places(0), back: places(0) } }, 0],
  ['one guest sits in an exit row on the outbound flight only', { velmarOrExitRowFlags: { ada: { out: true } } }, 3],
  ['one guest sits in an exit row on both flights', { velmarOrExitRowFlags: { ada: { out: true, back: true } } }, 2],
  ['the only place belongs to a paid pet', { availableCount: { out: places(0, 'ben'), back: places(0) } }, 1],
])('limits the number of pets by guests and places when %s', (_, offer, max) => {
  expect(limitsOf(offer).max).toBe(max);
});

it("keeps a paid pet's place on a sold-out flight, but only for its own guest", () => {
  const limits = limitsOf({ availableCount: { out: places(0, 'ben'), back: places(4) } });
  const rows = [row('ben', 'out'), row('ada')];
  expect(['out', 'back'].map((key) => whyNotOnFlight(limits, rows, 0, key))).toEqual([None, None]);
  expect(['out', 'back'].map((key) => whyNotOnFlight(limits, rows, 1, key))).toEqual([PetcUnavailable, None]);
});

it('disables a flight when the other pets take all its places', () => {
  const limits = limitsOf({ availableCount: { out: places(3), back: places(1) } });
  const rows = [row('ada', 'out', 'back'), row('ben', 'out'), row('cleo')];
  expect(rows.map((_, at) => whyNotOnFlight(limits, rows, at, 'back'))).toEqual([None, PetcUnavailable, PetcUnavailable]);
  expect(whyNotOnFlight(limits, rows, 2, 'out')).toBe(None);
});

it("offers each guest to only one pet, and removes flights on which a pet's new guest may not have it", () => {
  const limits = limitsOf({ velmarOrExitRowFlags: { cleo: { out: true } } });
  const rows = [row('ada', 'out', 'back'), row('ben')];
  expect(guestsOffered(limits, rows, 0)).toEqual(['ada', 'cleo']);
  expect(giveTo(limits, rows[0]!, 'cleo')).toEqual(row('cleo', 'back'));
  expect(whyNotOnFlight(limits, [row('cleo')], 0, 'out')).toBe(SeatRestriction);
});

it('adds pets for guests who may have one, and asks for the flight only if there are several', () => {
  const seated = { ada: { out: true, back: true } };
  expect(resizeRows(limitsOf({ velmarOrExitRowFlags: seated }), [row('cleo', 'out')], 5)).toEqual([row('cleo', 'out'), row('ben')]);
  expect(resizeRows(limitsOf({ journeyKeys: ['out'] }), [], 1)).toEqual([row('ada', 'out')]);
  expect(resizeRows(limitsOf(), [row('ada', 'out'), row('ben', 'out')], 1)).toEqual([row('ada', 'out')]);
});

it('drops booked pets when places run out, the paid ones last', () => {
  const pets = [pet('ada', 'out'), pet('ben', 'out', 'back'), pet('cleo', 'out')];
  const limits = limitsOf({ originalPetc: [pet('cleo', 'out')], availableCount: { out: places(1, 'cleo'), back: places(3) } });
  expect(rowsOfPets(limits, pets)).toEqual([row('cleo', 'out'), row('ada', 'out'), row('ben', 'back')]);
});

describe('pets on a booking', () => {
  const inExitRow = (flight: string) => ({
    seats: [
      {
        unitKey: '',
        unitDesignator: '12A',
        seatInformation: { propertyList: [{ key: 'EXITROW', value: flight === 'out 2' ? 'TRUE' : 'FALSE' }] },
      },
    ],
  });

  it('adds the places of paid pets to those on sale, flight by flight', () => {
    const committed = aTripWith([['guest 1', 'back', 'PETC', 80]]);
    const count = getPetInCabinMaxAvailablePax(['out', 'back'], committed, committed, offersOf('PETC', 80, 2));
    expect(count).toEqual({ out: places(2), back: places(2, 'guest 1') });
    expect(getBookingPetc(committed, ['out', 'back'])).toEqual([pet('guest 1', 'back')]);
    expect(getBookingPetc(committed, ['out'])).toEqual([]);
  });

  it('counts the place of a pet that was moved to the flight along with its guest', () => {
    const [booking, committed] = [aTripWith([['guest 1', 'back', 'PETC', 80]]), aTripWith([])];
    const placesOf = (moved: string[]) => getPetInCabinMaxAvailablePax(['back'], booking, committed, offersOf('PETC', 80, 0), moved);
    expect([placesOf([]), placesOf(['back'])]).toEqual([{ back: places(0) }, { back: places(0, 'guest 1') }]);
  });

  it('allows no pets in an exit row on any flight of the journey', () => {
    const flags = getVelmarOrExitRowFlags(aTripWith([], inExitRow), ['out', 'back']);
    expect(flags).toEqual({ 'guest 0': { out: true, back: false }, 'guest 1': { out: true, back: false } });
    expect([['out'], ['out', 'back']].map((keys) => isPetcRestricted(flags, keys))).toEqual([true, false]);
  });
});
