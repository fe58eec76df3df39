import { registerPlugin } from '@capacitor/core';

interface RateAppPlugin {
  /** Requests the review prompt of the phone's app store, which doesn't report whether it is shown. */
  requestReview(): Promise<void>;
}

/** Browsers have no app store. */
const inBrowser: RateAppPlugin = { requestReview: () => Promise.resolve() };

export const RateApp = registerPlugin<RateAppPlugin>('RateApp', { web: inBrowser });
