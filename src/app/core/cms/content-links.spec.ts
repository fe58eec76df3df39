/*
 * Sends each link through `ContentLinks.open`, with the router and the browser replaced by fakes
 * that write into one list, so a row states both the way a link took and its exact address. An
 * empty expectation means that neither was called.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { BrowserService } from '../../platform/browser/browser-service';
import { ContentLinks } from './content-links';

it.each([
  ['/booking?x=1#top', 'app /tabs/booking?x=1&utm_campaign=home_promo#top'],
  ['/my-trips', 'app /tabs/my-trips?utm_campaign=home_promo'],
  ['https://www.tavroairways.example/routes', 'web https://www.tavroairways.example/routes'],
  ['//www.tavroairways.example/routes', 'web https://www.tavroairways.example/routes'],
  ['/\\elsewhere.example', ''],
  ['javascript:alert(1)', ''],
  [' JavaScript:alert(1)', ''],
  ['data:text/html,<script>alert(1)</script>', ''],
  ['booking', ''],
  [null, ''],
])('opens %s as "%s"', (link, opened) => {
  const opens: string[] = [];
  // The web rows expect no tag in the address, because it goes to `openPage` as an option, which
  // the fake leaves out.
  const utmTags = [{ tag: 'utm_campaign', value: 'home_promo' }];
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: { navigateByUrl: (url: string) => opens.push(`app ${url}`) } },
      { provide: BrowserService, useValue: { openPage: (url: string) => opens.push(`web ${url}`) } },
    ],
  });
  TestBed.inject(ContentLinks).open(link, utmTags);
  expect(opens.join()).toBe(opened);
});
