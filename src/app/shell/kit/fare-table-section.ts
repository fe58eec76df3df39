/*
 * Compares fare bundles in a table described purely by data. Each column object holds the cells of
 * one bundle, and each row holds a function that picks its cell from a column, so the table needs
 * no knowledge of the field names. The same rows serve both samples; the second merely gets fewer
 * columns.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BundleCode } from '../../core/model/booking/booking-codes';
import { CustomTable } from '../../widgets/fare-table/custom-table';
import type { CustomTableCell, CustomTableColumn, CustomTableLegendItem, CustomTableRow } from '../../widgets/fare-table/custom-table-data';
import { Sample } from './sample';

/**
 * One field per row of the table. A new row needs a field here, a value in each column and a cell
 * function that selects it.
 */
interface FareColumn extends CustomTableColumn {
  seat: CustomTableCell;
  bag: CustomTableCell;
  changes: CustomTableCell;
  points: CustomTableCell;
}

/**
 * The columns share this one object, so changing it changes all the cells that use it.
 */
const included = { value: true, color: 'qira' };
/**
 * Wraps a single text in a values list, with the same colour whichever bundle it belongs to.
 */
const points = (value: string): CustomTableCell => ({ isSplitColor: true, values: [{ value, color: 'no-flex' }] });

/** Fare bundles side by side. */
@Component({
  selector: 'app-fare-table-section',
  imports: [CustomTable, Sample],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="Four bundles">
      <shared-custom-table
        [tableRows]="rows"
        [tableData]="columns"
        [legendData]="legend"
        legendAlign="rightDesktopLeftMobile"
        showColumnBorders
        minRowLabelWidth
      />
    </app-sample>
    <app-sample name="Two bundles">
      <shared-custom-table [tableRows]="rows" [tableData]="columns.slice(2)" [legendData]="legend" />
    </app-sample>
  `,
})
export class FareTableSection {
  /**
   * Rows appear in the order given. Each cell function is typed to FareColumn, so the compiler
   * catches a misspelt field.
   */
  protected readonly rows: readonly CustomTableRow<FareColumn>[] = [
    { title: 'Advanced seat assignment', cell: (column) => column.seat },
    { title: 'Carry-on bag', subtitle: 'Overhead bin', cell: (column) => column.bag },
    {
      title: 'Flight changes allowed',
      subtitle: 'Fare difference may apply. Voluntary changes to  ',
      hyperlink: 'Reward Travel',
      subtitleContinued: ' reservations are not permitted.',
      // The subtitle, link text and continuation above form one sentence in three pieces; the
      // spaces at the joins are part of the strings.
      cell: (column) => column.changes,
    },
    { title: 'TavroPoint Earn', cell: (column) => column.points },
  ];
  /**
   * The order matters: the second table takes columns.slice(2), which leaves the Qirer and Qirest
   * bundles. The Qirer seat gives two texts, the second shorter, and flags them as differing on
   * mobile.
   */
  protected readonly columns: readonly FareColumn[] = [
    {
      header: { value: 'No Flex Fare', color: 'no-flex' },
      seat: { value: '$' },
      bag: { value: '$' },
      changes: { value: false },
      points: points('1X'),
    },
    { header: { value: 'Qira Bundle', color: 'qira' }, seat: { value: '$' }, bag: included, changes: included, points: points('2X') },
    {
      header: { value: 'Qirer Bundle', color: 'qirer' },
      seat: {
        isValueDifferentForMobile: true,
        values: [{ value: 'Extra legroom seat' }, { value: 'Extra legroom' }],
        hasTooltipIcon: true,
        tooltipInput: BundleCode.QIRER,
      },
      bag: included,
      changes: included,
      points: points('5X'),
    },
    {
      header: { value: 'Qirest Bundle', color: 'qirest' },
      seat: { value: 'First Class seat\nin Tavro Velmar', hasTooltipIcon: true, tooltipInput: BundleCode.QIREST },
      bag: included,
      changes: included,
      points: points('5X'),
    },
  ];
  /**
   * The 'Included' entry has the same colour as the shared included cell, so the two should change
   * together.
   */
  protected readonly legend: readonly CustomTableLegendItem[] = [
    { icon: 'dollar-icon', title: 'Available for purchase' },
    { icon: 'check-mark-icon-v2', title: 'Included', color: 'qira' },
  ];
}
