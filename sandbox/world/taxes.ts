import type { Segment } from './schedule';
import { isInternational, stationOf } from './stations';

/** One line of a price. Amounts are whole cents, or whole points where the type says so. */
export interface Charge {
  type: string;
  code: string;
  amount: number;
  detail?: string;
}

type Taxes = Record<string, number>;

const leavingFor: Record<string, Taxes> = { BS: { T9: 1500 }, CR: { NW: 1500 }, DO: { L8: 1000 }, JM: { HG: 2000 }, MX: { UK: 3200 } };
const comingFrom: Record<string, Taxes> = {
  BS: { EA: 2900, GK: 700 },
  CR: { B1: 2900, IK: 115 },
  DO: { AA: 2000, UX: 1580 },
  JM: { QK: 2000, EK: 1000 },
  MX: { XD: 2450 },
};
const inspection: Taxes = { XY: 700, YC: 739, XA: 384 };

const charges = (taxes: Taxes): Charge[] => Object.entries(taxes).map(([code, amount]) => ({ type: 'Tax', code, amount }));

function borderTaxes({ from, to }: Segment): Taxes {
  if (!isInternational(from, to)) return {};
  const [origin, destination] = [stationOf(from).country, stationOf(to).country];
  return origin === 'US' ? leavingFor[destination]! : { ...comingFrom[origin], ...inspection };
}

/** What governments and airports charge for one guest, without the excise on the fare itself. */
export function taxesOf(segment: Segment, isFirst: boolean): Charge[] {
  const crossing = isInternational(segment.from, segment.to);
  const fromHome = stationOf(segment.from).country === 'US';
  return charges({
    ...(isFirst && fromHome && { AY: 560 }),
    ...(fromHome && { XF: 450 }),
    ...(crossing ? { US: 2230 } : { ZP: 530 }),
    ...borderTaxes(segment),
  });
}

/** Lap infants fly free, but pay taxes when they cross a border. */
export const infantTaxesOf = (segment: Segment): Charge[] => charges(borderTaxes(segment));
