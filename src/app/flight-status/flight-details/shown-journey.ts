import type { Designator, LegInfo, SegmentIdentifier } from '../../core/model/booking/booking';
import type { TimedLeg } from '../../core/model/flights/journey-times';

// The parts of a journey that its details show, whether it is booked or on offer.

export interface ShownJourney {
  designator: Designator;
  segments: readonly ShownSegment[];
}

export interface ShownSegment {
  segmentKey: string;
  designator: Designator;
  identifier?: SegmentIdentifier | null;
  legs: readonly ShownLeg[];
}

export interface ShownLeg extends TimedLeg {
  legInfo?: (TimedLeg['legInfo'] & Pick<LegInfo, 'equipmentType' | 'equipmentTypeSuffix'>) | null;
}
