import {
  getAccessibleAmenityNames,
  getAmenitiesOfGroup,
  getAmenityGroupTitle,
  getHotelAmenityCategories,
  AmenityDisplayGroup,
} from './hotel-amenities';

it('merges an amenity that is listed twice, and shows it in every section of its codes', () => {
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

it('returns the icons in their fixed order, and skips amenities without one', () => {
  const amenities = [{ categories: ['wifi', 'casino', 'crib'] }, { categories: ['crib', 'airport_transfer'] }, {}];
  expect(getHotelAmenityCategories(amenities)).toEqual(['airport_transfer', 'crib', 'wifi']);
});

it('lists the accessible amenities', () => {
  const amenities = [
    { name: 'Ramp', categories: ['ACCESSIBLE_wheelchair'] },
    { name: 'Lift', categories: ['Accessibility'] },
    { name: 'Bar', categories: ['bar'] },
    { categories: ['accessibility'] },
  ];
  expect(getAccessibleAmenityNames(amenities)).toEqual(['Ramp', 'Lift']);
});

it('has no title for an unknown section', () => {
  expect(getAmenityGroupTitle('garden')).toBe('');
});
