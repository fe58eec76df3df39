/*
 * Holds the GraphQL documents as plain strings, with shared selections spliced in when the module
 * loads. Spreads such as ...requiredNode remain in the text as names, so the fragments they refer
 * to have to be sent along with the document. A document asks either for one entry by its id or
 * for a collection, whose entries sit one level deeper under items. The selected field names
 * become the keys of the answer, so a change to a selection has to be matched in the content types
 * and in the methods that read them.
 */
import { RICH_TEXT, RICH_TEXT_WITH_BLOCK_RESOURCES, RICH_TEXT_WITH_RESOURCES, SYS_AND_META } from './cms-fragments';

// All documents for the CMS but those of the first screen. An argument without a value for its variable is ignored.

const PAGE = 'total skip limit';
/**
 * Shared by landing pages and news articles, so a field added here becomes available to the
 * metadata of both.
 */
const SEO_METADATA = 'pageTitle pageDescription titlePositionLeft noIndex noFollow canonicalLink schemaMarkup image { url }';

// A search, a booking and the payment

export const bundleCollectionQuery = `
  query bundleCollection($limit: Int) { bundleModalCollection(limit: $limit) { items { bundleType bundlePerks } } }`;

/**
 * CmsService passes no limit here, so the CMS applies its own default.
 */
export const availabilityPromoCollectionQuery = `
  query availabilityPromoCollection($limit: Int) {
    availabilityPromoCollection(limit: $limit) {
      ${PAGE}
      items {
        promoType headerTitle subtitle iconsAndBenefits restrictionText restrictionLink statementCreditAmount tavroPointsAmount
        ${SYS_AND_META}
      }
    }
  }`;

/**
 * One banner is enough, as its several details hang below it in detailsCollection.
 */
export const promoCodeBannerQuery = `
  query promoCodeBanner {
    promoCodeBannerCollection(limit: 1) {
      items { bannerText promoCode detailsCollection { items { header paragraphText } } }
    }
  }`;

/**
 * Fetches the content for every card state in one go, without a filter. contentState in each item
 * tells the caller which state it is for.
 */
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

/**
 * The fragment is spread on the collection, not on an item, so everything read from the answer,
 * items included, has to be selected in the fragment. Leaving out promoLocation or promoType
 * widens the search instead of emptying it.
 */
export const singlePromoBannerCollectionQuery = `
  query singlePromoBannerCollection($limit: Int, $promoLocation: String, $promoType: String) {
    singlePromoBannerCollection(limit: $limit, where: { promoLocation: $promoLocation, promoType: $promoType }) {
      ...singlePromoBannerCollectionFragment
    }
  }`;

/**
 * Title, eyebrow and text are all rich text here and need selections of their own, unlike in
 * TEXT_SECTION, where only the text is.
 */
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

// Landing pages

const TEXT_SECTION = `title eyebrowText text { ${RICH_TEXT} } ctaText ctaLink backgroundColor`;

/**
 * Shared by the queries by slug and by id, so that both return the same page. The blocks are of
 * mixed types: __typename tells them apart, and each inline fragment applies to one type only. A
 * block of a type not listed here comes back with nothing but its __typename, so a new kind of
 * block needs a fragment of its own. A row of cards is cut off after three.
 */
const LANDING_PAGE = `
  sys { ...requiredSys publishedAt }
  slug pageTitle headerTitle backgroundColor metaTags
  seoMetadata { ${SEO_METADATA} }
  headerText image { ...requiredAsset } imageAltText
  landingPageSubcomponentsCollection {
    ${PAGE}
    items {
      __typename
      ... on YoutubeComponent {
        ...requiredEntry
        youtubeEmbedLink backgroundColor altText
        textComponentReference { ...requiredEntry ${TEXT_SECTION} }
      }
      ... on TextSectionComponent { ...requiredEntry ${TEXT_SECTION} }
      ... on ThreeAcrossComponent {
        ...requiredEntry
        backgroundColor
        cardComponentsCollection(limit: 3) {
          ${PAGE}
          items {
            title body { ${RICH_TEXT} } cardLink restrictionText restrictionLink image { ...requiredAsset } imageAltText
            ...requiredEntry
          }
        }
        textComponentReference { ...requiredEntry ${TEXT_SECTION} }
      }
      ... on FiftyFiftyComponent {
        ...requiredEntry
        title eyebrowText text { ${RICH_TEXT} } ctaText ctaLink termsLink termsText image { ...requiredAsset } imageAltText
        position backgroundColor
      }
      ... on FlightSearchComponent { ...requiredEntry title topOfPage }
    }
  }`;

/**
 * If several pages share a slug, the order and the limit together pick the one published last. An
 * unknown slug gives an empty items list, which getLandingPageBySlug turns into an error.
 */
export const getLandingPageBySlugQuery = `
  query getLandingPageBySlug($slug: String!) {
    landingPageCollection(where: { slug: $slug }, order: [sys_publishedAt_DESC], limit: 1) { ${PAGE} items { ${LANDING_PAGE} } }
  }`;

/**
 * The page sits directly under landingPage, without an items level, so CmsService reads it with
 * entry.
 */
export const getLandingPageByEntryIdQuery = `
  query getLandingPageByEntryId($id: String!) { landingPage(id: $id) { ${LANDING_PAGE} } }`;

// News, the fleet and other pages that no screen shows yet

const NEWS_ARTICLE = `
  ...requiredNode
  title subtitle date preview
  content { ${RICH_TEXT_WITH_RESOURCES} }
  image169 { url ${SYS_AND_META} }
  altText caption slug metaTags pageTitle
  seoMetadata { ${SEO_METADATA} }
  pdf { ...requiredAsset }
  ${SYS_AND_META}`;

/**
 * The selection includes metaTags, pageTitle and seoMetadata because CmsService also describes the
 * page with the article it loads.
 */
export const newsArticleByIdQuery = `
  query newsArticleById($id: String!) { newsArticle(id: $id) { ${NEWS_ARTICLE} } }`;

/**
 * Selects the same fields as the query by id, but inside items, which is empty if no article has
 * the slug.
 */
export const newsArticleBySlugQuery = `
  query newsArticleBySlug($slug: String!) {
    newsArticleCollection(limit: 1, where: { slug: $slug }) { items { ${NEWS_ARTICLE} } }
  }`;

/**
 * Only what a list needs, for at most 100 articles. The slug leads to the full text through
 * newsArticleBySlugQuery.
 */
export const newsArticleCollectionQuery = `
  query newsArticleCollection { newsArticleCollection(limit: 100) { items { title date preview slug } } }`;

/**
 * Takes the body as bare json, where news articles splice in a shared rich text selection.
 */
export const articleQuery = `
  query article($id: String!) {
    article(id: $id) {
      title shortDescription articleType content { json } icon
      headerImage { url ${SYS_AND_META} }
      midPageImage { url ${SYS_AND_META} }
      ${SYS_AND_META}
    }
  }`;

/**
 * The answer's key is the field name appAdvertisement, not the operation name appAd.
 */
export const appAdQuery = `
  query appAd($id: String!) {
    appAdvertisement(id: $id) { title subtitle content appleAppStoreLink googlePlayStoreLink ${SYS_AND_META} }
  }`;

export const emailSignUpQuery = `
  query emailSignUp($id: String!) {
    emailSignUp(id: $id) { advantagesList advantagesTitle buttonText description finePrint title }
  }`;

/**
 * The CMS sorts by displayOrder, so the items arrive ready to show. Layouts come without their
 * seat maps, which aircraftLayoutQuery loads one at a time.
 */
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

/**
 * The variable is the entry's id in the CMS. layoutId is an ordinary field of the entry and cannot
 * be used in its place.
 */
export const aircraftLayoutQuery = `
  query aircraftLayout($id: String!) {
    aircraftLayout(id: $id) {
      layoutId title seatMap seatCounts
      amenitiesCollection { ${PAGE} items { ...requiredNode id image { ...requiredAsset } label ${SYS_AND_META} } }
      seatTypeCollection {
        ${PAGE}
        items { ...requiredNode seatType seatTitle seatDimensions underSeatDimensions image { ...requiredAsset } ${SYS_AND_META} }
      }
    }
  }`;

export const supportFooterQuery = `
  query supportFooter { supportFooterCollection { items { title helpText } } }`;

/**
 * Filters by station and takes one match. Width and height come along here, unlike in the query
 * for all postcards.
 */
export const postcardImageByStationCodeQuery = `
  query postcardImageByStationCode($stationCode: String!) {
    postcardImageCollection(where: { stationCode: $stationCode }, limit: 1) {
      items { stationCode title image { url width height title } mobileImage { url width height title } }
    }
  }`;

/**
 * Asks only for the addresses of the images, which is all that getDestinationPostcards uses
 * besides the station. The limit is explicit because the CMS would otherwise apply its own.
 */
export const postcardImagesQuery = `
  query postcardImages {
    postcardImageCollection(limit: 250) { items { stationCode image { url } mobileImage { url } } }
  }`;

export const dynamicRouteMapQuery = `
  query dynamicRouteMap { dynamicRouteMapCollection(limit: 1) { items { stations } } }`;

/**
 * The filter is required, so each type of promotion takes a request of its own. CmsService sends
 * it once for earning and once for applying.
 */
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

/**
 * The default belongs to the document, so a request without the variable still gets one page.
 */
export const errorPageQuery = `
  query errorPage($limit: Int = 1) {
    errorPageCollection(limit: $limit) {
      items { heading subheading bodyText helpfulLinks backgroundImage { url } ${SYS_AND_META} }
    }
  }`;
