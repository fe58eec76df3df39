// The fragments that the CMS documents share. `CmsClient` adds to each document the ones that it uses.

export const SYS_AND_META = 'sys { ...requiredSys } contentfulMetadata { ...requiredMeta }';

const PAGE = 'total skip limit';
const LINKS = `
  entries { inline { ...requiredEntry } hyperlink { ...requiredEntry } block { ...requiredEntry } }
  assets { hyperlink { ...requiredAsset } block { ...requiredAsset } }`;

const RICH_TEXT = `json links { ${LINKS} }`;
export const RICH_TEXT_WITH_BLOCK_RESOURCES = `json links { ${LINKS} resources { block { ...requiredResourceLink } } }`;
export const RICH_TEXT_WITH_RESOURCES = `
  json
  links {
    ${LINKS}
    resources { block { ...requiredResourceLink } inline { ...requiredResourceLink } hyperlink { ...requiredResourceLink } }
  }`;

const TEXT_SECTION = `title eyebrowText text { ${RICH_TEXT} } ctaText ctaLink backgroundColor`;

/** By name. */
const fragments: Readonly<Partial<Record<string, string>>> = {
  requiredNode: 'on _Node { _id }',
  requiredSys: 'on Sys { id spaceId environmentId }',
  requiredMeta: 'on ContentfulMetadata { tags { id name } concepts { id } }',
  requiredAsset: `on Asset { url ${SYS_AND_META} }`,
  requiredEntry: `on Entry { ${SYS_AND_META} }`,
  requiredResourceLink: 'on ResourceLink { sys { linkType urn } }',

  seoMetadataFields: `on SeoMetadata {
    pageTitle pageDescription titlePositionLeft noIndex noFollow canonicalLink schemaMarkup image { url }
  }`,

  availabilityPromoFragment: `on AvailabilityPromoCollection {
    ${PAGE}
    items {
      promoType headerTitle subtitle iconsAndBenefits restrictionText restrictionLink statementCreditAmount tavroPointsAmount
      ${SYS_AND_META}
    }
  }`,

  singlePromoBannerCollectionFragment: `on SinglePromoBannerCollection {
    ${PAGE}
    items {
      ...requiredNode
      promoType promoLocation offerId headerEyebrow headerTitle promotionText fareEyebrow fareAmount fareText variation iconsAndBenefits
      ctaText ctaLink restrictionText restrictionLink finePrint
      image169 { ...requiredAsset }
      image32 { ...requiredAsset }
      imageDescription colorTheme layout
      ${SYS_AND_META}
    }
  }`,

  amenitiesCollection: `on AircraftLayout {
    amenitiesCollection { ${PAGE} items { ...requiredNode id image { ...requiredAsset } label ${SYS_AND_META} } }
  }`,

  seatTypeCollection: `on AircraftLayout {
    seatTypeCollection {
      ${PAGE}
      items { ...requiredNode seatType seatTitle seatDimensions underSeatDimensions image { ...requiredAsset } ${SYS_AND_META} }
    }
  }`,

  NewsArticle: `on NewsArticle {
    title subtitle date preview
    content { ${RICH_TEXT_WITH_RESOURCES} }
    image169 { url ${SYS_AND_META} }
    altText caption slug metaTags pageTitle
    seoMetadata { ...seoMetadataFields }
    pdf { ...requiredAsset }
    ${SYS_AND_META}
  }`,

  landingPageSubcomponentsCollection: `on LandingPageLandingPageSubcomponentsCollection {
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
  }`,
};

/** The document with every fragment that it uses, each once: the CMS refuses a document with a missing or repeated fragment. */
export function withFragments(document: string): string {
  const found = new Map<string, string>();
  const collect = (text: string) => {
    for (const [, name = ''] of text.matchAll(/\.\.\.(\w+)/g)) {
      const fragment = fragments[name] ?? '';
      if (found.has(name)) continue;
      found.set(name, `fragment ${name} ${fragment}`);
      collect(fragment);
    }
  };
  collect(document);
  return [document, ...found.values()].join('\n');
}
