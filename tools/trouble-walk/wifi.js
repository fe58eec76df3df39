/*
 * Describes one journey for a browser-driven test: buying wifi on board with a credit card, then
 * checking the payments against what the screen said. `begin` prepares a trip and hands its
 * `recordLocator` to `walk`, which merges it into the plan so that the steps can use it. `walk`
 * lets `follow` work through `steps`, ends the trouble, and only then gathers `isKnown` and
 * `isOnline`. `judge` compares that story with the payments before and after, and returns a list
 * of complaints.
 */
import { fillCard } from './card-form.js';
import { findsOutOnReload, isOutcomeKnown, openInApp } from './habits.js';
import { GOOD_CARD, NEVER_BOOKED } from './plan.js';
import { button, follow, heading } from './steps.js';
import { board, copyTrip } from './trip.js';
import { settle } from './waits.js';

/**
 * Hides the global `URL` class throughout this module, so `new URL(...)` would fail here.
 */
const URL = '/tabs/onboard-experience';
const tile = button(/^WiFi Symbol/);
/**
 * Visibility comes first because `isVisible` answers at once, while `innerText` would wait for a
 * missing tile and then throw.
 */
const isConnected = async (page) => (await tile(page).isVisible()) && /Connected/.test(await tile(page).innerText());
const payButton = button('Pay & Connect Now');
const form = (page) => page.getByRole('dialog', { name: 'Credit Card' });

const steps = [
  { name: 'connected', at: heading("You're Connected"), ends: () => true },
  { name: 'unknown', at: (page) => page.getByText("Please don't pay again").filter({ visible: true }).last(), ends: () => true },
  {
    name: 'search',
    at: button(/^Find My Booking$/),
    press: async (page, { lastName, recordLocator }) => {
      await page.getByLabel('Legal Last Name').fill(lastName);
      await page.getByLabel('Confirmation Number').fill(recordLocator);
      await button(/^Find My Booking$/)(page).click();
    },
  },
  {
    name: 'other card',
    at: (page) => page.getByText('go back and choose the wifi again').filter({ visible: true }).last(),
    press: async (page) => {
      await openInApp(page, URL);
      await tile(page).click();
    },
  },
  { name: 'not processed', at: button('Go to Homepage') },
  { name: 'account', at: button('Continue without an account') },
  {
    name: 'payment',
    at: payButton,
    isLast: true,
    // The form opens from a different button depending on `ends`: the pay button at zero,
    // otherwise the one whose name ends in "Credit Card".
    prepare: async (page, { card }, { ends }) => {
      // Without a card, the button opens its form. A double tap may have opened it already.
      if (!(await form(page).isVisible())) await (ends ? button(/Credit Card$/) : payButton)(page).click({ timeout: 5000 });
      // The plan's own card is used only while `ends` is zero; after that `GOOD_CARD` replaces it.
      await fillCard(page, ends ? GOOD_CARD : card);
      await button('Apply Payment Method')(page).click({ timeout: 5000 });
    },
  },
  // Without an answer from the ground, only another look at the page helps.
  { name: 'no ground link', at: (page) => page.getByRole('button', { name: 'WiFi Unavailable' }), press: (page) => page.reload() },
  { name: 'on board', at: tile, ends: ({ ends }) => ends > 0 },
];

/** A traveller without an account buys wifi during the flight. */
export const wifi = {
  done: 'connected',
  operations: [
    ...['addPayments', 'commitBookingV2', 'commitBookingV2', 'bookingStatus', 'bookingRetrieve', 'GuestWifiAccessPublic'],
    ...['addSsrs', 'bookingFromState', 'availabilityStatus'],
  ],
  early: ['addSsrs', 'bookingFromState', 'availabilityStatus'],
  members: ['nobody'],
  choose: () => ({}),
  begin: async (address, firstName, { lastName }) => {
    const { recordLocator } = await copyTrip(address, 'FLYING', firstName, lastName);
    await board(address, recordLocator);
    return { recordLocator };
  },
  async walk(page, address, plan, { recordLocator }, endTrouble) {
    await page.goto(address + URL);
    // Without the aircraft's network, the app goes to the page that explains how to join it.
    const story = await follow(page, address, { ...plan, recordLocator }, { url: URL, isOnRoad: /onboard/, steps });
    // Must precede the checks below, which ask what the app knows and shows once the trouble is
    // over.
    await endTrouble();
    // The reload is tried only if the page doesn't already tell the outcome.
    const isKnown = (await isOutcomeKnown(page)) || (await findsOutOnReload(page));
    await page.goto(address + URL);
    // The traveller may have to find the trip again.
    return { ...story, isKnown, isOnline: !!(await settle(page, () => isConnected(page), 60_000)) };
  },
  judge({ screen, path, isKnown, isOnline }, [after], { lastName, troubles }, before) {
    // Keeps only payments added during the walk, which relies on new ones being appended: with 2
    // before and 3 after, only the third remains.
    const given = after.payments.slice(before.payments.length);
    // After a partial payment the app asks for the rest.
    const isShort = lastName === 'Short';
    // A trouble with `times` of 3 excuses being stuck at payment; one with 2 does not.
    const isRefused = NEVER_BOOKED.includes(lastName) || troubles.some(({ times }) => times > 2);
    // Rows are independent, so one walk can break several rules: paying twice and thereby
    // exceeding the price yields both of the first two messages.
    const faults = [
      [!isShort && given.length > 1, `paid ${given.length} times: ${given}`],
      [!isShort && after.taken !== after.price, `${after.taken} is paid for ${after.price}`],
      [screen === 'connected' && !given.length, 'connected, and nothing was paid'],
      [given.length > 0 && after.taken === after.price && !isOnline, `paid, and not online after "${screen}"`],
      [screen === 'payment' && !given.length && !isRefused, 'nobody gets any further'],
      [screen === 'nothing' || path.at(-1) === 'nothing', 'the screen never told anything'],
      [!isKnown, 'the trouble is over, and the app still does not know how the payment went'],
    ];
    // An empty list means that no rule was broken.
    return faults.flatMap(([isFault, words]) => (isFault ? [words] : []));
  },
};
