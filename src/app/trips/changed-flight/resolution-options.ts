import type { ChangedFlightInfo } from '../../core/booking/self-service/changed-flight-info';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import { SelfServableChoice } from '../../core/model/booking/request-codes';
import { lostFlightText } from '../../core/model/flights/lost-flight';

const { REFUND, CREDIT, FARE_OVERRIDE, ACKNOWLEDGE } = SelfServableChoice;

/** The traveller's choice, with which the dialog closes. */
export type ChangedFlightResult = 'refundOptions' | 'credit' | 'acknowledgeChanges' | 'partiallyFlown';

/** One of the options after the airline has changed a flight. */
export interface ResolutionOption {
  /** For "changeFlight", the dialog itself opens the pages on which another flight is chosen. */
  result: ChangedFlightResult | 'changeFlight';
  label: string;
  details: string;
  button: string;
  isPrimary: boolean;
}

/** All possible choices for each reason, in the order in which they are listed. */
const CANDIDATES: Readonly<Record<SelfServableReason, readonly SelfServableChoice[]>> = {
  [SelfServableReason.ScheduleChangedCanceled]: [REFUND],
  [SelfServableReason.Iroped]: [REFUND, FARE_OVERRIDE],
  [SelfServableReason.ScheduleChanged]: [REFUND, CREDIT, FARE_OVERRIDE, ACKNOWLEDGE],
  [SelfServableReason.Delayed]: [REFUND, CREDIT, FARE_OVERRIDE, ACKNOWLEDGE],
};

const TITLES: Readonly<Record<SelfServableReason, string>> = {
  [SelfServableReason.ScheduleChangedCanceled]: 'Canceled Flight',
  [SelfServableReason.Iroped]: 'Canceled Flight',
  [SelfServableReason.ScheduleChanged]: 'Schedule Changed Flight',
  [SelfServableReason.Delayed]: 'Delayed Flight',
};

const isPlural = ({ relevantFlightStatusResults }: ChangedFlightInfo) => relevantFlightStatusResults.length > 1;

export const titleWordOf = (info: ChangedFlightInfo) =>
  (info.selfServableReason ? TITLES[info.selfServableReason] : 'Flight') + (isPlural(info) ? 's' : '');

/** What has happened to a trip that has already begun. Empty if the guests can travel on as booked. */
export function interruptionOf({ relevantFlightStatusResults: results }: ChangedFlightInfo) {
  if (results.some(({ journey }) => lostFlightText(journey, null))) return 'A portion of your trip has been canceled.';
  return results.map((result) => lostFlightText(result.journey, result)).find(Boolean) ?? '';
}

/**
 * The choices that the airline offers. If there is a refund, a credit isn't offered. Guests who can't travel as booked aren't asked to
 * accept that, because they would lose the other choices.
 */
export function getOrderedOptions(info: ChangedFlightInfo): ResolutionOption[] {
  const { selfServableReason, selfServableChoices: choices, relevantFlightStatusResults: results } = info;
  const isLost = choices.length > 1 && results.some((result) => lostFlightText(result.journey, result));
  const isOffered = (choice: SelfServableChoice) =>
    choices.includes(choice) && !(choice === CREDIT && choices.includes(REFUND)) && !(choice === ACKNOWLEDGE && isLost);
  return (selfServableReason ? CANDIDATES[selfServableReason] : []).filter(isOffered).map((choice) => describe(choice, isPlural(info)));
}

function describe(choice: SelfServableChoice, isSeveral: boolean): ResolutionOption {
  const [flights, dates] = isSeveral ? ['flights', 'dates'] : ['flight', 'date'];
  switch (choice) {
    case REFUND:
      return {
        result: 'refundOptions',
        label: `Refund your ${flights}.`,
        details:
          'If you choose not to travel, you can select to receive a full refund to your original form of payment. Please note that refunds may take 7-10 business days to process.',
        button: `Refund my ${flights}`,
        isPrimary: true,
      };
    case CREDIT:
      return {
        result: 'credit',
        label: 'Receive a credit.',
        details:
          "If you'd prefer not to travel, you can receive a Flight Credit. Your credit will immediately be available in your Tavro Rewards Account.",
        button: `Credit my ${flights}`,
        isPrimary: true,
      };
    case FARE_OVERRIDE:
      return {
        result: 'changeFlight',
        label: `Move your ${flights}.`,
        details: `You can select to move your ${flights} to another available time within two weeks (14 days) of your current flight ${dates} for no additional charge.`,
        button: `Change my ${flights}`,
        isPrimary: false,
      };
    default:
      return {
        result: 'acknowledgeChanges',
        label: 'Acknowledge flight changes.',
        details: `If the changes to your ${flights} still fit your travel plans, and you won't need to explore other options, click "acknowledge" to close this notification.`,
        button: 'Acknowledge',
        isPrimary: false,
      };
  }
}
