// Money is added in whole cents, so that 0.1 + 0.2 is 0.3. Half a cent is rounded up. `+ 0` turns -0 into 0.
const toCents = (amount: number) => Math.round(amount * 100) + 0;

export const addAmounts = (...amounts: number[]) => amounts.reduce((cents, amount) => cents + toCents(amount), 0) / 100;

export const subtractAmounts = (first: number, ...others: number[]) =>
  others.reduce((cents, amount) => cents - toCents(amount), toCents(first)) / 100;

export const roundAmount = (amount: number) => toCents(amount) / 100;
