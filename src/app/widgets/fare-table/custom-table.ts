/*
 * Turns row definitions and columns into a grid of finished cells for the template. Each row
 * brings its own `cell` function, which `rows` calls with the columns of `tableData`, so the two
 * inputs together decide the content. Legend position, text colours and the fare rules link are
 * worked out beside that path and don't affect the cells.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { SharedLinks } from '../../core/config/shared-links';
import { BrowserService } from '../../platform/browser/browser-service';
import { CheckMarkIconV2 } from '../../ui/icons/check-mark-icon-v2';
import { DollarIcon } from '../../ui/icons/dollar-icon';
import { FARE_COLORS } from '../../ui/icons/fare-colors';
import { IconSwitchHelper } from '../../ui/icons/icon-switch-helper';
import { InformationCircleIcon } from '../../ui/icons/information-circle-icon';
import { XOutline } from '../../ui/icons/x-outline';
import { Tooltip } from '../../ui/tooltip/tooltip';
import type { CustomTableColumn, CustomTableLegendItem, CustomTableRow } from './custom-table-data';
import { SeatClassTooltip } from './seat-class-tooltip';

/** Qira's own blue is too light for text on the tinted rows. */
const textColors: typeof FARE_COLORS = { ...FARE_COLORS, qira: '#1B6BD2' };

/** Compares fare bundles, with one column for each. */
@Component({
  selector: 'shared-custom-table',
  imports: [CheckMarkIconV2, DollarIcon, IconSwitchHelper, InformationCircleIcon, SeatClassTooltip, Tooltip, XOutline],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './custom-table.html',
  styleUrl: './custom-table.css',
})
export class CustomTable<Column extends CustomTableColumn> {
  private readonly browser = inject(BrowserService);

  readonly tableRows = input<readonly CustomTableRow<Column>[]>([]);
  readonly tableData = input<readonly Column[]>([]);
  readonly showColumnBorders = input(false, { transform: booleanAttribute });
  readonly minRowLabelWidth = input(false, { transform: booleanAttribute });
  readonly legendData = input<readonly CustomTableLegendItem[]>([]);
  readonly legendAlign = input<'left' | 'right' | 'rightDesktopLeftMobile'>('left');
  /** The caller's spacing classes for row labels and legend. */
  readonly leftSideSpacing = input('');
  readonly hasNonVelmarFrame = input(false, { transform: booleanAttribute });

  protected readonly fareRules = SharedLinks.BaseFlytavroLink + SharedLinks.FareRulesLink;
  /**
   * Cells follow the order of `tableData`, so a cell's index is also its column's index. With 3
   * rows and 4 columns, `cell` runs 12 times, and all cells are built again when either input
   * changes, so `cell` should have no side effects. The spread makes a new row object and leaves
   * the caller's row as it was.
   */
  protected readonly rows = computed(() =>
    this.tableRows().map((row) => ({ ...row, cells: this.tableData().map((column) => row.cell(column)) })),
  );
  /**
   * The class names are written out in full because Tailwind finds classes by scanning the source
   * text. Names joined from pieces would get no styles.
   */
  protected readonly legendPlace = computed(
    () => ({ left: 'justify-start', right: 'justify-end', rightDesktopLeftMobile: 'justify-start md:justify-end' })[this.legendAlign()],
  );

  /**
   * A key of `textColors` gives the colour stored there, and other text passes through unchanged:
   * 'qira' gives '#1B6BD2', while '#333' stays '#333'. Undefined and empty text come back as they
   * are.
   */
  protected colorOf(color?: string) {
    return color && (textColors[color] ?? color);
  }

  protected openFareRules(event: Event) {
    // Stops the browser's own action for the event, which would otherwise run in addition to
    // `openPage`.
    event.preventDefault();
    void this.browser.openPage(this.fareRules, {
      utmTags: [
        { tag: 'utm_campaign', value: 'compare_bundles_flight_change_disclaimer' },
        { tag: 'utm_content', value: 'reward_travel' },
      ],
    });
  }
}
