/** How a purchase is paid for. */
export enum PaymentType {
  CreditCard = 'CREDIT_CARD',
  /** Points and credits cover the whole price. */
  Rewards = 'REWARDS',
  /** In monthly instalments. */
  Uplift = 'UPLIFT',
  Refund = 'REFUND',
  ApplePay = 'APPLE_PAY',
  GooglePay = 'GOOGLE_PAY',
}
