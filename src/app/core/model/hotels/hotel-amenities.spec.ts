import {
  getAccessibleAmenityNames,
  getAmenitiesOfGroup,
  getAmenityGroupTitle,
  getHotelAmenityCategories,
  AmenityDisplayGroup,
} from './hotel-amenities';

it('lists an amenity that came twice once, in every section that one of its codes belongs to', () => {
  const water = [
    { name: 'Water fun', categories: ['swimming_pool'] },
    { name: 'Water fun', categories: ['water_park'] },
    { name: '', categories: ['gym'] },
  ];
  const merged = [{ name: 'Water fun', categories: ['swimming_pool', 'water_park'] }];
  expect(getAmenitiesOfGroup(water, AmenityDisplayGroup.Family)).toEqual(merged);
  expect(getAmenitiesOfGroup(water, AmenityDisplayGroup.Activities)).toEqual(merged);
  expect(getAmenitiesOfGroup(water, AmenityDisplayGroup.Internet)).toEqual([]);
});

it('gives the icons in their own order, and leaves out what has none', () => {
  const amenities = [{ categories: ['wifi', 'casino', 'crib'] }, { categories: ['crib', 'airport_transfer'] }, {}];
  expect(getHotelAmenityCategories(amenities)).toEqual(['airport_transfer', 'crib', 'wifi']);
});

it('names what helps guests with a disability', () => {
  const amenities = [
    { name: 'Ramp', categories: ['ACCESSIBLE_wheelchair'] },
    { name: 'Lift', categories: ['Accessibility'] },
    { name: 'Bar', categories: ['bar'] },
    { categories: ['accessibility'] },
  ];
  expect(getAccessibleAmenityNames(amenities)).toEqual(['Ramp', 'Lift']);
});

it('has no title for a section that it does not know', () => {
  expect(getAmenityGroupTitle('garden')).toBe('');
});
