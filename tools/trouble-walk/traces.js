/** Only these operations, which charge or store the card, may contain its number. */
const MAY_KNOW = ['addPayments', 'AddStoredPayment', 'purchase', 'book'];

const CARD_NUMBER = /\b4[01]\d\d([ -]?\d{4}){3}\b/;
const SECURITY_CODE = /"(cvv|CC::VerificationCode)"|\b907"/;
const holdsCard = (text) => CARD_NUMBER.test(text) || SECURITY_CODE.test(text);

/** Matches the guests of the walks, the signed-in members and their tokens. */
const PERSON = /Walk[a-j]+\b|@(tavro\.)?example|\beyJ[\w-]{20}|\b1990-04-01/;

/**
 * Looks for private data in the wrong places: card data on the device, in the console, in addresses, in reports and in other requests, and
 * personal data in the console, analytics and reports.
 */
export function findTraces({ kept = [], written = [] }, calls) {
  const sent = calls.map(({ operation, url, body }) => [url, MAY_KNOW.includes(operation) ? '' : `${operation}: ${JSON.stringify(body)}`]);
  const reports = calls.filter(({ service }) => service === 'monitoring').map(({ url, body }) => `${url} ${JSON.stringify(body)}`);
  return [
    ...[...kept, ...written, ...sent.flat()].filter(holdsCard).map((text) => `holds a card: ${text.slice(0, 300)}`),
    ...[...written, ...reports].flatMap((text) => {
      const found = PERSON.exec(text);
      return found ? [`tells of a person: ${text.slice(Math.max(0, found.index - 150), found.index + 150)}`] : [];
    }),
  ];
}
