import type { Country } from '../../core/model/resources';

export type CountryOption = Pick<Country, 'countryCode' | 'name'>;

/** The countries as a traveller chooses them: of "Korea, Republic of" the first word is enough. */
export const countryOptions = (countries: readonly Country[] | undefined): CountryOption[] =>
  (countries ?? []).map(({ countryCode, name }) => ({ countryCode, name: name.split(',')[0]! }));

/** Whether name or code hold the typed text. */
export const filterCountries = (text: string, { countryCode, name }: CountryOption) =>
  [name, countryCode].some((each) => each.toLowerCase().includes(text.toLowerCase()));
