import { SharedLinks } from '../../core/config/shared-links';
import type { BrowserService } from '../../platform/browser/browser-service';

const site = SharedLinks.BaseFlytavroLink;
const campaign = (content: string) => [
  { tag: 'utm_campaign', value: 'payment' },
  { tag: 'utm_content', value: content },
];

/** The pages with the terms. A link that isn't listed is already a full address. */
const pages: Readonly<Partial<Record<string, { url: string; utmTags?: ReturnType<typeof campaign> }>>> = {
  [SharedLinks.TermsOfUseLink]: { url: `${site}${SharedLinks.TermsOfUseLink}`, utmTags: campaign('Terms_of_Use') },
  [SharedLinks.FareRulesLink]: { url: `${site}${SharedLinks.FareRulesLink}`, utmTags: campaign('Fare_Rules') },
  [SharedLinks.PrivacyPolicyLink]: { url: SharedLinks.PrivacyPolicyPDF },
  [SharedLinks.GroupBookingTermsLink]: { url: `${site}${SharedLinks.GroupBookingTermsLink}` },
};

export const termsAddress = (link: string) => pages[link]?.url ?? link;

/** Opens terms that the traveller accepts by paying, without leaving the payment page. */
export function openPaymentTermsLink(browser: BrowserService, link: string) {
  const utmTags = pages[link]?.utmTags;
  void browser.openPage(termsAddress(link), ...(utmTags ? [{ utmTags }] : []));
}
