import { onBookedTrip } from './booked-trip.js';
import { payStep, soldOutStep } from './pay-change.js';
import { button, heading } from './steps.js';

/** Adds up all amounts in a text, which look like "$ 663 .05", in cents. */
const sumOf = (text) =>
  [...text.matchAll(/\$\s*([\d,]+)\s*\.(\d\d)/g)].reduce((sum, [, dollars, rest]) => sum + Number(dollars.replace(',', '') + rest), 0);

const ENDS = /^(Cancel Now|Get Flight Credit|Credit and Refund Payment|Refund Original Payment)$/;

const steps = [
  soldOutStep,
  {
    name: 'canceled',
    at: (page) => page.locator('booking-mobile-success').getByRole('button', { name: 'Book Flights' }),
    ends: () => true,
  },
  { name: 'warning', at: button(/^Continue with/) },
  {
    name: 'summary',
    at: button(ENDS),
    isLast: true,
    prepare: async (page, _plan, story) => {
      // After a reload, nothing is left to cancel while the app finds out about the last press.
      if (await page.evaluate(() => !!sessionStorage.getItem('pendingCommit'))) return;
      story.said = -sumOf(await page.locator('app-summary:not(.ion-page-hidden) app-overview').first().innerText());
    },
  },
  { name: 'costs', at: button('Continue To Payment') },
  payStep,
  {
    name: 'flights',
    at: (page) =>
      page.locator('booking-mobile-cancel-flight-select:not(.ion-page-hidden)').getByRole('button', { name: 'Continue', disabled: false }),
  },
  { name: 'trip', at: (page) => button(/^Cancel (Flight to |Reservation$)/)(page), ends: ({ ends }) => ends > 0 },
  { name: 'no flights', at: heading('This trip has no flights anymore'), ends: ({ ends }) => ends > 0 },
];

/** The traveller cancels one or all flights of a booked trip. */
export const cancel = {
  operations: [
    ...['commitBookingV2', 'commitBookingV2', 'bookingStatus', 'bookingRetrieve', 'bookingFromState', 'addRefunds'],
    ...['deleteJourneys', 'bookingReset', 'previewRefunds', 'CancelTravelCommerceCar'],
  ],
  early: ['deleteJourneys', 'bookingReset', 'previewRefunds', 'CancelTravelCommerceCar'],
  members: ['noah', 'maya', 'nobody'],
  // Only a signed-in traveller can cancel a rental car.
  choose: ({ member, oneOf }) => ({ trip: oneOf(['AHEADX', 'MOVEDX', 'DEARER', 'LOADED', member === 'nobody' ? 'AHEADX' : 'FAMILY']) }),
  ...onBookedTrip({
    isOnRoad: /my-trips\/trip/,
    steps,
    done: 'canceled',
    hasHappened: (after, before) => after.flights.length < before.flights.length,
  }),
};
