import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { shownText } from '../../../testing/shown-text';
import type { Profile } from '../../core/model/account';
import type { Passenger } from '../../core/model/booking/booking';
import { summarizeGuest } from './guest-summary';
import { GuestSummaryCard } from './guest-summary-card';

const maya: Passenger = {
  passengerKey: 'maya',
  name: { first: 'Maya', middle: '', last: 'Kim' },
  info: { dateOfBirth: '1988-05-14T00:00:00Z', gender: 'Female' },
};
const companion: Profile = {
  id: '1',
  firstName: 'Maya',
  lastName: 'Kim',
  birthdate: '1988-05-14',
  loyaltyNumber: '4410882913',
  travelDocuments: [
    { documentTypeCode: 'P', number: 'X1' },
    { documentTypeCode: 'K', number: '98765432' },
  ],
};

it.each(['Asia/Tokyo', 'America/Los_Angeles'])("finds a guest's numbers by name and birthday in %s", (zone) => {
  vi.stubEnv('TZ', zone);
  const numbersOf = (guest: Passenger, companions: Profile[] | null = [companion]) => {
    const { guestAccountNumber, ktn } = summarizeGuest(guest, companions);
    return [guestAccountNumber, ktn];
  };
  expect(numbersOf(maya)).toEqual(['4410882913', '98765432']);
  expect(numbersOf({ ...maya, info: { dateOfBirth: '1988-05-15' } })).toEqual(['...', '...']);
  expect(numbersOf(maya, null)).toEqual(['...', '...']);
});

it('lists an infant below the guest who holds it', async () => {
  vi.stubEnv('TZ', 'America/Los_Angeles');
  const leo: Passenger = {
    passengerKey: 'leo',
    name: { first: 'Leo', middle: 'Jon', last: 'Kim' },
    info: { dateOfBirth: '1986-01-02', gender: 'Male' },
    infant: { name: { first: 'Noa', last: 'Kim' }, dateOfBirth: '2026-01-31', gender: 'Female' },
  };
  const fixture = TestBed.createComponent(GuestSummaryCard, {
    bindings: [
      inputBinding('passengers', () => [maya, leo].map((guest) => summarizeGuest(guest, []))),
      inputBinding('specialAssistanceTitlesByPassenger', () => ({ leo: ['Wheelchair'], maya: [] })),
    ],
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  element.querySelectorAll('dl').forEach((facts) => facts.remove());
  expect(shownText(element)).toBe(
    'Guests Maya Kim, Leo Jon Kim, Noa Kim Guest 1 Maya Kim 05/14/1988, Female Guest 2 Leo Jon Kim 01/02/1986, Male Special Assistance: Wheelchair ' +
      'Infant Guest Noa Kim 01/31/2026, Female',
  );
});
