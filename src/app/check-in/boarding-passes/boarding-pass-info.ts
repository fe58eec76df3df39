import type { Designator, Entry, Journey, Passenger } from '../../core/model/booking/booking';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import type { BoardingPass, PassName, ShownPasses } from '../saved-passes/boarding-pass';
import { expandedSeats } from './expanded-seats';

/** A boarding pass, with the details from the booking and the live status that its card shows. */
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
  /** The seats that the guest won in a bid, in addition to their own. */
  expandedSeats: string;
  isLapInfant: boolean;
}

/** Whose pass it is. */
export const nameOn = ({ pass }: BoardingPassInfo) => [pass.passenger.name?.first, pass.passenger.name?.last].filter(Boolean).join(' ');

/** The key under which a flight's passes are grouped. */
export const routeKeyOf = ({ origin, destination }: Designator) => `${origin}${destination}`;

/** Collects what the pass's card shows. Returns null for a flight that isn't part of the journey. */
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
  // The pass is shown even if the booking has the guest under another name.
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
  return { key: routeKeyOf(segment.designator), info };
}

/** The airline issues one pass for a whole flight, or one for each leg if the flight stops on the way. */
function findFlight(wanted: Designator, { segments }: Journey) {
  const key = routeKeyOf(wanted);
  const whole = segments.find(({ designator }) => routeKeyOf(designator) === key);
  if (whole) return { segment: whole, leg: whole.legs[0] };
  for (const segment of segments) {
    const leg = segment.legs.find(({ designator }) => routeKeyOf(designator) === key);
    if (leg) return { segment, leg };
  }
  return null;
}

export const isNamed = (name: PassName | null | undefined, wanted: PassName | null | undefined) =>
  !!name && !!wanted && name.first === wanted.first && name.last === wanted.last;

/** A lap infant's pass shows the extras of the guest who carries the infant. */
function findGuest(name: PassName | null | undefined, passengers: readonly Entry<Passenger>[], isLapInfant: boolean) {
  const guests = passengers.map(({ value }) => value);
  if (!isLapInfant) return guests.find((guest) => isNamed(guest.name, name));
  return guests.find(({ infant }) => isNamed(infant?.name, name)) ?? guests.find(({ infant }) => infant);
}
