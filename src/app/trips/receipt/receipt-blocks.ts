/*
 * Builds the parts of the receipt as detached DOM elements, which the caller puts together and
 * prints. The exported functions take booking data or finished receipt lines and pass them down to
 * `section`, `row` and `line`, which all end in `element`. Styles are written inline, so a block
 * keeps its look when it is copied into another document. Amounts are worked out elsewhere and
 * only formatted here.
 */
import { formatDate } from '@angular/common';
import { getFlightDurationFromJourney } from '../../core/flight-status/flight-durations';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { formatFlightDesignator } from '../../core/model/flights/flight-number';
import { getJourneyType } from '../../core/model/flights/journey-type';
import { getTripType } from '../../core/model/flights/trip-type';
import type { StationInformationMap } from '../../core/model/resources';
import { formatDateTime } from '../../core/model/time/station-time';
import { OWN_DOMAIN } from '../../platform/browser/own-site';
import type { ReceiptLine, ReceiptTotal, ReceiptTransaction } from './receipt-lines';
import { amountDisplay } from './receipt-lines';
import { RECEIPT_LOGO } from './receipt-logo';

// The blocks of a printed receipt. Names and labels come from external services, so they are inserted as text, never as markup.

const TEXT = "font-family:'Open Sans',Arial,sans-serif;";
const HEADING = "font-family:Poppins,'Open Sans',Arial,sans-serif;font-weight:700;font-size:20px;";
const GREY = 'color:#6b6b6b;';
const LIGHT_RULE = '1px solid #e5e7eb';
const SEPARATOR = ' \u00b7 ';

/** The style of each level of charges. Any other level has none. */
const LEVELS: Partial<Record<number, string>> = {
  1: `${TEXT}font-size:16px;font-weight:600;margin-top:12px;break-after:avoid;`,
  2: `${TEXT}font-size:14px;padding-left:16px;`,
  3: `${TEXT}font-size:12px;${GREY}padding-left:32px;`,
};

/**
 * `append` turns strings into text nodes, so markup within a name is shown and not interpreted.
 * Content should keep going through here for that reason.
 */
function element(tag: string, style: string, ...content: (Node | string)[]) {
  const created = document.createElement(tag);
  created.style.cssText = style;
  created.append(...content);
  return created;
}

/**
 * The given style comes after the font, so it can override it.
 */
const line = (style: string, text: string) => element('p', TEXT + style, text);

/**
 * `break-after:avoid` asks the printer not to leave a title alone at the bottom of a page.
 */
const section = (title: string, ...rows: Node[]) =>
  element(
    'section',
    'margin-top:24px;',
    element('h2', `${HEADING}margin:0 0 8px;padding-bottom:8px;border-bottom:${LIGHT_RULE};break-after:avoid;`, title),
    ...rows,
  );

/** A row with the label on the left and the amount on the right. */
const row = (style: string, label: string, amount: string) =>
  element(
    'div',
    `display:flex;justify-content:space-between;gap:16px;line-height:1.6;break-inside:avoid;${style}`,
    element('span', '', label),
    element('span', 'white-space:nowrap;', amount),
  );

export function createMainHeader() {
  const logo = element('div', 'height:32px;');
  // The one place that parses markup. It takes only the imported constant, never booking data.
  logo.innerHTML = RECEIPT_LOGO;
  return element(
    'header',
    `display:flex;justify-content:space-between;align-items:flex-start;padding-bottom:16px;border-bottom:${LIGHT_RULE};`,
    logo,
    element(
      'div',
      'text-align:right;',
      element('h1', `${HEADING}margin:0;`, 'Booking Receipt'),
      line(`font-size:12px;${GREY}`, `Generated ${formatDate(Date.now(), 'mediumDate', 'en-US')}`),
    ),
  );
}

export function createBookingInfo(booking: Booking) {
  const bookedDate = booking.info?.bookedDate;
  // Missing values become empty strings, so the grid keeps its four columns.
  const fields = [
    ['CONFIRMATION', booking.recordLocator ?? '', 'font-size:16px;font-weight:700;'],
    ['BOOKING DATE', bookedDate ? formatDate(bookedDate, 'longDate', 'en-US') : '', 'font-size:14px;'],
    ['TRIP TYPE', getTripType(booking), 'font-size:14px;'],
    ['GUESTS', String(booking.passengers.length), 'font-size:14px;'],
  ] as const;
  return element(
    'section',
    'display:grid;grid-template-columns:repeat(4,1fr);gap:16px;margin-top:16px;',
    ...fields.map(([label, value, style]) =>
      element('div', '', line(`font-size:12px;font-weight:600;letter-spacing:.05em;${GREY}`, label), line(style, value)),
    ),
  );
}

export function createFlights({ journeys }: Booking, stations: StationInformationMap) {
  // Falls back step by step: "Name (CODE)" with a known name, else the station's code, else the
  // code from the booking if the station is unknown.
  const nameOf = (code: string) => {
    const { locationName, iataStationCode = code } = stations[code] ?? {};
    return locationName ? `${locationName} (${iataStationCode})` : iataStationCode;
  };
  const flight = (journey: Journey) => {
    const { origin, destination, departure, arrival } = journey.designator;
    // A journey with several segments lists all their flight numbers, separated by blanks.
    const numbers = journey.segments.map(({ identifier }) => formatFlightDesignator(identifier)).join(' ');
    // Empty entries are filtered out before joining, so that no separator is left without text
    // beside it.
    const times = [
      `Depart ${formatDateTime(departure, 'h:mm A')}`,
      `Arrive ${formatDateTime(arrival, 'h:mm A')}`,
      getFlightDurationFromJourney(journey, true),
      getJourneyType(journey),
    ];
    return element(
      'div',
      'margin-top:8px;break-inside:avoid;',
      line('font-size:14px;font-weight:600;', `${nameOf(origin)} \u2192 ${nameOf(destination)}`),
      line(`font-size:12px;${GREY}`, [numbers, formatDateTime(departure, 'dddd, MMMM D, YYYY')].filter(Boolean).join(SEPARATOR)),
      line(`font-size:12px;${GREY}`, times.filter(Boolean).join(SEPARATOR)),
    );
  };
  return section('Flights', ...journeys.map(flight));
}

/**
 * A level without a style still gives a row, only without indentation or font.
 */
export const createBookingCharge = ({ label, pointAmount, amount, displayPlus, level }: ReceiptLine) =>
  row(LEVELS[level] ?? '', label, amountDisplay(pointAmount, displayPlus, amount));

/** Leaves out the total if it is unknown, instead of showing zero. */
export const createPaymentSummary = (lines: readonly ReceiptLine[], total: ReceiptTotal | null | undefined) =>
  section('Payment Summary', ...lines.map(createBookingCharge), ...(total ? [totalRow(total)] : []));

/**
 * Isn't a `ReceiptLine` and has no level, so it brings its own style, with a heavier rule above
 * it.
 */
const totalRow = ({ pointAmount, displayPlus, amount }: ReceiptTotal) =>
  row(
    `${HEADING}margin-top:12px;padding-top:8px;border-top:2px solid #201f1f;`,
    'Total Paid',
    amountDisplay(pointAmount, displayPlus, amount),
  );

/**
 * Never asks for a plus sign, since each transaction from `bookingTransactions` is in points or in
 * dollars, not both.
 */
export const createBookingTransactions = (transactions: readonly ReceiptTransaction[]) =>
  section(
    'Booking Transactions',
    ...transactions.map(({ label, pointAmount, amount }) =>
      row(`${TEXT}font-size:14px;`, label, amountDisplay(pointAmount, false, amount)),
    ),
  );

export const createFooter = () =>
  line(
    `font-size:12px;${GREY}text-align:center;margin-top:32px;padding-top:12px;border-top:${LIGHT_RULE};`,
    ['Tavro Airways', OWN_DOMAIN].join(SEPARATOR),
  );
