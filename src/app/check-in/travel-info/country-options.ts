import type { Country } from '../../core/model/resources';

export type CountryOption = Pick<Country, 'countryCode' | 'name'>;

/** The countries to choose from, with their names cut at the comma: "Korea, Republic of" becomes "Korea". */
export const countryOptions = (countries: readonly Country[] | undefined): CountryOption[] =>
  (countries ?? []).map(({ countryCode, name }) => ({ countryCode, name: name.split(',')[0]! }));

/** Whether the country's name or code contains the typed text. */
export const filterCountries = (text: string, { countryCode, name }: CountryOption) =>
  [name, countryCode].some((each) => each.toLowerCase().includes(text.trim().toLowerCase()));
