import type { ExtraState, PurchaseRecord } from '../../core/booking/purchase-record';
import { extrasWords, heldWords } from './failure-words';

const NONE = 'Your flight is booked, but not the hotel or trip protection that you chose with it. Nothing was charged for them.';
const NO_ROOM = 'Your flight is booked, but not the hotel that you chose with it. Nothing was charged for it.';
const NO_PROTECTION = 'Your flight is booked, but not the trip protection that you chose with it. Nothing was charged for it.';
const MAYBE_PROTECTED = 'Your flight is booked. Please check your email to see whether your trip protection was bought, too.';

it.each<[ExtraState | undefined, ExtraState | undefined, string[]]>([
  ['chosen', 'chosen', [NONE]],
  ['bought', 'chosen', [NO_ROOM]],
  ['refused', 'bought', [NO_PROTECTION]],
  ['ordered', undefined, [MAYBE_PROTECTED]],
  ['ordered', 'chosen', [NO_ROOM, MAYBE_PROTECTED]],
  ['bought', undefined, []],
])('names only what wasn’t bought or may not have been when protection is %s and the room %s', (protection, room, words) => {
  const inState = (state?: ExtraState) => state && { state, price: 30 };
  const purchase: PurchaseRecord = { protection: inState(protection), room: inState(room) };
  expect(extrasWords(purchase)).toEqual(words);
});

it.each<[PurchaseRecord, Parameters<typeof heldWords>[1], string[]]>([
  [
    { protection: { state: 'chosen', price: 30 }, room: { state: 'chosen', price: 90 } },
    {},
    ["Your flight is on hold. The hotel and trip protection that you chose with it aren't booked."],
  ],
  [
    { room: { state: 'chosen', price: 90 } },
    { appliedPoints: 3000, appliedFlightCredits: 40 },
    ["Your flight is on hold. The hotel that you chose with it isn't booked. Your TavroPoints and flight credits weren't used."],
  ],
  [{}, { appliedPoints: 0, appliedFlightCredits: 40 }, ["Your flight is on hold. Your flight credits weren't used."]],
  [{}, { appliedPoints: 0, appliedFlightCredits: 0 }, []],
])('says what isn’t booked or used with a flight that is paid for later: %o and %o', (purchase, press, words) => {
  expect(heldWords(purchase, press)).toEqual(words);
});
