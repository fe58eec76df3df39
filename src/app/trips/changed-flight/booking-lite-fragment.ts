import type { Fragment } from '../../core/booking/booking-fragments';
import { PASSENGER_FRAGMENT } from '../../core/booking/booking-fragments';
import { FragmentName } from '../../core/model/booking/booking-codes';

const DESIGNATOR = 'designator { arrival departure destination origin }';

/** The parts of a booking that show what has happened to its flights, and which options the traveller has. */
export const BOOKING_LITE_FRAGMENT: Fragment = {
  name: FragmentName.BookingLiteFragement,
  fragment: `
    fragment ${FragmentName.BookingLiteFragement} on Booking {
      addOns { key value { status type summary { total } charges { collection amount } } }
      bookingKey
      recordLocator
      info { status paidStatus bookedDate }
      breakdown { balanceDue pointsBalanceDue totalAmount totalPoints journeyTotals { totalAmount totalDiscount } }
      journeys {
        journeyKey
        ${DESIGNATOR}
        segments {
          international
          isStandby
          ${DESIGNATOR}
          flightReference
          identifier { identifier carrierCode opSuffix }
          segmentKey
          segmentType
          passengerSegment { value { passengerKey liftStatus bundleCode } }
          legs { ${DESIGNATOR} flightReference legKey legInfo { arrivalTimeVariant departureTimeVariant status } }
          fares { productClass passengerFares { passengerType serviceCharges { amount type code } } }
        }
      }
      contacts { value { contactTypeCode customerNumber name { last } } }
      passengers { value { ...${PASSENGER_FRAGMENT.name} } }
    }
    ${PASSENGER_FRAGMENT.fragment}`,
};
