// Queries and mutations of the gateway's booking service for flights that the airline has changed, delayed or cancelled.

const OUTCOME = 'errorCode errorMessage';

export const UNRESOLVED_SELF_SERVABLES = {
  operationName: 'unresolvedSelfServables',
  query: `
    query unresolvedSelfServables {
      unresolvedFlights {
        iropedFlights { bookingKey departureDate destination flightNumber options origin recordLocator resolution resolver }
        delayedFlights {
          bookingKey destination estimatedDeparture flightNumber options origin recordLocator resolution resolver scheduledDeparture
        }
        scheduleChangedFlights {
          recordLocator bookingKey origin destination flightNumber originalDepartureDate originalArrivalDate newFlightNumber
          oldDepartureDate oldArrivalDate oldFlightNumber oldCarrierCode oldOpSuffix flightReference options
        }
        scheduleChangedCanceledFlights { recordLocator bookingKey flightReference options resolver resolution }
        ${OUTCOME}
      }
    }`,
};

export const RESOLVE_SCHEDULE_CHANGE = {
  operationName: 'resolveScheduleChanges',
  query: `
    mutation resolveScheduleChange($input: ResolveScheduleChangeInput!) { resolveScheduleChange(input: $input) { ${OUTCOME} } }`,
};

export const RESOLVE_DELAYED_FLIGHT = {
  operationName: 'selfResolveDelayedFlight',
  query: `
    mutation selfResolveDelayedFlight($input: SelfResolveDelayedFlightInput!) {
      selfResolveDelayedFlight(input: $input) { ${OUTCOME} }
    }`,
};

export const RESOLVE_IROPED_FLIGHT = {
  operationName: 'selfResolveIropedFlight',
  query: `
    mutation selfResolveIropedFlight($input: SelfResolveIropedFlightInput!) {
      selfResolveIropedFlight(input: $input) { ${OUTCOME} }
    }`,
};

export const RESOLVE_SCHEDULE_CHANGED_CANCELED_FLIGHT = {
  operationName: 'selfResolveScheduleChangedCanceledFlight',
  query: `
    mutation selfResolveScheduleChangedCanceledFlight($input: SelfResolveScheduleChangedCanceledFlightInput!) {
      selfResolveScheduleChangedCanceledFlight(input: $input) { ${OUTCOME} }
    }`,
};

export const RESOLVE_PARTIALLY_FLOWN = {
  operationName: 'resolvePartiallyFlown',
  query: `
    mutation resolvePartiallyFlown($input: ResolvePartiallyFlownInput!) { resolvePartiallyFlown(input: $input) { ${OUTCOME} } }`,
};
