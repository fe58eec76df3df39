import { refusalOfGuests } from '../../../../core/guests/young-travelers';
import type { Booking, Passenger } from '../../../../core/model/booking/booking';
import { getBundleName, redeemedUpgradesOf } from '../../../../core/model/booking/booking-predicates';
import { flightCreditHelp } from '../../../../core/model/booking/flight-credit-help';
import { nameOf } from '../../../../core/model/booking/guest-name';
import { SsrCode } from '../../../../core/model/booking/ssr-codes';
import { addAmounts, subtractAmounts } from '../../../../core/model/money/amounts';
import { dollarsInPoints } from '../../../../core/model/money/reward-multipliers';
import type { DateLike } from '../../../../core/model/time/calendar-day';
import { dayOf } from '../../../../core/model/time/calendar-day';
import { getSsrs } from '../../../../core/requests/booked-ssrs';
import { HOTEL_SUPPORT_PHONE } from '../../../../travel-commerce/hotels/support-phones';
import { escapeHtml } from '../../../../ui/modal/escape-html';
import { isPointsAsMoney } from '../../../reimburse/reimburse-totals';
import { worthOf } from '../../../reimburse/reimburse-words';
import type { LoadedTrip } from '../../../trip/trip-service';
import type { removedPrices } from './removed-prices';

type Trip = Pick<LoadedTrip, 'booking' | 'activeCarOnBooking' | 'hotelBooking'>;

/** What comes back for a guest, or an empty text if nothing does. Points that were used as money come back first, as points. */
export function returnedPrice({ payments }: Booking, removed: ReturnType<typeof removedPrices>): string {
  const price = subtractAmounts(addAmounts(removed.baseFareAmount, removed.taxesAndFeesAmount, removed.addOns), removed.notPaidYet);
  const usedAsMoney = addAmounts(...(payments ?? []).filter(isPointsAsMoney).map(({ amounts }) => amounts?.amount ?? 0));
  const inPoints = Math.min(usedAsMoney, price);
  const points = removed.baseFarePointAmount + dollarsInPoints(inPoints);
  return price || points ? worthOf(points, subtractAmounts(price, inPoints)) : '';
}

/** Asks whether to remove the guest, and says what goes along, what stays behind and what comes back. The text is HTML. */
export function removalQuestion(trip: Trip, guest: Passenger, price: string): string {
  const name = escapeHtml(nameOf(guest)) || 'this Guest';
  const along = goesAlong(trip, guest);
  const refund = `The price of ${price} comes back as a refund or Flight Credit, depending on our Cancellation and Refund policy. ${flightCreditHelp(trip.booking)}`;
  return [
    `Are you sure you'd like to permanently remove ${name} from all flights on the reservation?`,
    leftAlone(trip, guest, name),
    along && `This also removes ${along}.`,
    ...lostUpgrades(trip, guest),
    ...staysBehind(trip, guest),
    price && refund.trimEnd(),
  ]
    .filter(Boolean)
    .join('<br><br>');
}

/** The airline removes an adult even if no booking would allow the others to fly alone. */
function leftAlone({ booking }: Trip, { passengerKey }: Passenger, name: string): string {
  const passengers = booking.passengers.filter(({ value }) => value.passengerKey !== passengerKey);
  const refusal = refusalOfGuests({ ...booking, passengers });
  const others = new Intl.ListFormat('en-US').format(passengers.map(({ value }) => escapeHtml(nameOf(value))));
  return refusal && `Without ${name}, ${others} may no longer fly as booked: ${refusal}.`;
}

function goesAlong({ booking }: Trip, { passengerKey, infant }: Passenger): string {
  const hasPet = getSsrs(booking, { passengerKeys: [passengerKey], ssrCodes: [SsrCode.PetInCabin] }).length > 0;
  return [infant && `the lap infant ${escapeHtml(nameOf(infant))}`.trimEnd(), hasPet && 'the pet in the cabin']
    .filter(Boolean)
    .join(' and ');
}

/** Upgrades are single-use. */
const lostUpgrades = ({ booking }: Trip, guest: Passenger): string[] =>
  booking.journeys.flatMap(({ journeyKey, designator }) =>
    redeemedUpgradesOf(booking, journeyKey)
      .filter(({ passengerKey }) => passengerKey === guest.passengerKey)
      .map(({ bundleCode }) => {
        const flight = `the flight to ${escapeHtml(designator.destination)}`;
        return `The bundle upgrade to ${getBundleName(bundleCode)} on ${flight} doesn't come back.`;
      }),
  );

/** The partners don't hear of the removal, and hand over a car or a room only to the person who has booked it. */
function staysBehind({ booking, activeCarOnBooking, hotelBooking }: Trip, guest: Passenger): string[] {
  const guests = booking.passengers.map(({ value }) => value);
  /** A corrected name doesn't make somebody another person. */
  const isGuests = (name: string, birthday?: DateLike) => {
    const named = guests.find((each) => nameOf(each).toLowerCase() === name.toLowerCase());
    return (named ?? guests.find(({ info }) => dayOf(info?.dateOfBirth) === dayOf(birthday)))?.passengerKey === guest.passengerKey;
  };
  const driver = activeCarOnBooking?.order?.participants?.[0]?.value;
  const { given_name: first, family_name: last } = hotelBooking?.itinerary?.rooms?.[0] ?? {};
  const [driverName, roomName] = [nameOf(driver ?? {}), nameOf({ name: { first, last } })];
  const phone = `<span class="whitespace-nowrap">${HOTEL_SUPPORT_PHONE}</span>`;
  return [
    driverName && isGuests(driverName, driver?.dateOfBirth)
      ? `The rental car stays booked in ${escapeHtml(driverName)}'s name. You can cancel it in My Trips.`
      : '',
    roomName && isGuests(roomName)
      ? `The hotel room stays booked in ${escapeHtml(roomName)}'s name. To change or cancel it, call ${phone}.`
      : '',
  ];
}
