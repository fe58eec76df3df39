// Documents for the gateway's availability service.

const DESIGNATOR = 'designator { arrival departure destination origin }';

/**
 * Prices and flights come in separate branches: an entry in `faresAvailable` holds the amounts,
 * while a journey's `fares` hold only availability and a `fareAvailabilityKey`. That key is
 * selected on both sides because it joins them, so dropping either one leaves journeys without a
 * price. DESIGNATOR is inserted at journey, segment and leg level, so a field added to it appears
 * at all three. Only `searchCriteria` is required; the other variables may be left out.
 */
export const SIMPLE_AVAILABILITY = {
  operationName: 'simpleAvailability',
  query: `
    query SimpleAvailability(
      $searchCriteria: SimpleAvailabilityRequest!
      $dotrezToken: String
      $passengerKeys: [String!]
      $useEss: Boolean
    ) {
      simpleAvailability(searchCriteria: $searchCriteria, dotrezToken: $dotrezToken, passengerKeys: $passengerKeys, useEss: $useEss) {
        availability {
          bundleOffers {
            bundleInfo { bundleCode bundlePrices { bundleSsrPrices { ssrCode } passengerType totalPrice } }
            bundleKey
          }
          currencyCode
          includeTaxesAndFees
          faresAvailable {
            fareInfo {
              fareAvailabilityKey
              fares {
                classOfService
                fareApplicationType
                fareBasisCode
                fareStatus
                passengerFares { fareAmount passengerType serviceCharges { amount currencyCode detail type code } }
                productClass
                reference
              }
            }
            fareKey
          }
          includedSsrs { ssrCode priceVariations { basePrice passengerType programLevel taxTotal } reference }
          results {
            trips {
              date
              journeysAvailableByMarket {
                journey {
                  ${DESIGNATOR}
                  fares { details { availableCount bundleReferences reference status } fareAvailabilityKey }
                  journeyKey
                  segments {
                    international
                    ${DESIGNATOR}
                    identifier { carrierCode identifier }
                    legs {
                      ${DESIGNATOR}
                      flightReference
                      legInfo {
                        arrivalTime
                        arrivalTimeUtc
                        departureTime
                        departureTimeUtc
                        equipmentType
                        equipmentTypeSuffix
                        operatingCarrier
                        status
                        subjectToGovtApproval
                      }
                      legKey
                      seatmapReference
                      ssrs { available ssrNestCode }
                    }
                    segmentKey
                    segmentType
                  }
                  stops
                }
              }
            }
          }
        }
        errorCode
        errorMessage
      }
    }`,
};

/**
 * Carries its own braces, so it can directly follow a field name. A field added here is requested
 * for ADC, ADT and CHD alike.
 */
const GUEST_FARE = '{ discountCode fareAmount farePointAmount taxesAndFeesAmount type }';

/**
 * Has no outer braces, unlike GUEST_FARE, so it has to stand inside a selection. The full and the
 * short lowfare document share it, which keeps the lowest amount, the route and the date readable
 * in the same way from both.
 */
const LOWEST_FARES = 'lowestFareAmount { fareAmount farePointAmount taxesAndFeesAmount } destination origin departureDate';
/**
 * Used by LOWFARE and by LOWFARE_SOONEST_DATE, so their markets have the same shape. Guest types
 * are field names here, not values in a list as in SIMPLE_AVAILABILITY, so one more type needs one
 * more field. The template is filled in while the module loads, so the constants it uses must be
 * declared above it.
 */
const LOW_FARE_MARKETS = `
  lowFareDateMarkets {
    ${LOWEST_FARES}
    lowFares {
      arrivalTime
      availableCount
      bookingClasses
      departureTime
      legs { arrivalTime carrierCode departureTime destination equipmentType flightNumber operatingCarrier origin }
      passengers { ADC ${GUEST_FARE} ADT ${GUEST_FARE} CHD ${GUEST_FARE} }
      productClass
      referenceFareKey
    }
  }`;

/**
 * Builds both lowfare documents, which differ only in what they select, so the same variables fit
 * either. Both also carry the same `operationName`, so that name alone doesn't tell which one was
 * sent. `markets` is pasted into the query as text and must be a valid selection beside
 * `errorCode`; search values belong in the variables.
 */
const lowfare = (markets: string) => ({
  operationName: 'lowfare',
  query: `
    query Lowfare(
      $bypassCache: Boolean
      $getAllDetails: Boolean
      $includeTaxesAndFees: Boolean
      $passengers: AvailabilityPassengers!
      $filters: AvailabilityFilter
      $codes: AvailabilityCodes
      $criteria: [AvailabilityCriteria!]!
      $dotrezToken: String
      $useEss: Boolean
    ) {
      lowfare(
        bypassCache: $bypassCache
        getAllDetails: $getAllDetails
        includeTaxesAndFees: $includeTaxesAndFees
        passengers: $passengers
        filters: $filters
        codes: $codes
        criteria: $criteria
        dotrezToken: $dotrezToken
        useEss: $useEss
      ) {
        errorCode
        errorMessage
        currencyCode
        includedTaxesAndFees
        ${markets}
      }
    }`,
});
/**
 * The full form, which adds `lowFares` to each market: times, legs, booking classes and an amount
 * for each guest type.
 */
export const LOWFARE = lowfare(LOW_FARE_MARKETS);
/** Without the flights, which are most of the answer. */
export const LOWFARE_PRICES = lowfare(`lowFareDateMarkets { ${LOWEST_FARES} }`);

/** This answer has no error fields. */
export const LOWFARE_SOONEST_DATE = {
  operationName: 'lowfareSoonestDate',
  query: `
    query LowfareSoonestDate(
      $bypassCache: Boolean
      $getAllDetails: Boolean
      $includeTaxesAndFees: Boolean
      $passengers: AvailabilityPassengers!
      $filters: AvailabilityFilter
      $codes: AvailabilityCodes
      $journeys: [LowfareSearchJourney!]!
      $useEss: Boolean
    ) {
      lowfareSoonestDate(
        bypassCache: $bypassCache
        getAllDetails: $getAllDetails
        includeTaxesAndFees: $includeTaxesAndFees
        passengers: $passengers
        filters: $filters
        codes: $codes
        journeys: $journeys
        useEss: $useEss
      ) {
        currencyCode
        includedTaxesAndFees
        ${LOW_FARE_MARKETS}
      }
    }`,
};

/**
 * Takes a single route and a range of dates instead of a criteria list, and has no variable for
 * passengers, so the prices can't depend on who travels. The days come as a flat `lowFares` list,
 * not inside markets as in LOWFARE, so code that reads one answer can't read the other.
 * `noFlights` and `soldOut` are separate fields, which lets a screen say why a day can't be
 * booked.
 */
export const LOWFARE_ESTIMATE = {
  operationName: 'lowfareEstimate',
  query: `
    query LowfareEstimate(
      $destinationStationCode: String!
      $originStationCode: String!
      $beginDate: ISO8601DateTime!
      $endDate: ISO8601DateTime!
      $pointsRequest: Boolean
      $dotrezToken: String
      $useEss: Boolean
    ) {
      lowfareEstimate(
        destinationStationCode: $destinationStationCode
        originStationCode: $originStationCode
        beginDate: $beginDate
        endDate: $endDate
        pointsRequest: $pointsRequest
        dotrezToken: $dotrezToken
        useEss: $useEss
      ) {
        lowFares { date price pointsPrice taxesAndFees available noFlights soldOut referenceFareKeys }
        errorCode
        errorMessage
      }
    }`,
};

/**
 * The amounts appear twice: added up for each journey in `breakdown.journeyTotals`, and split by
 * segment, fare and passenger type in `journeys`. `journeyKey` is selected in both so that they
 * can be matched. Infants are counted in their own variable, outside `passengers`. No session
 * token is among the variables, unlike in the availability search. The result is under
 * `bookingQuote`, though `operationName` is `quote`.
 */
export const BOOKING_QUOTE = {
  operationName: 'quote',
  query: `
    query BookingQuote($journeys: [QuoteRequestJourney!]!, $passengers: AvailabilityPassengers!, $infantCount: Int) {
      bookingQuote(journeys: $journeys, passengers: $passengers, infantCount: $infantCount) {
        errorCode
        errorMessage
        quote {
          breakdown { journeyTotals { journeyKey totalAmount totalDiscount totalPoints totalTax } totalAmount totalPoints }
          journeys {
            journeyKey
            segments {
              fares {
                fareKey
                passengerFares {
                  discountedFare
                  fareAmount
                  fareDiscountCode
                  loyaltyPoints
                  multiplier
                  passengerDiscountCode
                  passengerType
                  publishedFare
                  revenueFare
                  serviceCharges { amount code collectType currencyCode detail foreignAmount foreignCurrencyCode ticketCode type }
                }
                productClass
              }
              segmentKey
            }
          }
        }
      }
    }`,
};
