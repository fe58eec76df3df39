import type { BrowserOptions } from '../../platform/browser/browser-service';

/** Tell the web site where the traveller opened the privacy notice. */
export const privacyTags: BrowserOptions = {
  utmTags: [
    { tag: 'utm_campaign', value: 'profile_preferences' },
    { tag: 'utm_content', value: 'privacy_policy' },
  ],
};
