/** The codes of payments from a member's account. Cards have codes of their own. */
export enum PaymentCode {
  /** Points for fares that are priced in points. The amount is in points. */
  FarePoints = 'LP',
  /** Points that lower a price in dollars. The amount is in dollars. */
  PointsAsMoney = 'LY',
  /** Flight credits that pay for a booking. */
  CreditFile = 'CF',
  /** Flight credits that the traveller gets back. */
  CreditShell = 'CS',
}
