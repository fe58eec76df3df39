import { findsOutOnReload, isOutcomeKnown } from './habits.js';
import { follow } from './steps.js';
import { copyTrip } from './trip.js';
import { settle, wait } from './waits.js';

/** The app says one of these while it doesn't know the outcome. */
const UNCERTAIN = /couldn't confirm your change yet|don.t know yet whether/;

const day = (date) => new Date(`${date}T12:00`).toLocaleDateString('en-US', { month: 'long', day: 'numeric', year: 'numeric' });
const trip = (page) => page.locator('app-manage-trip:not(.ion-page-hidden)');

const flightsOn = (page) => trip(page).getByRole('region', { name: /^Flight to/ });

/** Reads the flights and counts the boarding passes on the trip page. */
async function readFlights(page) {
  const flights = await flightsOn(page).evaluateAll((cards) =>
    cards.map((card) => [card.querySelector('h2'), card.querySelector('h2 + p')].map((part) => part.textContent.trim()).join(', ')),
  );
  const passes = await trip(page).getByRole('button', { name: 'View Boarding Pass' }).count();
  return { flights, passes };
}

/** Opens the trip page again and reads it. */
async function readTrip(page, address, url) {
  await page.goto(address + url).catch(() => undefined);
  const flights = flightsOn(page);
  const found = await settle(
    page,
    async () => {
      const again = page.getByRole('button', { name: 'Try Again' }).first();
      if (await again.isVisible()) await again.click();
      return (await flights.count()) ||
        (await trip(page)
          .getByText(/no flights|cancell?ed/i)
          .count())
        ? 'trip'
        : undefined;
    },
    40_000,
  );
  return found && readFlights(page);
}

/**
 * Gives each walk its own copy of a demo trip, and opens the trip again at the end. `done` is the step that shows success, and `hasHappened`
 * compares the airline's records after and before.
 */
export const onBookedTrip = ({ isOnRoad, steps, done, hasHappened }) => ({
  done,
  begin: async (address, firstName, { lastName, trip: copy }) => {
    const { recordLocator } = await copyTrip(address, copy, firstName, lastName);
    return { url: `/tabs/my-trips/trip/${recordLocator}?lastName=${lastName}` };
  },
  async walk(page, address, plan, { url }, endTrouble) {
    await page.goto(address + url);
    const story = await follow(page, address, plan, { url, isOnRoad, steps });
    // After a reload only the trip page shows the outcome.
    const isOnTrip = await trip(page).isVisible();
    if (isOnTrip) await wait(page, 2000);
    const last = isOnTrip ? await readFlights(page) : undefined;
    await endTrouble();
    const isKnown = (await isOutcomeKnown(page)) || (await findsOutOnReload(page));
    return { ...story, last, isKnown, seen: await readTrip(page, address, url) };
  },
  judge: (story, [after], plan, before) => judgeTrip(story, after, before, plan, { done, hasHappened: hasHappened(after, before) }),
});

const isSame = (one, other) => JSON.stringify(one) === JSON.stringify(other);

/** Lists what went wrong on a walk with a booked trip. `hasHappened` tells whether the airline did what the traveller asked for. */
function judgeTrip({ screen, path, calls, told, said, last, isKnown, seen }, after, before, { lastName }, { done, hasHappened }) {
  const given = after.payments.slice(before.payments.length);
  const sum = given.reduce((total, amount) => total + amount, 0);
  const isSent = calls.some(({ operation }) => operation === 'commitBookingV2');
  const isUncertain = told.some((text) => UNCERTAIN.test(text));
  const flights = after.flights.map(({ to, date }) => `Flight to ${to}, ${day(date)}`);
  const passes = after.flights.filter(({ isCheckedIn }) => isCheckedIn).length;
  const isToldByTrip = isSame(last, { flights, passes });
  // After a partial payment the trip asks for the rest, and the traveller may give up.
  const isShort = lastName === 'Short';
  const faults = [
    [!isShort && after.taken !== after.price, `${after.taken} is paid for ${after.price}`],
    [!isShort && given.filter((amount) => amount > 0).length > 1, `paid ${given.length} times: ${given}`],
    [screen === done && !hasHappened, `the screen says "${screen}", and the airline has done nothing`],
    [screen !== done && hasHappened && !isUncertain && !isToldByTrip, `the airline has done it, and the screen says "${screen}"`],
    [
      (isSent || screen === 'payment') && screen !== done && !hasHappened && !told.length && !path.includes('expired'),
      `nothing was done, and nobody said so on "${screen}"`,
    ],
    [!isShort && given.length > 0 && said !== undefined && said !== sum, `the last page said ${said}, and ${sum} was paid`],
    [screen === 'nothing', 'the screen never told anything'],
    [!isKnown, 'the trouble is over, and the app still does not know how the commit went'],
    [!seen, 'the trip can not be opened any more'],
    [seen && !isSame(seen.flights, flights), `the trip shows ${seen?.flights}, and booked are ${flights}`],
    [seen && seen.passes !== passes, `the trip offers ${seen?.passes} passes`],
  ];
  return faults.flatMap(([isFault, words]) => (isFault ? [words] : []));
}
