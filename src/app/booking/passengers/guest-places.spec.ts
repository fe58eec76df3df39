import { TestBed } from '@angular/core/testing';
import { TestAirline } from '../../../testing/airline';
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { NewTrip } from '../../core/booking/new-trip';
import { keepTickedCompanions, tickedCompanions } from '../../core/guests/ticked-companions';
import type { Profile, User } from '../../core/model/account';
import type { Passenger } from '../../core/model/booking/booking';
import { SessionService } from '../../core/session/session-service';
import { dropBooking } from '../../core/state/booking-in-hand';
import { StoreService } from '../../core/state/store-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { getPageGuests } from '../bags/page-guests';
import { GuestForms } from './guest-forms';
import { companionsOnTrip } from './guest-places';

const person = (id: string, birthdate: string): Profile => ({ id, birthdate, firstName: id, lastName: 'Kline', gender: 'Female' });
const [maya, noah, theo, baby] = [
  person('Maya', '1980-01-01'),
  person('Noah', '1985-01-01'),
  person('Theo', '2020-05-01'),
  person('Baby', '2029-05-01'),
] as const;
const user: User = { id: 'user', customerProgramNumber: '1234567890', profile: maya };

const adult: Partial<Passenger> = { passengerTypeCode: 'ADT' };
const child: Partial<Passenger> = { passengerTypeCode: 'CHD' };
const withInfant: Partial<Passenger> = { ...adult, infant: {} };
const trip = (...guests: Partial<Passenger>[]) => {
  const flight = aJourney({ segments: [aSegment({ legs: [aLeg({ designator: { departure: '2030-04-20T10:00:00' } })] })] });
  return aBooking({ guests, journeys: [flight] });
};

/** Shows the guests' page for a trip with these places, and returns its form. */
function open(...guests: Partial<Passenger>[]) {
  const [forms, booking] = [TestBed.inject(GuestForms), trip(...guests)];
  TestBed.inject(StoreService).bookingSubject.next(booking);
  forms.clear();
  forms.take({ booking, user, contacts: [noah, theo, baby], chosen: tickedCompanions() });
  return forms;
}

/** Selects the companions with these names, and types the other names by hand. "Maya with Mia" has an infant on her lap. */
function enter(forms: GuestForms, names: readonly string[]) {
  // Companions can only take a free place.
  for (const { group } of forms.guests()) group.controls.companionId.setValue('-1');
  for (const { group, passengerIndex } of forms.guests()) {
    const [name, infantFirstName = ''] = names[passengerIndex]!.split(' with ');
    if (forms.companions().some(({ id }) => id === name)) group.controls.companionId.setValue(name!);
    else group.patchValue({ firstName: name, lastName: name && 'Marsh' });
    group.patchValue({ infantFirstName });
  }
  forms.parentForm()!.markAsDirty();
  forms.keep();
}

const shown = (forms: GuestForms) =>
  forms.guests().map(({ value }) => [value.firstName, value.infantFirstName].filter(Boolean).join(' with '));

beforeEach(() => {
  sessionStorage.clear();
  TestBed.configureTestingModule({
    providers: [new TestAirline().providers, { provide: NotificationService, useValue: {} }, GuestForms],
  });
  TestBed.inject(SessionService);
});

type Places = Partial<Passenger>[];

it.each<[then: string, before: Places, entered: string[], search: Profile[] | null, after: Places, shown: string[]]>([
  ['another flight', [adult, adult], ['Clara', 'Noah'], null, [adult, adult], ['Clara', 'Noah']],
  ['another flight before all guests are entered', [adult, adult], ['', 'Clara'], null, [adult, adult], ['', 'Clara']],
  ['one more adult', [adult], ['Clara'], null, [adult, adult], ['Clara', '']],
  [
    'one adult less in a family',
    [withInfant, adult, child],
    ['Maya with Mia', 'Owen', 'Tim'],
    [maya],
    [withInfant, child],
    ['Maya with Mia', 'Tim'],
  ],
  ['one of two typed adults less', [adult, adult], ['Clara', 'Owen'], [], [adult], ['']],
  ['one adult less, who was never entered', [adult, adult], ['', 'Clara'], [], [adult], ['Clara']],
  ['a companion ticked, which makes two adults', [adult], ['Clara'], [noah], [adult, adult], ['Noah', 'Clara']],
  ['a companion ticked, and the typed adult less', [adult], ['Clara'], [noah], [adult], ['Noah']],
  ['another companion ticked instead', [adult], ['Maya'], [noah], [adult, adult], ['Noah', '']],
  ['a companion ticked beside the others', [adult, adult], ['Maya', ''], [maya, noah], [adult, adult, adult], ['Maya', 'Noah', '']],
  ['one adult less, who had the infant', [withInfant, adult], ['Clara with Mia', 'Noah'], [noah], [withInfant], ['Noah with Mia']],
  ['one infant less', [withInfant, withInfant], ['Maya with Mia', 'Noah with Leo'], null, [withInfant, adult], ['Maya', 'Noah']],
  ['a search, which can’t tick an infant with a seat', [adult, child], ['Maya', 'Baby'], [maya], [adult, child], ['Maya', 'Baby']],
])('finds the guests’ places after %s', (_, before, entered, search, after, expected) => {
  enter(open(...before), entered);
  if (search) keepTickedCompanions(search);
  dropBooking(TestBed.inject(StoreService));
  const forms = open(...after);
  expect(shown(forms)).toEqual(expected);
  // Seats and bags come first, and must be chosen for the same people.
  const names = getPageGuests(forms.booking()!, tickedCompanions(), maya.id).map(({ name }) => name?.first);
  expect(names).toEqual(expected.map((guest) => guest.split(' with ')[0] || 'Adult'));
});

it.each([
  ['the companion ticked in the search', [noah], 'Noah'],
  ['the member, if nobody is ticked', [], 'Maya'],
])('begins another trip with %s', (_, search, expected) => {
  enter(open(adult), ['Clara']);
  TestBed.inject(NewTrip).end();
  keepTickedCompanions(search);
  expect(shown(open(adult))).toEqual([expected]);
});

it('books a member who is ticked again under their own number, and keeps each request for assistance with its guest', () => {
  const forms = open(adult);
  enter(forms, ['Clara']);
  const drafts = JSON.parse(sessionStorage.getItem('passengerForms')!) as object[];
  const assistance = [{ ssrCode: 'DEAF', ssrKey: 'old', journeyKey: 'old' }];
  sessionStorage.setItem('passengerForms', JSON.stringify([{ ...drafts[0], assistance }]));
  keepTickedCompanions([maya]);
  const { guests, keptAssistance } = open(adult, adult);
  expect(guests().map(({ value }) => [value.firstName, value.loyaltyNumber])).toEqual([
    ['Maya', '1234567890'],
    ['Clara', ''],
  ]);
  expect(keptAssistance).toEqual({ [guests()[1]!.passenger.passengerKey]: assistance });
});

it('recognizes a guest who was typed by hand, saved as a contact and then ticked in the search', () => {
  const forms = open(adult);
  enter(forms, ['']);
  const assistance = [{ ssrCode: 'DEAF', ssrKey: 'old', journeyKey: 'old' }];
  const typed = { firstName: 'noah ', lastName: 'Kline', dateOfBirth: '01/01/1985', knownTravelerNumber: 'TT12345', assistance };
  const drafts = JSON.parse(sessionStorage.getItem('passengerForms')!) as object[];
  sessionStorage.setItem('passengerForms', JSON.stringify([{ ...drafts[0], ...typed }]));
  keepTickedCompanions([noah]);
  const { guests, keptAssistance } = open(adult, adult);
  expect(guests().map(({ value }) => [value.companionId, value.lastName, value.knownTravelerNumber])).toEqual([
    ['Noah', 'Kline', 'TT12345'],
    ['-1', '', ''],
  ]);
  expect(keptAssistance).toEqual({ [guests()[0]!.passenger.passengerKey]: assistance });
});

it('knows which companions already travel, so that the search neither misses nor adds them', () => {
  const forms = open(withInfant, adult);
  const [first, second] = forms.guests();
  first!.group.patchValue({ infantFirstName: 'Baby', infantLastName: 'Kline', infantDob: '05/01/2029' });
  second!.group.patchValue({ firstName: 'Noah', lastName: 'Kline', dateOfBirth: '01/01/1985' });
  forms.keep();
  expect(companionsOnTrip([maya, noah, theo, baby])).toEqual([maya, noah, baby]);
  TestBed.inject(NewTrip).end();
  expect(companionsOnTrip([maya, noah, theo, baby])).toBeNull();
});

it('keeps a contact typed by hand while the trip is paid with points, which need none', () => {
  const forms = open(adult);
  forms.contactForm()!.patchValue({ contactId: '-1', firstName: 'Ronja' });
  forms.keep();
  const inPoints = { ...trip(adult), breakdown: { balanceDue: 11, pointsBalanceDue: 9000 } };
  forms.clear();
  forms.take({ booking: inPoints, user, contacts: [], chosen: tickedCompanions() });
  expect(forms.contact).toMatchObject({ companion: { id: 'Maya' } });
  forms.keep();
  expect(open(adult).contact).toMatchObject({ typed: { firstName: 'Ronja' } });
});
