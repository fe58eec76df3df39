const DESIGNATOR = 'designator { arrival departure destination origin }';
const IDENTIFIER = '{ carrierCode identifier opSuffix }';

/** The flights of a route or a flight number, by day. */
export const TRIP_SEARCH_QUERY = `
  query tripInformationSimplev2(
    $beginDate: Date
    $carrierCode: String
    $destination: String
    $endDate: Date
    $endTimeInterval: TimeSpan
    $flightType: OperationsFlightType
    $identifier: String
    $numberOfJourneys: Int
    $startTimeInterval: TimeSpan
    $origin: String
  ) {
    tripInformationSimplev2(
      request: {
        beginDate: $beginDate
        carrierCode: $carrierCode
        destination: $destination
        endDate: $endDate
        endTimeInterval: $endTimeInterval
        flightType: $flightType
        identifier: $identifier
        numberOfJourneys: $numberOfJourneys
        startTimeInterval: $startTimeInterval
        origin: $origin
      }
    ) {
      date
      journeys {
        ${DESIGNATOR}
        tripKey
        segments {
          segmentKey
          segmentType
          isSeatmapViewable
          identifier ${IDENTIFIER}
          externalIdentifier ${IDENTIFIER}
          ${DESIGNATOR}
          legs { legKey ${DESIGNATOR} }
        }
      }
    }
  }`;

/** Terminals and time variants of a flight's legs. */
export const LEG_DETAILS_QUERY = `
  query tripInformationByLegSimplev2(
    $beginDate: Date
    $carrierCode: String
    $destination: String
    $endDate: Date
    $endTimeInterval: TimeSpan
    $identifier: String
    $startTimeInterval: TimeSpan
    $origin: String
  ) {
    tripInformationByLegSimplev2(
      request: {
        beginDate: $beginDate
        carrierCode: $carrierCode
        destination: $destination
        endDate: $endDate
        endTimeInterval: $endTimeInterval
        identifier: $identifier
        startTimeInterval: $startTimeInterval
        origin: $origin
      }
    ) {
      legKey
      legDetails { arrivalTerminal departureTerminal arrivalTimeVariant departureTimeVariant }
    }
  }`;

const STATION_OPERATIONS = '{ station status gate { estimatedGate actualGate } }';

/** The live status of one leg. */
export const LEG_STATUS_QUERY = `
  query tripInformationStatusv2($legKey: String) {
    tripStatusv2: tripInformationStatusv2(legKey: $legKey) {
      tripStatusKey
      operationDetails {
        tailNumber
        status
        equipmentType
        equipmentTypeSuffix
        identifier { identifier carrierCode }
        tripOperationTimes {
          scheduledArrivalTime
          lastModifiedDate
          touchDownTimes { actual estimated }
          onBlockTimes { actual estimated }
          departureTimes { estimated scheduled }
          offBlockTime
          airborneTime
        }
        delays { delayCode delayMinutes }
      }
      originDetails ${STATION_OPERATIONS}
      destinationDetails ${STATION_OPERATIONS}
    }
  }`;
