import type { Service } from '../kernel/call';
import { Refusal } from '../kernel/call';
import { memberOf } from './member-of';
import { wirePerson } from './persons';
import { done } from './session-booking';

/** Adds cards to the wallet. This goes through the card gateway, because only that may receive a full card number. */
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
