/*
 * Checks that an A220 without Velmar seats is recognised at whatever depth its leg data sits.
 * Small builders wrap the same two legs as a segment, a journey, a search answer or seat maps, and
 * a single matching leg is enough for true.
 */
import type { Availability } from './availability';
import type { Flown } from './equipment';
import { isNonVelmarA220 } from './equipment';

const leg = (equipmentType: string, equipmentTypeSuffix?: string) => ({ legInfo: { equipmentType, equipmentTypeSuffix } });
const [bare, velmar] = [leg('223', '140'), leg('223')];
/**
 * The cast is needed because only the path down to the legs is filled in.
 */
const found = (...legs: Flown[]) => ({
  simpleAvailability: {
    availability: {
      results: [{ trips: [{ journeysAvailableByMarket: { journey: [{ segments: [{ legs }] }] } }] }],
    } as unknown as Availability,
  },
});
/**
 * Takes unknown data so that a case can pass an object in place of the array, which counts as no
 * seat maps.
 */
const seatMaps = (data: unknown) => ({ bookingApoSeatMap: { apoBookingSeatMap: { data } } });

it.each<[string, Flown | undefined, boolean]>([
  ['the leg itself', bare, true],
  ['a leg with the suffix on another aircraft', leg('E95', '140'), false],
  ['a leg without suffix', velmar, false],
  ['one leg of a segment', { legs: [velmar, bare] }, true],
  ['one leg of a journey', { segments: [{ legs: [velmar] }, { legs: [bare] }] }, true],
  ['a journey that a search found', found(velmar, bare), true],
  ['no journey that a search found', found(velmar), false],
  ['a seat map', seatMaps([{ seatMap: velmar.legInfo }, { seatMap: bare.legInfo }]), true],
  ['missing seat maps', seatMaps({}), false],
  ['nothing', undefined, false],
])('recognises an A220 without Velmar seats from %s', (_, flown, without) => {
  expect(isNonVelmarA220(flown)).toBe(without);
});
