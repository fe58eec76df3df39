import type { HotelImage } from '../../core/model/hotels/hotel-record';

type Images = readonly HotelImage[];

/** Not counting the first picture. */
const MOST_CATEGORIES = 10;

const noImage: HotelImage = { caption: '', category: 0, category_description: '' };

/** The room's own picture. */
export const getHeroImage = (images: Images): HotelImage =>
  images.find((image) => image.hero_image) ?? { ...noImage, hero_image: true, details: [{ size: '0', url: '' }] };

const captioned = (images: Images, word: string) => images.find(({ caption }) => caption?.toUpperCase().includes(word));

export const getPrimaryImage = (images: Images): HotelImage =>
  images.find((image) => image.hero_image) ??
  captioned(images, 'PRIMARY') ??
  captioned(images, 'EXTERIOR') ?? { ...noImage, hero_image: false };

const urlOf = ({ details }: HotelImage) => details?.[0]?.url;

/** A pseudo-random number from 0 to 1, always the same for the same place. */
const draw = (place: number) => (((Math.sin(place) * 10_000) % 1) + 1) % 1;

/** The gallery: the hotel's main picture and one of each category, shuffled but in the same order on every visit. */
export function getOverviewImages(images: Images): HotelImage[] {
  const primary = getPrimaryImage(images);
  const categories = [...new Set(images.map(({ category }) => category))]
    .filter((category) => category !== primary.category)
    .map((category, i) => ({ category, place: draw(i + 1) }))
    .sort((a, b) => a.place - b.place)
    .slice(0, MOST_CATEGORIES);
  const gallery = [primary];
  for (const { category } of categories) {
    const fresh = images.find((image) => image.category === category && !gallery.some((shown) => urlOf(shown) === urlOf(image)));
    if (fresh) gallery.push(fresh);
  }
  return gallery;
}
