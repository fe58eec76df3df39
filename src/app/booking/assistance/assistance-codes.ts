import type { AssistanceModal } from '../../core/model/booking/ssr-codes';
import { ASSISTANCE, ASSISTANCE_SSR_CODES, MOBILITY_LEVEL_CODES, WHEELCHAIR_DEVICE_CODES } from '../../core/model/booking/ssr-codes';

export const ASSISTANCE_TITLES_BY_SSR_CODE: Readonly<Partial<Record<string, AssistanceModal>>> = Object.fromEntries(
  ASSISTANCE_SSR_CODES.map((code) => [code, ASSISTANCE[code].kind]),
);

const MOBILITY: readonly string[] = [...MOBILITY_LEVEL_CODES, ...WHEELCHAIR_DEVICE_CODES];

/** Whether the service is about getting around: how far the guest can walk, or a wheelchair the guest brings. */
export const isMobilitySsr = (code: string) => MOBILITY.includes(code);
