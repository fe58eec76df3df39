import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aHotel, aRate } from '../../../../testing/hotels';
import { shownText } from '../../../../testing/shown-text';
import type { HotelRegion } from '../../../core/model/hotels/hotel-record';
import type { HotelProperty } from '../hotel-property';
import type { HotelFilterParams } from './filter-params';
import { countAppliedFilters } from './filter-params';
import { HotelFilterForm } from './hotel-filter-form';
import { HotelsAvailabilityCard } from './hotels-availability-card';
import { HotelsAvailabilityFilters } from './hotels-availability-filters';

async function openFilters(neighborhoods: readonly HotelRegion[] = []) {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  TestBed.configureTestingModule({ providers: [HotelFilterForm] });
  const changed = vi.fn<(params: HotelFilterParams) => void>();
  const fixture = TestBed.createComponent(HotelsAvailabilityFilters, {
    bindings: [inputBinding('neighborhoods', signal(neighborhoods)), outputBinding('filterChange', changed)],
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const labelled = (text: string) =>
    [...element.querySelectorAll('label')].find((label) => shownText(label).startsWith(text))!.querySelector('input')!;
  const type = async (name: string, value: string) => {
    const field = element.querySelector<HTMLInputElement>(`[aria-label="${name} total price"]`)!;
    field.value = value;
    field.dispatchEvent(new Event('input'));
    field.dispatchEvent(new Event('blur'));
    await fixture.whenStable();
    return field.value;
  };
  return { element, changed, labelled, type };
}

it('emits once for several filters changed in quick succession', async () => {
  const { changed, labelled, type } = await openFilters([{ regionId: 7, name: 'Downtown' }]);
  for (const text of ['Gym', 'Pool', '5', '3', 'Very Good 8+', 'Downtown']) labelled(text).click();
  await type('min', '0');
  await type('max', '900');
  expect(changed).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(800);
  expect(changed).toHaveBeenCalledExactlyOnceWith({
    property: '7',
    amenities: ['swimming_pool', 'gym'],
    starRatings: [3, 5],
    minimumGuestRating: 8,
    maximumTotalPrice: 900,
  });
});

it('clears an invalid price, and says why', async () => {
  const { element, type } = await openFilters();
  expect(element.textContent).not.toContain('Location');
  expect(await type('min', '-5')).toBe('');
  expect(element.textContent).toContain('Min price cannot be negative.');
  expect(await type('min', '300')).toBe('300');
  expect(element.textContent).not.toContain('cannot be');
  expect(await type('max', '200')).toBe('');
  expect(element.textContent).toContain('Min price cannot be greater than max price.');
});

it('counts each amenity, and every other kind of filter once', () => {
  const filters = {
    property: 'all',
    amenities: ['gym', 'crib', 'wifi'],
    starRatings: [4, 5],
    minimumGuestRating: 9,
    minimumTotalPrice: 100,
  };
  expect(countAppliedFilters(filters)).toBe(6);
  expect(countAppliedFilters({ property: 'all', amenities: [], starRatings: [] })).toBe(0);
});

async function showCard(hotel: HotelProperty) {
  const fixture = TestBed.createComponent(HotelsAvailabilityCard, { bindings: [inputBinding('hotel', () => hotel)] });
  await fixture.whenStable();
  return fixture.nativeElement as HTMLElement;
}

const images = (count: number) => Array.from({ length: count }, (_, i) => ({ category: i, details: [{ url: `/${i}.svg` }] }));

it('rounds prices up, and shows none for a hotel without one', async () => {
  const rate = aRate({ inclusive: '1560.01', exclusive: '248.2' });
  expect(shownText(await showCard(aHotel({ roomsAvailable: [{ rates: [rate] }] })))).toContain('Rooms from $125 nightly $1,561 total');
  const unpriced = await showCard(aHotel({ propertyName: 'The Juniper' }));
  expect(shownText(unpriced)).toBe('The Juniper View Rooms');
});

it('shows three pictures or none, and a drawn house instead of one that fails to load', async () => {
  const few = await showCard(aHotel({ images: images(2) }));
  expect(few.querySelectorAll('app-hotel-picture')).toHaveLength(0);
  const many = await showCard(aHotel({ images: images(5) }));
  const pictures = [...many.querySelectorAll('app-hotel-picture img')];
  expect(pictures).toHaveLength(3);
  pictures[0]!.dispatchEvent(new Event('error'));
  await vi.waitFor(() => expect(many.querySelectorAll('app-hotel-picture img')).toHaveLength(2));
  expect(many.querySelectorAll('app-hotel-picture ng-icon')).toHaveLength(1);
});
