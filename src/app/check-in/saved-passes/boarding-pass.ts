import type { BookingComment, Designator, Entry, Passenger, SegmentIdentifier } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';

type Text = string | null;

/** The passes of one journey, as the airline gives them out. */
export interface BoardingPassesResult {
  recordLocator?: Text;
  currencyCode?: Text;
  contactPhoneNumber?: Text;
  /** One for each flight of a guest or lap infant. */
  boardingPasses?: BoardingPass[] | null;
}

export interface BoardingPass {
  passenger: PassHolder;
  /** One, of which the pass is. */
  segments: PassSegment[];
  intlDocsVerified?: boolean | null;
}

export interface PassHolder {
  /** What a scanner reads. */
  barCode?: Text;
  customerNumber?: Text;
  selecteeString?: Text;
  dateOfBirth?: Text;
  infant?: { gender?: Text; name?: PassName | null } | null;
  name?: PassName | null;
}

export interface PassName {
  first?: Text;
  last?: Text;
  middle?: Text;
  suffix?: Text;
  title?: Text;
}

/** A flight as its pass tells it. Times are the station's own; an original one is set once it has changed. */
export interface PassSegment {
  boardingTime?: Text;
  departureStatus?: Text;
  gate?: Text;
  gateCloseTime?: Text;
  originalBoardingTime?: Text;
  originalGateCloseTime?: Text;
  program?: { name?: Text; number?: Text } | null;
  designator: Designator;
  identifier?: SegmentIdentifier | null;
  /** In flying order. */
  legs: PassLeg[];
  international?: boolean | null;
}

export interface PassLeg {
  /** A decimal number; 3 is a traveller known to the security check. */
  bppr?: Text;
  identifier?: SegmentIdentifier | null;
  /** "LAP" for a lap infant, "0" for nobody's seat yet. */
  seat?: { designator?: Text } | null;
  boarding?: { boardingSequence?: number | null; boardingZone?: number | string | null } | null;
  designator?: Designator | null;
}

/** What a load of the passes brings, and what their cards are drawn from. */
export interface ShownPasses {
  boardingPasses: BoardingPassesResult;
  /** Of the passes' journey, which it holds. */
  flightStatusResult: FlightStatusResult;
  passengers: Entry<Passenger>[];
  comments: BookingComment[];
}

/** The same as kept on the device, as JSON: its fields are stored format. */
export interface BoardingPassCacheRecord extends ShownPasses {
  /** Until when it counts, in UTC. */
  utcTtl: string;
  /** The member who was signed in: another one doesn't find it. */
  customerNumber?: Text;
}
