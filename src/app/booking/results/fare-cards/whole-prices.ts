const grouped = (amount: number) => Math.abs(amount).toLocaleString('en-US');

/** Prices on cards are whole dollars, rounded up; a difference says in which direction it goes. */
export function wholeDollars(amount: number | null | undefined, isDifference = false) {
  const dollars = Math.ceil(amount ?? 0);
  return `${isDifference && dollars ? (dollars > 0 ? '+' : '-') : ''}$${grouped(dollars)}`;
}

export const wholePoints = (points: number) => grouped(Math.round(points));
