import type { FarePrices } from './prices';

/** The chosen fare and bundle for one direction, priced for one guest. */
export interface SelectedFare extends FarePrices {
  fareKey: string;
  bundleCode: string;
}
