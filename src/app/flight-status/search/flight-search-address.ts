import type { Params } from '@angular/router';
import dayjs from 'dayjs';
import { ISO_DATE_FORMAT } from '../../core/config/date-formats';
import { bareFlightNumber, isValidFlightNumber } from '../../core/model/flights/flight-number';
import { readDate } from '../../core/model/time/calendar-day';

/** The ways to look a flight up; each has a tab of that name. */
export enum FlightStatusMenu {
  Route = 'Route',
  FlightNumber = 'Flight Number',
}

/** What the traveller has filled in; a day as "YYYY-MM-DD". */
export interface FlightSearchForm {
  origin: string;
  destination: string;
  date: string;
  flightNumber: string;
}

/** A link may name a parameter twice. */
const textOf = (value: unknown) => (typeof value === 'string' ? value : '');

/** The search that an address asks for; empty where it says nothing. */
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

/** Whether an address says enough for a search: a day, with a route or a flight number. */
export function searchParamsAreValid(params: Params) {
  const { date, origin, destination, flightNumber } = readSearch(params);
  return !!date && ((!!origin && !!destination) || isValidFlightNumber(flightNumber.toUpperCase()));
}

/** The parameters under which the page finds the search again; what is empty stays away. */
export function addressOfSearch(mode: FlightStatusMenu, { date, origin, destination, flightNumber }: FlightSearchForm): Params {
  const asked = mode === FlightStatusMenu.Route ? { date, origin, destination } : { date, flightNumber: bareFlightNumber(flightNumber) };
  return Object.fromEntries(Object.entries(asked).filter(([, value]) => value));
}
