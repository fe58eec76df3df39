/** What a date picker tells its search form. */
export enum DatePickerState {
  Closed = 'closed',
  Open = 'open',
  Loading = 'loading',
  /** Nothing is flown on the route: there is nothing to search for. */
  NoFlights = 'noFlights',
}
