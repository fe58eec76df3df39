/*
 * Holds the tables that explain each upgrade, with the current bundle in the first column and the
 * new one in the second. A row finds its cell by looking up its own title in the column's cells,
 * so both have to be spelled alike. The small builders above the tables keep rows and seat cells
 * uniform.
 */
import { BundleCode } from '../../../../core/model/booking/booking-codes';
import type { SoldBundle } from '../../../../core/model/booking/bundles';
import { SeatType } from '../../../../core/seats/seat-class';
import type {
  CustomTableCell,
  CustomTableColumn,
  CustomTableLegendItem,
  CustomTableRow,
} from '../../../../widgets/fare-table/custom-table-data';

/**
 * Named after the bundle that the guest gets, not the one that is given up. A new value needs an
 * entry in each complete Record with these keys.
 */
export type UpgradeType = 'qirer' | 'qirest';

interface UpgradeColumn extends CustomTableColumn {
  /** The cells by the titles of their rows. */
  cells: Readonly<Partial<Record<string, CustomTableCell>>>;
}

interface UpgradeComparison {
  /** The bundle that the guest gets. */
  bundle: SoldBundle;
  rows: readonly CustomTableRow<UpgradeColumn>[];
  columns: readonly UpgradeColumn[];
  legend: readonly CustomTableLegendItem[];
  /** File names without the folder and the extension. */
  pictures: readonly string[];
}

/**
 * Shared by the dollar sign's cell and its legend, so that their colors always match.
 */
const FOR_SALE = '#AC0000';

/**
 * A title that a column lacks gives an empty cell instead of an error. The compiler doesn't notice
 * a misspelled title, because the cells accept any string as a key.
 */
const rows = (...titles: string[]) =>
  titles.map((title): CustomTableRow<UpgradeColumn> => ({ title, cell: ({ cells }) => cells[title] ?? {} }));

/**
 * The order of the values matters: the long text comes first, then the short one for mobile.
 */
const seat = (long: string, short: string, tooltipInput: BundleCode): CustomTableCell => ({
  isValueDifferentForMobile: true,
  values: [{ value: long }, { value: short }],
  hasTooltipIcon: true,
  tooltipInput,
});

/**
 * Used twice, because the same seat is the gain in the first comparison and the starting point in
 * the second.
 */
const extraLegroom = seat(`${SeatType.ExtraLegroom} Seat`, SeatType.ExtraLegroom, BundleCode.QIRER);

/** Compares a guest's current bundle with the upgrade. */
export const UPGRADE_COMPARISONS: Readonly<Record<UpgradeType, UpgradeComparison>> = {
  qirer: {
    bundle: BundleCode.QIRER,
    rows: rows('Seat type', 'Seat selection', 'Carry-on', 'Checked bags'),
    columns: [
      {
        header: { value: 'Qira Bundle', color: 'no-flex' },
        cells: {
          'Seat type': seat(`${SeatType.Standard} Seat`, SeatType.Standard, BundleCode.QIRA),
          'Seat selection': { value: '$', color: FOR_SALE },
          'Carry-on': { value: true, color: 'no-flex' },
          'Checked bags': { value: false },
        },
      },
      {
        header: { value: 'Qirer Bundle', color: 'qirer' },
        cells: {
          'Seat type': extraLegroom,
          'Seat selection': { value: true, color: 'qirer' },
          'Carry-on': { value: true, color: 'qirer' },
          'Checked bags': { value: '1' },
        },
      },
    ],
    legend: [{ icon: 'dollar-icon', title: 'Available for purchase', color: FOR_SALE }],
    pictures: ['back-of-seat', 'extra-legroom-seat'],
  },
  qirest: {
    bundle: BundleCode.QIREST,
    rows: rows('Seat type', 'Carry-on', 'Checked bags', 'Food and beverage'),
    columns: [
      {
        header: { value: 'Qirer Bundle', color: 'no-flex' },
        cells: {
          'Seat type': extraLegroom,
          'Carry-on': { value: true, color: 'no-flex' },
          'Checked bags': { value: '1' },
          'Food and beverage': { value: false },
        },
      },
      {
        header: { value: 'Qirest Bundle', color: 'qirest' },
        cells: {
          'Seat type': seat(`${SeatType.FirstClass} Seat`, SeatType.FirstClass, BundleCode.QIREST),
          'Carry-on': { value: true, color: 'qirest' },
          'Checked bags': { value: '2' },
          'Food and beverage': { value: true, color: 'qirest' },
        },
      },
    ],
    legend: [],
    pictures: ['drink-on-tray', 'tavro-velmar-seat'],
  },
};
