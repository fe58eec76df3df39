import type { Designator, Entry, Journey, Passenger } from '../../core/model/booking/booking';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import type { BoardingPass, PassName, ShownPasses } from '../saved-passes/boarding-pass';
import { expandedSeats } from './expanded-seats';

/** A pass with what the booking and the live status add to its card. */
export interface BoardingPassInfo {
  pass: BoardingPass;
  gate: string;
  terminal: string;
  gateCloseTime: string;
  recordLocator: string;
  hasCarryOn: boolean;
  hasExpandedSpace: boolean;
  isBookingInternational: boolean;
  intlDocsVerified: boolean;
  /** Won by a bid, beside the guest's own. */
  expandedSeats: string;
  isLapInfant: boolean;
}

/** A flight's passes stand together under the key of its stations. */
export const keyOf = ({ origin, destination }: Designator) => `${origin}${destination}`;

/** What the pass's card shows; null for a flight that the journey doesn't have. */
export function boardingPassInfo(
  pass: BoardingPass,
  { boardingPasses, flightStatusResult, passengers, comments }: ShownPasses,
): { key: string; info: BoardingPassInfo } | null {
  const [flight] = pass.segments;
  const found = flight && findFlight(flight.designator, flightStatusResult.journey);
  if (!found) return null;
  const { segment, leg } = found;
  const isLapInfant = flight.legs[0]?.seat?.designator === 'LAP';
  const guest = findGuest(pass.passenger.name, passengers, isLapInfant);
  // A guest whom the booking calls otherwise has a pass all the same.
  const ssrs = guest && segment.passengerSegment.find(({ value }) => value.passengerKey === guest.passengerKey)?.value.ssrs;
  const has = (code: SsrCode) => !!ssrs?.some(({ ssrCode }) => ssrCode === String(code));
  const info: BoardingPassInfo = {
    pass,
    gate: flight.gate ?? '',
    terminal: leg?.legInfo?.departureTerminal ?? '',
    gateCloseTime: flight.gateCloseTime ?? '',
    recordLocator: boardingPasses.recordLocator ?? '',
    hasCarryOn: has(SsrCode.CarryOn),
    hasExpandedSpace: has(SsrCode.ExpandedSpace),
    isBookingInternational: !!flight.international,
    intlDocsVerified: !!pass.intlDocsVerified,
    expandedSeats: expandedSeats(flight, comments),
    isLapInfant,
  };
  return { key: keyOf(segment.designator), info };
}

/** Passes come for a whole flight, or for each part of one that stops on the way. */
function findFlight(wanted: Designator, { segments }: Journey) {
  const key = keyOf(wanted);
  const whole = segments.find(({ designator }) => keyOf(designator) === key);
  if (whole) return { segment: whole, leg: whole.legs[0] };
  for (const segment of segments) {
    const leg = segment.legs.find(({ designator }) => keyOf(designator) === key);
    if (leg) return { segment, leg };
  }
  return null;
}

export const isNamed = (name: PassName | null | undefined, wanted: PassName | null | undefined) =>
  !!name && !!wanted && name.first === wanted.first && name.last === wanted.last;

/** A lap infant has what belongs to whoever carries it. */
function findGuest(name: PassName | null | undefined, passengers: readonly Entry<Passenger>[], isLapInfant: boolean) {
  const guests = passengers.map(({ value }) => value);
  if (!isLapInfant) return guests.find((guest) => isNamed(guest.name, name));
  return guests.find(({ infant }) => isNamed(infant?.name, name)) ?? guests.find(({ infant }) => infant);
}
