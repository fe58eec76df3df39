/*
 * Holds the content of the bundle comparison table as plain data. Each bundle is a column object,
 * and each row has a function that picks its cell from such a column. The columns are put together
 * once, when the module loads, from the benefits written here and the names, themes and points in
 * `BUNDLES`.
 */
import type { SoldBundle } from '../../../../core/model/booking/bundles';
import { BundleCode, BUNDLES, SOLD_BUNDLES } from '../../../../core/model/booking/bundles';
import type {
  CustomTableCell,
  CustomTableColumn,
  CustomTableLegendItem,
  CustomTableRow,
} from '../../../../widgets/fare-table/custom-table-data';

/**
 * A column has one property for each row of the table. A new benefit needs a property here, a row
 * that reads it and a value for every sold bundle.
 */
export interface BundleComparisonColumn extends CustomTableColumn {
  advancedSeatAssignment: CustomTableCell;
  hasPersonalItem: CustomTableCell;
  hasCarryOnBag: CustomTableCell;
  checkedBags: CustomTableCell;
  boardingZone: CustomTableCell;
  hasFlightChanges: CustomTableCell;
  reusableCreditIfCancelled: CustomTableCell;
  hasInflightWifi: CustomTableCell;
  hasFoodAndBeverage: CustomTableCell;
  tavroPointEarn: CustomTableCell;
}

/**
 * The title and the `cell` function of a row are linked by nothing but this list, so a function
 * that reads the wrong property still compiles.
 */
export const BUNDLE_COMPARISON_ROWS: readonly CustomTableRow<BundleComparisonColumn>[] = [
  { title: 'Advanced seat assignment', cell: (bundle) => bundle.advancedSeatAssignment },
  { title: 'Personal item', subtitle: 'Under the seat', cell: (bundle) => bundle.hasPersonalItem },
  { title: 'Carry-on bag', subtitle: 'Overhead bin', cell: (bundle) => bundle.hasCarryOnBag },
  { title: 'Checked bag', cell: (bundle) => bundle.checkedBags },
  { title: 'Boarding Position', cell: (bundle) => bundle.boardingZone },
  {
    title: 'Flight changes allowed',
    subtitle: 'Fare difference may apply. Voluntary changes to  ',
    hyperlink: 'Reward Travel',
    subtitleContinued: ' reservations are not permitted.',
    cell: (bundle) => bundle.hasFlightChanges,
  },
  {
    title: 'Reusable credit if cancelled',
    subtitle: 'Cancellations up to 1hr before departure',
    cell: (bundle) => bundle.reusableCreditIfCancelled,
  },
  { title: 'Inflight WiFi', cell: (bundle) => bundle.hasInflightWifi },
  { title: 'Inflight snacks and drinks', cell: (bundle) => bundle.hasFoodAndBeverage },
  { title: 'TavroPoint Earn', subtitle: 'Tavry Rewards®', cell: (bundle) => bundle.tavroPointEarn },
];

/**
 * These two cells are shared objects that appear in many places of the table. Changing a property
 * of one would change it everywhere, so give a differing cell its own object.
 */
const forSale: CustomTableCell = { value: '$' };
const included: CustomTableCell = { value: true, color: 'qira' };

/** The benefits that all bundles have. */
const anyBundle = {
  hasPersonalItem: included,
  hasCarryOnBag: included,
  hasFlightChanges: included,
  reusableCreditIfCancelled: { value: 'Full', color: 'qira' },
};

/**
 * The record type makes the compiler demand an entry for each sold bundle. The header and the
 * points are left out because they are derived below. The No fare lists all its cells itself,
 * while the others spread `anyBundle` first, so a cell written after the spread would replace the
 * common one.
 */
const BENEFITS: Readonly<Record<SoldBundle, Omit<BundleComparisonColumn, 'header' | 'tavroPointEarn'>>> = {
  [BundleCode.NO]: {
    advancedSeatAssignment: forSale,
    hasPersonalItem: included,
    hasCarryOnBag: forSale,
    checkedBags: forSale,
    boardingZone: { value: 'Zones 3-5', color: 'no-flex' },
    hasFlightChanges: { value: '' },
    reusableCreditIfCancelled: { value: 'Partial', color: 'no-flex' },
    hasInflightWifi: forSale,
    hasFoodAndBeverage: forSale,
  },
  [BundleCode.QIRA]: {
    ...anyBundle,
    advancedSeatAssignment: forSale,
    checkedBags: forSale,
    boardingZone: { value: 'Zone 2', color: 'qira' },
    hasInflightWifi: forSale,
    hasFoodAndBeverage: forSale,
  },
  [BundleCode.QIRER]: {
    ...anyBundle,
    advancedSeatAssignment: {
      isValueDifferentForMobile: true,
      values: [{ value: 'Extra legroom seat' }, { value: 'Extra legroom' }],
      hasTooltipIcon: true,
      tooltipInput: BundleCode.QIRER,
    },
    checkedBags: { value: '1' },
    boardingZone: { value: 'Zone 1', color: 'qira' },
    hasInflightWifi: included,
    hasFoodAndBeverage: forSale,
  },
  [BundleCode.QIREST]: {
    ...anyBundle,
    advancedSeatAssignment: { value: 'First Class seat\nin Tavro Velmar', hasTooltipIcon: true, tooltipInput: BundleCode.QIREST },
    checkedBags: { value: '2' },
    boardingZone: { value: '1st to board in\nTavroBy Boarding', color: 'qira' },
    hasInflightWifi: included,
    hasFoodAndBeverage: included,
  },
};

/**
 * The order of `SOLD_BUNDLES` decides the order of the columns. The No fare is titled "Fare", the
 * others "Bundle". Points of 6, for example, would show as "6X".
 */
export const BUNDLE_COMPARISON_COLUMNS: readonly BundleComparisonColumn[] = SOLD_BUNDLES.map((code) => {
  const { name, theme, points } = BUNDLES[code];
  return {
    ...BENEFITS[code],
    header: { value: `${name} ${code === BundleCode.NO ? 'Fare' : 'Bundle'}`, color: theme },
    tavroPointEarn: { isSplitColor: true, values: [{ value: `${points}X`, color: 'no-flex' }] },
  };
});

/**
 * Explains the two recurring marks of the table, the ones made by `forSale` and `included`. Keep
 * it in step with them.
 */
export const BUNDLE_COMPARISON_LEGEND: readonly CustomTableLegendItem[] = [
  { icon: 'dollar-icon', title: 'Available for purchase' },
  { icon: 'check-mark-icon-v2', title: 'Included', color: 'var(--color-primary)' },
];
