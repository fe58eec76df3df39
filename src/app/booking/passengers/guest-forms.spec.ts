import { TestBed } from '@angular/core/testing';
import { TestAirline } from '../../../testing/airline';
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { tickedCompanions } from '../../core/guests/ticked-companions';
import type { Profile, User } from '../../core/model/account';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { haveGuestsChanged, markGuestsAsSaved } from './guest-drafts';
import { GuestForms } from './guest-forms';

const person = (id: string, more: Partial<Profile> = {}): Profile => ({
  id,
  birthdate: '1980-01-01',
  firstName: id,
  lastName: 'Kline',
  gender: 'Female',
  emails: [{ emailType: 'P', address: `${id}@example.com` }],
  ...more,
});
const user: User = { id: 'user', customerProgramNumber: '1234567890', profile: person('Maya') };
const flightOn = (departure: string) => aJourney({ segments: [aSegment({ legs: [aLeg({ designator: { departure } })] })] });
const trip = (guests: Partial<Passenger>[], booking: Partial<Booking> = {}) =>
  aBooking({ guests, journeys: [flightOn('2030-04-20T10:00:00'), flightOn('2030-05-01T10:00:00')], ...booking });

function start(booking: Booking, contacts: Profile[] = [], chosen: Profile[] = []) {
  sessionStorage.clear();
  TestBed.configureTestingModule({
    providers: [new TestAirline().providers, { provide: NotificationService, useValue: {} }, GuestForms],
  });
  const forms = TestBed.inject(GuestForms);
  forms.take({ booking, user, contacts, chosen });
  return forms;
}

it('ignores the contact form while it is hidden, and uses the member as the contact', () => {
  const forms = start(trip([{}], { breakdown: { balanceDue: 11, pointsBalanceDue: 9000 } }));
  forms.contactForm()!.controls.contactId.setValue('-1');
  expect(forms.contactForm()!.valid).toBe(false);
  expect(forms.parentForm()!.valid).toBe(true);
  expect(forms.contact).toMatchObject({ companion: { id: 'Maya' } });
});

it.each([
  ['nothing', {}, false],
  ['the gender', { gender: null }, true],
  ['the birthday', { birthdate: null }, true],
])("shows a companion's fields only if something is missing: %s", (_, missing, isOpen) => {
  const forms = start(trip([{}, {}]), [person('Ada', missing)]);
  const [, guest] = forms.guests();
  guest!.group.controls.companionId.setValue('Ada');
  expect(guest!.needsFields()).toBe(isOpen);
  expect(guest!.value.firstName).toBe('Ada');
});

it('adds companions who load late without overwriting typed values', () => {
  const booking = trip([{}, {}, {}]);
  const forms = start(booking, [], [person('Maya'), person('Ada'), person('Bo')]);
  const [, second, third] = forms.guests();
  second!.group.controls.firstName.setValue('Eva');
  second!.group.markAsDirty();
  forms.take({ booking, user, contacts: [person('Ada'), person('Bo')], chosen: [person('Maya'), person('Ada'), person('Bo')] });
  expect([second!.value.firstName, second!.value.companionId]).toEqual(['Eva', '-1']);
  expect(third!.value.firstName).toBe('Bo');
});

it.each([
  ['at once', true],
  ['late', false],
])('keeps companions who changed places, with their loyalty numbers, when the contacts load %s', (_, isThere) => {
  const booking = trip([{}, {}]);
  const ada = person('Ada', { loyaltyNumber: '999' });
  const entry = { booking, user, contacts: [ada], chosen: [person('Maya'), ada] };
  const forms = start(booking, entry.contacts, entry.chosen);
  TestBed.inject(StoreService).bookingSubject.next(booking);
  const [first, second] = forms.guests().map(({ group }) => group.controls.companionId);
  second!.setValue('-1');
  first!.setValue('Ada');
  second!.setValue('Maya');
  forms.keep();
  forms.clear();
  if (!isThere) forms.take({ ...entry, contacts: null });
  forms.take(entry);
  expect(forms.guests().map(({ value }) => [value.companionId, value.loyaltyNumber])).toEqual([
    ['Ada', '999'],
    ['Maya', '1234567890'],
  ]);
});

it('keeps the companions, their loyalty numbers and the contact when the saved contacts can’t be read on the next visit', () => {
  const booking = trip([{}, {}]);
  const ada = person('Ada', { loyaltyNumber: '999' });
  const forms = start(booking, [ada, person('Bo')]);
  TestBed.inject(StoreService).bookingSubject.next(booking);
  forms.guests()[1]!.group.controls.companionId.setValue('Ada');
  forms.contactForm()!.controls.contactId.setValue('Bo');
  forms.keep();
  const chosen = () => [...forms.guests().map(({ value }) => [value.companionId, value.loyaltyNumber]), forms.contact];
  const before = chosen();
  expect(before).toEqual([['Maya', '1234567890'], ['Ada', '999'], { companion: expect.objectContaining({ id: 'Bo' }) as unknown }]);
  forms.clear();
  forms.take({ booking, user, contacts: null, chosen: null });
  expect(chosen()).toEqual(before);

  // Once the contacts are known, a deleted one is gone.
  forms.clear();
  forms.take({ booking, user, contacts: [], chosen: null });
  expect(chosen()).toEqual([['Maya', '1234567890'], ['-1', ''], { companion: expect.objectContaining({ id: 'Maya' }) as unknown }]);
});

it('takes over what was corrected in a companion’s details since the last visit, but keeps what was typed for the trip', () => {
  const booking = trip([{}, {}]);
  const forms = start(booking, [person('Ada', { lastName: 'Klien' })]);
  TestBed.inject(StoreService).bookingSubject.next(booking);
  const { companionId, middleName } = forms.guests()[1]!.group.controls;
  companionId.setValue('Ada');
  middleName.setValue('Eve');
  forms.keep();
  forms.clear();
  forms.take({ booking, user, contacts: [person('Ada', { birthdate: '1980-02-01' })], chosen: null });
  expect(forms.guests()[1]!.value).toMatchObject({ firstName: 'Ada', middleName: 'Eve', lastName: 'Kline', dateOfBirth: '02/01/1980' });
});

it.each([
  ['returns to the saved guest', { first: 'Maya', last: 'Kline' }, 'Ada'],
  ['keeps the choice if no guest has been saved for these flights', null, 'Bo'],
])('after unsaved changes, the form %s', (_, name, shown) => {
  const booking = trip([{ name }, { name }]);
  const contacts = [person('Ada'), person('Bo')];
  const forms = start(booking, contacts);
  TestBed.inject(StoreService).bookingSubject.next(booking);
  const choose = (id: string) => {
    forms.guests()[1]!.group.controls.companionId.setValue(id);
    forms.keep();
  };
  choose('Ada');
  markGuestsAsSaved();
  choose('Ada');
  expect(haveGuestsChanged()).toBe(false);
  choose('Bo');
  expect(haveGuestsChanged()).toBe(true);
  forms.dropChanges();
  forms.clear();
  forms.take({ booking, user, contacts, chosen: tickedCompanions() });
  expect(forms.guests()[1]!.value.firstName).toBe(shown);
});

it('gives a child who turns two between the flights a seat, and does not accept one as a lap infant', () => {
  const infant = { name: null, gender: null, dateOfBirth: null } as never;
  const forms = start(trip([{ infant }, { passengerTypeCode: 'CHD' }]));
  const [adult, child] = forms.guests();
  child!.group.controls.dateOfBirth.setValue('04/25/2028');
  adult!.group.controls.infantDob.setValue('04/25/2028');
  expect(child!.group.controls.dateOfBirth.errors).toBeNull();
  expect(adult!.group.controls.infantDob.errors).toEqual({ infantAge: true });
});

it('requires the e-mail of a guest who is to be saved, and omits it once that is unticked', () => {
  const [, guest] = start(trip([{}, {}])).guests();
  const { saveContact, email } = guest!.group.controls;
  expect(guest!.asksForReach()).toBe(false);
  saveContact.setValue(true);
  expect(email.errors).toEqual({ required: true });
  email.setValue('eva@example.com');
  expect(guest!.value.email).toBe('eva@example.com');
  saveContact.setValue(false);
  expect([email.errors, guest!.value.email]).toEqual([null, '']);
});
