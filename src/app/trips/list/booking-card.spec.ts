/*
 * Draws the card with a usual set of inputs, changes a few of them in each case, and compares the
 * whole visible text. That way a chip, prefix or date too many fails as surely as one that is
 * absent. A separate test covers the change of picture after a failed load.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { shownText } from '../../../testing/shown-text';
import { StatusAlertType } from '../../core/booking/my-trips-documents';
import { BookingCard } from './booking-card';

const { alert, early, info, warn } = StatusAlertType;
/**
 * Morning and evening share a day but differ as strings, which is what the card compares.
 */
const [morning, evening, later] = ['2027-06-11T07:05:00', '2027-06-11T20:00:00', '2027-06-17T09:57:00'];

async function createCard(state: object = {}) {
  const usual = {
    postcardImage: { url: 'wide.svg', mobileUrl: 'phone.svg' },
    destination: 'Miami',
    firstDate: morning,
    lastDate: later,
    isPastTrip: false,
    statusAlert: null,
    address: '/trip',
  };
  const chips = { statusType: null, showFlightChip: true, showHotelChip: false, showCarChip: false };
  // Later spreads win, so a case can replace any usual value or chip. The bindings return
  // constants, so an input can't change after the card is created.
  const bindings = Object.entries({ ...usual, ...chips, ...state }).map(([name, value]) => inputBinding(name, () => value));
  const fixture = TestBed.createComponent(BookingCard, { bindings });
  await fixture.whenStable();
  return fixture;
}

// Each row has a title, the inputs that differ from the usual ones, the full text of the card, and
// whether the exclamation icon appears. In these rows a delay and an early flight go without the
// icon, while a cancellation and a plain notice have it.
it.each([
  ['the day of a trip that begins and ends at once', { firstDate: morning, lastDate: morning }, 'Miami Fri, Jun 11 Flight', false],
  ['two moments of one day', { lastDate: evening }, 'Miami Fri, Jun 11 - Fri, Jun 11 Flight', false],
  [
    'a late flight, and all that was booked',
    { statusAlert: '45 minutes', statusType: warn, showHotelChip: true, showCarChip: true },
    'Miami Fri, Jun 11 - Thu, Jun 17 Flight Hotel Rental Car Delayed: 45 minutes',
    false,
  ],
  ['an early one', { statusAlert: '9 minutes', statusType: early }, 'Miami Fri, Jun 11 - Thu, Jun 17 Flight Early: 9 minutes', false],
  ['a cancelled one', { statusAlert: 'Canceled', statusType: alert }, 'Miami Fri, Jun 11 - Thu, Jun 17 Flight Canceled', true],
  [
    'a notice on a past trip',
    { isPastTrip: true, statusAlert: 'Rate it', statusType: info },
    'PAST TRIP Miami Fri, Jun 11 - Thu, Jun 17 Flight Rate it',
    true,
  ],
])('shows %s', async (_, state, text, hasIcon) => {
  const fixture = await createCard(state);
  const element = fixture.nativeElement as HTMLElement;
  expect(shownText(element)).toBe(text);
  expect(!!element.querySelector('shared-exclamation-circle-v3')).toBe(hasIcon);
});

it('shows the picture that came with the script if the trip’s own can’t be loaded', async () => {
  const fixture = await createCard();
  const picture = (fixture.nativeElement as HTMLElement).querySelector('img')!;
  expect(picture.src).toContain('phone.svg');
  // Sent by hand, so the result doesn't depend on how the test environment loads pictures.
  picture.dispatchEvent(new Event('error'));
  await fixture.whenStable();
  // A data address needs no request, so this picture can be shown without a network.
  expect(picture.src).toMatch(/^data:image/);
});
