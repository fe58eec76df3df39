import type { Service, Wire } from '../kernel/call';
import { clock } from '../world/clock';
import { fareKey, termsFor } from '../world/fare-keys';
import type { Terms } from '../world/fares';
import { seatsAtThisPrice } from '../world/fares';
import type { LowFare } from '../world/offers';
import { isSoldOut, lowFaresOn } from '../world/offers';
import type { Party } from '../world/sale';
import { journeysOn } from '../world/schedule';
import { stationOf } from '../world/stations';
import { addDays, daysFrom, localDate } from '../world/time';
import { designator, dollars, identifier } from './flight-forms';
import { done } from './session-booking';

const amounts = ({ price, points, taxes }: LowFare, terms: Terms) => ({
  fareAmount: dollars(price - taxes),
  farePointAmount: terms.inPoints ? points : 0,
  taxesAndFeesAmount: dollars(taxes),
});

function fareForm(fare: LowFare, terms: Terms) {
  const { journey } = fare;
  const { departure, arrival } = designator(journey);
  const guest = (type: string) => ({ ...amounts(fare, terms), discountCode: null, type });
  return {
    arrivalTime: arrival,
    availableCount: seatsAtThisPrice(journey, 'NO'),
    bookingClasses: ['N'],
    departureTime: departure,
    legs: journey.segments.flatMap(({ legs }) =>
      legs.map((leg) => {
        const { departure: departureTime, arrival: arrivalTime, ...stations } = designator(leg);
        const { carrierCode, identifier: flightNumber } = identifier(leg);
        return {
          ...stations,
          departureTime,
          arrivalTime,
          carrierCode,
          flightNumber,
          equipmentType: leg.flight.aircraft.type,
          operatingCarrier: null,
        };
      }),
    ),
    passengers: { ADT: guest('ADT'), ADC: guest('ADC'), CHD: guest('CHD') },
    productClass: 'NO',
    referenceFareKey: fareKey(journey, 'NO', terms),
  };
}

const countOf = ({ types }: Party) => types.reduce((sum, { count }) => sum + Number(count), 0);

/** A day's lowest fares with a seat for every guest: the lowest of all, and the lowest with enough seats for a large party. */
function dayForm(origin: string, destination: string, date: string, terms: Terms, guests: number) {
  const fares = lowFaresOn(origin, destination, date, terms).filter(({ journey }) => seatsAtThisPrice(journey, 'NO') >= guests);
  const lowest = fares[0];
  if (!lowest) return [];
  const forMany = fares.find(({ journey }) => seatsAtThisPrice(journey, 'NO') > 9);
  const shown = [...new Set([lowest, forMany ?? lowest])];
  return [
    {
      departureDate: `${date}T00:00:00`,
      destination,
      origin,
      lowestFareAmount: amounts(lowest, terms),
      lowFares: shown.map((fare) => fareForm(fare, terms)),
    },
  ];
}

const market = (lowFareDateMarkets: Wire[]) => ({
  errorCode: null,
  errorMessage: null,
  currencyCode: 'USD',
  includedTaxesAndFees: true,
  lowFareDateMarkets,
});

const todayAt = (station: string) => localDate(clock.now(), stationOf(station).zone);

function lowfare({ criteria, filters, passengers }: Wire) {
  const terms = termsFor(filters?.loyalty);
  const guests = countOf(passengers);
  return market(
    (criteria as Wire[]).flatMap(({ originStationCodes: [origin], destinationStationCodes: [destination], beginDate, endDate }) =>
      daysFrom(beginDate, endDate).flatMap((date) => dayForm(origin, destination, date, terms, guests)),
    ),
  );
}

function lowfareSoonestDate({ journeys, filters, passengers }: Wire) {
  const terms = termsFor(filters?.loyalty);
  const soonest = ({ origin, destination }: { origin: string; destination: string }) => {
    const start = todayAt(origin);
    for (const date of daysFrom(start, addDays(start, 365))) {
      const day = dayForm(origin, destination, date, terms, countOf(passengers));
      if (day.length) return day;
    }
    return [];
  };
  return market((journeys as Wire[]).flatMap(soonest));
}

function lowfareEstimate({ originStationCode: from, destinationStationCode: to, beginDate, endDate, pointsRequest }: Wire) {
  const terms = termsFor(pointsRequest ? 'PointsOnly' : undefined);
  const lowFares = daysFrom(beginDate, endDate).map((date) => {
    const [lowest] = lowFaresOn(from, to, date, terms);
    const soldOut = !lowest && isSoldOut(from, to, date) && journeysOn(from, to, date).length > 0;
    return {
      date,
      price: lowest ? dollars(lowest.price) : 0,
      pointsPrice: lowest?.points ?? 0,
      taxesAndFees: lowest ? dollars(lowest.taxes) : 0,
      available: lowest ? seatsAtThisPrice(lowest.journey, 'NO') : 0,
      noFlights: !lowest && !soldOut,
      soldOut,
      referenceFareKeys: lowest ? [fareKey(lowest.journey, 'NO', terms)] : [],
    };
  });
  return { lowFares, ...done };
}

/** The lowest fare of each day, for calendars and day strips. */
export const lowFares: Service = {
  path: 'gateway/availability',
  operations: {
    lowfare: { lowfare },
    lowfareSoonestDate: { lowfareSoonestDate },
    lowfareEstimate: { lowfareEstimate },
  },
};
