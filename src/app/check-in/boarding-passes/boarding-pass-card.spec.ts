/*
 * Renders the boarding pass card and checks the text a traveller would read. A helper builds one
 * complete pass for a flight from BOS to SAN, lays each case's changes over it and returns the
 * visible text. The cases match that text against patterns, so they depend on the order of the
 * words but not on the markup.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { shownText } from '../../../testing/shown-text';
import type { PassLeg, PassSegment } from '../saved-passes/boarding-pass';
import { BoardingPassCard } from './boarding-pass-card';
import type { BoardingPassInfo } from './boarding-pass-info';

/**
 * Changes can be made at three depths: the card's info itself, the flight segment, and the leg
 * within it.
 */
interface Told extends Partial<BoardingPassInfo> {
  flight?: Partial<PassSegment>;
  leg?: Partial<PassLeg>;
  barCode?: string;
}

/**
 * The default code applies only when barCode is left out. A case that passes '' keeps it, which is
 * how a missing code is tested.
 */
async function drawn({ flight, leg, barCode = 'M1KIM/MAYA', ...info }: Told) {
  const designator = { origin: 'BOS', destination: 'SAN', departure: '2030-06-05T07:05:00', arrival: '2030-06-05T09:57:00' };
  // The spread replaces whole properties and doesn't merge them: a case that gives boarding only a
  // zone also loses the sequence number 12.
  const aboard = { designator, seat: { designator: '3A' }, boarding: { boardingSequence: 12, boardingZone: 3 }, ...leg };
  // As flight comes last, its legs replace the default leg entirely, and any leg changes with it.
  const segment: PassSegment = { designator, boardingTime: '2030-06-05T06:35:00', legs: [aboard], ...flight };
  const whole: BoardingPassInfo = {
    pass: { passenger: { barCode, name: { first: 'Maya', last: 'Kim' } }, segments: [segment] },
    gate: 'B12',
    terminal: 'C',
    gateCloseTime: '2030-06-05T06:50:00',
    recordLocator: 'K7QM2X',
    hasCarryOn: false,
    hasExpandedSpace: false,
    isBookingInternational: false,
    intlDocsVerified: false,
    expandedSeats: '',
    isLapInfant: false,
    ...info,
  };
  const card = TestBed.createComponent(BoardingPassCard, { bindings: [inputBinding('boardingPassInfo', () => whole)] });
  await card.whenStable();
  return shownText(card.nativeElement as HTMLElement);
}

/**
 * The times are left blank because the case with two legs looks only at their routes and seats.
 */
const stretch = (origin: string, destination: string) => ({ origin, destination, departure: '', arrival: '' });

// A pattern that ends in $ also proves that nothing follows. Seat '0' reads TBD when it stands
// alone, but stays 0 when seats won in a bid are listed after it.
it.each<[string, Told, RegExp]>([
  [
    'where and when',
    {},
    /TERMINAL C GATE B12 BOS SAN .* Jun 05 K7QM2X:SEQ12 GUEST Maya Kim BOARDING 6:35 am DOOR CLOSES 6:50 am ZONE 3 SEAT 3A$/,
  ],
  ['an unknown terminal', { terminal: '' }, /TERMINAL — GATE/],
  ['the original boarding time when it has changed', { flight: { originalBoardingTime: '2030-06-05T06:05:00' } }, /6:35 am 6:05 am DOOR/],
  [
    'an unchanged time only once',
    { flight: { originalBoardingTime: '2030-06-05T06:35:00', originalGateCloseTime: '' } },
    /6:35 am DOOR CLOSES 6:50 am ZONE/,
  ],
  ['the first zone by its name', { leg: { boarding: { boardingZone: '0' } } }, /ZONE RIZAR/],
  ['a seat yet to be assigned', { leg: { seat: { designator: '0' } } }, /SEAT TBD$/],
  ['the seats won in a bid as well', { leg: { seat: { designator: '0' } }, expandedSeats: '12D, 12E' }, /SEATS 0, 12D, 12E$/],
  [
    'a seat for each part of a flight',
    {
      flight: {
        legs: [
          { designator: stretch('BOS', 'ORD'), seat: { designator: '3A' } },
          { designator: stretch('ORD', 'SAN'), seat: { designator: '7C' } },
        ],
      },
    },
    /BOS-ORD 3A ORD-SAN 7C$/,
  ],
  ['a traveller known to the security check', { leg: { bppr: '03' }, hasCarryOn: true }, /TSA PreCheck Carry on/],
  ['that an agent has to see the travel documents', { isBookingInternational: true }, /INTL. DOCS See Agent/],
  ['an infant', { isLapInfant: true, hasCarryOn: true }, /Jun 05 No QR code needed for infant .* LAP INFANT Maya Kim/],
  ['whom to ask when the code is missing', { barCode: '' }, /see an agent at the gate/],
])('shows %s', async (_, told, text) => {
  expect(await drawn(told)).toMatch(text);
});

// The mark counts by its leading number: '3A' gives 3, as does '03' in the table above, while '13'
// gives 13 and an empty mark gives no number.
it.each([
  ['3A', true],
  ['13', false],
  ['', false],
])('shows TSA PreCheck when the mark "%s" reads as the number 3: %s', async (bppr, isKnown) => {
  expect((await drawn({ leg: { bppr } })).includes('TSA PreCheck')).toBe(isKnown);
});
