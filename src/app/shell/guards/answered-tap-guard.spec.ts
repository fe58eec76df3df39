import { provideLocationMocks } from '@angular/common/testing';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { answeredTapGuard } from './answered-tap-guard';

@Component({ changeDetection: ChangeDetectionStrategy.OnPush, template: 'page' })
class Page {}

/** Puts the guard above two levels of pages, as the tabs do. Frames are drawn only when the test says so. */
async function start() {
  const canActivateChild = [answeredTapGuard];
  const children = [{ path: 'inner', children: [{ path: 'page', component: Page }] }];
  const routes = [
    { path: 'start', component: Page },
    { path: 'tabs', canActivateChild, children },
  ];
  TestBed.configureTestingModule({ providers: [provideLocationMocks(), provideRouter(routes)] });
  const harness = await RouterTestingHarness.create('/start');
  const frames: FrameRequestCallback[] = [];
  vi.stubGlobal('requestAnimationFrame', (draw: FrameRequestCallback) => frames.push(draw));
  return { frames, open: () => harness.navigateByUrl('/tabs/inner/page', Page) };
}

it('opens a page after a single frame has answered the tap', async () => {
  const { frames, open } = await start();
  const opened = open();
  await vi.waitFor(() => expect(frames).not.toHaveLength(0));
  expect(TestBed.inject(Router).url).toBe('/start');
  frames.splice(0).forEach((draw) => draw(0));
  await expect(opened).resolves.toBeInstanceOf(Page);
});

it('opens a page at once while the app is hidden, because no frame would be drawn', async () => {
  const isHidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  onTestFinished(() => isHidden.mockRestore());
  const { open } = await start();
  await expect(open()).resolves.toBeInstanceOf(Page);
});
