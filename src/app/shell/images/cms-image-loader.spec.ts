/*
 * Checks that the width is added only if one is given and the picture's address contains the image
 * host.
 */
import { cmsImageLoader } from './cms-image-loader';

it.each([
  ['https://images.example/beach.svg', 320, 'https://images.example/beach.svg?w=320'],
  ['https://images.example/beach.svg', undefined, 'https://images.example/beach.svg'],
  ['assets/images/beach.svg', 320, 'assets/images/beach.svg'],
])('loads %s, shown %s pixels wide, from %s', (src, width, address) => {
  expect(cmsImageLoader({ imageHost: 'images.example' })({ src, width })).toBe(address);
});
