/** How a purchase is paid for. */
export enum PaymentType {
  CreditCard = 'CREDIT_CARD',
  /** Points and credits pay all of it. */
  Rewards = 'REWARDS',
  /** By the month. */
  Uplift = 'UPLIFT',
  Refund = 'REFUND',
  ApplePay = 'APPLE_PAY',
  GooglePay = 'GOOGLE_PAY',
}
