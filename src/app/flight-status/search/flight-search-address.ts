import type { Params } from '@angular/router';
import dayjs from 'dayjs';
import { ISO_DATE_FORMAT } from '../../core/config/date-formats';
import { bareFlightNumber, isValidFlightNumber } from '../../core/model/flights/flight-number';
import { readDate } from '../../core/model/time/calendar-day';

/** The ways to search for a flight. Each has a tab of the same name. */
export enum FlightStatusMenu {
  Route = 'Route',
  FlightNumber = 'Flight Number',
}

/** The values that the traveller has entered, with the day as "YYYY-MM-DD". */
export interface FlightSearchForm {
  origin: string;
  destination: string;
  date: string;
  flightNumber: string;
}

/** A link may contain a parameter twice. */
const textOf = (value: unknown) => (typeof value === 'string' ? value : '');

/** The search in an address. Missing values are empty. */
export const readSearch = (params: Params): FlightSearchForm => ({
  origin: textOf(params['origin']),
  destination: textOf(params['destination']),
  date: dayOfSearch(textOf(params['date'])),
  flightNumber: textOf(params['flightNumber']),
});

function dayOfSearch(text: string) {
  const date = readDate(text);
  return Number.isNaN(date.getTime()) ? '' : dayjs(date).format(ISO_DATE_FORMAT);
}

/** Whether an address contains enough for a search: a day, with a route or a flight number. */
export function searchParamsAreValid(params: Params) {
  const { date, origin, destination, flightNumber } = readSearch(params);
  return !!date && ((!!origin && !!destination) || isValidFlightNumber(flightNumber.toUpperCase()));
}

/** The query parameters that lead to the search again, without empty ones. */
export function addressOfSearch(mode: FlightStatusMenu, { date, origin, destination, flightNumber }: FlightSearchForm): Params {
  // Another airline's flight may have the same digits as one of ours.
  const number = isValidFlightNumber(flightNumber.trim().toUpperCase()) ? bareFlightNumber(flightNumber) : '';
  const asked = mode === FlightStatusMenu.Route ? { date, origin, destination } : { date, flightNumber: number };
  return Object.fromEntries(Object.entries(asked).filter(([, value]) => value));
}
