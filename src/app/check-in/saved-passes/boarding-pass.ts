import type { BookingComment, Designator, Entry, Passenger, SegmentIdentifier } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';

type Text = string | null;

/** The passes of one journey, as the airline issues them. */
export interface BoardingPassesResult {
  recordLocator?: Text;
  currencyCode?: Text;
  contactPhoneNumber?: Text;
  /** One for each flight of a guest or lap infant. */
  boardingPasses?: BoardingPass[] | null;
}

export interface BoardingPass {
  passenger: PassHolder;
  /** Only one: the flight that the pass is for. */
  segments: PassSegment[];
  intlDocsVerified?: boolean | null;
}

export interface PassHolder {
  /** The text that a scanner reads. */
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

/** A flight as shown on its pass. Times are local to the station; an original time is set once the time has changed. */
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
  /** "LAP" for a lap infant, "0" when no seat is assigned yet. */
  seat?: { designator?: Text } | null;
  boarding?: { boardingSequence?: number | null; boardingZone?: number | string | null } | null;
  designator?: Designator | null;
}

/** The data that is loaded with the passes and shown on their cards. */
export interface ShownPasses {
  boardingPasses: BoardingPassesResult;
  /** The status of the passes' journey, including the journey itself. */
  flightStatusResult: FlightStatusResult;
  passengers: Entry<Passenger>[];
  comments: BookingComment[];
}

/** The same data as saved on the device, in JSON. Its field names are part of the stored format. */
export interface BoardingPassCacheRecord extends ShownPasses {
  /** When it expires, in UTC. */
  utcTtl: string;
  /** The member who was signed in. Another member can't find it. */
  customerNumber?: Text;
  /** The keys that the journey had before its new times. Addresses opened earlier still contain them. */
  formerKeys?: readonly string[];
}
