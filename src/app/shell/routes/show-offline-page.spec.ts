import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, withNavigationErrorHandler } from '@angular/router';
import { TestAirline } from '../../../testing/airline';
import { MissingScripts } from '../../platform/loading/missing-scripts';
import { showOfflinePage } from './show-offline-page';

it.each([
  ['Chrome', 'Failed to fetch dynamically imported module: https://www.tavroairways.test/chunk.js'],
  ['Firefox', 'error loading dynamically imported module: https://www.tavroairways.test/chunk.js'],
  ['Safari', 'Importing a module script failed.'],
  ['Safari, if the server answers with index.html', "'text/html' is not a valid JavaScript MIME type."],
])('a page whose script is gone opens after a reload in %s', async (_, message) => {
  const openPage = vi.fn();
  const loadComponent = () => Promise.reject(new TypeError(message));
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      provideRouter([{ path: 'bags', loadComponent }], withNavigationErrorHandler(showOfflinePage)),
      { provide: MissingScripts, useValue: { openPage } },
    ],
  });
  await TestBed.inject(Router)
    .navigateByUrl('/bags')
    .catch(() => undefined);
  expect(openPage).toHaveBeenCalledExactlyOnceWith('/bags');
});
