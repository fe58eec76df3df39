import type { BundleCode } from '../../core/model/booking/booking-codes';

/** A text and its colour, given as a fare bundle's name ("qira") or as a CSS colour. */
export interface ColoredText {
  value: string;
  color?: string;
}

/** A column: its header, and whatever else the rows read from it. */
export interface CustomTableColumn {
  header: ColoredText;
}

/** A row: its label, and a function that finds the row's cell in a column. */
export interface CustomTableRow<Column extends CustomTableColumn = CustomTableColumn> {
  title?: string;
  titles?: readonly ColoredText[];
  isSplitTitle?: boolean;
  subtitle?: string;
  /** Replaces the subtitle on narrow screens. */
  subtitleMobile?: string;
  /** The text of a link to the fare rules, between `subtitle` and `subtitleContinued`. */
  hyperlink?: string;
  subtitleContinued?: string;
  cell: (column: Column) => CustomTableCell;
}

export interface CustomTableCell {
  /** Included, not included, "$" for something sold separately, or a text that may contain HTML. */
  value?: boolean | string;
  color?: string;
  values?: readonly ColoredText[];
  /** Shows each of `values` in its own colour. */
  isSplitColor?: boolean;
  /** Shows the first of `values` on wide screens and the second on narrow ones. */
  isValueDifferentForMobile?: boolean;
  hasTooltipIcon?: boolean;
  /** The bundle whose seat the tooltip describes. */
  tooltipInput?: BundleCode;
}

export interface CustomTableLegendItem {
  icon: string;
  title: string;
  color?: string;
}
