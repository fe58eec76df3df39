import { nextTravelStep } from './next-travel-step';
import type { InternationalInfo, TravelStep } from './travel-info';
import { guestOf } from './travel-info';

/** The steps that each guest has completed: "P1: NR P" has completed two. */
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
  ['skips completed steps', 'NR', 'P1', party('P1: NR P EC', 'P2:'), 'DA P1'],
  ['doesn’t ask again at once for the step just saved', 'NR', 'P1', party('P1:', 'P2:'), 'P P1'],
  ['goes on with the next guest', 'DA', 'P1', party(`P1: ${all}`, 'P2:'), 'NR P2'],
  ['goes from the guest to the infant on the lap', 'DA', 'P1', party(`P1: ${all}`, 'P1infant: EC DA', 'P2:'), 'NR P1infant'],
  ['goes from the infant to the next guest', 'P', 'P1infant', party('P1: NR', `P1infant: ${all}`, 'P2:'), 'NR P2'],
  ['wraps around to an earlier guest', 'P', 'P2', party('P1: NR P EC', `P2: ${all}`), 'DA P1'],
  ['asks the other guests before it returns to an earlier step', 'EC', 'P1', party('P1: P EC DA', 'P2: NR'), 'P P2'],
  ['returns to an earlier step', 'EC', 'P1', party('P1: P EC DA', `P2: ${all}`), 'NR P1'],
  ['tells a key from a longer one that starts the same', 'NR', 'P1', party(`P11: ${all}`, 'P1: NR EC DA'), 'P P1'],
  ['opens the hub when nothing is missing', 'DA', 'P2', party(`P1: ${all}`, `P2: ${all}`), 'hub'],
  ['asks a guest with missing details when the saved one is gone', 'NR', 'P9', party(`P1: ${all}`, 'P2: NR'), 'P P2'],
])('%s', (_, saved, guest, guests, expected) => {
  const next = nextTravelStep(saved, guestOf(guest), guests);
  expect(next ? `${next.step} ${next.paxKey}${next.infant ? 'infant' : ''}` : 'hub').toBe(expected);
});
