import { Flows } from '../../core/model/booking/booking-codes';
import { nextStep } from '../../core/navigation/flow';
import type { SeatProgress } from './seat-texts';
import { defineCTAFlags, generateMissingSeatMessage, getContinueButtonText } from './seat-texts';

const { NewBooking, QuickEdit, ModifyBooking, CheckIn, AdjustJourney } = Flows;
const change = (query: string, exchange = false) =>
  nextStep(`/tabs/my-trips/trip/adjust-journey/seats?${query}${exchange ? '&exchange=true' : ''}`, { balanceDue: 0 });
const guest = (first: string) => ({ name: { first } });

it.each<[Flows, Partial<SeatProgress>, string]>([
  [NewBooking, {}, 'Continue to Bags'],
  [NewBooking, { skipsBags: true }, 'Continue to Passengers'],
  [QuickEdit, {}, 'Save Changes'],
  [ModifyBooking, { hasChanges: true }, 'Save Changes'],
  [ModifyBooking, { hasChanges: true, paymentTotal: -5 }, 'Checkout'],
  [CheckIn, { needsBags: true }, 'Continue to Bags'],
  [CheckIn, { needsBags: true, missing: [guest('Ada')] }, 'Continue'],
  [AdjustJourney, { next: change('') }, 'Continue to Bags'],
  [AdjustJourney, { next: change('toSummary=false'), toSummary: true }, 'Save Changes'],
  [AdjustJourney, { next: change('moveTrip=true', true) }, 'Checkout'],
])('in %s with %j, labels the button "%s"', (flow, progress, text) => {
  const usual = { hasChanges: false, paymentTotal: 0, missing: [], needsBags: false, skipsBags: false, next: change(''), toSummary: false };
  expect(getContinueButtonText({ flow, ...usual, ...progress })).toBe(text);
});

it('leads through the guests of a flight, then through the flights of the trip', () => {
  const shown = (passengerIndex: number, guestCount: number, seatMapIndex: number, viewable: number[]) =>
    Object.entries(defineCTAFlags({ flow: NewBooking, passengerIndex, guestCount, seatMapIndex, viewable }))
      .filter(([, isShown]) => isShown)
      .map(([name]) => name.replace(/^canView|CTA$/g, ''));
  expect(shown(0, 1, 0, [0])).toEqual(['LastContinueToBags']);
  expect(shown(0, 2, 0, [0, 2])).toEqual(['FirstContinueToBags', 'NextGuest']);
  expect(shown(1, 2, 0, [0, 2])).toEqual(['ContinueToBags', 'PreviousGuest', 'NextFlight']);
  expect(shown(0, 2, 2, [0, 2])).toEqual(['ContinueToBags', 'PreviousFlight', 'NextGuest']);
  expect(shown(1, 2, 2, [0, 2])).toEqual(['LastContinueToBags', 'PreviousGuest']);
});

it.each([
  [['Ada'], 'for Ada.'],
  [['Ada', 'Ben'], 'for Ada or Ben.'],
  [['Ada', 'Ben', 'Cleo'], 'for 3 Guests.'],
])('at check-in, refers to %j as "%s"', (names, words) => expect(generateMissingSeatMessage(names.map(guest))).toContain(words));
