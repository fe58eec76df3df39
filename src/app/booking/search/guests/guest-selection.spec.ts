/*
 * Checks the counting rules for guests and companions with tables of cases around one travel day,
 * 2027-06-11. Two of the sample profiles have birthdays right at an age limit, so moving the trip
 * by a day changes their guest type. Results are compared as whole selections, so a wrong count
 * fails as well as a companion wrongly kept or dropped.
 */
import type { Profile } from '../../../core/model/account';
import { PAXTypes } from '../../../core/model/booking/booking-codes';
import type { GuestSelection, TripDays } from './guest-selection';
import { changeCount, fitCompanions, limitsOf, moveToDays, toggleCompanion, withCount, withinLimits } from './guest-selection';

/**
 * With one argument the trip starts and ends on the same day, so nobody can outgrow a lap during
 * it.
 */
const on = (first: string, last = first): TripDays => ({ first, last });
const day = on('2027-06-11');
const noah: Profile = { id: 'noah', birthdate: '1988-03-14' };
/**
 * Counts as an adult on any day, because the birthday is unknown.
 */
const ada: Profile = { id: 'ada', birthdate: null };
/** Turns 13 on the day of travel. */
const theo: Profile = { id: 'theo', birthdate: '2014-06-11' };
/** Turns 2 the day after. */
const lily: Profile = { id: 'lily', birthdate: '2025-06-12' };
/**
 * Younger than lily, so ivy gets the lap if there is one for both.
 */
const ivy: Profile = { id: 'ivy', birthdate: '2026-11-02' };

type Counts = [adults: number, children: number, infants: number];
const select = ([adultCount, childCount, infantCount]: Counts, ...selectedCompanions: Profile[]): GuestSelection => ({
  guestCounts: { adultCount, childCount, infantCount },
  selectedCompanions,
});

// With 2 adults and 2 lap infants the minimum of adults is 2, so removing noah is refused; with 1
// infant it is 1 and the removal passes. A refused toggle returns the selection unchanged.
it.each<[string, GuestSelection, Profile, GuestSelection]>([
  ['an adult is added', select([1, 0, 1]), noah, select([2, 0, 1], noah)],
  ['an adult without a birthday is added', select([1, 0, 0]), ada, select([2, 0, 0], ada)],
  ['a tenth adult is not added', select([9, 0, 0]), noah, select([9, 0, 0])],
  ['the only adult is not removed', select([1, 1, 0], noah), noah, select([1, 1, 0], noah)],
  ['an adult is removed', select([2, 0, 1], noah), noah, select([1, 0, 1])],
  ['an adult needed for a lap infant is not removed', select([2, 0, 2], noah), noah, select([2, 0, 2], noah)],
  ["an infant is added to an adult's lap", select([1, 0, 0]), lily, select([1, 0, 1], lily)],
  ['an infant without a free lap is not added', select([1, 0, 1]), lily, select([1, 0, 1])],
])('picks companions by their age on the day of travel: %s', (_, selection, companion, result) => {
  expect(toggleCompanion(selection, companion, day)).toEqual(result);
});

it('never counts fewer guests than are picked, nor more infants than adults', () => {
  const selection = select([3, 1, 1], noah, ada);
  // The 2 picked adults raise the minimum above the 1 that the lap infant requires. The cast
  // merely satisfies the compiler; the three types are passed in turn.
  expect([PAXTypes.ADT, PAXTypes.CHD, PAXTypes.INFT].map((type) => limitsOf(type as PAXTypes.ADT, selection, day))).toEqual([
    { min: 2, max: 9 },
    { min: 0, max: 9 },
    { min: 0, max: 3 },
  ]);
  expect(withCount(select([2, 0, 2]).guestCounts, PAXTypes.ADT, 1)).toEqual(select([1, 0, 1]).guestCounts);
  // These three count as adults on this day. Places are given in the order of picking, so noah
  // takes the single one.
  expect(fitCompanions(select([1, 0, 0], noah, ada, theo), day)).toEqual(select([1, 0, 0], noah));
});

// Laps go to the youngest first, so going from 2 laps to 1 leaves lily at home. In the last case
// ivy has the lap and lily a child's seat, so ivy is the one left out.
it.each<[string, GuestSelection, Profile[]]>([
  ['the infant, not the older child', select([1, 1, 1], lily, theo), [theo]],
  ['the infant, who gets no unnamed child’s seat', select([1, 1, 1], lily), []],
  ['the older infant, if the other one keeps a lap', select([2, 0, 2], lily, ivy), [ivy]],
  ['nobody who is picked, if another infant is unnamed', select([2, 0, 2], lily), [lily]],
  ['the infant on the lap, not the one who has a seat', select([1, 1, 1], lily, ivy), [lily]],
])('with one lap infant less, leaves out %s', (_, selection, left) => {
  const { adultCount, childCount, infantCount } = selection.guestCounts;
  expect(changeCount(selection, PAXTypes.INFT, infantCount - 1, day)).toEqual(select([adultCount, childCount, infantCount - 1], ...left));
});

it.each<[string, Counts, Counts]>([
  ['a group that fits', [2, 1, 1], [2, 1, 1]],
  ['a school class', [12, 30, 0], [9, 9, 0]],
  ['more infants than adults', [2, 0, 5], [2, 0, 2]],
  ['more infants than the maximum number of adults', [12, 0, 12], [9, 0, 9]],
])('limits %s to what the form allows', (_, counts, result) => {
  expect(withinLimits(select(counts).guestCounts)).toEqual(select(result).guestCounts);
});

// In the case of the adult needed for a lap infant, theo turns from adult to child, so 2, 0, 2
// becomes 1, 1, 2. Two infants exceed one adult, which sets the flag, and the limits then reduce
// the counts to 1, 1, 1. The flag has to be determined before that reduction, which removes the
// excess.
it.each<[string, GuestSelection, TripDays, TripDays, GuestSelection, boolean]>([
  ['a child has turned 13', select([1, 1, 0], theo), on('2027-06-10'), day, select([2, 0, 0], theo), false],
  [
    'a child turns 13 before the return flight',
    select([1, 1, 0], theo),
    on('2027-06-09'),
    on('2027-06-10', '2027-06-12'),
    select([1, 1, 0], theo),
    false,
  ],
  ['an adult is a child on the earlier day', select([2, 0, 0], theo), day, on('2027-06-10'), select([1, 1, 0], theo), false],
  [
    'an adult needed for a lap infant is a child on the earlier day',
    select([2, 0, 2], theo),
    day,
    on('2027-06-10'),
    select([1, 1, 1], theo),
    true,
  ],
  [
    'the child who was an adult has a seat, unlike the infant without a lap',
    select([2, 0, 2], lily, ivy, theo),
    day,
    on('2027-06-10'),
    select([1, 1, 1], ivy, theo),
    true,
  ],
  ['the only adult is a child on the earlier day', select([1, 0, 1], theo), day, on('2027-06-10'), select([0, 1, 0], theo), true],
  ['an infant has turned 2', select([1, 0, 1], lily), day, on('2027-06-12'), select([1, 1, 0], lily), false],
  [
    'an infant turns 2 before the return flight',
    select([1, 0, 1], lily),
    day,
    on('2027-06-11', '2027-06-12'),
    select([1, 1, 0], lily),
    false,
  ],
  [
    'a child is an infant on the earlier day, and a lap is free',
    select([1, 1, 0], lily),
    on('2027-06-12'),
    day,
    select([1, 0, 1], lily),
    false,
  ],
  [
    'a child is an infant on the earlier day, and no lap is free',
    select([1, 1, 1], lily),
    on('2027-06-12'),
    day,
    select([1, 1, 1], lily),
    false,
  ],
])('recounts picked companions when the dates change: %s', (_, selection, from, to, result, isShortOfAdults) => {
  expect(moveToDays(selection, from, to)).toEqual({ selection: result, isShortOfAdults });
});
