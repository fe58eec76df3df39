import { onBookedTrip } from './booked-trip.js';
import { closeMessages } from './habits.js';
import { payStep, soldOutStep } from './pay-change.js';
import { button, heading } from './steps.js';
import { order } from './trip.js';
import { settle } from './waits.js';

/** Adds up all amounts in a text, which look like "$ 663 .05", in cents. */
const sumOf = (text) =>
  [...text.matchAll(/\$\s*([\d,]+)\s*\.(\d\d)/g)].reduce((sum, [, dollars, rest]) => sum + Number(dollars.replace(',', '') + rest), 0);

const ENDS = /^(Cancel Now|Get Flight Credit|Credit and Refund Payment|Refund Original Payment)$/;

const tripStep = {
  name: 'trip',
  at: button(/^Cancel (Flight to |Reservation$)/),
  ends: ({ ends }) => ends > 0,
  /** Presses the last flight's button, or the first one's after going back, and notes which flight it is. */
  async press(page, _plan, story) {
    const flights = page.getByRole('button', { name: /^Cancel Flight to /, disabled: false }).filter({ visible: true });
    const pressed = story.isBack && (await flights.count()) ? flights.first() : tripStep.at(page);
    story.pressed = (await pressed.getAttribute('aria-label'))?.replace('Cancel Flight to ', '');
    await pressed.click({ timeout: 5000 });
  },
};

const selection = (page, name) =>
  page.locator('booking-mobile-cancel-flight-select:not(.ion-page-hidden)').getByRole('button', { name, disabled: false });

/** Goes back from the summary to the trip. If the airline can restore the flights, their selection comes first. */
async function goBack(page, { changesMind }, story) {
  story.isBack = true;
  if (changesMind !== 'calmly') await order(new URL(page.url()).origin, { operation: changesMind, status: 503 });
  const places = [button('Exit and Discard')(page), selection(page, 'Continue'), tripStep.at(page)];
  const look = async () => {
    const areVisible = await Promise.all(places.map((place) => place.isVisible()));
    return places[areVisible.indexOf(true)];
  };
  const [leave, selected] = places;
  await page.goBack({ waitUntil: 'commit' });
  if ((await settle(page, look)) === selected) {
    await closeMessages(page);
    await selection(page, 'Back').click();
  }
  if ((await settle(page, look)) === leave) await leave.click();
}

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
    isLast: ({ changesMind }, { isBack }) => !changesMind || isBack,
    press: goBack,
    prepare: async (page, _plan, story) => {
      // After a reload, nothing is left to cancel while the app finds out about the last press.
      if (await page.evaluate(() => !!sessionStorage.getItem('pendingCommit'))) return;
      story.said = -sumOf(await page.locator('app-summary:not(.ion-page-hidden) app-overview').first().innerText());
    },
  },
  { name: 'costs', at: button('Continue To Payment') },
  payStep,
  { name: 'flights', at: (page) => selection(page, 'Continue') },
  tripStep,
  { name: 'no flights', at: heading('This trip has no flights anymore'), ends: ({ ends }) => ends > 0 },
];

const booked = onBookedTrip({
  isOnRoad: /my-trips\/trip/,
  steps,
  done: 'canceled',
  hasHappened: (after, before) => after.flights.length < before.flights.length,
});

/** Only the flight that was pressed last may be gone. */
function judgeFlight({ pressed }, [after], before) {
  const kept = after.flights.map(({ key }) => key);
  const gone = before.flights.filter(({ key }) => !kept.includes(key)).map(({ to }) => to);
  return pressed && gone.some((to) => to !== pressed) ? [`canceled is the flight to ${gone}, and pressed was the one to ${pressed}`] : [];
}

/** The traveller cancels one or all flights of a booked trip. Some go back from the summary to cancel the other flight. */
export const cancel = {
  operations: [
    ...['commitBookingV2', 'commitBookingV2', 'bookingStatus', 'bookingRetrieve', 'bookingFromState', 'addRefunds'],
    ...['deleteJourneys', 'bookingReset', 'previewRefunds', 'CancelTravelCommerceCar'],
  ],
  early: ['deleteJourneys', 'bookingReset', 'previewRefunds', 'CancelTravelCommerceCar'],
  members: ['noah', 'maya', 'nobody'],
  choose: ({ member, oneOf }) => ({
    // Only a signed-in traveller can cancel a rental car.
    trip: oneOf(['AHEADX', 'MOVEDX', 'DEARER', 'LOADED', member === 'nobody' ? 'AHEADX' : 'FAMILY']),
    // The request that fails while the traveller goes back, if any does.
    changesMind: oneOf(['calmly', 'bookingReset', 'bookingRetrieve', undefined, undefined, undefined]),
  }),
  ...booked,
  judge: (story, sales, plan, before) => [...booked.judge(story, sales, plan, before), ...judgeFlight(story, sales, before)],
};
