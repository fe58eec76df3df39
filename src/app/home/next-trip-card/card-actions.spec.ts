/*
 * Checks which buttons and which link cardActions offers for a set of facts, one row of the table
 * for each set. A row names the facts that hold, and a helper turns the names into complete
 * CardFacts. The buttons are compared as one joined string, so their order counts too.
 */
import type { CardFacts } from './card-actions';
import { cardActions } from './card-actions';

/**
 * A name left out means false, so an empty list is a trip known to be off the aircraft's network;
 * 'wifi unknown' gives undefined instead. A misspelt name is ignored without an error.
 */
const facts = (...names: string[]): CardFacts => ({
  boardingPass: names.includes('boarding pass'),
  eligible: names.includes('eligible'),
  watchlisted: names.includes('watchlisted'),
  changed: names.includes('changed'),
  lost: names.includes('lost'),
  owedTo: names.includes('unpaid') ? 'airline' : names.includes('unpaid at the agency') ? 'agency' : undefined,
  wifi: names.includes('wifi unknown') ? undefined : names.includes('wifi'),
});

// An empty string means no buttons, and undefined means no link. An agency's unpaid trip shows
// Flight Details, but adding 'eligible' turns that into Pay Now, because the agency takes the
// payment only until check-in opens.
it.each([
  [[], 'Flight Details', 'Edit Flight Options'],
  [['eligible'], 'Check-in', 'Edit Flight Options'],
  [['eligible', 'watchlisted'], 'Action Required', 'Edit Flight Options'],
  [['boarding pass'], 'Boarding Pass', 'Edit Flight Options'],
  [['boarding pass', 'eligible'], 'Boarding Pass', 'Edit Flight Options'],
  [['boarding pass', 'wifi'], 'WiFi & Entertainment', 'Boarding Pass'],
  [['wifi'], 'WiFi & Entertainment', 'Edit Flight Options'],
  [['eligible', 'wifi'], 'WiFi & Entertainment, Check-in', 'Edit Flight Options'],
  [['changed', 'boarding pass', 'wifi'], 'Boarding Pass, Refund or Rebook', undefined],
  [['changed', 'lost', 'boarding pass'], 'Refund or Rebook, Boarding Pass', undefined],
  [['changed', 'eligible'], 'Check-in, Refund or Rebook', undefined],
  [['changed', 'eligible', 'watchlisted'], 'Action Required, Refund or Rebook', undefined],
  [['changed', 'wifi'], 'Refund or Rebook', undefined],
  [['unpaid'], 'Pay Now', 'Edit Flight Options'],
  [['unpaid', 'eligible', 'watchlisted'], 'Pay Now', 'Edit Flight Options'],
  [['unpaid', 'eligible', 'wifi'], 'WiFi & Entertainment, Pay Now', 'Edit Flight Options'],
  [['unpaid', 'boarding pass'], 'Boarding Pass', 'Edit Flight Options'],
  [['unpaid', 'changed', 'eligible'], 'Check-in, Refund or Rebook', undefined],
  [['unpaid', 'lost'], 'Flight Details', 'Edit Flight Options'],
  [['unpaid at the agency'], 'Flight Details', 'Edit Flight Options'],
  [['unpaid at the agency', 'eligible'], 'Pay Now', 'Edit Flight Options'],
  [['wifi unknown'], '', 'Edit Flight Options'],
  [['wifi unknown', 'boarding pass'], '', 'Edit Flight Options'],
])('offers for a trip that is %j: %s', (names, buttons, link) => {
  const actions = cardActions(facts(...names));
  expect([actions.buttons.join(', '), actions.link]).toEqual([buttons, link]);
});
