/*
 * Calls `moreSections` with one basic set of facts, changed a little for each case, and compares
 * the texts of the entries section by section. The nested lists also pin down the order of the
 * entries and the absence of sections that have become empty.
 */
import type { MoreFacts } from './more-entries';
import { moreSections } from './more-entries';

const facts: MoreFacts = {
  isOnline: true,
  hasBoardingPass: true,
  isSignedIn: false,
  buysPoints: false,
  answersQuestions: true,
};
/**
 * The changes are spread last, so they win over the basic facts.
 */
const shown = (changed: Partial<MoreFacts>) => moreSections({ ...facts, ...changed }).map(({ entries }) => entries.map(({ text }) => text));

const places = ['Home', 'Book', 'My Trips', 'Check In', 'Flight Status', 'Boarding Pass'];
const onBoard = ['Inflight WiFi', 'Onboard Menu'];
const rewards = ['How Tavry Rewards Works', 'About Tavro Easy® Visa®', 'Tavry Rewards® Terms and Conditions'];
const memberRewards = ['Rewards Dashboard', ...rewards];
const info = ['Info & FAQs', 'Make Flight Changes', 'Bag Policies', 'Pet Policy', 'Our Destinations', 'Live Chat'];

// Offline, even a signed-in member gets two lists instead of four, because every entry about
// rewards and information needs a connection.
it.each([
  ['signed out', {}, [['Log In or Sign Up', ...places], onBoard, rewards, info]],
  ['not known to be signed in or out', { isSignedIn: null }, [['Log In or Sign Up', ...places], onBoard, rewards, info]],
  ['signed in', { isSignedIn: true }, [places, onBoard, memberRewards, info]],
  ['offline', { isOnline: false, isSignedIn: true }, [['My Trips', 'Boarding Pass'], onBoard]],
  ['offline without a saved pass', { isOnline: false, hasBoardingPass: false }, [['My Trips'], onBoard]],
  [
    'with points to buy, and without answers in the app',
    { isSignedIn: true, buysPoints: true, answersQuestions: false },
    [places, onBoard, ['Rewards Dashboard', rewards[0], 'Buy TavroPoints', ...rewards.slice(1)], ['Support FAQs', ...info.slice(1)]],
  ],
])('offers the right entries to a traveller who is %s', (_, changed, entries) => {
  expect(shown(changed)).toEqual(entries);
});
