import { FragmentName } from '../model/booking/booking-codes';

/** A GraphQL fragment. Its text includes the fragments that it uses. */
export interface Fragment {
  name: string;
  fragment: string;
}

export const ORDER_FRAGMENT: Fragment = {
  name: FragmentName.OrderFragment,
  fragment: `
    fragment ${FragmentName.OrderFragment} on Order {
      orderKey
      active
      details { code description }
      address { lineOne lineTwo lineThree countryCode provinceState city postalCode }
      phoneNumbers { number }
      locations { description code utcOffset usageDate }
      criteria { supplierCode vendorCode currencyCode }
      customer { name { first middle last } homePhone dateOfBirth emailAddress }
      thumbnailFileName
      productDescription
      description
      terms { description terms }
      participants { value { name { first middle last } dateOfBirth emailAddress } }
    }`,
};

export const ADDONS_FRAGMENT: Fragment = {
  name: FragmentName.AddOnsFragment,
  fragment: `
    fragment ${FragmentName.AddOnsFragment} on AddOn {
      addOnKey
      type
      status
      cultureCode
      paymentRequired
      reference
      isHistorical
      summary {
        total held charged supplierCode beginDate beginLocation endDate endLocation
        externalReference description externalConfirmationNumber
      }
      order { ...${ORDER_FRAGMENT.name} }
      created { date }
      charges { type code ticketCode collection currencyCode amount details }
    }
    ${ORDER_FRAGMENT.fragment}`,
};

const TRAVEL_DOCUMENTS = `
  travelDocuments {
    documentTypeCode issuedByCode birthCountry name { first middle last } nationality
    expirationDate number issuedDate gender dateOfBirth passengerTravelDocumentKey
  }`;

export const PASSENGER_FRAGMENT: Fragment = {
  name: FragmentName.PassengerFragment,
  fragment: `
    fragment ${FragmentName.PassengerFragment} on Passenger {
      passengerKey
      customerNumber
      passengerTypeCode
      name { first middle last }
      info { gender dateOfBirth nationality residentCountry }
      addresses {
        status companyName phone stationCode emailAddress cultureCode lineOne lineTwo lineThree
        countryCode provinceState city postalCode passengerAddressKey
      }
      bags { baggageKey osTag type stationCode taggedToStation nonStandard }
      fees { createdDate flightReference ssrCode code type serviceCharges { amount type code detail } }
      infant {
        dateOfBirth gender nationality residentCountry name { first last }
        fees { code flightReference passengerFeeKey serviceCharges { amount type code detail } }
        ${TRAVEL_DOCUMENTS}
      }
      ${TRAVEL_DOCUMENTS}
      program { code levelCode number }
    }`,
};

const DESIGNATOR = 'designator { origin destination departure arrival }';

const journeys = (more: { segment?: string; leg?: string }) => `
  journeys {
    journeyKey
    stops
    ${DESIGNATOR}
    segments {
      segmentKey
      flightReference
      identifier { identifier carrierCode opSuffix }
      ${DESIGNATOR}
      international
      isStandby
      isSeatmapViewable
      status
      ${more.segment ?? ''}
      fares { productClass passengerFares { passengerType serviceCharges { amount type code detail } } }
      passengerSegment {
        value {
          passengerKey
          liftStatus
          bundleCode
          ssrs { ssrCode ssrKey count note market { departureDate origin destination } }
          seats { unitKey unitDesignator departureStation arrivalStation seatInformation { propertyList { key value } } }
          bags { baggageKey passengerKey departureStation arrivalStation osTag status }
        }
      }
      legs {
        legKey
        flightReference
        ${more.leg ?? ''}
        ${DESIGNATOR}
        legInfo {
          departureTimeUtc arrivalTimeUtc departureTerminal arrivalTerminal departureTimeVariant arrivalTimeVariant
          equipmentType status operatingCarrier
        }
        operationsInfo { arrivalStatus departureStatus }
      }
    }
  }`;

const breakdown = (more = '') => `
  breakdown {
    balanceDue
    totalAmount
    pointsBalanceDue
    totalPoints
    journeyTotals { totalAmount totalPoints totalTax totalDiscount }
    passengerTotals {
      seats { total charges { code amount type } }
      specialServices { total charges { code amount detail } }
      infant { taxes charges { code amount type detail } }
      ${more}
    }
  }`;

const payments = (more = '') => `
  payments {
    paymentKey code accountId amounts { amount currencyCode } authorizationStatus createdDate
    details { parentPaymentId accountNumber } reference ${more}
  }`;

const QUEUES = 'queues { code subCode name queueId passengerId watchListId note type action mode flightReference }';

/** The session's booking, as pages show and change it. */
export const GENERIC_BOOKING_FRAGMENT: Fragment = {
  name: FragmentName.GenericBookingFragment,
  fragment: `
    fragment ${FragmentName.GenericBookingFragment} on Booking {
      bookingKey
      recordLocator
      systemCode
      info { status paidStatus bookedDate }
      typeOfSale { promotionCode }
      sales { source { organizationCode } }
      hold { expiration }
      addOns { value { ...${ADDONS_FRAGMENT.name} } }
      ${journeys({ leg: 'seatmapReference' })}
      passengers { value { ...${PASSENGER_FRAGMENT.name} } }
      ${breakdown()}
      ${payments()}
      contacts { value { contactTypeCode customerNumber name { first last } emailAddress } }
      ${QUEUES}
      comments { type text createdDate pointOfSale { agentCode domainCode locationCode organizationCode } commentKey }
      orders { bookingOrderKey orderId collect thirdPartyCharge thirdPartyHold total status }
    }
    ${PASSENGER_FRAGMENT.fragment}
    ${ADDONS_FRAGMENT.fragment}`,
};

/** A committed booking, as lists of trips show it. */
export const BOOKING_WITH_ADDONS_FRAGMENT: Fragment = {
  name: FragmentName.BookingWithAddonsFragment,
  fragment: `
    fragment ${FragmentName.BookingWithAddonsFragment} on Booking {
      bookingKey
      recordLocator
      systemCode
      info { status paidStatus bookedDate channelType }
      typeOfSale { promotionCode }
      hold { expiration }
      addOns { key value { ...${ADDONS_FRAGMENT.name} } }
      ${journeys({ segment: 'segmentType' })}
      passengers { value { ...${PASSENGER_FRAGMENT.name} } }
      ${breakdown('spoilage { total charges { code amount } }')}
      ${payments('status')}
      contacts { value { contactTypeCode customerNumber name { first last } } }
      ${QUEUES}
      comments { text }
    }
    ${PASSENGER_FRAGMENT.fragment}
    ${ADDONS_FRAGMENT.fragment}`,
};
