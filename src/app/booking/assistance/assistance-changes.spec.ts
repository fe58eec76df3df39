/*
 * Tests how requests for assistance are compared and how their notes are put together.
 * getAssistanceChanges gets the booked and the wanted requests by guest and returns only the
 * differences, and buildManifestComment joins the notes of a booking into one text.
 */
import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import type { AssistanceSsr } from './assistance-changes';
import { getAssistanceChanges } from './assistance-changes';
import { buildManifestComment } from './manifest-comment';

/**
 * The default key names code and journey, such as "DEAF out". Rows pass their own keys where it
 * matters which side an entry came from.
 */
const ssr = (ssrCode: string, journeyKey: string, ssrKey = `${ssrCode} ${journeyKey}`, note?: string): AssistanceSsr => ({
  ssrCode,
  journeyKey,
  ssrKey,
  note,
});
const keysOf = (ssrs: AssistanceSsr[]) => ssrs.map(({ ssrKey }) => ssrKey);

// Requests match by code and journey, not by key: a new key alone changes nothing, and a new note
// updates the booked key "a" rather than "new".
it.each<[string, AssistanceSsr[], AssistanceSsr[], { add?: string[]; remove?: string[]; update?: string[] }]>([
  ['booked on one flight and left alone', [ssr('WCHR', 'out')], [ssr('WCHR', 'out')], {}],
  ['made again, now for both flights', [ssr('WCHR', 'out')], [ssr('WCHR', 'out', 'a'), ssr('WCHR', 'back', 'b')], { add: ['b'] }],
  ['made again when one flight has none left', [ssr('PPOC', 'out'), ssr('PPOC', 'back')], [ssr('PPOC', 'back', 'b')], {}],
  ['the guest no longer wants', [ssr('DEAF', 'out'), ssr('DEAF', 'back')], [], { remove: ['DEAF out', 'DEAF back'] }],
  [
    'with a different note on each flight',
    [ssr('MEDA', 'out', 'a', 'x'), ssr('MEDA', 'back', 'b', 'y')],
    [ssr('MEDA', 'out', 'a', 'x'), ssr('MEDA', 'back', 'b', 'y')],
    {},
  ],
  ['with a new note', [ssr('MEDA', 'out', 'a', 'x')], [ssr('MEDA', 'out', 'new', 'z')], { update: ['a'] }],
])('writes only the changes to a request %s', (_, booked, wanted, { add = [], remove = [], update = [] }) => {
  const { ssrsToAdd, ssrsToRemove, ssrsToUpdate } = getAssistanceChanges({ ann: booked }, { ann: wanted });
  expect([ssrsToAdd, ssrsToRemove, ssrsToUpdate].map(keysOf)).toEqual([add, remove, update]);
});

it('lists each note for the crew once, guest by guest', () => {
  const noted = (...notes: string[]) => ({ ssrs: notes.map((note, i) => ({ ssrCode: 'MEDA', ssrKey: `${i}`, note })) });
  const names = [
    { first: 'Ann', last: 'Kline' },
    { first: 'Bo', last: 'Berg' },
    { first: 'Cy', last: 'Dahl' },
  ];
  // Spaces around a note don't make it a different one, and a blank note leaves its guest out.
  const passengerSegment = aboard(noted('Aisle chair', ' Aisle chair ', 'Insulin'), noted('  '), noted('Cello'));
  const journeys = [aJourney({ segments: [aSegment({ passengerSegment })] })];
  expect(buildManifestComment(aBooking({ guests: names.map((name) => ({ name })), journeys }))).toBe(
    'ANN KLINE: Aisle chair, Insulin; CY DAHL: Cello',
  );
  // Without notes the result is undefined, not an empty text.
  expect(buildManifestComment(aBooking({ guests: [{}] }))).toBeUndefined();
});
