/*
 * Checks the tags that crash reports get, with a real router for the page and a stub for the
 * experiments. Both functions return a new event or the given one, so the tests compare whole
 * results.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import type { GrowthBook } from '@growthbook/growthbook';
import { tagExperiments, tagRoute } from './event-tags';

it('names the page by its route, not by the trip that it shows', async () => {
  // The empty path in the middle must be skipped, or the pattern would contain a double slash.
  const children = [{ path: '', children: [{ path: 'trip/:recordLocator', children: [] }] }];
  TestBed.configureTestingModule({ providers: [provideRouter([{ path: 'tabs', children }])] });
  const router = TestBed.inject(Router);
  // Before the first navigation no route has a path, so the event comes back unchanged.
  expect(tagRoute({ transaction: '/' }, router)).toEqual({ transaction: '/' });
  await router.navigateByUrl('/tabs/trip/ABC123?lastName=Lind');
  const route = '/tabs/trip/:recordLocator';
  expect(tagRoute({ transaction: '/tabs/trip/ABC123', tags: { a: 1 } }, router)).toEqual({ transaction: route, tags: { a: 1, route } });
  // An event without a transaction gets the tag but no transaction.
  expect(tagRoute({}, router)).toEqual({ tags: { route } });
});

it('adds the variations that the visitor sees, and leaves out experiments without the visitor', () => {
  const result = (key: string, inExperiment: boolean) => ({ experiment: { key }, result: { key: 'b', inExperiment } });
  // The map's keys are just positions, since `tagExperiments` reads only the values.
  const flags = (...results: object[]) => ({ getAllResults: () => new Map(Object.entries(results)) }) as unknown as GrowthBook;
  expect(tagExperiments({}, flags(result('bags', true), result('seats', false)))).toEqual({
    tags: { 'exp.bags': 'b' },
    contexts: { experiments: { bags: 'b' } },
  });
  // With no experiment left, not even empty `tags` or `contexts` are added.
  expect(tagExperiments({}, flags(result('seats', false)))).toEqual({});
  expect(tagExperiments({}, undefined)).toEqual({});
});
