/*
 * Puts together the rows of benefits that a fare lists for its bundle. The rows are shared
 * constants, arranged once at load time in two tables: the usual wording and the wording on trial.
 * `benefitsOf` picks a table, adapts its rows for fares paid with points and may add a wifi row at
 * the end. It recognises rows by icon name and by object identity, so changing a constant can
 * change which rows it replaces or drops.
 */
import type { SoldBundle } from '../../../core/model/booking/bundles';
import { BUNDLE_FREE_WIFI, BundleCode, BUNDLES } from '../../../core/model/booking/bundles';
import { SeatType } from '../../../core/seats/seat-class';

/** A benefit of a fare, and the name of its icon. */
export interface Benefit {
  description: string;
  iconName: string;
}

export interface BenefitOptions {
  /** The wording being tested; 0 for none. */
  variant: number;
  /** Fares paid with points earn no points. */
  isPointsLoyalty: boolean;
  /** Whether the aircraft has wifi. */
  hasWifi: boolean;
}

const { NO, QIRA, QIRER, QIREST } = BundleCode;
/**
 * `benefitsOf` finds the points rows by this icon name, so no other kind of row may use it.
 */
const earns = (code: SoldBundle, times = 'X'): Benefit => ({
  description: `${BUNDLES[code].points}${times} TavroPoints earned`,
  iconName: 'money-coin-icon',
});
const benefit = (description: string, iconName: string): Benefit => ({ description, iconName });

const noChanges = benefit('Flight changes not permitted', 'not-allowed-icon');
const carryOn = benefit('1 Carry-on', 'carry-on-icon');
const checkedBag = benefit('1 Checked bag & carry-on', 'checked-bag-icon');
const checkedBags = benefit('2 Checked bags & carry-on', 'two-checked-bags-icon');
const sentenceCase = (text: string) => text.charAt(0) + text.slice(1).toLowerCase();
const legroomSeat = benefit(`${sentenceCase(SeatType.ExtraLegroom)} seat`, 'extra-legroom-seat-icon');
const firstClassSeat = benefit(`1st-class ${SeatType.FirstClass} seat`, 'seat-velmar-icon');

/**
 * `benefitsOf` compares rows with this very object. A copy with the same text would keep promising
 * changes on fares paid with points.
 */
const flexible = benefit('Change or cancel anytime*', 'check-mark-icon');
const flexibleInPoints = benefit('Cancel anytime; no changes*', 'check-mark-icon');

type Benefits = Readonly<Record<SoldBundle, readonly Benefit[]>>;

const usual: Benefits = {
  [NO]: [noChanges, earns(NO, 'x')],
  [QIRA]: [flexible, earns(QIRA), carryOn],
  [QIRER]: [flexible, earns(QIRER), checkedBag, legroomSeat],
  [QIREST]: [flexible, earns(QIREST), checkedBags, firstClassSeat],
};
const onTrial: Benefits = {
  [NO]: [noChanges, benefit('Add bags, seats for a fee', 'carry-on-icon'), earns(NO, 'x')],
  [QIRA]: [flexible, carryOn, earns(QIRA), benefit('Standard/family seating*', 'extra-legroom-seat-icon')],
  [QIRER]: [flexible, checkedBag, earns(QIRER), legroomSeat],
  [QIREST]: [flexible, checkedBags, earns(QIREST), firstClassSeat],
};
const wifiOnTrial: Readonly<Partial<Record<string, string>>> = { [QIRER]: 'Zone 1 boarding, WiFi', [QIREST]: '1st to board, WiFi' };

/** The benefits of a fare with this bundle, most important first. */
export function benefitsOf(bundleCode: string, { variant, isPointsLoyalty, hasWifi }: BenefitOptions): Benefit[] {
  const isOnTrial = variant === 2;
  // The cast checks nothing; a code without an entry gives an empty list.
  const all = (isOnTrial ? onTrial : usual)[bundleCode as SoldBundle] ?? [];
  // Both branches build a new array, so a caller that reorders or extends its rows leaves the
  // shared tables alone.
  const rows = isPointsLoyalty
    ? all.filter(({ iconName }) => iconName !== 'money-coin-icon').map((row) => (row === flexible ? flexibleInPoints : row))
    : [...all];
  if (!rows.length || !hasWifi || !BUNDLE_FREE_WIFI[bundleCode]) return rows;
  // On trial, Qirer gets "Zone 1 boarding, WiFi"; bundles without a trial text, and other
  // variants, get "Free WiFi".
  return [...rows, benefit((isOnTrial && wifiOnTrial[bundleCode]) || 'Free WiFi', 'wifi-icon')];
}
