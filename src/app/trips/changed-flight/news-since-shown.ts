import { newsOf } from '../../core/booking/news-of';
import type { ChangedFlightInfo } from '../../core/booking/self-service/changed-flight-info';
import type { Booking } from '../../core/model/booking/booking';

/** What has become of the flights since the traveller was asked about them; empty if the question still stands. */
export const newsSinceShown = ({ relevantFlightStatusResults }: ChangedFlightInfo, now: Booking) =>
  newsOf({ journeys: relevantFlightStatusResults.map(({ journey }) => journey) }, now);
