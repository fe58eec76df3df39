/** A company's description of a car. Some of its lines have fields of their own. */
export interface CarFeatureDescription {
  /** The text could not be read. */
  parseError?: true;
  /** The whole parsed document. */
  raw?: Document;
  /** In the company's order. */
  features?: string[];
  doors?: string;
  suitcases?: string;
  seats?: string;
  mpg?: string;
  atAirport?: string;
}

/** Reads a car's long description. Only its texts are used: it is never put into a page as markup. */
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

/** Adds up all bags: "2 large suitcases, 1 small suitcase" becomes "3 Bags". Empty when there are none. */
export function trimSuitcases(feature: string | null | undefined) {
  const numbers = (feature ?? '').split(' ').map((word) => parseInt(word, 10) || 0);
  const total = numbers.reduce((sum, each) => sum + each, 0);
  return total ? `${total} Bag${total > 1 ? 's' : ''}` : '';
}
