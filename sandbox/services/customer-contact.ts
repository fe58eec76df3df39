import type { Service } from '../kernel/call';
import { done } from './session-booking';

/** Accepts guests' messages to the airline's support team. */
export const customerContact: Service = {
  path: 'contact-db/graph/public',
  operations: { guest_form: { guestForm: () => done } },
};
