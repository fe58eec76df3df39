import type { Maybe } from '../model/maybe';

// The content as editors enter it: every field may be empty.

/** The places for promotions, with the CMS's own names. */
export enum PromoLocation {
  HOME_PAGE = 'HOME_PAGE',
  INFLIGHT_PAGE = 'INFLIGHT_PAGE',
}

/** The audience of a promotion: everyone, travellers who might want the airline's card, or those who have it. */
export enum PromoType {
  REGULAR_PROMO = 'REGULAR_PROMO',
  COBRAND_APPLY = 'COBRAND_APPLY',
  COBRAND_EARN = 'COBRAND_EARN',
}

type Texts<Field extends string> = Partial<Record<Field, string | null>>;
type Flags<Field extends string> = Partial<Record<Field, boolean | null>>;

interface Entry {
  sys?: { id: string };
}

export interface CmsAsset extends Entry, Texts<'url' | 'description'> {}

/** A tree of nodes, which `richTextToHtml` turns into markup. */
export interface RichTextDocument {
  nodeType: string;
  data?: object;
  content?: object[];
}

export interface RichText {
  json?: Maybe<RichTextDocument>;
}

export interface SkinnyBannerEntry extends Entry, Texts<'title' | 'text' | 'linkText' | 'linkUrl'>, Flags<'operationalAlert'> {
  /** Station codes, separated by ",". */
  relevantStations?: Maybe<string>;
}

export interface SinglePromoBannerEntry
  extends
    Entry,
    Texts<'offerId' | 'headerEyebrow' | 'headerTitle' | 'promotionText' | 'fareEyebrow' | 'fareAmount' | 'fareText' | 'variation'>,
    Texts<'ctaText' | 'ctaLink' | 'restrictionText' | 'restrictionLink' | 'finePrint' | 'imageDescription' | 'colorTheme' | 'layout'> {
  promoType?: Maybe<PromoType>;
  promoLocation?: Maybe<PromoLocation>;
  /** Markdown. */
  iconsAndBenefits?: Maybe<string>;
  image32?: Maybe<CmsAsset>;
  image169?: Maybe<CmsAsset>;
}

export interface CobrandSkinnyBannerEntry extends Entry, Texts<'ctaText' | 'ctaLink' | 'termsLinkText' | 'termsLinkUrl'> {
  contentType?: Maybe<PromoType>;
  offerHeader?: Maybe<RichText>;
  offerSubcopy?: Maybe<RichText>;
  image?: Maybe<CmsAsset>;
}

/** A card with a picture. On landing pages its text is rich, elsewhere it is plain. */
export interface SecondaryPromo
  extends Entry, Texts<'title' | 'cardLink' | 'restrictionText' | 'restrictionLink' | 'imageAltText' | 'colorTheme'>, Flags<'evergreen'> {
  body?: Maybe<string | RichText>;
  image?: Maybe<CmsAsset>;
}

export interface HomeAboutUs
  extends
    Entry,
    Texts<'title' | 'eyebrowText' | 'ctaText' | 'ctaLink' | 'termsLink' | 'termsText' | 'imageAltText' | 'position' | 'backgroundColor'> {
  text?: Maybe<RichText>;
  image?: Maybe<CmsAsset>;
}

export interface HomePageSearchHeader extends Entry, Texts<'title'> {
  travelProFlightSearch?: unknown;
}

export interface FrontPageRouteMap extends Entry, Texts<'title' | 'subtitle'> {
  routeMapImage?: Maybe<CmsAsset>;
  destinationUrls?: unknown;
}

export interface CrisisBanner
  extends Entry, Texts<'title' | 'subtitle' | 'description' | 'linkTitle' | 'linkUrl'>, Flags<'display' | 'solemnMode'> {
  image?: Maybe<CmsAsset>;
}

export type NewsletterSignup = Entry & Texts<'title' | 'description' | 'buttonText' | 'disclaimer'>;

/** The texts next to the flight search, for phones and for wide screens. */
type SearchTexts = Texts<`${'topLine' | 'mainText' | 'description' | 'termsLink' | 'linkUrl'}${'Desktop' | 'Mobile'}`> &
  Flags<'isTopLineH4' | 'hasAsteriskDesktop' | 'hasAsteriskMobile'>;

export type FlightSearchMediaEntry = SearchTexts &
  Texts<'header'> &
  Partial<Record<'videoSrcDesktop' | 'imageSrcDesktop' | 'videoSourceMobile' | 'imageSourceMobile', Maybe<CmsAsset>>>;

export type StaticSearchMedia = Entry &
  SearchTexts &
  Texts<`imageAltText${'Desktop' | 'Mobile'}`> &
  Partial<Record<`${'button' | 'buttonCta' | 'gradient'}${'Desktop' | 'Mobile'}`, unknown>> &
  Partial<Record<`imageSource${'Desktop' | 'Mobile'}`, Maybe<CmsAsset>>>;

export interface PromoCodeBannerEntry extends Texts<'bannerText' | 'promoCode'> {
  detailsCollection?: Maybe<{ items: Texts<'header' | 'paragraphText'>[] }>;
}

export interface BundlePerks {
  bundleType?: Maybe<string>;
  bundlePerks?: Maybe<string[]>;
}

export interface AvailabilityPromo extends Entry, Texts<'headerTitle' | 'subtitle' | 'restrictionText' | 'restrictionLink'> {
  promoType?: Maybe<PromoType>;
  /** Markdown. */
  iconsAndBenefits?: Maybe<string>;
  statementCreditAmount?: Maybe<number>;
  tavroPointsAmount?: Maybe<number>;
}

export interface CobrandPaymentPageContent
  extends
    Entry,
    Texts<'offerId' | 'normalHeader' | 'extraHeader' | 'headerSubtext' | 'bonusTavroPointsSubtext' | 'statementCreditSubtext'>,
    Texts<'iconsAndBenefits1stHeader' | 'iconsAndBenefits2ndHeader' | 'inputPriceLabel' | 'discountPriceLabel' | 'finalPriceLabel'>,
    Texts<'standaloneSubtext' | 'ctaText' | 'termsApplyText' | 'termsApplyUrl' | 'finePrint'> {
  /** The state of the offer that the entry is for. */
  contentState?: Maybe<string>;
  image?: Maybe<CmsAsset>;
  bonusTavroPoints?: Maybe<number>;
  statementCredit?: Maybe<number>;
  /** Markdown. */
  iconsAndBenefits1st?: Maybe<string>;
  /** Markdown. */
  iconsAndBenefits2nd?: Maybe<string>;
}

export interface Cobrand5050
  extends
    Entry,
    Texts<'buttonCopy' | 'buttonLink' | 'imageAltText' | 'termsLink' | 'termsText' | 'entryTitle'>,
    Partial<Record<'title' | 'eyebrowText' | 'text', Maybe<RichText>>> {
  image?: Maybe<CmsAsset>;
}

export interface BookingAppUpdate extends Texts<'title' | 'message' | 'updateButtonText' | 'cancelButtonText'> {
  ios?: Maybe<StoreVersion>;
  android?: Maybe<StoreVersion>;
}

export interface StoreVersion {
  /** The app's page in the store. */
  url: string;
  /** The lowest version that still works, such as "2.4.0". */
  minVersion: string;
}

export interface SeoMetadata
  extends Texts<'pageTitle' | 'pageDescription' | 'canonicalLink'>, Flags<'titlePositionLeft' | 'noIndex' | 'noFollow'> {
  schemaMarkup?: unknown;
  image?: Maybe<CmsAsset>;
}

/** The fields with which an entry describes the page that shows it. */
export interface PageEntry extends Texts<'pageTitle'> {
  /** An object, or its JSON text. */
  metaTags?: unknown;
  seoMetadata?: Maybe<SeoMetadata>;
  image169?: Maybe<CmsAsset>;
  image?: Maybe<CmsAsset>;
}

export interface LandingPageEntry
  extends Entry, PageEntry, Texts<'slug' | 'headerTitle' | 'headerText' | 'backgroundColor' | 'imageAltText'> {
  landingPageSubcomponentsCollection?: Maybe<{ items: Maybe<LandingPageBlock>[] }>;
}

export interface TextSectionEntry extends Entry, Texts<'title' | 'eyebrowText' | 'ctaText' | 'ctaLink' | 'backgroundColor'> {
  text?: Maybe<RichText>;
}

export type FiftyFiftyEntry = HomeAboutUs;

/** The blocks of a landing page. */
export type LandingPageBlock =
  | (TextSectionEntry & { __typename: 'TextSectionComponent' })
  | (FiftyFiftyEntry & { __typename: 'FiftyFiftyComponent' })
  | (Entry &
      Texts<'youtubeEmbedLink' | 'altText' | 'backgroundColor'> & {
        __typename: 'YoutubeComponent';
        textComponentReference?: Maybe<TextSectionEntry>;
      })
  | (Entry &
      Texts<'backgroundColor'> & {
        __typename: 'ThreeAcrossComponent';
        textComponentReference?: Maybe<TextSectionEntry>;
        cardComponentsCollection?: Maybe<{ items: SecondaryPromo[] }>;
      })
  | (Entry & Texts<'title'> & Flags<'topOfPage'> & { __typename: 'FlightSearchComponent' });

export interface Postcard {
  airport: string;
  city: null;
  largeUrl: string | null;
  smallUrl: string | null;
}
