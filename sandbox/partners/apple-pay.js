// Apple's library, as far as a shop uses it: the session with its sheet, and the button.
import { openSheet, walletCards } from './sheet.js';

const isPressed = () => navigator.userActivation?.isActive ?? true;

class ApplePaySession {
  static STATUS_SUCCESS = 0;
  static STATUS_FAILURE = 1;
  static canMakePayments = () => true;
  static supportsVersion = (version) => version <= 14;

  constructor(version, request) {
    if (!isPressed()) throw new Error('Must create a new ApplePaySession from a user gesture handler.');
    if (!request.total?.label || !/^\d+\.\d\d$/.test(request.total.amount)) throw new TypeError('A total is needed.');
    this.request = request;
    this.state = 'new';
  }

  begin() {
    if (this.state !== 'new') throw new Error('The session has already begun.');
    this.state = 'validating';
    setTimeout(() => this.onvalidatemerchant?.({ validationURL: 'https://apple-pay-gateway.example/paymentservices/startSession' }));
  }

  async completeMerchantValidation(session) {
    if (this.state !== 'validating') return;
    if (!session?.merchantSessionIdentifier) return this.cancel();
    this.state = 'open';
    const { lineItems = [], total } = this.request;
    const { answer, choice } = await openSheet({
      name: 'Apple Pay',
      heading: `Pay ${total.label}`,
      lines: [...lineItems, total].map(({ label, amount }) => [label, `$${amount}`]),
      choose: 'Card',
      choices: walletCards.map(({ name }) => name),
      buttons: ['Pay', 'Cancel'],
    });
    if (this.state !== 'open') return;
    if (answer !== 'Pay') return this.cancel();
    this.state = 'authorised';
    // Like the real sheet, gives up when the shop doesn't answer in this time, and shows "Payment Not Completed".
    this.patience = setTimeout(() => this.end('Payment Not Completed'), 30_000);
    this.note('Processing');
    const { network, account } = walletCards[choice];
    this.onpaymentauthorized?.({
      payment: {
        token: {
          paymentData: { version: 'EC_v1', data: btoa(`sandbox ${account}`) },
          paymentMethod: { displayName: walletCards[choice].name, network, type: 'credit' },
          transactionIdentifier: crypto.randomUUID(),
        },
        billingContact: {
          givenName: 'Maya',
          familyName: 'Kim',
          addressLines: ['24 Harbor Street', 'Apt 5'],
          locality: 'Boston',
          administrativeArea: 'MA',
          postalCode: '02110',
          countryCode: 'US',
        },
      },
    });
  }

  completePayment(result) {
    if (this.state !== 'authorised') throw new Error('There is no payment to complete.');
    const status = typeof result === 'object' ? result.status : result;
    this.end(status === ApplePaySession.STATUS_SUCCESS ? 'Done' : 'Payment Not Completed');
  }

  abort() {
    if (this.state === 'done') throw new Error('The session is over.');
    this.state = 'done';
    this.sheet?.remove();
  }

  cancel() {
    this.state = 'done';
    this.oncancel?.({ sessionError: { code: 'unknown', info: {} } });
  }

  end(words) {
    clearTimeout(this.patience);
    this.state = 'done';
    this.note(words);
    setTimeout(() => this.sheet.remove(), 1500);
  }

  /** Keeps the sheet open and shows the state of the payment. */
  note(words) {
    this.sheet ??= Object.assign(document.createElement('div'), { role: 'status' });
    this.sheet.setAttribute('aria-label', 'Apple Pay');
    this.sheet.textContent = `Apple Pay: ${words}`;
    this.sheet.style.cssText =
      'position:fixed;inset:auto 0 0;z-index:2147483647;max-width:420px;margin:auto;padding:20px;border-radius:20px 20px 0 0;background:#fff;' +
      'color:#201f1f;text-align:center;font:600 16px/24px system-ui,sans-serif;box-shadow:0 -8px 40px rgb(0 0 0 / 40%)';
    document.body.append(this.sheet);
  }
}
window.ApplePaySession = ApplePaySession;

customElements.define(
  'apple-pay-button',
  class extends HTMLElement {
    connectedCallback() {
      if (this.shadowRoot) return;
      const words = { book: 'Book with', buy: 'Buy with' }[this.getAttribute('type')] ?? '';
      this.attachShadow({ mode: 'open', delegatesFocus: true }).innerHTML =
        '<style>:host{display:inline-block;container-type:inline-size}button{width:var(--apple-pay-button-width,100%);height:var(--apple-pay-button-height,30px);' +
        'border:0;border-radius:var(--apple-pay-button-border-radius,4px);background:#000;color:#fff;cursor:pointer;' +
        `font:500 min(17px,7.75cqw) system-ui,sans-serif;white-space:nowrap}</style><button type="button">${words} Apple Pay</button>`;
    }
  },
);
