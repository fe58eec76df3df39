import { registerPlugin } from '@capacitor/core';

interface RateAppPlugin {
  /** Asks the phone's store for its review sheet; whether it shows one isn't told. */
  requestReview(): Promise<void>;
}

/** A browser has no store to ask. */
const inBrowser: RateAppPlugin = { requestReview: () => Promise.resolve() };

export const RateApp = registerPlugin<RateAppPlugin>('RateApp', { web: inBrowser });
