import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { Profile, User } from '../../core/model/account';
import type { Passenger } from '../../core/model/booking/booking';
import { fillPaxRequest } from './add-pax-entries';
import { getCompanionsToShow, getPageCompanions, pickCompanion } from './companion-choice';
import type { GuestFormValue } from './guest-form';
import { startGuests, typedByHand } from './guest-start';

const flightOn = (departure: string) => aJourney({ segments: [aSegment({ legs: [aLeg({ designator: { departure } })] })] });
const trip = (...guests: Partial<Passenger>[]) =>
  aBooking({ guests, journeys: [flightOn('2030-04-20T10:00:00'), flightOn('2030-05-01T10:00:00')] });
const person = (id: string, birthdate: string | null): Profile => ({ id, birthdate, firstName: id, lastName: 'Kline', gender: 'Female' });
const user = (birthdate = '1980-01-01'): User => ({
  id: 'user',
  customerProgramNumber: '1234567890',
  profile: person('member', birthdate),
});
const contacts = [person('adult', '1990-05-01'), person('child', '2025-05-01'), person('unknown', null)];
const ids = (people: readonly { id: string }[]) => people.map(({ id }) => id);

it('offers the member first, or last if still a child', () => {
  expect(ids(getPageCompanions(user(), contacts, trip({})))[0]).toBe('member');
  expect(ids(getPageCompanions(user('2020-01-01'), contacts, trip({}))).at(-1)).toBe('member');
});

it.each([
  ['ADT', null, ['member', 'adult', 'unknown']],
  ['CHD', null, ['child', 'turns two']],
  ['ADT', 'member', ['adult', 'unknown']],
])('offers a %s guest the companions who fit, except %s, who is already taken', (passengerTypeCode, taken, offered) => {
  const booking = trip({ passengerTypeCode }, {});
  // A child who turns two before the return flight needs a seat.
  const all = getPageCompanions(user(), [...contacts, person('turns two', '2028-04-25')], booking);
  const companions = pickCompanion(all, { passengerIndex: 1, companionId: taken });
  expect(ids(getCompanionsToShow(companions, 0, booking))).toEqual(offered);
});

it('assigns one companion to a guest at a time, and changes nothing if told twice', () => {
  const all = getPageCompanions(user(), contacts, trip({}, {}));
  const placesOf = (companions: typeof all | readonly (typeof all)[number][]) => companions.map((each) => each.selectedPassengerIndex);
  const member = pickCompanion(all, { passengerIndex: 0, companionId: 'member' });
  expect(pickCompanion(member, { passengerIndex: 0, companionId: 'member' })).toBe(member);
  expect(placesOf(pickCompanion(member, { passengerIndex: 0, companionId: 'adult' }))).toEqual([-1, 0, -1, -1]);
  expect(placesOf(pickCompanion(member, { passengerIndex: 1, companionId: 'member' }))).toEqual([1, -1, -1, -1]);
  expect(placesOf(pickCompanion(member, { passengerIndex: 0, companionId: null }))).toEqual([-1, -1, -1, -1]);
});

it("fills each guest's form from the first available source: draft, companion, booking, member", () => {
  const named = { name: { first: 'Bo', last: 'Berg' }, info: { gender: 'XX', dateOfBirth: '1990-04-01' } };
  const booking = trip({}, named, { infant: { name: { first: 'Mia' }, gender: 'Female', dateOfBirth: '2029-01-02' } }, {});
  const all = pickCompanion(getPageCompanions(user(), contacts, booking), { passengerIndex: 2, companionId: 'adult' });
  const { forms, companions } = startGuests(booking, all, 'member');
  expect(forms.map(({ companionId, firstName, dateOfBirth, gender }) => [companionId, firstName, dateOfBirth, gender])).toEqual([
    ['member', 'member', '01/01/1980', 'Female'],
    ['-1', 'Bo', '04/01/1990', ''],
    ['adult', 'adult', '05/01/1990', 'Female'],
    ['-1', '', '', ''],
  ]);
  expect(forms[2]).toMatchObject({ infantFirstName: 'Mia', infantDob: '01/02/2029' });
  expect(companions.map((each) => each.selectedPassengerIndex)).toEqual([0, 2, -1, -1]);

  const drafts: GuestFormValue[] = [{ ...forms[1]!, firstName: 'Bodil' }, forms[0]!, { ...forms[2]!, companionId: 'deleted since' }];
  const again = startGuests(booking, getPageCompanions(user(), contacts, booking), 'member', drafts);
  expect(again.forms.slice(0, 3).map(({ companionId, firstName }) => [companionId, firstName])).toEqual([
    ['-1', 'Bodil'],
    ['member', 'member'],
    ['-1', 'adult'],
  ]);
});

it('matches guests on the booking with companions by name and birthday', () => {
  const named = (first: string, dateOfBirth: string) => ({ name: { first, last: 'KLINE' }, info: { dateOfBirth } });
  const booking = trip(named('Adult', '1990-05-01'), named('Member', '1979-01-01'));
  const { forms } = startGuests(booking, getPageCompanions(user(), contacts, booking), 'member');
  expect(forms.map(({ companionId, firstName }) => [companionId, firstName])).toEqual([
    ['adult', 'adult'],
    ['-1', 'Member'],
  ]);
});

it("books a new guest in the member's place under the new name, never under the member's loyalty number", () => {
  const booking = trip({});
  const guest = { ...booking.passengers[0]!.value, name: { first: 'member', last: 'Kline' }, program: { number: '1234567890' } };
  const { forms } = startGuests(booking, getPageCompanions(user(), contacts, booking), 'member');
  expect(fillPaxRequest(forms[0]!, guest, false, false)).toMatchObject({ loyaltyNumber: '1234567890' });
  const empty = { ...forms[0]!, ...typedByHand() };
  expect(empty).toMatchObject({ companionId: '-1', firstName: '', loyaltyNumber: '', knownTravelerNumber: '' });
  const typed = { ...empty, firstName: 'Eva', lastName: 'Lind', gender: 'Female', dateOfBirth: '04/01/1990' };
  const entry = fillPaxRequest(typed, guest, false, false);
  expect(entry).toMatchObject({ firstName: 'Eva', dateOfBirth: '1990-04-01' });
  expect(entry).not.toHaveProperty('loyaltyNumber');
});

it("keeps the loyalty number of a guest whose account can't be loaded", () => {
  const guest = {
    passengerKey: 'guest 0',
    name: { first: 'Ann', last: 'Kline' },
    info: { gender: 'Female', dateOfBirth: '1990-04-01' },
    program: { number: '1234567890' },
  };
  const { forms } = startGuests(trip(guest), [], undefined);
  expect(fillPaxRequest(forms[0]!, guest, false, true)).toMatchObject({ loyaltyNumber: '1234567890' });
  expect(fillPaxRequest({ ...forms[0]!, lastName: 'Berg' }, guest, false, true)).toMatchObject({ lastName: 'Berg' });
});

it.each([true, false])('keeps the phone number from abroad of a guest read from the booking, who is its contact: %s', (isContact) => {
  // +65 8234 5678
  const booked = trip({ name: { first: 'Ann', last: 'Kline' }, addresses: [{ status: 'Contact', phone: '6582345678' }] });
  const { forms } = startGuests(booked, [], undefined);
  expect(fillPaxRequest(forms[0]!, booked.passengers[0]!.value, isContact, true)).toMatchObject({ phone: '6582345678' });
});
