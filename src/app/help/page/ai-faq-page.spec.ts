import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { EMPTY } from 'rxjs';
import { enterPage, leavePage } from '../../../testing/page-visit';
import { TestFlags } from '../../../testing/test-flags';
import { IdentityTokens } from '../../core/api/identity-tokens';
import { provideConfig } from '../../core/config/provide-config';
import { sandboxEnvironment } from '../../core/config/sandbox-environment';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { AiFaqPage } from './ai-faq-page';

const openPage = vi.fn();
const page = window as { gladlyHCLoaded?: boolean; gladlyHCConfig?: object };
const scripts = () => document.querySelectorAll<HTMLScriptElement>('#gladly-hc-script');

async function open() {
  const fixture = TestBed.createComponent(AiFaqPage);
  await enterPage(fixture);
  const element = fixture.nativeElement as HTMLElement;
  const show = async (markup: string) => {
    element.querySelector('#gladly-help-center')!.innerHTML = markup;
    await vi.waitFor(() => fixture.whenStable());
  };
  return { fixture, element, show, hasAnswers: () => !!element.querySelector('shared-gladly-ai-search') };
}

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideConfig(sandboxEnvironment('https://airline.example')),
      new TestFlags().provider,
      { provide: BrowserService, useValue: { openPage } },
      { provide: IdentityTokens, useValue: { getAuth0Token: () => EMPTY } },
      { provide: AnalyticsService, useValue: { sendClickEvent: () => undefined } },
      { provide: GoogleAnalyticsService, useValue: { pushTag: () => undefined } },
    ],
  });
});

it('loads the help centre once for each page, and again if loading has failed', async () => {
  const { fixture, element } = await open();
  expect([...scripts()].map(({ src }) => src)).toEqual(['https://airline.example/chat/cdn/help-center/hcl.js']);
  expect(page.gladlyHCConfig).toMatchObject({ orgId: 'sandbox-organisation', selector: '#gladly-help-center' });
  await leavePage(fixture);
  await enterPage(fixture);
  expect(scripts()).toHaveLength(1);
  scripts()[0]!.dispatchEvent(new Event('error'));
  await enterPage(fixture);
  expect(scripts()).toHaveLength(1);

  page.gladlyHCLoaded = true;
  fixture.destroy();
  element.remove();
  expect(page.gladlyHCLoaded).toBe(false);
  await open();
  expect(scripts()).toHaveLength(1);
});

it('gives an article the whole page, and shows the answers again afterwards', async () => {
  const { show, hasAnswers } = await open();
  expect(hasAnswers()).toBe(true);
  await show('<article><a class="gladlyHC-answerDetail-backLink">All Topics</a></article>');
  await vi.waitFor(() => expect(hasAnswers()).toBe(false));
  await show('<ul></ul>');
  await vi.waitFor(() => expect(hasAnswers()).toBe(true));
});
