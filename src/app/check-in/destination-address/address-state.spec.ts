/*
 * Checks where an address's state code comes from: the chosen suggestion, the stored address, or
 * nowhere once the typed address no longer matches either.
 */
import { currentProvinceState } from './address-state';

const typed = { country: 'US', addressOne: '1 Main St', city: 'Denver', postalCode: '80202' };
/**
 * The state is a full name here, so expecting 'CO' also proves that the name is turned into its
 * code.
 */
const chosen = { ...typed, provinceState: 'Colorado', providerDetail: 'photon_api' };
const stored = { countryCode: 'US', lineOne: '1 Main St', city: 'Denver', postalCode: '80202', provinceState: 'CO' };

// An empty result means that no state may be carried over.
it.each([
  ['the chosen suggestion', typed, chosen, {}, 'CO'],
  ['a suggestion whose town was changed', { ...typed, city: 'Aurora' }, chosen, {}, ''],
  ['a suggestion chosen in another country', { ...typed, country: 'CA' }, chosen, {}, ''],
  ['the stored address', typed, null, stored, 'CO'],
  ['a stored address in another country', { ...typed, country: 'MX' }, null, stored, ''],
  [
    'a stored address in a country without a list of states',
    { ...typed, country: 'DE' },
    null,
    { ...stored, countryCode: 'DE', provinceState: 'Bayern' },
    'Bayern',
  ],
])('works out the state of %s', (_, address, suggestion, kept, state) => {
  expect(currentProvinceState(address, suggestion, kept)).toBe(state);
});
