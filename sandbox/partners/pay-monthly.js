// The pay-monthly provider's widget. It lends 50 dollars or more for eleven months, and pays with its own card.
import { openSheet } from './sheet.js';

const LEAST_CENTS = 5000;
const MONTHS = 11;
const dollars = (cents) => (cents / 100).toFixed(2);
const here = new URL(document.currentScript.src).pathname.replace(/[^/]*$/, '');
const post = (what, body) =>
  void fetch(here + what, { method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify(body) });
let settings;
let order;
let status = 'OFFER_UNAVAILABLE';
let isSelected = false;

/** A new card for each plan, with a number that passes the check for typing errors. */
function issueCard() {
  const digits = [5, 5, ...Array.from({ length: 13 }, () => Math.floor(Math.random() * 10))];
  const sum = digits.reduce((total, digit, i) => total + (i % 2 ? digit : ((digit * 2) % 10) + Math.floor(digit / 5)), 0);
  return [...digits, (10 - (sum % 10)) % 10].join('');
}

const tell = (next, token) => {
  status = next;
  draw();
  settings.onChange({ status, token });
};

/** Writes the lowest monthly amount into every price tag on the page. */
const price = () =>
  document.querySelectorAll('.up-pay-monthly-selector-from-pricing').forEach((tag) => {
    const slot = tag.querySelector('[data-up-from-currency-unit-major]');
    if (slot) slot.textContent = Math.ceil(Number(tag.dataset.upPriceValue) / 100 / MONTHS);
  });

function draw() {
  const container = document.querySelector(settings.container);
  if (!container) return;
  container.replaceChildren();
  if (!isSelected || !order) return;
  const words = document.createElement('p');
  words.textContent =
    status === 'TOKEN_AVAILABLE'
      ? `Your plan: ${MONTHS} payments for $${dollars(order.order_amount)}.`
      : `Pay $${dollars(order.order_amount)} over ${MONTHS} months.`;
  container.append(words);
  if (status !== 'OFFER_AVAILABLE') return;
  const button = Object.assign(document.createElement('button'), { type: 'button', textContent: 'See Your Plan' });
  button.style.cssText =
    'min-height:44px;margin-top:8px;padding:0 20px;border:1px solid #0f766e;border-radius:12px;background:#fff;color:#0f766e;font:inherit';
  button.addEventListener('click', apply);
  container.append(button);
}

/** The order for which the traveller was turned down. */
let refused = '';
const isRefused = (given) => JSON.stringify(given) === refused;

async function apply() {
  const asked = order;
  const { answer } = await openSheet({
    name: 'Pay Monthly',
    heading: `For ${order.travelers.map(({ first_name }) => first_name).join(' and ')}`,
    lines: [['Your trip', `$${dollars(order.order_amount)}`]],
    buttons: ['Accept Plan', 'Be Turned Down', 'Cancel'],
  });
  if (answer === 'Cancel') return;
  // The page may ask for the same offer again at any moment. That changes nothing for a traveller who was turned down.
  if (answer === 'Be Turned Down') refused = JSON.stringify(asked);
  if (answer === 'Be Turned Down' && isRefused(order)) return tell('OFFER_UNAVAILABLE');
  if (asked === order) tell('TOKEN_AVAILABLE');
}

window.Uplift = {
  Payments: {
    init(given) {
      if (!given.apiKey) throw new Error('The widget needs its key.');
      settings = given;
    },
    load(given) {
      order = given;
      setTimeout(() => {
        if (order !== given) return;
        const isOffered = given.order_amount >= LEAST_CENTS && given.travelers.length && !isRefused(given);
        tell(isOffered ? 'OFFER_AVAILABLE' : 'OFFER_UNAVAILABLE');
        price();
      }, 50);
    },
    select() {
      isSelected = true;
      draw();
    },
    deselect() {
      isSelected = false;
      draw();
    },
    getToken() {
      if (status !== 'TOKEN_AVAILABLE') return;
      const { first_name, last_name } = order.travelers[0];
      const { street_address = '24 Harbor Street', city = 'Boston', region = 'MA', postal_code = '02110' } = order.billing_contact ?? {};
      setTimeout(() =>
        tell('TOKEN_RETRIEVED', {
          name_on_card: `${first_name} ${last_name}`,
          card_number: issueCard(),
          expiration_month: 8,
          expiration_year: new Date().getFullYear() + 3,
          card_ccv: '737',
          contact: { street_address, street_address2: '', city, region, postal_code, country: 'US' },
        }),
      );
    },
    confirm: (recordLocator) => post('confirm', { recordLocator, cents: order.order_amount }),
    error: (message, kind) => post('error', { message, kind }),
  },
};
window.upReady?.();
