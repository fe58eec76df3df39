/*
 * Turns what a wallet hands over into a dollar payment, with the token and the billing details as
 * its fields. The Apple Pay and Google Pay variants differ only in the wallet name that they pass
 * on.
 */
import type { WalletPaymentInfo } from '../../core/model/payment/wallet-payment-info';
import { regionFields, streetFields } from './billing-fields';
import { dollarPayment } from './dollar-payment';

/**
 * An undefined or empty e-mail address adds no field at all, because spreading a falsy value adds
 * nothing.
 */
export const createDigitalWalletPayment = (
  dollars: number,
  wallet: 'ApplePay' | 'GooglePay',
  { token, paymentMethodCode, name, address, email }: WalletPaymentInfo,
) =>
  dollarPayment(paymentMethodCode, dollars, {
    'DigitalWallet::Name': wallet,
    'DigitalWallet::EncryptedData': token,
    ...streetFields(address),
    'BillTo::FirstName': name.first,
    'BillTo::LastName': name.last,
    ...(email && { 'BillTo::Email': email }),
    ...regionFields(address),
  });

export const createApplePayPayment = (dollars: number, info: WalletPaymentInfo) => createDigitalWalletPayment(dollars, 'ApplePay', info);
export const createGooglePayPayment = (dollars: number, info: WalletPaymentInfo) => createDigitalWalletPayment(dollars, 'GooglePay', info);
