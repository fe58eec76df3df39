/*
 * Holds the GraphQL documents that `HomeCmsService` sends, as plain strings. Shared selections
 * come in two ways: constants such as `SYS_AND_META` are pasted in when the module loads, while
 * spreads such as `...requiredNode` are only named, and GraphQL needs their definitions in the
 * same request. Collections have to select `items`, because the service unpacks that field. Where
 * it takes just the first item, the document already asks for one.
 */
import { RICH_TEXT_WITH_RESOURCES, SYS_AND_META } from './cms-fragments';

// The documents for the first screen; `cms-queries.ts` has all others. An argument without a value for its variable is ignored.

const PAGE = 'total skip limit';

// The home page

export const homePageSearchHeaderCollectionQuery = `
  query homePageSearchHeaderCollection {
    homePageSearchHeaderCollection(limit: 1) { ${PAGE} items { title travelProFlightSearch ...requiredNode ${SYS_AND_META} } }
  }`;

/**
 * Both variables come from `HomeCmsService`, so renaming one here means renaming it there too.
 */
export const homeSinglePromoBannerCollectionQuery = `
  query homeSinglePromoBannerCollection($singlePromoBannerLimit: Int, $singlePromoBannerLocation: String) {
    singlePromoBannerCollection(limit: $singlePromoBannerLimit, where: { promoLocation: $singlePromoBannerLocation }) {
      ...singlePromoBannerCollectionFragment
    }
  }`;

/**
 * With a limit of one and no order, the document doesn't say which of several entries comes back.
 */
export const frontPageRouteMapCollectionQuery = `
  query frontPageRouteMapCollection {
    frontPageRouteMapCollection(limit: 1) {
      total skip
      items { ...requiredNode title subtitle routeMapImage { url } destinationUrls ${SYS_AND_META} }
    }
  }`;

/**
 * The service passes no value for `$secondaryPromoComponents`, so the server's own limit applies.
 */
export const secondaryPromoComponentsCollectionQuery = `
  query secondaryPromoComponentsCollection($secondaryPromoComponents: Int) {
    secondaryPromoComponentsCollection(limit: $secondaryPromoComponents) {
      ${PAGE}
      items {
        ...requiredNode
        title body cardLink restrictionText restrictionLink image { ...requiredAsset description } evergreen colorTheme
        ${SYS_AND_META}
      }
    }
  }`;

export const homeOurPerksCollectionQuery = `
  query homeOurPerksCollection($ourPerksSection: Int) {
    homeOurPerksCollection(limit: $ourPerksSection) {
      items { ...requiredNode title body cardLink image { ...requiredAsset description } colorTheme ${SYS_AND_META} }
    }
  }`;

/**
 * The filter comes before the limit: an entry of another promotion type is passed over and doesn't
 * use up the single place.
 */
export const homeAboutUsCollectionQuery = `
  query homeAboutUsCollection {
    homeAboutUsCollection(limit: 1, where: { promotionType: "REGULAR_PROMO" }) {
      items {
        ...requiredEntry
        ...requiredNode
        title eyebrowText text { ${RICH_TEXT_WITH_RESOURCES} } ctaText ctaLink image { ...requiredAsset } imageAltText position
        backgroundColor
      }
    }
  }`;

/**
 * `display` is only handed over, not filtered on, so the entry arrives whatever its value is.
 */
export const crisisBannerCollectionQuery = `
  query crisisBannerCollection {
    crisisBannerCollection(limit: 1) {
      ${PAGE}
      items {
        ...requiredNode
        title subtitle description image { url } linkTitle linkUrl display solemnMode
        ${SYS_AND_META}
      }
    }
  }`;

export const newsletterSignupCollectionQuery = `
  query newsletterSignupCollection {
    newsletterSignupCollection(limit: 1) {
      ${PAGE}
      items { ...requiredNode title description buttonText disclaimer ${SYS_AND_META} }
    }
  }`;

/**
 * Desktop and mobile variants come in one answer, so a change of layout needs no second request.
 * The names must stay as the CMS spells them, even where they differ, as in `videoSrcDesktop` and
 * `videoSourceMobile`.
 */
export const flightSearchMediaQuery = `
  query flightSearchMedia {
    flightSearchMediaCollection(limit: 1) {
      items {
        header isTopLineH4 hasAsteriskDesktop hasAsteriskMobile
        topLineDesktop mainTextDesktop descriptionDesktop termsLinkDesktop linkUrlDesktop
        topLineMobile mainTextMobile descriptionMobile termsLinkMobile linkUrlMobile
        videoSrcDesktop { url } imageSrcDesktop { url } videoSourceMobile { url } imageSourceMobile { url }
      }
    }
  }`;

export const staticSearchMediaQuery = `
  query staticSearchMedia {
    staticSearchMediaCollection(limit: 1) {
      items {
        ...requiredNode
        ${SYS_AND_META}
        isTopLineH4 hasAsteriskDesktop hasAsteriskMobile
        mainTextDesktop topLineDesktop descriptionDesktop linkUrlDesktop termsLinkDesktop buttonDesktop buttonCtaDesktop
        gradientDesktop imageAltTextDesktop imageSourceDesktop { ...requiredAsset }
        mainTextMobile topLineMobile descriptionMobile linkUrlMobile termsLinkMobile buttonMobile buttonCtaMobile
        gradientMobile imageAltTextMobile imageSourceMobile { ...requiredAsset }
      }
    }
  }`;

/**
 * Sets no limit, so the server's default decides how many offers come; `total` shows whether there
 * are more.
 */
export const cobrandSkinnyBannerCollectionQuery = `
  query cobrandSkinnyBannerCollection {
    cobrandSkinnyBannerCollection {
      ${PAGE}
      items {
        ...requiredNode
        ${SYS_AND_META}
        offerHeader { ${RICH_TEXT_WITH_RESOURCES} }
        offerSubcopy { ${RICH_TEXT_WITH_RESOURCES} }
        contentType ctaText ctaLink termsLinkText termsLinkUrl image { ...requiredAsset }
      }
    }
  }`;

/**
 * `SkinnyBannerService` needs `operationalAlert` to put alerts first, and `text` and `linkText` to
 * recognise a closed message. A low limit could hide an alert: with news first and a storm second,
 * a limit of 1 would return only the news.
 */
export const skinnyBannerQuery = `
  query skinnyBanner($skinnyBanner: Int) {
    skinnyBannerCollection(limit: $skinnyBanner) {
      items { title text linkText linkUrl operationalAlert relevantStations ${SYS_AND_META} }
    }
  }`;

/**
 * Reads a single entry by its id, so the answer has no `items` and goes through `entry` in the
 * service. The `!` makes the server reject a request without an id.
 */
export const bookingAppUpdateQuery = `
  query bookingAppUpdate($id: String!) {
    bookingAppUpdate(id: $id) { title message updateButtonText cancelButtonText ios android }
  }`;
