/** The discounts for a guest who travels with a member. */
export enum BuddyDiscountCode {
  /** For a full fare; takes nothing off. */
  BDAU = 'BDAU',
  BD25 = 'BD25',
  BD50 = 'BD50',
  BD00 = 'BD00',
}

/** How much of the fare each code takes off. */
export const BUDDY_DISCOUNT_PERCENTAGES: Readonly<Partial<Record<string, number>>> = {
  [BuddyDiscountCode.BD25]: 25,
  [BuddyDiscountCode.BD50]: 50,
  [BuddyDiscountCode.BD00]: 100,
};

/** Whether the code takes anything off. */
export const isBuddyDiscountCode = (code: string | null | undefined) => (code ?? '') in BUDDY_DISCOUNT_PERCENTAGES;
