// Google's library, as far as a shop uses it: the client with its sheet, and the button.
import { openSheet, walletCards } from './sheet.js';

class PaymentsClient {
  constructor({ environment = 'TEST' } = {}) {
    if (environment !== 'TEST') throw new Error('Nobody pays for real here.');
  }

  async isReadyToPay({ apiVersion, allowedPaymentMethods }) {
    return { result: apiVersion === 2 && allowedPaymentMethods.some(({ type }) => type === 'CARD') };
  }

  async loadPaymentData({ allowedPaymentMethods, transactionInfo, merchantInfo, emailRequired }) {
    const fail = (statusCode, statusMessage) => Promise.reject(Object.assign(new Error(statusMessage), { statusCode, statusMessage }));
    const { tokenizationSpecification: gateway } = allowedPaymentMethods[0];
    if (!gateway?.parameters.gatewayMerchantId || !/^\d+\.\d\d$/.test(transactionInfo.totalPrice))
      return fail('DEVELOPER_ERROR', 'Bad request.');
    const { answer, choice } = await openSheet({
      name: 'Google Pay',
      heading: merchantInfo.merchantName,
      lines: [[transactionInfo.totalPriceLabel, `$${transactionInfo.totalPrice}`]],
      choose: 'Card',
      choices: walletCards.map(({ name }) => name),
      buttons: ['Pay', 'Cancel'],
    });
    if (answer !== 'Pay') return fail('CANCELED', 'The buyer closed the sheet.');
    const { name, network, account } = walletCards[choice];
    return {
      apiVersion: 2,
      apiVersionMinor: 0,
      email: emailRequired ? 'maya@tavro.example' : undefined,
      paymentMethodData: {
        type: 'CARD',
        description: name,
        info: {
          cardNetwork: network.toUpperCase(),
          cardDetails: account.slice(-4),
          billingAddress: {
            name: 'Maya  Soo Kim',
            address1: '24 Harbor Street',
            address2: 'Apt 5',
            locality: 'Boston',
            administrativeArea: 'MA',
            postalCode: '02110',
            countryCode: 'US',
          },
        },
        tokenizationData: { type: 'PAYMENT_GATEWAY', token: JSON.stringify({ data: btoa(`sandbox ${account}`), id: crypto.randomUUID() }) },
      },
    };
  }

  createButton({ buttonType = 'buy', buttonRadius = 4, onClick }) {
    const host = document.createElement('div');
    host.style.cssText = 'width:100%;height:100%;min-height:40px;container-type:inline-size';
    const button = Object.assign(document.createElement('button'), { type: 'button', textContent: 'Google Pay' });
    button.textContent = { book: 'Book with Google Pay', buy: 'Buy with Google Pay' }[buttonType];
    button.style.cssText =
      `width:100%;height:100%;min-height:inherit;border:0;border-radius:${buttonRadius}px;background:#000;color:#fff;cursor:pointer;` +
      'font:500 min(17px,7.75cqw) system-ui,sans-serif;white-space:nowrap';
    button.addEventListener('click', onClick);
    host.append(button);
    return host;
  }
}
window.google = { ...window.google, payments: { api: { PaymentsClient } } };
