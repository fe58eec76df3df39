import { clock } from './clock';
import type { FareClass, Terms } from './fares';
import type { Journey } from './schedule';
import { findJourney } from './schedule';
import { addDays } from './time';

export const today = () => clock.iso().slice(0, 10);

/** The terms of a search by its currency filter. */
export const termsFor = (loyalty?: string, isCardholder?: boolean): Terms => ({
  quotedOn: today(),
  inPoints: loyalty === 'PointsOnly' || loyalty === 'PointsAndMonetary',
  forCardholder: isCardholder === true,
});

/** Names a journey's fare together with the terms on which it was offered, so that it is sold at the price shown. */
export const fareKey = (journey: Journey, fareClass: FareClass, { quotedOn, inPoints, forCardholder }: Terms) =>
  [fareClass, quotedOn.replaceAll('-', ''), inPoints ? (forCardholder ? 'C' : 'P') : 'D', journey.key].join('.');

export interface Quote {
  journey: Journey;
  fareClass: FareClass;
  terms: Terms;
}

/** What a fare key stands for; nothing when it is older than yesterday or was never given out. */
export function readFareKey(key: string): Quote | undefined {
  const [, fareClass, year, month, day, kind, journeyKey = ''] = /^(NO|EZ)\.(\d{4})(\d\d)(\d\d)\.([DPC])\.(.*)$/.exec(key) ?? [];
  const journey = findJourney(journeyKey);
  const quotedOn = `${year}-${month}-${day}`;
  if (!journey || quotedOn < addDays(today(), -1)) return undefined;
  return { journey, fareClass: fareClass as FareClass, terms: { quotedOn, inPoints: kind !== 'D', forCardholder: kind === 'C' } };
}
