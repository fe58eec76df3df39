import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { enterPage } from '../../../testing/page-visit';
import { shownText } from '../../../testing/shown-text';
import type { SkinnyBannerEntry } from '../../core/cms/cms-content';
import { ContentLinks } from '../../core/cms/content-links';
import { SkinnyBannerService } from '../../core/cms/skinny-banner-service';
import { SkinnyBannerSlot } from './skinny-banner-slot';

@Component({
  imports: [SkinnyBannerSlot],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-skinny-banner-slot><p>search</p></app-skinny-banner-slot>`,
})
class Page {}

async function open() {
  const [skinnyBannerData, showSkinnyBanner] = [signal<SkinnyBannerEntry | null>(null), signal(true)];
  const banners = { skinnyBannerData, showSkinnyBanner, closeSkinnyBanner: () => showSkinnyBanner.set(false) };
  TestBed.configureTestingModule({
    providers: [
      { provide: SkinnyBannerService, useValue: banners },
      { provide: ContentLinks, useValue: {} },
    ],
  });
  const fixture = TestBed.createComponent(Page);
  await enterPage(fixture);
  const page = fixture.nativeElement as HTMLElement;
  const show = async (banner: SkinnyBannerEntry | null) => {
    skinnyBannerData.set(banner);
    await fixture.whenStable();
    return shownText(page);
  };
  return { fixture, page, show, showSkinnyBanner };
}

it('moves nothing while the page is open, and has screen readers read out a message that arrives then', async () => {
  const { fixture, page, show } = await open();
  // Screen readers only follow a region that was there before its text.
  const region = page.querySelector<HTMLElement>('[role=status]')!;
  expect(await show({ text: 'storm' })).toBe('search storm');
  expect(shownText(region)).toBe('storm');
  await enterPage(fixture);
  expect(shownText(page)).toBe('storm search');
  expect(await show({ text: 'fog' })).toBe('fog search');
  await show(null);
  expect(page.querySelector('shared-skinny-banner')?.classList).toContain('invisible');
  await enterPage(fixture);
  expect(shownText(page)).toBe('search');
});

it('puts a new message below the content if the traveller has closed the last one', async () => {
  const { fixture, page, show, showSkinnyBanner } = await open();
  await show({ text: 'storm' });
  await enterPage(fixture);
  page.querySelector('button')!.click();
  await fixture.whenStable();
  expect(shownText(page)).toBe('search');
  showSkinnyBanner.set(true);
  expect(await show({ text: 'fog' })).toBe('search fog');
});
