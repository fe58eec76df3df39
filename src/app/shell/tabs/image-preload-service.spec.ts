/*
 * Calls the service twice and reads the preload links it has left in the document's head.
 */
import { existsSync } from 'node:fs';
import { TestBed } from '@angular/core/testing';
import { TestFlags } from '../../../testing/test-flags';
import { FeatureFlag } from '../../core/model/feature-flag';
import { ImagePreloadService } from './image-preload-service';

it('requests each picture once, and only pictures that exist', () => {
  TestBed.configureTestingModule({ providers: [new TestFlags({ [FeatureFlag.BookingFlowPerformance]: true }).provider] });
  const service = TestBed.inject(ImagePreloadService);
  service.preload();
  service.preload();
  const links = [...document.head.querySelectorAll<HTMLLinkElement>('link[rel="preload"]')];
  const paths = links.map((link) => link.getAttribute('href')!);
  // The head outlives this test, so the links are taken out again.
  links.forEach((link) => link.remove());
  // Without any links, the two checks below would pass without testing anything.
  expect(paths.length).toBeGreaterThan(0);
  expect(new Set(paths).size).toBe(paths.length);
  // The paths start with a slash, so `/assets/images/refund.svg` is looked up as
  // `public/assets/images/refund.svg`.
  expect(paths.filter((path) => !existsSync(`public${path}`))).toEqual([]);
});
