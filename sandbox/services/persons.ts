import type { Call, Rest, Service, Wire } from '../kernel/call';
import { Refusal, Status } from '../kernel/call';
import type { Member } from '../world/members';
import { sessionOf } from './session-of';

/** The reservation system's records of persons. A session sees only the member who has signed in with it. */
export const persons: Service = {
  path: 'gateway/digital-api/external/api',
  listsErrors: true,
  operations: {
    personKey: {
      user: ({ userKey }, call) => {
        const { member } = sessionOf(call);
        if (member?.userKey !== userKey) throw new Refusal('', 'The user is not signed in with this session.');
        return { personKey: member?.personKey };
      },
    },
    getPerson: { person: (args, call) => readPerson(args, call) },
    editStoredPayment: {
      personStoredPaymentModify: ({ personKey, personStoredPaymentKey, request }, call) => {
        const { wallet } = personOf(call, personKey);
        if (!wallet.change(personStoredPaymentKey, JSON.parse(request.json))) throw new Refusal('', 'The stored payment was not changed.');
        return { storedPaymentKey: personStoredPaymentKey, personKey };
      },
      person: (args, call) => readPerson(args, call),
    },
    removeStoredPayment: {
      personStoredPaymentDelete: ({ personKey, personStoredPaymentKey }, call) => {
        if (!personOf(call, personKey).wallet.remove(personStoredPaymentKey)) throw new Refusal('', 'The stored payment was not removed.');
        return true;
      },
      person: (args, call) => readPerson(args, call),
    },
    personsAccount: {
      personsAccount: ({ personKey }, call) => {
        const { credits } = personOf(call, personKey);
        const collections = credits.list.map(({ key, issued, expires, cents, left }) => ({
          accountCollectionKey: key,
          available: left / 100,
          amount: cents / 100,
          createdDate: issued,
          transactionCode: 'CS',
          expiration: expires,
        }));
        return { totalAvailable: credits.available, collections };
      },
    },
  },
  rest: {
    'GET nsk/v1/persons/:personKey/addresses': (call) => ({ data: addressesOf(call) }),
    'POST nsk/v1/persons/:personKey/addresses': (call) => {
      const address = { ...call.body, personAddressKey: `${crypto.randomUUID().slice(0, 8)}/=` };
      addressesOf(call).push(address);
      return { data: address };
    },
    'PUT nsk/v1/persons/:personKey/addresses/:key': changeAddress((addresses, at, { body }) => Object.assign(addresses[at]!, body)),
    'DELETE nsk/v1/persons/:personKey/addresses/:key': changeAddress((addresses, at) => addresses.splice(at, 1)),
  },
};

export const wirePerson = ({ personKey, customerNumber, wallet }: Member) => ({
  personKey,
  customerNumber,
  storedPayments: wallet.cards.map(({ key, number, accountName, expiration, isDefault, code }) => ({
    accountName,
    accountNumber: `${'X'.repeat(12)}${number.slice(-4)}`,
    default: isDefault,
    expiration: `${expiration.slice(0, 10)}T00:00:00`,
    paymentMethodCode: code,
    paymentMethodType: 'ExternalAccount',
    storedPaymentKey: key,
  })),
});

function personOf(call: Call, personKey: string | undefined): Member {
  const { member } = sessionOf(call);
  if (member?.personKey !== personKey) throw new Refusal('', 'The person is not signed in with this session.');
  return member!;
}

function readPerson({ personKey }: Wire, call: Call) {
  const member = personOf(call, personKey);
  return member.habits.noPerson ? null : wirePerson(member);
}

function addressesOf(call: Call) {
  const { member } = sessionOf(call);
  if (member?.personKey !== call.params['personKey']) throw new Status(403, { errors: [{ message: 'Not this session’s person.' }] });
  return member!.addresses;
}

function changeAddress(change: (addresses: Member['addresses'], at: number, call: Call) => unknown): Rest {
  return (call) => {
    const addresses = addressesOf(call);
    const at = addresses.findIndex(({ personAddressKey }) => personAddressKey === call.params['key']);
    if (at < 0) throw new Status(404, { errors: [{ message: 'Unknown address.' }] });
    change(addresses, at, call);
    return { data: null };
  };
}
