import type { InternationalInfo, TravelGuest, TravelStep } from './travel-info';
import { guestOf, hasCompleted, identifierOf, TRAVEL_STEPS } from './travel-info';

/** One guest's step, as a page to open. */
export type TravelTarget = TravelGuest & { step: TravelStep };

const firstMissing = (info: InternationalInfo | undefined, steps = TRAVEL_STEPS) => steps.find((step) => info && !hasCompleted(info, step));

/** The first missing step of another guest, starting with the guest after `index` and wrapping around. */
export function checkOtherPax(index: number, all: readonly InternationalInfo[]): TravelTarget | null {
  for (const info of [...all.slice(index + 1), ...all.slice(0, Math.max(index, 0))]) {
    const step = firstMissing(info);
    if (step) return { step, ...guestOf(info.identifier) };
  }
  return null;
}

/**
 * The step to open after a save, based on the updated booking: the guest's later steps, then the other guests', then the guest's earlier
 * ones; null means the hub. The saved step itself isn't repeated, even if something in it is still missing.
 */
export function nextTravelStep(saved: TravelStep, guest: TravelGuest, all: readonly InternationalInfo[]): TravelTarget | null {
  const index = all.findIndex(({ identifier }) => identifier === identifierOf(guest));
  const at = TRAVEL_STEPS.indexOf(saved);
  const own = (steps: readonly TravelStep[]) => {
    const step = firstMissing(all[index], steps);
    return step ? { step, ...guest } : null;
  };
  return own(TRAVEL_STEPS.slice(at + 1)) ?? checkOtherPax(index, all) ?? own(TRAVEL_STEPS.slice(0, at));
}
