/*
 * Shows the component with a mocked film of ten seconds and checks which parts are on the page as
 * time passes. Media events are dispatched by hand and the clock is moved by hand, so each
 * expectation belongs to an exact moment.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import { FlightSearchMedia } from './flight-search-media';

const [imageSourceMobile, videoSourceMobile] = [{ url: 'picture.svg' }, { url: 'film.mp4' }];

async function show({
  reducedMotion = false,
  content = { imageSourceMobile, videoSourceMobile },
  play = () => Promise.resolve(),
}: { reducedMotion?: boolean; content?: object; play?: () => Promise<void> } = {}) {
  // The component's own timers are faked too, so they fire when tell moves the clock.
  vi.useFakeTimers();
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(play);
  vi.spyOn(HTMLMediaElement.prototype, 'duration', 'get').mockReturnValue(10);
  TestBed.configureTestingModule({ providers: [{ provide: PREFERS_REDUCED_MOTION, useValue: reducedMotion }] });
  const fixture = TestBed.createComponent(FlightSearchMedia, {
    bindings: [inputBinding('isMobileView', () => true), inputBinding('contentSrc', () => content)],
  });
  const page = fixture.nativeElement as HTMLElement;
  await vi.advanceTimersByTimeAsync(1);
  // Without a film on the page the event is dropped and just the time passes. An empty name does
  // the same with a film, as nothing listens for it.
  const tell = async (event: string, millis = 1) => {
    page.querySelector('video')?.dispatchEvent(new Event(event));
    await vi.advanceTimersByTimeAsync(millis);
  };
  const shown = () => ['img', 'video', '[aria-label^=play]', '[aria-label^=pause]'].filter((part) => page.querySelector(part)).join(' ');
  return { tell, shown };
}

it.each([
  ['reduced motion is preferred', { reducedMotion: true }],
  ['there is no film', { content: { imageSourceMobile } }],
  ['the film may not play', { play: () => Promise.reject(new DOMException('No', 'NotAllowedError')) }],
])('shows the picture alone when %s', async (_, settings) => {
  const { tell, shown } = await show(settings);
  await tell('loadeddata', 10);
  expect(shown()).toBe('img');
});

it('drops the film two seconds after it has stalled', async () => {
  const { tell, shown } = await show();
  await tell('stalled', 1900);
  expect(shown()).toContain('video');
  // By now 2100 ms have passed since the stall. Had the second event started the count again, the
  // film would still be there.
  await tell('waiting', 200);
  expect(shown()).toBe('img');
});

it('puts the picture behind the film, fades the film out before its end, and offers to play it again', async () => {
  const { tell, shown } = await show();
  await tell('loadeddata', 100);
  expect(shown()).toBe('video [aria-label^=pause]');
  // This makes 3100 ms since loading, past the picture's delay of 3000. The next step reaches
  // 8100, past the fade at 8000.
  await tell('', 3000);
  expect(shown()).toBe('img video [aria-label^=pause]');
  await tell('', 5000);
  expect(shown()).toBe('img video [aria-label^=play]');
  await tell('ended');
  expect(shown()).toBe('img [aria-label^=play]');
});
