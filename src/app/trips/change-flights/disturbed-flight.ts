import { SelfServableChoice } from '../../core/model/booking/request-codes';
import { isNoFlexJourney } from '../cancel/flight-selection';
import type { KnownTrip } from '../trip/trip-reader';

/** Whether the airline has cancelled or moved the flight, or offers to move the guests because it is late. */
export const isDisturbed = ({ flags, selfServableInfo }: KnownTrip, index: number) =>
  !!flags.journeyCanceledFlags[index] ||
  !!flags.journeyChangedFlags[index] ||
  (!!flags.journeyDelayedFlags[index] && selfServableInfo.selfServableChoices.includes(SelfServableChoice.FARE_OVERRIDE));

/** Whether travellers can select the flight for a change. With a No Flex fare they can't, unless the airline has disturbed the flight. */
export const isSelectable = (trip: KnownTrip, index: number) =>
  !!trip.flags.journeyAdjustableFlags[index] && (isDisturbed(trip, index) || !isNoFlexJourney(trip.booking.journeys[index]!));
