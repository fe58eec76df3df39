import { Capacitor, registerPlugin } from '@capacitor/core';

interface RateAppPlugin {
  /** Requests the review prompt of the phone's app store, which doesn't report whether it is shown. */
  requestReview(): Promise<void>;
}

/** Browsers have no app store. */
const inBrowser: RateAppPlugin = { requestReview: () => Promise.resolve() };

const PLUGIN = 'RateApp';

export const RateApp = registerPlugin<RateAppPlugin>(PLUGIN, { web: inBrowser });

/** An app that was built without the plugin can't ask for a review. */
export const canRateApp = () => Capacitor.isPluginAvailable(PLUGIN);
