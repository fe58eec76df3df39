import type { BundleCode } from '../../core/model/booking/booking-codes';

/** A text and its colour: a fare bundle's name ("qira") or a colour value. */
export interface ColoredText {
  value: string;
  color?: string;
}

/** One column, and beside its header whatever the rows read from it. */
export interface CustomTableColumn {
  header: ColoredText;
}

/** One row: its label, and how it finds its cell in a column. */
export interface CustomTableRow<Column extends CustomTableColumn = CustomTableColumn> {
  title?: string;
  titles?: readonly ColoredText[];
  isSplitTitle?: boolean;
  subtitle?: string;
  /** Takes the subtitle's place on narrow screens. */
  subtitleMobile?: string;
  /** The text of a link to the fare rules, between `subtitle` and `subtitleContinued`. */
  hyperlink?: string;
  subtitleContinued?: string;
  cell: (column: Column) => CustomTableCell;
}

export interface CustomTableCell {
  /** Included, not included, "$" for what is sold beside the fare, or a text that may hold markup. */
  value?: boolean | string;
  color?: string;
  values?: readonly ColoredText[];
  /** Each of `values` in its own colour. */
  isSplitColor?: boolean;
  /** The first of `values` on wide screens, the second on narrow ones. */
  isValueDifferentForMobile?: boolean;
  hasTooltipIcon?: boolean;
  /** The bundle whose seat the tooltip shows. */
  tooltipInput?: BundleCode;
}

export interface CustomTableLegendItem {
  icon: string;
  title: string;
  color?: string;
}
