import { BUNDLES } from '../../core/model/booking/bundles';

/** The colour of each fare bundle, and of a fare without one, by the names that icons accept. */
export const FARE_COLORS: Readonly<Partial<Record<string, string>>> = Object.fromEntries(
  Object.values(BUNDLES).map(({ theme, color }) => [theme, color]),
);
