/*
 * Tests the landing page from its parts up to the whole view: first the functions that check video
 * links, recognise identifiers and compare colours, then the rendered component. The `open` helper
 * creates the view with a fake CMS service and returns the element with the spies. It loads one
 * page by name, and a null page makes that load fail.
 */
import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { shownText } from '../../../../testing/shown-text';
import type { LandingPageBlock, LandingPageEntry } from '../../../core/cms/cms-content';
import { CmsService } from '../../../core/cms/cms-service';
import { CmsConfig } from '../../../core/config/config-tokens';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { BrowserService } from '../../../platform/browser/browser-service';
import { colorMatches } from './color-matches';
import { isLandingPageIdentifier } from './landing-page-service';
import { LandingPageView } from './landing-page-view';
import { videoAddress } from './video-address';

const youtube = (youtubeEmbedLink: string): LandingPageBlock => ({ __typename: 'YoutubeComponent', youtubeEmbedLink });

async function open(page: LandingPageEntry | null) {
  // A null page becomes an Observable that fails, not an exception, so the error goes through the
  // view's own stream.
  const load = vi.fn(() => (page ? of(page) : throwError(() => new Error('No landing page found'))));
  TestBed.configureTestingModule({
    providers: [
      { provide: CmsConfig, useValue: { videoHosts: ['www.youtube.com'] } },
      { provide: CmsService, useValue: { getLandingPageBySlug: load } },
      { provide: AnalyticsService, useValue: { sendClickEvent: () => undefined } },
      { provide: BrowserService, useValue: {} },
    ],
  });
  // The name is a signal, so that a test can change it after the view has been created.
  const [pressed, failed, slug] = [vi.fn<(link: string) => void>(), vi.fn(), signal('')];
  const fixture = TestBed.createComponent(LandingPageView, {
    bindings: [inputBinding('slug', slug), outputBinding('linkClicked', pressed), outputBinding('loadingError', failed)],
  });
  const show = async (name: string) => {
    slug.set(name);
    await fixture.whenStable();
  };
  // An empty name must not start a request. The view filters it out before it reaches
  // LandingPageService, which would throw.
  await show('');
  expect(load).not.toHaveBeenCalled();
  await show('connect-to-wifi');
  return { element: fixture.nativeElement as HTMLElement, failed, load, pressed, show };
}

// The host is compared as a whole, so neither a longer host nor a name before an @ passes. The
// parser resolves `/embed/../redirect` to `/redirect`, which no longer begins with `/embed/`.
it.each([
  ['https://www.youtube.com/embed/abc?rel=0', 'https://www.youtube.com/embed/abc?rel=0'],
  ['javascript:alert(1)//www.youtube.com/embed/abc', null],
  ['http://www.youtube.com/embed/abc', null],
  ['https://www.youtube.com.evil.example/embed/abc', null],
  ['https://www.youtube.com@evil.example/embed/abc', null],
  ['https://www.youtube.com/embed/../redirect?q=x', null],
  ['/embed/abc', null],
  [null, null],
])('embeds the link %s as %s', (link, address) => expect(videoAddress(link, ['www.youtube.com'])).toBe(address));

// An identifier needs 21 letters or digits in a row. The first text has 22. The second has 23
// characters, but its hyphens leave no run longer than 10.
it.each([
  ['4kzTtfZ0eRdZ1vYbQ7mW2x', true],
  ['wifi-onboard-experience', false],
])('recognises %s as an identifier: %s', (text, expected) => expect(isLandingPageIdentifier(text)).toBe(expected));

it('joins neighbouring blocks of the same colour, but never a flight search', () => {
  const block = (backgroundColor?: string | null): LandingPageBlock => ({ __typename: 'TextSectionComponent', backgroundColor });
  const blocks = [block('blue'), block('white'), block('white'), block(null), block(null), block(), block()];
  // The first block is compared with the page's own blue. Null after null matches, but undefined
  // after null doesn't, nor does undefined after undefined.
  expect(colorMatches({ backgroundColor: 'blue' }, blocks)).toEqual([true, false, true, false, true, false, false]);
  expect(colorMatches({}, [{ __typename: 'FlightSearchComponent' }, block(null)])).toEqual([false, false]);
});

// The list mixes known blocks with a null, an unknown type and a null card, all of which must be
// passed over without an error.
it('shows the blocks that it knows, and emits the link of a pressed button', async () => {
  const { element, pressed } = await open({
    pageTitle: ' WiFi ',
    landingPageSubcomponentsCollection: {
      items: [
        { __typename: 'FiftyFiftyComponent', title: 'Snacks', ctaText: 'See the menu', ctaLink: 'https://a.example/menu' },
        null,
        { __typename: 'Unheard' } as never,
        { __typename: 'ThreeAcrossComponent', cardComponentsCollection: { items: [{ title: 'By the sea' }, null as never] } },
        youtube('https://www.youtube.com/embed/abc'),
        youtube('javascript:alert(1)'),
      ],
    },
  });
  expect(shownText(element)).toBe('WiFi Snacks See the menu By the sea');
  // The page has no `headerTitle`, so its trimmed `pageTitle` is the heading, for screen readers
  // only.
  expect(element.querySelector('h2')!.className).toBe('sr-only');
  // The second video has a link that `videoAddress` refuses, so it gets no frame.
  expect([...element.querySelectorAll('iframe')].map(({ src }) => src)).toEqual(['https://www.youtube.com/embed/abc']);
  element.querySelector('button')!.click();
  expect(pressed).toHaveBeenCalledExactlyOnceWith('https://a.example/menu');
});

it.each([
  ['no page', null],
  ['a page without blocks', {}],
])('shows nothing, and reports one failure, when there is %s', async (_, page) => {
  const { element, failed, load, show } = await open(page);
  expect(element.children).toHaveLength(0);
  await show('another');
  // The first failure ends the view's stream, so another name neither loads again nor reports a
  // second time.
  expect([failed, load].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});
