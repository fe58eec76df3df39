import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import { done } from './session-booking';

/** No email is sent. Tests read the request with `GET /sandbox/calls`. */
function itinEmailReceipt({ input }: Wire, { world }: Call) {
  if (!world.bookings.find(input.recordLocator)) throw new Refusal('N1', 'There is no such booking.');
  return done;
}

/** Emails to travellers. */
export const notifications: Service = { path: 'gateway/notifications', operations: { itinEmailReceipt: { itinEmailReceipt } } };
