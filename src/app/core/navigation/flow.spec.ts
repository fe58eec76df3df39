import { Flows } from '../model/booking/booking-codes';
import type { FlowFacts, FlowOrigin, FlowStep } from './flow';
import { flowOf, journeyToEdit, leadsTo, nextStep, wayOut } from './flow';

const trip = { recordLocator: 'ABC123', lastName: 'Kline', journeyKey: 'Q3~ 214' };
const modify = '/tabs/my-trips/trip/modify';
const adjust = '/tabs/my-trips/trip/adjust-journey';

it.each([
  ['/tabs/booking/seats', Flows.NewBooking],
  ['/tabs/booking/bags?flow=quickEdit', Flows.QuickEdit],
  // A link with a missing or wrong parameter still changes the trip that it names.
  [`${modify}/seats?recordLocator=ABC123`, Flows.ModifyBooking],
  [`${adjust}/seats?flow=quickEdit`, Flows.AdjustJourney],
  ['/tabs/check-in/seats?journeyKey=1', Flows.CheckIn],
  ['/tabs/my-trips/trip/acknowledge-changes/extras', Flows.AcknowledgeChange],
  ['/tabs/my-trips/trip/modifyX', Flows.NewBooking],
])('knows the flow of %s', (url, flow) => expect(flowOf(url)).toBe(flow));

it.each<[string, Partial<FlowFacts>, string]>([
  ['/tabs/booking/seats', {}, '/tabs/booking/bags'],
  ['/tabs/booking/seats', { skipBags: true }, '/tabs/booking/passengers'],
  ['/tabs/booking/bags?flow=newBooking', {}, '/tabs/booking/passengers'],
  ['/tabs/booking/passengers', {}, '/tabs/booking/extras'],
  ['/tabs/booking/hotels', {}, '/tabs/booking/extras'],
  ['/tabs/booking/extras', {}, '/tabs/booking/payment'],
  ['/tabs/booking/payment', {}, '/tabs/booking/success'],
  ['/tabs/booking/seats?flow=quickEdit', {}, '/tabs/booking/payment'],
  [`${modify}/seats?flow=modifyBooking`, { balanceDue: 0 }, 'commit'],
  [`${modify}/seats?flow=modifyBooking`, { balanceDue: 15 }, `${modify}/summary?`],
  [`${modify}/bags`, { balanceDue: -15 }, `${modify}/summary?`],
  [`${modify}/bags`, { pointsBalanceDue: 1300 }, `${modify}/summary?`],
  [`${modify}/assistance`, { balanceDue: 0.5 }, 'commit'],
  [`${modify}/assistance`, { balanceDue: 0.51 }, `${modify}/summary?`],
  [`${modify}/summary`, { balanceDue: 15 }, `${modify}/payment?`],
  [`${adjust}/seats`, {}, `${adjust}/bags?`],
  [`${adjust}/seats?toSummaryPage=true`, {}, `${adjust}/summary?`],
  [`${adjust}/seats?toSummaryPage=false`, {}, `${adjust}/bags?`],
  [`${adjust}/bags?toSummary=false`, {}, `${adjust}/summary?`],
  [`${adjust}/seats?exchange=true`, {}, `${adjust}/summary?`],
  [`${adjust}/seats?exchange=true&carToCancel=true`, {}, `${adjust}/extras?`],
  [`${adjust}/bags`, {}, `${adjust}/extras?`],
  [`${adjust}/extras`, {}, `${adjust}/summary?`],
  ['/tabs/check-in/seats?needsBags=true', { balanceDue: 20 }, '/tabs/check-in/bags?'],
  ['/tabs/check-in/seats?needsBags=yes', { balanceDue: 20 }, '/tabs/check-in/summary?'],
  ['/tabs/check-in/bags', { balanceDue: 0 }, 'checkIn'],
  ['/tabs/check-in/bags', { pointsBalanceDue: 1300 }, '/tabs/check-in/summary?'],
  ['/tabs/check-in/payment', { balanceDue: 20 }, 'checkIn'],
])('continues from %s with %j to %s', (url, facts, expected) => {
  const text = (step: FlowStep) => (typeof step === 'string' ? step : `${step.route}${step.keepQuery ? '?' : ''}`);
  expect(text(nextStep(url, { balanceDue: 0, ...facts }))).toBe(expected);
});

it.each([
  ['/tabs/booking/seats', '/tabs/booking/payment', true],
  ['/tabs/booking/passengers', '/tabs/booking/extras?a=b', true],
  ['/tabs/booking/passengers', '/tabs/booking/bags', false],
  ['/tabs/booking/passengers?flow=quickEdit', '/tabs/booking/payment', true],
  ['/tabs/booking/payment', '/tabs/booking/extras', false],
  [`${modify}/seats?recordLocator=ABC123`, `${modify}/summary?recordLocator=ABC123`, true],
  // The pages for seats and bags of a booked trip don't follow one another.
  [`${modify}/seats`, `${modify}/bags`, false],
  [`${modify}/seats`, '/tabs/booking/payment', false],
  ['/tabs/check-in/seats', '/tabs/check-in/payment', true],
])('tells whether %s leads to %s', (url, later, leads) => expect(leadsTo(url, later)).toBe(leads));

const itsPage = { route: '/tabs/my-trips/trip/ABC123/Q3~%20214', lastName: 'Kline' };
it.each<[string, typeof trip | null, FlowOrigin | undefined, object]>([
  ['/tabs/booking/bags', null, undefined, { route: '/tabs/booking' }],
  [`${modify}/bags`, trip, undefined, itsPage],
  [`${modify}/bags`, null, undefined, { route: '/tabs/my-trips' }],
  ['/tabs/check-in/seats', trip, 'my-trips', itsPage],
  ['/tabs/check-in/seats', trip, 'next-trip', { route: '/tabs/home' }],
  ['/tabs/check-in/seats', trip, undefined, { route: '/tabs/check-in/search' }],
  ['/tabs/onboard-experience/payment', null, undefined, { route: '/tabs/onboard-experience' }],
])('leaves %s, with %j and the origin %s', (url, named, origin, expected) => expect(wayOut(url, named, origin)).toEqual(expected));

it.each([
  [`${modify}/seats?journeyKey=back`, 'back'],
  ['/tabs/booking/bags?flow=quickEdit&journeyKey=back', 'back'],
  [`${adjust}/seats?journeyKey=out`, undefined],
  [`${adjust}/seats?toSummaryPage=true&journeyKey=back`, 'back'],
])('knows which journey the traveller wants to edit at %s', (url, journeyKey) => expect(journeyToEdit(url)).toBe(journeyKey));
