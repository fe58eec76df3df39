import type { Wire } from '../../kernel/call';

/** The content types in the airline's content space, with the fields that editors fill in. */
const fields = {
  AvailabilityPromo:
    'promoType headerTitle subtitle iconsAndBenefits restrictionText restrictionLink statementCreditAmount tavroPointsAmount',
  BookingAppUpdate: 'title message updateButtonText cancelButtonText ios android',
  BundleModal: 'bundleType bundlePerks',
  Cobrand5050Component: 'title eyebrowText text buttonCopy buttonLink image imageAltText termsLink termsText entryTitle',
  CobrandPaymentPageContent:
    'offerId image contentState normalHeader extraHeader headerSubtext bonusTavroPoints bonusTavroPointsSubtext statementCredit ' +
    'statementCreditSubtext iconsAndBenefits1stHeader iconsAndBenefits1st iconsAndBenefits2ndHeader iconsAndBenefits2nd inputPriceLabel ' +
    'discountPriceLabel finalPriceLabel standaloneSubtext ctaText termsApplyText termsApplyUrl finePrint',
  CobrandSkinnyBanner: 'offerHeader offerSubcopy contentType ctaText ctaLink termsLinkText termsLinkUrl image',
  CrisisBanner: 'title subtitle description image linkTitle linkUrl display solemnMode',
  FiftyFiftyComponent: 'title eyebrowText text ctaText ctaLink termsLink termsText image imageAltText position backgroundColor',
  FlightSearchMedia:
    'header isTopLineH4 hasAsteriskDesktop hasAsteriskMobile topLineDesktop mainTextDesktop descriptionDesktop termsLinkDesktop ' +
    'linkUrlDesktop topLineMobile mainTextMobile descriptionMobile termsLinkMobile linkUrlMobile videoSrcDesktop imageSrcDesktop ' +
    'videoSourceMobile imageSourceMobile',
  FrontPageRouteMap: 'title subtitle routeMapImage destinationUrls',
  HomeAboutUs: 'promotionType title eyebrowText text ctaText ctaLink termsLink termsText image imageAltText position backgroundColor',
  HomeOurPerks: 'title body cardLink image colorTheme',
  HomePageSearchHeader: 'title travelProFlightSearch',
  LandingPage:
    'slug pageTitle headerTitle backgroundColor metaTags seoMetadata headerText image imageAltText landingPageSubcomponentsCollection',
  NewsletterSignup: 'title description buttonText disclaimer',
  PromoCodeBanner: 'bannerText promoCode detailsCollection',
  PromoCodeDetail: 'header paragraphText',
  SecondaryPromoComponents: 'title body cardLink restrictionText restrictionLink image imageAltText evergreen colorTheme',
  SeoMetadata: 'pageTitle pageDescription titlePositionLeft noIndex noFollow canonicalLink schemaMarkup image',
  SinglePromoBanner:
    'promoType promoLocation offerId headerEyebrow headerTitle promotionText fareEyebrow fareAmount fareText variation iconsAndBenefits ' +
    'ctaText ctaLink restrictionText restrictionLink finePrint image169 image32 imageDescription colorTheme layout',
  SkinnyBanner: 'title text linkText linkUrl operationalAlert relevantStations',
  StaticSearchMedia:
    'isTopLineH4 hasAsteriskDesktop hasAsteriskMobile mainTextDesktop topLineDesktop descriptionDesktop linkUrlDesktop termsLinkDesktop ' +
    'buttonDesktop buttonCtaDesktop gradientDesktop imageAltTextDesktop imageSourceDesktop mainTextMobile topLineMobile descriptionMobile ' +
    'linkUrlMobile termsLinkMobile buttonMobile buttonCtaMobile gradientMobile imageAltTextMobile imageSourceMobile',
  TextSectionComponent: 'title eyebrowText text ctaText ctaLink backgroundColor',
  ThreeAcrossComponent: 'backgroundColor cardComponentsCollection textComponentReference',
} as const;
export type ContentType = keyof typeof fields;

const meta = (id: string) => ({
  _id: id,
  sys: { id, spaceId: 'tavrosandbox', environmentId: 'staging', publishedAt: '2026-01-15T09:00:00.000Z' },
  contentfulMetadata: { tags: [], concepts: [] },
});

/** An entry. Fields that its editor left empty are null. */
export const entry = (type: ContentType, id: string, content: Record<string, Wire>): Wire => ({
  __typename: type,
  __interfaces: ['Entry', '_Node'],
  ...meta(id),
  ...Object.fromEntries(fields[type].split(' ').map((name) => [name, null])),
  ...content,
});

/** The entries that an entry links to or a query finds, up to the requested number. */
export const collection = (all: Wire[], limit = 100): Wire => ({ total: all.length, skip: 0, limit, items: all.slice(0, limit) });

/** A picture in the content space, with its address. */
export const picture = (address: string, name: string, description = ''): Wire => ({
  __typename: 'Asset',
  ...meta(name),
  url: `${address}/cms/pictures/${name}.svg`,
  title: name,
  description,
  width: 960,
  height: 640,
});

/** A rich text made of plain paragraphs. */
export const richText = (...paragraphs: string[]): Wire => ({
  json: {
    nodeType: 'document',
    data: {},
    content: paragraphs.map((value) => ({
      nodeType: 'paragraph',
      data: {},
      content: [{ nodeType: 'text', value, marks: [], data: {} }],
    })),
  },
  links: {
    entries: { inline: [], hyperlink: [], block: [] },
    assets: { hyperlink: [], block: [] },
    resources: { inline: [], hyperlink: [], block: [] },
  },
});

/** The address of a page of the app, for editors' links. All airlines share one app, so a test airline's own path is left out. */
export const appPage = (address: string, path: string) => `${address.replace(/\/worlds\/.*/, '')}/tabs${path}`;
