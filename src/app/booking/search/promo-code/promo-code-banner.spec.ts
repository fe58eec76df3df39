import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { PromoCodeBanner } from './promo-code-banner';

const details = [
  { header: 'Who', paragraphText: 'Members' },
  { header: 'When', paragraphText: 'Until <b>June</b>' },
];

beforeEach(() => TestBed.configureTestingModule({ providers: [provideIonicAngular({ animated: false, useSetInputAPI: true })] }));

async function show(promotion: object) {
  const fixture = TestBed.createComponent(PromoCodeBanner, { bindings: [inputBinding('promoCodeBannerData', () => promotion)] });
  await fixture.whenStable();
  return fixture.nativeElement as HTMLElement;
}

it.each([
  [{ bannerText: '20% off.', promoCode: 'SKY20', details: [] }, '20% off. Code: SKY20'],
  [{ bannerText: '20% off.', promoCode: '', details }, ''],
  [{ bannerText: null, promoCode: 'SKY20', details }, ''],
])('shows the promotion %o as "%s"', async (promotion, shown) => {
  expect((await show(promotion)).textContent.trim()).toBe(shown);
});

it('shows the terms as plain text, in order', async () => {
  const banner = await show({ bannerText: '20% off.', promoCode: 'SKY20', details });
  banner.querySelector('button')!.click();
  const shown = await vi.waitFor(() => {
    const modal = document.querySelector('ion-modal booking-mobile-shared-ui-promo-code-modal .card');
    expect(modal).not.toBeNull();
    return modal!.textContent;
  });
  expect(shown).toBe('WhoMembersWhenUntil <b>June</b>');
});
