// The fragments that the CMS documents share. `CmsClient` adds to each document the ones that it uses.

export const SYS_AND_META = 'sys { ...requiredSys } contentfulMetadata { ...requiredMeta }';

const PAGE = 'total skip limit';
const LINKS = `
  entries { inline { ...requiredEntry } hyperlink { ...requiredEntry } block { ...requiredEntry } }
  assets { hyperlink { ...requiredAsset } block { ...requiredAsset } }`;

export const RICH_TEXT = `json links { ${LINKS} }`;
export const RICH_TEXT_WITH_BLOCK_RESOURCES = `json links { ${LINKS} resources { block { ...requiredResourceLink } } }`;
export const RICH_TEXT_WITH_RESOURCES = `
  json
  links {
    ${LINKS}
    resources { block { ...requiredResourceLink } inline { ...requiredResourceLink } hyperlink { ...requiredResourceLink } }
  }`;

/** By name. */
const fragments: Readonly<Partial<Record<string, string>>> = {
  requiredNode: 'on _Node { _id }',
  requiredSys: 'on Sys { id spaceId environmentId }',
  requiredMeta: 'on ContentfulMetadata { tags { id name } concepts { id } }',
  requiredAsset: `on Asset { url ${SYS_AND_META} }`,
  requiredEntry: `on Entry { ${SYS_AND_META} }`,
  requiredResourceLink: 'on ResourceLink { sys { linkType urn } }',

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
