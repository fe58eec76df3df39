/*
 * Puts the fixed comparison data into a table inside a modal. The one thing that varies is the
 * aircraft flag, which is handed on to the table unchanged.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ModalLayout } from '../../../../ui/modal/modal-layout';
import { CustomTable } from '../../../../widgets/fare-table/custom-table';
import { BUNDLE_COMPARISON_COLUMNS, BUNDLE_COMPARISON_LEGEND, BUNDLE_COMPARISON_ROWS } from './bundle-comparison';

/** Compares the benefits of the bare fare and the bundles side by side. */
@Component({
  selector: 'booking-mobile-compare-bundles-modal',
  imports: [CustomTable, ModalLayout],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout noHeader whiteBackground headerTopPadding="0" headerBottomPadding="0">
      <div body-content class="pb-8">
        <h2 class="mb-4 text-center text-xl">Compare Bundles</h2>
        <shared-custom-table
          [tableRows]="rows"
          [tableData]="columns"
          [legendData]="legend"
          showColumnBorders
          minRowLabelWidth
          legendAlign="rightDesktopLeftMobile"
          leftSideSpacing="ps-4!"
          [hasNonVelmarFrame]="hasNonVelmarFrame()"
        />
      </div>
    </booking-mobile-modal-layout>
  `,
})
export class CompareBundlesModal {
  /**
   * Thanks to the transform, the bare attribute counts as true and the text "false" as false.
   */
  readonly hasNonVelmarFrame = input(false, { transform: booleanAttribute });

  /**
   * Templates can read only members of their class, so the imported constants are exposed here.
   * All instances share the same arrays, which must therefore stay unmodified.
   */
  protected readonly rows = BUNDLE_COMPARISON_ROWS;
  protected readonly columns = BUNDLE_COMPARISON_COLUMNS;
  protected readonly legend = BUNDLE_COMPARISON_LEGEND;
}
