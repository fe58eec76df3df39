const COVER = '•';

/**
 * A document's number with all but its last three characters covered. It stays as long as it is. Whoever finds a boarding pass can open the
 * trip, and must not learn the whole number. Only members who belong to the booking see it (`isMemberOfBooking`).
 */
export const coveredNumber = (number: string) => number.replace(/.(?=.{3})/g, COVER);

export const isCoveredNumber = (number: string) => number.includes(COVER);
