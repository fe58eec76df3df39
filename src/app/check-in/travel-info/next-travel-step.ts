import type { InternationalInfo, TravelGuest, TravelStep } from './travel-info';
import { guestOf, identifierOf } from './travel-info';

/** One guest's step, as a page to open. */
export type TravelTarget = TravelGuest & { step: TravelStep };

const FLAGS: Readonly<Record<TravelStep, keyof InternationalInfo>> = {
  NR: 'nationalityResidenceComplete',
  P: 'passport',
  EC: 'emergencyContact',
  DA: 'destinationAddress',
};
const STEPS = Object.keys(FLAGS) as TravelStep[];

/** The steps to look at after each saved one. The saved step itself isn't repeated, even if something in it is still missing. */
const FOLLOWING: Readonly<Record<TravelStep, readonly (TravelStep | 'others')[]>> = {
  NR: ['P', 'EC', 'DA', 'others'],
  P: ['EC', 'DA', 'others', 'NR'],
  EC: ['DA', 'others', 'NR', 'P'],
  DA: ['others', 'NR', 'P', 'EC'],
};

const lacks = (info: InternationalInfo, step: TravelStep) => !info[FLAGS[step]];

/** The first missing step of another guest, starting with the guest after `index` and wrapping around. */
export function checkOtherPax(index: number, all: readonly InternationalInfo[]): TravelTarget | null {
  for (const info of [...all.slice(index + 1), ...all.slice(0, Math.max(index, 0))]) {
    const step = STEPS.find((each) => lacks(info, each));
    if (step) return { step, ...guestOf(info.identifier) };
  }
  return null;
}

/** The step to open after a save, based on the updated booking; null means the hub. */
export function nextTravelStep(saved: TravelStep, guest: TravelGuest, all: readonly InternationalInfo[]): TravelTarget | null {
  const index = all.findIndex(({ identifier }) => identifier === identifierOf(guest));
  const own = all[index];
  for (const next of FOLLOWING[saved]) {
    if (next === 'others') {
      const target = checkOtherPax(index, all);
      if (target) return target;
    } else if (own && lacks(own, next)) return { step: next, ...guest };
  }
  return null;
}
