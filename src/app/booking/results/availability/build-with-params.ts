/*
 * Turns the query parameters of an address into a search request. Values are read as text first
 * and then parsed by kind: both places must be there, days fall back to ones counted from today,
 * and guests pass from readPassengers through withinForm, which caps them. Bad dates and guests
 * give defaults rather than errors.
 */
import type { Params } from '@angular/router';
import dayjs from 'dayjs';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import { getConvertedPaxTypeCounts, getPassengerSearchCriteria, getPaxCounts } from '../../../core/guests/guest-counts';
import { PAXTypes } from '../../../core/model/booking/booking-codes';
import type { AvailabilityRequest, PaxTypeCriteria } from '../../../core/model/flights/availability-request';
import { SEARCH_SETTINGS } from '../../../core/model/flights/availability-request';
import { readDate } from '../../../core/model/time/calendar-day';
import { withinLimits } from '../../search/guests/guest-selection';

const oneAdult = (): PaxTypeCriteria => ({ types: [{ type: PAXTypes.ADT, count: 1 }] });

/** Reads a search from an address. Anybody can write an address, so only valid values are accepted. */
export function buildWithParams(params: Params): AvailabilityRequest {
  // A parameter repeated in the address arrives as an array and counts as absent.
  const textOf = (name: string) => (typeof params[name] === 'string' ? params[name] : '');
  if (!textOf('origin') || !textOf('destination')) throw new Error('Origin and destination are required parameters');
  // An invalid day becomes today plus the given days, so a bad endDate read on 5 March gives 12
  // March, whatever beginDate says.
  const dayOrIn = (name: string, days: number) => {
    const day = dayjs(readDate(textOf(name)));
    return (day.isValid() ? day : dayjs().add(days, 'day')).format(ISO_DATE_FORMAT);
  };
  return {
    origin: textOf('origin').toUpperCase(),
    destination: textOf('destination').toUpperCase(),
    beginDate: dayOrIn('beginDate', 0),
    endDate: textOf('endDate') ? dayOrIn('endDate', 7) : null,
    searchDestinationMacs: textOf('searchDestinationMacs') === 'true',
    searchOriginMacs: textOf('searchOriginMacs') === 'true',
    ...withinForm(readPassengers(textOf('passengers')), countOf(textOf('infantCount'))),
    ...SEARCH_SETTINGS,
    codes: {
      sourceOrganization: textOf('sourceOrganization') || null,
      ...(textOf('currency') && { currency: textOf('currency') }),
      ...(textOf('promotionCode') && { promotionCode: textOf('promotionCode') }),
    },
  };
}

/** Allows no more guests than the search form does. */
function withinForm(passengers: PaxTypeCriteria, infants: number) {
  // Infants join the other counts while the limits apply and then leave again, because the request
  // holds them apart from the passenger types. Twelve adults and 11 infants become 9 and 9.
  const { infantCount, ...seated } = withinLimits({ ...getPaxCounts({ passengers }, null, null), infantCount: infants });
  const { adultCount, adultWithChildCount, childCount } = getConvertedPaxTypeCounts(seated);
  return { infantCount, passengers: { types: getPassengerSearchCriteria(adultCount, adultWithChildCount, childCount) } };
}

/**
 * Text such as "many" gives NaN, which fails the comparison and becomes 0; 2.9 becomes 2.
 */
const countOf = (value: unknown) => {
  const count = Math.trunc(Number(value));
  return count > 0 ? count : 0;
};

function readPassengers(text: string): PaxTypeCriteria {
  // Empty text, broken JSON and JSON without a list of types all throw in here and end as one
  // adult.
  try {
    const { types } = JSON.parse(text) as { types: { type: PAXTypes; count: unknown }[] };
    const guests = types.flatMap(({ type, count }) =>
      [PAXTypes.ADT, PAXTypes.ADC, PAXTypes.CHD].includes(type) && countOf(count) ? [{ type, count: countOf(count) }] : [],
    );
    return guests.length ? { types: guests } : oneAdult();
  } catch {
    return oneAdult();
  }
}
