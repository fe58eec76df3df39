import { CHECKED_BAG_SSR_CODES, SsrCode } from './ssr-codes';

/** The fare bundles, by the code under which they are sold. */
export enum BundleCode {
  /** The bare fare. */
  NO = 'NO',
  QIRA = 'EZU',
  QIRER = 'BZU',
  QIRER_UPGRADE = 'BZUG',
  QIREST = 'AZU',
  QIREST_UPGRADE = 'AZUG',
  GROUP = 'GZU',
  GROUP_FLEX = 'GFLX',
  GROUP_PLUS = 'GPLS',
  GROUP_PREMIUM = 'GPRM',
}

/** The fare product classes. A journey's fares are sorted in the order of these members. */
export enum ProductClass {
  /** No flex. */
  NO = 'NO',
  /** Pairs with the Qira bundle. */
  G = 'EZ',
  /** Pairs with the Qirer bundle. */
  BT = 'BZ',
  /** Pairs with the Qirest bundle. */
  BS = 'AZ',
  /** Nonrevenue. */
  NR = 'NR',
  /** Space available. */
  SA = 'SA',
  /** Positive space. */
  PS = 'PS',
  /** Must ride. */
  MR = 'MR',
  /** Corporate. */
  BY = 'BY',
  /** Federal government. */
  FG = 'FG',
}

type GroupBundle = BundleCode.GROUP | BundleCode.GROUP_FLEX | BundleCode.GROUP_PLUS | BundleCode.GROUP_PREMIUM;
/** A better bundle that guests got as a benefit or bought later. */
type BundleUpgrade = BundleCode.QIRER_UPGRADE | BundleCode.QIREST_UPGRADE;
/** The bundles on sale, and the bare fare. A new code counts as one of them unless it is added above. */
export type SoldBundle = Exclude<BundleCode, GroupBundle | BundleUpgrade>;

export const GROUP_BUNDLE_CODES: readonly BundleCode[] = [
  BundleCode.GROUP,
  BundleCode.GROUP_FLEX,
  BundleCode.GROUP_PLUS,
  BundleCode.GROUP_PREMIUM,
];

/** How many bags a fare's bundle includes for each guest. */
export interface IncludedBags {
  carryOn: number;
  checked: number;
}

interface Bundle {
  name: string;
  /** The name by which icons, prices and style classes know the bundle's colour. */
  theme: string;
  color: string;
  productClass: ProductClass;
  /** The code with which guests have it as an upgrade. */
  upgrade?: BundleUpgrade;
  /** The next better bundle on sale. */
  next?: SoldBundle;
  /** The better seat that it includes, by the code of that service. */
  seat?: SsrCode.PremiumEconomySeat | SsrCode.FirstClassSeat;
  bags: IncludedBags;
  hasWifi: boolean;
  hasPriorityBoarding: boolean;
  /** How many points a dollar earns. Analytics counts with other numbers (`reward-multipliers.ts`). */
  points: number;
}

/** What each bundle is, from the smallest to the largest. */
export const BUNDLES: Readonly<Record<SoldBundle, Bundle>> = {
  [BundleCode.NO]: {
    name: 'No Flex',
    theme: 'no-flex',
    color: 'var(--color-no-flex)',
    productClass: ProductClass.NO,
    next: BundleCode.QIRA,
    bags: { carryOn: 0, checked: 0 },
    hasWifi: false,
    hasPriorityBoarding: false,
    points: 1,
  },
  [BundleCode.QIRA]: {
    name: 'Qira',
    theme: 'qira',
    color: 'var(--color-qira)',
    productClass: ProductClass.G,
    next: BundleCode.QIRER,
    bags: { carryOn: 1, checked: 0 },
    hasWifi: false,
    hasPriorityBoarding: false,
    points: 2,
  },
  [BundleCode.QIRER]: {
    name: 'Qirer',
    theme: 'qirer',
    color: 'var(--color-qirer)',
    productClass: ProductClass.BT,
    upgrade: BundleCode.QIRER_UPGRADE,
    next: BundleCode.QIREST,
    seat: SsrCode.PremiumEconomySeat,
    bags: { carryOn: 1, checked: 1 },
    hasWifi: true,
    hasPriorityBoarding: false,
    points: 5,
  },
  [BundleCode.QIREST]: {
    name: 'Qirest',
    theme: 'qirest',
    color: 'var(--color-qirest)',
    productClass: ProductClass.BS,
    upgrade: BundleCode.QIREST_UPGRADE,
    seat: SsrCode.FirstClassSeat,
    bags: { carryOn: 1, checked: 2 },
    hasWifi: true,
    hasPriorityBoarding: true,
    points: 5,
  },
};

export const SOLD_BUNDLES = Object.keys(BUNDLES) as readonly SoldBundle[];

/** The bundle that a code stands for, whether it was bought or is an upgrade. Undefined for a group's bundle. */
export const soldBundleOf = (code: string | null | undefined): SoldBundle | undefined =>
  code ? SOLD_BUNDLES.find((each) => [each, BUNDLES[each].upgrade].some((own) => own === (code as BundleCode))) : undefined;

/** The bags that come with a bundle. */
export function includedBagCodes(code: string | null | undefined): readonly SsrCode[] {
  const { carryOn, checked } = BUNDLES[soldBundleOf(code) ?? BundleCode.NO].bags;
  return [...(carryOn ? [SsrCode.CarryOn] : []), ...CHECKED_BAG_SSR_CODES.slice(0, checked)];
}

/** Whether the code stands for a bundle, rather than for the bare fare or a group's bundle. */
export const hasBundle = (code: string | null | undefined) => ![undefined, BundleCode.NO].includes(soldBundleOf(code));

/** Whether guests who bought the bundle board first. */
export const hasPriorityBoarding = (code: string | null | undefined) => !!BUNDLES[code as SoldBundle]?.hasPriorityBoarding;

/** The better bundle to which guests of a booked trip can be upgraded. They can't be upgraded from the bare fare. */
export const nextUpgradeOf = (code: string | null | undefined) => {
  const booked = soldBundleOf(code);
  return booked && booked !== BundleCode.NO ? BUNDLES[booked].next : undefined;
};

/** Whether guests have the bundle as an upgrade of the one that they bought. */
export const isBundleUpgrade = (code: string | null | undefined) =>
  !!code && Object.values(BUNDLES).some(({ upgrade }) => upgrade === (code as BundleCode));

/** A fact about each bundle, under its own code and under that of its upgrade. */
export const byBundleCode = <Fact>(factOf: (bundle: Bundle) => Fact): Readonly<Partial<Record<string, Fact>>> =>
  Object.fromEntries(
    Object.values(BundleCode).flatMap((code) => {
      const sold = soldBundleOf(code);
      return sold ? [[code, factOf(BUNDLES[sold])]] : [];
    }),
  );

/** Whether a bundle includes wifi on board. */
export const BUNDLE_FREE_WIFI = byBundleCode(({ hasWifi }) => hasWifi);
