/** Whoever charges the card gets its number; nobody else does. */
const MAY_KNOW = ['addPayments', 'AddStoredPayment', 'purchase', 'book'];

const CARD_NUMBER = /4[01]\d\d([ -]?\d{4}){3}/;
const SECURITY_CODE = /"(cvv|CC::VerificationCode)"|\b907"/;

/** Looks for what belongs to a card where it has no business: on the device, in the console, in addresses, reports and other requests. */
export function findTraces(texts, calls) {
  const sent = calls.flatMap(({ operation, url, body }) => [
    url,
    ...(MAY_KNOW.includes(operation) ? [] : [`${operation}: ${JSON.stringify(body)}`]),
  ]);
  return [...texts, ...sent]
    .filter((text) => CARD_NUMBER.test(text) || SECURITY_CODE.test(text))
    .map((text) => `holds a card: ${text.slice(0, 300)}`);
}
