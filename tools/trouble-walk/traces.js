/** Whoever charges the card gets its number; nobody else does. */
const MAY_KNOW = ['addPayments', 'AddStoredPayment', 'purchase', 'book'];

const CARD_NUMBER = /4[01]\d\d([ -]?\d{4}){3}/;
const SECURITY_CODE = /"(cvv|CC::VerificationCode)"|\b907"/;
const holdsCard = (text) => CARD_NUMBER.test(text) || SECURITY_CODE.test(text);

/** The walks' own guests, whoever is signed in, and their tokens. */
const PERSON = /Walk[a-j]+\b|@(tavro\.)?example|\beyJ[\w-]{20}|\b1990-04-01/;

/**
 * Looks for what is private where it has no business: a card on the device, in the console, in addresses, reports and other requests; a
 * person in what is written for others to read.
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
