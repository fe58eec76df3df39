import type { Journey } from '../../core/model/booking/booking';
import { hasCheckedIn } from '../../core/model/booking/checked-in';
import type { ShownPasses } from '../saved-passes/boarding-pass';
import type { BoardingPassInfo } from './boarding-pass-info';
import { boardingPassInfo, isNamed, routeKeyOf } from './boarding-pass-info';

/** The passes of one flight, side by side. */
export interface PassCarousel {
  key: string;
  /** Such as "BOS to DEN"; empty when it would add nothing. */
  label: string;
  cards: readonly BoardingPassInfo[];
  /** The card to show first. */
  initialSlide: number;
}

/** A carousel for each flight of the journey that has passes, opened at the chosen guest's pass. */
export function passCarousels(shown: ShownPasses, passengerIndex: number): PassCarousel[] {
  const { journey } = shown.flightStatusResult;
  const built = (shown.boardingPasses.boardingPasses ?? []).flatMap((pass) => boardingPassInfo(pass, shown) ?? []);
  const keys = new Set(built.map(({ key }) => key));
  const guest = shown.passengers[passengerIndex]?.value.name;
  const firstSegment = firstSegmentWithBoardingPass(journey);
  return journey.segments.flatMap((segment, index) => {
    const key = routeKeyOf(segment.designator);
    const cards = built.filter((each) => each.key === key).map(({ info }) => info);
    if (!cards.length) return [];
    const { origin, destination } = segment.designator;
    const label = keys.size > 1 && index !== firstSegment ? `${origin} to ${destination}` : '';
    const initialSlide = Math.max(
      0,
      cards.findIndex(({ pass }) => isNamed(pass.passenger.name, guest)),
    );
    return [{ key, label, cards, initialSlide }];
  });
}

const firstSegmentWithBoardingPass = ({ segments }: Journey) =>
  segments.findIndex(({ passengerSegment }) => passengerSegment.some(({ value }) => hasCheckedIn(value)));
