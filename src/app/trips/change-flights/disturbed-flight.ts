import { SelfServableChoice } from '../../core/model/booking/request-codes';
import type { KnownTrip } from '../trip/trip-reader';

/** Whether the airline has cancelled or moved the flight, or offers to move the guests because it is late. */
export const isDisturbed = ({ flags, selfServableInfo }: KnownTrip, index: number) =>
  !!flags.journeyCanceledFlags[index] ||
  !!flags.journeyChangedFlags[index] ||
  (!!flags.journeyDelayedFlags[index] && selfServableInfo.selfServableChoices.includes(SelfServableChoice.FARE_OVERRIDE));
