/** The state that a date picker reports to its search form. */
export enum DatePickerState {
  Closed = 'closed',
  Open = 'open',
  Loading = 'loading',
  /** The route has no flights to search for. */
  NoFlights = 'noFlights',
}
