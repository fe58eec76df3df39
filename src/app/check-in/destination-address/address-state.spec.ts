import { currentProvinceState } from './address-state';

const typed = { country: 'US', addressOne: '1 Main St', city: 'Denver', postalCode: '80202' };
const chosen = { ...typed, provinceState: 'Colorado', providerDetail: 'photon_api' };
const stored = { countryCode: 'US', lineOne: '1 Main St', city: 'Denver', postalCode: '80202', provinceState: 'CO' };

it.each([
  ['the chosen suggestion', typed, chosen, {}, 'CO'],
  ['a suggestion whose town was typed over', { ...typed, city: 'Aurora' }, chosen, {}, ''],
  ['a suggestion chosen in another country', { ...typed, country: 'CA' }, chosen, {}, ''],
  ['what is stored', typed, null, stored, 'CO'],
  ['a stored address elsewhere', { ...typed, country: 'MX' }, null, stored, ''],
  [
    'a stored state of a country without a list',
    { ...typed, country: 'DE' },
    null,
    { ...stored, countryCode: 'DE', provinceState: 'Bayern' },
    'Bayern',
  ],
])('takes the state of %s', (_, address, suggestion, kept, state) => {
  expect(currentProvinceState(address, suggestion, kept)).toBe(state);
});
