import type { Service, Wire } from '../kernel/call';
import { bundlePrice, bundleServices, bundlesFor } from '../world/bundles';
import { openSeatsOn } from '../world/cabins';
import { fareKey, termsFor } from '../world/fare-keys';
import type { FareClass, Terms } from '../world/fares';
import { fareCharges, seatsAtThisPrice } from '../world/fares';
import { journeysOnSale } from '../world/offers';
import type { Journey, Segment } from '../world/schedule';
import { unapprovedRoute } from '../world/special-cases';
import { infantTaxesOf } from '../world/taxes';
import type { Leg } from '../world/timetable';
import { amountOf, crossesBorder, designator, dollars, identifier, seatMapReference, utcTimes } from './flight-forms';

const fareClasses: readonly FareClass[] = ['NO', 'EZ'];

const LAP_INFANTS = 6;

const isUnapproved = ({ from, to }: Leg) =>
  [from, to].every((station) => (unapprovedRoute.stations as readonly string[]).includes(station));

const legForm = (leg: Leg, segment: Segment) => {
  const open = openSeatsOn(leg);
  const { type, suffix } = leg.flight.aircraft;
  const stations = designator(leg);
  return {
    designator: stations,
    flightReference: segment.reference,
    legInfo: {
      departureTime: stations.departure,
      arrivalTime: stations.arrival,
      ...utcTimes(leg),
      equipmentType: type,
      equipmentTypeSuffix: suffix,
      operatingCarrier: null,
      status: 'Normal',
      subjectToGovtApproval: isUnapproved(leg),
    },
    legKey: leg.key,
    seatmapReference: seatMapReference(leg),
    ssrs: [
      { ssrNestCode: 'INFT', available: LAP_INFANTS },
      { ssrNestCode: 'PECO', available: open.legroom },
      ...(type === '223' ? [{ ssrNestCode: 'FRST', available: open.first }] : []),
    ],
  };
};

const segmentForm = (segment: Segment) => ({
  international: crossesBorder(segment),
  designator: designator(segment),
  identifier: identifier(segment),
  legs: segment.legs.map((leg) => legForm(leg, segment)),
  segmentKey: segment.key,
  segmentType: 'Normal',
});

const bundleKey = (code: string, price: number) => `${code}-${price}`;

/** The bundles that a journey offers, with their prices in cents. */
const bundlesOf = (journey: Journey, terms: Terms) =>
  bundlesFor(journey).map((code) => ({ code, price: bundlePrice(journey, code, terms.inPoints) }));

const journeyForm = (journey: Journey, terms: Terms) => ({
  designator: designator(journey),
  fares: fareClasses.map((fareClass) => ({
    fareAvailabilityKey: fareKey(journey, fareClass, terms),
    details: [
      {
        availableCount: seatsAtThisPrice(journey, fareClass),
        bundleReferences: fareClass === 'EZ' ? bundlesOf(journey, terms).map(({ code, price }) => bundleKey(code, price)) : [],
        reference: fareClass,
        status: 'Default',
      },
    ],
  })),
  journeyKey: journey.key,
  segments: journey.segments.map(segmentForm),
  stops: journey.segments.reduce((stops, { legs }) => stops + legs.length, -1),
});

function faresOf(journey: Journey, terms: Terms, guestTypes: string[]) {
  return fareClasses.map((fareClass) => ({
    fareKey: fareKey(journey, fareClass, terms),
    fareInfo: {
      fareAvailabilityKey: fareKey(journey, fareClass, terms),
      fares: fareCharges(journey, fareClass, terms).map((charges, i) => ({
        classOfService: fareClass === 'NO' ? 'N' : 'Y',
        fareApplicationType: i === 0 ? 'Governing' : 'NonGoverning',
        fareBasisCode: `${fareClass}WEB`,
        fareStatus: 'Default',
        passengerFares: guestTypes.map((passengerType) => ({
          passengerType,
          fareAmount: dollars(charges.reduce((sum, { type, amount }) => (type === 'FarePoints' ? sum : sum + amount), 0)),
          serviceCharges: charges.map((charge) => ({
            amount: amountOf(charge),
            code: charge.code,
            currencyCode: 'USD',
            detail: null,
            type: charge.type,
          })),
        })),
        productClass: fareClass,
        reference: fareClass,
      })),
    },
  }));
}

function bundleOffers(journeys: Journey[], terms: Terms, guestTypes: string[]) {
  const offers = new Map(journeys.flatMap((each) => bundlesOf(each, terms)).map((offer) => [bundleKey(offer.code, offer.price), offer]));
  return [...offers].map(([key, { code, price }]) => ({
    bundleKey: key,
    bundleInfo: {
      bundleCode: code,
      bundlePrices: guestTypes.map((passengerType) => ({
        bundleSsrPrices: bundleServices[code].map((ssrCode) => ({ ssrCode })),
        passengerType,
        totalPrice: dollars(price),
      })),
    },
  }));
}

/** What a lap infant costs in each direction. One journey is enough, because all journeys between two stations cross the same border. */
const infantTaxes = (directions: Journey[][]) =>
  directions.map(([journey]) => ({
    basePrice: 0,
    passengerType: 'ADT',
    programLevel: null,
    taxTotal: dollars((journey?.segments ?? []).flatMap(infantTaxesOf).reduce((sum, { amount }) => sum + amount, 0)),
  }));

function simpleAvailability({ searchCriteria: search }: Wire) {
  const { origin, destination, beginDate, endDate } = search as Record<string, string>;
  const terms = termsFor(search.filters?.loyalty, search.isCardholder);
  const types = (search.passengers?.types ?? []) as { type: string; count: number }[];
  const guestTypes = types.filter(({ count }) => Number(count) > 0).map(({ type }) => type);
  if (!guestTypes.length) guestTypes.push('ADT');
  const dates = [beginDate!, ...(endDate ? [endDate] : [])].map((date) => date.slice(0, 10));
  const directions = dates.map((date, i) => journeysOnSale(i ? destination! : origin!, i ? origin! : destination!, date));
  const journeys = directions.flat();
  return {
    availability: {
      bundleOffers: bundleOffers(journeys, terms, guestTypes),
      currencyCode: 'USD',
      includeTaxesAndFees: true,
      faresAvailable: journeys.flatMap((journey) => faresOf(journey, terms, guestTypes)),
      includedSsrs: [{ ssrCode: 'INFT', priceVariations: infantTaxes(directions), reference: null }],
      results: directions.map((found, i) => ({
        trips: [{ date: `${dates[i]}T00:00:00`, journeysAvailableByMarket: { journey: found.map((each) => journeyForm(each, terms)) } }],
      })),
    },
    errorCode: null,
    errorMessage: null,
  };
}

/** Searches for flights, with their fares and bundles and the taxes of lap infants. */
export const availability: Service = {
  path: 'gateway/availability',
  operations: { simpleAvailability: { simpleAvailability } },
};
