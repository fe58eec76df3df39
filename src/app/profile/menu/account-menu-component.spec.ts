/*
 * Renders the account menu with a real StoreService and stubbed browser, benefits and analytics
 * services. It first checks the menu before anyone has signed in, then signs in through the store
 * and presses the points row. The last checks cover the address and tags passed to the browser and
 * the click event that is sent.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { shownText } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { SelectBenefitsIndicatorService } from '../../loyalty/select-benefits/select-benefits-indicator-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { AccountMenuComponent } from './account-menu-component';

it('sells points to members only, and tells the web site which row was pressed', async () => {
  const flags = new TestFlags({ [FeatureFlag.BuyTavroPoints]: true });
  const openPage = vi.fn();
  const sendClickEvent = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      flags.provider,
      { provide: BrowserService, useValue: { openPage } },
      { provide: SelectBenefitsIndicatorService, useValue: { ensureLoaded: () => undefined, hasUnselectedBenefits: () => true } },
      { provide: AnalyticsService, useValue: { sendClickEvent } },
    ],
  });
  const fixture = TestBed.createComponent(AccountMenuComponent);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  // The flag is on from the start, so only the missing sign-in can keep the row away here.
  expect(shownText(element)).not.toContain('Buy TavroPoints');
  // The benefits stub reports a choice still to be made, which adds the second half of the label.
  expect(element.querySelector('[href$="/loyalty-dashboard"]')?.ariaLabel).toBe('Rewards Dashboard, action required');
  TestBed.inject(StoreService).authenticatedSubject.next(true);
  await fixture.whenStable();
  // Takes the first element with this role, which works because the points row is put before the
  // other site rows.
  element.querySelector<HTMLElement>('[role=link]')!.click();
  expect(openPage.mock.calls).toEqual([
    [
      'https://www.tavroairways.example/points-storefront',
      {
        utmTags: [
          { tag: 'utm_campaign', value: 'app_menu' },
          { tag: 'utm_content', value: 'Buy_TavroPoints' },
        ],
      },
    ],
  ]);
  expect(sendClickEvent).toHaveBeenCalledExactlyOnceWith('Buy TavroPoints', 'click');
});
