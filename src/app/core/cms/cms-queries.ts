import { RICH_TEXT_WITH_BLOCK_RESOURCES, RICH_TEXT_WITH_RESOURCES, SYS_AND_META } from './cms-fragments';

// Every document that the app sends to the CMS. An argument without a value for its variable is ignored.

const PAGE = 'total skip limit';

// The home page

export const homePageSearchHeaderCollectionQuery = `
  query homePageSearchHeaderCollection {
    homePageSearchHeaderCollection(limit: 1) { ${PAGE} items { title travelProFlightSearch ...requiredNode ${SYS_AND_META} } }
  }`;

export const homeSinglePromoBannerCollectionQuery = `
  query homeSinglePromoBannerCollection($singlePromoBannerLimit: Int, $singlePromoBannerLocation: String) {
    singlePromoBannerCollection(limit: $singlePromoBannerLimit, where: { promoLocation: $singlePromoBannerLocation }) {
      ...singlePromoBannerCollectionFragment
    }
  }`;

export const frontPageRouteMapCollectionQuery = `
  query frontPageRouteMapCollection {
    frontPageRouteMapCollection(limit: 1) {
      total skip
      items { ...requiredNode title subtitle routeMapImage { url } destinationUrls ${SYS_AND_META} }
    }
  }`;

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

export const skinnyBannerQuery = `
  query skinnyBanner($skinnyBanner: Int) {
    skinnyBannerCollection(limit: $skinnyBanner) {
      items { title text linkText linkUrl operationalAlert relevantStations ${SYS_AND_META} }
    }
  }`;

// A search, a booking and the payment

export const bundleCollectionQuery = `
  query bundleCollection($limit: Int) { bundleModalCollection(limit: $limit) { items { bundleType bundlePerks } } }`;

export const availabilityPromoCollectionQuery = `
  query availabilityPromoCollection($limit: Int) { availabilityPromoCollection(limit: $limit) { ...availabilityPromoFragment } }`;

export const promoCodeBannerQuery = `
  query promoCodeBanner {
    promoCodeBannerCollection(limit: 1) {
      items { bannerText promoCode detailsCollection { items { header paragraphText } } }
    }
  }`;

export const cobrandPaymentPageCollectionQuery = `
  query cobrandPaymentPageCollection {
    cobrandPaymentPageContentCollection {
      ${PAGE}
      items {
        ...requiredNode
        ${SYS_AND_META}
        offerId image { ...requiredAsset } contentState normalHeader extraHeader headerSubtext
        bonusTavroPoints bonusTavroPointsSubtext statementCredit statementCreditSubtext
        iconsAndBenefits1stHeader iconsAndBenefits1st iconsAndBenefits2ndHeader iconsAndBenefits2nd
        inputPriceLabel discountPriceLabel finalPriceLabel standaloneSubtext ctaText termsApplyText termsApplyUrl finePrint
      }
    }
  }`;

export const singlePromoBannerCollectionQuery = `
  query singlePromoBannerCollection($limit: Int, $promoLocation: String, $promoType: String) {
    singlePromoBannerCollection(limit: $limit, where: { promoLocation: $promoLocation, promoType: $promoType }) {
      ...singlePromoBannerCollectionFragment
    }
  }`;

export const cobrand5050ComponentQuery = `
  query cobrand5050Component($id: String!) {
    cobrand5050Component(id: $id) {
      ...requiredEntry
      ...requiredNode
      title { ${RICH_TEXT_WITH_RESOURCES} }
      eyebrowText { ${RICH_TEXT_WITH_RESOURCES} }
      text { ${RICH_TEXT_WITH_RESOURCES} }
      buttonCopy buttonLink image { ...requiredAsset } imageAltText termsLink termsText entryTitle
      ${SYS_AND_META}
    }
  }`;

export const bookingAppUpdateQuery = `
  query bookingAppUpdate($id: String!) {
    bookingAppUpdate(id: $id) { title message updateButtonText cancelButtonText ios android }
  }`;

// Landing pages

const LANDING_PAGE = `
  sys { ...requiredSys publishedAt }
  slug pageTitle headerTitle backgroundColor metaTags
  seoMetadata { ...seoMetadataFields }
  headerText image { ...requiredAsset } imageAltText
  landingPageSubcomponentsCollection { ...landingPageSubcomponentsCollection }`;

export const getLandingPageBySlugQuery = `
  query getLandingPageBySlug($slug: String!) {
    landingPageCollection(where: { slug: $slug }, order: [sys_publishedAt_DESC], limit: 1) { ${PAGE} items { ${LANDING_PAGE} } }
  }`;

export const getLandingPageByEntryIdQuery = `
  query getLandingPageByEntryId($id: String!) { landingPage(id: $id) { ${LANDING_PAGE} } }`;

// News, the fleet and other pages that no screen shows yet

export const newsArticleByIdQuery = `
  query newsArticleById($id: String!) { newsArticle(id: $id) { ...requiredNode ...NewsArticle } }`;

export const newsArticleBySlugQuery = `
  query newsArticleBySlug($slug: String!) {
    newsArticleCollection(limit: 1, where: { slug: $slug }) { items { ...requiredNode ...NewsArticle } }
  }`;

export const newsArticleCollectionQuery = `
  query newsArticleCollection { newsArticleCollection(limit: 100) { items { title date preview slug } } }`;

export const articleQuery = `
  query article($id: String!) {
    article(id: $id) {
      title shortDescription articleType content { json } icon
      headerImage { url ${SYS_AND_META} }
      midPageImage { url ${SYS_AND_META} }
      ${SYS_AND_META}
    }
  }`;

export const appAdQuery = `
  query appAd($id: String!) {
    appAdvertisement(id: $id) { title subtitle content appleAppStoreLink googlePlayStoreLink ${SYS_AND_META} }
  }`;

export const emailSignUpQuery = `
  query emailSignUp($id: String!) {
    emailSignUp(id: $id) { advantagesList advantagesTitle buttonText description finePrint title }
  }`;

export const aircraftConfigCollectionQuery = `
  query aircraftConfigCollection($limit: Int) {
    aircraftConfigCollection(order: [displayOrder_ASC], limit: $limit) {
      items {
        equipmentType displayOrder aircraftAvatar { ...requiredAsset }
        layoutCollection { items { layoutId title ${SYS_AND_META} } }
        ${SYS_AND_META}
      }
    }
  }`;

export const aircraftLayoutQuery = `
  query aircraftLayout($id: String!) {
    aircraftLayout(id: $id) { layoutId title seatMap seatCounts ...amenitiesCollection ...seatTypeCollection }
  }`;

export const supportFooterQuery = `
  query supportFooter { supportFooterCollection { items { title helpText } } }`;

export const postcardImageByStationCodeQuery = `
  query postcardImageByStationCode($stationCode: String!) {
    postcardImageCollection(where: { stationCode: $stationCode }, limit: 1) {
      items { stationCode title image { url width height title } mobileImage { url width height title } }
    }
  }`;

export const postcardImagesQuery = `
  query postcardImages {
    postcardImageCollection(limit: 250) { items { stationCode image { url } mobileImage { url } } }
  }`;

export const dynamicRouteMapQuery = `
  query dynamicRouteMap { dynamicRouteMapCollection(limit: 1) { items { stations } } }`;

export const homeAboutUsMostRecentQuery = `
  query homeAboutUsMostRecent($promotionType: String!) {
    homeAboutUsCollection(limit: 1, where: { promotionType: $promotionType }) {
      items {
        ...requiredEntry
        title eyebrowText text { ${RICH_TEXT_WITH_BLOCK_RESOURCES} } ctaText ctaLink termsLink termsText image { ...requiredAsset }
        imageAltText position backgroundColor
      }
    }
  }`;

export const profileHeaderPromoQuery = `
  query profileHeaderPromo { profileHeaderPromoCollection(limit: 1) { items { contentState offerId ctaLink restrictionLink } } }`;

export const errorPageQuery = `
  query errorPage($limit: Int = 1) {
    errorPageCollection(limit: $limit) {
      items { heading subheading bodyText helpfulLinks backgroundImage { url } ${SYS_AND_META} }
    }
  }`;
