import type { SoldBundle } from '../booking/bundles';
import { BundleCode, BUNDLES, SOLD_BUNDLES } from '../booking/bundles';
import { ANCILLARY_FEE_CODES, BAG_FEE_CODES, SEAT_FEE_CODES } from '../booking/fee-code-groups';

const SEATS = 4;
const SSRS = 4;
const each = (codes: readonly string[], multiplier: number) => Object.fromEntries(codes.map((code) => [code, multiplier]));

/** What analytics counts. The cards on which travellers choose a bundle promise other numbers (`BUNDLES`). */
const BY_BUNDLE: Readonly<Record<SoldBundle, number>> = {
  [BundleCode.NO]: 1,
  [BundleCode.QIRA]: 2,
  [BundleCode.QIRER]: 4,
  [BundleCode.QIREST]: 6,
};

/** The points that a dollar earns, by fare and by fee; 1 if it isn't listed. `rewardToDollars` is the value of one point. */
export const RewardMultipliers: Readonly<Partial<Record<string, number>> & Record<'SEATS' | 'SSRS' | 'rewardToDollars', number>> = {
  ...BY_BUNDLE,
  ...Object.fromEntries(SOLD_BUNDLES.map((code) => [BUNDLES[code].productClass, BY_BUNDLE[code]])),
  SEATS,
  SSRS,
  ...each(SEAT_FEE_CODES, SEATS),
  ...each([...BAG_FEE_CODES, ...ANCILLARY_FEE_CODES], SSRS),
  rewardToDollars: 1 / 100,
};

/** How many points an amount is worth. Rounds, because 20.01 dollars are 2,001 points and not 2001.0000000000002. */
export const dollarsInPoints = (dollars: number) => Math.round(dollars / RewardMultipliers.rewardToDollars);
