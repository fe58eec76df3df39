/** What a company tells of a car, of which some lines have a place of their own. */
export interface CarFeatureDescription {
  /** The text could not be read. */
  parseError?: true;
  /** The whole document as read. */
  raw?: Document;
  /** In the company's order. */
  features?: string[];
  doors?: string;
  suitcases?: string;
  seats?: string;
  mpg?: string;
  atAirport?: string;
}

/** Reads a car's long description. Only its texts are taken out of it: it is never put into a page as markup. */
export function descriptionLongToJson(xml: string | null | undefined): CarFeatureDescription {
  const raw = new DOMParser().parseFromString(xml ?? '', 'text/xml');
  if (raw.querySelector('parsererror')) return { parseError: true };
  const features = [...raw.querySelectorAll('ResponseXML > Features > Feature')].map(({ textContent }) => textContent.trim());
  const find = (word: string) => features.find((feature) => feature.toLowerCase().includes(word));
  return {
    raw,
    features,
    doors: find('doors'),
    suitcases: find('suitcase'),
    seats: find('seat'),
    mpg: find('mpg'),
    atAirport: raw.querySelector('ResponseXML > AtAirport')?.textContent.trim(),
  };
}

/** Counts all bags of "2 large suitcases, 1 small suitcase" together: "3 Bags"; empty when there are none. */
export function trimSuitcases(feature: string | null | undefined) {
  const numbers = (feature ?? '').split(' ').map((word) => parseInt(word, 10) || 0);
  const total = numbers.reduce((sum, each) => sum + each, 0);
  return total ? `${total} Bag${total > 1 ? 's' : ''}` : '';
}
