import { BundleCode, ProductClass } from '../booking/booking-codes';
import { ANCILLARY_FEE_CODES, BAG_FEE_CODES, SEAT_FEE_CODES } from '../booking/fee-code-groups';

const SEATS = 4;
const SSRS = 4;
const each = (codes: readonly string[], multiplier: number) => Object.fromEntries(codes.map((code) => [code, multiplier]));

/** The points that a dollar earns, by fare and by fee; 1 if it isn't listed. `rewardToDollars` is the value of one point. */
export const RewardMultipliers: Readonly<Partial<Record<string, number>> & Record<'SEATS' | 'SSRS' | 'rewardToDollars', number>> = {
  [BundleCode.QIRA]: 2,
  [BundleCode.QIRER]: 4,
  [BundleCode.QIREST]: 6,
  [ProductClass.G]: 2,
  [ProductClass.BT]: 4,
  [ProductClass.BS]: 6,
  SEATS,
  SSRS,
  ...each(SEAT_FEE_CODES, SEATS),
  ...each([...BAG_FEE_CODES, ...ANCILLARY_FEE_CODES], SSRS),
  rewardToDollars: 1 / 100,
};
