/** Whether an address with this code is about the trip in hand. Without a code, it always is. */
export const isMeant = (code: string | null | undefined, recordLocator: string | null | undefined) =>
  !code || code.toUpperCase() === recordLocator?.toUpperCase();
