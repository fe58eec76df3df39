import type { Journey, Passenger } from '../core/model/booking/booking';
import { BundleCode, BUNDLES, SOLD_BUNDLES } from '../core/model/booking/bundles';
import { ServiceChargeType } from '../core/model/wire-enums';

const ADD_ONS = 'Add-Ons';

interface RewardCategory {
  /** A fare bundle, the No Flex fare, or everything bought in addition to them. */
  code: string;
  name: string;
  /** The fees that earn points in this category. */
  feeTypes: readonly string[];
}

/** The categories in which guests earn points, in the order in which they are shown. */
const rewardCategories: readonly RewardCategory[] = [
  ...SOLD_BUNDLES.map((code) => ({
    code,
    name: `${BUNDLES[code].name} - ${BUNDLES[code].points}x:`,
    feeTypes: code === BundleCode.NO ? [] : [ServiceChargeType.ServiceBundle],
  })),
  {
    code: ADD_ONS,
    name: 'Add-Ons - 5x:',
    feeTypes: [ServiceChargeType.SsrFee, ServiceChargeType.SeatFee, ServiceChargeType.ConvenienceFee, ServiceChargeType.BaggageFee],
  },
];

/** A category and its points, or null while the points are loading. */
export interface RewardLine<Points extends number | null = number> {
  categoryName: string;
  points: Points;
}

/** The lines for the categories that have a name. */
export const rewardLines = <Points extends number | null>(points: ReadonlyMap<string, Points>): RewardLine<Points>[] =>
  rewardCategories.flatMap(({ code, name }) => (points.has(code) ? [{ categoryName: name, points: points.get(code)! }] : []));

/** Undefined for a category without a name, in which all fees count. */
export const feeTypesOf = (category: string) => rewardCategories.find(({ code }) => code === category)?.feeTypes;

export const feesOnJourney = ({ fees }: Passenger, { segments }: Journey) =>
  (fees ?? []).filter((fee) => segments.some(({ flightReference }) => flightReference === fee.flightReference));

/** The categories in which a guest earns points on these journeys. */
export function rewardCategoriesOf(fees: NonNullable<Passenger['fees']>, journeys: readonly Journey[]): string[] {
  const bundles = fees.filter(({ type }) => type === ServiceChargeType.ServiceBundle);
  const withoutBundle = journeys
    .flatMap(({ segments }) => segments)
    .filter((segment) => !bundles.some(({ flightReference }) => flightReference === segment.flightReference));
  const codes = [
    ...bundles.map(({ code }) => code),
    ...withoutBundle.map(({ fares }) => fares?.[0]?.productClass),
    ...(fees.length > bundles.length ? [ADD_ONS] : []),
  ];
  return [...new Set(codes.filter((code) => !!code))] as string[];
}
