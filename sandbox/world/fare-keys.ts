import { clock } from './clock';
import type { FareClass, Terms } from './fares';
import type { Journey } from './schedule';
import { findJourney } from './schedule';
import { addDays } from './time';

export const today = () => clock.iso().slice(0, 10);

/** The terms of a search, based on its currency filter. */
export const termsFor = (loyalty?: string, isCardholder?: boolean): Terms => ({
  quotedOn: today(),
  inPoints: loyalty === 'PointsOnly' || loyalty === 'PointsAndMonetary',
  forCardholder: isCardholder === true,
});

/** Identifies a journey's fare and the terms on which it was offered, so that it is sold at the price shown. */
export const fareKey = (journey: Journey, fareClass: FareClass, { quotedOn, inPoints, forCardholder }: Terms) =>
  [fareClass, quotedOn.replaceAll('-', ''), inPoints ? (forCardholder ? 'C' : 'P') : 'D', journey.key].join('.');

export interface Quote {
  journey: Journey;
  fareClass: FareClass;
  terms: Terms;
}

/** The fare behind a key, or nothing if the key is older than yesterday or invalid. */
export function readFareKey(key: string): Quote | undefined {
  const [, fareClass, year, month, day, kind, journeyKey = ''] = /^(NO|EZ)\.(\d{4})(\d\d)(\d\d)\.([DPC])\.(.*)$/.exec(key) ?? [];
  const journey = findJourney(journeyKey);
  const quotedOn = `${year}-${month}-${day}`;
  if (!journey || quotedOn < addDays(today(), -1)) return undefined;
  return { journey, fareClass: fareClass as FareClass, terms: { quotedOn, inPoints: kind !== 'D', forCardholder: kind === 'C' } };
}
