import type { Service } from '../kernel/call';
import { Refusal } from '../kernel/call';
import { memberOf } from './member-of';
import { wirePerson } from './persons';
import { done } from './session-booking';

/** The card gateway's part in the wallet: only here a whole card number may be sent. */
export const storedPayments: Service = {
  path: 'pci/payment',
  operations: {
    AddStoredPayment: {
      addStoredPayment: ({ input }, call) => {
        const member = memberOf(call);
        const card = input.personKey === member.personKey && member.wallet.add(input.payment);
        if (!card) throw new Refusal('U31', 'Unable to add new payment method.');
        const storedPaymentResponse = { storedPaymentKey: card.key, person: wirePerson(member) };
        return { storedPaymentResponse, ...done };
      },
    },
  },
};
