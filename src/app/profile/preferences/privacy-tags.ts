import type { BrowserOptions } from '../../platform/browser/browser-service';

/** Tells the web site where the privacy notice was opened. */
export const privacyTags: BrowserOptions = {
  utmTags: [
    { tag: 'utm_campaign', value: 'profile_preferences' },
    { tag: 'utm_content', value: 'privacy_policy' },
  ],
};
