// Money is added in whole cents: 0.1 + 0.2 is 0.3. An exact half cent goes up. The 0 behind it turns -0 into 0.
const toCents = (amount: number) => Math.round(amount * 100) + 0;

export const addAmounts = (...amounts: number[]) => amounts.reduce((cents, amount) => cents + toCents(amount), 0) / 100;

export const subtractAmounts = (first: number, ...others: number[]) =>
  others.reduce((cents, amount) => cents - toCents(amount), toCents(first)) / 100;

export const roundAmount = (amount: number) => toCents(amount) / 100;
