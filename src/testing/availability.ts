import type { Availability, AvailabilityCharge, AvailabilityJourney, AvailabilityLeg } from '../app/core/model/flights/availability';

/** The details of a flight for sale that matter to a test. Prices are for one guest; a missing fare isn't sold. */
export interface FlightForSale {
  key?: string;
  origin?: string;
  destination?: string;
  departure?: string;
  arrival?: string;
  noFlex?: number;
  branded?: number;
  /** By code, on top of the branded fare. */
  bundles?: Record<string, number>;
  points?: number;
  /** The seats left at each fare; one number for each flight if guests change planes. */
  seats?: number | number[];
  infantPlaces?: number;
  /** Replaces the single default leg. */
  legs?: Partial<AvailabilityLeg>[];
  /** Guests change planes after each leg. */
  isConnecting?: boolean;
}

const journeyOf = (flight: FlightForSale, i: number): AvailabilityJourney => {
  const { key = `flight ${i}`, origin = 'BOS', destination = 'DEN', seats = 20, infantPlaces = 6, legs = [{}] } = flight;
  const { departure = `2030-03-05T${String(6 + i).padStart(2, '0')}:00:00`, arrival = departure.replace(/\d\d:00$/, '59:00') } = flight;
  const designator = { origin, destination, departure, arrival };
  const fares = [flight.noFlex !== undefined && 'NO', flight.branded !== undefined && 'EZ'].filter((fare) => !!fare);
  const all = legs.map((leg, n) => ({
    legKey: `${key} ${n}`,
    designator,
    seatmapReference: `${key} ${n}`,
    ssrs: [
      { ssrNestCode: 'INFT', available: infantPlaces },
      { ssrNestCode: 'PECO', available: 12 },
    ],
    ...leg,
  }));
  return {
    journeyKey: key,
    designator,
    stops: legs.length - 1,
    fares: fares.map((fare) => ({
      fareAvailabilityKey: `${fare} ${key}`,
      details: [seats].flat().map((availableCount) => ({
        availableCount,
        bundleReferences: fare === 'EZ' ? Object.keys(flight.bundles ?? {}).map((code) => `${code} ${key}`) : [],
      })),
    })),
    segments: (flight.isConnecting ? all.map((leg) => [leg]) : [all]).map((aboard, n) => ({
      segmentKey: `${key} ${n}`,
      designator,
      identifier: { carrierCode: 'Q3', identifier: `${100 + 10 * i + n}` },
      legs: aboard,
    })),
  };
};

/** The result of a search for adults: the outbound flights, and the inbound ones. */
export function anAvailability(outbound: FlightForSale[], inbound: FlightForSale[] = []): Availability {
  const flights = [...outbound, ...inbound];
  const journeys = flights.map(journeyOf);
  const priceOf = (fareKey: string, flight: FlightForSale) => (fareKey.startsWith('NO') ? flight.noFlex : flight.branded) ?? 0;
  const chargesOf = (fareAmount: number, { points }: FlightForSale): AvailabilityCharge[] => [
    { type: 'FarePrice', code: '', amount: fareAmount },
    ...(points ? [{ type: 'FarePoints', code: '', amount: points }] : []),
  ];
  return {
    results: [journeys.slice(0, outbound.length), journeys.slice(outbound.length)]
      .filter((journey, i) => !i || journey.length)
      .map((journey) => ({ trips: [{ date: journey[0]?.designator.departure, journeysAvailableByMarket: { journey } }] })),
    faresAvailable: journeys.flatMap(({ fares }, i) =>
      fares.map(({ fareAvailabilityKey }) => {
        const fareAmount = priceOf(fareAvailabilityKey, flights[i]!);
        const passengerFares = [{ passengerType: 'ADT', fareAmount, serviceCharges: chargesOf(fareAmount, flights[i]!) }];
        return { fareInfo: { fareAvailabilityKey, fares: [{ productClass: fareAvailabilityKey.split(' ')[0]!, passengerFares }] } };
      }),
    ),
    bundleOffers: journeys.flatMap(({ journeyKey }, i) =>
      Object.entries(flights[i]!.bundles ?? {}).map(([bundleCode, totalPrice]) => ({
        bundleKey: `${bundleCode} ${journeyKey}`,
        bundleInfo: { bundleCode, bundlePrices: [{ passengerType: 'ADT', totalPrice }] },
      })),
    ),
  };
}
