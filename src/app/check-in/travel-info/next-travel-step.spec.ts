import { nextTravelStep } from './next-travel-step';
import type { InternationalInfo, TravelStep } from './travel-info';
import { guestOf } from './travel-info';

/** Who has told what: "P1: NR P" has told two steps. */
const party = (...guests: string[]): InternationalInfo[] =>
  guests.map((guest) => {
    const [identifier = '', told = ''] = guest.split(':');
    const has = (step: TravelStep) => told.split(' ').includes(step);
    return {
      identifier,
      name: identifier,
      nationalityResidenceComplete: has('NR'),
      passport: has('P'),
      emergencyContact: has('EC'),
      destinationAddress: has('DA'),
    };
  });

const all = 'NR P EC DA';

it.each<[string, TravelStep, string, InternationalInfo[], string]>([
  ['goes on with the same guest', 'NR', 'P1', party('P1: NR', 'P2:'), 'P P1'],
  ['skips what is told', 'NR', 'P1', party('P1: NR P EC', 'P2:'), 'DA P1'],
  ['never asks at once for the step just saved', 'NR', 'P1', party('P1:', 'P2:'), 'P P1'],
  ['goes on with the next guest', 'DA', 'P1', party(`P1: ${all}`, 'P2:'), 'NR P2'],
  ['goes from the guest to the infant on the lap', 'DA', 'P1', party(`P1: ${all}`, 'P1infant: EC DA', 'P2:'), 'NR P1infant'],
  ['goes from the infant to the next guest', 'P', 'P1infant', party('P1: NR', `P1infant: ${all}`, 'P2:'), 'NR P2'],
  ['comes round to a guest before', 'P', 'P2', party('P1: NR P EC', `P2: ${all}`), 'DA P1'],
  ['asks others before it comes back to an earlier step', 'EC', 'P1', party('P1: P EC DA', 'P2: NR'), 'P P2'],
  ['comes back to an earlier step', 'EC', 'P1', party('P1: P EC DA', `P2: ${all}`), 'NR P1'],
  ['knows a key that another one begins with', 'NR', 'P1', party(`P11: ${all}`, 'P1: NR EC DA'), 'P P1'],
  ['has nothing left', 'DA', 'P2', party(`P1: ${all}`, `P2: ${all}`), 'hub'],
  ['asks whoever lacks something for a guest who is gone', 'NR', 'P9', party(`P1: ${all}`, 'P2: NR'), 'P P2'],
])('%s', (_, saved, guest, guests, expected) => {
  const next = nextTravelStep(saved, guestOf(guest), guests);
  expect(next ? `${next.step} ${next.paxKey}${next.infant ? 'infant' : ''}` : 'hub').toBe(expected);
});
