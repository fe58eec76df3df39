// Books trips with the airline directly, without the app, and asks for their state.

const DAY = 86_400_000;

/** If the sandbox itself fails, it answers with a page that begins with the message and continues with the stack. */
const messageOf = (text) => (/<pre>(.*?)<br>/.exec(text)?.[1] ?? text).replaceAll('&quot;', '"');

async function post(url, body, headers = {}) {
  const reply = await fetch(url, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...headers },
    body: JSON.stringify(body),
  });
  if (!reply.ok) throw new Error(`${url} answers ${reply.status}: ${messageOf(await reply.text())}`);
  return reply.json();
}

/** Asks the gateway for one field. */
async function ask(address, path, field, type, variables, selection) {
  const query = `query ${field}(${type}) { ${field}(${Object.keys(variables).map((name) => `${name}: $${name}`)}) { ${selection} } }`;
  const { data, errors } = await post(`${address}/gateway/${path}/${field}`, { operationName: field, query, variables });
  const answer = data?.[field];
  if (!answer || answer.errorCode) throw new Error(`${field}: ${JSON.stringify(answer ?? errors)}`);
  return answer;
}

const FARES = `availability {
  results { trips { journeysAvailableByMarket { journey { journeyKey fares { fareAvailabilityKey } } } } }
  faresAvailable { fareKey fareInfo { fares { passengerFares { serviceCharges { amount type } } } } }
}`;

/** Lists the flights of a day with their fares, the one for the fewest points first. Fares in dollars leave the order as it is. */
function sortByPoints({ results, faresAvailable }) {
  const pointsOf = ({ fares }) => {
    const { fareInfo } = faresAvailable.find(({ fareKey }) => fareKey === fares[0].fareAvailabilityKey);
    const charges = fareInfo.fares.flatMap(({ passengerFares }) => passengerFares[0].serviceCharges);
    return charges.reduce((sum, { type, amount }) => (type === 'FarePoints' ? sum + amount : sum), 0);
  };
  return results[0].trips[0].journeysAvailableByMarket.journey.toSorted((one, other) => pointsOf(one) - pointsOf(other));
}

/**
 * Prepares a trip for one guest up to the payment, and returns the session as the app stores it in the tab. With `inPoints`, the trip is
 * the day's flight that costs the fewest points.
 */
export async function sellTrip(address, firstName, lastName, { inPoints = false, hoursAhead = 0 } = {}) {
  const { data: tokenData } = await post(`${address}/gateway/digital-api/external/api/auth/v1/token/anonymous`, {});
  const dotrezToken = tokenData.token;
  const passengers = { types: [{ type: 'ADT', count: 1 }] };
  const beginDate = new Date(Date.now() + 30 * DAY).toISOString().slice(0, 10);
  const filters = { loyalty: inPoints ? 'PointsOnly' : 'MonetaryOnly' };
  const searchCriteria = { origin: 'DEN', destination: 'LAS', beginDate, passengers, filters };
  const found = await ask(address, 'availability/graph/public', 'simpleAvailability', '$searchCriteria: X!', { searchCriteria }, FARES);
  const [journey] = sortByPoints(found.availability);
  const fare = inPoints ? journey.fares.at(-1) : journey.fares[0];
  const keys = [{ journeyKey: journey.journeyKey, fareAvailabilityKey: fare.fareAvailabilityKey }];
  const sale = { dotrezToken, trip: { keys, passengers } };
  const booked = 'booking { fullBooking } errorMessage';
  const sold = await ask(address, 'booking/pgraph', 'sellTripV2', '$input: X!', { input: sale }, `${booked} errorCode`);
  const guest = {
    passengerKey: sold.booking.fullBooking.passengers[0].value.passengerKey,
    ...{ isPassenger: true, firstName, middleName: null, lastName, gender: 'Female', dateOfBirth: '1990-04-01', travelDocuments: null },
    ...{ email: 'walker@example.com', phone: '12015550123', primaryContact: true, contactUpdate: false },
  };
  await ask(address, 'booking/pgraph', 'addPax', '$input: X!', { input: { navToken: dotrezToken, passengers: [guest] } }, booked);
  // If the phone's clock is ahead, the app gives each session ten minutes by that clock.
  const expires = Math.max(Date.parse(tokenData.expires), Date.now() + hoursAhead * 3_600_000 + 600_000);
  const session = { tokenData: { ...tokenData, expires: new Date(expires).toISOString() }, expiry: expires - 120_000 };
  return { tavroSession: session, hasBookingInState: true };
}

/** Books a copy of a demo trip for a guest, under a new record locator. */
export const copyTrip = (address, copy, firstName, lastName) => post(`${address}/sandbox/trips`, { copy, firstName, lastName });

/** Puts the phone on board the trip's next flight. */
export const board = (address, recordLocator) => post(`${address}/sandbox/aircraft`, { recordLocator });

/** Lists the airline's bookings for a guest, with prices and payments in cents. */
export async function salesFor(address, name) {
  const sales = await (await fetch(`${address}/sandbox/bookings`)).json();
  return sales.filter(({ guests }) => guests.includes(name));
}

export const order = (address, trouble) => post(`${address}/sandbox/trouble`, trouble);
export const endTrouble = (address) => fetch(`${address}/sandbox/trouble`, { method: 'DELETE' });
export const callsOf = async (address, operation = '') => (await fetch(`${address}/sandbox/calls?operation=${operation}`)).json();
export const forgetCalls = (address) => fetch(`${address}/sandbox/calls`, { method: 'DELETE' });
